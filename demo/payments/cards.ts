/*
 * Keeps each world's bank cards and binds new ones in two steps. applyForCard files a card as
 * DOING and returns its id; confirmCard takes that id with the code and turns the card to SUCCESS,
 * the only status with which checkPayRequest accepts it. Failures while binding come back as a
 * status, whereas removing an unknown card throws.
 */
import type { QuickPayCard } from '../../src/common/api/quick-pay-cards'
import type { Known } from '../records'
import type { DemoRequest } from '../routes'
import type { World } from '../world'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

/** A bank card for quick payments. It is bound once the bank's code has come back. */
type Card = Known<QuickPayCard, { cDFlag: 'C' | 'D', status: 'SUCCESS' | 'DOING' }>

export const cardsOf = defineState((world): Card[] => isNewcomer(world)
  ? []
  : [
      { bindCardId: 'CARD1', cDFlag: 'D', bankCardNo: '6222 **** **** 1234', status: 'SUCCESS' },
    ])

export function removeCard(world: World, bindCardId: string) {
  const cards = cardsOf(world)
  const index = cards.findIndex(card => card.bindCardId === bindCardId)
  if (index < 0)
    throw new Refusal('银行卡不存在')
  // Changes the world's own list in place.
  cards.splice(index, 1)
}

/** Sends a code for a new card, unless the card is bound already or cannot exist. */
export function applyForCard(world: World, { bankcardno, cdflag, identityno, validDate, cvv2 }: DemoRequest['data']) {
  const number = String(bankcardno)
  // Only this masked form is stored, and known cards are found by it.
  const bankCardNo = `${number.slice(0, 4)} **** **** ${number.slice(-4)}`
  const known = cardsOf(world).find(card => card.bankCardNo === bankCardNo)
  if (known?.status === 'SUCCESS')
    return { status: 'SUCCESS' }
  // The identity number is 17 digits and then a digit or X; a card flagged "C" also needs its date
  // and cvv2.
  if (!/^\d{14,19}$/.test(number) || !/^\d{17}[\dX]$/i.test(identityno) || (cdflag === 'C' && !(validDate && cvv2)))
    return { status: 'FAIL', desc: '银行卡信息有误' }
  // Applying again for an unconfirmed card reuses its entry and id, so no duplicate arises.
  const card: Card = known ?? { bindCardId: `CARD${Date.now()}`, cDFlag: cdflag, bankCardNo, status: 'DOING' }
  if (!known)
    cardsOf(world).push(card)
  return { status: 'DOING', desc: '验证码已发送', bindCardId: card.bindCardId }
}

export function confirmCard(world: World, { bindCardId, smsCode }: DemoRequest['data']) {
  const card = cardsOf(world).find(card => card.bindCardId === bindCardId)
  if (!card || smsCode !== '123456')
    return { status: 'FAIL', desc: '验证码错误' }
  card.status = 'SUCCESS'
  return { status: 'SUCCESS', desc: '' }
}
