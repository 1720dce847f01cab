import type { InjectionKey } from 'vue'
import { inject, provide, ref, watch } from 'vue'
import { useUnsavedInput } from '@/common/hooks/use-unsaved-input'

const inputKey: InjectionKey<() => void> = Symbol('input')

/** For the page: Back asks before it throws away what was filled in on any of its forms. */
export function keepUnsavedInput() {
  const hasInput = ref(false)
  provide(inputKey, () => hasInput.value = true)
  useUnsavedInput(() => hasInput.value)
}

/** For each form on the page. */
export function reportInput(form: () => object) {
  watch(form, inject(inputKey, () => {}), { deep: true })
}
