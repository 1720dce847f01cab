import type { ImCommandName } from './commands'
import type { ImFrame } from './frame'
import type { ImNotice } from './handlers'
import { forgetCookie, readCookie } from '@/common/request/cookies'
import { imSocketUrl } from '@/common/request/im-urls'
import { stored } from '@/common/storage'
import { useIMStore } from '@/common/stores/IM'
import { ImCommand } from './commands'
import { imHandlers } from './handlers'
import { Outbox } from './outbox'
import { ImSocket } from './socket'

/** A server to which everybody comes back at once is slow: who gives up early would never get in. */
const handshakeMs = 30_000

const sessionCookie = () => useIMStore().tiocomConfig.session_cookie_name

/** The app's one link to the messaging server. What the user says goes through its outbox, which loses nothing. */
export class ImClient {
  private socket?: ImSocket
  /** The server has accepted the handshake of the present connection. */
  private isShake = false
  readonly outbox = new Outbox(this)

  /** Connects, unless there is a socket: that one reconnects by itself. */
  init() {
    this.socket ??= new ImSocket({
      url: imSocketUrl(),
      onOpen: () => {
        this.socket?.send(ImCommand.WxHandshakeReq, { token: readCookie(sessionCookie()) || stored.token.get() })
        this.socket?.expectResponse(handshakeMs)
      },
      onMessage: frame => this.handleNewMsg(frame),
      onClose: () => {
        this.isShake = false
        this.outbox.disconnected()
        useIMStore().linkState = 'connecting'
      },
    })
  }

  /** Whether the server takes commands at present. */
  get isReady() {
    return this.isShake && !!this.socket?.isOpen
  }

  /** Without a connection the server is told nothing: each handshake catches up. */
  send(name: ImCommandName, body: object) {
    if (this.isReady)
      this.socket!.send(ImCommand[name], body)
  }

  /** The handshake has succeeded. */
  shakeInit() {
    this.isShake = true
    const im = useIMStore()
    im.linkState = 'ready' // the chat page asks for its history: what that has was not sent now
    this.outbox.connected()
    im.refreshUnread() // what came while there was no connection
  }

  /** The server has been asked something. If it says nothing at all, the connection is replaced. */
  expectResponse() {
    this.socket?.expectResponse()
  }

  /** The server has rejected this login. The outbox is kept for the same user's next one, which goes by the login token. */
  quit() {
    this.disconnect()
    forgetCookie(sessionCookie())
  }

  private disconnect() {
    const { socket } = this
    this.socket = undefined
    socket?.close()
    useIMStore().linkState = 'closed'
  }

  private handleNewMsg({ name, body }: ImFrame) {
    const handler = name && imHandlers[name]
    if (handler)
      handler.call(this, body as ImNotice)
    else if (import.meta.env.DEV)
      console.log(`找不到名称为${name}的函数`)
    if (this.isShake) // until then only the response to the handshake will do, afterwards any word of the server
      this.socket?.endSilence()
  }
}

export const imClient = new ImClient()
