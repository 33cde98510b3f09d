/*
 * Lets somebody tell which column of a bank's export holds what, with the first rows of the file
 * shown below as a check. The layout belongs to the parent: each field sends up a whole new layout
 * and nothing is kept here. Columns are known by their title, so the header row is worked out
 * first, and both the choices and the preview labels follow from it. Changing the header row
 * therefore changes the titles on offer and the rows shown beneath them.
 */
import {
  AMOUNT_SIGNS,
  type AmountSign,
  DATE_FORMATS,
  type DateFormat,
  type StatementColumns,
  type StatementLayout,
} from '../../../model/money/bank-layout'
import type { ImportPreview } from '../../../model/money/bank-statement'
import { translate } from '../../core/strings'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { ScrollRegion } from '../../ui/scroll-region'
import { TitledCard } from '../../ui/titled-card'

/**
 * Narrows the preview to the kind that has rows, a header and a guess to work from.
 */
type TablePreview = Extract<ImportPreview, { kind: 'table' }>
type ColumnName = keyof StatementColumns

interface ColumnMappingProps {
  preview: TablePreview
  layout: StatementLayout
  onChange(layout: StatementLayout): void
}

const SHOWN = 10

/**
 * A column added to StatementColumns won't compile until it has a key here, and "as const" keeps
 * each key a literal type instead of a plain string.
 */
const COLUMN_KEYS = {
  date: 'money.bank.import.col.date',
  description: 'money.bank.import.col.description',
  ref: 'money.bank.import.col.ref',
  running: 'money.bank.import.col.running',
  money_out: 'money.bank.import.col.out',
  money_in: 'money.bank.import.col.in',
  signed: 'money.bank.import.col.signed',
  drcr: 'money.bank.import.col.drcr',
} as const satisfies Record<ColumnName, string>

const SIGN_KEYS = {
  debit_credit: 'money.bank.import.sign.dc',
  signed: 'money.bank.import.sign.signed',
  drcr_column: 'money.bank.import.sign.drcr',
} as const satisfies Record<AmountSign, string>

/** Somebody says once how a bank lays out its export. */
export function ColumnMapping({ preview, layout, onChange }: ColumnMappingProps) {
  const { columns, sign, dateFormat, headerRow, name } = layout
  const header = headerOf(preview, headerRow)
  // Columns without a title can't be offered, because the layout has nothing else to name them by.
  const titles = header.filter(title => title)
  const set = (part: Partial<StatementLayout>) => onChange({ ...layout, ...part })
  // The merge in set is only one level deep, so the other columns must be spread again here or
  // picking one would drop them.
  const setColumn = (part: StatementColumns) => set({ columns: { ...columns, ...part } })
  // An emptied choice is stored as undefined, so the column counts as not set. isOptional changes
  // only the placeholder. The description is left out because it holds a list of titles, not a
  // single one.
  const column = (key: Exclude<ColumnName, 'description'>, isOptional = false) => (
    <Field label={translate(COLUMN_KEYS[key])}>
      <FormSelect
        value={columns[key] ?? ''}
        options={titles}
        placeholder={isOptional ? translate('money.bank.import.none') : 'Choose…'}
        onChange={next => setColumn({ [key]: next || undefined })}
      />
    </Field>
  )
  // The description field shows the first title of its list, and a pick replaces the whole list
  // with that one. The sign decides which amount columns are asked for: separate out and in
  // columns, or a single amount with, for drcr_column, a second column beside it. In the header
  // row field anything but digits is dropped and five are kept, so "row 7" becomes 7; clearing it
  // gives 0, which brings back the guessed row.
  return (
    <div data-tour="import-columns">
      <TitledCard title={translate('money.bank.import.columns')}>
        <p className="-mt-2 mb-4 text-muted text-sm">{translate('money.bank.import.columns.desc')}</p>
        <div className="grid gap-4 sm:grid-cols-2">
          {column('date')}
          <Field label={translate(COLUMN_KEYS.description)}>
            <FormSelect
              value={columns.description?.[0] ?? ''}
              options={titles}
              onChange={next => setColumn({ description: next ? [next] : undefined })}
            />
          </Field>
          {column('ref', true)}
          {column('running', true)}
          <Field label={translate('money.bank.import.sign')}>
            <FormSelect
              value={sign}
              options={AMOUNT_SIGNS.map(one => [one, translate(SIGN_KEYS[one])])}
              onChange={next => next && set({ sign: next as AmountSign })}
            />
          </Field>
          {sign === 'debit_credit' ? (
            <>
              {column('money_out')}
              {column('money_in')}
            </>
          ) : (
            column('signed')
          )}
          {sign === 'drcr_column' && column('drcr')}
          <Field label={translate('money.bank.import.dateFormat')}>
            <FormSelect
              value={dateFormat}
              options={DATE_FORMATS.map(format => [format, format === 'excel' ? 'Excel dates' : format])}
              onChange={next => next && set({ dateFormat: next as DateFormat })}
            />
          </Field>
          <Field label={translate('money.bank.import.headerRow')}>
            <FormInput
              inputMode="numeric"
              value={String(headerRow || preview.guess.headerRow || '')}
              onChange={typed => set({ headerRow: Number(typed.replaceAll(/\D/g, '').slice(0, 5)) })}
            />
          </Field>
          <Field label={translate('money.bank.import.saveAs')}>
            <FormInput value={name} maxLength={80} onChange={next => set({ name: next })} />
          </Field>
        </div>
        <FirstRows preview={preview} layout={layout} header={header} />
      </TitledCard>
    </div>
  )
}

/**
 * A header row of 0 means nobody has set one, so the guess is used.
 */
const rowOf = ({ guess }: TablePreview, headerRow: number) => headerRow || guess.headerRow

/**
 * Row numbers start at 1, so header row 3 is read from rows[2]. For the guessed row the titles
 * come ready in the preview; for another row they are tidied here, with runs of spaces and line
 * breaks made into one space. A row past the end of the file gives no titles instead of an error.
 */
function headerOf(preview: TablePreview, headerRow: number) {
  const row = rowOf(preview, headerRow)
  return row === preview.guess.headerRow
    ? preview.header
    : (preview.rows[row - 1] ?? []).map(title => title.replaceAll(/\s+/g, ' ').trim())
}

/**
 * The table is as wide as the longest of the header and the rows shown: a header of 4 titles over
 * a row of 6 cells gives 6 columns, the last two untitled.
 */
function FirstRows({ preview, layout, header }: Omit<ColumnMappingProps, 'onChange'> & { header: string[] }) {
  const labels = usedColumns(layout)
  // The header's number counts from 1 and slice from 0, so the same number points at the row just
  // after it: header row 3 shows rows 4 to 13.
  const from = rowOf(preview, layout.headerRow)
  const rows = preview.rows.slice(from, from + SHOWN)
  // without titles the rows still show what the file holds
  const columns = Array.from(
    { length: Math.max(header.length, ...rows.map(row => row.length)) },
    (_, at) => header[at] ?? '',
  )
  // Labels are looked up by title, so two columns with the same title both get the label. Columns
  // that the layout doesn't use are muted.
  return (
    <section className="mt-6">
      <h3 className="mb-2 font-medium text-compact">{translate('money.bank.import.preview')}</h3>
      <ScrollRegion
        aria-label={translate('money.bank.import.preview')}
        className="rounded-md border border-line"
      >
        <table data-vexo-money="" className="w-full text-left text-xs">
          <thead className="bg-surface">
            <tr>
              {columns.map((title, place) => (
                <th key={place} scope="col" className="whitespace-nowrap px-3 py-2 align-bottom font-medium">
                  {labels.get(title) && <span className="block text-violet-ink">{labels.get(title)}</span>}
                  <OutsideText>{title}</OutsideText>
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {rows.map((row, line) => (
              <tr key={line} className="border-line border-t">
                {columns.map((title, place) => (
                  <td
                    key={place}
                    className={mergeClasses(
                      'max-w-60 truncate px-3 py-1.5',
                      !labels.has(title) && 'text-muted',
                    )}
                  >
                    <OutsideText>{row[place]}</OutsideText>
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </ScrollRegion>
    </section>
  )
}

/** What each title of the layout stands for, without the remark in brackets. */
function usedColumns({ columns, sign }: StatementLayout) {
  // Only the columns that belong to the current sign are labelled; one picked earlier under
  // another sign may still be in the layout but isn't marked.
  const amounts: ColumnName[] =
    sign === 'debit_credit'
      ? ['money_out', 'money_in']
      : ['signed', ...(sign === 'drcr_column' ? (['drcr'] as const) : [])]
  const names: ColumnName[] = ['date', 'description', 'ref', 'running', ...amounts]
  // Wrapping and flattening lets one expression read a single title, the first of a list, or
  // nothing. Columns not set share the key undefined, which no title equals. If one title serves
  // two columns, the later name wins. The pattern cuts a remark at the end, so "Amount (signed)"
  // would become "Amount".
  return new Map(
    names.map(name => [[columns[name]].flat()[0], translate(COLUMN_KEYS[name]).replace(/ \(.*\)$/, '')]),
  )
}
