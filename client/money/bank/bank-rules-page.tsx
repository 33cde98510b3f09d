/*
 * Shows the list of sorting rules and opens one for editing. The rules come from a single remote
 * call, and until they arrive a placeholder with a retry stands in their place. One piece of state
 * in the page says what the editor has open: the header button and the rows set it, and closing
 * the editor clears it. Each row turns its rule into a sentence about where the money goes, with a
 * bar while the rule is still learning.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { proposalText } from '../../../model/money/bank-review'
import { CONFIRMED, type SortingRule } from '../../../model/money/bank-rule'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { NotLoaded } from '../../ui/not-loaded'
import { OutsideText } from '../../ui/outside-text'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { ProgressBar } from '../../ui/progress'
import { EmptyState } from '../../ui/states'
import { MoneySection, useMoneyRights } from '../kit/money-section'
import { ReadingSettingsSection } from './reading-settings-section'
import { type OpenRule, RuleEditor } from './rule-editor'
import { RuleStatusBadge } from './rule-status-badge'

/** Rules that say where lines go, and how far each has learnt. */
export function BankRulesPage() {
  const { data, error, reload } = useLoaded(() => rpc('acc.rule.list'), [], { seenAs: 'money:rules' })
  // Without this right the header gets no button, because spreading false adds no property, and
  // the empty state says who can make a rule instead of inviting the reader to make one.
  const { records } = useMoneyRights()
  // Undefined while nothing is open, 'new' after the header button, or the rule whose row was
  // clicked.
  const [open, setOpen] = useState<OpenRule>()
  return (
    <MoneySection page="money.rules">
      <Page>
        <PageHeader
          title={translate('money.bank.rules')}
          desc={translate('money.bank.rules.desc')}
          {...(records && {
            primary: {
              ...{ icon: Plus, label: translate('money.bank.rule.new'), tour: 'rules-new' },
              onClick: () => setOpen('new'),
            },
          })}
        />
        {!data && <NotLoaded error={error} retry={reload} rows={5} />}
        {data?.items.length === 0 && (
          <EmptyState
            title={translate('money.bank.rule.empty.title')}
            body={
              records
                ? translate('money.bank.rule.empty.body')
                : 'They show here once somebody who records money makes one.'
            }
          />
        )}
        {data && data.items.length > 0 && (
          <ul
            data-tour="rules-list"
            className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card"
          >
            {data.items.map(rule => (
              <li key={rule.id}>
                <RuleRow rule={rule} onOpen={() => setOpen(rule)} />
              </li>
            ))}
          </ul>
        )}
        <ReadingSettingsSection />
        <RuleEditor rule={open} onClose={() => setOpen(undefined)} />
      </Page>
    </MoneySection>
  )
}

function RuleRow({ rule, onOpen }: { rule: SortingRule; onOpen(): void }) {
  const { name, words, account_id, account_label, vat_bp, dir, status, confirmations, posted } = rule
  // The words "no VAT" are added here because proposalText leaves a zero rate unsaid. They need
  // exactly 0, so a rule without a rate keeps its bare label.
  const goesTo = proposalText({
    label: vat_bp === 0 ? `${account_label} · no VAT` : account_label,
    decision: { kind: 'category', account_id, vat_bp },
  })
  // Confirmations are shown as a share of CONFIRMED: half of it gives 50, and anything above it
  // stays at 100. The bar goes once the status is no longer 'learning', while the posted count
  // stays.
  return (
    <button
      type="button"
      onClick={onOpen}
      className="flex w-full flex-wrap items-center gap-x-4 gap-y-2 px-4 py-3 text-left text-sm hover:bg-hover"
    >
      <span className="min-w-0 grow basis-60">
        <OutsideText className="block truncate font-medium">{name}</OutsideText>
        <OutsideText className="block truncate font-mono text-muted text-xs">{words.join(' · ')}</OutsideText>
        <span className="block text-compact text-muted">
          → {goesTo} · {translate(`money.bank.rule.${dir}`)}
        </span>
      </span>
      <span className="w-28 text-compact text-muted max-sm:hidden">
        {status === 'learning' && (
          <ProgressBar value={Math.min(100, (100 * confirmations) / CONFIRMED)} className="mb-1" />
        )}
        {translate('money.bank.rule.posted', { n: posted })}
      </span>
      <RuleStatusBadge status={status} confirmations={confirmations} />
    </button>
  )
}
