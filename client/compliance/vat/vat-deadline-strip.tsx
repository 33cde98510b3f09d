/*
 * Tells when a month's VAT return is due, in a strip whose colour, badge and sentence follow from
 * the deadline. `standingOf` picks tone and badge, `sentenceOf` the wording, and both look at
 * `filed` before the date so that they agree.
 */
import { CalendarClock, CheckCircle2 } from 'lucide-react'
import { daysBetween, monthYear, shortDate, todayBd } from '../../../model/dates'
import type { VatDeadline } from '../../../model/money/vat'
import { plural, upperFirst } from '../../../model/words'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { monthName } from './month-name'

/**
 * In days, and inclusive: 7 days left is a warning, 8 is still neutral.
 */
const SOON = 7
/**
 * Needs an entry for each tone that `standingOf` can return.
 */
const LOOKS = {
  good: 'border-good text-good',
  warn: 'border-warn text-warn',
  bad: 'border-bad text-bad',
  neutral: 'border-line text-muted',
}

interface VatDeadlineStripProps {
  /**
   * Null when the return isn't tracked: the strip then explains how to turn it on, without badge
   * or button.
   */
  deadline: VatDeadline | null
  month: string
  onOpen(): void
}

/** When the return that a month belongs to is due. */
export function VatDeadlineStrip({ deadline, month, onOpen }: VatDeadlineStripProps) {
  const { tone, badge } = deadline ? standingOf(deadline, todayBd()) : { tone: 'neutral' as const, badge: '' }
  const Icon = deadline?.filed ? CheckCircle2 : CalendarClock
  return (
    <div
      data-tour="vat-deadline"
      className={mergeClasses(
        'flex flex-wrap items-center gap-x-4 gap-y-3 rounded-lg border px-4 py-3',
        LOOKS[tone],
      )}
    >
      <Icon aria-hidden="true" className="size-5 shrink-0" />
      <p className="min-w-0 grow basis-60 text-foreground text-sm">
        {deadline
          ? sentenceOf(deadline, month)
          : `The VAT return for ${monthYear(month)} isn't tracked in Compliance, so there's no deadline to show. Turn on the VAT return there and its due date shows here.`}
      </p>
      {deadline && (
        <div className="flex items-center gap-3">
          <Badge tone={tone}>{badge}</Badge>
          <Button variant="outline" size="sm" className="text-foreground" onClick={onOpen}>
            Open the return
          </Button>
        </div>
      )}
    </div>
  )
}

/**
 * The order matters: a filed return reads Filed even when its date has passed. `today` is passed
 * in, so the answer depends on the arguments alone. Due on 15 March, it gives 5 days left on the
 * 10th, "Due today" on the 15th and overdue by 2 days on the 17th.
 */
export function standingOf({ filed, due }: Pick<VatDeadline, 'filed' | 'due'>, today: string) {
  if (filed) return { tone: 'good', badge: 'Filed' } as const
  if (!due) return { tone: 'neutral', badge: 'No due date' } as const
  const days = daysBetween(today, due)
  if (days < 0) return { tone: 'bad', badge: `Overdue by ${plural(-days, 'day')}` } as const
  return {
    tone: days > SOON ? 'neutral' : 'warn',
    badge: days ? `${plural(days, 'day')} left` : 'Due today',
  } as const
}

function sentenceOf({ quarter, filed, due }: VatDeadline, month: string) {
  // A quarter's return covers more than the chosen month, so the month is only mentioned beside
  // it.
  const name = quarter
    ? `the quarter's VAT return (with ${monthName(month)})`
    : `the ${monthYear(month)} VAT return`
  if (filed) return `${upperFirst(name)} is filed.`
  const when = due ? `on ${shortDate(due)}` : '(no date set)'
  return `${upperFirst(name)} is due ${when}. Finish the registers, then attach them to the return.`
}
