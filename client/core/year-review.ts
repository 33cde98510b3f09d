import { todayBd } from '../../model/dates'
import { raise } from './app-events'
import { rpc } from './rpc'
import { useLoaded } from './use-loaded'

export const showYearReview = () => raise('vkx:year')

/** December, and the first week of the new year. */
export const yearReviewSeason = (today = todayBd()) => today.slice(5, 7) === '12' || isNewYearWeek(today)

/** Whether the year has more to tell than a single number; nothing until that is known. */
export function useYearToTell(wanted = true) {
  const { data: summary, error } = useLoaded(
    async () => (wanted ? rpc('year.summary', reviewYear()) : undefined),
    [wanted],
    { live: false, seenAs: wanted ? 'year.summary' : undefined, persist: true },
  )
  if (!summary) return wanted && !error ? undefined : false
  return [summary.you, summary.company].flatMap(told => Object.values(told ?? {})).filter(Boolean).length > 1
}

/** The year that is looked back on. */
export const reviewYear = (today = todayBd()) => Number(today.slice(0, 4)) - (isNewYearWeek(today) ? 1 : 0)

const isNewYearWeek = (today: string) => today.slice(5) >= '01-01' && today.slice(5) <= '01-07'
