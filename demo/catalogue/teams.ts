import type { OpenGroup } from '../../src/common/api/activities'
import type { World } from '../world'
import type { Product } from './products'
import { Refusal } from '../routes'
import { defineState } from '../world'
import { shopper } from './people'
import { dateTime, hourMs } from './time'

interface Member { name: string, photo: string }

/** Shoppers who buy together. The group completes when it has as many members as it needs. */
export interface Team { groupCode: string, productId: string, needed: number, members: Member[], ends: number }

const teamsOf = defineState(() => ({ all: [] as Team[] }))
let lastCode = 100

/** Groups that a visitor has paid for: a friend joins them from a world of their own. */
const sharedTeams = new Map<string, Team>()

export const shareTeam = (team: Team) => void sharedTeams.set(team.groupCode, team)

export const isComplete = ({ members, needed }: Team) => members.length >= needed

const isOpenFor = (product: Product) => (team: Team) => team.productId === product.id && !isComplete(team) && team.ends > Date.now()

function start(world: World, product: Product, members: Member[], hours: number) {
  const teams = teamsOf(world)
  const team = { groupCode: `T${product.id}${++lastCode}`, productId: product.id, needed: product.groupBuy!.people, members, ends: Date.now() + hours * hourMs }
  teams.all.push(team)
  return team
}

/** Groups of a goods that can still be joined. There are always some. */
export function openTeams(world: World, product: Product) {
  if (!product.groupBuy)
    return []
  const isOpen = isOpenFor(product)
  if (!teamsOf(world).all.some(isOpen)) {
    const seed = Number(product.id)
    for (let i = 0; i < 1 + seed % 5; i++)
      start(world, product, Array.from({ length: 1 + i % (product.groupBuy.people - 1) }, (_, j) => shopper(seed + i * 5 + j)), 3.3 + i * 5.7)
  }
  return teamsOf(world).all.filter(isOpen)
}

/** The group with this code, as long as it can be joined. */
export function findOpenTeam(world: World, product: Product, code = '') {
  const team = sharedTeams.get(code) ?? openTeams(world, product).find(team => team.groupCode === code)
  return team && isOpenFor(product)(team) ? team : undefined
}

/** The same, or a refusal. */
export function openTeam(world: World, product: Product, code: string) {
  const team = findOpenTeam(world, product, code)
  if (!team)
    throw new Refusal('该团已结束，请选择其他团或自己开团')
  return team
}

/** A paid member joins the group with this code, or opens one of their own. */
export function joinTeam(world: World, product: Product, member: Member, code?: string) {
  if (!code)
    return start(world, product, [member], 24)
  const team = openTeam(world, product, code)
  team.members.push(member)
  return team
}

/** A group as its members see it. */
export const seatsOf = ({ needed, members }: Team) => ({ groupNum: needed, nowNum: members.length, headUrls: members.map(({ photo }) => photo) })

/** A group as the goods page shows it. */
export function teamRecord({ groupCode, needed, members, ends }: Team) {
  const seconds = Math.max(0, Math.floor((ends - Date.now()) / 1000))
  return {
    groupCode,
    groupNum: needed,
    nowNum: members.length,
    overTime: dateTime(ends),
    userPhoto: members[0].photo,
    userNickname: members[0].name,
    surplusTime: [seconds / 3600, seconds / 60 % 60, seconds % 60].map(part => String(Math.floor(part)).padStart(2, '0')).join(':'),
  } satisfies OpenGroup
}
