// Measures the built client on a slow phone, beside hand-written pages that show the same.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { readFileSync, rmSync, writeFileSync } from 'node:fs'
import { startBrowser } from './phone.mjs'
import { installPackages, provideChromium, root, run } from './prepare.mjs'

const port = process.env.PORT ?? '8097'
const origin = `http://localhost:${port}`
const rounds = 5

const pause = time => new Promise(resolve => setTimeout(resolve, time))
const ranked = (values, share) => values.toSorted((a, b) => a - b)[Math.floor(values.length * share)]
const ms = value => `${value.toFixed(0)} ms`
const report = (what, value, aim = '') => console.log(`${what.padEnd(44)}${value.padStart(10)}   ${aim}`)

/** Notes when an element is in sight: it stands in a frame that has been drawn. */
const look = selector => `{
  const look = () => {
    const isDrawn = document.querySelector('${selector}')?.checkVisibility()
    if (isDrawn) setTimeout(() => (window.seenAt = performance.now()))
    else requestAnimationFrame(look)
  }
  requestAnimationFrame(look)
}`

/** Milliseconds from the request of a page until the element is in sight. */
async function timeUntilSeen(phone, address) {
  await phone.open(address)
  let seenAt
  while (!seenAt) {
    await pause(1000)
    seenAt = await phone.run('window.seenAt')
  }
  return seenAt
}

/** Both pages by turns, so that whatever else the machine does holds up both. */
async function compare(what, selector, handmade, aim, conditions) {
  const times = { '': [], [handmade]: [] }
  for (let round = 0; round < rounds; round++) {
    for (const page in times) {
      const phone = await browser.openPhone({ ...conditions, script: look(selector) })
      times[page].push(await timeUntilSeen(phone, `${origin}/${page}`))
      await phone.close()
    }
  }
  const [own, byHand] = Object.values(times).map(list => ranked(list, 0.5))
  report(what, ms(own))
  report(`${what}, by hand`, ms(byHand))
  report('  ratio', (own / byHand).toFixed(2), aim)
}

/** A second visit on a slow connection, until the goods are in sight. */
async function visitAgain() {
  const phone = await browser.openPhone({ script: look('.goods-card img[src]') })
  await phone.open(origin)
  // The service worker comes once the first screen has been read, and fetches all of the app.
  while (!(await phone.run('!!navigator.serviceWorker.controller'))) await pause(1000)
  await phone.slowDownNetwork()
  const times = []
  for (let round = 0; round < rounds; round++) times.push(await timeUntilSeen(phone, origin))
  await phone.close()
  return ranked(times, 0.5)
}

/** What the first screen transfers, in bytes by kind. */
async function weighFirstScreen() {
  const phone = await browser.openPhone()
  const weights = { Script: 0, Document: 0 }
  const kinds = new Map()
  phone.listen('Network.responseReceived', ({ requestId, type }) => kinds.set(requestId, type))
  phone.listen('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (kinds.get(requestId) in weights) weights[kinds.get(requestId)] += encodedDataLength
  })
  await phone.tell('Network.enable')
  await phone.open(origin)
  await pause(4000)
  await phone.close()
  return weights
}

/** Opens and closes a page on a stack of 20. */
async function openAndClose() {
  const phone = await browser.openPhone()
  await phone.open(origin)
  await pause(3000)
  const times = await phone.run(`(async () => {
    const until = (depth, move) => new Promise(resolve => {
      const start = performance.now()
      const look = () => {
        if (history.state.position === depth && document.querySelector('h1')) resolve(performance.now() - start)
        else requestAnimationFrame(look)
      }
      move()
      requestAnimationFrame(look)
    })
    const open = depth => until(depth, () => (location.hash = '/pages/user/setting/setting?n=' + depth))
    for (let depth = 1; depth < 20; depth++) await open(depth)
    return { open: await open(20), close: await until(19, () => history.back()) }
  })()`)
  await phone.close()
  return times
}

/**
 * The frames, in ms, that reach the screen while a page full of goods slides in over another. They are taken
 * from the browser's own record: the movement goes on while the page's script is busy.
 */
async function slideIn() {
  const phone = await browser.openPhone()
  const events = []
  phone.listen('Tracing.dataCollected', ({ value }) => events.push(...value))
  const complete = new Promise(resolve => phone.listen('Tracing.tracingComplete', resolve))
  await phone.open(origin)
  await pause(3000)
  await phone.tell('Tracing.start', {
    transferMode: 'ReportEvents',
    traceConfig: { includedCategories: ['disabled-by-default-devtools.timeline.frame', 'blink.user_timing'] },
  })
  const duration = await phone.run(`(async () => {
    const frame = () => new Promise(requestAnimationFrame)
    const rest = () => new Promise(resolve => setTimeout(resolve, 1000))
    const findSlide = () => document.getAnimations().find(({ effect, playState }) =>
      playState === 'running' && effect.target?.matches('.page'))
    let duration
    for (let time = 0; time < 10; time++) {
      location.hash = '/pages/tabBar/home/homes?time=' + time
      let slide
      while (!(slide = findSlide())) await frame()
      await slide.ready
      duration = slide.effect.getTiming().duration
      performance.mark('slide', { startTime: slide.startTime })
      await rest()
      history.back()
      await rest()
    }
    return duration
  })()`)
  await phone.tell('Tracing.end')
  await complete
  await phone.close()

  const times = name => events.filter(event => event.name === name).map(({ ts }) => ts / 1000)
  const drawn = times('DrawFrame').sort((a, b) => a - b)
  return times('slide').flatMap(start => {
    const seen = drawn.filter(time => time >= start && time <= start + duration)
    return [...seen, start + duration].map((time, index) => time - (seen[index - 1] ?? start))
  })
}

/** From a tap on a card until the goods page shows its picture and price, on a slow phone and connection. */
async function openGoods() {
  const phone = await browser.openPhone({ slowNetwork: true })
  await phone.open(origin)
  // The user reads the list while the page is fetched ahead.
  await pause(12_000)
  const times = await phone.run(`(async () => {
    const frame = () => new Promise(requestAnimationFrame)
    const isShown = () => {
      const picture = document.querySelector('.banner img')
      return picture?.complete && picture.naturalWidth && document.querySelector('.price-box .price')
    }
    const times = []
    for (let round = 0; round < ${rounds}; round++) {
      // Nobody taps a card before they see it.
      const card = document.querySelectorAll('.goods-card')[round]
      card.scrollIntoView({ block: 'center' })
      while (!card.querySelector('img').naturalWidth) await frame()
      await new Promise(resolve => setTimeout(resolve, 500))
      const start = performance.now()
      card.click()
      while (!isShown()) await frame()
      times.push(performance.now() - start)
      await new Promise(resolve => setTimeout(resolve, 2000))
      history.back()
      await new Promise(resolve => setTimeout(resolve, 1500))
    }
    return times
  })()`)
  await phone.close()
  return { first: times[0], usual: ranked(times, 0.5) }
}

/** Scrolls on the phone for 600 frames, each by so many px. */
async function scrollAlong(scroller, step) {
  const frame = () => new Promise(requestAnimationFrame)
  let longest = 0
  new PerformanceObserver(list => {
    for (const { duration } of list.getEntries()) longest = Math.max(longest, duration)
  }).observe({ type: 'longtask' })
  const frames = []
  let last = await frame()
  for (let count = 0; count < 600; count++) {
    scroller.scrollBy(0, step)
    const now = await frame()
    frames.push(now - last)
    last = now
  }
  return { frames, longest }
}

function reportScrolling(what, { frames, longest }) {
  const time = frames.reduce((sum, frame) => sum + frame, 0)
  report(`scrolling ${what}: frames a second`, ((1000 * frames.length) / time).toFixed(1), '60')
  report('  95 % of frames', `${ranked(frames, 0.95).toFixed(1)} ms`)
  report('  longest task', ms(longest), 'none over 50 ms')
}

/** Scrolls a feed of 2,000 cards at the speed of a quick finger, on a phone as fast as this machine. */
async function scrollLongFeed() {
  const longPages = `{
    const { fetch } = window
    window.fetch = async (address, ...rest) => {
      const answer = await fetch(address, ...rest)
      if (!String(address).includes('NoLogIngetGoods_categoriesList')) return answer
      const body = await answer.json()
      body.data.list = Array(50).fill(body.data.list).flat()
      return Response.json(body)
    }
  }`
  const phone = await browser.openPhone({ slower: 1, script: longPages })
  await phone.open(origin)
  await pause(2000)
  const measured = await phone.run(`(async () => {
    const frame = () => new Promise(requestAnimationFrame)
    const main = document.querySelector('main')
    const cards = () => document.querySelectorAll('.goods-card').length
    while (cards() < 2000) {
      main.scrollTo(0, main.scrollHeight)
      await frame()
    }
    main.scrollTo(0, 0)
    await new Promise(resolve => setTimeout(resolve, 1000))

    const scrolled = await (${scrollAlong})(main, 80)
    return { ...scrolled, cards: cards() }
  })()`)
  await phone.tell('HeapProfiler.collectGarbage')
  const { usedSize } = await phone.tell('Runtime.getHeapUsage')
  await phone.close()
  return { ...measured, memory: usedSize }
}

/** Scrolls up through a chat of 2,000 messages, then says something in it, on a phone as fast as this machine. */
async function longChat() {
  const phone = await browser.openPhone({ slower: 1 })
  await phone.open(`${origin}/#/pages/login/login`)
  await pause(3000)
  await phone.run(`(async () => {
    const fill = (field, value) => {
      field.value = value
      field.dispatchEvent(new Event('input', { bubbles: true }))
    }
    fill(document.querySelector('input[placeholder^=请输入账号]'), 'buyer01')
    fill(document.querySelector('input[placeholder=请输入密码]'), 'orange123')
    document.querySelector('[aria-label=同意协议]').click()
    await new Promise(requestAnimationFrame)
    Array.from(document.querySelectorAll('button')).find(({ textContent }) => /^\\s*登\\s*录/.test(textContent)).click()
  })()`)
  await pause(3000)
  const measured = await phone.run(`(async () => {
    const frame = () => new Promise(requestAnimationFrame)
    const channel = 'dc_5-1-0_301-2-0'
    const rows = () => document.querySelectorAll('.messages li')
    const line = new WebSocket('/mq/channel-v2/chat/orbmart/' + channel + '/3/5/1/0/ws')
    await new Promise(resolve => (line.onopen = resolve))
    const sender = { actual_from_account: 5, actual_from_type: 1, channel }
    const timestamp = Math.floor(Date.now() / 1000)
    for (let number = 1; number <= 1700; number++)
      line.send(JSON.stringify({ ...sender, biz_type: 1, payload: '第' + number + '句', timestamp }))
    await new Promise(resolve => (line.onmessage = ({ data }) => data.includes('第1700句') && resolve()))
    line.close()

    location.hash = '/pages/msg/chat/chat?roomtype=3&ocuid=301-2-0&roomid=' + channel
    while (!rows().length) await frame()
    const scroller = document.querySelector('.scroller')
    while (rows().length < 2000) {
      scroller.scrollTo(0, -scroller.scrollHeight)
      await frame()
    }
    scroller.scrollTo(0, 0)
    await new Promise(resolve => setTimeout(resolve, 1000))
    const scrolled = await (${scrollAlong})(scroller, -80)

    const field = document.querySelector('textarea')
    field.value = '听得见吗'
    field.dispatchEvent(new Event('input', { bubbles: true }))
    await frame()
    const start = performance.now()
    Array.from(document.querySelectorAll('button')).find(({ textContent }) => textContent.trim() === '发送').click()
    while (!Array.from(rows()).at(-1).textContent.includes('听得见吗')) await frame()
    await new Promise(resolve => setTimeout(resolve))
    return { ...scrolled, messages: rows().length, said: performance.now() - start }
  })()`)
  await phone.close()
  return measured
}

installPackages()
const executable = provideChromium()
run('npx', ['vite', 'build', '--logLevel', 'warn'])
const handmade = ['bar.html', 'goods.html']
for (const page of handmade)
  writeFileSync(`${root}dist/${page}`, readFileSync(`${root}scripts/handmade/${page}`))

const mall = spawn('node_modules/.bin/tsx', ['mall/start.ts'], {
  cwd: root,
  env: { ...process.env, PORT: port },
  stdio: ['ignore', 'pipe', 'inherit'],
})
process.once('exit', () => mall.kill())
await once(mall.stdout, 'data')
const browser = await startBrowser(executable)

/** `npm run bench goods slide` runs these two alone. */
const measures = {
  async weight() {
    const { Script, Document } = await weighFirstScreen()
    report('first screen: script', `${(Script / 1000).toFixed(1)} kB`, 'at most 65 kB')
    report('first screen: page with its styles', `${(Document / 1000).toFixed(1)} kB`)
  },
  bar: () => compare('tab bar', 'nav img[src]', 'bar.html', 'at most 1.7'),
  first: () =>
    compare('first goods, slow connection', '.goods-card img[src]', 'goods.html', 'at most 1.4', {
      slowNetwork: true,
    }),
  async again() {
    report('first goods on a later visit', ms(await visitAgain()))
  },
  async stack() {
    const { open, close } = await openAndClose()
    report('opening a page on a stack of 20', ms(open), 'under 100 ms')
    report('closing it', ms(close), 'under 100 ms')
  },
  async slide() {
    const sliding = await slideIn()
    report('a page slides in: longest frame', `${Math.max(...sliding).toFixed(1)} ms`, 'none over 34 ms')
    report('  95 % of frames', `${ranked(sliding, 0.95).toFixed(1)} ms`)
  },
  async goods() {
    const { first, usual } = await openGoods()
    report('from a card to its picture and price', ms(usual), 'under 100 ms')
    report('  the first time', ms(first))
  },
  async scroll() {
    const { cards, memory, ...scrolled } = await scrollLongFeed()
    reportScrolling(`${cards} cards`, scrolled)
    report('  memory', `${(memory / 1e6).toFixed(1)} MB`)
  },
  async chat() {
    const { messages, said, ...scrolled } = await longChat()
    reportScrolling(`${messages} messages`, scrolled)
    report('  from a tap until it is said', ms(said), 'under 100 ms')
  },
}

try {
  const chosen = process.argv.slice(2)
  for (const name of chosen.length ? chosen : Object.keys(measures)) await measures[name]()
} finally {
  await browser.close()
  mall.kill()
  for (const page of handmade) rmSync(`${root}dist/${page}`)
}
