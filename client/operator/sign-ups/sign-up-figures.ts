import type { SignupDay, SignupStats } from '../../../model/operator/methods'

/** More bars than this can't be told apart. */
const MOST_BARS = 62
const WEEK = 7
const COMPANY_SIZES = ['1-10', '11-50', '51-200', '200+']
export const UNSAID = "Didn't say"

/** A bar a day, or a week where there are too many. */
export function barsOf(daily: SignupDay[]) {
  if (daily.length <= MOST_BARS) return { unit: 'day', bars: daily } as const
  const weeks = Array.from({ length: Math.ceil(daily.length / WEEK) }, (_, index) =>
    daily.slice(index * WEEK, (index + 1) * WEEK),
  )
  return { unit: 'week', bars: weeks.map(summed) } as const
}

function summed(days: SignupDay[]): SignupDay {
  const sumOf = (key: 'created' | 'verified' | 'activated') => days.reduce((sum, day) => sum + day[key], 0)
  return {
    day: days[0]?.day ?? '',
    created: sumOf('created'),
    verified: sumOf('verified'),
    activated: sumOf('activated'),
  }
}

/** New companies in the seven days to each one, as far as these lie in the span. */
export const paceOf = (daily: SignupDay[]) =>
  daily.map((_, index) => summed(daily.slice(Math.max(0, index - WEEK + 1), index + 1)).created)

export function heardCounts({ about }: SignupStats) {
  return countsOf(about.map(({ heard }) => heard || UNSAID)).sort((one, other) => other.count - one.count)
}

export function sizeCounts({ about }: SignupStats) {
  const place = (size: string) => {
    const at = COMPANY_SIZES.indexOf(size)
    return at < 0 ? COMPANY_SIZES.length : at
  }
  return countsOf(about.map(({ size }) => size || UNSAID)).sort(
    (one, other) => place(one.value) - place(other.value),
  )
}

function countsOf(values: string[]) {
  const counts = new Map<string, number>()
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1)
  return [...counts].map(([value, count]) => ({ value, count }))
}
