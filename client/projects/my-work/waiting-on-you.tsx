/*
 * Lists the decisions and errands that wait for one person. A card with an act can be approved on
 * the spot: Decision sends the call, raises a toast with an undo and reports back through
 * callbacks, on which the page hides or restores the card. A card without an act leads to the page
 * where the work is done. No list is kept here; the cards and the record of what was done belong
 * to the caller.
 */
import {
  ArrowRight,
  CalendarClock,
  Check,
  ClipboardCheck,
  FileCheck,
  type LucideIcon,
  Phone,
  ShieldCheck,
  Sparkles,
  UserRoundPlus,
  UsersRound,
} from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { sumOf } from '../../../model/numbers'
import type { WaitingCard } from '../../../model/projects/my-work'
import type { ArgsOf, MethodName } from '../../../model/rpc'
import type { WaitingAct } from '../../../model/waiting'
import { useApp } from '../../core/app-context'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { approvedToast } from '../../ui/approved-toast'
import { CountBadge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { focusAfterRemove } from '../../ui/focus-restore'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { TONES } from '../../ui/tones'
import { readPayProposal } from './pay-proposal'

/**
 * Keyed by the icon name on the card. The type admits any string, so CardIcon falls back to
 * Sparkles for a name not found here.
 */
const WAITING_ICONS: Record<string, LucideIcon> = {
  phone: Phone,
  assign: UserRoundPlus,
  review: ClipboardCheck,
  join: UsersRound,
  shield: ShieldCheck,
  calendar: CalendarClock,
  time: CalendarClock,
  doc: FileCheck,
}
/**
 * A tone missing here adds no class, and the icon keeps the muted look set in CardIcon.
 */
const WAITING_TONES: Record<string, string> = { bad: TONES.bad, warn: TONES.warn, violet: TONES.violet }

interface WaitingOnYouProps {
  cards: WaitingCard[]
  /**
   * The caller has to leave the card out of cards from here on; nothing in this component hides
   * it.
   */
  onDone(key: string): void
  onUndone(key: string): void
  /** somebody else may have decided before */
  onRefused(): void
}

/** Decisions that only this person can make; those that take one press are made here. */
export function WaitingOnYou({ cards, onDone, onUndone, onRefused }: WaitingOnYouProps) {
  if (!cards.length) return null
  // A card can stand for several things, so the badge adds up counts instead of cards: one with a
  // count of 3 and one without a count show 4.
  return (
    <section aria-label="Waiting on you" className="mb-7">
      <h2 className="mb-2 flex items-center gap-2 font-semibold text-sm">
        Waiting on you <CountBadge n={sumOf(cards, ({ count = 1 }) => count)} />
      </h2>
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {cards.map(card => (
          <li key={card.key} data-item="">
            {card.act ? (
              <Decision
                card={card}
                act={card.act}
                onDone={() => onDone(card.key)}
                onUndone={() => onUndone(card.key)}
                onRefused={onRefused}
              />
            ) : (
              <Errand card={card} />
            )}
          </li>
        ))}
      </ul>
    </section>
  )
}

interface DecisionProps {
  card: WaitingCard
  /**
   * Handed over apart from the card, where it may be missing, so Decision needn't check for it
   * again.
   */
  act: WaitingAct
  onDone(): void
  onUndone(): void
  onRefused(): void
}

function Decision({ card, act, onDone, onUndone, onRefused }: DecisionProps) {
  const { go } = useApp()
  const [busy, setBusy] = useState(false)
  // The approve button is disabled while this runs, so a second press can't send the call twice.
  const run = async () => {
    setBusy(true)
    try {
      const { done, undo } = act
      // With an undo, its args replace those of the act in the same call, and the answer is read
      // for undoSeconds. Without one the toast gets 0 seconds.
      const answer = await rpc(act.fn, ...((undo?.args ?? act.args) as ArgsOf<MethodName>))
      const held = undo && (answer as { undoSeconds: number })
      approvedToast({
        done,
        undoSeconds: held?.undoSeconds ?? 0,
        // Runs later, from the toast. onUndone comes after the call, so an undo that fails leaves
        // the card hidden.
        async undo() {
          if (undo) await rpc(undo.fn, ...([undo.id] as ArgsOf<MethodName>))
          onUndone()
        },
      })
      // Called while the card is still in the list, because onDone makes the page drop it. The key
      // is the one that the row carries in data-focus.
      focusAfterRemove(card.key)
      onDone()
    } catch (error) {
      // The card isn't marked as done, and the caller is told so that it can fetch the list anew.
      toast.error(errorOrRetry(error))
      onRefused()
    }
    // Reached after success and failure alike, as the catch above doesn't throw again.
    setBusy(false)
  }
  // A tabIndex of -1 lets script put the focus on the row without making it a stop for the Tab
  // key.
  return (
    <div data-focus={card.key} tabIndex={-1} className="flex flex-wrap items-center gap-3 px-3 py-2.5">
      <CardIcon card={card} />
      <ProposalText text={card.text} />
      <span className="ml-auto flex gap-1.5">
        <Button size="sm" variant="ghost" onClick={() => go(card.page, card.params)}>
          {card.verb}
        </Button>
        <Button size="sm" disabled={busy} onClick={run}>
          <Check />
          {busy ? 'Approving…' : act.label}
        </Button>
      </span>
    </div>
  )
}

/**
 * The whole row is one button, as there is a single thing to do with it; a Decision needs two
 * buttons and so can't be one itself.
 */
function Errand({ card }: { card: WaitingCard }) {
  const { go } = useApp()
  return (
    <button
      type="button"
      data-focus={card.key}
      onClick={() => go(card.page, card.params)}
      className="flex w-full items-center gap-3 px-3 py-2.5 text-left hover:bg-hover"
    >
      <CardIcon card={card} />
      <ProposalText text={card.text} />
      <span className="ml-auto flex shrink-0 items-center gap-1 font-medium text-xs">
        {card.verb} <ArrowRight className="size-3.5" aria-hidden="true" />
      </span>
    </button>
  )
}

function CardIcon({ card: { icon, tone } }: { card: WaitingCard }) {
  const Icon = WAITING_ICONS[icon] ?? Sparkles
  return (
    <span
      className={mergeClasses(
        'grid size-8 shrink-0 place-items-center rounded-md bg-surface text-muted',
        WAITING_TONES[tone],
      )}
    >
      <Icon className="size-4" aria-hidden="true" />
    </span>
  )
}

/** Proposals about pay are laid out: what they're about is compared at a glance. */
function ProposalText({ text }: { text: string }) {
  const proposal = readPayProposal(text)
  // Text that doesn't fit the pattern is shown as it came, so a changed wording costs the layout
  // but no content.
  if (!proposal) return <OutsideText className="min-w-0 flex-1 basis-52 text-sm">{text}</OutsideText>
  const { title, by, from, isOutside, amount } = proposal
  return (
    <span className="flex min-w-0 flex-1 basis-52 flex-wrap items-center gap-x-4 gap-y-1 text-sm">
      <span className="min-w-0">
        <span className="block font-medium">{title}</span>
        <MetaLine
          className="text-muted text-xs"
          items={[
            `Proposed by ${by}`,
            `From ${from}`,
            isOutside && (
              <span key="outside" className="text-warn">
                Outside the band
              </span>
            ),
          ]}
        />
      </span>
      {amount && <span className="num ml-auto">{amount}</span>}
    </span>
  )
}
