/*
 * Lists the tax rules with the setting in force, its source and whether it was checked, and opens
 * the editor for one of them. TaxRulesSection loads the list and remembers which rule is being
 * edited; RuleRow shows a single rule and reports a press on its button. A coming change is looked
 * up in the rule's history and announced in the row.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import { shortDate, todayBd } from '../../../model/dates'
import { TAX_RULES, type TaxRule, taxRuleValue } from '../../../model/money/tax-rules'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { InfoTip } from '../../ui/info-tip'
import { TaxRuleEditor } from './tax-rule-editor'

/** The rates and settings that figures follow, each from its own day on. */
export function TaxRulesSection() {
  const { data } = useLoaded(() => rpc('acc.taxrules.list'), [], { seenAs: 'money:tax:rules' })
  // Holds the whole rule, not its key, and doubles as the switch for the dialog: a rule opens it,
  // and undefined closes it.
  const [editing, setEditing] = useState<TaxRule>()
  // The section stays away entirely until there is data. A failed load looks the same, as the
  // error is not read here.
  if (!data) return null
  return (
    <section data-tour="tax-rules" className="mt-8">
      <h2 className="mb-3 flex items-center gap-1 font-semibold text-base">
        {translate('tax.rules')}
        <InfoTip>{translate('tax.rules.desc')}</InfoTip>
      </h2>
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {data.items.map(rule => (
          <RuleRow key={rule.key} rule={rule} onChange={() => setEditing(rule)} />
        ))}
      </ul>
      <DialogFor value={editing}>
        {(rule, open) => <TaxRuleEditor rule={rule} open={open} onClose={() => setEditing(undefined)} />}
      </DialogFor>
    </section>
  )
}

function RuleRow({ rule: { key, now, history }, onChange }: { rule: TaxRule; onChange(): void }) {
  const { label } = TAX_RULES[key]
  const { setting, source, effective_from, verified } = now
  // A coming row is announced only when its setting differs from the present one. A rate of 1500
  // that is entered again as 1500 from a later day, perhaps with a new source, adds no line.
  const next = nextOf(history, todayBd())
  return (
    <li className="flex flex-wrap items-center gap-x-4 gap-y-2 px-4 py-3 text-sm">
      <div className="min-w-0 grow basis-64">
        <p className="font-medium">{label}</p>
        <p className="text-compact text-muted">
          {source} · {translate('tax.from')} {shortDate(effective_from)}
        </p>
        {next && next.setting !== setting && (
          <p className="text-compact">
            From {shortDate(next.effective_from)}: {taxRuleValue(key, next.setting)}
          </p>
        )}
      </div>
      <div className="min-w-40 max-sm:grow">
        <p className="num font-semibold">{taxRuleValue(key, setting)}</p>
        {verified ? (
          <p className="flex items-center gap-1 text-compact text-good">
            <Check className="size-3.5" aria-hidden="true" />
            {translate('tax.verified')}
          </p>
        ) : (
          <p className="text-compact text-muted">{translate('tax.unverified')}</p>
        )}
      </div>
      <Button variant="outline" size="sm" aria-label={`Change: ${label}`} onClick={onChange}>
        {translate('tax.change')}
      </Button>
    </li>
  )
}

/** What applies after today's rule; of two for the same day the later one counts, which stands first. */
function nextOf(history: TaxRule['history'], today: string) {
  // This relies on the history running from the latest day to the earliest: the last row still
  // after today is then the nearest change. With rows starting in 60 days, in 30 days and a year
  // ago, it picks the one in 30 days. A row that starts today is not a coming one.
  const day = history.findLast(row => row.effective_from > today)?.effective_from
  // Searching from the front again finds the first row of that day, where findLast stopped at the
  // last. Without a coming day nothing matches and the result is undefined.
  return history.find(row => row.effective_from === day)
}
