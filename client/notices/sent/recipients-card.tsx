/*
 * Lists the people a notice reached, page by page, with tabs that narrow the list to one state.
 * The chosen tab goes into the request, so filtering happens in the call and not on the rows
 * already loaded. Tab counts and the description come from the report instead, which the parent
 * passes in. After a reminder the card only calls onChanged, and it is up to the parent to supply
 * a newer report.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { NoticeRecipient, NoticeReport, RecipientState } from '../../../model/notices/report'
import { daysAgoText, ownDateTime } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { ChartCard } from '../../ui/charts/chart-card'
import { useStep } from '../../ui/form/use-saving'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { ScrollRegion } from '../../ui/scroll-region'
import { Tabs } from '../../ui/tabs'
import { RECIPIENT_LOOKS } from './progress-cards'

/**
 * Sets the order of the tabs after Everyone, starting with those who have done least.
 */
const SHOWN: RecipientState[] = ['unopened', 'opened', 'done', 'declined', 'gone']

/** Each person it reached, whoever is furthest behind first. */
export function RecipientsCard({ report, onChanged }: { report: NoticeReport; onChanged(): void }) {
  // The id and states double as part of the paging key below, so a report with new counts also
  // asks for the people again.
  const { id, needsAck, needsSign, states } = report
  // Hidden people count towards total but not towards the Everyone tab: 40 reached with 3 hidden
  // shows 37.
  const shown = report.total - report.hidden
  const [show, setShow] = useState<RecipientState | 'all'>('all')
  // For 'all' the spread adds nothing, so the request carries no state. Any other tab sends its
  // own state along with the paging arguments.
  const { items, next, more, error, reload } = usePages(
    asked => rpc('notices.people', id, { ...asked, ...(show !== 'all' && { state: show }) }),
    // whoever went on stands elsewhere
    [id, show, states],
  )
  // Those still to act are the unopened and the opened together, so 12 and 5 read as 17. Declined
  // and gone tabs appear only when they have somebody, and the done tab only when the notice needs
  // acknowledging. Not opened and Opened stay even at zero.
  return (
    <ChartCard
      tour="nr-people"
      title="People"
      desc={
        needsAck
          ? `${states.unopened + states.opened} still to ${needsSign ? 'sign' : 'acknowledge'}`
          : `${states.unopened} not opened yet`
      }
      actions={needsAck && <RemindButton report={report} onReminded={onChanged} />}
    >
      <Tabs
        size="sm"
        label="Show"
        value={show}
        onChange={id => setShow(id as typeof show)}
        className="mb-3"
        tabs={[
          { id: 'all', label: 'Everyone', count: shown },
          ...SHOWN.filter(state => (state !== 'declined' && state !== 'gone') || states[state])
            .filter(state => state !== 'done' || needsAck)
            .map(state => ({ id: state, label: RECIPIENT_LOOKS[state].label, count: states[state] })),
        ]}
      />
      {!items && <NotLoaded compact error={error} retry={reload} />}
      {items?.length === 0 && <p className="py-4 text-muted text-sm">Nobody here.</p>}
      <ScrollRegion aria-label="Who it reaches" className="max-h-80">
        <ul>
          {items?.map(person => (
            <Recipient key={person.id} person={person} />
          ))}
          <MoreRows next={next} more={more} />
        </ul>
      </ScrollRegion>
    </ChartCard>
  )
}

/**
 * One row: who it is, their team with the latest thing they did, and their state. The dot is
 * hidden from screen readers because the label beside it says the same.
 */
function Recipient({ person }: { person: NoticeRecipient }) {
  const { id, name, team, state, openedAt, ackedAt, signedAt } = person
  const { label, color } = RECIPIENT_LOOKS[state]
  // The furthest step wins, so a signature hides the acknowledgement and opening before it. With
  // no step at all the value is falsy, and the filter below drops it together with its separator.
  const latest = signedAt
    ? `Signed ${ownDateTime(signedAt)}`
    : ackedAt
      ? `Acknowledged ${ownDateTime(ackedAt)}`
      : openedAt && `Opened ${ownDateTime(openedAt)}`
  return (
    <li className="flex items-center gap-3 py-2 text-sm">
      <Avatar id={id} name={name} size={32} />
      <span className="min-w-0 grow">
        <span className="block truncate">{name}</span>
        <span className="block truncate text-compact text-muted">
          {[team, latest].filter(Boolean).join(' · ')}
        </span>
      </span>
      <span className="flex shrink-0 items-center gap-1.5 text-compact text-muted">
        <span aria-hidden="true" className="size-2 rounded-full" style={{ background: color }} />
        {label}
      </span>
    </li>
  )
}

function RemindButton({ report, onReminded }: { report: NoticeReport; onReminded(): void }) {
  const { id, canRemind, remindedAt, states } = report
  const { busy, step } = useStep()
  // Hidden people block this even when both counts are zero, because the counts alone then don't
  // show that everybody is done.
  const isAllDone = !states.unopened && !states.opened && !report.hidden
  // Neither a reminder to send nor an earlier one to report: it says all done if that holds, and
  // otherwise shows nothing.
  if (!canRemind && !remindedAt)
    return isAllDone ? <span className="text-compact text-muted">All done</span> : null
  if (!canRemind)
    return (
      <span className="text-compact text-muted" title="Once a day at most.">
        Reminded {daysAgoText(remindedAt)}
      </span>
    )
  return (
    <Button
      size="sm"
      disabled={Boolean(busy)}
      onClick={() =>
        step('remind', async () => {
          // Awaited first, so a call that rejects brings neither the success message nor the
          // refresh.
          await rpc('notices.remind', id)
          toast.success("Reminded everyone who hasn't done it yet.")
          onReminded()
        })
      }
    >
      Remind the rest
    </Button>
  )
}
