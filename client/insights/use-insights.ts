import { useState } from 'react'
import { type DateRange, rangeFromPreset } from '../core/date-ranges'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { attendanceSpans } from './attendance-span'

/** The numbers for what is chosen; those of the choice before stay on screen until newer ones come. */
export function useInsights() {
  const [months, setMonths] = useState(12)
  const [team, setTeam] = useState('')
  const [dates, setDates] = useState(() => rangeFromPreset('30d'))
  const { data, error, reload } = useLoaded(
    async () => ({
      months,
      team,
      dates,
      insights: await rpc('insights.people', questionOf(months, team, dates)),
    }),
    [months, team, dates],
    // months of figures aren't counted anew at every check-in; the days of attendance are chosen among them
    { live: false, lasting: true },
  )
  const { insights } = data ?? {}
  const isOfOthers = data !== undefined && (data.months !== months || data.team !== team)
  const hasOtherDates = data !== undefined && data.dates !== dates
  return {
    months,
    setMonths,
    team,
    setTeam,
    dates,
    setDates,
    insights,
    /** of the numbers on screen */
    shownTeam: data?.team,
    spans: insights?.attendance && attendanceSpans(insights.attendance, data?.dates ?? dates),
    isStale: isOfOthers || hasOtherDates,
    error,
    reload,
    /** only the days of attendance are still others: that is where it shows */
    lacksDates: error !== undefined && hasOtherDates && !isOfOthers,
  }
}

export type InsightsView = ReturnType<typeof useInsights>

/** The last 30 days of attendance need no asking. */
const questionOf = (months: number, team: string, { preset, from, to }: DateRange) => ({
  months,
  team,
  ...(preset !== '30d' && { att: { from, to } }),
})
