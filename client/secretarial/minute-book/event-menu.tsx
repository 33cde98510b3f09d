/*
 * Chooses the menu items for an event from its kind and status. Items that ask something first
 * hand an `EventStep` to `begin`, which opens the matching dialog outside the row. Certified
 * copies skip that path and go straight to `writeLetter`.
 */
import { Ellipsis } from 'lucide-react'
import type { CosecEvent } from '../../../model/secretarial/book'
import { groupIN } from '../../../model/secretarial/phrases'
import { useApp } from '../../core/app-context'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useBook } from '../use-book'
import type { EventStep } from './use-event-steps'

interface EventMenuProps {
  event: CosecEvent
  begin(step: EventStep): void
}

/** What can follow a meeting, and what takes it back. */
export function EventMenu({ event, begin }: EventMenuProps) {
  const { kind, status, title } = event
  // Both states have recorded decisions, so both offer certified copies and the undoing of the
  // decision.
  const isDecided = status === 'held' || status === 'signed'
  // A void event has nothing left to do or take back. An issued letter passes this test and then
  // matches a single item below, "Withdraw it".
  if (status === 'void' || (kind === 'letter' && status !== 'issued')) return null
  const step = (label: string, next: EventStep) => (
    <DropdownMenuItem onSelect={() => begin(next)}>{label}</DropdownMenuItem>
  )
  // The step's `kind` says what is undone and isn't the event's own kind, which is why the
  // parameter is called `undone`. A signed board meeting gets both undo items; a signed circular
  // gets only the one for the decision. The label goes along as the dialog's label too.
  const undo = (label: string, undone: 'cosec.signed' | 'cosec.decision') =>
    step(label, { what: 'undo', event, kind: undone, label })
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label={`More for ${title}`} className={`${ICON_BUTTON} -mr-2`}>
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end" className="max-w-[min(360px,calc(100vw-32px))]">
        {isDecided && <CertifiedCopies event={event} />}
        {status === 'called' && step('Cancel the meeting', { what: 'cancel', event })}
        {isDecided && <DropdownMenuSeparator />}
        {status === 'signed' && kind !== 'circular' && undo('Undo “signed”', 'cosec.signed')}
        {isDecided && undo('Undo this decision', 'cosec.decision')}
        {kind === 'letter' && step('Withdraw it', { what: 'cancel', event })}
        {status === 'undone' && step("Won't record it again…", { what: 'give up', event })}
        {status === 'signed' && <Allotments event={event} begin={begin} />}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * `item` is the index in the full list of decisions, so failed ones are skipped inside the map and
 * not filtered out before it. With passed, failed, passed, the second copy carries item 2;
 * filtering first would make it 1 and point at the failed decision. An unset `passed` counts as
 * passed.
 */
function CertifiedCopies({ event }: { event: CosecEvent }) {
  const { writeLetter } = useBook()
  return event.data.items.map(
    ({ title, passed }, item) =>
      passed !== false && (
        <DropdownMenuItem key={item} onSelect={() => writeLetter({ copyOf: { event, item } })}>
          Certified copy: {title}
        </DropdownMenuItem>
      ),
  )
}

/** Only the owners take shares back. */
function Allotments({ event, begin }: EventMenuProps) {
  const { user } = useApp()
  const { view } = useBook()
  // A line that was voided already drops out, so the same allotment isn't offered twice.
  const allotted = view.b.shares.filter(
    ({ eventId, kind, voided }) => eventId === event.id && kind === 'allot' && !voided,
  )
  // The separator is drawn together with the items, so returning early here also avoids a divider
  // with nothing under it.
  if (user.role !== 'owner' || !allotted.length) return null
  return (
    <>
      <DropdownMenuSeparator />
      {allotted.map(line => (
        <DropdownMenuItem key={line.id} onSelect={() => begin({ what: 'void', line })}>
          Void allotment: {view.name(line.holderId)}, {groupIN(line.shares)} shares…
        </DropdownMenuItem>
      ))}
    </>
  )
}
