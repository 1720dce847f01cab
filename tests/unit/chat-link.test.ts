import type { ChatMessage } from '@/common/api/chat'
import { deflateSync, gzipSync } from 'node:zlib'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { onApiHost } from '@/common/request/im-urls'
import { decodeFrame, encodeFrame, loadDecompressor, padCommandCode } from '@/common/utils/IM/frame'
import { answer, phone } from './uni'
import '@/common/utils/IM' // compiled here, not on the first test's time

const bytes = (...pieces: (string | Uint8Array)[]) => Uint8Array.from(Buffer.concat(pieces.map(piece => Buffer.from(piece)))).buffer

describe('frames', () => {
  beforeAll(loadDecompressor)

  it('begin with five characters of code, and have a body only where there is one', () => {
    expect([602, 99999, -5, 123456].map(padCommandCode)).toEqual(['00602', '99999', '-0005', '123456'])
    expect([undefined, 0, '', {}, { c: '好😀' }].map(body => Buffer.from(encodeFrame(1, body)).toString()))
      .toEqual(['00001', '00001', '00001', '00001{}', '00001{"c":"好😀"}'])
  })

  const tip = { name: 'MsgTip', body: { msg: '你好' } }
  it.each([
    ['plain', bytes('00016{"msg":"你好"}'), tip],
    ['gzip', bytes('x', Uint8Array.of(0xFF), gzipSync('00016{"msg":"你好"}')), tip],
    ['zlib', bytes('1x', deflateSync('00016{"msg":"你好"}')), tip],
    ['without a body', bytes('00600'), { name: 'WxHandshakeResp', body: '' }],
    ['with half a body', bytes('00600{"cid'), { name: 'WxHandshakeResp', body: '' }],
    ['of an unknown command', bytes('00013{}'), { name: undefined, body: {} }],
    ['that does not inflate', bytes('x1', gzipSync('00016{}').subarray(0, 11)), undefined],
    ['that is no UTF-8', bytes('00016', Uint8Array.of(0xFF)), undefined],
  ])('reads one %s', (_, message, frame) => {
    expect(decodeFrame(message)).toEqual(frame)
  })
})

it.each([
  ['/imHttpApi/', 'https://api.example.com/mall/', 'https://api.example.com/imHttpApi/'],
  ['wss://im.example.com:9326', 'https://api.example.com', 'wss://im.example.com:9326'],
  ['/imHttpApi/', '/', '/imHttpApi/'],
])('finds %s beside the API at %s', (setting, apiBase, url) => {
  expect(onApiHost(setting, apiBase)).toBe(url)
})

/** A connection of the platform, with the server's end of it. */
function connection() {
  const listeners: Record<string, (event?: object) => void> = {}
  const listen = (name: string) => (listener: () => void) => void (listeners[name] = listener)
  return {
    sent: [] as string[],
    readyState: 1,
    isClosed: false,
    onOpen: listen('open'),
    onMessage: listen('message'),
    onError: listen('error'),
    onClose: listen('close'),
    send({ data }: { data: ArrayBuffer }) {
      this.sent.push(Buffer.from(data).toString())
    },
    close({ success }: { success?: () => void }) {
      this.isClosed = true
      success?.()
    },
    raise: (name: 'open' | 'error' | 'close') => listeners[name](),
    push: (code: string, body: unknown) => listeners.message({ data: bytes(code + JSON.stringify(body)) }),
  }
}

describe('the link to the messaging server', () => {
  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())

  const sessions = [{ id: 1, bizid: '801', notreadcount: 2 }, { id: 2, bizid: 802, notreadcount: 5 }]

  /** A logged-in user's app, at the moment when it has asked for its first connection. */
  async function start(token = 'first') {
    vi.resetModules() // the modules listen to the bus of the phone that they were loaded on
    phone.storage.set('token', token)
    const { imClient, startIm } = await import('@/common/utils/IM')
    const { useIMStore, useUserStore } = await import('@/common/stores')
    const connections: ReturnType<typeof connection>[] = []
    const play = vi.fn()
    const volume = { level: 1 }
    Object.assign(plus, { os: { name: 'Android' }, device: { getVolume: () => volume.level } })
    Object.assign(uni, {
      createInnerAudioContext: () => ({ play }),
      connectSocket({ success }: { success: () => void }) {
        setTimeout(success)
        return connections[connections.push(connection()) - 1]
      },
    })
    answer('customer/api/info', { code: 200, userId: '7', nickname: '小满' })
    answer('config/viewmodel', { ok: true, data: { session_cookie_name: 'im', res_server: 'https://files.example.com' } })
    answer('chat/list', { ok: true, data: sessions })
    const started = async () => {
      await startIm()
      await vi.advanceTimersByTimeAsync(0)
    }
    const latest = () => connections[connections.length - 1]
    return {
      connections,
      latest,
      play,
      volume,
      started,
      im: useIMStore(),
      user: useUserStore(),
      outbox: imClient.outbox,
      say: (c: string, otherId = '801') => imClient.outbox.say({ chatlinkid: otherId === '801' ? '5' : '6', otherId }, c),
      /** What the server has not given back: "a sent". */
      pending: () => useIMStore().pendingImMessages.map(({ c, state }) => `${c} ${state}`),
      /** The texts that the present connection has sent, and the histories that it has asked for. */
      said: () => latest().sent.flatMap(frame => frame.startsWith('00604') ? '?' : /^00602.*"c":"?(.*?)"?\}/.exec(frame)?.[1] ?? []),
      /** The server gives a text back. */
      deliver: (c: string, mid = Math.random()) => latest().push('00603', { mid, uid: 7, touid: 801, t: Date.now(), ct: 1, c }),
      /** Its messages are numbered from 1. The phone's clock is ten minutes fast. */
      giveHistory: (...texts: string[]) => latest().push('00605', {
        data: texts.map((c, i) => ({ mid: i + 1, uid: 7, touid: '801', t: Date.now() - 600_000, ct: 1, c })).reverse(),
      }),
      async accept(welcome: object = { cid: 'c1' }) {
        latest().raise('open')
        latest().push('00600', welcome)
        await vi.advanceTimersByTimeAsync(0)
      },
    }
  }

  it('shakes hands with the login token, holds texts until the response, and keeps the connection alive', async () => {
    const { started, latest, say, said, connections } = await start()
    say('a')
    await Promise.all([started(), started()])
    latest().raise('open')
    say('b')
    expect(latest().sent).toEqual(['00599{"token":"first"}'])
    latest().push('00600', { cid: 'c1' })
    await vi.advanceTimersByTimeAsync(5000)
    expect(latest().sent[1]).toBe('00602{"chatlinkid":"5","c":"a"}')
    expect(said()).toEqual(['a', 'b', '?']) // nothing has come back
    expect(latest().sent).toContain('00001')
    expect(phone.storage.get('IMUserInfo')).toEqual({ id: '7', nick: '小满' })
    expect(connections).toHaveLength(1)
  })

  it('prefers the cookie that the configuration names, and the identity that the server gives', async () => {
    const { started, latest, accept } = await start()
    phone.storage.set('cookies', 'other=1;path=/; im=a%2Fb;path=/')
    await started()
    await accept({ cid: 'c1', id: 42, nick: '客人' })
    expect(latest().sent).toEqual(['00599{"token":"a/b"}'])
    expect(phone.storage.get('IMUserInfo')).toEqual({ id: 42, nick: '客人' })
  })

  it('comes back after every kind of drop, and sends what was typed meanwhile once', async () => {
    const { started, latest, say, said, deliver, accept, connections } = await start()
    await started()
    await accept()
    for (const events of [['close'], ['close'], ['error'], ['error', 'close']] as const) {
      const dropped = latest()
      dropped.readyState = 2
      say('closing')
      events.forEach(dropped.raise)
      say('down')
      await vi.advanceTimersByTimeAsync(3200)
      dropped.push('00600', { cid: 'late' })
      await accept()
      expect(said()).toEqual(['closing', 'down'])
      said().forEach(text => deliver(text))
    }
    expect(connections.map(({ isClosed }) => isClosed)).toEqual([true, true, true, true, false])
    expect(uni.showLoading).not.toHaveBeenCalled()
  })

  it.each([
    ['has not arrived', ['a'], ['a failed', 'b failed']],
    ['has arrived in part', ['a', 'a'], ['b failed']],
    ['has arrived in other words', ['a', '**', 'b'], []],
    ['is not in time', [], ['a failed', 'b failed']],
  ])('what a dead connection took and %s is never sent again, and holds up nothing', async (_, history, missing) => {
    const { started, say, said, deliver, giveHistory, accept, pending, connections } = await start()
    await started()
    await accept()
    say('a')
    deliver('a', 1)
    say('a')
    say('b')
    await vi.advanceTimersByTimeAsync(5000)
    expect(said()).toEqual(['a', 'a', 'b', '?'])
    await vi.advanceTimersByTimeAsync(11_200)
    expect(connections).toHaveLength(2)
    await accept()
    say('c')
    expect(said()).toEqual(['?', 'c'])
    giveHistory(...history)
    deliver('c', 9)
    await vi.advanceTimersByTimeAsync(300_000)
    expect([pending(), said(), connections.length]).toEqual([missing, ['?', 'c'], 2])
  })

  it('what one history lacked is not what another brings in other words', async () => {
    const { started, latest, say, giveHistory, accept, pending } = await start()
    const isLostWithItsConnection = async (text: string) => {
      say(text)
      latest().raise('close')
      await vi.advanceTimersByTimeAsync(3200)
      await accept()
    }
    await started()
    await accept()
    await isLostWithItsConnection('a')
    giveHistory()
    await isLostWithItsConnection('b')
    giveHistory('*')
    expect(pending()).toEqual(['a failed'])
  })

  it.each<[string, [string, object] | undefined, number]>([
    ['says nothing', undefined, 2],
    ['does not know the conversation', ['00016', { code: 2 }], 1],
    ['finds the user too fast', ['00016', { code: 99 }], 1],
    ['does not permit it', ['00701', { code: 1004 }], 1],
    ['refuses it', ['00701', { code: 1005 }], 1],
  ])('a text to a server that %s is the user\'s to send again or remove, and the other conversations go on', async (_, refusal, connectionCount) => {
    const { started, latest, say, said, deliver, accept, outbox, im, pending, connections } = await start()
    await started()
    await accept()
    say('a')
    say('b', '802')
    if (refusal)
      latest().push(...refusal)
    latest().push('00603', { mid: 1, uid: 7, touid: 802, ct: 1, c: 'b' })
    expect([said(), pending()]).toEqual([['a', 'b'], [refusal ? 'a failed' : 'a sent']])
    await vi.advanceTimersByTimeAsync(16_200)
    if (connectionCount === 2)
      await accept()
    await vi.advanceTimersByTimeAsync(300_000)
    expect([pending(), connections.length]).toEqual([['a failed'], connectionCount])

    const [text] = im.pendingImMessages
    say('c')
    deliver('*')
    expect(pending()).toEqual(['a failed'])
    deliver('a')
    expect([pending(), outbox.remove(text)]).toEqual([[], false]) // after all
  })

  it.each([
    ['in a conversation that was empty', [], ['**'], []],
    ['below others', ['a', 'b'], ['a', 'b', '**'], []],
    ['twice, and the second time in vain', ['a'], ['a'], ['a failed']],
  ])('after a restart the app looks for what was said %s', async (_, before, after, missing) => {
    const first = await start()
    await first.started()
    await first.accept()
    first.outbox.askHistory({ chatlinkid: '5', otherId: '801' })
    first.giveHistory(...before)
    first.say('a')
    setActivePinia(createPinia())
    const { started, said, giveHistory, accept, pending } = await start()
    await started()
    await accept()
    giveHistory(...after)
    await vi.advanceTimersByTimeAsync(10_000)
    expect([said(), pending()]).toEqual([['?'], missing])
  })

  it('a text that was written before any message was known is none of the earlier ones', async () => {
    const { started, latest, say, said, giveHistory, accept, pending, outbox, im } = await start()
    watch(() => im.linkState === 'ready', isReady => isReady && outbox.askHistory({ chatlinkid: '5', otherId: '801' }), { flush: 'sync' }) // as the chat page does
    say('a')
    await started()
    await accept()
    expect(said()).toEqual(['?', 'a'])
    giveHistory('a', 'b')
    expect(pending()).toEqual(['a sent'])
    latest().raise('close')
    await vi.advanceTimersByTimeAsync(3200)
    await accept()
    giveHistory('a', 'b', '*')
    expect(pending()).toEqual([])
  })

  it.each([
    ['found', ['a', 'x', 'a', 'b'], []],
    ['found in part', ['b', 'x', 'a'], ['b failed']],
    ['there in other words', ['x', 'a', '**'], ['b failed']],
    ['older than the last', ['a', 'b', 'x', 'y'], ['a failed', 'b failed']],
  ])('what was lost before any message was known is %s among the last of the first history', async (_, history, missing) => {
    const { started, latest, say, said, giveHistory, accept, pending } = await start()
    say('a')
    say('b')
    await started()
    await accept()
    latest().raise('close')
    await vi.advanceTimersByTimeAsync(3200)
    await accept()
    giveHistory(...history)
    expect([said(), pending()]).toEqual([['?'], missing])
  })

  it('what a history had, and the server delivers after it, is no other text', async () => {
    const { started, say, deliver, giveHistory, accept, pending } = await start()
    await started()
    await accept()
    giveHistory('x')
    say('a')
    await vi.advanceTimersByTimeAsync(5000)
    giveHistory('x', 'a', 'y')
    say('b')
    deliver('a', 2)
    expect(pending()).toEqual(['b sent'])
  })

  it('a connection whose handshake has no response is replaced, though not at once', async () => {
    const { started, latest, connections } = await start()
    await started()
    latest().raise('open')
    await vi.advanceTimersByTimeAsync(20_000)
    latest().push('00016', { code: 3 })
    expect(connections).toHaveLength(1)
    await vi.advanceTimersByTimeAsync(20_000)
    expect(connections).toHaveLength(2)
  })

  it('what an earlier version has stored is sent only if it never was', async () => {
    const states = ['waiting', 'sent', 'missed', 'lost', 'refused']
    phone.storage.set('pendingImMessages', states.map(state => ({ mid: state, chatlinkid: '5', touid: '801', ct: 1, c: state, state })))
    const { started, said, deliver, giveHistory, accept, pending } = await start()
    await started()
    await accept()
    giveHistory('missed', 'lost', 'something else')
    deliver('waiting')
    await vi.advanceTimersByTimeAsync(10_000)
    expect([said(), pending()]).toEqual([['?', 'waiting'], ['sent failed', 'refused failed']])
  })

  it.each([['7', ['?'], ['a failed']], ['8', [], []]])('what a login of user 7 ended with is looked for by user %s: %j', async (userId, frames, left) => {
    const { user, started, say, said, giveHistory, accept, pending } = await start()
    await started()
    await accept()
    say('a')
    user.endLogin()
    phone.storage.set('token', 'second')
    answer('customer/api/info', { code: 200, userId, nickname: '' })
    await user.getUserInfo()
    await started()
    await accept()
    giveHistory()
    await vi.advanceTimersByTimeAsync(10_000)
    expect([said(), pending()]).toEqual([frames, left])
  })

  it.each([
    ['00701', { code: 1001 }, 'closed', []],
    ['00701', { code: 1010 }, 'closed', []],
    ['00016', { code: 1, msg: '再见' }, 'closed', []],
    ['00701', { code: 1004 }, 'ready', []],
    ['00016', { code: 99, msg: '太快了' }, 'ready', ['太快了']],
  ])('after %s %j it is %s', async (code, body, state, toasts) => {
    const { started, latest, accept, im, connections } = await start()
    await started()
    await accept()
    latest().push(code, body)
    await vi.advanceTimersByTimeAsync(60_000)
    expect([im.linkState, latest().isClosed, connections.length, phone.toasts]).toEqual([state, state === 'closed', 1, toasts])
  })

  it.each([0, 1000, 3050])('a logout %i ms after a drop leaves nothing for the next user', async (ms) => {
    const { started, latest, say, accept, im, user, connections } = await start()
    phone.storage.set('cookies', 'im=session;path=/')
    await started()
    await accept()
    latest().raise('close')
    say('private')
    await vi.advanceTimersByTimeAsync(ms)
    answer('mytio/logout', () => new Promise(() => {}))
    user.outLogin()
    expect([im.chatMsgList, phone.storage.get('IMUserInfo')]).toEqual([[], undefined])
    expect(phone.requests.find(({ url }) => url.includes('mytio/logout'))!.header.Cookie).toBe('im=session')
    say('after the logout')
    await vi.advanceTimersByTimeAsync(60_000)
    expect(connections).toHaveLength(1)

    phone.storage.set('token', 'second')
    await started()
    await accept()
    expect(latest().sent).toEqual(['00599{"token":"second"}'])
  })

  it.each([['7', ['private']], ['8', []]])('a login of user %s over a running one ends its chat at once, and starts a new one that sends %j', async (userId, texts) => {
    const { latest, say, said, accept, im, user, connections } = await start()
    const { followLogin } = await import('@/common/follow-login')
    const { useLogin } = await import('@/common/hooks/use-login')
    const connectsAgain = async (count: number) => {
      await vi.advanceTimersByTimeAsync(1000)
      await vi.waitFor(() => expect(connections).toHaveLength(count), { timeout: 4000 })
    }
    followLogin()
    await user.getUserInfo()
    await connectsAgain(1)
    say('private')

    answer('customer/api/info', { code: 200, userId })
    await useLogin().login('second')
    expect([latest().isClosed, im.linkState]).toEqual([true, 'closed'])
    await connectsAgain(2)
    await accept()
    expect([latest().sent[0], said()]).toEqual(['00599{"token":"second"}', texts])
  })

  it('tries again when the configuration is lost, and not for a user who has left meanwhile', async () => {
    const { started, connections, user } = await start()
    answer('config/viewmodel', () => Promise.reject(new Error('request:fail')))
    await started()
    answer('config/viewmodel', () => {
      user.outLogin()
      return { ok: true, data: { res_server: '/files' } }
    })
    await vi.advanceTimersByTimeAsync(60_000)
    expect([phone.storage.get('IMConfig'), connections]).toEqual([{ res_server: '/files' }, []])
  })

  it('toasts no refusal of what the app asks for by itself', async () => {
    const { started, im } = await start()
    const toast = vi.fn()
    uni.$on('request:message', toast)
    answer('config/viewmodel', { ok: false, code: 500, msg: '系统繁忙' })
    answer('chat/list', { ok: false, code: 500, msg: '系统繁忙' })
    await started()
    im.refreshUnread()
    await vi.advanceTimersByTimeAsync(2000)
    expect(toast).not.toHaveBeenCalled()
  })

  it('a lapsed chat login is tried once more with the stored cookies, and never ends the shop\'s', async () => {
    const { im } = await start()
    const expired = vi.fn()
    uni.$on('request:loginExpired', expired)
    phone.storage.set('cookies', 'im=session;path=/')
    answer('chat/list', { ok: false, code: 1001 })
    await expect(im.getChatMsgList()).rejects.toMatchObject({ code: 1001 })
    expect(phone.requests.map(({ header }) => header.Cookie)).toEqual(['', 'im=session'])
    expect(expired).not.toHaveBeenCalled()
  })

  const fromStore = { uid: 801, touid: 7 }
  it.each<[string, string, Partial<ChatMessage>, number, number, number[]]>([
    ['no chat is open', '', fromStore, 1, 1, [3, 5]],
    ['the phone is mute', '', fromStore, 0, 0, [3, 5]],
    ['its chat is open', '7-801', fromStore, 1, 0, [0, 5]],
    ['another chat is open', '7-802', fromStore, 1, 0, [3, 0]],
    ['it is the user\'s own', '', { uid: '7', touid: 801 }, 1, 1, [2, 5]],
  ])('a message when %s', async (_, openKey, parties, level, rings, counts) => {
    const { started, latest, accept, im, play, volume } = await start()
    await started()
    await accept()
    volume.level = level
    uni.$emit('sessionOper', openKey)
    latest().push('00603', { mid: 1, ct: 1, c: '你好', ...parties })
    expect(play).toHaveBeenCalledTimes(rings)
    expect(im.chatMsgList.map(({ notreadcount }) => notreadcount)).toEqual(counts)
    expect(im.notreadcount).toBe(counts[0] + counts[1])
  })
})
