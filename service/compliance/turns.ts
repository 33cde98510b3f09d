import { yearEndBefore } from '../../model/compliance/due-dates'
import type { SetupAnswers } from '../../model/compliance/setup'
import { addDays, nextQuarter } from '../../model/dates'
import { yearEndDay } from './library/company-years'

/** Somebody gave an answer that holds for whole periods. */
interface Turn {
  on: string
  /** the first day of the period from which it holds; empty for the first answer, which holds for all time */
  from: string
}

/** Each has two choices, so that every turn but the first leads to the other one. */
export interface Turns {
  vatReturns: Turn[]
  yearEnd: Turn[]
}

/** An answer that is changed so soon was a mistake: it is as if nobody had ever given it. */
const DAYS_TO_PUT_RIGHT = 30

/**
 * What is owed for a quarter that has begun, or for a year that is over, stays as it was when answers change. That on VAT
 * returns holds from `returnsFrom`: for all time, where nobody filed any before.
 */
export function turnsAfter(
  today: string,
  { vatReturns, yearEnd }: Turns = { vatReturns: [], yearEnd: [] },
  was: SetupAnswers | undefined,
  is: SetupAnswers,
  { returnsFrom, isDated = false }: { returnsFrom: string; isDated?: boolean },
): Turns {
  const first = [{ on: today, from: '' }]
  if (!was) return { vatReturns: first, yearEnd: first }
  const lastEnd = yearEndBefore(yearEndDay(was), today)
  return {
    vatReturns: returnsFrom
      ? returnsAfter(today, vatReturns, was, is, returnsFrom, isDated ? -1 : DAYS_TO_PUT_RIGHT)
      : first,
    yearEnd:
      was.yearEnd === is.yearEnd
        ? yearEnd
        : // no year has ended by the other answer since somebody gave it
          turned(
            yearEnd,
            { on: today, from: addDays(lastEnd, 1) },
            ({ on }) => lastEnd < on,
            DAYS_TO_PUT_RIGHT,
          ),
  }
}

type Returns = Pick<SetupAnswers, 'vatReturns'>

/** They turn with a quarter. */
export const returnsAfter = (
  today: string,
  turns: Turn[],
  was: Returns,
  is: Returns,
  from = nextQuarter(today),
  daysToPutRight = 0,
) =>
  filesMonthly(was) === filesMonthly(is)
    ? turns
    : turned(turns, { on: today, from }, last => last.from === from, daysToPutRight)

/** What is put right soon, or before anything came of it, was never so. */
function turned(turns: Turn[], turn: Turn, isUnused: (last: Turn) => boolean, daysToPutRight: number) {
  const last = turns.at(-1)
  const isPutRight = last && last.on >= addDays(turn.on, -daysToPutRight)
  if (last?.from && (isPutRight || isUnused(last))) return turns.slice(0, -1)
  return isPutRight ? [{ on: turn.on, from: '' }] : [...turns, turn]
}

/** Whether the very first answer gave way to another one, as if that had been given in its place. */
export const beganOtherwise = (
  before: Turns | undefined,
  now: Turns,
  was: SetupAnswers | undefined,
  is: SetupAnswers,
) =>
  (['vatReturns', 'yearEnd'] as const).some(answer => {
    const isOther =
      answer === 'yearEnd'
        ? was?.yearEnd !== is.yearEnd
        : was?.vat && is.vat && filesMonthly(was) !== filesMonthly(is)
    return isOther && before?.[answer].length === 1 && now[answer].length === 1
  })

export const filesMonthly = ({ vatReturns }: Returns) => vatReturns === 'monthly'
