/*
 * Warns about a VAT exemption's end date, and renders nothing if there is none or it's still far
 * off.
 */
import { daysBetween, shortDate, todayBd } from '../../../model/dates'
import type { VatProfile } from '../../../model/money/vat'
import { plural } from '../../../model/words'
import { NoteBox } from '../../ui/note-box'

const SOON = 90

/** An exemption that ends within three months, or has ended. */
export function VatExemptionNote({ profile: { exemption } }: { profile: VatProfile }) {
  if (!exemption?.to) return null
  const { sro, to } = exemption
  // Below zero once the end date has passed. On the day itself it's 0, still a warning and not yet
  // "ended"; 90 shows the note, 91 doesn't.
  const days = daysBetween(todayBd(), to)
  if (days > SOON) return null
  return (
    <NoteBox tone={days < 0 ? 'bad' : 'warn'} className="mt-3">
      {days < 0
        ? `The exemption under SRO ${sro} ended on ${shortDate(to)}. Sales since then carry VAT: update the VAT profile if it was renewed.`
        : `The exemption under SRO ${sro} ends on ${shortDate(to)}, in ${plural(days, 'day')}. Sales after that carry VAT.`}
    </NoteBox>
  )
}
