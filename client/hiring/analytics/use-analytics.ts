import { useState } from 'react'
import type { ApplicantSource } from '../../../model/hiring/application'
import { useApp } from '../../core/app-context'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** The figures for what is chosen; those of the choice before stay on screen until newer ones come. */
export function useAnalytics(params: Record<string, string>) {
  const { go } = useApp()
  const [began, setBegan] = useState(() => rangeFromPreset('90d'))
  const [job, setJob] = useState(params.job ?? '')
  const [source, setSource] = useState(params.source ?? '')
  const chosen = `${began.preset} ${began.from} ${began.to} ${job} ${source}`
  const { data, error, reload } = useLoaded(
    async () => ({
      chosen,
      figures: await rpc('hiring.analytics', daysOf(began), job, source as ApplicantSource | ''),
    }),
    [chosen],
    // nobody's chart moves under their hands at every application
    { live: false },
  )
  return {
    ...{ began, setBegan, job, setJob, source, setSource, error, reload },
    figures: data?.figures,
    isStale: data !== undefined && data.chosen !== chosen,
    days: daysOf(began),
    /** lists the applicants behind a figure */
    drill: (more: Record<string, string> = {}) =>
      go('hiring.candidates', {
        ...daysOf(began),
        ...(job && { job }),
        ...(source && { source }),
        view: 'table',
        ...more,
      }),
  }
}

export type AnalyticsView = ReturnType<typeof useAnalytics>
export type Drill = AnalyticsView['drill']

const daysOf = ({ preset, from, to }: DateRange) => (preset === 'all' ? {} : { from, to })
