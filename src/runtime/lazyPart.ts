import { type Component, defineComponent, h, ref, shallowRef, watch } from 'vue'
import { hideLoading, showLoading, toast } from './feedback'
import { isOutdated, offerNewVersion } from './newVersion'

/** Milliseconds before a loading indicator shows. Most parts arrive sooner. */
const patience = 400

/** Fetches code when it is first needed. Says so when it doesn't come, answers nothing, and can be called again. */
export async function loadPart<T>(
  load: () => Promise<T>,
  onOutdated: () => unknown = offerNewVersion,
): Promise<T | undefined> {
  let waiting = false
  const timer = setTimeout(() => {
    waiting = true
    showLoading()
  }, patience)
  try {
    return await load()
  } catch (error) {
    console.warn('a part could not be loaded', error)
    if (await isOutdated()) onOutdated()
    else toast('加载失败，请检查网络后重试')
  } finally {
    clearTimeout(timer)
    if (waiting) hideLoading()
  }
}

/**
 * A sheet or another part with `v-model:show` whose code is fetched when it first opens. One that can't be
 * fetched closes again, so that the next tap on what opens it is a new attempt.
 */
export function lazyPart<P extends Component>(load: () => Promise<{ default: P }>) {
  const part = shallowRef<P>()
  const place = defineComponent({
    inheritAttrs: false,
    props: { show: Boolean },
    emits: ['update:show'],
    setup(props, { attrs, slots, emit }) {
      // It is drawn closed first, so that its opening is animated.
      const drawn = ref(false)
      watch(
        () => props.show,
        async show => {
          if (!show || part.value) return
          part.value = (await loadPart(load))?.default
          if (!part.value) emit('update:show', false)
        },
        { immediate: true },
      )
      return () =>
        part.value &&
        h(
          part.value,
          {
            ...attrs,
            show: props.show && drawn.value,
            'onUpdate:show': (show: boolean) => emit('update:show', show),
            onVnodeMounted: () => (drawn.value = true),
          },
          slots,
        )
    },
  })
  return place as unknown as P
}
