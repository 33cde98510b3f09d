import { ChevronDown, ChevronLeft, ChevronRight, CircleHelp } from 'lucide-react'
import { motion } from 'motion/react'
import { useState } from 'react'
import { addDays } from '../../../model/dates'
import { useApp } from '../../shell'
import { Button } from '../../ui/button'
import { EASE, useQuietMode } from '../../ui/motion'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { Tabs } from '../../ui/tabs'
import { ICON_BUTTON, TOOLBAR_BUTTON } from '../../ui/toolbar'
import { TimeOffSheet } from '../leave/time-off-sheet'
import { useTime } from '../use-time-boot'
import { MarksLegend } from './marks-legend'
import { MonthNavigator } from './month-navigator'
import { periodOf, periodTitle, SCHEDULE_VIEWS } from './periods'
import { PersonDaySheet, type PersonOnDay } from './person-day/person-day-sheet'
import { ScheduleBody } from './schedule-body'
import { ScheduleFilter } from './schedule-filter'
import { usePlace } from './use-place'
import { useScheduleKeys } from './use-schedule-keys'

/** Who works when. */
export function SchedulePage({ params }: { params: Record<string, string> }) {
  const { boot } = useTime()
  const { today, me } = boot
  const { go } = useApp()
  const place = usePlace(params)
  const { index, reload, view, date, isPhone, filter, setFilter, pick, step, setView, openPerson } = place
  const [cell, setCell] = useState<PersonOnDay>()
  const [askFrom, setAskFrom] = useState<string>()
  const quiet = useQuietMode()
  useScheduleKeys({ setView, step, toToday: () => pick(today) })

  const { from, to } = periodOf(place)
  const isNow = view === 'day' ? date === today : from <= today && today <= to
  const title = periodTitle(place, today)
  const views = (
    <Tabs
      label="View"
      stretch={isPhone}
      tabs={SCHEDULE_VIEWS.map(({ id, label, key }) => ({
        id,
        label: <span title={`${label} (${key.toUpperCase()})`}>{label}</span>,
      }))}
      value={view}
      onChange={id => setView(id as typeof view)}
    />
  )
  const filterButton = index && view !== 'person' && (
    <ScheduleFilter data={index.data} filter={filter} onChange={setFilter} onOpenPerson={openPerson} />
  )
  return (
    <Page width="full">
      <PageHeader
        title="Schedule"
        desc="Who works when, who is away, and what is coming up."
        actions={
          me.personId && (
            <Button variant="outline" onClick={() => setAskFrom(addDays(today, 1))}>
              Ask for time off
            </Button>
          )
        }
      />
      <div className="mb-4 flex flex-wrap items-center gap-x-3 gap-y-3">
        {isPhone && views}
        <div className="flex items-center gap-1 max-sm:flex-1">
          <button
            type="button"
            title="Previous (←)"
            aria-label="Previous"
            className={ICON_BUTTON}
            onClick={() => step(-1)}
          >
            <ChevronLeft />
          </button>
          <Button
            variant="ghost"
            size="sm"
            title="Today (T)"
            className={isNow ? 'text-muted' : ''}
            onClick={() => pick(today)}
          >
            Today
          </Button>
          <button
            type="button"
            title="Next (→)"
            aria-label="Next"
            className={ICON_BUTTON}
            onClick={() => step(1)}
          >
            <ChevronRight />
          </button>
          <MonthNavigator date={date} today={today} weekStart={place.weekStart} onPick={pick}>
            <button
              type="button"
              aria-label={`${title}. Pick a date`}
              className="hit ml-1 flex items-center gap-1 rounded-md px-2 py-1 text-left font-semibold leading-tight transition-colors hover:bg-hover"
            >
              {title}
              <ChevronDown className="size-4 shrink-0 text-muted" aria-hidden="true" />
            </button>
          </MonthNavigator>
        </div>
        <div className="ml-auto flex flex-wrap items-center gap-2">
          {!isPhone && views}
          {filterButton}
          {!isPhone && index && (
            <Popover>
              <PopoverTrigger className={TOOLBAR_BUTTON} aria-label="What the marks mean">
                <CircleHelp />
              </PopoverTrigger>
              <PopoverContent align="end" className="w-[460px]">
                <h2 className="mb-4 font-semibold text-sm">What the marks mean</h2>
                <MarksLegend index={index} />
                <p className="mt-4 border-line border-t pt-3 text-compact text-muted">
                  Keys: D, W, M, P switch view · T today · ← → move
                </p>
              </PopoverContent>
            </Popover>
          )}
        </div>
      </div>
      <motion.div
        key={[view, from, place.person].join()}
        data-tour="sched-grid"
        initial={{ opacity: 0, x: quiet ? 0 : place.slide * 12 }}
        animate={{ opacity: 1, x: 0 }}
        transition={{ duration: 0.2, ease: EASE }}
      >
        <ScheduleBody place={place} onOpenCell={setCell} />
      </motion.div>
      <PersonDaySheet
        shown={cell}
        onClose={() => setCell(undefined)}
        onChanged={reload}
        onOpenPerson={openPerson}
        onAsk={setAskFrom}
        go={go}
      />
      <TimeOffSheet
        open={Boolean(askFrom)}
        startDay={askFrom}
        onClose={() => setAskFrom(undefined)}
        onDone={reload}
      />
    </Page>
  )
}
