export interface TimeLeft { days: number, hours: string, minutes: string, seconds: string }

const two = (count: number) => String(Math.floor(count)).padStart(2, '0')

/** What a count-down shows; all zeros once the end has passed. */
export function splitTimeLeft(milliseconds: number): TimeLeft {
  const seconds = Math.max(0, Math.floor(milliseconds / 1000))
  return {
    days: Math.floor(seconds / 86400),
    hours: two(seconds % 86400 / 3600),
    minutes: two(seconds % 3600 / 60),
    seconds: two(seconds % 60),
  }
}
