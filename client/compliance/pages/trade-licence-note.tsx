/*
 * Shows a button about the trade licence when its end date is near or past, and nothing otherwise;
 * a click leads to the company details.
 */
import { daysUntil } from '../../../model/compliance/task'
import { isDay, longDayText } from '../../../model/dates'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { mergeClasses } from '../../ui/merge-classes'
import { useCompliance } from '../data/use-compliance'

/**
 * In days, and exclusive: 89 days left shows the note, 90 does not.
 */
const SOON = 90

/** A licence that ends within three months, or has ended. */
export function TradeLicenceNote() {
  const { company, today } = useCompliance().boot
  const { go } = useApp()
  const validTo = company.tradeLicenceTo.slice(0, 10)
  // An empty or unreadable date counts as 90 days, which hides the note. Day 0 still reads as
  // expiring, and only a negative number as expired.
  const days = isDay(validTo) ? daysUntil(validTo, today) : SOON
  if (days >= SOON) return null
  return (
    <button
      type="button"
      onClick={() => go('compliance.tools', { tab: 'company' })}
      className={mergeClasses(
        'mt-6 w-full rounded-lg border px-4 py-3 text-left text-sm transition-colors hover:bg-hover',
        days < 0 ? 'border-bad' : 'border-warn',
      )}
    >
      <span className="block font-medium">
        Trade licence {days < 0 ? 'has expired' : `expires in ${plural(days, 'day')}`}
      </span>
      <span className="text-compact text-muted">Valid to {longDayText(validTo)}</span>
    </button>
  )
}
