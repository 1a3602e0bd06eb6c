import { showImagePreview } from 'vant/es/image-preview/index'
import { ref } from 'vue'
import 'vant/es/image-preview/style/index'
import { useLayer } from './useLayer'

export function openPreview(images: string[], startPosition: number, showIndex: boolean) {
  const open = ref(true)
  const preview = showImagePreview({
    images,
    startPosition,
    showIndex,
    closeable: true,
    closeOnPopstate: false,
    onClose: () => (open.value = false),
  })
  useLayer(open, () => preview?.close())
}
