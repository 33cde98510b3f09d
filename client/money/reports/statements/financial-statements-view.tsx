/*
 * Lays out the year-end statements as cards in a fixed order: position, profit or loss, changes in
 * equity, cash flows, notes. Three of them come from the flat lines of the report, told apart by
 * the prefix of each line's key; changes in equity and the notes come from the extra part as ready
 * rows. Both paths end in the same table and the same number format. Only the amounts from report
 * lines can be picked, and a pick travels up through onPick to the page. Choices about the
 * framework and the grouping of expenses are saved on the server and not held here.
 */
import type { ReactNode } from 'react'
import { shortDate } from '../../../../model/dates'
import type { ReportSnapshot } from '../../../../model/money/report-versions'
import { columnLabels, drillOf, type ReportDataset } from '../../../../model/money/reports'
import {
  EXPENSES_BY,
  FRAMEWORKS,
  type StatementKey,
  type StatementNote,
  type StatementRow,
  type StatementsExtra,
} from '../../../../model/money/statements'
import { formatMoney } from '../../../../model/money-text'
import type { Poisha } from '../../../../model/poisha'
import { rpc } from '../../../core/rpc'
import { Badge } from '../../../ui/badge'
import { StatementTable } from '../../../ui/charts/statement-table'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { useStep } from '../../../ui/form/use-saving'
import { InfoTip } from '../../../ui/info-tip'
import { NoteBox } from '../../../ui/note-box'
import { useMoneyRights } from '../../kit/money-section'

interface FinancialStatementsViewProps {
  report: ReportDataset
  extra: StatementsExtra
  /** the saved one that is shown */
  version?: ReportSnapshot | undefined
  /**
   * Takes the key of the report line and the index of the column, the pair that drillOf needs to
   * find the entries behind an amount.
   */
  onPick(line: string, column: number): void
}

/** The full set of year-end statements, each in a card of its own. */
export function FinancialStatementsView({ report, extra, version, onPick }: FinancialStatementsViewProps) {
  const { finance } = useMoneyRights()
  // The needs list is hidden once the shown version is final. A version not yet final still shows
  // it, as do today's figures.
  const { soce, notes, needs, comparatives } = extra
  return (
    <div className="grid grid-cols-1 gap-6">
      <Heading report={report} extra={extra} version={version} />
      {finance && !version && <StatementChoices extra={extra} />}
      <div className="grid gap-2 text-sm">
        <Checks checks={report.checks} />
        <p className="text-muted">{comparatives}</p>
      </div>
      <StatementCard extra={extra} of="fp">
        <Lines report={report} extra={extra} of="fp" onPick={onPick} />
      </StatementCard>
      <StatementCard extra={extra} of="pl">
        <Lines report={report} extra={extra} of="pl" onPick={onPick} />
      </StatementCard>
      <StatementCard extra={extra} of="ce">
        {soce.blocks.map(({ key, label, rows }) => (
          <div key={key} className="mt-4 first:mt-0">
            <h3 className="mb-1 font-medium text-compact text-muted">{label}</h3>
            <Rows caption={`${titleOf(extra, 'ce')}, ${label}`} columns={soce.columns} rows={rows} />
          </div>
        ))}
      </StatementCard>
      <StatementCard extra={extra} of="cf">
        <Lines report={report} extra={extra} of="cf" onPick={onPick} />
      </StatementCard>
      <StatementCard extra={extra} of="notes">
        <ol className="grid grid-cols-1 gap-6">
          {notes.map((note, place) => (
            <Note key={note.title} note={note} number={place + 1} />
          ))}
        </ol>
      </StatementCard>
      {needs.length > 0 && !version?.final && (
        <section className={CARD}>
          <h2 className="font-semibold text-base">Before these statements are final</h2>
          <p className="text-compact text-muted">
            Things a person should settle or add; they don't block publishing.
          </p>
          <ul className="mt-3 list-disc space-y-1.5 pl-5 text-sm">
            {needs.map(text => (
              <li key={text}>{text}</li>
            ))}
          </ul>
        </section>
      )}
    </div>
  )
}

/**
 * Shared by the statement cards and the closing list of needs. The min-w-0 lets a card shrink
 * below the width of its table inside the grid, so a wide table doesn't push the page sideways.
 */
const CARD = 'min-w-0 rounded-lg border border-line bg-card p-4 sm:p-6'

function Heading({ report, extra, version }: Omit<FinancialStatementsViewProps, 'onPick'>) {
  // When the period stops before the year end, the heading adds that the figures are for the year
  // to date and names the day the year ends. When both dates are equal that part is left out.
  const { from, to, year_end } = extra.period
  return (
    <header>
      <h2 className="font-semibold text-lg">Financial statements</h2>
      <p className="text-compact text-muted">
        {report.company} · {shortDate(from)} to {shortDate(to)}
        {to !== year_end && ` (year to date; the year ends ${shortDate(year_end)})`}
      </p>
      <p className="mt-2 flex flex-wrap gap-2">
        <Badge tone="violet">{FRAMEWORKS[extra.framework]}</Badge>
        {version?.final ? (
          <Badge tone="good">
            Final · approved by {version.final.by} on {shortDate(version.final.at)}
          </Badge>
        ) : (
          <Badge tone="warn">Draft – not audited</Badge>
        )}
        {report.stamp && <Badge tone="warn">{report.stamp}</Badge>}
      </p>
    </header>
  )
}

/**
 * Shown only to people with finance rights and only over today's figures, as a saved version keeps
 * the figures it was made with.
 */
function StatementChoices({ extra: { framework, expenses_by } }: { extra: StatementsExtra }) {
  const { busy, step } = useStep()
  // Both choices share one busy state, so a pick made while the other is still saving is ignored.
  // Each call sends only the setting that changed, which leaves the other as it stands on the
  // server.
  const save = (change: Partial<Pick<StatementsExtra, 'framework' | 'expenses_by'>>) =>
    busy || step('save', () => rpc('acc.statements.settings', change))
  return (
    <div className="flex flex-wrap gap-x-8 gap-y-4">
      <Choice
        label="Framework"
        items={FRAMEWORKS}
        value={framework}
        onChange={next => save({ framework: next })}
      />
      <Choice
        label="Expenses"
        items={EXPENSES_BY}
        value={expenses_by}
        onChange={next => save({ expenses_by: next })}
      />
    </div>
  )
}

/**
 * Value is the union of keys of items, which ties the current value and the one handed to onChange
 * to the same set.
 */
interface ChoiceProps<Value extends string> {
  label: string
  items: Record<Value, string>
  value: Value
  onChange(value: Value): void
}

/**
 * Object.entries widens the keys to string, so the cast restores the type that onChange expects.
 * The order of the pills follows the order of keys in items.
 */
const Choice = <Value extends string>({ label, items, value, onChange }: ChoiceProps<Value>) => (
  <div className="flex items-center gap-3 text-compact">
    <span className="text-muted">{label}</span>
    <ChoicePills
      label={label}
      size="sm"
      items={Object.entries(items) as [Value, string][]}
      value={value}
      onChange={onChange}
    />
  </div>
)

function Checks({ checks }: Pick<ReportDataset, 'checks'>) {
  // Only failures are listed, each in a box with its own detail. One general sentence stands for
  // the rest when nothing failed.
  const failed = checks.filter(({ ok }) => !ok)
  if (!failed.length)
    return (
      <p>
        Every check passes: the position balances, profit ties to equity, cash flows reconcile to the cash
        held, and debits equal credits.
      </p>
    )
  return failed.map(({ name, detail }) => (
    <NoteBox key={name} tone="bad">
      <b>{name}.</b> {detail} These can't be published until this is fixed.
    </NoteBox>
  ))
}

function StatementCard({
  extra,
  of,
  children,
}: {
  extra: StatementsExtra
  of: StatementKey
  children: ReactNode
}) {
  // A statement that isn't in the list gives an empty title and no subtitle or hint, so the card
  // still renders its children instead of throwing.
  const { title = '', sub, explain } = extra.statements.find(({ key }) => key === of) ?? {}
  return (
    <section className={CARD}>
      <header className="mb-4">
        <h2 className="flex items-center gap-1 font-semibold text-base">
          {title}
          {explain && <InfoTip>{explain}</InfoTip>}
        </h2>
        {sub && <p className="text-compact text-muted">{sub}</p>}
      </header>
      {children}
    </section>
  )
}

/**
 * Gives the caption of a table, with the same empty fallback as the card's title.
 */
const titleOf = ({ statements }: StatementsExtra, of: StatementKey) =>
  statements.find(({ key }) => key === of)?.title ?? ''

/**
 * Zero prints as a dash, other amounts without decimals and with negatives in parentheses. The
 * test is on the exact value, so an amount too small to show in whole units still goes to
 * formatMoney and not to the dash.
 */
const inBrackets = (value: number) =>
  value ? formatMoney(value as Poisha, { decimals: 0, sign: 'parens' }) : '–'

/**
 * Picks the lines of one statement by key prefix, so for 'pl' it takes keys that start with 'pl:'.
 * The colon belongs to the test: without it a longer prefix that begins with the same letters
 * would match too. The order of the report's lines is kept.
 */
function Lines({ report, extra, of, onPick }: FinancialStatementsViewProps & { of: StatementKey }) {
  const lines = report.lines.filter(({ key }) => key.startsWith(`${of}:`))
  return (
    <StatementTable
      caption={titleOf(extra, of)}
      columns={columnLabels(report, of)}
      lines={lines.map(({ key, label, level, kind, values_p }) => ({
        key,
        label,
        level,
        kind,
        values: values_p,
      }))}
      format={inBrackets}
      onPick={({ key }, column) => onPick(key, column)}
      canPick={({ key, values }, column) => {
        // The table hands back its own reduced line, while drillOf needs the report's, so it is
        // looked up again by key.
        const line = lines.find(line => line.key === key)
        // A cell can be picked only if its amount is there and not zero and drillOf has something
        // to open. The page applies the drillOf test again before it opens the sheet.
        return Boolean(values?.[column] && line && drillOf(report, line, column))
      }}
    />
  )
}

interface RowsProps {
  caption: string
  columns: string[]
  rows: StatementRow[]
}

/**
 * These rows carry no key of their own, so their place serves as one; that holds as long as the
 * rows are only shown and not reordered by hand. A row without a kind counts as a plain line, and
 * all sit at level 1. No onPick is passed, so these amounts don't lead to entries.
 */
const Rows = ({ caption, columns, rows }: RowsProps) => (
  <StatementTable
    caption={caption}
    columns={columns}
    lines={rows.map(({ label, kind = 'line', values_p }, place) => ({
      ...{ key: String(place), label, kind, level: 1, values: values_p },
    }))}
    format={inBrackets}
  />
)

/**
 * The number is the place in the list plus one, so the first note is 1 and leaving one out
 * renumbers those after it. Paragraphs use their text as the key, so two equal paragraphs in one
 * note would clash.
 */
const Note = ({ note: { title, paras, table }, number }: { note: StatementNote; number: number }) => (
  <li>
    <h3 className="font-medium text-sm">
      {number}. {title}
    </h3>
    {paras.map(text => (
      <p key={text} className="mt-1.5 max-w-prose text-muted text-sm">
        {text}
      </p>
    ))}
    {table && (
      <div className="mt-2">
        <Rows caption={title} columns={table.columns} rows={table.rows} />
      </div>
    )}
  </li>
)
