import { computed, shallowRef } from 'vue'
import { tellFailure } from '@/common/hooks/use-submit'

/** Figures that the server gives for the right read word, once for each visit. The word lives only in its request. */
export function useReadWord<Figures extends object>(ask: (readWord: string) => Promise<{ data: Figures }>) {
  const accepted = shallowRef<Figures>()
  const isOpen = computed(() => !!accepted.value)

  const onWord = (word: string) => ask(word).then(({ data }) => void (accepted.value ??= data), tellFailure)

  return {
    figures: computed<Partial<Figures>>(() => accepted.value ?? {}),
    isOpen,
    gate: computed(() => ({ isOpen: isOpen.value, onWord })),
  }
}
