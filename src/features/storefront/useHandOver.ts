import type { ShopHome } from '@/features/shop/shopHome'
import { onShow, redirect, usePage } from '@/runtime/page'
import { topPage } from '@/runtime/stack'

/** Lets another home take this page's place: once it lies on top, so that nothing else is closed. */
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
