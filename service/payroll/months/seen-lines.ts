import { groupBy } from '../../../model/group-by'
import { typedTaka } from '../../../model/payroll/salary-line'
import type { SheetLine, SheetLineDraft } from '../../../model/payroll/salary-month'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { daysKnownIn } from '../../time'
import { Lines } from './month-records'
import { lastDayOver, readKey, takenOffBasic } from './settled-days'

/** What days off and earlier months did to a line when it was shown. */
interface Shown {
  /** whose it is, and of which month */
  of: string
  /** when it was worked out, and the company's change up to which days were known then */
  at: string
  seq: number
  /** the company's change up to which other sheets were known then; a page from before an update doesn't tell */
  sheets?: number
  line: Settling
}

type Settled = Pick<SheetLine, 'attendance' | 'arrears' | 'recovery' | 'overpaid'>
/** A page from before an update tells no tax. */
export type Settling = Settled & Pick<SheetLine, 'amounts' | 'loan'> & Partial<Pick<SheetLine, 'tax'>>

/** Closes what a line settles for the page that shows it: the first save gets it back as it was. */
export function settlingSealed(call: ReadCall, month: string) {
  const at = call.now.toISOString()
  const seq = daysKnownIn(call)
  const sheets = call.company.lastWrite(Lines)
  return (line: SheetLine): SheetLine => {
    const { id, amounts, loan, tax, attendance, arrears, recovery, overpaid } = line
    if (!(attendance || arrears || recovery || typedTaka(loan))) return line
    const settling = { amounts, loan, tax, attendance, arrears, recovery, overpaid }
    const shown: Shown = { of: `${month} ${id}`, at, seq, sheets, line: settling }
    return { ...line, sealed: call.seal(JSON.stringify(shown)).sealed }
  }
}

/** What a page was shown of a line, where that settled anything. */
function shownOf(call: ReadCall, month: string, { id, sealed }: SheetLineDraft): Shown | undefined {
  try {
    const shown: Shown | undefined = sealed && JSON.parse(call.unseal({ sealed }))
    return shown?.of === `${month} ${id}` ? shown : undefined
  } catch {
    // made up: the line counts as it is by now
    return undefined
  }
}

export interface SeenLine {
  line: SheetLine
  /** where that was some days after the sheet was begun */
  at?: string
  /** what its officer saw, where another sheet settled some of that since: the line does what is left */
  shown?: Settling
}

/** Lines as a page was shown them. */
export function linesAsShown(call: ReadCall, month: string) {
  const othersSince = remembered((seq: number) => {
    const { written } = call.records(Lines).since(seq)
    return groupBy(
      written.filter(line => line.month !== month),
      ({ profile }) => profile,
    )
  })
  return (line: SheetLine, draft: SheetLineDraft): (SeenLine & Pick<Shown, 'at' | 'seq'>) | undefined => {
    const shown = shownOf(call, month, draft)
    if (!shown) return undefined
    const { at, seq, sheets = seq } = shown
    const others = othersSince(sheets).get(line.id) ?? []
    const isOtherLoan = typedTaka(line.loan) !== typedTaka(shown.line.loan)
    if (others.some(other => isOtherLoan || settlesSame(shown.line, other)))
      return { line: settledAnew(line, shown.line), at, seq, shown: shown.line }
    return { line: withSettled(line, shown.line), at, seq }
  }
}

/** Whether both lines settle something of the same month or day. */
function settlesSame(one: Settled, other: Settled) {
  const settled = new Set(allSettled(one))
  return allSettled(other).some(what => settled.has(what))
}

const allSettled = ({ attendance, arrears, recovery, overpaid }: Settled) => [
  ...Object.keys({ ...attendance?.each, ...arrears?.months, ...recovery?.months }),
  ...Object.keys(overpaid?.months ?? {}).map(month => `${month} overpaid`),
]

/** A line that pays what it was shown to, beside what is left to settle by now. */
function settledAnew(now: SheetLine, shown: Settling): SheetLine {
  const basic = typedTaka(shown.amounts.basic) + takenOffBasic(shown) - takenOffBasic(now)
  const bonus = typedTaka(shown.amounts.bonus) - (shown.arrears?.amount ?? 0) + (now.arrears?.amount ?? 0)
  return { ...now, amounts: { ...shown.amounts, basic: Math.max(0, basic), bonus } }
}

/** A line with what it settled then, and nothing that came up since. */
function withSettled(
  {
    attendance: _attendance,
    arrears: _arrears,
    recovery: _recovery,
    overpaid: _overpaid,
    ...others
  }: SheetLine,
  settled?: Settling,
): SheetLine {
  return { ...others, ...settled }
}

/**
 * Lines with what they settled when their officer saw them: days may have ended or changed while they had the sheet open, and
 * raises been dated back. The next one settles those.
 */
export function linesAsSeen(
  call: ReadCall,
  month: string,
  { filledAt, seq }: { filledAt: string; seq: number },
  changed: (person: string) => ReadonlySet<string>,
) {
  const isNext = (key: string, person: string) => {
    const { day, of } = readKey(key)
    const days = changed(person)
    const hangsOnOthers = of === 'week' || of === 'often'
    return day > lastDayOver(filledAt) || days.has(day) || (hangsOnOthers && days.size > 0)
  }
  const asShown = linesAsShown(call, month)
  return (line: SheetLine, draft: SheetLineDraft, person: string): SeenLine => {
    const seen = asShown(line, draft)
    if (seen?.shown) return { line: seen.line, shown: seen.shown }
    if (seen && seen.at >= filledAt && seen.seq >= seq)
      return { line: seen.line, ...(lastDayOver(seen.at) > lastDayOver(filledAt) && { at: seen.at }) }
    // whoever was shown none had none then
    const hadNone = Object.keys(line.attendance?.each ?? {}).every(key => isNext(key, person))
    return { line: hadNone && !showsSettled(line, draft) ? withSettled(line) : line }
  }
}

/** A page from before an update seals none of this: what was typed there still holds it. */
const showsSettled = ({ amounts, arrears, overpaid }: SheetLine, draft: SheetLineDraft) =>
  typedTaka(amounts.basic) === typedTaka(draft.amounts.basic) &&
  typedTaka(draft.bonusSplit.other ?? 0) >= (arrears?.amount ?? 0) &&
  typedTaka(draft.loan) >= (overpaid?.amount ?? 0)
