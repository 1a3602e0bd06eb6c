import { test as base, type BrowserContext, expect, type Page } from '@playwright/test'
import { openMall } from '../mall/open'
import type { Mall } from '../mall/mall'
import { seedPassword } from '../mall/areas/account/seed/people'
import { createMall } from '../mall/server'
import { buyer, getStorage, owner, setStorage, staff } from '../src/common/session'
import { writeRecord } from '../src/features/account/record'

export { expect }

/** What the app's own code stores while it runs here, without a browser. */
const stored = new Map<string, string>()
Object.defineProperty(globalThis, 'localStorage', {
  value: {
    getItem: (name: string) => stored.get(name) ?? null,
    setItem: (name: string, value: string) => stored.set(name, value),
  },
})

const doors = {
  [buyer]: '/api/shopuser/loginForUsernameOrMobile',
  [owner]: '/api/user/shopLogin',
  [staff]: '/api/shop_assistant/login',
}

interface Road {
  /** The mall behind this test alone: `mall.store.goods.update(7, { … })` changes it meanwhile. */
  mall: Mall
  /** The paths of all requests that have reached the mall; a browser's own events miss some while a test meddles. */
  asked: string[]
  /** Sets the mall's clock ahead; the phone's own is `page.clock`. */
  passTime: (milliseconds: number) => void
  /** Signs this phone in before its page is opened. */
  signIn: (account: string) => Promise<void>
  /** The phone of somebody else, who uses the same mall at the same time; of a guest without an account. */
  phoneOf: (account?: string) => Promise<Page>
  /** The operator's own window. A page behind another one of its window draws but once a second. */
  operator: Page
}

/** Signs a phone in by what the app's own sign-in leaves there. */
async function enter({ people, store }: Mall, origin: string, context: BrowserContext, account: string) {
  const userType = ([buyer, owner, staff] as const).find(type => people.byAccount(type, account))
  if (!userType) throw new Error(`The mall knows no ${account}`)
  const answer = await context.request.post(doors[userType], {
    data: { username: account, password: seedPassword },
  })
  const { data, msg } = await answer.json()
  if (!data.token) throw new Error(`${account} is not let in: ${msg}`)

  stored.clear()
  writeRecord(data.reshopuser ?? data.user, userType, data.token)
  const shop = store.shops.find(getStorage('shopID'))
  if (shop) setStorage({ shopInfo: { ...shop, avatar: shop.head_img } })
  if (userType === buyer) {
    const addresses = store.addresses.all().filter(({ uid }) => uid === getStorage('uid'))
    setStorage({ selectAddress: addresses.find(({ isDefault }) => isDefault) ?? {} })
  }

  const { cookies } = await context.storageState()
  const localStorage = Array.from(stored, ([name, value]) => ({ name, value }))
  await context.setStorageState({ cookies, origins: [{ origin, localStorage }] })
}

/**
 * Leaves the app on all pages of a phone: closing a browser in which one is still loading can hang. One that is loading
 * itself anew at this moment is left once more.
 */
const leave = (phone: BrowserContext) =>
  Promise.all(phone.pages().map(page => expect(() => page.goto('about:blank')).toPass()))

/** A test with a phone and a fresh mall of its own. */
export const test = base.extend<Road & { time: { ahead: number }; client: string }>({
  /** The folder of the built client. */
  client: 'dist',
  mall: ({ time }, use) => use(openMall({ now: () => Date.now() + time.ahead })),
  time: ({}, use) => use({ ahead: 0 }),
  passTime: ({ time }, use) => use(milliseconds => void (time.ahead += milliseconds)),

  asked: ({}, use) => use([]),

  baseURL: async ({ mall, client, asked }, use) => {
    const app = createMall({ mall, client })
    app.addHook('onRequest', async ({ url }) => void asked.push(url.split('?')[0]))
    await use(await app.listen({ host: '127.0.0.1', port: 0 }))
    await app.close()
  },

  context: async ({ context }, use) => {
    await use(context)
    await leave(context)
  },

  signIn: ({ mall, context, baseURL }, use) => use(account => enter(mall, baseURL!, context, account)),

  phoneOf: async ({ mall, browser, baseURL }, use) => {
    const phones: BrowserContext[] = []
    await use(async account => {
      const phone = await browser.newContext({ baseURL })
      phones.push(phone)
      if (account) await enter(mall, baseURL!, phone, account)
      return phone.newPage()
    })
    await Promise.all(phones.map(leave))
    await Promise.all(phones.map(phone => phone.close()))
  },

  operator: async ({ browser, baseURL }, use) => {
    const window = await browser.newPage({ baseURL })
    await use(window)
    await leave(window.context())
    await window.close()
  },
})
