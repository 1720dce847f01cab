import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { $showModal } from '@/common/utils/feedback'

/** Codes are sent to the phone: whoever has bound none is asked to do so first. */
export async function askToBindPhone() {
  if (await $showModal({ content: $t('public.绑定手机号码提示') }))
    $goTo('/pages/public/account/binding')
}
