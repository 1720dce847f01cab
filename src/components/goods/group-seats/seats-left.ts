import type { GroupInfo } from '@/common/api/checkout'

/** Members that a group still needs. One more than it asked for is no reason to count below zero. */
export const seatsLeft = ({ groupNum, nowNum }: Pick<GroupInfo, 'groupNum' | 'nowNum'>) => Math.max(0, Math.trunc(groupNum - nowNum) || 0)
