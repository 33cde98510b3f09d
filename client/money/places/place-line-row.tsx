/*
 * Draws one entry of an account's list as a button that opens it. The first line carries the text,
 * the second joins the date, number, other side and state, leaving out whatever is absent. On the
 * right stands an evidence badge or, when the line has no evidence status, a count of attachments
 * if there are any.
 */
import { Paperclip } from 'lucide-react'
import { shortDate } from '../../../model/dates'
import type { LineEvidence } from '../../../model/money/evidence'
import type { PlaceLine } from '../../../model/money/place'
import { translate } from '../../core/strings'
import { Badge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import type { Tone } from '../../ui/tones'
import { MoneyAmount } from '../kit/money-amount'

/**
 * Typed over every LineEvidence value, so a new status without a tone fails to compile.
 */
const TONES: Record<LineEvidence, Tone> = {
  ...{ statement: 'good', complete: 'good', partial: 'warn', missing: 'bad', acknowledged: 'info' },
}

/** An entry as its place sees it. */
export function PlaceLineRow({ line, onOpen }: { line: PlaceLine; onOpen(): void }) {
  // The other side is dropped from the second line when it equals the text, so the same words
  // don't appear twice.
  const {
    text,
    other,
    entry_date,
    no,
    amount_p,
    cur,
    fc,
    attachments,
    evidence,
    corrects,
    undone,
    reversal,
  } = line
  // Reversal wins when a line is both a reversal and undone. Any state also fades the row, so a
  // line that is neither stays at full strength and shows no state.
  const state = reversal ? 'reversal' : undone ? 'deleted or changed' : ''
  return (
    <li className="[contain-intrinsic-size:auto_64px] [content-visibility:auto]">
      <button
        type="button"
        onClick={onOpen}
        className={mergeClasses(
          'flex w-full items-center gap-3 px-4 py-3 text-left text-sm transition-colors hover:bg-hover',
          state && 'opacity-55',
        )}
      >
        <span className="min-w-0 grow">
          <span className="flex items-center gap-2">
            <span className="truncate">{text}</span>
            {corrects && <Badge tone="violet">Changed</Badge>}
          </span>
          <span className="block truncate text-compact text-muted">
            {[shortDate(entry_date), no, other !== text && other, state].filter(Boolean).join(' · ')}
          </span>
        </span>
        {evidence && (
          <Badge tone={TONES[evidence]} className="max-sm:hidden">
            {translate(`ev.${evidence}`)}
          </Badge>
        )}
        {!evidence && attachments > 0 && (
          <span className="flex items-center gap-1 text-compact text-muted">
            <Paperclip className="size-3.5" aria-label="Proof" />
            {attachments}
          </span>
        )}
        <MoneyAmount p={amount_p} cur={cur} fc={fc} decimals={2} signed strong />
      </button>
    </li>
  )
}
