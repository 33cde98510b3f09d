/*
 * Lets the tax on one person's line be typed, and shows beside it what is suggested and why. The
 * suggestion is worked out from the line as it stands, so a change to the settings in the fold
 * shows in it on the next render. It goes into the line from here only when its link is clicked.
 */
import { formatTaka } from '../../../../model/money-text'
import { typedTaka } from '../../../../model/payroll/salary-line'
import { taxRulesFor } from '../../../../model/payroll/tax-rules'
import { plural } from '../../../../model/words'
import { Disclosure } from '../../../ui/form/disclosure'
import { InfoPopover } from '../../../ui/form/info-popover'
import { LinkButton } from '../../../ui/form/link-button'
import { useTdsRules } from '../../tax-rules/use-tds-rules'
import { changeLine, useSalaryPage } from '../salary-store'
import { useSuggestedTax } from '../use-suggested-tax'
import { withSuggestedTax } from '../working-line'
import { Heading, LineInput, type LineProps } from './line-input'

/** The tax withheld, beside what spreads the year's tax over the payments left. */
export function TaxFields(fields: LineProps) {
  const { line } = fields
  const { month } = useSalaryPage()
  // The general threshold for this month is shown as a placeholder and in the explanation, and
  // isn't written to the line. The rules may not be there yet, in which case `taxRulesFor` is
  // called without years.
  const { general } = taxRulesFor(month, useTdsRules()?.years).thresholds
  // One setting is enough to start the fold open, so that whatever bends the suggestion is in
  // sight. Text counts once it isn't empty, even '0'.
  const isSet = Boolean(line.threshold || line.invested || line.start)
  return (
    <>
      <Heading tour="line-tax">Tax</Heading>
      <div className="grid items-end gap-x-4 gap-y-2 sm:grid-cols-[200px_minmax(0,1fr)]">
        <LineInput {...fields} field="tax" label="Tax deducted (৳)" inputMode="decimal" placeholder="0" />
        <Suggestion {...fields} />
      </div>
      <Disclosure card className="mt-4" title="Tax settings" defaultOpen={isSet}>
        <div className="grid gap-x-4 sm:grid-cols-3">
          <LineInput
            {...fields}
            field="threshold"
            label="Tax-free threshold (৳)"
            inputMode="decimal"
            placeholder={String(general)}
          />
          <LineInput
            {...fields}
            field="invested"
            label="Investment for the rebate (৳)"
            inputMode="decimal"
            placeholder="0"
          />
          <LineInput {...fields} field="start" label="Joined this income year" isMonth />
        </div>
        <p className="mt-3 flex items-center gap-1 text-compact text-muted">
          Leave these empty for most people.
          <InfoPopover label="About the tax settings">
            Threshold {formatTaka(general)} unless they qualify for a higher one (women, 65+, disability,
            freedom fighters). Investment: eligible DPS, savings certificates and similar, with proof. Joined:
            leave blank if they were here from July.
          </InfoPopover>
        </p>
      </Disclosure>
    </>
  )
}

function Suggestion({ line, isLocked }: LineProps) {
  const suggest = useSuggestedTax()
  // Asked for on each render and not remembered, so it can't lag behind the line.
  const { m, y, left, done } = suggest(line)
  // With 20,000 deducted so far and 8 payments left it goes on “, ৳20,000 already deducted, 8
  // payments left.” With nothing deducted yet that middle part is left out.
  const year = `Tax for the year ${formatTaka(y)}${done ? `, ${formatTaka(done)} already deducted` : ''}, ${plural(left, 'payment')} left.`
  // Compared as numbers, since the tax may be text that was typed: '5000' matches a suggestion of
  // 5000. There is then nothing to offer, and no link.
  if (typedTaka(line.tax) === m)
    return (
      <p className="text-compact text-muted">
        <b className="font-medium text-foreground">Matches the suggestion.</b> {year}
      </p>
    )
  // A locked month still shows the suggestion, without the link. A click works it out anew for the
  // line as the store then has it.
  return (
    <p className="text-compact text-muted">
      Suggested <b className="font-medium text-foreground">{formatTaka(m)}</b>. {year}{' '}
      {!isLocked && (
        <LinkButton onClick={() => changeLine(line.key, now => withSuggestedTax(now, one => suggest(one).m))}>
          Use {formatTaka(m)}
        </LinkButton>
      )}
    </p>
  )
}
