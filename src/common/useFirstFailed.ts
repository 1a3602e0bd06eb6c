import { computed, onBeforeUnmount, onMounted, type Ref, shallowRef } from 'vue'
import { usePage } from '@/runtime/page'

/** What did not load on any of the open pages, from the top down. */
const parts = shallowRef<HTMLElement[]>([])

const fromTheTop = (one: Node, other: Node) =>
  one.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING ? -1 : 1

/** Whether this failed part is the first one on its page. Only that one shows the message and the retry button. */
export function useFirstFailed(part: Ref<HTMLElement | undefined>) {
  const page = usePage()
  onMounted(() => (parts.value = [...parts.value, part.value!].sort(fromTheTop)))
  onBeforeUnmount(() => (parts.value = parts.value.filter(other => other !== part.value)))
  return computed(() => parts.value.find(other => page.frame?.contains(other)) === part.value)
}
