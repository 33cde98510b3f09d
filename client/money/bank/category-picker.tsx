/*
 * Lets somebody decide what a bank line is, in a side sheet that offers suggestions, other ways
 * and a searchable list of accounts. The line's sign and its own flag choose the accounts, while
 * its date and currency choose the starting VAT rate. Rates, department and the "always" tick are
 * kept here and built into a decision when an account is drawn or clicked. Each choice goes up
 * through one callback, which closes the sheet and then passes the decision on with its line.
 */
import { useState } from 'react'
import { shortDay } from '../../../model/dates'
import {
  type BankDecision,
  type BankLine,
  categoriesFor,
  hasDepartment,
  isRefund,
  isSold,
  proposalText,
} from '../../../model/money/bank-review'
import { tellingWords } from '../../../model/money/bank-rule'
import { hasTyped } from '../../../model/money/has-typed'
import { isExport, usualVatOn } from '../../../model/money/vat'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { DialogFor } from '../../ui/dialog-for'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { OutsideText } from '../../ui/outside-text'
import { SearchField } from '../../ui/search-field'
import { useIsDesktop } from '../../ui/use-media'
import { useSetup } from '../kit/use-setup'
import { VatInside } from '../kit/vat-inside'
import { AlwaysTick } from './always-tick'
import { LineAmount } from './line-amount'
import { OtherWays } from './other-ways'

interface CategoryPickerProps {
  line: BankLine | undefined
  onClose(): void
  /** answers whether the line is sorted now */
  onDecide(line: BankLine, decision: BankDecision, always: boolean): Promise<boolean>
}

/** Everything a line can be: other suggestions, an account of the books, or another way. */
export const CategoryPicker = ({ line, onClose, onDecide }: CategoryPickerProps) => (
  <DialogFor value={line}>
    {(shown, open) => (
      <PanelSheet
        open={open}
        onClose={onClose}
        title={translate('money.bank.pick')}
        desc={
          <span className="flex flex-wrap gap-x-2">
            <LineAmount amount={shown.amount_p} currency={shown.currency} signed strong />
            <span>{shortDay(shown.value_date)}</span>
            <OutsideText className="min-w-0 break-words">{shown.description}</OutsideText>
          </span>
        }
      >
        <Choices
          line={shown}
          onClose={onClose}
          onDecide={(decision, always = false) => {
            // The sheet closes at once and doesn't wait for the answer. The decision still goes
            // with the right line, because shown is held by this callback even after the caller
            // has cleared its own line.
            onClose()
            void onDecide(shown, decision, always)
          }}
        />
      </PanelSheet>
    )}
  </DialogFor>
)

interface ChoicesProps {
  line: BankLine
  onClose(): void
  /**
   * The tick may be left out, and the sheet then takes it as false.
   */
  onDecide(decision: BankDecision, always?: boolean): void
}

const ROW = 'flex min-h-11 w-full items-center px-4 py-2 text-left text-sm hover:bg-hover'
const LIST = 'divide-y divide-line overflow-clip rounded-lg border border-line bg-card'

function Choices({ line, onClose, onDecide }: ChoicesProps) {
  const isDesktop = useIsDesktop()
  const [search, setSearch] = useState('')
  const [always, setAlways] = useState(false)
  const { suggestion, amount_p, own, currency, value_date } = line
  // The sign alone gives the direction, and an amount of zero counts as 'out'.
  const dir = amount_p > 0 ? 'in' : 'out'
  const { data: setup } = useSetup()
  // The rate is that of the day the money moved, not of today. Until the setup has loaded, the
  // list of periods is empty.
  const usualVat = usualVatOn(setup?.usual_vat ?? [], value_date)
  // State stays undefined until somebody picks a rate, so the default is worked out again on each
  // render and follows the setup when it arrives. A picked 0 is kept, since only undefined falls
  // back. A line in an export currency starts at 0 whatever the usual rate.
  const [vat = isExport(currency) ? 0 : usualVat, setVat] = useState<number>()
  // The main proposal comes first, then its alternatives; a line without a suggestion gets an
  // empty list, which hides the section.
  const likely = suggestion ? [suggestion.proposal, ...suggestion.alternatives] : []
  const wanted = search.trim()
  const accounts = categoriesFor(dir, own).filter(({ code, label, label_bn }) =>
    hasTyped(wanted, code, label, label_bn),
  )
  const { data: ways } = useLoaded(() => rpc('acc.bank.options', line.id), [line.id], { live: false })
  const depts = ways?.depts ?? []
  const [dept_id, setDept] = useState('')
  // Undefined until the options have loaded, then the rate that came with them, unless somebody
  // has picked another. The refund's VAT field isn't drawn while it is undefined.
  const [refundVat = ways?.refund_vat_bp, setRefundVat] = useState<number>()
  // Builds the decision for one account, adding only the parts that apply to it, since spreading a
  // false value adds nothing. A sale of goods under 4020 on 15 December, with a usual rate of
  // 1500, gives account_id '4020' and vat_bp 1500. Before the setup has loaded a sale carries no
  // vat_bp at all, rather than a 0 that would read as a known rate.
  const decisionFor = (code: string): BankDecision => ({
    ...{ kind: 'category', account_id: code },
    ...(dept_id && hasDepartment(code, dir, own) && { dept_id }),
    ...(setup && isSold(code, dir, own) && { vat_bp: vat }),
    ...(isRefund(code, dir, own) && { vat_bp: refundVat }),
  })
  // Typing a search hides the suggestions and the other ways, leaving the accounts that match.
  // Suggestions pass on their own decision, untouched by the fields below, whereas an account's
  // label and its click both use decisionFor, so the button shows what it will send. The VAT and
  // department fields appear only if some listed account would use them. The ternary around the
  // first VAT field matters: with a plain && a usual rate of 0 would be drawn on the page as "0".
  return (
    <div className="grid grid-cols-1 gap-5 pt-5">
      <SearchField
        label={translate('money.bank.search')}
        value={search}
        onChange={setSearch}
        autoFocus={isDesktop}
      />
      {!wanted && likely.length > 0 && (
        <section>
          <h3 className="mb-2 font-semibold text-sm">{translate('money.bank.alternatives')}</h3>
          <ul className={LIST}>
            {likely.map(proposal => (
              <li key={proposalText(proposal)}>
                <button type="button" className={ROW} onClick={() => onDecide(proposal.decision, always)}>
                  {proposalText(proposal)}
                </button>
              </li>
            ))}
          </ul>
        </section>
      )}
      {!wanted && <OtherWays line={line} onClose={onClose} onDecide={onDecide} />}
      <section>
        <h3 className="mb-2 font-semibold text-sm">{translate('money.bank.categories')}</h3>
        {tellingWords(line.description).length > 0 && (
          <div className="mb-3">
            <AlwaysTick on={always} onChange={setAlways} />
          </div>
        )}
        {/* money that leaves is seldom paid back of a sale, which has the usual VAT in it */}
        {dir === 'in' && usualVat && accounts.some(({ code }) => isSold(code, dir, own)) ? (
          <div className="mb-3">
            <VatInside rate={vat} onChange={setVat} />
          </div>
        ) : null}
        {refundVat !== undefined &&
          (usualVat > 0 || refundVat > 0) &&
          accounts.some(({ code }) => isRefund(code, dir, own)) && (
            <div className="mb-3">
              <VatInside label="VAT inside a refund" rate={refundVat} onChange={setRefundVat} />
            </div>
          )}
        {depts.length > 0 && accounts.some(({ code }) => hasDepartment(code, dir, own)) && (
          <div className="mb-3">
            <Field label="Department of a cost" optional>
              <FormSelect
                value={dept_id}
                onChange={setDept}
                placeholder="No department"
                options={depts.map(({ id, name }) => [id, name])}
              />
            </Field>
          </div>
        )}
        {accounts.length ? (
          <ul className={LIST}>
            {accounts.map(({ code, label }) => (
              <li key={code}>
                <button
                  type="button"
                  title={code}
                  className={ROW}
                  onClick={() => onDecide(decisionFor(code), always)}
                >
                  {proposalText({ label, decision: decisionFor(code) })}
                </button>
              </li>
            ))}
          </ul>
        ) : (
          <p className="text-muted text-sm">No category by that name</p>
        )}
      </section>
    </div>
  )
}
