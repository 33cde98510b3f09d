/*
 * Puts the month's figures in a band and adds the messages that follow from them. The counts and
 * totals arrive worked out in `book`; here they are only turned into taka and text.
 */
import { monthYear } from '../../../model/dates'
import type { VatBook } from '../../../model/money/vat'
import { joinNames } from '../../../model/names'
import { plural, pluralWord } from '../../../model/words'
import { MetricBand } from '../../ui/metric-band'

/** The month at a glance, and whether its registers can go out. */
export function VatCounts({
  book: { counts, totals, exempt_under, unbooked },
  month,
}: {
  book: VatBook
  month: string
}) {
  // `flagged` and `unbooked` each bring their own warning, whatever the rest says. The closing
  // message needs at least one record, and `ready` is looked at before `missing`: 5 records with 2
  // missing and not ready asks for 2 details, while not ready with 0 missing says nothing. Totals
  // are in poisha, so 12345 shows as 123.45.
  const { records, missing, big, flagged, ready } = counts
  return (
    <section data-tour="vat-counts" data-vexo-money="" className="grid grid-cols-1 gap-3">
      <MetricBand
        cells={[
          { label: 'Records', value: records },
          { label: 'Missing details', value: missing, tone: missing ? 'warn' : undefined },
          { label: 'Input VAT', money: totals.input_vat_p / 100 },
          { label: 'Output VAT', money: totals.output_vat_p / 100 },
          { label: 'Above Tk 2 lakh (6.10)', value: big },
        ]}
      />
      {flagged > 0 && (
        <p className="text-bad text-sm">
          {plural(flagged, 'sale')} charged VAT while the company is exempt under SRO {exempt_under}. Tap{' '}
          {pluralWord(flagged, 'it', 'each')} below to check.
        </p>
      )}
      {unbooked.length > 0 && (
        <p className="text-sm text-warn">
          Money has no entry with the VAT of {joinNames(unbooked)}. Record there what was paid at customs, as
          “Tax or VAT to the government”: then it comes off what is due.
        </p>
      )}
      {records > 0 &&
        (ready ? (
          <p className="text-good text-sm">
            Every record for {monthYear(month)} is complete: the registers are ready.
          </p>
        ) : (
          missing > 0 && (
            <p className="text-muted text-sm">
              {missing} {pluralWord(missing, 'record needs', 'records need')} a detail before the registers
              are complete. Tap one to fill it in.
            </p>
          )
        ))}
    </section>
  )
}
