import type { RegionId } from '@/common/api/address'
import { computed, reactive, ref } from 'vue'
import { applyAgent } from '@/common/api/agency'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $toastApp } from '@/common/utils/feedback'

const emptyForm = () => ({ agentLevel: 1, regionIds: [] as RegionId[], regionText: '' })

/** An application as a region's agent. Whether the level is open, and fits the region, is for the server to judge. */
export function useAgencyForm() {
  const form = reactive(emptyForm())
  const isAgreed = ref(false)
  const isComplete = computed(() => isAgreed.value && !!form.regionText)

  const [submit] = useSubmit(async () => {
    if (!isComplete.value)
      return
    await applyAgent({ agentLevel: form.agentLevel, agentArea: form.regionIds[form.regionIds.length - 1] })
    $toastApp($t('tools.tjcgddsh'))
    Object.assign(form, emptyForm())
  }, { stays: true })

  return { form, isAgreed, isComplete, submit }
}
