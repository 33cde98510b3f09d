/*
 * Splits one bank line over the open items somebody ticks. useParts holds a PaidPart for each
 * ticked item and works out what is left of the line; a newly ticked item gets its part from that
 * remainder through spreadPayment, and PartFields lets somebody type over it. A remainder other
 * than zero must be given an account before the button works. Then the parts and that account
 * leave together as one `match` decision.
 */
import { useId, useState } from 'react'
import type { BankDecision, BankLine } from '../../../model/money/bank-review'
import { accountLabel } from '../../../model/money/chart'
import {
  movedFor,
  type PaidPart,
  type PayableItem,
  restAccounts,
  spreadPayment,
} from '../../../model/money/open-items'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { TickList } from '../../ui/pickers/tick-list'
import { AmountInput } from '../kit/amount-input'
import { LineAmount } from './line-amount'

interface PayItemsFormProps {
  line: BankLine
  items: PayableItem[]
  onDecide(decision: BankDecision): void
}

/** One line pays as much of what is open as it reaches; each part can be put right by hand, and the rest said. */
export function PayItemsForm({ line, items, onDecide }: PayItemsFormProps) {
  // The parts are worked out on the size without its sign; the sign is used only for the
  // direction, further down.
  const { picked, parts, left, keeps, setKeeps, toggle, setPart } = useParts(items, Math.abs(line.amount_p))
  const [chosen, setRest] = useState('')
  const id = useId()
  // The first ticked item with a contact sets it for the whole payment. Items of another contact
  // then get a reason why not, while items without a contact stay free to tick.
  const party = picked.find(({ party_id }) => party_id)?.party_id
  // An item can stay ticked with its amount cleared to zero; it is then left out of the decision.
  const paid = picked.filter(({ key }) => parts[key]?.amount_p)
  // No part may be above what is open of its item: 60000 typed against 50000 open disables the
  // button.
  const fits = paid.every(({ key, remaining_p }) => (parts[key] as PaidPart).amount_p <= remaining_p)
  // Nothing is offered when the line comes out even or no item is paid. `left` can go either way:
  // on a line of 100000, parts that move 98000 leave 2000 as the rest, and parts that move 103000
  // leave -3000 as missing.
  const rests = left && paid.length ? restAccounts(line.amount_p > 0 ? 'in' : 'out', left, party) : []
  // The list changes with the remainder and the contact, so an account picked earlier that is no
  // longer offered counts as not picked.
  const rest = rests.includes(chosen) ? chosen : ''
  return (
    <div className="grid grid-cols-1 gap-4">
      <TickList
        items={items}
        keyOf={({ key }) => key}
        textOf={({ label }) => label}
        isPicked={({ key }) => key in parts}
        whyNot={({ party_id }) =>
          party && party_id && party_id !== party ? 'One payment settles what one contact owes' : undefined
        }
        onToggle={toggle}
        searchLabel="Find an invoice or a payment"
        nobody={() => 'Nothing open by that name'}
        className="max-h-64"
      >
        {({ label, remaining_p }) => (
          <>
            <span className="min-w-0 grow truncate first-letter:uppercase">{label}</span>
            <LineAmount amount={remaining_p} />
          </>
        )}
      </TickList>
      {picked.some(({ kept }) => kept) && (
        <label htmlFor={id} className="flex items-center gap-2.5 text-sm">
          <Checkbox id={id} checked={keeps} onCheckedChange={next => setKeeps(next === true)} />
          VAT or tax was kept of it for the government
        </label>
      )}
      {picked.map(item => (
        <PartFields
          key={item.key}
          item={item}
          isIn={line.amount_p > 0}
          keeps={keeps}
          part={parts[item.key] as PaidPart}
          onChange={part => setPart(item.key, part)}
        />
      ))}
      <p className="text-sm">
        Left to match: <LineAmount amount={left} strong />
      </p>
      {rests.length > 0 && (
        <Field
          label={left > 0 ? 'The rest is' : 'What is missing is'}
          hint={rest === '2210' && 'For later invoices. To pay others that are open, tick them above.'}
        >
          <FormSelect
            value={rest}
            placeholder="Pick what it is"
            onChange={setRest}
            options={rests.map(code => [code, accountLabel(code)])}
          />
        </Field>
      )}
      <Button
        className="justify-self-start"
        disabled={!paid.length || (left !== 0 && !rest) || !fits}
        onClick={() =>
          onDecide({
            kind: 'match',
            keys: paid.map(({ key }) => key),
            parts: Object.fromEntries(paid.map(({ key }) => [key, parts[key] as PaidPart])),
            ...(rest && { rest }),
          })
        }
      >
        Sort it this way
      </Button>
    </div>
  )
}

/** What is ticked takes what the others left; what somebody typed stays. */
function useParts(items: PayableItem[], size: number) {
  // A key being present is what makes an item ticked, even if its part is zero.
  const [parts, setParts] = useState<Record<string, PaidPart>>({})
  const [keeps, setKeeps] = useState(false)
  // A key whose item isn't found gives an empty array, which flatMap drops.
  const picked = Object.keys(parts).flatMap(key => items.find(item => item.key === key) ?? [])
  const left = size - totalOf(Object.values(parts), movedFor)
  return {
    ...{ picked, parts, left, keeps },
    // Spreads the whole line anew over all ticked items, which replaces amounts typed by hand.
    // `next` is passed on because `keeps` still has its old value in this render. The call inside
    // reaches the state setter, not this method.
    setKeeps(next: boolean) {
      setKeeps(next)
      setParts(spreadPayment(size, picked, { keeps: next }))
    },
    // Unticking drops the part, and its amount returns to `left` without moving to the other
    // items. Ticking spreads `left` alone: with 30000 left, the new item draws on 30000 and the
    // parts before it stay as they are.
    toggle(item: PayableItem) {
      const { [item.key]: was, ...others } = parts
      setParts(was ? others : { ...parts, ...spreadPayment(left, [item], { keeps }) })
    },
    setPart: (key: string, part: PaidPart) => setParts({ ...parts, [key]: part }),
  }
}

interface PartFieldsProps {
  item: PayableItem
  isIn: boolean
  part: PaidPart
  keeps: boolean
  onChange(part: PaidPart): void
}

function PartFields({ item: { label, remaining_p, kept }, isIn, part, keeps, onChange }: PartFieldsProps) {
  // Above zero it is shown as staying open; below zero the field shows an error, and `fits` holds
  // the button back.
  const rest = remaining_p - part.amount_p
  // Zero is shown as an empty field, and an emptied field is stored as zero, so the sums above it
  // always have a number to work with.
  const amountOf = (key: keyof PaidPart) => ({
    value: part[key] || undefined,
    onChange: (amount: Poisha | undefined) => onChange({ ...part, [key]: amount ?? poisha(0) }),
  })
  return (
    <fieldset className="grid gap-3 rounded-lg border border-line p-3">
      <legend className="px-1 font-medium text-sm first-letter:uppercase">{label}</legend>
      <Field
        label="Pays of it"
        hint={
          rest > 0 && (
            <>
              <LineAmount amount={rest} /> stays open
              {isIn && '. If bank charges or the rate took it, type all of it.'}
            </>
          )
        }
        {...(rest < 0 && { error: 'This is more than what is open.' })}
      >
        <AmountInput {...amountOf('amount_p')} />
      </Field>
      {kept && keeps && (
        <div className="grid grid-cols-2 gap-3">
          <Field label="VAT kept">
            <AmountInput {...amountOf('vds_p')} />
          </Field>
          <Field label="Tax kept">
            <AmountInput {...amountOf('tds_p')} />
          </Field>
        </div>
      )}
    </fieldset>
  )
}
