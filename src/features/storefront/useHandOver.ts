import type { ShopHome } from '@/features/shop/shopHome'
import { onShow, redirect, usePage } from '@/runtime/page'
import { topPage } from '@/runtime/stack'

/** Replaces this page with another home of its shop, as soon as it is on top: `redirect` replaces the top page. */
export function useHandOver() {
  const page = usePage()
  let heir: ShopHome | undefined

  function handOver() {
    if (heir && topPage() === page) redirect(heir.path, heir.query)
  }
  onShow(handOver)

  return (home: ShopHome) => {
    heir = home
    handOver()
  }
}
