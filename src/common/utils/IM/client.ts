import type { ImCommandName } from './commands'
import type { ImSocketError, SendCallbacks } from './socket'
import { imSocketUrl } from '@/common/request/im-urls'
import { stored } from '@/common/storage'
import { ImCommand } from './commands'
import { imHandlers } from './handlers'
import { ImSocket } from './socket'

interface ImCallbacks {
  /** The place for the handshake, which every new connection needs. */
  onSocketConnected?: () => void
  onHandshake?: () => void
  onDisconnect?: () => void
  onReconnect?: () => void
  onError?: (error: ImSocketError) => void
  onOtLogin?: () => void
  /** The server has ended the login; no reconnection follows. */
  onQuit?: () => void
}

export class ImMessage {
  constructor(private readonly name: ImCommandName, private readonly options: SendCallbacks & { body?: unknown } = {}) {}

  get() {
    return { ...this.options, type: ImCommand[this.name] }
  }
}

const imClientConfig = { url: imSocketUrl, heartbeatTimeout: 5000 }

/** The app's one link to the messaging server. It holds all commands until the present connection has its handshake. */
export class ImClient {
  /** For the chat page, whose own copy of the class is not this one. */
  readonly message = ImMessage
  socket?: ImSocket
  isShake = false
  private params: ImCallbacks = {}
  private pendingImMessages: ImMessage[] = []

  /** Connects, unless there is a socket: that one reconnects by itself. */
  init(params: ImCallbacks = {}) {
    this.params = params
    if (this.socket)
      return
    const socket = this.socket = new ImSocket({ url: imClientConfig.url(), heartbeatDuration: imClientConfig.heartbeatTimeout })
    socket.on('open', () => this.params.onSocketConnected?.())
    socket.on('reconnect', () => this.params.onReconnect?.())
    socket.on('error', error => this.params.onError?.(error))
    socket.on('message', (body, name) => this.handleNewMsg(body, name))
    socket.on('appSocketClose', () => {
      this.isShake = false
      this.params.onDisconnect?.()
    })
  }

  send(message: ImMessage) {
    if (!stored.token.get())
      return // if it were queued, it would be sent as the next user's
    if (!this.isShake || !this.socket?.isOpen)
      return void this.pendingImMessages.push(message)
    const { type, body, ...callbacks } = message.get()
    this.socket.send(type, { data: body, ...callbacks })
  }

  /** The handshake has succeeded: the queued commands are sent in order. */
  shakeInit() {
    this.isShake = true
    this.pendingImMessages.splice(0).forEach(message => this.send(message))
    this.params.onHandshake?.()
  }

  /** The server has rejected this login. The queue is kept for the same user's next one. */
  quit() {
    const { onQuit } = this.params
    this.disconnect().then(onQuit)
  }

  outLogin() {
    this.pendingImMessages = []
    this.disconnect()
    this.params.onOtLogin?.()
  }

  private async disconnect() {
    const { socket } = this
    this.socket = undefined
    await socket?.close().catch(() => {}) // told to `onError`; the socket is given up either way
  }

  private handleNewMsg(body: unknown, name?: ImCommandName) {
    const handler = name && imHandlers[name]
    if (handler)
      handler.call(this, body)
    else if (import.meta.env.DEV)
      console.log(`找不到名称为${name}的函数`)
  }
}

export const imClient = new ImClient()
