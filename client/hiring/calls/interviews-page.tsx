/*
 * Puts together the page of live calls: header, requests to move, tabs, filters and the list by
 * day. useInterviews holds both lists, the tab and the filters, while the page itself keeps which
 * dialog is open and for what. A new call starts by picking people, and a move starts from a row
 * or a request; both end in one ScheduleCallDialog, which reloads the lists when done. The header
 * button and the requests are for managers, whereas a row's menu goes by the canManage of its
 * call.
 */
import { shownName } from '../../../model/hiring/application'
import './tours'
import { CalendarPlus } from 'lucide-react'
import { useState } from 'react'
import { groupBy } from '../../../model/group-by'
import { timeOfText } from '../../../model/hiring/call-times'
import type { InterviewCall } from '../../../model/hiring/calls'
import { lowerFirst, plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { MoreRows } from '../../ui/more-rows'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { callDayLabel } from './call-day'
import { CallRow } from './call-row'
import { InterviewFilters } from './interview-filters'
import { ScheduleCallDialog } from './schedule/schedule-call-dialog'
import type { Scheduling } from './schedule/use-call-draft'
import { type InterviewTab, useInterviews } from './use-interviews'
import { WhoToCall } from './who-to-call'

/** The live calls with applicants: those to come, and those that are over. */
export function InterviewsPage() {
  // Without a signed-in user or hiring data this is false, so the page falls back to the panel
  // member's view.
  const canManage = Boolean(useAuth()?.boot.hiring?.canManage)
  const interviews = useInterviews()
  const { tab, setTab, upcoming, past, reload, dialog } = interviews
  // Holds either the people for a new call or the call to move; its fields are spread into the
  // dialog as props.
  const [scheduling, setScheduling] = useState<Scheduling>()
  // True or undefined, never false, so that it works with DialogFor the way scheduling does, where
  // undefined means closed.
  const [isPicking, setPicking] = useState<true>()
  const pickPeople = () => setPicking(true)
  // Both lists are at hand whichever tab is open, which is how each tab can show its count.
  const shown = tab === 'past' ? past : upcoming
  // An error counts only while there are no items. Once a list is on screen, it stays there in
  // place of the error.
  const error = shown.items ? undefined : shown.error

  return (
    <Page>
      <PageHeader
        title="Interviews"
        desc={
          upcoming.total
            ? `${plural(upcoming.total, 'upcoming interview')}, all times Dhaka.`
            : 'Live interviews with candidates, in Dhaka time.'
        }
        {...(canManage && {
          primary: { icon: CalendarPlus, label: 'Schedule', tour: 'hi-schedule', onClick: pickPeople },
        })}
      />
      {canManage && <MoveRequests calls={upcoming.items} onMove={call => setScheduling({ call })} />}
      <Tabs
        id="interviews"
        label="Calls"
        tabs={[
          { id: 'upcoming', label: 'Upcoming', count: upcoming.total },
          { id: 'past', label: 'Past', count: past.total },
        ]}
        value={tab}
        onChange={id => setTab(id as InterviewTab)}
      />
      <InterviewFilters interviews={interviews} canManage={canManage} />
      {error && <ErrorState error={error} retry={reload} />}
      {!shown.items && !error && <Loading label="Loading interviews" />}
      {shown.items?.length === 0 && (
        <NoCalls interviews={interviews} onSchedule={canManage ? pickPeople : undefined} />
      )}
      {shown.items && (
        <CallDays calls={shown.items} interviews={interviews} onMove={call => setScheduling({ call })} />
      )}
      <MoreRows next={shown.next} more={shown.more} />
      <DialogFor value={scheduling}>
        {(asked, open) => (
          <ScheduleCallDialog
            {...asked}
            open={open}
            onClose={() => setScheduling(undefined)}
            onDone={() => void reload()}
          />
        )}
      </DialogFor>
      <DialogFor value={isPicking}>
        {(_asked, open) => (
          <WhoToCall
            open={open}
            onClose={() => setPicking(undefined)}
            onPick={people => {
              // React batches the two updates, so the picker gives way to the schedule dialog in a
              // single render.
              setPicking(undefined)
              setScheduling({ people })
            }}
          />
        )}
      </DialogFor>
      {dialog}
    </Page>
  )
}

interface CallsProps {
  interviews: ReturnType<typeof useInterviews>
  /**
   * Takes the whole call, which the page hands to ScheduleCallDialog as the one to move.
   */
  onMove(call: InterviewCall): void
}

function CallDays({
  calls,
  interviews: { tab, cancel, attend },
  onMove,
}: CallsProps & { calls: InterviewCall[] }) {
  const { go } = useApp()
  // The first ten characters of startsAt are its date: "2030-03-05T14:30" falls under 2030-03-05.
  // The text is already on the Dhaka clock, so cutting it gives the Dhaka day, where going through
  // a Date could land on the day before or after.
  return (
    <div data-tour={tab === 'past' ? 'hi-past' : 'hi-week'}>
      {[...groupBy(calls, ({ startsAt }) => startsAt.slice(0, 10))].map(([day, ofDay]) => (
        <Section key={day} title={callDayLabel(day)} aside={ofDay.length}>
          <div className="grid gap-3">
            {ofDay.map((call, at) => (
              <CallRow
                key={call.id}
                call={call}
                isPast={tab === 'past'}
                isFirst={at === 0}
                onOpen={id => go('hiring.candidate', { id })}
                onMove={() => onMove(call)}
                onCancel={() => cancel(call)}
                onAttend={(person, came) => attend(call, person, came)}
              />
            ))}
          </div>
        </Section>
      ))}
    </div>
  )
}

/** Whoever asked for another time waits for one. */
const MoveRequests = ({
  calls = [],
  onMove,
}: {
  /**
   * Undefined until the upcoming list has loaded, and nothing is shown then. Requests are found
   * among the calls loaded so far, so one further down the list appears once its rows are fetched.
   */
  calls: InterviewCall[] | undefined
  /**
   * Gets the call, not the person: when two people of a group call ask for another time, there are
   * two notices and both open the same call. That is also why the key joins the ids of call and
   * application.
   */
  onMove(call: InterviewCall): void
}) =>
  calls.flatMap(call =>
    call.people
      .filter(({ rsvp }) => rsvp === 'reschedule')
      .map(({ applicationId: id, name, rescheduleNote }) => (
        <div
          key={call.id + id}
          role="status"
          className="mb-3 flex flex-wrap items-center gap-x-4 gap-y-2 rounded-lg bg-warn-soft px-4 py-3 text-sm"
        >
          <p data-vexo-outside="" className="min-w-0 grow basis-72">
            <strong>{shownName({ id, name })}</strong> asked to move their {timeOfText(call.startsAt)} call{' '}
            {onDay(call.startsAt)}.{rescheduleNote && ` “${rescheduleNote}”`}
          </p>
          <Button variant="outline" size="sm" onClick={() => onMove(call)}>
            Pick a new time
          </Button>
        </div>
      )),
  )

/**
 * Fits the day's label into the middle of a sentence. "Today" becomes "today", while a weekday
 * keeps its capital and gains a word, as in "on Tuesday 5 Mar".
 */
function onDay(startsAt: string) {
  const label = callDayLabel(startsAt.slice(0, 10))
  return label === 'Today' || label === 'Tomorrow' ? lowerFirst(label) : `on ${label}`
}

interface NoCallsProps extends Pick<CallsProps, 'interviews'> {
  /**
   * Undefined for whoever can't manage, which also picks the wording meant for panel members.
   */
  onSchedule: (() => void) | undefined
}

function NoCalls({ interviews: { tab, isNarrowed, back }, onSchedule }: NoCallsProps) {
  // An empty past list can mean two things. If isNarrowed is set or the span is other than 'all',
  // the view may be hiding calls, so the text suggests widening it. Only without either does it
  // say that there are none yet.
  if (tab === 'past')
    return isNarrowed || back.preset !== 'all' ? (
      <EmptyState
        compact
        title="No past interviews in this view"
        body="Try a longer span or clear the filters."
      />
    ) : (
      <EmptyState title="No past interviews yet" body="After a call, mark who came and score them here." />
    )
  // The button and the advice on booking go together, so nobody is told to schedule without a way
  // to do it.
  return onSchedule ? (
    <EmptyState
      title="No interviews booked"
      body="Schedule one for candidates who passed their tests, or add a live call step to a job."
      action={<Button onClick={onSchedule}>Schedule an interview</Button>}
    />
  ) : (
    <EmptyState
      title="No interviews for you yet"
      body="Interviews you're on the panel for show here, with a Join button."
    />
  )
}
