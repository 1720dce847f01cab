import { randomUUID } from 'node:crypto'

/**
 * The shop as one visitor knows it. Nobody sees another's orders, and tests can run side by side.
 * Each area keeps its own part here, through `defineState`.
 */
export interface World {
  id: string
  /** The account that is logged in with each token. */
  tokens: Map<string, string>
  lastSeen: number
}

/** It belongs to an account that was opened just now: nothing has been bought, saved or marked in it yet. */
export const isNewcomer = (world: World) => world.id.includes('_')

const worlds = new Map<string, World>()
const worldLimit = 500

export function worldById(id: string | undefined): World {
  const known = id ? worlds.get(id) : undefined
  const world = known ?? { id: id || randomUUID(), tokens: new Map(), lastSeen: 0 }
  world.lastSeen = Date.now()
  worlds.delete(world.id)
  worlds.set(world.id, world) // the one seen longest ago stays first
  if (worlds.size > worldLimit)
    worlds.delete(worlds.keys().next().value!)
  return world
}

/** A token names its world, so that a phone that lost its cookies still finds its orders. */
export function issueToken(world: World, userId: string) {
  const token = `${world.id}.${randomUUID()}`
  world.tokens.set(token, userId)
  return token
}

export const worldIdOfToken = (token: string | undefined) => token?.includes('.') ? token.slice(0, token.indexOf('.')) : undefined

/** An area's own part of a world, made when it is first asked for. */
export function defineState<State extends object>(create: (world: World) => State) {
  const states = new WeakMap<World, State>()
  return (world: World) => {
    let state = states.get(world)
    if (!state)
      states.set(world, state = create(world))
    return state
  }
}
