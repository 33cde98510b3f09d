/*
 * Shows a checklist of seven steps for setting up the books, with a progress bar and one step open
 * at a time. Whether a step is done is worked out on each render from the setup state and the
 * founder list; nothing is stored when a person clicks. The open step is the one last chosen, or
 * else the first that isn't done. Actions either open one of the two sheets held here or lead
 * elsewhere in the app.
 */
import { Check, ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { monthStart, shortDate, todayBd } from '../../../model/dates'
import type { SetupState } from '../../../model/money/setup'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { useMoneyRights } from '../kit/money-section'
import { AddPlaceSheet } from '../places/add-place-sheet'
import { OpeningBalancesSheet } from '../setup/opening-balances-sheet'
import { openMoneySort } from '../sorting/open-money-sort'

/**
 * What one row of the checklist needs. The about text shows whenever the step is open, and note
 * adds what stands in the books now, such as the names of the accounts still waiting for a
 * statement.
 */
interface Step {
  key: string
  title: string
  /**
   * Drives the tick, the progress count, which step opens by itself, and whether the closing step
   * can be done.
   */
  done: boolean
  about: string
  note?: string
  action?: { label: string; run(): void }
}

/** The first weeks of the books, one step at a time; each ticks itself off from what the books hold. */
export function GettingStarted({ setup }: { setup: SetupState }) {
  const { go } = useApp()
  const { finance } = useMoneyRights()
  const { data: founder } = useLoaded(() => rpc('acc.founder.list'), [], { seenAs: 'money:founder' })
  // One value for both sheets, so they can't be open together; undefined means that neither is.
  const [dialog, setDialog] = useState<'place' | 'opening'>()
  // Holds a step's key only after a click. Until then the open step moves on by itself as steps
  // get done.
  const [chosen, setChosen] = useState<string>()
  // An opening of null means no opening balances were entered. That step is still done if
  // starts_at_zero is set, and then says so in its note.
  const { books_from, first_to, places, opening, starts_at_zero, to_sort, has_closed_month } = setup
  // Cut to year and month, because a statement is compared by its month. If last month is 2027-02,
  // a statement up to 2027-02-26 is enough, while one up to 2027-01-31 puts its account on the
  // list still to come. An empty statement_to sorts before any month and so is on that list too,
  // named without a date. Accounts with null are left out: no statement is waited for there.
  const lastMonth = monthStart(todayBd(), -1).slice(0, 7)
  // a statement ends with its last line, which may be some days before the month does
  const toCome = places.filter(
    ({ statement_to }) => statement_to !== null && statement_to.slice(0, 7) < lastMonth,
  )
  // Only an instrument that has received money needs an answer, so one that is still at zero
  // doesn't hold up the step.
  const unanswered =
    founder?.instruments.filter(({ answered, received_p }) => !answered && received_p > 0) ?? []
  // Order matters: it gives the numbers on screen and decides which unfinished step opens first.
  // Where a note depends on a count or a flag, spreading 0 or false adds no key, so the note is
  // simply absent. Statements and sorting both ask for at least one account, or they would tick
  // themselves off in empty books.
  const steps: Step[] = [
    {
      key: 'dates',
      title: 'Your dates',
      done: true,
      about: `Your books start on ${shortDate(books_from)} and your first financial year ends on ${shortDate(first_to)}. These can still change until you finish setup.`,
    },
    {
      key: 'places',
      title: 'Add every account money moves through',
      done: places.length > 0,
      about:
        "The company's bank accounts, the cash box and any bKash or Nagad wallet. Add each director's own card or account too, if company costs were paid from it: that is how Money knows what the company owes them back.",
      ...(places.length && { note: `${places.length} added: ${places.map(({ name }) => name).join(', ')}` }),
      action: {
        label: places.length ? 'Add another' : translate('places.add'),
        // Opens the sheet that is rendered at the end of this component, so the person stays on
        // the page.
        run: () => setDialog('place'),
      },
    },
    {
      key: 'opening',
      title: 'Enter the opening balances',
      done: opening !== null || starts_at_zero,
      about: `What each account held on ${shortDate(books_from)}, the day the books start. Take it from the first statement. Money then checks every later statement against it.`,
      ...(!opening && starts_at_zero && { note: 'Nothing yet: the books start at zero.' }),
      action: { label: opening ? 'Add more' : 'Enter them', run: () => setDialog('opening') },
    },
    {
      key: 'statements',
      title: "Upload each account's statements, start to end",
      done: places.length > 0 && !toCome.length,
      about:
        "One statement for the whole period is fine: it counts as evidence for every month it covers. Money reads it, brings the lines in and checks the balances add up. A list typed by hand doesn't count as the bank's statement.",
      ...(toCome.length && {
        note: `Still to come: ${toCome
          .map(({ name, statement_to }) =>
            statement_to ? `${name} (up to ${shortDate(statement_to)})` : name,
          )
          .join(', ')}`,
      }),
      action: { label: 'Upload a statement', run: () => go('money.import') },
    },
    {
      key: 'owners',
      title: "Say how the owners' money came in",
      done: !unanswered.length,
      about:
        'Money a director or founder put in is either a loan the company pays back or payment for shares. Answer it once, with the signed paper if there is one, and the books show it right from then on.',
      ...(unanswered.length && { note: `${unanswered.length} to answer` }),
      action: { label: "Open owners' money", run: () => go('money.owed', { tab: 'dir' }) },
    },
    {
      key: 'sort',
      title: 'Let Vexo sort, then approve',
      done: places.length > 0 && !toCome.length && !to_sort,
      about:
        'Vexo matches each statement line to what it was for and to the receipt or invoice behind it. You see why for each one and approve.',
      ...(to_sort && { note: `${to_sort} waiting for you` }),
      action: { label: 'Sort with Vexo', run: () => openMoneySort({ scope: 'all' }) },
    },
  ]
  // Added separately because its done looks at the steps before it, which must already be in the
  // array. The test runs before push adds this one, so the step never waits for itself. A closed
  // month alone isn't enough: if a new account still lacks its statement, this step opens up again
  // with that one.
  steps.push({
    key: 'close',
    title: 'Close your first month',
    done: has_closed_month && steps.every(step => step.done),
    about:
      'Month-end shows what is still missing for that month, payment by payment, and lets you attach the evidence right there. Once every check passes, the month locks and its audit folder is saved.',
    action: { label: 'Open Month-end', run: () => go('money.close') },
  })
  // The dates step is always done, so the count starts at 1 or more. With 3 of 7 done the bar is
  // about 43% wide.
  const done = steps.filter(step => step.done).length
  // Clicking the open step clears chosen, which brings back the first unfinished step and not an
  // empty list.
  const open = chosen ?? steps.find(step => !step.done)?.key
  // The list goes away once all steps are done, and people without the finance right don't see it.
  // It has to come after the hooks above, so that they run on each render.
  if (done === steps.length || !finance) return null
  return (
    <section className="rounded-lg border border-line bg-card">
      <header className="p-5">
        <div className="flex items-baseline justify-between gap-3">
          <h2 className="font-semibold text-base">Getting started</h2>
          <span className="num text-compact text-muted">
            {done} of {steps.length}
          </span>
        </div>
        <p className="text-muted text-sm">
          Put the right figures in, one step at a time. Each step ticks itself off.
        </p>
        <div className="mt-3 h-1.5 rounded-full bg-surface">
          <div
            className="h-full rounded-full bg-primary"
            style={{ width: `${(100 * done) / steps.length}%` }}
          />
        </div>
      </header>
      <ol className="divide-y divide-line border-line border-t">
        {steps.map((step, place) => (
          <StepRow
            key={step.key}
            step={step}
            number={place + 1}
            isOpen={step.key === open}
            onToggle={() => setChosen(step.key === open ? undefined : step.key)}
          />
        ))}
      </ol>
      <AddPlaceSheet open={dialog === 'place'} onClose={() => setDialog(undefined)} />
      <OpeningBalancesSheet open={dialog === 'opening'} onClose={() => setDialog(undefined)} />
    </section>
  )
}

interface StepRowProps {
  step: Step
  number: number
  isOpen: boolean
  /**
   * The row keeps no state of its own; the parent decides which step is open, and that closes the
   * others.
   */
  onToggle(): void
}

/**
 * A tick takes the place of the number once the step is done. A done step is greyed only while it
 * is closed, and its button turns to the quieter outline look but still works, for example to add
 * another account.
 */
const StepRow = ({ step: { title, done, about, note, action }, number, isOpen, onToggle }: StepRowProps) => (
  <li>
    <button
      type="button"
      aria-expanded={isOpen}
      onClick={onToggle}
      className="flex w-full items-center gap-3 px-5 py-3 text-left text-sm hover:bg-hover"
    >
      <span
        className={mergeClasses(
          'grid size-6 shrink-0 place-items-center rounded-full border border-line text-compact',
          done && 'border-0 bg-good-soft text-good',
        )}
      >
        {done ? <Check className="size-3.5" aria-label="Done" /> : number}
      </span>
      <span className={mergeClasses('grow', done && !isOpen && 'text-muted')}>{title}</span>
      <ChevronDown
        aria-hidden="true"
        className={mergeClasses('size-4 text-faint transition-transform', isOpen && 'rotate-180')}
      />
    </button>
    {isOpen && (
      <div className="grid justify-items-start gap-3 px-5 pb-4 pl-14 text-sm">
        <p className="text-muted">{about}</p>
        {note && <p>{note}</p>}
        {action && (
          <Button size="sm" variant={done ? 'outline' : 'default'} onClick={action.run}>
            {action.label}
          </Button>
        )}
      </div>
    )}
  </li>
)
