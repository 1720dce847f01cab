import { reactive } from 'vue'
import { isLost } from '@/common/request'
import { stored } from '@/common/storage'

/**
 * The invite code that the visitor came with. It is the inviter's due, and fixed until the server refuses what it was sent with.
 * The phone keeps it until there is an account or a phone number for it: most refusals are about something else, such as a
 * mistyped SMS code. Where no field shows it, it is sent all the same.
 */
export function useInviteCode(saltOfLink?: string, hasField = () => true) {
  const salt = saltOfLink || stored.userSalt.get() || ''
  const invitation = reactive({ salt, isFixed: !!salt })

  async function sendInvited<Result>(request: Promise<Result>) {
    try {
      const response = await request
      stored.userSalt.remove()
      return response
    }
    catch (reason) {
      if (!isLost(reason)) {
        if (!invitation.isFixed && !hasField())
          invitation.salt = '' // refused twice: it may be why, and nobody could take it out
        invitation.isFixed = false
      }
      throw reason
    }
  }

  return { invitation, sendInvited }
}
