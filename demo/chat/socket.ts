/*
 * Runs the messaging protocol over WebSocket for the demo. `serveSocket` accepts the upgrade and
 * `attend` then serves that one socket: `hear` decodes a frame, `shakeHands` ties the socket to a
 * visitor's world, and `obey` carries out the commands that follow. Until a handshake succeeds,
 * `world` is undefined and other commands are answered with an error. Once joined, the connection
 * sits in the world's set, from which `push` reaches it, until the socket closes.
 */
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import type { WebSocket } from 'ws'
import type { World } from '../world'
import type { Connection } from './connections'
import { randomUUID } from 'node:crypto'
import { WebSocketServer } from 'ws'
import { worldById, worldIdOfToken } from '../world'
import { commands, frame, linkOf } from './connections'
import { conversationAt, shopperSays } from './conversations'

/**
 * Has no port of its own; it takes over upgrade requests that `serveSocket` hands to it.
 */
const server = new WebSocketServer({ noServer: true })

const notLoggedIn = 1001
const longestText = 2000
const historyLength = 1000
const heartbeat = 1

/** Does what a logged-in connection asks for, and gives the frame to respond with, if any. */
function obey(world: World, connection: Connection, code: number, { chatlinkid, oper, c, thirdJson }: Record<string, any>): [number, object] | undefined {
  // Looked up before `reject` is considered, so an unknown link gets the tip even while commands
  // are being rejected.
  const conversation = conversationAt(world, chatlinkid)
  const { reject } = linkOf(world).conditions
  if (!conversation)
    return [commands.tip, { code: 2, msg: '会话不存在' }]
  if (reject)
    return reject === 'silently' ? undefined : reject
  // The newest 1000 messages, newest first. `slice` makes a copy, so `reverse` leaves the stored
  // order alone.
  if (code === commands.askHistory)
    return [commands.history, { data: conversation.messages.slice(-historyLength).reverse() }]
  if (code === commands.focus) {
    // Has to be a string to equal `linkIdOf` when `storeSays` decides about unread messages.
    // Leaving a conversation clears it.
    connection.openLink = oper === 1 ? String(chatlinkid) : undefined
    if (oper === 1)
      conversation.unread = 0
  }
  if (code === commands.say) {
    // The checks on blank and overlong text apply only without `thirdJson`, which is passed on as
    // it came.
    if (!thirdJson && (!c?.trim() || c.length > longestText))
      return [commands.tip, { code: 2, msg: c?.trim() ? '消息过长' : '不能发送空白消息' }]
    shopperSays(world, conversation, thirdJson ? { ct: 100, c: thirdJson } : { ct: 1, c })
  }
}

function attend(socket: WebSocket) {
  let isMute = false
  let isDeaf = false
  const connection: Connection = {
    write: bytes => isMute || socket.send(bytes),
    cut: () => socket.terminate(),
    die(hears) {
      isMute = true
      isDeaf = !hears
    },
  }
  const refuse = (code: number) => connection.write(frame(commands.error, { code }))
  let world: World | undefined

  function shakeHands(token: string) {
    const worldId = worldIdOfToken(token)
    const claimed = worldId ? worldById(worldId) : undefined
    // A token that leads to a world must also still be among that world's tokens.
    if (!claimed?.tokens.has(token))
      return refuse(notLoggedIn)
    const { conditions, connections } = linkOf(claimed)
    if (conditions.down)
      return connection.cut()
    if (conditions.refuse)
      return refuse(conditions.refuse)
    // Set only after all checks, as this is what lets later commands through.
    world = claimed
    connections.add(connection)
    connection.write(frame(commands.welcome, { cid: randomUUID() }, conditions.compress))
  }

  function hear(text: string) {
    // Five digits, then JSON: "00599{…}" is a handshake, code 599.
    const code = Number(text.slice(0, 5))
    // Leaves before the body is parsed, so a heartbeat may come without one.
    if (code === heartbeat || isDeaf)
      return
    const body = JSON.parse(text.slice(5))
    if (code === commands.handshake)
      return shakeHands(String(body.token))
    if (!world)
      return refuse(notLoggedIn)
    const answer = obey(world, connection, code, body)
    if (answer)
      connection.write(frame(...answer, linkOf(world).conditions.compress))
  }

  socket.on('message', (bytes, isBinary) => {
    try {
      if (!isBinary)
        throw new Error('frames are binary')
      hear(String(bytes))
    }
    catch {
      // Text frames, broken JSON and any error thrown while obeying end up here and close this
      // socket only.
      socket.close(1003)
    }
  })
  // Without a listener, an error event would be thrown and could end the whole process.
  socket.on('error', connection.cut)
  socket.on('close', () => world && linkOf(world).connections.delete(connection))
}

/** The demo tenant's messaging server. Any other path is a socket of the development server. */
export function serveSocket(request: IncomingMessage, stream: Duplex, head: Buffer) {
  if (request.url === '/demo/im')
    server.handleUpgrade(request, stream, head, attend)
}
