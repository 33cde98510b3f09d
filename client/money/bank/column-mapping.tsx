import {
  AMOUNT_SIGNS,
  type AmountSign,
  DATE_FORMATS,
  type DateFormat,
  type StatementColumns,
  type StatementLayout,
} from '../../../model/money/bank-layout'
import type { ImportPreview } from '../../../model/money/bank-statement'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { ScrollRegion } from '../../ui/scroll-region'
import { TitledCard } from '../../ui/titled-card'

type TablePreview = Extract<ImportPreview, { kind: 'table' }>
type ColumnName = Exclude<keyof StatementColumns, 'description'>

interface ColumnMappingProps {
  preview: TablePreview
  layout: StatementLayout
  onChange(layout: StatementLayout): void
}

const SHOWN = 10

/** Somebody says once how a bank lays out its export. */
export function ColumnMapping({ preview, layout, onChange }: ColumnMappingProps) {
  const { columns, sign, dateFormat, headerRow, name } = layout
  const header = headerOf(preview, headerRow)
  const titles = header.filter(title => title)
  const set = (part: Partial<StatementLayout>) => onChange({ ...layout, ...part })
  const setColumn = (part: StatementColumns) => set({ columns: { ...columns, ...part } })
  const column = (key: ColumnName, label: string, isOptional = false) => (
    <Field label={label}>
      <FormSelect
        value={columns[key] ?? ''}
        options={titles}
        placeholder={isOptional ? '— none —' : 'Choose…'}
        onChange={next => setColumn({ [key]: next || undefined })}
      />
    </Field>
  )
  return (
    <div data-tour="import-columns">
      <TitledCard title="Tell us the columns">
        <p className="-mt-2 mb-4 text-muted text-sm">
          Once, for this bank's layout. We keep it for next time.
        </p>
        <div className="grid gap-4 sm:grid-cols-2">
          {column('date', 'Date')}
          <Field label="Description">
            <FormSelect
              value={columns.description?.[0] ?? ''}
              options={titles}
              onChange={next => setColumn({ description: next ? [next] : undefined })}
            />
          </Field>
          {column('ref', 'Reference (optional)', true)}
          {column('running', 'Balance (optional)', true)}
          <Field label="How amounts are shown">
            <FormSelect
              value={sign}
              options={Object.entries(AMOUNT_SIGNS)}
              onChange={next => next && set({ sign: next as AmountSign })}
            />
          </Field>
          {sign === 'debit_credit' ? (
            <>
              {column('money_out', 'Money out (debit)')}
              {column('money_in', 'Money in (credit)')}
            </>
          ) : (
            column('signed', 'Amount')
          )}
          {sign === 'drcr_column' && column('drcr', 'Dr/Cr column')}
          <Field label="Date format">
            <FormSelect
              value={dateFormat}
              options={DATE_FORMATS.map(format => [format, format === 'excel' ? 'Excel dates' : format])}
              onChange={next => next && set({ dateFormat: next as DateFormat })}
            />
          </Field>
          <Field label="Header row">
            <FormInput
              inputMode="numeric"
              value={String(headerRow || preview.guess.headerRow || '')}
              onChange={typed => set({ headerRow: Number(typed.replaceAll(/\D/g, '').slice(0, 5)) })}
            />
          </Field>
          <Field label="Save this layout as">
            <FormInput value={name} maxLength={80} onChange={next => set({ name: next })} />
          </Field>
        </div>
        <FirstRows preview={preview} layout={layout} header={header} />
      </TitledCard>
    </div>
  )
}

const rowOf = ({ guess }: TablePreview, headerRow: number) => headerRow || guess.headerRow

function headerOf(preview: TablePreview, headerRow: number) {
  const row = rowOf(preview, headerRow)
  return row === preview.guess.headerRow
    ? preview.header
    : (preview.rows[row - 1] ?? []).map(title => title.replaceAll(/\s+/g, ' ').trim())
}

function FirstRows({ preview, layout, header }: Omit<ColumnMappingProps, 'onChange'> & { header: string[] }) {
  const labels = usedColumns(layout)
  const from = rowOf(preview, layout.headerRow)
  const rows = preview.rows.slice(from, from + SHOWN)
  // without titles the rows still show what the file holds
  const columns = Array.from(
    { length: Math.max(header.length, ...rows.map(row => row.length)) },
    (_, at) => header[at] ?? '',
  )
  return (
    <section className="mt-6">
      <h3 className="mb-2 font-medium text-compact">First rows of the file</h3>
      <ScrollRegion aria-label="First rows of the file" className="rounded-md border border-line">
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

/** What each title of the layout stands for. */
function usedColumns({ columns, sign }: StatementLayout) {
  const { date, description, ref, running, money_out, money_in, signed, drcr } = columns
  const amounts: [string | undefined, string][] =
    sign === 'debit_credit'
      ? [
          [money_out, 'Money out'],
          [money_in, 'Money in'],
        ]
      : [[signed, 'Amount'], ...(sign === 'drcr_column' ? [[drcr, 'Dr/Cr'] as [typeof drcr, string]] : [])]
  return new Map([
    [date, 'Date'],
    [description?.[0], 'Description'],
    [ref, 'Reference'],
    [running, 'Balance'],
    ...amounts,
  ])
}
