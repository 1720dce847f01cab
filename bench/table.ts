import process from 'node:process'

/** How often a line that varies is measured; its median counts. */
export const times = Number(process.env.TIMES ?? 7)

/** One run of a scenario: a number for each line of the table. */
export interface Sample { subject: 'app' | 'empty', numbers: Record<string, number> }

/** The most that the app allows itself: a number, or so many times that of the empty app. */
export type Aim = { atMost: number } | { timesEmpty: number }

export const median = (numbers: number[]) => [...numbers].sort((a, b) => a - b)[Math.floor(numbers.length / 2)]

const rounded = (number: number, digits: number) => Number(number.toFixed(digits))

/** The medians of each line beside its aim. A line that nobody measured misses it. */
export function tableOf(samples: Sample[], lines: Record<string, Aim | undefined>) {
  return Object.fromEntries(Object.entries(lines).map(([line, aim]) => {
    const [app = Number.NaN, empty] = (['app', 'empty'] as const).map(name =>
      median(samples.filter(({ subject, numbers }) => subject === name && line in numbers).map(({ numbers }) => numbers[line])))
    const isRatio = !aim || 'timesEmpty' in aim
    const [figure, limit] = aim && 'atMost' in aim ? [app, aim.atMost] : [app / empty, aim?.timesEmpty]
    return [line, {
      app: rounded(app, 1),
      ...empty !== undefined && { 'empty app': rounded(empty, 1) },
      ...isRatio && empty !== undefined && { '×': rounded(figure, 2) },
      ...limit !== undefined && { aim: `≤ ${limit}${isRatio ? ' ×' : ''}`, result: figure <= limit ? 'met' : 'MISSED' },
    }]
  }))
}
