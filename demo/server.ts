/*
 * Answers requests for the demo tenant. `serveDemo` first settles whose world the request belongs
 * to, then tries published files, the two control paths and the routes, in that order. A path that
 * fits none goes to `next`, unless it has a server prefix and gets an answer with code 404. For a
 * route, a fault armed in the visitor's world may delay, drop or replace the answer around the
 * call to `run`, which checks the login, reads the body and turns a handler's errors into coded
 * answers.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Fault } from './faults'
import type { World } from './world'
import { unescape } from 'node:querystring'
import { shopperOf } from './account/shopper'
import { readBody } from './body'
import { translateResponse } from './english'
import { faultsOf, strike, withoutLists } from './faults'
import { fileOf } from './files'
import { findRoute } from './registry'
import { needsLogin, Refusal } from './routes'
import { issueToken, worldById, worldIdOfToken } from './world'

export { serveSocket } from './chat/socket'

/** Paths that belong to the server; any other is a file of the app. */
const serverPaths = /^(?:auth|customer|drink|imHttpApi|merchant|mytio|order|product|system)\//

const cookieName = 'demo-world'

/** The visitor's world: by their token, else by their cookie, else a new one. */
function enterWorld(request: IncomingMessage, response: ServerResponse) {
  const cookie = new RegExp(`${cookieName}=([\\w-]+)`).exec(request.headers.cookie ?? '')?.[1]
  const world = worldById(worldIdOfToken(request.headers.authorization) ?? cookie)
  // Also renews the cookie when the token led to a different world than the cookie did, so that
  // later requests without a token can reach the same one.
  if (cookie !== world.id)
    response.setHeader('set-cookie', `${cookieName}=${world.id}; path=/`)
  return world
}

const wait = (time = 0) => new Promise(done => setTimeout(done, time))

/** The demo tenant: handles every request that is not for one of the app's own files. */
export async function serveDemo(request: IncomingMessage, response: ServerResponse, next: () => void) {
  const url = new URL(request.url ?? '/', 'http://demo')
  const path = url.pathname.slice(1)
  const world = enterWorld(request, response)

  // The card gateway's form is posted to the providers' page
  const file = (request.method === 'GET' || path === 'demo/cashier') && fileOf(unescape(path))
  if (file) {
    response.setHeader('content-type', file.type)
    response.setHeader('cache-control', 'max-age=86400')
    return response.end(file.content)
  }

  const send = (answer: object | string, status = 200) => {
    response.statusCode = status
    response.setHeader('content-type', 'application/json; charset=utf-8')
    const text = typeof answer === 'string' ? answer : JSON.stringify(answer)
    response.end(request.headers.lang === 'en_US' ? translateResponse(text) : text)
  }

  if (path === 'demo/faults') {
    const { fields } = await readBody(request)
    faultsOf(world).armed = fields.list as Fault[] ?? []
    return send({ code: 200 })
  }

  if (path === 'demo/login')
    return send({ code: 200, token: issueToken(world, shopperOf(world).userId) })

  const route = findRoute(request.method, path)
  if (!route) {
    if (!serverPaths.test(path))
      return next()
    console.warn(`demo: no such operation: ${request.method} ${path}`)
    response.setHeader('x-unknown-operation', 'true')
    return send({ code: 404, msg: `${request.method} ${path}` })
  }

  // Only paths with a route get here, so files and the control paths are not hit by a fault.
  const fault = strike(faultsOf(world).armed, path)
  await wait(fault?.delay)
  if (fault?.setCookie)
    response.appendHeader('set-cookie', fault.setCookie)
  // Dropped here, the handler has not run; with `after` it runs first and its changes stay, while
  // the client still gets no answer.
  if (fault?.drop && !fault.after)
    return response.destroy()
  const answer = fault?.answer && !fault.after ? fault.answer : await run(route, request, response, url, path, world)
  if (fault?.drop)
    return response.destroy()
  // `nullLists` is compared with undefined, so other falsy values still count. Without it, a
  // fault's own answer wins over the handler's.
  send(fault?.nullLists === undefined ? fault?.answer ?? answer : withoutLists(answer, fault.nullLists) as object, fault?.status)
}

async function run(route: NonNullable<ReturnType<typeof findRoute>>, request: IncomingMessage, response: ServerResponse, url: URL, path: string, world: World) {
  // The refusal travels in the body as `code`; the HTTP status stays 200 unless a fault sets
  // another.
  if (needsLogin(route.handler) && !world.tokens.has(request.headers.authorization ?? ''))
    return { code: 401, msg: '登录已过期，请重新登录' }
  try {
    const { fields, files } = await readBody(request)
    // A body field wins over a query field of the same name.
    const answer = await route.handler({
      data: { ...Object.fromEntries(url.searchParams), ...fields },
      params: route.params,
      headers: request.headers,
      world,
      files,
      // Appends, because `enterWorld` may have set a cookie that a plain set would replace.
      setCookie: (name, value) => response.appendHeader('set-cookie', `${name}=${value}; path=/; HttpOnly`),
    })
    return { code: 200, msg: '', ...answer }
  }
  catch (error) {
    if (error instanceof Refusal)
      return { code: error.code, msg: error.message }
    console.error(`demo: ${path}`, error)
    return { code: 500, msg: '服务器开小差了，请稍后再试' }
  }
}
