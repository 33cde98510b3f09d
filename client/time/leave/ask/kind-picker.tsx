/*
 * Offers the kinds of leave as cards that act as one radio group, each with a short line on how
 * much of it can be taken. The parent holds the chosen id and supplies the days left.
 */
import type { LeaveType } from '../../../../model/time/leave'
import { daysText } from '../../../../model/words'
import { ColorDot } from '../../../ui/color-dot'
import { mergeClasses } from '../../../ui/merge-classes'

interface KindPickerProps {
  types: LeaveType[]
  /**
   * Id of the chosen kind. If it matches no card, none is marked.
   */
  value: string
  onChange(type: string): void
  /** the days left of a kind, where they are known */
  leftOf(type: string): number | null | undefined
}

export function KindPicker({ types, value, onChange, leftOf }: KindPickerProps) {
  return (
    <fieldset>
      <legend className="mb-1.5 font-medium text-compact">What kind of leave</legend>
      <div role="radiogroup" aria-label="Kind of leave" className="grid gap-2 sm:grid-cols-2">
        {types.map(type => (
          <KindCard
            key={type.id}
            type={type}
            left={leftOf(type.id)}
            chosen={type.id === value}
            onChoose={() => onChange(type.id)}
          />
        ))}
      </div>
    </fieldset>
  )
}

interface KindCardProps {
  type: LeaveType
  /**
   * Null and undefined both mean that no balance is known; zero is a real balance and is shown.
   */
  left?: number | null
  chosen: boolean
  onChoose(): void
}

function KindCard({ type, left, chosen, onChoose }: KindCardProps) {
  const { name, color, rule, amount, paid } = type
  // A known balance comes first, then the limit for one request, then whether the kind is paid. A
  // balance of -2 reads as 0 days left, while an unknown one with a limit of 3 per request reads
  // as up to 3 days.
  const line =
    left != null
      ? `${daysText(Math.max(0, left))} left`
      : rule === 'per_request'
        ? `Up to ${daysText(amount)}`
        : paid
          ? 'No limit'
          : 'Unpaid'
  return (
    <label
      className={mergeClasses(
        'flex cursor-pointer items-center gap-2 rounded-md border border-line-strong px-3 py-2.5 transition-colors hover:bg-hover',
        'has-focus-visible:outline-2 has-focus-visible:outline-violet has-focus-visible:outline-offset-2',
        chosen && 'border-violet bg-violet-soft hover:bg-violet-soft',
      )}
    >
      <input type="radio" name="kind-of-leave" className="sr-only" checked={chosen} onChange={onChoose} />
      <ColorDot color={color} />
      <span className="min-w-0 grow text-sm">{name}</span>
      <span className="num shrink-0 text-compact text-muted">{line}</span>
    </label>
  )
}
