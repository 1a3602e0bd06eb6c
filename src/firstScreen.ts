/**
 * Part of the built index.html, which holds the home page as the app draws it: shows it with the first goods while
 * the app itself is still on its way. Where the app is there as soon as the goods, nothing of this is seen.
 */
import { radixPointAfter, radixPointBefore, yuan } from './common/money'
import { type GoodsCard, toGoodsCard } from './features/goods/card'
import {
  cardMarks,
  cardName,
  cardPrice,
  changeheight,
  referencePrice,
  salesText,
} from './features/goods/cardTexts'
import { nextPaint } from './runtime/firstPaint'

const goodsAddress = '/api/shop_goods/getGoodsListTypeList?searchType=1'
const tabsAddress = '/api/bottom/getBottomList'

const app = document.getElementById('app')!
const screen = document.querySelector<HTMLTemplateElement>('#first')!.content.firstElementChild as HTMLElement

/** What index.html has asked for, at whichever server the build names. */
const answerTo = (address: string) => [...(window.early ?? [])].find(([url]) => url.endsWith(address))?.[1]

/** The app has drawn what takes the place of this screen: goods, or a page that waits for nothing. */
const isReady = () =>
  app.querySelector('.goods-card') ??
  (app.querySelector('main > :not(.page-pull, .waiting)') && !app.querySelector('.places'))

/** Puts a copy of the model into its place for each row. */
function copy<T>(selector: string, list: T[], fill: (part: HTMLElement, row: T, index: number) => void) {
  const model = screen.querySelector(selector)!
  const copies = list.map((row, index) => {
    const part = model.cloneNode(true) as HTMLElement
    fill(part, row, index)
    return part
  })
  model.replaceWith(...copies)
}

function fillCard(card: HTMLElement, goods: GoodsCard) {
  const find = (selector: string) => card.querySelector<HTMLElement>(selector)!
  const price = yuan(cardPrice(goods, 'grid').cents)
  card.querySelector('img')!.src = changeheight(goods.goods_thumb)
  find('.name').textContent = cardName(goods, 'grid')!
  find('b').textContent = radixPointBefore(price) as string
  find('b + i').textContent = radixPointAfter(price)
  find('.sales').textContent = salesText(goods.total_sell_count)
  const reference = referencePrice(goods, 'grid')
  if (reference) find('del').textContent = yuan(reference)
  else find('del').remove()
  const mark = find('.marks i')
  mark.replaceWith(
    ...cardMarks(goods, 'grid').map(({ text, kind, colour = '' }) => {
      const copied = mark.cloneNode() as HTMLElement
      copied.className = kind
      copied.style.color = colour
      copied.textContent = text
      return copied
    }),
  )
}

function show() {
  // On a slow connection pictures hold up the app, which is what users need next: only those of the goods go first.
  const pictures = Array.from(screen.querySelectorAll<HTMLImageElement>('img:not(.picture *)'), picture => {
    const { src } = picture
    picture.removeAttribute('src')
    return () => (picture.src = src)
  })
  const script = document.querySelector<HTMLElement>('[rel=modulepreload], script[type=module]')!
  script.onload = () => pictures.forEach(load => load())
  document.body.append(screen)
  let tap: MouseEvent | undefined
  const watcher = new MutationObserver(() => isReady() && giveWay())
  async function giveWay() {
    watcher.disconnect()
    app.querySelector('main')!.scrollTop = screen.querySelector('main')!.scrollTop
    screen.remove()
    if (!tap) return
    // What is out of sight is laid out with the next frame only.
    await nextPaint()
    // An icon is an SVG element, which has no `click()`.
    const click = new MouseEvent('click', { bubbles: true, cancelable: true })
    document.elementFromPoint(tap.clientX, tap.clientY)?.dispatchEvent(click)
  }
  // A tap waits for the app, but not for its goods.
  screen.addEventListener('click', event => {
    event.preventDefault()
    tap = event
    if (app.firstElementChild) giveWay()
  })
  watcher.observe(app, { childList: true, subtree: true })
}

async function start() {
  const answers = await Promise.all([tabsAddress, goodsAddress].map(address => answerTo(address)!))
  // If the app has arrived as well, it draws first.
  await new Promise(resolve => setTimeout(resolve))
  if (app.firstChild) return
  const [tabs, goods] = answers.map(({ text }) => JSON.parse(text).data.list)
  const chosen = tabs.filter(({ is_choice }: { is_choice: boolean }) => is_choice)
  copy('nav button', chosen, (tab, { name, icon, an_icon }: Record<string, string>, index) => {
    if (index) tab.className = ''
    tab.querySelectorAll('img').forEach((picture, place) => (picture.src = place ? an_icon : icon))
    tab.lastChild!.textContent = name
  })
  copy('.place', goods.slice(0, 6).map(toGoodsCard), fillCard)
  show()
}
// Only a guest's start on the home page has asked for goods. What fails, the app asks for again and says why.
if (answerTo(goodsAddress)) start().catch(() => {})
