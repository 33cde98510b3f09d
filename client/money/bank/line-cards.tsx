/*
 * Shows the open bank lines as a single card that can be swiped or worked with buttons. A swipe to
 * the right and the Accept button run the same function, and so do a swipe to the left and Skip.
 * Accepting doesn't move the card on by itself: the parent takes the line out of `lines`, and the
 * next one shows up at the same position.
 */
import { useState } from 'react'
import { shortDay } from '../../../model/dates'
import type { BankLine } from '../../../model/money/bank-review'
import { translate } from '../../core/strings'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { useJustMoved } from '../../ui/use-just-moved'
import { AlwaysTick } from './always-tick'
import { LineAmount } from './line-amount'
import { LineMenu } from './line-menu'
import type { LineSteps } from './line-steps'
import { SaleVat } from './sale-vat'
import { ConfidenceBadge } from './suggestion'
import { useCardSwipe } from './use-card-swipe'

/** One line at a time, under the thumb. */
export function LineCards({ lines, steps }: { lines: BankLine[]; steps: LineSteps }) {
  const [at, setAt] = useState(0)
  // the next line moves into the place of one that left
  const shown = Math.min(at, lines.length - 1)
  // The list must hold at least one line, as the cast does away with the check. When the last of
  // five leaves while `at` is 4, `shown` becomes 3 and the new last line is up.
  const line = lines[shown] as BankLine
  const justMoved = useJustMoved(lines)
  // Counts from `shown`, because `at` may point past the end after lines have left. With three
  // lines, index 2 goes back to 0, so skipped lines come round again.
  const skip = () => setAt((shown + 1) % lines.length)
  const { onAccept, onPick, onVat, onLeaveOut } = steps
  // ticked for one line, and for none that follows it
  const [repeated, setRepeated] = useState('')
  // Comparing ids lets the tick lapse by itself when another line comes up, with no reset needed.
  const accept = () => onAccept(line, repeated === line.id)
  const { moved, handlers } = useCardSwipe({ onRight: accept, onLeft: skip })
  const { suggestion, value_date, place_name, description, ref, amount_p, currency } = line
  // The card follows the finger without a transition and tilts with the distance: 80 pixels give 2
  // degrees. Let go, it glides back in 200 ms. Its key makes a new element for each line, so the
  // next card doesn't take over that movement. While `justMoved` holds, the button bar ignores the
  // pointer, so a second tap meant for the line that left can't hit the one that took its place.
  return (
    <div className="mx-auto max-w-md">
      <p className="mb-3 text-center text-compact text-muted">
        {translate('money.bank.of', { i: shown + 1, n: lines.length })} · {translate('money.bank.swipe')}
      </p>
      <article
        key={line.id}
        {...handlers}
        style={{
          transform: moved ? `translateX(${moved}px) rotate(${moved / 40}deg)` : undefined,
          transition: moved ? 'none' : 'transform 200ms',
        }}
        className="grid touch-pan-y select-none grid-cols-1 gap-4 rounded-xl border border-line bg-card p-5 shadow-raised"
      >
        <header className="flex min-h-10 items-center gap-2 text-compact text-muted">
          <span className="min-w-0 grow truncate">
            {shortDay(value_date)} · {place_name}
            {ref && (
              <>
                {' · '}
                <OutsideText>{ref}</OutsideText>
              </>
            )}
          </span>
          {onLeaveOut && <LineMenu line={line} onLeaveOut={onLeaveOut} />}
        </header>
        <div>
          <LineAmount amount={amount_p} currency={currency} signed strong className="text-3xl" />
          <OutsideText className="mt-1 block break-words text-reading">{description}</OutsideText>
        </div>
        <div className="min-h-20 rounded-lg bg-surface px-4 py-3 text-sm">
          {suggestion ? (
            <>
              <ConfidenceBadge confidence={suggestion.confidence} />
              <p className="mt-1.5 font-medium">{suggestion.proposal.label}</p>
              <p className="text-compact text-muted">{suggestion.reason}</p>
              <div className="mt-2 empty:hidden">
                <SaleVat line={line} onChange={onVat} />
              </div>
            </>
          ) : (
            <p className="text-muted">{translate('money.bank.pick')}</p>
          )}
        </div>
        {suggestion?.can_repeat && (
          <AlwaysTick on={repeated === line.id} onChange={on => setRepeated(on ? line.id : '')} />
        )}
      </article>
      <div
        className={mergeClasses(
          // within reach, however much stands above the card
          'vkx-foot-bar sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-10 mt-4 grid grid-cols-3 gap-2 rounded-lg border border-line bg-card p-2 shadow-float',
          justMoved && 'pointer-events-none',
        )}
      >
        <Button variant="outline" className="h-12" onClick={skip}>
          {translate('money.bank.skip')}
        </Button>
        <Button
          variant={suggestion ? 'outline' : 'default'}
          className={suggestion ? 'h-12' : 'col-span-2 h-12'}
          onClick={() => onPick(line)}
        >
          {translate(suggestion ? 'money.bank.change' : 'money.bank.pickShort')}
        </Button>
        {suggestion && (
          <Button className="h-12" onClick={accept}>
            {translate('money.bank.accept')}
          </Button>
        )}
      </div>
    </div>
  )
}
