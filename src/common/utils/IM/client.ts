import type { ImCommandName } from './commands'
import type { ImFrame } from './frame'
import type { ImNotice } from './handlers'
import { forgetCookie, readCookie } from '@/common/request/cookies'
import { imSocketUrl } from '@/common/request/im-urls'
import { stored } from '@/common/storage'
import { useIMStore } from '@/common/stores/IM'
import { ImCommand } from './commands'
import { imHandlers } from './handlers'
import { ImSocket } from './socket'

const sessionCookie = () => useIMStore().tiocomConfig.session_cookie_name

/** The app's one link to the messaging server. It holds all commands until the present connection has its handshake. */
export class ImClient {
  private socket?: ImSocket
  /** The server has accepted the handshake of the present connection. */
  private isShake = false
  private pendingImMessages: [name: ImCommandName, body: object][] = []

  /** Connects, unless there is a socket: that one reconnects by itself. */
  init() {
    this.socket ??= new ImSocket({
      url: imSocketUrl(),
      onOpen: () => this.socket?.send(ImCommand.WxHandshakeReq, { token: readCookie(sessionCookie()) || stored.token.get() }),
      onMessage: frame => this.handleNewMsg(frame),
      onClose: () => {
        this.isShake = false
        useIMStore().linkState = 'connecting'
      },
    })
  }

  send(name: ImCommandName, body: object) {
    if (!stored.token.get())
      return // if it were queued, it would be sent as the next user's
    if (this.isShake && this.socket?.isOpen)
      this.socket.send(ImCommand[name], body)
    else
      this.pendingImMessages.push([name, body])
  }

  /** The handshake has succeeded: the queued commands are sent in order. */
  shakeInit() {
    this.isShake = true
    this.pendingImMessages.splice(0).forEach(message => this.send(...message))
    const im = useIMStore()
    im.linkState = 'ready'
    im.refreshUnread() // what came while there was no connection
  }

  /** The server has rejected this login. The queue is kept for the same user's next one, which goes by the login token. */
  quit() {
    this.disconnect()
    forgetCookie(sessionCookie())
  }

  /** The user has logged out: nothing is kept. */
  outLogin() {
    this.pendingImMessages = []
    this.quit()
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
  }
}

export const imClient = new ImClient()
