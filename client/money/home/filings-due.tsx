/*
 * Lists filings and money due in four groups: late, next six weeks, later, and without a date.
 * Filings and books_due are first brought into one row shape, then split by date, and empty groups
 * are dropped. The same rows feed the total in the card's corner, so it covers later and undated
 * amounts too. Each group folds a long list, and a row becomes a button only if it has a task the
 * person may open.
 */
import { addDays, shortDate, shortDay } from '../../../model/dates'
import { NO_PAYMENT, type OverviewFigures, SIX_WEEKS } from '../../../model/money/overview'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { upperFirst } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { mergeClasses } from '../../ui/merge-classes'
import { PageLink } from '../../ui/page-link'
import { TitledCard } from '../../ui/titled-card'
import { useFoldedList } from '../../ui/use-folded-list'
import { MoneyAmount } from '../kit/money-amount'

/**
 * The common shape for a dated filing and for an amount the books hold without a date. An empty
 * day means no date, and a null amount_p means the books give no figure, which is not the same as
 * zero.
 */
interface Row {
  key: string
  title: string
  day: string
  amount_p: OverviewFigures['filings'][number]['amount_p']
  earlier_p?: Poisha
  /**
   * Set only for a filing that came with seen. Without it the row is plain text and can't be
   * clicked.
   */
  task?: string
  done?: true | undefined
}

/** What is to be filed and paid to the government, late ones first. */
export function FilingsDue({
  figures: { filings, books_due, today, tracks_filings },
}: {
  figures: OverviewFigures
}) {
  const rows = filings.map(
    ({ id, title, due_on, amount_p, earlier_p, seen, done }): Row => ({
      ...{ key: id, title, day: due_on, amount_p, earlier_p, done },
      ...(seen && { task: id }),
    }),
  )
  const soon = addDays(today, SIX_WEEKS)
  // Days are compared as text, which works because year, month and day stand in that order. What
  // is due today is not late yet, and the last day of the window still belongs to it: if soon is
  // 2027-04-12, that day falls under the six weeks and 2027-04-13 under Later. Undated rows are
  // kept apart from these tests, since an empty day sorts before any date and would count as late.
  const groups: [title: string, rows: Row[]][] = [
    ['Late', owedFirst(rows.filter(({ day }) => day < today))],
    ['Next six weeks', rows.filter(({ day }) => day >= today && day <= soon)],
    ['Later', rows.filter(({ day }) => day > soon)],
    [
      'No date set in Compliance',
      books_due.map(({ key, label, amount_p }) => ({ key, title: label, day: '', amount_p })),
    ],
  ]
  const shown = groups.filter(([, list]) => list.length)
  // A row without a figure from the books adds nothing to the total, though it is still listed.
  const total = totalOf(
    shown.flatMap(([, list]) => list),
    ({ amount_p }) => amount_p ?? poisha(0),
  )
  return (
    <div data-tour="money-filings">
      <TitledCard
        title="Filings and money due"
        action={
          total > 0 && (
            <>
              Due in all <MoneyAmount p={total} strong />
            </>
          )
        }
      >
        <p className="-mt-3 mb-4 text-muted text-sm">Amounts from the books, dates from Compliance.</p>
        {!shown.length && (
          <p className="text-muted text-sm">
            {tracks_filings ? 'Nothing due in the next six weeks.' : <NotTracked />}
          </p>
        )}
        {shown.map(([title, list]) => (
          <Group key={title} title={title} list={list} />
        ))}
      </TitledCard>
    </div>
  )
}

function NotTracked() {
  // The link shows only to those who may open the compliance overview; others read just the
  // sentence.
  const { allows } = useApp()
  return (
    <>
      No filings tracked yet, so none show here.{' '}
      {allows('compliance.overview') && <PageLink page="compliance.overview">Set up Compliance</PageLink>}
    </>
  )
}

/** Who never ticks a task has a year of them here: what still costs money isn't to be hidden behind the rest. */
const owedFirst = (rows: Row[]) =>
  [true, false].flatMap(isOwed => rows.filter(({ amount_p }) => Boolean(amount_p) === isOwed))

const MOST_SHOWN = 8

function Group({ title, list }: { title: string; list: Row[] }) {
  // The group's title decides the red look and the words "Was due", so it must match the title
  // given in FilingsDue letter for letter.
  const isLate = title === 'Late'
  const { shown, link } = useFoldedList(list, MOST_SHOWN)
  return (
    <section className="mt-4 first:mt-0">
      <h3 className={mergeClasses('mb-1 text-compact text-muted', isLate && 'text-bad')}>{title}</h3>
      <ul>
        {shown.map(row => (
          <FilingsDueRow key={row.key} row={row} isLate={isLate} />
        ))}
      </ul>
      {link}
    </section>
  )
}

function FilingsDueRow({
  row: { title, day, amount_p, earlier_p, task, done },
  isLate,
}: {
  row: Row
  isLate: boolean
}) {
  const { go, allows } = useApp()
  // Undated rows ask for a date here, and show a dash in place of the day.
  const when = !day ? 'Add its due date in Compliance' : `${isLate ? 'Was due' : 'Due'} ${shortDate(day)}`
  // Built once and put into either a button or a plain div below. The test on earlier_p is turned
  // into a boolean because React would print a bare 0. When earlier_p equals amount_p the line
  // says that all of it is from earlier months, without repeating the amount.
  const content = (
    <>
      <span
        className={mergeClasses(
          'grid w-12 shrink-0 place-items-center rounded-md bg-surface py-1.5 text-compact',
          isLate && 'bg-bad-soft text-bad',
        )}
      >
        {day ? shortDay(day) : '—'}
      </span>
      <span className="min-w-0 grow">
        <span className="line-clamp-2">{title}</span>
        <span className="block text-compact text-muted">{when}</span>
        {done && <span className="block text-compact text-warn">{upperFirst(NO_PAYMENT)}</span>}
        {!!earlier_p && (
          <span className="block text-compact text-muted">
            {earlier_p === amount_p ? (
              'All of it from earlier months'
            ) : (
              <>
                <MoneyAmount p={earlier_p} /> of it from earlier months
              </>
            )}
          </span>
        )}
      </span>
      {amount_p === null ? (
        <span className="w-20 shrink-0 text-right text-compact text-muted">Not from the books</span>
      ) : (
        <MoneyAmount p={amount_p} strong />
      )}
    </>
  )
  // Shared by both kinds of row, so they line up; only the button adds a hover colour.
  const look = 'flex w-full items-center gap-3 rounded-md px-2 py-2 text-left text-sm'
  return (
    <li>
      {task && allows('compliance.tasks') ? (
        <button
          type="button"
          onClick={() => go('compliance.tasks', { task })}
          className={`${look} hover:bg-hover`}
        >
          {content}
        </button>
      ) : (
        <div className={look}>{content}</div>
      )}
    </li>
  )
}
