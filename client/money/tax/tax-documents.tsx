/*
 * Lays out the documents of a tax summary as one foldable card per group, with the count and the
 * VAT amount in the card's title. TaxDocumentGroups drops the groups without documents and hands
 * the others to Documents, which picks a table or a phone list for the rows. Both layouts take the
 * same props and pass a row's journal_id up through onEntry, so opening the entry is left to the
 * caller. Counts and amounts arrive ready made; nothing is added up here.
 */
import { shortDate } from '../../../model/dates'
import type { TaxDocRow, TaxDocuments, TaxGroup, TaxSummary } from '../../../model/money/tax'
import { plural } from '../../../model/words'
import { translate } from '../../core/strings'
import { Disclosure } from '../../ui/form/disclosure'
import { LinkButton } from '../../ui/form/link-button'
import { useIsPhone } from '../../ui/use-media'
import { MoneyAmount } from '../kit/money-amount'

/**
 * The order of these keys is the order of the cards on the page, because TaxDocumentGroups walks
 * the keys of this object. The satisfies clause fails the type check when a TaxGroup has no entry
 * here, so a new group can't silently stay off the page.
 */
const GROUP_KEYS = {
  sales: 'tax.sales',
  purchases: 'tax.purchases',
  reverse_charge: 'tax.rc',
  vds_from_suppliers: 'tax.vdsSup',
  credit_notes: 'tax.cn',
  certificates_66: 'tax.c66',
  to_check: 'tax.check',
} as const satisfies Record<TaxGroup, string>

interface TaxDocumentGroupsProps {
  documents: TaxSummary['documents']
  onEntry(id: string): void
}

/** The documents behind the return's figures, folded until somebody looks. */
export function TaxDocumentGroups({ documents, onEntry }: TaxDocumentGroupsProps) {
  // Object.keys is typed as plain strings, hence the cast. The test is on count: with 3 sales, 1
  // document to check and 0 in the other groups, two cards remain, and with 0 everywhere the empty
  // text below takes their place.
  const groups = (Object.keys(GROUP_KEYS) as TaxGroup[]).filter(group => documents[group].count)
  if (!groups.length) return <p className="text-muted text-sm">{translate('tax.empty')}</p>
  return (
    <div className="grid grid-cols-1 gap-2">
      {groups.map(group => (
        <Disclosure
          key={group}
          card
          title={
            <span className="flex min-w-0 grow flex-wrap items-baseline gap-x-3">
              <span className="min-w-0 grow">{translate(GROUP_KEYS[group])}</span>
              <span className="font-normal text-compact text-muted">
                {plural(documents[group].count, 'document')}
              </span>
              <MoneyAmount p={documents[group].vat_p} decimals={2} strong />
            </span>
          }
        >
          <Documents documents={documents[group]} onEntry={onEntry} />
        </Disclosure>
      ))}
    </div>
  )
}

interface DocumentsProps {
  documents: TaxDocuments
  onEntry(id: string): void
}

/**
 * count is the size of the whole group, while rows may hold only its beginning. With 240 documents
 * and 100 rows the note reads "The first 100 of 240"; when both numbers are equal there is no
 * note.
 */
function Documents({ documents: { rows, count }, onEntry }: DocumentsProps) {
  // The variable needs its capital letter, since JSX reads a lower-case tag as an HTML element.
  // The two components can stand in for each other only as long as both take RowsProps.
  const List = useIsPhone() ? DocumentList : DocumentTable
  return (
    <>
      <List rows={rows} onEntry={onEntry} />
      {count > rows.length && (
        <p className="pt-2 text-compact text-muted">
          The first {rows.length} of {count}. The Excel file holds all.
        </p>
      )}
    </>
  )
}

interface RowsProps {
  rows: TaxDocRow[]
  onEntry(id: string): void
}

/**
 * The cells in DocumentTable are written out by hand in this same order, so a column added or
 * moved here needs the same change there.
 */
const COLUMNS = ['Date', 'Document', 'Party', 'Value', 'VAT']
const sideOf = (column: string) => (column === 'Value' || column === 'VAT' ? 'text-right' : 'text-left')

/**
 * journal_id is the React key, so an entry may stand only once within a group. Where doc is empty
 * the link shows no instead, which keeps something to click.
 */
const DocumentTable = ({ rows, onEntry }: RowsProps) => (
  <div className="quiet-scroll overflow-x-auto">
    <table className="w-full min-w-[520px] text-sm">
      <thead className="text-compact text-muted">
        <tr>
          {COLUMNS.map(column => (
            <th key={column} scope="col" className={`py-2 pr-4 font-medium last:pr-0 ${sideOf(column)}`}>
              {column}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {rows.map(({ journal_id, date, doc, no, party, note, value_p, vat_p }) => (
          <tr key={journal_id} className="border-line border-t align-top *:py-2.5 *:pr-4 *:last:pr-0">
            <td className="whitespace-nowrap">{shortDate(date)}</td>
            <td>
              <LinkButton onClick={() => onEntry(journal_id)}>{doc || no}</LinkButton>
              {note && <span className="block text-compact text-warn">{note}</span>}
            </td>
            <td>{party}</td>
            <td className="text-right">
              <MoneyAmount p={value_p} decimals={2} />
            </td>
            <td className="text-right">
              <MoneyAmount p={vat_p} decimals={2} strong />
            </td>
          </tr>
        ))}
      </tbody>
    </table>
  </div>
)

/**
 * The whole row is one button here, unlike the table, where only the document is a link. The first
 * line falls back from party to doc to no: without a party, a document called A-7 shows on both
 * lines.
 */
const DocumentList = ({ rows, onEntry }: RowsProps) => (
  <ul className="divide-y divide-line">
    {rows.map(({ journal_id, party, doc, no, date, note, value_p, vat_p }) => (
      <li key={journal_id}>
        <button
          type="button"
          onClick={() => onEntry(journal_id)}
          className="flex w-full items-center gap-4 py-2.5 text-left text-sm hover:bg-hover"
        >
          <span className="min-w-0 grow">
            <span className="block truncate">{party || doc || no}</span>
            <span className="block truncate text-compact text-muted">
              {shortDate(date)} · {doc || no}
            </span>
            {note && <span className="block text-compact text-warn">{note}</span>}
          </span>
          <span className="shrink-0 text-right">
            <MoneyAmount p={vat_p} decimals={2} strong />
            <span className="block text-compact text-muted">
              of <MoneyAmount p={value_p} decimals={2} />
            </span>
          </span>
        </button>
      </li>
    ))}
  </ul>
)
