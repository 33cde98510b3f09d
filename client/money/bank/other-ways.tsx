/*
 * Shows the ways to sort a bank line, each in a fold with its own small form. OtherWays loads the
 * options for the line by its id, then chooses the folds to show from the line's sign, its
 * currency and `own`. Each form keeps its own state until its button is pressed and then hands one
 * BankDecision to onDecide, where `kind` says which way was taken. The last button works
 * differently: it decides nothing, but closes this view and opens the full money entry form,
 * filled in from the line.
 */
import { ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { BankDecision, BankLine, NewFounderMoney, SortWays } from '../../../model/money/bank-review'
import { FOUNDER_KINDS, type FounderKind } from '../../../model/money/founder'
import { DEPOSITS, type Deposit } from '../../../model/money/intents'
import { isCashBox } from '../../../model/money/place'
import { type Poisha, poisha } from '../../../model/poisha'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { Fold } from '../../ui/form/fold'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { NotLoaded } from '../../ui/not-loaded'
import { OutsideText } from '../../ui/outside-text'
import { openMoneyEntry } from '../entry/open-money-entry'
import { AmountInput } from '../kit/amount-input'
import { NewCashBox } from './new-cash-box'
import { PayItemsForm } from './pay-items-form'

interface WaysProps {
  line: BankLine
  /**
   * Called only on the way to the full entry form; the other ways end in onDecide and don't call
   * it.
   */
  onClose(): void
  onDecide(decision: BankDecision): void
}

/** What no category says: money moved, lent, owed or paid to the government, or an entry that is there. */
export function OtherWays({ line, onClose, onDecide }: WaysProps) {
  const {
    data: ways,
    error,
    reload,
  } = useLoaded(() => rpc('acc.bank.options', line.id), [line.id], { live: false })
  const { amount_p, own, currency } = line
  // The sign carries the direction: 50000 is money in, -50000 is money out. Most of the conditions
  // below rest on this, and the forms get the line with its sign still on.
  const isIn = amount_p > 0
  const inForm = { line, onDecide }
  // Covers both waiting and failing, as NotLoaded gets the error and a way to try again. Below
  // this point the lists in `ways` are there to be read, though each may be empty, and an empty
  // one hides its fold.
  if (!ways)
    return (
      <NotLoaded
        error={error}
        retry={reload}
        rows={4}
        compact
        label="Looking for the ways this line can go"
      />
    )
  // Splitting the places lets the folds offer the right other side. A line with `own` set is
  // offered the company places only. Any other line gets the company places in one fold and the
  // personal ones in a second. The company list also tells whether a cash box exists already,
  // which decides if the offer to add one appears.
  const company = ways.places.filter(({ kind }) => kind !== 'personal')
  const directors = ways.places.filter(({ kind }) => kind === 'personal')
  return (
    <section>
      <h3 className="mb-2 font-semibold text-sm">Other ways</h3>
      <div className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        {ways.links.length > 0 && (
          <Way
            title="It's an entry already in the books"
            hint="Typed before the import, or the other side of a move"
          >
            <ul className="grid grid-cols-1 gap-1">
              {ways.links.map(({ id, others, entry_date, no, memo }) => (
                <li key={id}>
                  <button
                    type="button"
                    onClick={() => onDecide({ kind: 'link', journal_id: id, others })}
                    className="w-full rounded-md border border-line px-3 py-2 text-left text-sm hover:bg-hover"
                  >
                    {shortDate(entry_date)}
                    <span className="block text-compact text-muted">
                      {no} · <OutsideText>{memo}</OutsideText>
                    </span>
                  </button>
                </li>
              ))}
            </ul>
          </Way>
        )}
        {!own && company.length > 0 && (
          <Way title={translate('money.bank.transfer')} hint={translate('money.bank.transfer.hint')}>
            <PlaceForm {...inForm} places={company} />
          </Way>
        )}
        {(own ? company : directors).length > 0 && (
          <Way
            title={own ? 'To or from a company account' : "Sent to or from a director's account"}
            hint="If the other account's line is already sorted, this one links to it"
          >
            <PlaceForm {...inForm} places={own ? company : directors} />
          </Way>
        )}
        {!isIn && !own && currency === 'BDT' && !company.some(({ kind }) => isCashBox(kind)) && (
          <Way title="Cash taken out" hint="There is no cash box in the books yet">
            <NewCashBox onDecide={onDecide} />
          </Way>
        )}
        {isIn && !own && currency === 'BDT' && (
          <Way
            title="Founder money"
            hint="A loan or money for shares, from an owner, a director or their family"
          >
            <FounderForm {...inForm} ways={ways} />
          </Way>
        )}
        {!own && currency === 'BDT' && ways.items.length > 0 && (
          <Way
            title="Pays open items"
            hint="All of them or a part, with bank charges, interest or anything paid ahead"
          >
            <PayItemsForm {...inForm} items={ways.items} />
          </Way>
        )}
        {!isIn && (
          <Way
            title="Paid tax or VAT to the government"
            {...(own && { hint: 'The director paid it from this account: the company owes them' })}
          >
            <TaxForm {...inForm} known={ways.salary_challan} />
          </Way>
        )}
        {(currency === 'BDT' || !isIn) && (
          <button
            type="button"
            className="flex w-full items-center gap-3 px-4 py-3 text-left text-sm hover:bg-hover"
            onClick={() => {
              onClose()
              // The entry form takes a direction and a size without a sign, so a line of -125000
              // opens it with mode 'out' and 125000. The place and the value date come from the
              // line too.
              openMoneyEntry({
                ...{ mode: isIn ? 'in' : 'out', place_id: line.place_id, date: line.value_date },
                amount_p: poisha(Math.abs(amount_p)),
              })
            }}
          >
            <span className="grow">
              Something with more to it
              <span className="block text-compact text-muted">
                Several costs, tax kept, a customer's debt, a loan, an advance: record all of it, and this
                line offers to link to it
              </span>
            </span>
          </button>
        )}
      </div>
    </section>
  )
}

/**
 * One fold of the list, with its title and hint as the head. The chevron turns through
 * `group-aria-expanded`, so it depends on Fold making its button the `group` that carries
 * aria-expanded.
 */
const Way = ({ title, hint, children }: { title: string; hint?: string; children: ReactNode }) => (
  <Fold
    buttonClassName="w-full gap-3 px-4 py-3 text-sm hover:bg-hover"
    contentClassName="px-5 pb-4"
    head={
      <>
        <span className="grow">
          {title}
          {hint && <span className="block text-compact text-muted">{hint}</span>}
        </span>
        <ChevronRight
          aria-hidden="true"
          className="size-4 shrink-0 text-faint transition-transform group-aria-expanded:rotate-90"
        />
      </>
    }
  >
    {children}
  </Fold>
)

/**
 * What `inForm` spreads into the forms; onClose is left out because a form only decides.
 */
type FormProps = Pick<WaysProps, 'line' | 'onDecide'>

/**
 * The forms share this button, and each works out for itself when its answer is complete enough to
 * enable it.
 */
const SortButton = ({ disabled, onClick }: { disabled?: boolean; onClick(): void }) => (
  <Button className="justify-self-start" disabled={disabled} onClick={onClick}>
    Sort it this way
  </Button>
)

/**
 * Names the other account of a transfer. If that account is in another currency than the line, the
 * amount on its side can't be taken from the line, so it has to be typed and goes along as
 * cur_amount_p. A USD line moved to a BDT account needs it; BDT to BDT doesn't show the field.
 */
function PlaceForm({ line, onDecide, places }: FormProps & Pick<SortWays, 'places'>) {
  // Starts on the first place. With no places it is an empty string, `place` finds nothing and the
  // button stays disabled.
  const [chosen, setChosen] = useState(places[0]?.id ?? '')
  const [arrived, setArrived] = useState<Poisha>()
  const place = places.find(({ id }) => id === chosen)
  // Checked again when the decision is made, because `arrived` stays in state after somebody
  // switches back to an account in the line's own currency, and must not be sent then.
  const crosses = place && place.currency !== line.currency
  return (
    <div className="grid grid-cols-1 gap-4">
      <Field label="Which account">
        <FormSelect
          value={chosen}
          onChange={setChosen}
          options={places.map(({ id, name, kind, holder_name }) => [
            id,
            kind === 'personal' ? `${name} (${holder_name || 'personal'})` : name,
          ])}
        />
      </Field>
      {crosses && (
        <Field label={`Amount there (${place.currency})`}>
          <AmountInput value={arrived} placeholder="0.00" onChange={setArrived} />
        </Field>
      )}
      <SortButton
        disabled={!place || Boolean(crosses && !arrived)}
        onClick={() =>
          onDecide({
            kind: 'transfer',
            place_id: chosen,
            ...(crosses && arrived && { cur_amount_p: arrived }),
          })
        }
      />
    </div>
  )
}

/**
 * Stands among the instrument ids in the same select, so it must differ from all of them.
 */
const NEW = 'new'

/**
 * Adds the money to an instrument that exists or describes a new one; the decision carries either
 * instrument_id or `new`, not both. A new one needs a person from the list or, failing that, a
 * name of at least 2 characters once trimmed: "A " isn't enough. With no instruments yet, the form
 * starts on the new one.
 */
function FounderForm({ onDecide, ways: { instruments, people } }: FormProps & { ways: SortWays }) {
  const [chosen, setChosen] = useState(instruments[0]?.id ?? NEW)
  // Lives beside `chosen`, so what was filled in for new money is still there after a look at an
  // existing instrument.
  const [fresh, setFresh] = useState<NewFounderMoney>({ kind: 'director_loan', person_id: '', name: '' })
  const set = (part: Partial<NewFounderMoney>) => setFresh({ ...fresh, ...part })
  const isNew = chosen === NEW
  return (
    <div className="grid grid-cols-1 gap-4">
      <Field label="Adds to">
        <FormSelect
          value={chosen}
          onChange={next => setChosen(next || NEW)}
          options={[
            ...instruments.map(
              ({ id, name, kind }) => [id, `${name} · ${FOUNDER_KINDS[kind].label}`] as const,
            ),
            [NEW, 'New founder money'],
          ]}
        />
      </Field>
      {isNew && (
        <>
          <Field label="What is it?">
            <FormSelect
              value={fresh.kind}
              onChange={kind => kind && set({ kind: kind as FounderKind })}
              options={Object.entries(FOUNDER_KINDS).map(([kind, { choice }]) => [kind, choice])}
            />
          </Field>
          <Field label="From whom">
            <FormSelect
              value={fresh.person_id}
              placeholder="Someone not on the list"
              onChange={person_id => set({ person_id })}
              options={people.map(({ id, name }) => [id, name])}
            />
          </Field>
          {!fresh.person_id && (
            <Field label="Or their name">
              <FormInput
                value={fresh.name}
                maxLength={160}
                placeholder="Rahima Khatun"
                onChange={name => set({ name })}
              />
            </Field>
          )}
        </>
      )}
      <SortButton
        disabled={isNew && !fresh.person_id && fresh.name.trim().length < 2}
        onClick={() => onDecide({ kind: 'founder', ...(isNew ? { new: fresh } : { instrument_id: chosen }) })}
      />
    </div>
  )
}

/** `known` is the challan that was typed with the salaries. */
function TaxForm({ known, onDecide }: FormProps & { known: string }) {
  const [what, setWhat] = useState<Deposit>('salary_tds')
  // Undefined means that nobody has typed yet, which is not the same as an emptied field.
  const [typed, setChallan] = useState<string>()
  // Until somebody types, the number follows the chosen tax: `known` for salary_tds, nothing for
  // the others. `??` lets an emptied field stay empty, where `||` would bring `known` back as soon
  // as the last character is deleted. Once typed, the text stays through a change of tax.
  const challan = typed ?? (what === 'salary_tds' ? known : '')
  return (
    <div className="grid grid-cols-1 gap-4">
      <Field label="Which tax">
        <FormSelect
          value={what}
          onChange={next => next && setWhat(next as Deposit)}
          options={Object.entries(DEPOSITS).map(([key, { label }]) => [key, label])}
        />
      </Field>
      <Field label="Treasury challan number">
        <FormInput value={challan} maxLength={60} placeholder="Number and date" onChange={setChallan} />
      </Field>
      <SortButton
        disabled={!challan.trim()}
        onClick={() => onDecide({ kind: 'tax', what, challan: challan.trim() })}
      />
    </div>
  )
}
