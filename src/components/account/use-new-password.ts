import { computed, reactive, ref } from 'vue'
import { passes } from '@/common/utils/checks'

export interface NewPassword { validCode: string, onePassword: string, twoPassword: string }

/** 6 to 12 letters and digits, some of each. */
export const loginPasswordRule = /^(?!\d+$)(?![a-z]+$)[0-9a-z]{6,12}$/i
export const payPasswordRule = /^\d{6}$/

/** What every form that sets a password asks: a code, and the password twice. `rule` is left to the server when absent. */
export function useNewPassword(rule?: RegExp) {
  const password = reactive<NewPassword>({ validCode: '', onePassword: '', twoPassword: '' })
  const isComplete = computed(() => Object.values(password).every(Boolean))
  /** The user has tried to go on: fields that are still empty stand out. */
  const isTried = ref(false)

  function askForAll() {
    isTried.value = true
    return isComplete.value
  }

  /** Says what is wrong, if anything is. */
  const isSound = () => passes([
    [password.twoPassword === password.onePassword, 'public.两次密码不一致'],
    [!rule || rule.test(password.onePassword), 'setting.密码不规范'],
  ])

  return { password, isComplete, isTried, askForAll, isSound }
}
