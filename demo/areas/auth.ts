/*
 * Opens, enters, recovers and closes accounts. Each account is a world of its own, and one
 * visitor's accounts form a family kept as state on the visitor's first world. Names, meaning
 * phones or emails, are looked up in that family first and, for login and recovery, then in a map
 * shared by all visitors. Routes check the code and the name before they change anything, then
 * call remember so that the map knows the new name. A login ends in a token issued for the world
 * found.
 */
import type { Shopper } from '../account/shopper'
import type { Routes } from '../routes'
import type { World } from '../world'
import { inviterAsked, joinInviter } from '../account/join-inviter'
import { members } from '../account/members'
import { ownerOfInviteCode, referralsOf } from '../account/referrals'
import { shopperOf } from '../account/shopper'
import { guest, isShopper, Refusal } from '../routes'
import { defineState, issueToken, worldById } from '../world'

/**
 * The ids follow the order of this list, from 1 for CN, and codeOf looks them up, so new countries
 * belong at the end.
 */
const callingCodes = Object.entries({ CN: '86', HK: '852', MO: '853', SG: '65', MY: '60', JP: '81', KR: '82', GB: '44', AU: '61', US: '1' })
  .map(([countryCode, countryArea], index) => ({ id: index + 1, logo: '', countryArea, countryCode }))

/** Every code that the demo "sends". */
const sentCode = '123456'

const isEmail = (name: string) => name.includes('@')
/**
 * An email needs one @ and a dot after it, with no spaces; other names must be 6 to 15 digits
 * without a plus sign.
 */
const isAccount = (name: string) => isEmail(name) ? /^[^@\s]+@[^@\s.]+\.[^@\s]+$/.test(name) : /^\d{6,15}$/.test(name)

/** The worlds of all accounts that a visitor has, the demo's shopper first. */
const worldsOf = defineState(first => ({ all: [first], opened: 1 }))
/**
 * The part of an id before the underscore is the visitor's first world, so "abc" and "abc_2" share
 * one family.
 */
const visitorOf = (world: World) => worldsOf(worldById(world.id.split('_')[0]))

/**
 * Accounts hold an empty string for a missing phone or email, so an empty name must be ruled out
 * or it would match them.
 */
const owns = (name: string) => (world: World) => !!name && [shopperOf(world).phone, shopperOf(world).email].includes(name)
const ownerOf = (world: World, name: string) => visitorOf(world).all.find(owns(name))

/**
 * A phone forgets its cookies when its user logs out, and comes back as an unknown visitor. An account that was made or changed
 * here is found again by its name.
 */
const changedWorlds = new Map<string, World>()

/**
 * Adds the current names but does not remove earlier ones, so an entry can outlive a change of
 * phone; login therefore checks the name against the record again.
 */
function remember(world: World) {
  const { phone, email } = shopperOf(world)
  for (const name of [phone, email].filter(Boolean))
    changedWorlds.set(name, world)
}

/**
 * The account must bring a phone or an email, as the nickname is cut from it: a phone ending in
 * 5678 gives 用户5678, and an email first loses everything from the @.
 */
function openAccount(visitor: World, account: Partial<Shopper>) {
  const family = visitorOf(visitor)
  // opened starts at 1 for the first world, so the next account gets the suffix _2 and the userId
  // 10002. The counter never goes down, so closing an account does not free its id.
  const world = worldById(`${visitor.id.split('_')[0]}_${++family.opened}`)
  // The blanks clear what the fresh world's shopper came with, and the given account is spread
  // last so that its phone, email or password wins over them.
  Object.assign(shopperOf(world), {
    userId: String(10000 + family.opened),
    nickname: `用户${(account.phone || account.email)!.replace(/@.*/, '').slice(-4)}`,
    phone: '',
    email: '',
    userBirthday: '',
    levelName: '普通会员',
    levelNumber: 1,
    isPhone: !!account.phone,
    isPayword: false,
    payPassword: '',
    ...account,
  })
  family.all.push(world)
  remember(world)
  return world
}

export function checkCode(code: unknown) {
  if (code !== sentCode)
    throw new Refusal('验证码不正确')
}

function checkFree(world: World, name: string) {
  if (ownerOf(world, name))
    throw new Refusal(isEmail(name) ? '该邮箱已被注册' : '该手机号已被注册')
}

function sendCode(name: unknown) {
  if (!isAccount(String(name)))
    throw new Refusal(isEmail(String(name)) ? '邮箱格式不正确' : '手机号格式不正确')
  return { msg: '验证码已发送' }
}

/**
 * An unknown or missing country id falls back to 86.
 */
const codeOf = (countryId: unknown) => callingCodes.find(({ id }) => id === Number(countryId))?.countryArea ?? '86'

const tokenFor = (world: World) => ({ data: { access_token: issueToken(world, shopperOf(world).userId) } })

/** How accounts are opened, entered, recovered and closed. */
export const routes: Routes = {
  'GET system/api/basics/phonePrefix': guest(({ headers }) => {
    // Intl wants a language tag with a hyphen, so zh_CN is passed as zh-CN.
    const names = new Intl.DisplayNames(String(headers.lang ?? 'zh_CN').replace('_', '-'), { type: 'region', style: 'short' })
    return { data: callingCodes.map(code => ({ ...code, countryName: names.of(code.countryCode) })) }
  }),

  'POST auth/api/customer/login': guest(({ world, data: { username, password, areaCode } }) => {
    // Both candidates are tested, so a family account with another password does not hide a match
    // in the map.
    const found = [ownerOf(world, username), changedWorlds.get(username)]
      .find(owner => owner && owns(username)(owner) && shopperOf(owner).password === password)
    // The area code counts only for phone names, and only if the request sends one.
    if (!found || (!isEmail(username) && areaCode && areaCode !== shopperOf(found).countryArea))
      throw new Refusal('账号或密码不正确')
    return tokenFor(found)
  }),

  'POST customer/api/register': guest(({ world, data: { userName, password, validCode, countryId, salt } }) => {
    // Called for its format check alone; the message it returns is not used.
    sendCode(userName)
    checkCode(validCode)
    checkFree(world, userName)
    // The inviter is resolved before the account is opened, so an error there leaves no new
    // account in the family.
    const inviter = inviterAsked(world, salt)
    joinInviter(openAccount(world, { [isEmail(userName) ? 'email' : 'phone']: userName, password, countryArea: codeOf(countryId) }), inviter)
    return { msg: '注册成功' }
  }),

  'POST customer/api/code/bind': guest(({ data }) => sendCode(data.account)),

  'POST customer/api/code/password': guest(({ world, data: { account } }) => {
    const sent = sendCode(account)
    if (!ownerOf(world, account) && !changedWorlds.has(account))
      throw new Refusal('该账号尚未注册')
    return sent
  }),

  'POST customer/api/password/reset': guest(({ world, data: { username, password, validcode } }) => {
    checkCode(validcode)
    // The visitor's own account wins; the map serves a visitor whose family does not hold the
    // name.
    const owner = ownerOf(world, username) ?? changedWorlds.get(username)
    if (!owner)
      throw new Refusal('该账号尚未注册')
    shopperOf(owner).password = password
    remember(owner)
    return { msg: '密码修改成功' }
  }),

  // A guest comes from another app, where they have an account already: their phone number lets them in
  'POST customer/api/bindPhone': guest((request) => {
    const { world, data: { phone, validCode, salt } } = request
    checkCode(validCode)
    // A guest with a phone from this family is let into that account; otherwise one is opened. The
    // inviter is joined only to a new account.
    if (!isShopper(request)) {
      const inviter = inviterAsked(world, salt)
      const known = ownerOf(world, phone)
      const account = known ?? openAccount(world, { phone })
      if (!known)
        joinInviter(account, inviter)
      return tokenFor(account)
    }
    // From here on a logged-in shopper is binding a phone to their own account, so the number must
    // be free within the family.
    checkFree(world, phone)
    Object.assign(shopperOf(world), { phone, isPhone: true })
    remember(world)
    return { msg: '绑定成功' }
  }),

  'POST customer/api/bindEmail': ({ world, data: { email, validCode } }) => {
    checkCode(validCode)
    checkFree(world, email)
    shopperOf(world).email = email
    remember(world)
    return { msg: '绑定成功' }
  },

  'POST customer/api/edit/parent': ({ world, data: { userParentid: named } }) => {
    // An inviter can be set once. It is held either as parentPhone or as a link between worlds, so
    // both are checked.
    if (shopperOf(world).parentPhone || referralsOf(world).inviter)
      throw new Refusal('您已绑定推荐人')
    const inviter = ownerOf(world, named) ?? ownerOfInviteCode(world, named)
    // Refuses the shopper themselves and anyone they invited directly, which would make two
    // accounts each other's inviter.
    if (inviter && (inviter === world || referralsOf(inviter).inviter === world))
      throw new Refusal('不能绑定自己或自己的粉丝')
    // A found account is joined as a world; a phone that is only in the members list has no world
    // to join, so just the number is noted.
    if (inviter)
      joinInviter(world, inviter)
    else if (members.some(({ phone }) => phone === named))
      shopperOf(world).parentPhone = named
    else
      throw new Refusal('推荐人不存在')
    return { msg: '绑定成功' }
  },

  'DELETE auth/api/customer/logout': ({ world, headers }) => {
    // Ends this one session; the account's other tokens stay valid, unlike on closing the account.
    world.tokens.delete(headers.authorization!)
    return { msg: '已退出登录' }
  },

  'GET customer/api/logOff': ({ world }) => {
    const { phone, email } = shopperOf(world)
    changedWorlds.delete(phone)
    changedWorlds.delete(email)
    const family = visitorOf(world)
    // Without this the closed account could still be found by name through the family, even after
    // its names have left the map.
    family.all = family.all.filter(other => other !== world)
    world.tokens.clear()
    return { msg: '账号已注销' }
  },
}
