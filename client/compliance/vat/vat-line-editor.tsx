/*
 * Edits the lines of a purchase or sale, with amounts typed in taka and held in poisha. The list
 * belongs to the caller: each edit, addition or removal hands back a new array through `onChange`.
 * Only the text being typed in an amount box lives here, until the box is left.
 */
import { useId, useState } from 'react'
import { latinDigits } from '../../../model/bangla-digits'
import type { VatLine } from '../../../model/money/vat'
import { type Poisha, poisha } from '../../../model/poisha'
import { uuid } from '../../core/uuid'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'

/** A line that keeps its boxes when one above it goes. */
export type EditedLine = VatLine & { key: string }

/**
 * Makes a line with a fresh key. What is passed in comes last and so wins over the blanks.
 */
export const editedLine = (line: Partial<VatLine> = {}): EditedLine => ({
  ...{ key: uuid(), description: '', code: '', unit: '', qty: null },
  ...{ value_p: poisha(0), sd_p: poisha(0), vat_p: poisha(0) },
  ...line,
})

interface VatLineEditorProps {
  lines: EditedLine[]
  onChange(lines: EditedLine[]): void
  /** their quantity counts */
  goods: boolean
}

/** What was bought or sold, each thing with its amounts. */
export function VatLineEditor({ lines, onChange, goods }: VatLineEditorProps) {
  return (
    <div className="grid grid-cols-1 gap-3">
      {lines.map(line => {
        // Finds the line by key, not by position, and copies it with the change; the other lines
        // stay the same objects.
        const set = (part: Partial<VatLine>) =>
          onChange(lines.map(one => (one.key === line.key ? { ...one, ...part } : one)))
        // A blank quantity becomes null, anything else is kept as typed. The last remaining line
        // has no remove link, so it can't be taken away here.
        return (
          <div key={line.key} className="grid grid-cols-1 gap-3 rounded-lg border border-line p-4">
            <Field label="What was bought or sold">
              <FormInput
                value={line.description}
                maxLength={300}
                onChange={description => set({ description })}
              />
            </Field>
            <div className="grid grid-cols-2 gap-3 sm:grid-cols-3">
              <Field label="HS or service code">
                <FormInput value={line.code} maxLength={160} onChange={code => set({ code })} />
              </Field>
              <Field label={goods ? 'Quantity' : 'Quantity (optional)'}>
                <FormInput
                  value={line.qty ?? ''}
                  maxLength={160}
                  onChange={qty => set({ qty: qty.trim() ? qty : null })}
                />
              </Field>
              <Field label="Unit">
                <FormInput value={line.unit} maxLength={160} onChange={unit => set({ unit })} />
              </Field>
            </div>
            <div className="grid grid-cols-1 items-end gap-3 sm:grid-cols-3">
              <TakaBox
                label="Value (excl. VAT)"
                value={line.value_p}
                onChange={value_p => set({ value_p })}
              />
              <TakaBox label="Supplementary duty (SD)" value={line.sd_p} onChange={sd_p => set({ sd_p })} />
              <TakaBox label="VAT" value={line.vat_p} onChange={vat_p => set({ vat_p })} />
            </div>
            {lines.length > 1 && (
              <LinkButton quiet onClick={() => onChange(lines.filter(({ key }) => key !== line.key))}>
                Remove this line
              </LinkButton>
            )}
          </div>
        )
      })}
      <Button
        variant="outline"
        size="sm"
        className="justify-self-start"
        onClick={() => onChange([...lines, editedLine()])}
      >
        Add a line
      </Button>
    </div>
  )
}

interface TakaBoxProps {
  label: string
  value: Poisha
  onChange(amount: Poisha): void
}

/** Read once it is left; what comes off an earlier bill is less than nothing. */
function TakaBox({ label, value, onChange }: TakaBoxProps) {
  const id = useId()
  // Undefined means nobody is typing, and the box shows the stored value. An empty string is
  // different: the box was cleared.
  const [typed, setTyped] = useState<string>()
  const [problem, setProblem] = useState('')
  function read() {
    // Passing through the box without typing changes nothing.
    if (typed === undefined) return
    // Bangla digits and grouping commas are accepted: “১,২৫০.৫০” reads as 1250.5. A cleared box
    // reads as 0, and a minus sign is kept.
    const amount = Number(latinDigits(typed).replaceAll(',', ''))
    // The box goes back to the stored value even after bad input; the message still quotes what
    // was typed.
    setTyped(undefined)
    setProblem(Number.isFinite(amount) ? '' : `“${typed}” is no amount.`)
    // Rounding is needed because 19.99 * 100 comes out just under 1999.
    if (Number.isFinite(amount)) onChange(poisha(Math.round(amount * 100)))
  }
  return (
    <Field id={id} label={label} error={problem || undefined}>
      <FormInput
        inputMode="decimal"
        autoComplete="off"
        data-vexo-money=""
        className="num"
        value={typed ?? inTaka(value)}
        onChange={setTyped}
        onBlur={read}
      />
    </Field>
  )
}

/**
 * Groups in the Indian way, so 12500000 poisha shows as 1,25,000.00. `read` strips these commas
 * again when someone edits the shown text.
 */
const TWO_DECIMALS = new Intl.NumberFormat('en-IN', { minimumFractionDigits: 2 })

const inTaka = (amount: Poisha) => TWO_DECIMALS.format(amount / 100)
