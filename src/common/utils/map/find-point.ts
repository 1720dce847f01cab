import { wait } from '../wait'
import { geocode } from './services'

/** Where an address lies on the map, when the map service says so in time: nobody waits for it long. */
export async function findPoint(address: string) {
  const point = await Promise.race([geocode(address), wait(3000)]).catch(() => undefined)
  return point?.longitude ? { latitude: point.latitude, longitude: point.longitude } : {}
}
