import { addDays, isDay, laterOf } from '../../../model/dates'
import { type FirstYear, incomeYearEnd, incomeYearStart } from '../../../model/money/setup'
import { type OnboardState, type StartAnswer, setupStepData } from '../../../model/setup/setup'

/** With the company, after its first financial year, or with the one that runs now. */
export type BooksFrom = 'inc' | 'after' | 'now'

export interface Said {
  /** where the company's details don't have the day */
  incorporated: string
  firstYear: FirstYear
  /** where the board set a first period of its own */
  firstEnd: string
  /** nothing until somebody chose */
  from?: BooksFrom | undefined
}

/** When the books can start; they leave out only years that are over. */
export function firstBooks(state: OnboardState, { incorporated, firstYear, firstEnd, from }: Said) {
  const { today, company } = state
  const isCalendar = company.fields['Year end'] === '31 December'
  const first_from = incorporationDay(state) || incorporated || today
  const usualEnd = isCalendar ? `${first_from.slice(0, 4)}-12-31` : incomeYearEnd(first_from)
  const first_to = firstYear === 'yes' && firstEnd ? firstEnd : usualEnd

  const after = addDays(first_to, 1)
  const now = laterOf(after, isCalendar ? `${today.slice(0, 4)}-01-01` : incomeYearStart(today))
  const starts: Partial<Record<BooksFrom, string>> = {
    inc: first_from,
    ...(after <= today && { after }),
    ...(after <= today && now > after && { now }),
  }
  const chosen = from && starts[from] ? from : usualStart(starts, setupStepData(state, 'money', 'start').how)
  return {
    starts,
    from: chosen,
    dates: {
      ...{ first_from, first_to, books_from: starts[chosen] ?? first_from },
      fy_start: isCalendar ? 1 : 7,
    },
  }
}

/** A company that only begins may do so today; what others bring in is from before. */
export const isDayNeeded = (state: OnboardState) =>
  !incorporationDay(state) && setupStepData(state, 'money', 'start').how !== 'new'

function incorporationDay({ company }: OnboardState) {
  const { 'Incorporated on': said = '' } = company.fields
  return isDay(said) ? said : ''
}

/** Nobody begins by catching up on ten years. */
function usualStart({ after, now }: Partial<Record<BooksFrom, string>>, how?: StartAnswer['how']): BooksFrom {
  if (!after || how === 'new') return 'inc'
  if (now) return 'now'
  return how === 'catchup' ? 'inc' : 'after'
}
