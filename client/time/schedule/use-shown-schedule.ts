/*
 * Holds what somebody looks at in the schedule and derives from it the request that `useSchedule`
 * loads. The address parameters give the starting values only; after that the state here decides.
 * Each change of view, date, person or filter leads to another request on the next render, and the
 * result is returned together with the period and the functions that move through it.
 */
import { useState } from 'react'
import { weekStartOf } from '../../../model/time/pattern-arithmetic'
import { SCHEDULE_GROUPINGS, type ScheduleGrouping, type ScheduleRequest } from '../../../model/time/schedule'
import { useIsPhone } from '../../ui/use-media'
import { useTime } from '../use-time-boot'
import { periodOf, SCHEDULE_VIEWS, type ScheduleView, type ShownPeriod, stepped } from './periods'
import type { Filter } from './schedule-filter'
import { PART, useSchedule } from './use-schedule'

/**
 * Taken from the hook's return value, so a field added there reaches the views without a second
 * declaration.
 */
export type ShownSchedule = ReturnType<typeof useShownSchedule>

/** The view, the period and the people somebody looks at, with what the service says of them. */
export function useShownSchedule(params: Record<string, string>) {
  const { today, settings, me } = useTime().boot
  const isPhone = useIsPhone()
  // An unknown or absent view falls back to the day on a phone and to the week elsewhere.
  const [view, setView] = useState<ScheduleView>(
    () => SCHEDULE_VIEWS.find(({ id }) => id === params.view)?.id ?? (isPhone ? 'day' : 'week'),
  )
  const [date, setDate] = useState(() =>
    /^\d{4}-\d\d-\d\d$/.test(params.date ?? '') ? (params.date as string) : today,
  )
  const [person, setPerson] = useState(params.p ?? '')
  const [quarter, setQuarter] = useState(false)
  /** the side from which a new period comes in */
  const [slide, setSlide] = useState(0)
  // A grouping that isn't in the list becomes 'team', which is what makes the cast hold.
  const [filter, setFilter] = useState<Filter>(() => ({
    show: params.show ?? 'all',
    group: (SCHEDULE_GROUPINGS as readonly string[]).includes(params.group ?? '')
      ? (params.group as ScheduleGrouping)
      : 'team',
    awayOnly: params.only === 'away',
  }))

  const period: ShownPeriod = { view, date, weekStart: weekStartOf(settings.weeklyOff), isPhone, quarter }
  const requestAt = (at: string): ScheduleRequest => ({
    ...periodOf({ ...period, date: at }),
    ...(view === 'person'
      ? { show: `person:${person || me.personId}`, group: 'none' }
      : { show: filter.show, group: filter.group, ...(filter.awayOnly && { away: true }) }),
    ...(view === 'day' && !isPhone && { detail: true }),
    ...((view === 'month' || (view === 'week' && !isPhone)) && { lines: { from: 0, count: PART } }),
  })
  // The periods after and before are passed as neighbours, which are loaded ahead once the shown
  // one has come.
  const schedule = useSchedule(requestAt(date), [
    requestAt(stepped(period, 1)),
    requestAt(stepped(period, -1)),
  ])

  const pick = (day: string) => {
    // ISO dates sort as text in order of time, so this gives 1 for a later day, -1 for an earlier
    // one and 0 for the same.
    setSlide(Math.sign(day.localeCompare(date)))
    setDate(day)
  }
  return {
    ...period,
    ...schedule,
    person,
    monthLayout: params.m,
    filter,
    slide,
    setFilter,
    setQuarter,
    pick,
    step: (steps: 1 | -1) => pick(stepped(period, steps)),
    setView: (next: ScheduleView) => {
      setSlide(0)
      setView(next)
    },
    // Slide is reset here because a change of view has no direction; without it the last step's
    // side would remain.
    openPerson(id: string) {
      setPerson(id)
      setSlide(0)
      setView('person')
    },
    openDay(day: string) {
      setDate(day)
      setSlide(0)
      setView('day')
    },
  }
}
