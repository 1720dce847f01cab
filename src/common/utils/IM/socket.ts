import type { ImCommandName } from './commands'
import { wait } from '@/common/utils/wait'
import { ImCommand } from './commands'
import { ImEventEmitter } from './emitter'
import { decodeFrame, encodeFrame } from './frame'

interface ImSocketParams { url: string, header?: Record<string, string>, protocols?: string[], heartbeatDuration?: number }

export interface SendCallbacks { success?: () => void, fail?: (error: unknown) => void, complete?: () => void }

export interface ImSocketError { type: 'socket创建失败' | 'socket发送消息失败' | 'socket关闭失败', error: unknown }

type SendOptions = SendCallbacks & { data?: unknown }
type Connection = UniApp.SocketTask & { readyState?: number }

const reconnectDelayMs = 3000
/** The platform needs a moment to let go of a connection before it makes the next. */
const replaceDelayMs = 100
const openState = 1

/** A connection to the messaging server that keeps itself alive, and comes back after a drop until it is closed. */
export class ImSocket extends ImEventEmitter<{
  open: []
  message: [body: unknown, name?: ImCommandName]
  reconnect: []
  appSocketClose: []
  error: [ImSocketError]
}> {
  /** Events of any other connection come too late, and are ignored. */
  private socket?: Connection
  private isConnect = false
  /** Closed by request: it stays closed. */
  private isInitiative = false
  private hasConnectSocket = false
  private hasHadSocket = false
  private sendList: [code: number, options: SendOptions][] = []
  private heartbeatTimer?: ReturnType<typeof setInterval>
  private reconnectTimer?: ReturnType<typeof setTimeout>

  constructor(private readonly initParams: ImSocketParams) {
    super()
    this.init()
  }

  /** A connection that is closing takes nothing any more, though its close event is still to come. */
  get isOpen() {
    return this.isConnect && (this.socket?.readyState ?? openState) === openState
  }

  /** Connects, in place of the connection that there may be. */
  async init(params = this.initParams) {
    if (this.hasConnectSocket)
      return
    this.hasConnectSocket = true
    this.isInitiative = false
    // Not awaited: a connection that has dropped never reports a second close
    this.release()?.close({ fail: () => {} })
    const replaces = this.hasHadSocket
    if (replaces)
      await wait(replaceDelayMs)
    if (!this.isInitiative && await this.connect(params) && replaces)
      this.fire('reconnect')
    this.hasConnectSocket = false
  }

  /** Sends a frame, or holds it until the connection is open. */
  send(code: number, options: SendOptions = {}) {
    if (!this.isOpen)
      return void this.sendList.push([code, options])
    const fail = (error: unknown) => {
      this.fire('error', { type: 'socket发送消息失败', error })
      options.fail?.(error)
    }
    try {
      this.socket!.send({ data: encodeFrame(code, options.data), success: () => options.success?.(), fail, complete: () => options.complete?.() })
    }
    catch (error) { // a body that cannot be written must not stop the frames behind it
      fail(error)
      options.complete?.()
    }
  }

  close(code = 1000) {
    this.isInitiative = true
    const socket = this.release()
    return new Promise<void>((resolve, reject) => {
      if (!socket)
        return resolve()
      socket.close({
        code,
        success: () => resolve(),
        fail: (error) => {
          reject(error)
          this.fire('error', { type: 'socket关闭失败', error })
        },
      })
    })
  }

  reconnect() {
    this.release()?.close({ fail: () => {} })
    if (!this.isInitiative)
      this.reconnectTimer = setTimeout(() => this.init(), reconnectDelayMs)
  }

  /** Stops everything that runs for the present connection, and hands it over to be closed. */
  private release() {
    const { socket } = this
    clearInterval(this.heartbeatTimer)
    clearTimeout(this.reconnectTimer)
    this.isConnect = false
    this.socket = undefined
    if (socket)
      this.fire('appSocketClose')
    return socket
  }

  /** Resolves with whether the platform took the call, which does not yet mean that the server responds. */
  private connect({ url, header = {}, protocols = [], heartbeatDuration = 5000 }: ImSocketParams) {
    return new Promise<boolean>((resolve) => {
      const socket: Connection | undefined = uni.connectSocket({
        url,
        header,
        protocols,
        success: () => resolve(true),
        // Later, since a browser fails before the call has returned
        fail: error => Promise.resolve().then(() => {
          this.reconnect()
          this.fire('error', { type: 'socket创建失败', error })
          resolve(false)
        }),
      })
      this.socket = socket
      this.hasHadSocket = true
      const isPresent = () => socket === this.socket
      socket?.onOpen(() => isPresent() ? this.opened(heartbeatDuration) : socket.close({ fail: () => {} }))
      socket?.onMessage(({ data }) => isPresent() && typeof data !== 'string' && this.received(data))
      // On a phone no close follows an error
      socket?.onError(() => isPresent() && this.reconnect())
      socket?.onClose(() => isPresent() && this.reconnect())
    })
  }

  private opened(heartbeatDuration: number) {
    this.isConnect = true
    this.heartbeatTimer = setInterval(() => this.isOpen && this.send(ImCommand.HeartbeatReq), heartbeatDuration)
    this.fire('open')
    this.sendList.splice(0).forEach(([code, options]) => this.send(code, options))
  }

  private received(message: ArrayBuffer) {
    const frame = decodeFrame(message)
    if (import.meta.env.DEV) // never the body: it is private
      console.log(`IM: ${frame?.name}, ${message.byteLength} bytes`)
    if (frame)
      this.fire('message', frame.body, frame.name)
  }
}
