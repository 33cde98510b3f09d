/*
 * Lists the rows read from a PDF between the printed opening and closing balances, marks those
 * that a check complains about, and lets somebody correct, insert or take out a row. Each change
 * becomes a RowFix and goes through `act` to the server. The only state kept here is which row has
 * its form open; rows, checks and corrections come in with `pdf`, so a change is seen once the
 * caller passes a new one. Amounts are in hundredths, with money out below zero, and RowForm turns
 * them into text and back.
 */
import { Pencil, Plus, Trash2 } from 'lucide-react'
import { Fragment, useEffect, useRef, useState } from 'react'
import { shortDate } from '../../../model/dates'
import { readBankAmount } from '../../../model/money/bank-amount'
import type { PdfReading, RowFix, StatementRow } from '../../../model/money/bank-statement'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import { mergeClasses } from '../../ui/merge-classes'
import { NoteBox } from '../../ui/note-box'
import { OutsideText } from '../../ui/outside-text'
import { TitledCard } from '../../ui/titled-card'
import { LineAmount } from './line-amount'
import type { MendStatement } from './mend-statement'

interface PdfRowsEditorProps {
  id: string
  pdf: PdfReading
  currency: string
  busy: boolean
  act: MendStatement
}

/** What was read from a PDF, row by row, to be put right where it was read wrongly. */
export function PdfRowsEditor({ id, pdf, currency, busy, act }: PdfRowsEditorProps) {
  const { checks, opening_p, closing_p, totals, rows, fixes, by_model } = pdf
  // One form is open at a time. `n` is the row it belongs to: with isNew the form stands above
  // that row and adds one before it, otherwise it stands below and corrects the row itself.
  const [editing, setEditing] = useState<{ n: number; isNew: boolean }>()
  // Corrections, insertions and removals all pass through here. If `act` answers false the form
  // stays open with what was typed, so it can be tried again. A removal that succeeds closes any
  // open form as well.
  const fix = async (change: RowFix) => {
    if (await act(() => rpc('acc.import.fixRow', id, change))) setEditing(undefined)
  }
  const remove = async (n: number) => {
    const isSure = await ask({
      title: `Take row ${n} out?`,
      body: "Only when the PDF doesn't have it (it was read twice).",
      confirm: 'Take it out',
      tone: 'danger',
    })
    if (isSure) await fix({ n, remove: true })
  }
  const amount = (value: number | null) => <LineAmount amount={value} currency={currency} />
  // Goes to the first check that names a row. Checks without a row are shown in boxes above the
  // table, and since both tests go by truthiness, row numbers have to start above 0.
  const table = useRowInSight(checks.find(({ row }) => row)?.row)
  return (
    <TitledCard title="What was read from the PDF" action={by_model && 'Read by Vexo (AI)'}>
      {checks
        .filter(({ row }) => !row)
        .map(({ text }) => (
          <NoteBox key={text} className="mb-3">
            {text}
          </NoteBox>
        ))}
      <div
        ref={table}
        data-vexo-money=""
        className="quiet-scroll max-h-[60vh] overflow-auto rounded-md border border-line text-sm"
      >
        <Printed label="Opening balance (printed)">{amount(opening_p)}</Printed>
        <ol>
          {rows.map(row => {
            // One row can have several faults. Their text serves as the React key, so it has to
            // differ within the row.
            const faults = checks.filter(check => check.row === row.n)
            const isEdited = editing?.n === row.n
            // Built once and placed either above or below the row. For a missing row the form gets
            // no `row` and starts empty, while `n` still tells the server which row it goes
            // before. RowForm reads its row only on mounting; the two places and the key on each
            // row make React mount a new one when somebody switches between rows or between
            // correcting and inserting.
            const form = isEdited && (
              <RowForm
                row={editing.isNew ? undefined : row}
                busy={busy}
                onSave={typed => fix({ n: row.n, ...(editing.isNew && { insert: true as const }), ...typed })}
                onCancel={() => setEditing(undefined)}
              />
            )
            return (
              <Fragment key={row.n}>
                {editing?.isNew && form}
                <li
                  data-row={row.n}
                  className={mergeClasses(
                    'border-line border-b px-3 py-2 [content-visibility:auto] [contain-intrinsic-size:auto_40px]',
                    faults.length > 0 && 'bg-warn-soft',
                  )}
                >
                  <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
                    <span className="w-6 text-compact text-muted">{row.n}</span>
                    <span className="w-24 text-compact">{shortDate(row.date)}</span>
                    <OutsideText className="min-w-0 grow basis-32 truncate">{row.description}</OutsideText>
                    <LineAmount amount={row.amount_p} currency={currency} signed />
                    <span className="text-muted">{amount(row.balance_p)}</span>
                    <span className="ml-auto flex">
                      <Button
                        variant="ghost"
                        size="icon"
                        aria-label={`Correct row ${row.n}`}
                        onClick={() => setEditing({ n: row.n, isNew: false })}
                      >
                        <Pencil />
                      </Button>
                      <Button
                        variant="ghost"
                        size="icon"
                        aria-label={`Type a missing row before row ${row.n}`}
                        onClick={() => setEditing({ n: row.n, isNew: true })}
                      >
                        <Plus />
                      </Button>
                      <Button
                        variant="ghost"
                        size="icon"
                        disabled={busy}
                        aria-label={`Take out row ${row.n} (read twice)`}
                        onClick={() => remove(row.n)}
                      >
                        <Trash2 />
                      </Button>
                    </span>
                  </div>
                  {faults.map(({ text }) => (
                    <p key={text} className="text-compact text-warn">
                      {text}
                    </p>
                  ))}
                </li>
                {!editing?.isNew && form}
              </Fragment>
            )
          })}
        </ol>
        <Printed label="Closing balance (printed)">{amount(closing_p)}</Printed>
        {totals && (
          <Printed label="Totals (printed): out · in">
            {amount(-totals.out_p)} · {amount(totals.in_p)}
          </Printed>
        )}
      </div>
      <p className="mt-3 text-compact text-muted">
        Correct a row exactly as the PDF prints it. The statement is checked again after each change and
        imported only when every balance agrees.
        {fixes.length > 0 &&
          ` ${plural(fixes.length, 'correction')} so far (${[...new Set(fixes)].join(', ')}).`}
      </p>
    </TitledCard>
  )
}

/** Brings the row to the middle of the table it scrolls in, and again whenever it is another one. */
function useRowInSight(row: number | undefined) {
  const table = useRef<HTMLDivElement>(null)
  // Runs on `row` alone, so a correction that leaves the same row at fault doesn't move the table
  // under the reader.
  useEffect(() => {
    const box = table.current
    const found = box?.querySelector(`[data-row="${row}"]`)
    // With no row at fault the selector looks for "undefined", finds nothing, and the table stays
    // where it is.
    if (!box || !found) return
    const [outer, inner] = [box.getBoundingClientRect(), found.getBoundingClientRect()]
    // Both rectangles are measured from the viewport, so the difference of their tops is how far
    // the row is from the top of the box; half the spare height is taken off to centre it. A box
    // at 100 that is 600 high and a row at 900 that is 40 high give 800 - 280, so it scrolls 520
    // further. Setting scrollTop moves this box only, where scrollIntoView could move the page
    // too.
    box.scrollTop += inner.top - outer.top - (outer.height - inner.height) / 2
  }, [row])
  return table
}

const Printed = ({ label, children }: { label: string; children: React.ReactNode }) => (
  <p className="flex justify-between gap-3 bg-surface px-3 py-2 text-compact">
    {label} <span>{children}</span>
  </p>
)

interface RowFormProps {
  /** nothing for a missing one */
  row: StatementRow | undefined
  busy: boolean
  /**
   * The amount comes back with its sign, and the balance as a plain number: a row can't be saved
   * without one.
   */
  onSave(typed: Pick<StatementRow, 'date' | 'amount_p' | 'description'> & { balance_p: number }): void
  onCancel(): void
}

/**
 * Only null and undefined give an empty field; 0 becomes "0.00" and 123450 becomes "1234.50".
 */
const typedAmount = (amount: number | null | undefined) => (amount == null ? '' : (amount / 100).toFixed(2))

/**
 * Edits a signed amount as a direction and a size, and joins them again on saving: -123450 opens
 * as "out" with "1234.50" and is saved as -123450. The fields are filled once from `row`, so later
 * changes to it don't overwrite what is being typed.
 */
function RowForm({ row, busy, onSave, onCancel }: RowFormProps) {
  const [date, setDate] = useState(row?.date ?? '')
  // A missing row starts as money out.
  const [dir, setDir] = useState<'in' | 'out'>((row?.amount_p ?? 0) > 0 ? 'in' : 'out')
  const [typed, setTyped] = useState(row ? typedAmount(Math.abs(row.amount_p)) : '')
  // Keeps its sign, unlike the amount, since no direction is picked for a balance and it may be
  // below zero.
  const [balance, setBalance] = useState(typedAmount(row?.balance_p))
  const [description, setDescription] = useState(row?.description ?? '')
  const amount_p = readBankAmount(typed)
  const balance_p = readBankAmount(balance)
  const save = () => {
    // An amount of 0 is refused but a balance of 0 is valid, hence the two different tests. The
    // button asks for the same, and also for a date and an amount that isn't negative, because a
    // minus typed there would turn the chosen direction round.
    if (!amount_p || balance_p === undefined) return
    onSave({ date, amount_p: dir === 'out' ? -amount_p : amount_p, balance_p, description })
  }
  return (
    <li className="grid gap-3 border-line border-b bg-surface px-3 py-4 sm:grid-cols-2">
      <Field label="Date">
        <DateInput value={date} onChange={setDate} />
      </Field>
      <div className="grid content-start gap-1.5">
        <span className="font-medium text-compact">Money</span>
        <ChoicePills
          label="Money"
          value={dir}
          onChange={setDir}
          items={[
            ['out', 'Out (debit)'],
            ['in', 'In (credit)'],
          ]}
        />
      </div>
      <Field label="Amount">
        <FormInput inputMode="decimal" value={typed} placeholder="1,234.50" onChange={setTyped} />
      </Field>
      <Field label="Balance after it">
        <FormInput value={balance} placeholder="1,234.50" onChange={setBalance} />
      </Field>
      <Field label="Description">
        <FormInput value={description} maxLength={500} onChange={setDescription} />
      </Field>
      <div className="flex items-end gap-2">
        <Button
          disabled={busy || !date || !amount_p || amount_p < 0 || balance_p === undefined}
          onClick={save}
        >
          {row ? 'Save row' : 'Add row'}
        </Button>
        <Button variant="ghost" onClick={onCancel}>
          Cancel
        </Button>
      </div>
    </li>
  )
}
