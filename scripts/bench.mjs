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

/** Milliseconds from the request of a page until an element matches. */
async function timeUntil(selector, address, { slowNetwork } = {}) {
  const look = `{
    const look = () => {
      if (document.querySelector('${selector}')) window.seenAt = performance.now()
      else requestAnimationFrame(look)
    }
    requestAnimationFrame(look)
  }`
  const times = []
  for (let round = 0; round < rounds; round++) {
    const phone = await browser.openPhone({ slowNetwork, script: look })
    await phone.open(address)
    let seenAt
    while (!seenAt) {
      await pause(1000)
      seenAt = await phone.run('window.seenAt')
    }
    times.push(seenAt)
    await phone.close()
  }
  return ranked(times, 0.5)
}

async function compare(what, selector, handmade, aim, conditions) {
  const own = await timeUntil(selector, origin, conditions)
  const byHand = await timeUntil(selector, `${origin}/${handmade}`, conditions)
  report(what, ms(own))
  report(`${what}, by hand`, ms(byHand))
  report('  ratio', (own / byHand).toFixed(2), aim)
}

/** What the first screen transfers, in bytes by kind. */
async function weighFirstScreen() {
  const phone = await browser.openPhone()
  const weights = { Script: 0, Stylesheet: 0 }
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
      return picture?.complete && picture.naturalWidth && document.querySelector('.price-box strong')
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

    let longest = 0
    new PerformanceObserver(list => {
      for (const { duration } of list.getEntries()) longest = Math.max(longest, duration)
    }).observe({ type: 'longtask' })
    const frames = []
    let last = await frame()
    for (let count = 0; count < 600; count++) {
      main.scrollBy(0, 80)
      const now = await frame()
      frames.push(now - last)
      last = now
    }
    return { frames, longest, cards: cards() }
  })()`)
  await phone.tell('HeapProfiler.collectGarbage')
  const { usedSize } = await phone.tell('Runtime.getHeapUsage')
  await phone.close()
  return { ...measured, memory: usedSize }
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
    const { Script, Stylesheet } = await weighFirstScreen()
    report('first screen: script', `${(Script / 1000).toFixed(1)} kB`, 'at most 110 kB')
    report('first screen: style', `${(Stylesheet / 1000).toFixed(1)} kB`)
  },
  bar: () => compare('tab bar', 'nav img', 'bar.html', 'at most 1.5'),
  first: () =>
    compare('first goods, slow connection', '.goods-card img', 'goods.html', 'at most 1.3', {
      slowNetwork: true,
    }),
  async stack() {
    const { open, close } = await openAndClose()
    report('opening a page on a stack of 20', ms(open), 'under 100 ms')
    report('closing it', ms(close), 'under 100 ms')
  },
  async slide() {
    const sliding = await slideIn()
    report('a page slides in: 95 % of frames', `${ranked(sliding, 0.95).toFixed(1)} ms`, 'under 20 ms')
  },
  async goods() {
    const { first, usual } = await openGoods()
    report('from a card to its picture and price', ms(usual), 'under 100 ms')
    report('  the first time', ms(first))
  },
  async scroll() {
    const { frames, longest, cards, memory } = await scrollLongFeed()
    report(`scrolling ${cards} cards: 95 % of frames`, `${ranked(frames, 0.95).toFixed(1)} ms`, 'under 20 ms')
    report('  longest task', ms(longest), 'none over 50 ms')
    report('  memory', `${(memory / 1e6).toFixed(1)} MB`)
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
