/*
 * Draws one person's line of a month's salary sheet as a button, with the gross and tax at its
 * right. What is said beside the TIN is chosen by rank: a problem comes first, and only without
 * one does the tax note get its turn. Below that, each optional field of the line that is set can
 * add a note of its own, so several may stand under one name. Nothing is stored or changed here:
 * all text is derived from the line while rendering, and a click is handed to the owner.
 */
import type { ReactNode } from 'react'
import { dayMonthShort } from '../../../../model/dates'
import { formatTaka } from '../../../../model/money-text'
import { tinForSave } from '../../../../model/payroll/salary-line'
import { plural } from '../../../../model/words'
import { mergeClasses } from '../../../ui/merge-classes'
import { figuresOf, problemOf } from '../sheet-figures'
import { unsplitBonus, type WorkingLine } from '../working-line'
import { leavingNote } from './leaving-note'

/**
 * The repeated TINs come from outside, because a single line can't tell whether its TIN stands on
 * others as well. An empty number leaves out its separator too.
 */
interface SalaryMonthRowProps {
  line: WorkingLine
  /** TINs that stand on several lines */
  repeated: ReadonlySet<string>
  /** tells them from others of the same name */
  number: string
  /**
   * Hides only the question about the bonus. The button still works, and the other notes still
   * show.
   */
  isLocked: boolean
  onClick(): void
}

/**
 * Name and TIN are trimmed before they are tested, so a name of spaces reads “New employee” and a
 * TIN of spaces reads “No TIN”. A missing TIN is said besides the problem or tax note, not instead
 * of it.
 */
export function SalaryMonthRow({ line, repeated, number, isLocked, onClick }: SalaryMonthRowProps) {
  const { gross, tax, strict } = figuresOf(line)
  // `problemOf` goes first. `strict` counts only once a TIN is typed: with a blank one this ends
  // as an empty string, which is falsy, so the row falls through to the tax note.
  const problem = problemOf(line, repeated) || (line.tin.trim() && strict)
  // Asks only where some of the bonus has been split already. A bonus with an empty split gives 0
  // here, and so no question, however large it is.
  const unsaid = Object.keys(line.bonusSplit).length ? unsplitBonus(line) : 0
  // Everything inside is a span made into a block, because a button may hold only phrasing
  // content: a div or p in it would be invalid HTML.
  return (
    <button
      type="button"
      onClick={onClick}
      className="no-hit flex w-full items-start gap-4 px-4 py-3 text-left text-compact transition-colors hover:bg-hover"
    >
      <span className="min-w-0 grow">
        <span className="block font-medium text-sm">{line.name.trim() || 'New employee'}</span>
        <span className="block text-muted">
          {number && `${number} · `}
          {line.tin.trim() ? `TIN ${tinForSave(line.tin)}` : <span className="text-bad">No TIN</span>}
          {problem ? <span className="text-bad"> · {problem}</span> : taxNote(line, tax)}
          {line.dept && ` · ${line.dept}`}
        </span>
        {line.theirs && (
          <span className="block text-warn">Somebody else changed this line too. Open it to choose.</span>
        )}
        {!isLocked && unsaid > 0 && (
          <span className="block text-warn">Say what the {formatTaka(unsaid)} bonus was</span>
        )}
        <Notes line={line} />
      </span>
      <span className="num shrink-0 text-right">
        <span className="block font-medium text-sm">{formatTaka(gross)}</span>
        <span className="text-muted">TDS {formatTaka(tax)}</span>
      </span>
    </button>
  )
}

/**
 * Used only where the row has no problem to tell. The result goes straight after the TIN, so each
 * text brings its own leading separator, and an empty string adds nothing.
 */
function taxNote({ id, etds }: WorkingLine, tax: number) {
  // Comes before the look at the tax: a line with an id, no `etds` and a tax of 0 reads “not in
  // eTDS yet” and says nothing of the ৳0. A line without an id skips this.
  if (id && !etds) return ' · not in eTDS yet'
  return tax > 0 ? '' : ' · no TDS, declared at ৳0'
}

/** What other parts of the company added to the line, or took off it. */
function Notes({
  line: {
    amounts,
    bonusSplit,
    attendance,
    arrears,
    recovery,
    overpaid,
    loanBack,
    loanBefore,
    festival,
    part,
    left,
    began,
    leaver,
    raised,
    maternity,
    incentive,
    paidApart,
  },
}: {
  line: WorkingLine
}) {
  // The notes don't exclude each other, and they appear in the order written here. Days, arrears
  // and recovery are compared with 0, so an entry that comes to nothing leaves no note. Days given
  // back are tested apart from days to deduct, so they show even where `days` is 0. For
  // attendance, `cut` chooses both texts: with one, the note says how much went off basic;
  // without, that nothing was deducted.
  return (
    <>
      {part && <Note title="They joined or left within the month.">Paid for {part}</Note>}
      {left && (
        <Note
          warns
          title="Their leaving was recorded after this was saved. Change the pay if this is too much, or choose “Not paid this month”, save, and add them again: their days are counted then."
        >
          Last day {dayMonthShort(left.day)}: {formatTaka(left.pay)} of usual pay until then
        </Note>
      )}
      {began && (
        <Note
          warns
          title="Their first day was put right after this was saved. Change the pay, or the next month takes back what is too much."
        >
          First day {dayMonthShort(began.day)}: {formatTaka(began.pay)} of usual pay since then
        </Note>
      )}
      {leaver && (
        <Note
          warns
          title="All that is owed to whoever leaves is due within 30 working days. Add what this month pays of it in Bonus. The suggested tax counts it as income: change it if some of it is free of tax."
        >
          {leavingNote({ amounts, bonusSplit, arrears, leaver })}
        </Note>
      )}
      {raised && (
        <Note title="From People › Grades. Each day is paid at what they earned on it.">
          Other pay from {dayMonthShort(raised)}
        </Note>
      )}
      {maternity && (
        <Note title="By law each day of it is paid with a 26th of a month’s wages. Add what that comes to beyond usual pay in Bonus; with two living children it isn’t owed.">
          Maternity leave for {plural(maternity.days, 'day')}
          {maternity.more > 0 && `: by law ${formatTaka(maternity.more)} more than usual pay`}
        </Note>
      )}
      {attendance && attendance.days > 0 && (
        <Note
          warns
          title={
            attendance.cut
              ? 'From Time › Attendance. Change Basic if this is wrong.'
              : 'From Time › Attendance. Basic stands as if they had been there: change it if these days should be deducted.'
          }
        >
          {attendance.cut ? `${formatTaka(attendance.cut)} off basic for ` : 'Not deducted: '}
          {daysToDeduct(attendance)}
        </Note>
      )}
      {attendance?.back && (
        <Note title="From Time › Attendance. An earlier month took these days off: leave or a fix was approved since.">
          {attendance.back.text}, added to Basic
        </Note>
      )}
      {arrears && arrears.amount > 0 && (
        <Note
          title={`${arrears.byDates ? DATES : 'From People › Grades.'} Saved with the month, it is paid and leaves next month.`}
        >
          {arrears.text}, in Bonus as arrears
        </Note>
      )}
      {incentive && (
        <Note title="Approved in Incentives, and paid with this month. Choose there to pay it separately.">
          {formatTaka(incentive)} of commission from Incentives, in Bonus
        </Note>
      )}
      {paidApart && (
        <Note title="Marked paid in Incentives. It is income all the same: this month withholds its tax, and tells the tax office.">
          {paidApart.text}, paid by itself and taxed here
        </Note>
      )}
      {recovery && recovery.amount > 0 && (
        <Note
          warns
          title={`${recovery.byDates ? DATES : 'From People › Grades: a promotion or increment was reversed.'} Saved with the month, it is recovered and leaves next month.`}
        >
          {recovery.text}, taken off Basic
        </Note>
      )}
      {overpaid && (
        <Note
          warns
          title="They had been paid when that month was put right. Change Loan repayment to keep back less: the rest comes with the next month."
        >
          {overpaid.text}, kept back with Loan repayment
        </Note>
      )}
      {loanBack && (
        <Note title="They gave back in cash what a salary sheet kept back as well, or it kept back too much. Saved with the month, it is paid and leaves next month.">
          {loanBack.text}, given back in Bonus as an advance
        </Note>
      )}
      {loanBefore && (
        <Note
          warns
          title="If they still owe it, type a Loan repayment here. What each month keeps back is set in their profile: 0 if they gave it back."
        >
          {loanBefore}
        </Note>
      )}
      {festival && (
        <Note warns title={festival}>
          {festival}
        </Note>
      )}
    </>
  )
}

/**
 * Shared by arrears and recovery where `byDates` is set. It has to end as a whole sentence,
 * because both titles go on with “Saved with the month” after it.
 */
const DATES =
  'From People: their first or last day was put right, or they were let in, after that month’s sheet was made.'

/**
 * A span and not a paragraph, as it stands inside the row's button.
 */
const Note = ({
  warns = false,
  title,
  children,
}: {
  warns?: boolean
  /**
   * The browser shows it on hover. It holds the reason or what to do about it, while the children
   * hold the short fact; the festival note uses one text for both.
   */
  title: string
  children: ReactNode
}) => (
  <span title={title} className={mergeClasses('block', warns ? 'text-warn' : 'text-muted')}>
    {children}
  </span>
)

/**
 * `days` is shown as given and isn't added up from the other counts. With `days` 3, `absent` 2 and
 * `late` 4 the text is “3 days to deduct (2 absent, 4 late)”.
 */
function daysToDeduct({ days, absent, unpaid, half, late, earlier }: NonNullable<WorkingLine['attendance']>) {
  // A count that is 0 or not set stays falsy here, and is dropped before joining, so “0 late”
  // doesn't appear.
  const parts = [
    absent && `${absent} absent`,
    unpaid && `${unpaid} unpaid leave`,
    half && `${half} half`,
    late && `${late} late`,
  ]
  const why = parts.filter(Boolean).join(', ')
  // With no reasons `why` is an empty string and is filtered out, which avoids a bare pair of
  // brackets. `earlier` comes last, and only if it is set.
  return [`${plural(days, 'day')} to deduct`, why && `(${why})`, earlier].filter(Boolean).join(' ')
}
