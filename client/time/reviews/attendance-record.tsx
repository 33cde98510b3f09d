/*
 * Shows the recorded check-ins and time deductions kept on a person's file, and lets those who may
 * do so tick entries as grounds for a warning. loadRecord gathers both lists, and one set of
 * ticked ids spans them. The ticked entries are handed to the warning dialog. Changes made in a
 * review, a deduction or a warning lead to a reload, so the card shows what the server now holds.
 */
import { useState } from 'react'
import { shortDay } from '../../../model/dates'
import { givenName } from '../../../model/names'
import { type RecordEntry, reviewedTimeText } from '../../../model/time/reviews'
import { upperFirst } from '../../../model/words'
import type { ProfilePartProps } from '../../core/client-module'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { useLoaded } from '../../core/use-loaded'
import { allPages } from '../../core/use-pages'
import { Badge, CountBadge } from '../../ui/badge'
import { Checkbox } from '../../ui/checkbox'
import { LinkButton } from '../../ui/form/link-button'
import { TitledCard } from '../../ui/titled-card'
import { DeductionCard } from '../deductions/deduction-card'
import { TheirSide } from '../their-side'
import { SendWarningDialog } from '../warnings/send-warning-dialog'
import { warningFrom } from './record-warning'
import { ReviewDialog } from './review-dialog'
import { stampDay } from './review-words'

/** What stays on file about somebody's attendance: recorded check-ins and time taken off. */
export function AttendanceRecord({ personId, name, isOwn }: ProfilePartProps) {
  // Keyed on personId, so moving to another person's profile loads their record.
  const { data, reload } = useLoaded(() => loadRecord(personId), [personId])
  // Ids of reviews and deductions share this list; they are told apart later by matching them
  // against each loaded list.
  const [ticked, setTicked] = useState<string[]>([])
  // The id of the review shown in the dialog; an empty string means none is open.
  const [opened, setOpened] = useState('')
  const [warning, setWarning] = useState(false)
  // Nothing is drawn while loading, nor for somebody with a clean file.
  if (!data || (!data.items.length && !data.deductions.length)) return null

  const { items, deductions } = data
  // People never get the warning controls on their own record, whatever the server permits.
  const canWarn = data.canWarn && !isOwn
  // Counts entries still open to a reply that have none, and is shown only on one's own record.
  // With two answerable check-ins, one already answered, and one unanswered deduction, the badge
  // gets 1 + 1 = 2.
  const unanswered =
    items.filter(({ canReply, reply }) => canReply && !reply).length +
    deductions.filter(({ can, theirSide }) => can.reply && !theirSide).length
  const tick = (id: string) => setTicked(ids => toggled(ids, id))
  // Only the reviews among the ticked ids. They supply both the warning's text and its list of
  // review ids, while ticked deductions contribute to the text alone.
  const chosen = items.filter(({ id }) => ticked.includes(id))
  return (
    <div data-tour="profile-attendance-record" className="min-w-0">
      <TitledCard
        title="Attendance record"
        info={isOwn && <CountBadge n={unanswered} />}
        action={
          canWarn && (
            <LinkButton disabled={!ticked.length} onClick={() => setWarning(true)}>
              {ticked.length ? `Use ${ticked.length} in a warning` : 'Use in a warning'}
            </LinkButton>
          )
        }
      >
        {canWarn && (
          <p className="mb-3 text-compact text-muted">
            Check-ins and time deductions on {givenName(name)}'s record. Tick the ones a warning should be
            based on.
          </p>
        )}
        <ul className="divide-y divide-line">
          {items.map(entry => (
            <li key={entry.id} className="flex gap-3 py-3 first:pt-0">
              {canWarn && isFree(entry) && (
                <Checkbox
                  aria-label={`Use ${reviewedTimeText(entry)} in a warning`}
                  checked={ticked.includes(entry.id)}
                  onCheckedChange={() => tick(entry.id)}
                />
              )}
              <EntryText entry={entry} isOwn={isOwn} onOpen={() => setOpened(entry.id)} />
            </li>
          ))}
        </ul>
        {deductions.length > 0 && <h3 className="mt-5 mb-2 font-medium text-compact">Time deductions</h3>}
        <ul className="divide-y divide-line">
          {deductions.map(deduction => (
            <li key={deduction.id} className="flex gap-3 py-3 first:pt-0">
              {canWarn && deduction.status === 'approved' && (
                <Checkbox
                  aria-label={`Use the time taken off ${shortDay(deduction.day, true)} in a warning`}
                  checked={ticked.includes(deduction.id)}
                  onCheckedChange={() => tick(deduction.id)}
                />
              )}
              <DeductionCard
                deduction={deduction}
                head={shortDay(deduction.day, true)}
                onChanged={() => void reload()}
              />
            </li>
          ))}
        </ul>
      </TitledCard>
      {opened && <ReviewDialog id={opened} onClose={() => setOpened('')} onChanged={() => void reload()} />}
      {warning && (
        <SendWarningDialog
          open
          person={{ id: personId, name }}
          topic="attendance"
          {...warningFrom(
            name,
            chosen,
            deductions.filter(({ id }) => ticked.includes(id)),
          )}
          reviews={chosen.map(({ id }) => id)}
          onClose={() => setWarning(false)}
          onDone={() => {
            // The ticks are dropped before reloading, as the entries just used may no longer offer
            // a checkbox and could then not be unticked.
            setTicked([])
            void reload()
          }}
        />
      )}
    </div>
  )
}

/**
 * Loads both lists side by side and drops the deductions that never took effect.
 */
async function loadRecord(personId: string) {
  // Each request has its own fallback, so a failure in one still leaves the other on show. If the
  // reviews can't be read, canWarn is false and the deductions appear without checkboxes; if both
  // fail, the card is not drawn.
  const [record, taken] = await Promise.all([
    rpc('time.reviews.record_for', personId).catch(() => ({ items: [], canWarn: false })),
    allPages(asked =>
      rpc('time.deductions.list', { personId, status: ['approved', 'withdrawn'], ...asked }),
    ).catch(() => []),
  ])
  // what was taken back before anybody approved it never counted
  return {
    ...record,
    deductions: taken.filter(({ status, decidedBy }) => status === 'approved' || decidedBy),
  }
}

/** Not used in a warning that still stands. */
const isFree = ({ warningId, warningTitle }: RecordEntry) =>
  !warningId || warningTitle.includes('(withdrawn)')

interface EntryTextProps {
  entry: RecordEntry
  isOwn: boolean
  /**
   * Called from the entry itself and from "Add your side", so a reply is written in the review
   * dialog and not in this list.
   */
  onOpen(): void
}

/**
 * One recorded check-in: the time, labels and note form a button that opens the review, with the
 * person's reply and any warning it was used in below.
 */
function EntryText({ entry, isOwn, onOpen }: EntryTextProps) {
  // A warning without a title is still mentioned, as "a warning". The link for adding one's side
  // depends on canReply and not on reply, so it can appear beside a reply already given.
  const { labels, reason, recordedBy, recordedAt, note, reply, warningId, warningTitle, canReply } = entry
  return (
    <div className="grid min-w-0 grow gap-1 text-sm">
      <button
        type="button"
        onClick={onOpen}
        className="no-hit grid gap-1 rounded-sm text-left hover:text-violet-ink"
      >
        <span className="num flex flex-wrap items-center gap-2 font-medium">
          {upperFirst(reviewedTimeText(entry))}
          {labels.map(label => (
            <Badge key={label}>{label}</Badge>
          ))}
        </span>
        <span className="num">{onClock(reason)}</span>
        <span className="num text-compact text-muted">
          Recorded by {recordedBy} on {stampDay(recordedAt)}
          {note && `: ${note}`}
        </span>
      </button>
      {reply && <TheirSide title={isOwn ? 'Your side' : 'Their side'}>{reply}</TheirSide>}
      {(warningId || (isOwn && canReply)) && (
        <p className="flex items-center gap-3 text-compact text-muted">
          {warningId && `Used in ${warningTitle || 'a warning'}`}
          {isOwn && canReply && <LinkButton onClick={onOpen}>Add your side</LinkButton>}
        </p>
      )}
    </div>
  )
}
