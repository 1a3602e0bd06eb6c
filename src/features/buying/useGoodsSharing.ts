import { computed, ref } from 'vue'
import { buyer, signedIn } from '@/common/session'
import { pictures } from '@/common/text'
import { shareLink } from '@/features/sharing/links'
import { greetingEntry, posterEntry, weChatEntries } from '@/features/sharing/shareEntries'
import { currentSharer } from '@/features/sharing/sharer'
import { usePage } from '@/runtime/page'
import { topPage } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import { settings } from '@/store/settings'
import type { GoodsRecord, SkuRecord } from '@/features/goods/records'
import type { GoodsPageHost } from './hosts'
import { itemPoster } from './itemPoster'
import type { Chain } from './useChain'

export interface SharedGoods {
  host: GoodsPageHost
  goods: GoodsRecord
  /** The shop that sells the goods here. */
  shopId?: number
  shopName?: string
  skus: SkuRecord[]
  chain: Chain
}

/** Says whose share it is, so that whoever follows it is bound to the sharer, their shop and their chain. */
function shareQuery({ goods, shopId, chain }: Pick<SharedGoods, 'goods' | 'shopId' | 'chain'>) {
  const user = signedIn()
  return {
    shopid: shopId || goods.ShopID,
    userid: user?.userType === buyer ? user.uid : undefined,
    chainid: chain.id || undefined,
    chainkeyid: (chain.id && chain.chosenKey) || undefined,
    sharephone: currentSharer().mobile || undefined,
  }
}

/** How long a share waits for the chain, in milliseconds: soon after, browsers forget the tap that it needs. */
const patience = 3000

/** The ways to share an item. A buyer with several keys of its chain chooses one before each. */
export function useGoodsSharing(shared: SharedGoods, drawPoster: () => void) {
  const page = usePage()
  const link = () => shareLink(page.path, { id: shared.goods.ID, ...shareQuery(shared) })

  function ways() {
    const { host, goods } = shared
    const shop = host.poster && (goods.ShopName || shared.shopName)
    const content = {
      href: link(),
      title: `${shop || settings.appName}-好物分享`,
      summary: goods.name,
      imageUrl: pictures(goods.GoodsBannerImgs)[0],
    }
    const greeting = greetingEntry({ ...shareQuery(shared), goodsid: goods.ID })
    return host.poster
      ? [...weChatEntries(content), greeting, posterEntry(drawPoster)]
      : [...weChatEntries(content), { ...greeting, name: '分享二维码' }]
  }

  /** The way that waits for a key to be chosen. */
  const waiting = ref<number>()
  const entries = () =>
    ways().map((way, index) => ({
      ...way,
      async choose() {
        await Promise.race([shared.chain.settle(), wait(patience)])
        if (topPage() !== page) return
        if (shared.chain.keys.length > 1) waiting.value = index
        else ways()[index].choose()
      },
    }))

  function sharesure() {
    const way = ways()[waiting.value!]
    waiting.value = undefined
    way.choose()
  }

  return {
    entries,
    board() {
      const { goods, skus } = shared
      return itemPoster(goods, skus.length ? skus : [{ price: goods.marketPrice }], currentSharer(), link())
    },
    isChoosingKey: computed({
      get: () => waiting.value !== undefined,
      set: open => !open && (waiting.value = undefined),
    }),
    sharesure,
  }
}
