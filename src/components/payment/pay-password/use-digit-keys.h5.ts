import { onBeforeUnmount, onMounted } from 'vue'

/** A computer has keys of its own for what a phone shows on its screen. */
export function useDigitKeys(type: (digit: string) => void, erase: () => void) {
  function press({ key }: KeyboardEvent) {
    if (/^\d$/.test(key))
      type(key)
    else if (key === 'Backspace')
      erase()
  }
  onMounted(() => addEventListener('keydown', press))
  onBeforeUnmount(() => removeEventListener('keydown', press))
}
