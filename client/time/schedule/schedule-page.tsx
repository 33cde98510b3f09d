/*
 * Puts the schedule page together: header, toolbar, animated body and two sheets. One shown object
 * from useShownSchedule feeds both toolbar and body, so they agree on view, date and filter. The
 * sheets are driven by local state, and both call reload after a change so that the schedule
 * fetches again.
 */
import { motion } from 'motion/react'
import { useState } from 'react'
import { addDays } from '../../../model/dates'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { Button } from '../../ui/button'
import { EASE, useQuietMode } from '../../ui/motion'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { TimeOffSheet } from '../leave/ask/time-off-sheet'
import { useTime } from '../use-time-boot'
import { periodOf } from './periods'
import { PersonDaySheet, type PersonOnDay } from './person-day/person-day-sheet'
import { ScheduleBody } from './schedule-body'
import { ScheduleToolbar } from './schedule-toolbar'
import { useScheduleKeys } from './use-schedule-keys'
import { useShownSchedule } from './use-shown-schedule'

/** Who works when. */
export function SchedulePage({ params }: PageProps) {
  const { boot } = useTime()
  const { today, me } = boot
  const { go } = useApp()
  const shown = useShownSchedule(params)
  const { reload, view, pick, step, setView, openPerson } = shown
  // The person and day whose sheet is shown; undefined when none is.
  const [cell, setCell] = useState<PersonOnDay>()
  // Serves as both the open flag and the first day of the time-off sheet. The header button sets
  // tomorrow, and the day sheet can set a day of its own through onAsk.
  const [askFrom, setAskFrom] = useState<string>()
  const quiet = useQuietMode()
  useScheduleKeys({ setView, step, toToday: () => pick(today) })

  // Part of the key below: a new view, period start or person remounts the body and replays its
  // entrance, while picking another day within the same period does not. A slide of 1 starts 12
  // pixels to the right; quiet mode drops the movement and keeps the fade.
  const { from } = periodOf(shown)
  return (
    <Page width="full">
      <PageHeader
        title="Schedule"
        desc="Who works when, who's away, and what's coming."
        actions={
          me.personId && (
            <Button variant="outline" onClick={() => setAskFrom(addDays(today, 1))}>
              Ask for time off
            </Button>
          )
        }
      />
      <ScheduleToolbar shown={shown} />
      <motion.div
        key={[view, from, shown.person].join()}
        data-tour="sched-grid"
        initial={{ opacity: 0, x: quiet ? 0 : shown.slide * 12 }}
        animate={{ opacity: 1, x: 0 }}
        transition={{ duration: 0.2, ease: EASE }}
      >
        <ScheduleBody shown={shown} onOpenCell={setCell} />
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
