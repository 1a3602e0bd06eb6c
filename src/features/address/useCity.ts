import { computed, ref } from 'vue'
import { explain } from '@/common/explain'
import { getLocation } from '@/common/location'
import { getStorage, setStorage } from '@/common/session'
import { dialog } from '@/runtime/feedback'
import { onReady, onShow, usePage } from '@/runtime/page'
import { topPage } from '@/runtime/stack'

declare module '@/common/session' {
  interface SessionRecord {
    /** The user's city, such as "杭州市". */
    Userposition: string
  }
}

const tries = 11

interface Listeners {
  located: () => void
  picked: () => void
}

/** The user's city: remembered, else located once the page stands, or picked. */
export function useCity({ located, picked }: Listeners) {
  const page = usePage()
  const cityname = ref(getStorage('Userposition') ?? '')
  const search = ref<'none' | 'running' | 'failed'>('none')
  const isPicking = ref(false)

  function settle(city: string) {
    cityname.value = city
    setStorage({ Userposition: city })
  }

  async function getPosition(): Promise<void> {
    search.value = 'running'
    const found = await getLocation(tries)
    if (cityname.value) return
    // A city that the user picked meanwhile stays, also one from another page.
    const city = getStorage('Userposition') || (found.ok && found.address?.city)
    if (city) {
      settle(city)
      return located()
    }

    search.value = 'failed'
    if (topPage() !== page) return
    if (!found.ok && found.why === 'refused') {
      isPicking.value = true
      return
    }
    const again = await dialog({
      title: '提示',
      message: '获取定位失败。请检查手机是否开启定位功能。是否重新获取定位？',
    })
    if (again) return getPosition()
  }

  // Another page may have picked another city.
  onShow(() => {
    const city = getStorage('Userposition')
    if (!city || city === cityname.value) return
    cityname.value = city
    picked()
  })
  onReady(async () => {
    if (!cityname.value && (await explain('position'))) await getPosition()
  })

  return {
    cityname,
    /** What the page shows in the place of the city. */
    label: computed(
      () => cityname.value || { none: '选择城市', running: '定位中', failed: '定位失败' }[search.value],
    ),
    isPicking,
    pick(name: string) {
      settle(`${name}市`)
      picked()
    },
  }
}
