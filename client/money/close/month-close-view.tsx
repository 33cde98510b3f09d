/*
 * Draws one accounting month from a single acc.close.get answer: its summary, what stands in the
 * way of closing it, requests to reopen it, the automatic work and the trail of what happened. The
 * loaded month is split up and handed to the child sections, while the evidence grid gets just the
 * id and the weekly list loads its own data. A refused close travels upwards: the summary card
 * reports the problems through a callback, and this view keeps them and lists them under the card.
 * Reopen requests are approved here too, through an undo toast that carries the actual call.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import {
  ACK_NOTES,
  CLOSE_EVENT_LABELS,
  type CloseMonth,
  type CloseRunResult,
  MONITOR_LABELS,
} from '../../../model/money/close'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Card, Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { undoToast } from '../../ui/undo-toast'
import { useMoneyRights } from '../kit/money-section'
import { CheckList } from './books-checks-result'
import { CloseSummaryCard } from './close-summary-card'
import { CloseTodoSection } from './close-todo-section'
import { EvidenceGrid } from './evidence-grid'
import { Releases } from './releases'
import { WeeklyCloseList } from './weekly-close-list'

/** One month: where it stands, what is in its way, and what happened to it. */
export function MonthCloseView({ id }: { id: string }) {
  // The id is the dependency of the load and also part of the seenAs key, so each month has a key
  // of its own.
  const {
    data: month,
    error,
    reload,
  } = useLoaded(() => rpc('acc.close.get', id), [id], { seenAs: `money:close:${id}` })
  const { records } = useMoneyRights()
  // Filled by CloseSummaryCard through onRefused. The box below needs both a non-empty list and a
  // month that is not closed, so problems left from an earlier try stop showing once the month's
  // status is closed.
  const [refused, setRefused] = useState<CloseRunResult['problems']>([])
  // This return has to stay below the hooks above it, because React needs the same hooks to run on
  // each render, loaded or not.
  if (!month) return <NotLoaded error={error} retry={reload} rows={8} label="Adding up the month" />
  const { period, checks, releases, pending_reopen, notes, acks, history } = month
  // Decides more than the refusal box: an open month shows its to-do section, a closed one does
  // not. The weekly list appears for someone with the records right when the month is closed or
  // has no items left.
  const isClosed = period.status === 'closed'
  return (
    <>
      <CloseSummaryCard month={month} onRefused={setRefused} />
      {refused.length > 0 && !isClosed && (
        <NoteBox tone="bad" className="mb-10">
          <p className="font-medium">{translate('close.refused')}</p>
          <ul className="mt-1 grid gap-1">
            {refused.flatMap(({ monitor, problems }) =>
              problems.map(problem => (
                <li key={problem}>
                  {MONITOR_LABELS[monitor]}: {problem}
                </li>
              )),
            )}
          </ul>
        </NoteBox>
      )}
      {pending_reopen.length > 0 && <AskedToReopen month={month} />}
      <EvidenceGrid current={id} />
      {!isClosed && <CloseTodoSection month={month} />}
      <Section title={translate('close.auto')} info={translate('close.auto.desc')} tour="close-auto">
        <Card className="grid gap-5 px-4 py-4">
          <Releases releases={releases} />
          <div>
            <h3 className="mb-2 font-medium text-sm">{translate('close.checks')}</h3>
            <CheckList checks={checks} />
          </div>
        </Card>
      </Section>
      {records && (isClosed || !month.items.length) && <WeeklyCloseList />}
      {notes.length + acks.length > 0 && (
        <Section title={translate('close.notes')}>
          <ul className="grid gap-2 text-sm">
            {notes.map(note => (
              <li key={note}>{note}</li>
            ))}
            {acks.map(({ kind, by_name, reason }) => (
              <li key={kind}>
                {by_name} · {ACK_NOTES[kind]}: {reason}
              </li>
            ))}
          </ul>
        </Section>
      )}
      {history.length > 0 && <History events={history} />}
    </>
  )
}

const AskedToReopen = ({ month: { pending_reopen, can } }: { month: CloseMonth }) => (
  <Section title={translate('close.pending')}>
    <Card>
      {pending_reopen.map(asked => (
        <Reopening key={asked.id} asked={asked} mayApprove={can.approve_reopen} />
      ))}
    </Card>
  </Section>
)

/**
 * One request and its answer. The button needs mayApprove and a request that is not the viewer's
 * own; with own set it stays away even for someone who may approve, and the note about a second
 * person takes its place. A viewer with neither just reads who asked and why.
 */
function Reopening({
  asked: { id, by_name, reason, own },
  mayApprove,
}: {
  asked: CloseMonth['pending_reopen'][number]
  mayApprove: boolean
}) {
  // Kept per request, so answering one leaves the buttons of the others usable.
  const [answered, setAnswered] = useState(false)
  // Nothing is sent by the click itself: the rpc is handed over as run. The hide and restore
  // callbacks only disable and enable the button, so the row stays readable while the toast is up.
  const approve = () =>
    undoToast({
      done: 'Approved. The month opens in a few seconds.',
      hide: () => setAnswered(true),
      restore: () => setAnswered(false),
      run: () => rpc('acc.period.reopenApprove', id),
    })
  return (
    <div className="flex flex-wrap items-center gap-3 px-4 py-3 text-sm">
      <p className="min-w-0 grow">
        {by_name}: {reason}
      </p>
      {mayApprove && !own && (
        <Button haptic size="sm" disabled={answered} onClick={approve}>
          {translate('close.approve')}
        </Button>
      )}
      {own && <span className="text-compact text-muted">A second person approves it.</span>}
    </div>
  )
}

/**
 * Limit for each event, not for the whole history: an event with five problems shows its first
 * three.
 */
const MOST_PROBLEMS = 3

/**
 * Turns the order of the loaded events around for display. toReversed makes a copy, which matters
 * because the array belongs to the loaded month; reversing it in place would flip it again on each
 * render.
 */
const History = ({ events }: { events: CloseMonth['history'] }) => (
  <Section title={translate('close.history')}>
    <ul className="grid gap-3 text-sm">
      {events.toReversed().map(({ kind, by_name, at, reason, problems }) => (
        <li key={`${at}${kind}${reason}`}>
          {CLOSE_EVENT_LABELS[kind]} · {by_name} · {shortDate(at)}
          {reason && <span className="block text-muted">{reason}</span>}
          {problems.slice(0, MOST_PROBLEMS).map(problem => (
            <span key={problem} className="block text-bad">
              {problem}
            </span>
          ))}
        </li>
      ))}
    </ul>
  </Section>
)
