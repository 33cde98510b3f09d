/*
 * Draws the first view of Salary from the shared month: what the pay comes to, how far the month
 * has got, and a list of ways on. It keeps no view of its own; a click hands the wanted view to
 * `onOpen`, while pay slips open through `openPaySlips`. The figures come from `sheetTotals`, the
 * steps and the lines under the entries from the same `salary`, so one change in the store moves
 * them together. What can't be opened yet stays in the list, greyed, with the reason or a
 * description under it.
 */
import { Check, ChevronRight, ListChecks } from 'lucide-react'
import { monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { HeldPlace } from '../../ui/held-place'
import { mergeClasses } from '../../ui/merge-classes'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { openPaySlips } from '../documents/open-pay-docs'
import { approvalStep, hasFiles, statusLine } from './month/status-line'
import { isDirty, type Salary, sheetTotals, useSalaryPage } from './salary-store'

/**
 * '' is this home view. The same words are the `view` of the address and the keys of SALARY_TOURS,
 * so a new one needs a tour and a branch in SalaryPage as well.
 */
export type SalaryView = '' | 'month' | 'people' | 'brand'

/** Where the month stands, and the way to everything about pay. */
export function SalaryHome({ onOpen }: { onOpen(view: SalaryView): void }) {
  const { role } = useApp()
  // Not `useWholeSalary`: this view doesn't count as a reader of all lines, so a long sheet that
  // is saved shows its totals without the rest being fetched.
  const salary = useSalaryPage()
  const { month, answer } = salary
  const name = monthYear(month)
  // Undefined until the totals are known. If the month failed to load there are none to wait for,
  // so the condition below drops figures and steps instead of holding their place.
  const totals = sheetTotals(salary)
  // Comes by a request of its own, apart from the month; until it is there, the People entry
  // describes itself in general words.
  const { data: usual } = useLoaded(() => rpc('payroll.profiles.summary'))
  return (
    <Page>
      <PageHeader
        title="Salary"
        desc="Monthly pay, each person's eTDS file, and pay documents."
        primary={{
          icon: ListChecks,
          label: `Check ${name} pay`,
          tour: 'sal-open',
          onClick: () => onOpen('month'),
        }}
      />
      {(totals || !salary.error) && (
        <HeldPlace until={totals}>
          <Figures month={month} totals={totals} onOpen={() => onOpen('month')} />
          <Steps salary={salary} />
        </HeldPlace>
      )}
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        <Entry
          tour="sal-month"
          title={`${name} salary`}
          sub={statusLine(salary)}
          onClick={() => onOpen('month')}
        />
        <Entry
          tour="sal-people"
          title="People"
          sub={
            usual
              ? `${usual.working} working · ${formatTaka(usual.total)} a month`
              : 'Name, TIN, usual pay and bank for each person'
          }
          onClick={answer && (() => onOpen('people'))}
        />
        <Entry
          tour="sal-brand"
          title="Signatures and seal"
          sub={`Who signs pay slips and certificates${role === 'owner' ? '' : ' (owners change this)'}`}
          onClick={() => onOpen('brand')}
        />
        <Entry
          tour="sal-slips"
          title="Email pay slips"
          sub={slipsLine(salary)}
          onClick={answer?.saved && (() => openPaySlips(month))}
        />
      </ul>
    </Page>
  )
}

/**
 * Follows the same condition as the entry's `onClick`: not loaded tells the state of the month,
 * loaded but unsaved asks for a save, and only a saved month promises the slips. Change one and
 * the other has to follow.
 */
function slipsLine(salary: Salary) {
  const name = monthYear(salary.month)
  if (!salary.answer) return statusLine(salary)
  return salary.answer.saved ? `${name} · one PDF each, signed and sealed` : `Save ${name} first`
}

interface FiguresProps {
  month: string
  /**
   * Includes undefined, which is what `sheetTotals` gives while neither all lines nor a saved
   * total are there.
   */
  totals: ReturnType<typeof sheetTotals>
  onOpen(): void
}

/**
 * The default steps in for undefined alone, so the tiles can be drawn with zeros while the place
 * is held for the real figures.
 */
function Figures({ month, totals = NOTHING, onOpen }: FiguresProps) {
  const { people, gross, tax, net } = totals
  return (
    <StatTiles
      className="mb-6"
      items={[
        {
          label: `${monthYear(month)} pay`,
          value: formatTaka(gross),
          sub: `${plural(people, 'person', 'people')} on the sheet`,
          onClick: onOpen,
        },
        {
          label: 'Tax kept back (TDS)',
          value: formatTaka(tax),
          sub: tax ? 'paid to the government' : "nobody's pay needs TDS this month",
          info: "TDS is income tax taken from pay before it's paid. eTDS is the tax office's website: you upload one file per person there each month, and VexoKX makes those files.",
        },
        {
          label: 'Take-home pay',
          value: formatTaka(net),
          sub: 'after tax and deductions',
          onClick: onOpen,
        },
      ]}
    />
  )
}

/**
 * Needs each field that Figures takes apart. Standing below it does no harm: a default is read
 * when the function runs, not when it is declared.
 */
const NOTHING = { people: 0, gross: 0, tax: 0, net: 0 }

/**
 * Two steps, or three where the month has a run to approve. With a saved sheet, a run not yet
 * approved and no files, `done` is true, false, false: the first gets a tick, the second is marked
 * as next, the third is muted.
 */
function Steps({ salary }: { salary: Salary }) {
  const { month, answer } = salary
  const run = answer?.run
  // Saved alone isn't enough for the first step: a single changed line makes the sheet dirty and
  // puts it back to do. The approval step has one text for both states, since `approvalStep` words
  // it from the run.
  const steps = [
    {
      done: Boolean(answer?.saved) && !isDirty(salary),
      toDo: 'Check and save the pay',
      isDone: 'Pay checked and saved',
    },
    ...(run ? [{ done: run.status === 'approved', toDo: approvalStep(run), isDone: approvalStep(run) }] : []),
    { done: hasFiles(salary), toDo: 'Make the eTDS files', isDone: 'eTDS files made' },
  ]
  // The first step not done, even if a later one is; that later one keeps its tick but is muted.
  // With all done it is -1, so no step is marked as next.
  const next = steps.findIndex(({ done }) => !done)
  return (
    <section
      aria-label={`${monthYear(month)}: where the month is`}
      className="mb-6 flex flex-wrap items-center gap-x-5 gap-y-2 rounded-lg bg-surface px-4 py-3 text-sm"
    >
      {steps.map(({ done, toDo, isDone }, place) => (
        <span key={toDo} className={mergeClasses('flex items-center gap-2', place > next && 'text-muted')}>
          <span
            className={mergeClasses(
              'num grid size-6 shrink-0 place-items-center rounded-full text-xs',
              done ? 'bg-good-soft text-good' : 'border border-line-strong text-muted',
              place === next && 'border-violet bg-violet-soft text-violet-ink',
            )}
          >
            {done ? <Check className="size-3.5" aria-label="Done" /> : place + 1}
          </span>
          {done ? isDone : toDo}
        </span>
      ))}
      <span className="text-muted">Then upload each file in eTDS (outside VexoKX)</span>
    </section>
  )
}

interface EntryProps {
  tour: string
  title: string
  sub: string
  /** without it, it can't be opened yet */
  onClick?: (() => void) | false | undefined
}

/**
 * A missing or false `onClick` disables the button, mutes the title and leaves out the arrow.
 * False comes from conditions such as `answer?.saved && …`, and is turned into undefined because a
 * button takes no false as its handler.
 */
const Entry = ({ tour, title, sub, onClick }: EntryProps) => (
  <li data-tour={tour}>
    <button
      type="button"
      disabled={!onClick}
      onClick={onClick || undefined}
      className="no-hit flex w-full items-center gap-3 px-4 py-3.5 text-left transition-colors enabled:hover:bg-hover"
    >
      <span className="min-w-0 grow">
        <span className={mergeClasses('block font-medium text-sm', !onClick && 'text-muted')}>{title}</span>
        <span className="block text-compact text-muted">{sub}</span>
      </span>
      {onClick && <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />}
    </button>
  </li>
)
