import { netPay, PAY_HEAD_KEYS, type SalaryLine, typedTaka } from '../../../model/payroll/salary-line'
import type { SheetLine, SheetLineDraft } from '../../../model/payroll/salary-month'
import type { ReadCall } from '../../kernel/call'
import { daysKnownIn } from '../../time'
import { lastDayOver, readKey } from './settled-days'

/** What days off and earlier months did to a line when it was shown. */
interface Shown {
  /** whose it is, and of which month */
  of: string
  /** when it was worked out, and the company's change up to which days were known then */
  at: string
  seq: number
  line: Settling & Pick<SheetLine, 'amounts' | 'loan'>
}

type Settling = Pick<SheetLine, 'attendance' | 'arrears' | 'recovery' | 'overpaid'>

/** Closes what a line settles for the page that shows it: the first save gets it back as it was. */
export function settlingSealed(call: ReadCall, month: string) {
  const at = call.now.toISOString()
  const seq = daysKnownIn(call)
  return (line: SheetLine): SheetLine => {
    const { id, amounts, loan, attendance, arrears, recovery, overpaid } = line
    if (!(attendance || arrears || recovery || overpaid)) return line
    const settling = { amounts, loan, attendance, arrears, recovery, overpaid }
    const shown: Shown = { of: `${month} ${id}`, at, seq, line: settling }
    return { ...line, sealed: call.seal(JSON.stringify(shown)).sealed }
  }
}

/** What a page was shown of a line, where that settled anything. */
export function shownOf(call: ReadCall, month: string, { id, sealed }: SheetLineDraft): Shown | undefined {
  try {
    const shown: Shown | undefined = sealed && JSON.parse(call.unseal({ sealed }))
    return shown?.of === `${month} ${id}` ? shown : undefined
  } catch {
    // made up: the line counts as it is by now
    return undefined
  }
}

/** A line with what it settled then, and nothing that came up since. */
export function asShown(
  {
    attendance: _attendance,
    arrears: _arrears,
    recovery: _recovery,
    overpaid: _overpaid,
    ...others
  }: SheetLine,
  shown?: Shown,
): SheetLine {
  return { ...others, ...shown?.line }
}

export interface SeenLine {
  line: SheetLine
  /** where that was some days after the sheet was begun */
  at?: string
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
  return (line: SheetLine, draft: SheetLineDraft, person: string): SeenLine => {
    const shown = shownOf(call, month, draft)
    if (shown && shown.at >= filledAt && shown.seq >= seq)
      return {
        line: asShown(line, shown),
        ...(lastDayOver(shown.at) > lastDayOver(filledAt) && { at: shown.at }),
      }
    // whoever was shown none had none then
    const hadNone = Object.keys(line.attendance?.each ?? {}).every(key => isNext(key, person))
    return { line: hadNone && !paysTheSame(line, draft) ? asShown(line) : line }
  }
}

const paysTheSame = (one: SalaryLine, other: SalaryLine) =>
  netPay(one) === netPay(other) &&
  PAY_HEAD_KEYS.every(head => typedTaka(one.amounts[head]) === typedTaka(other.amounts[head]))
