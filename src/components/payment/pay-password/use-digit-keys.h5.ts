import { onBeforeUnmount, onMounted } from 'vue'

/** In a browser, the physical keyboard works like the on-screen keypad. */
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
