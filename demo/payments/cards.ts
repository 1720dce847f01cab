import { defineState } from '../world'

/** A bank card bound for quick payments. */
export interface Card { bindCardId: string, cDFlag: 'C' | 'D', bankCardNo: string, status: 'SUCCESS' | 'DOING' }

export const cardsOf = defineState((): Card[] => [
  { bindCardId: 'CARD1', cDFlag: 'D', bankCardNo: '6222 **** **** 1234', status: 'SUCCESS' },
])
