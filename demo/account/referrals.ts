import type { World } from '../world'
import { randomInt } from 'node:crypto'
import { defineState, worldById } from '../world'

const worldIdsByCode = new Map<string, string>()

/** An invite code that names one account among those of all visitors. */
export function issueInviteCode(world: World) {
  const letters = '23456789ABCDEFGHJKLMNPQRSTUVWXYZ'
  const code = Array.from({ length: 6 }, () => letters[randomInt(letters.length)]).join('')
  worldIdsByCode.set(code, world.id)
  return code
}

/** A code that can be printed: it means the demo's shopper of whoever types it. */
const printedCode = 'XM2026'

export function ownerOfInviteCode(visitor: World, code: unknown) {
  const id = code === printedCode ? visitor.id.split('_')[0] : worldIdsByCode.get(String(code))
  return id ? worldById(id) : undefined
}

/** Who invited an account, and who has come through its code since the demo opened, the newest first. */
export const referralsOf = defineState((): { inviter?: World, fans: { world: World, time: number }[] } => ({ fans: [] }))
