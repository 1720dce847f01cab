// The lines of the bench's tables, each with what the app has set itself.
import type { Aim } from './table'

export const phoneAims: Record<string, Aim> = {
  'home: script CPU until content is sent, ms': { timesEmpty: 3.2 },
  'home: view CPU until at rest, ms': { timesEmpty: 7 },
  'goods: view CPU until at rest, ms': { timesEmpty: 3.2 },
  'home: messages across the bridge': { atMost: 40 },
  'goods: messages across the bridge': { atMost: 15 },
  'home: KiB to the views': { atMost: 95 },
  'goods: KiB to the views': { atMost: 36 },
  'home: round trips until content': { atMost: 1 },
  'goods: round trips until content': { atMost: 1 },
  'home: round trips until at rest': { atMost: 2 },
  'goods: round trips until at rest': { atMost: 2 },
}

export const browserAims: Record<string, Aim | undefined> = {
  'home page drawn, ms': { timesEmpty: 3.2 },
  'nodes after 1,000 goods': { atMost: 3000 },
  'memory of 1,000 goods, KB': undefined,
  'to another page, ms': undefined,
  'memory after 20 moves, KB': undefined,
  'growth in 100 more, KB': { atMost: 300 }, // no page is kept
}
