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

/**
 * What is owed for a quarter that has begun, or for a year that is over, stays as it was when answers change. That on VAT
 * returns holds from `returnsFrom`: for all time, where nobody filed any before.
 */
export function turnsAfter(
  today: string,
  { vatReturns, yearEnd }: Turns = { vatReturns: [], yearEnd: [] },
  was: SetupAnswers | undefined,
  is: SetupAnswers,
  returnsFrom: string,
): Turns {
  const first = [{ on: today, from: '' }]
  if (!was) return { vatReturns: first, yearEnd: first }
  const lastEnd = yearEndBefore(yearEndDay(was), today)
  return {
    vatReturns: returnsFrom ? returnsAfter(today, vatReturns, was, is, returnsFrom) : first,
    yearEnd:
      was.yearEnd === is.yearEnd
        ? yearEnd
        : // no year has ended by the other answer since somebody gave it
          turned(yearEnd, { on: today, from: addDays(lastEnd, 1) }, ({ on }) => lastEnd < on),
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
) =>
  filesMonthly(was) === filesMonthly(is)
    ? turns
    : turned(turns, { on: today, from }, last => last.from === from)

/** What is put right on the same day, or before anything came of it, was never so. */
function turned(turns: Turn[], turn: Turn, isUnused: (last: Turn) => boolean) {
  const last = turns.at(-1)
  if (last?.from && (last.on === turn.on || isUnused(last))) return turns.slice(0, -1)
  return last?.on === turn.on ? turns : [...turns, turn]
}

export const filesMonthly = ({ vatReturns }: Returns) => vatReturns === 'monthly'
