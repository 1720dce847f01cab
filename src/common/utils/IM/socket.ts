import type { ImFrame } from './frame'
import { wait } from '@/common/utils/wait'
import { ImCommand } from './commands'
import { decodeFrame, encodeFrame } from './frame'

interface ImSocketOptions {
  url: string
  onOpen: () => void
  onMessage: (frame: ImFrame) => void
  /** The connection has dropped, or was closed. */
  onClose: () => void
}

type Connection = UniApp.SocketTask & { readyState?: number }

const heartbeatMs = 5000
const reconnectDelayMs = 3000
/** Shorter than the search for a text that has not come back: the next connection may find it. */
const silenceMs = 8000
/** The platform needs a moment to let go of a connection before it makes the next. */
const replaceDelayMs = 100
const openState = 1

/** A connection to the messaging server that keeps itself alive, and comes back after a drop until it is closed. */
export class ImSocket {
  /** Events of any other connection come too late, and are ignored. */
  private socket?: Connection
  /** The connection is open. */
  private isConnect = false
  /** Closed by request: it stays closed. */
  private isInitiative = false
  /** A connection is being made. */
  private hasConnectSocket = false
  private hasHadSocket = false
  private heartbeatTimer?: ReturnType<typeof setInterval>
  private reconnectTimer?: ReturnType<typeof setTimeout>
  private silenceTimer?: ReturnType<typeof setTimeout>

  constructor(private readonly options: ImSocketOptions) {
    this.init()
  }

  /** A connection that is closing takes nothing any more, though its close event is still to come. */
  get isOpen() {
    return this.isConnect && (this.socket?.readyState ?? openState) === openState
  }

  send(code: number, body?: unknown) {
    try {
      this.socket?.send({ data: encodeFrame(code, body), fail: () => {} })
    }
    catch {} // a body that cannot be written must not stop the frames behind it
  }

  /** Unless `endSilence` comes in time, the connection is dead, though the phone has not noticed: it is replaced. */
  expectResponse(patienceMs = silenceMs) {
    if (this.isOpen)
      this.silenceTimer ??= setTimeout(() => this.reconnect(), patienceMs)
  }

  endSilence() {
    clearTimeout(this.silenceTimer)
    this.silenceTimer = undefined
  }

  close() {
    this.isInitiative = true
    this.release()?.close({ code: 1000, fail: () => {} })
  }

  /** Connects, in place of the connection that there may be. */
  private async init() {
    if (this.hasConnectSocket)
      return
    this.hasConnectSocket = true
    this.release()?.close({ fail: () => {} })
    if (this.hasHadSocket)
      await wait(replaceDelayMs)
    if (!this.isInitiative)
      await this.connect()
    this.hasConnectSocket = false
  }

  private reconnect() {
    this.release()?.close({ fail: () => {} })
    if (!this.isInitiative)
      this.reconnectTimer = setTimeout(() => this.init(), reconnectDelayMs)
  }

  /** Stops everything that runs for the present connection, and hands it over to be closed. */
  private release() {
    const { socket } = this
    clearInterval(this.heartbeatTimer)
    clearTimeout(this.reconnectTimer)
    this.endSilence()
    this.isConnect = false
    this.socket = undefined
    if (socket)
      this.options.onClose()
    return socket
  }

  /** Resolves once the platform has taken the call, or refused it; the server may respond later. */
  private connect() {
    return new Promise<void>((resolve) => {
      const socket: Connection | undefined = uni.connectSocket({
        url: this.options.url,
        success: () => resolve(),
        // Later, since a browser fails before the call has returned
        fail: () => Promise.resolve().then(() => {
          this.reconnect()
          resolve()
        }),
      })
      this.socket = socket
      this.hasHadSocket = true
      const isPresent = () => socket === this.socket
      socket?.onOpen(() => isPresent() ? this.opened() : socket.close({ fail: () => {} }))
      socket?.onMessage(({ data }) => isPresent() && typeof data !== 'string' && this.received(data))
      // On a phone no close follows an error
      socket?.onError(() => isPresent() && this.reconnect())
      socket?.onClose(() => isPresent() && this.reconnect())
    })
  }

  private opened() {
    this.isConnect = true
    this.heartbeatTimer = setInterval(() => this.isOpen && this.send(ImCommand.HeartbeatReq), heartbeatMs)
    this.options.onOpen()
  }

  private received(message: ArrayBuffer) {
    const frame = decodeFrame(message)
    if (import.meta.env.DEV) // never the body: it is private
      console.log(`IM: ${frame?.name}, ${message.byteLength} bytes`)
    if (frame)
      this.options.onMessage(frame)
  }
}
