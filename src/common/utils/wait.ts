/**
 * Pauses an awaiting caller for at least `timeMs`; the timer cannot be cancelled.
 */
export const wait = (timeMs: number) => new Promise<undefined>(done => setTimeout(done, timeMs))
