import { ref, shallowRef, watchEffect } from 'vue'

/** A picture that this component draws, with its address: the browser keeps it only as long as it is shown. */
export function useDrawnPicture() {
  const picture = shallowRef<Blob>()
  const address = ref('')
  watchEffect(onCleanup => {
    const own = picture.value ? URL.createObjectURL(picture.value) : ''
    address.value = own
    onCleanup(() => URL.revokeObjectURL(own))
  })
  return { picture, address }
}
