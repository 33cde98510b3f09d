/*
 * Holds what the candidates page shows: view, filters, order and the drill that came with the
 * page's parameters. The chosen values are gathered into one filter on each render, and a change
 * of its content asks for new counts. Some choices go through useKeptState under a key, while job,
 * source and drill are plain state that starts from the parameters. useView looks after board or
 * table apart, through deviceStorage.
 */
import { useState } from 'react'
import type { ApplicantSource } from '../../../model/hiring/application'
import type { ApplicationOrder, ApplicationsAsked } from '../../../model/hiring/application-methods'
import { scoreBandRange } from '../../../model/hiring/scores'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { deviceStorage } from '../../core/device-storage'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useKeptState } from '../../ui/use-kept-state'
import { useIsPhone } from '../../ui/use-media'
import { useSettled } from '../../ui/use-settled'
import { type Drill, drillFilter, drillOf, withoutDrill } from './drill'

type View = 'board' | 'table'
type Params = Record<string, string>

interface CandidateSort {
  by: ApplicationOrder
  up: boolean
}

/** Which applications the page shows, and how: what other pages led to, and what was chosen here. */
export function useCandidates(params: Params) {
  const [view, setView] = useView(params.view)
  const [drill, setDrill] = useState<Drill>(() => drillOf(params))
  const [job, setJob] = useState(params.job ?? '')
  const [source, setSource] = useState(params.source ?? '')
  const [byStep, setByStep] = useKeptState('hiring.cands.group', false)
  const [score, setScore] = useKeptState('hiring.cands.score', 'any')
  const [started, setStarted] = useKeptState('hiring.cands.range', () => rangeOf(params.from, params.to))
  const [sent, setSent] = useKeptState('hiring.cands.sent', () => rangeOf(params.sentFrom, params.sentTo))
  const [status, setStatus] = useKeptState('hiring.cands.status', params.status ?? '')
  const [query, setQuery] = useKeptState('hiring.cands.q', '')
  const [sort, setSort] = useKeptState<CandidateSort>('hiring.cands.sort', { by: 'submitted', up: false })
  const [showsMore, setShowsMore] = useState(Boolean(params.source || params.from || params.sentFrom))
  const q = useSettled(query.trim(), 250)

  const [scoreMin, scoreMax] = scoreBandRange(score) ?? []
  // A key is there only where something narrows the list. The drill comes last and wins: with a
  // band of 40–59 from a chart, a score chosen here has no effect until that chip is taken off.
  const filter: ApplicationsAsked = {
    ...(job && { job }),
    ...(source && { source: source as ApplicantSource }),
    ...(status && { status: status as ApplicationsAsked['status'] }),
    ...(scoreMin !== undefined && { scoreMin, scoreMax }),
    ...(started.preset !== 'all' && { from: started.from, to: started.to }),
    ...(sent.preset !== 'all' && { sentFrom: sent.from, sentTo: sent.to }),
    ...(q && { q }),
    ...drillFilter(drill),
  }
  // The filter is a new object on each render, so its text is what's compared; the object itself
  // would differ every time.
  const counts = useLoaded(() => rpc('hiring.apps.counts', filter), [JSON.stringify(filter)])
  const jobs = useLoaded(() => rpc('hiring.jobs'), [], { seenAs: 'hiring.jobs' })

  return {
    ...{ view, setView, filter, sort, setSort, query, setQuery, status, setStatus },
    ...{ source, setSource, score, setScore, started, setStarted, sent, setSent, showsMore, setShowsMore },
    job,
    setJob(id: string) {
      setJob(id)
      // Turned off as well, or picking another job later would bring the grouping back.
      if (!id) setByStep(false)
    },
    /** where those stand who still apply; of one job alone */
    byStep: byStep && Boolean(job),
    setByStep,
    drill,
    removeDrill: (key: keyof Drill) => setDrill(withoutDrill(drill, key)),
    jobs: jobs.data ?? [],
    counts: counts.data,
    error: counts.error,
    reload: counts.reload,
  }
}

export type CandidateList = ReturnType<typeof useCandidates>

const anyTime = (): DateRange => rangeFromPreset('all')

/**
 * With from alone the range is that one day, as to falls back on it; without from it is any time.
 */
const rangeOf = (from?: string, to = from): DateRange =>
  from && to ? { preset: 'custom', from, to } : anyTime()

/** Phones and larger screens each keep their own. */
function useView(asked?: string) {
  const key = useIsPhone() ? 'vkx.hiring.cview.phone' : 'vkx.hiring.cview'
  // The key of the first render stays, so a window that changes size goes on reading and writing
  // the same entry.
  const [place] = useState(key)
  const [view, setView] = useState<View>(() => {
    // The parameter beats what is stored, and anything but the two known names is passed over;
    // with neither, phones start with the table and others with the board.
    const wanted = [asked, deviceStorage.get(place)].find(one => one === 'board' || one === 'table')
    return (wanted as View) ?? (place.endsWith('phone') ? 'table' : 'board')
  })
  const choose = (next: View) => {
    deviceStorage.set(place, next)
    setView(next)
  }
  return [view, choose] as const
}
