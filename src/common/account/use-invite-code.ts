import { reactive } from 'vue'
import { isLost } from '@/common/request'
import { stored } from '@/common/storage'

/**
 * The invite code that the visitor came with. It is the inviter's due, and fixed until the server refuses it. Where no field
 * shows it, it is sent all the same.
 */
export function useInviteCode(saltOfLink?: string, hasField = () => true) {
  const salt = saltOfLink || stored.userSalt.get() || ''
  const invitation = reactive({ salt, isFixed: !!salt })

  /** Once the server has responded, the phone forgets the code: a bad one would be refused again and again. */
  async function sendInvited<Result>(request: Promise<Result>) {
    try {
      const response = await request
      stored.userSalt.remove()
      return response
    }
    catch (reason) {
      if (!isLost(reason)) {
        invitation.isFixed = false
        if (!hasField())
          invitation.salt = '' // nobody could take it out, and it may be why
        stored.userSalt.remove()
      }
      throw reason
    }
  }

  return { invitation, sendInvited }
}
