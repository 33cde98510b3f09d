import { typedTaka } from '../../../model/payroll/salary-line'
import type { DaysOff, SheetLine, SheetLineDraft } from '../../../model/payroll/salary-month'
import type { ReadCall } from '../../kernel/call'
import { daysKnownIn } from '../../time'
import { lastDayOver, readKey, takenOffBasic } from './settled-days'

/** What attendance did to a line when it was shown. */
interface SeenDays {
  /** whose it is, and of which month */
  of: string
  /** when it was worked out, and the company's change up to which days were known then */
  at: string
  seq: number
  attendance: DaysOff
}

/** Closes what attendance did to a line for the page that shows it: the first save gets it back as it was. */
export function daysSealed(call: ReadCall, month: string) {
  const at = call.now.toISOString()
  const seq = daysKnownIn(call)
  return (line: SheetLine): SheetLine => {
    const { id, attendance } = line
    if (!attendance) return line
    const seen: SeenDays = { of: `${month} ${id}`, at, seq, attendance }
    return { ...line, sealedDays: call.seal(JSON.stringify(seen)).sealed }
  }
}

function opened(call: ReadCall, sealed = ''): SeenDays | undefined {
  try {
    return sealed ? JSON.parse(call.unseal({ sealed })) : undefined
  } catch {
    // made up: the line counts as it is by now
    return undefined
  }
}

export interface SeenLine {
  line: SheetLine
  /** where that was some days after the sheet was begun */
  at?: string
}

/**
 * Lines with what attendance did to them when their officer saw them: days may have ended or changed while they had the sheet
 * open, and the next one settles those.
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
  return (line: SheetLine, { sealedDays }: SheetLineDraft, person: string): SeenLine => {
    const { attendance: now, ...others } = line
    const known = opened(call, sealedDays)
    const seen =
      known?.of === `${month} ${line.id}` && known.at >= filledAt && known.seq >= seq ? known : undefined
    // whoever was shown none had none then
    if (!seen && !Object.keys(now?.each ?? {}).every(key => isNext(key, person))) return { line }
    const attendance = seen?.attendance
    const basic = typedTaka(line.amounts.basic) + takenOffBasic({ attendance: now })
    return {
      line: {
        ...others,
        ...(attendance && { attendance }),
        amounts: { ...line.amounts, basic: basic - takenOffBasic({ attendance }) },
      },
      ...(seen && lastDayOver(seen.at) > lastDayOver(filledAt) && { at: seen.at }),
    }
  }
}
