/*
 * Draws confirms as cards, one for each group, with a single pair of buttons that answers for the
 * whole card. ConfirmCards has confirmGroups turn the ids into groups, and each ConfirmCard works
 * out from the states what still waits, so it keeps no answer itself. An answer goes up through
 * onAnswer, and the card changes once other confirms come down as props.
 */
import { Check, Pause } from 'lucide-react'
import { useRef } from 'react'
import type { VexoConfirm } from '../../../../model/assistant/conversation'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { mergeClasses } from '../../../ui/merge-classes'
import type { Tone } from '../../../ui/tones'
import { ConfirmDetails } from './confirm-details'
import { confirmGroups } from './confirm-groups'

interface ConfirmCardsProps {
  /** of one reply */
  ids: string[]
  /**
   * By id. An id without an entry here is skipped and leaves no empty card.
   */
  confirms: Record<string, VexoConfirm>
  onAnswer(ids: string[], yes: boolean): void
  /** a run goes on */
  busy: boolean
}

/** What the assistant does only after somebody's yes, with exactly what it will run with. */
export const ConfirmCards = ({ ids, confirms, ...answering }: ConfirmCardsProps) =>
  confirmGroups(ids, confirms).map(group => <ConfirmCard key={group[0]?.id} group={group} {...answering} />)

type ConfirmCardProps = Pick<ConfirmCardsProps, 'onAnswer' | 'busy'> & { group: VexoConfirm[] }

/**
 * The group has at least one confirm, as confirmGroups starts each card with one. A card that is
 * partly answered still counts as waiting, until the last of its confirms is answered.
 */
function ConfirmCard({ group, onAnswer, busy }: ConfirmCardProps) {
  const card = useRef<HTMLDivElement>(null)
  const waiting = group.filter(({ state }) => state === 'waiting')
  const isWaiting = waiting.length > 0
  // Focus moves before onAnswer, while the pressed button is still there; the card can take it
  // because of its tabIndex of -1.
  const answer = (yes: boolean) => {
    // the buttons go, and the focus with them
    card.current?.focus({ preventScroll: true })
    // Answered ones stay out: with a and d waiting and c done, a yes sends ['a', 'd'].
    onAnswer(
      waiting.map(({ id }) => id),
      yes,
    )
  }
  return (
    <div
      ref={card}
      role="group"
      aria-label="Vexo needs your yes"
      tabIndex={-1}
      className={mergeClasses(
        'rounded-lg border bg-card outline-none transition-colors',
        isWaiting ? 'border-warn/40 shadow-raised' : 'border-line',
      )}
    >
      <p
        className={mergeClasses(
          'flex items-center gap-2 rounded-t-[11px] px-3.5 py-2.5 font-medium text-compact transition-colors',
          isWaiting ? 'bg-warn-soft text-warn' : 'pb-0 text-muted',
        )}
      >
        <Pause
          aria-hidden="true"
          fill="currentColor"
          strokeWidth={0}
          className={mergeClasses('size-3.5', !isWaiting && 'text-faint')}
        />
        {headOf(group.length, isWaiting)}
      </p>
      <ul className="divide-y divide-line px-3.5">
        {group.map(confirm => (
          <ConfirmRow key={confirm.id} {...confirm} />
        ))}
      </ul>
      {isWaiting && (
        <div className="flex flex-wrap gap-2 border-line border-t px-3.5 py-3">
          <Button size="sm" disabled={busy} onClick={() => answer(true)}>
            <Check aria-hidden="true" />
            {waiting.length === 1 ? 'Yes, do it' : `Yes, do all ${waiting.length}`}
          </Button>
          <Button size="sm" variant="outline" disabled={busy} onClick={() => answer(false)}>
            No
          </Button>
        </div>
      )}
    </div>
  )
}

/**
 * The count is of all confirms on the card, not of those that wait: three with one done still read
 * '3 steps need your yes', above a button for 2.
 */
function headOf(count: number, isWaiting: boolean) {
  if (!isWaiting) return 'Answered'
  return count === 1 ? 'This needs your yes' : `${count} steps need your yes`
}

/**
 * The reason is left out where it would only repeat the title.
 */
const ConfirmRow = ({ title, why, state, args, error }: VexoConfirm) => (
  <li className="space-y-2 py-3 text-compact">
    <div>
      <p className="flex items-start gap-2">
        <span className="wrap-anywhere min-w-0 grow font-semibold text-sm">{title}</span>
        {state !== 'waiting' && <StateBadge state={state} />}
      </p>
      {why && why !== title && <p className="wrap-anywhere mt-0.5 text-muted">Vexo: “{why}”</p>}
    </div>
    {args.length > 0 && <ConfirmDetails args={args} />}
    {error && <p className="wrap-anywhere text-bad text-xs">{error}</p>}
  </li>
)

/**
 * Partial, as waiting gets no badge and a state without an entry, such as failed, falls back to
 * 'Refused' in StateBadge.
 */
const BADGES: Partial<Record<VexoConfirm['state'], [string, Tone]>> = {
  done: ['Done', 'violet'],
  declined: ['Not done', 'neutral'],
  expired: ['Expired', 'bad'],
}

function StateBadge({ state }: Pick<VexoConfirm, 'state'>) {
  const [words, tone] = BADGES[state] ?? ['Refused', 'bad']
  return (
    <Badge tone={tone} className="h-5 shrink-0 px-1.5">
      {words}
    </Badge>
  )
}
