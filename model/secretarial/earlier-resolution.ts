import type { CosecEvent, DecisionItem } from './book'
import type { BookView } from './book-view'
import { ordinal, paperDate } from './phrases'

/** Cites the first resolution of the board that fits; nothing where there is none. */
export function resolutionRef(view: BookView, fits: (item: DecisionItem) => boolean) {
  const event = view.b.events.find(
    ({ kind, status, data }) =>
      (kind === 'board' || kind === 'circular') &&
      !['void', 'called', 'undone'].includes(status) &&
      data.items.some(item => item.passed !== false && fits(item)),
  )
  return event ? resolutionName(event) : ''
}

/** "the resolution passed at the 5th meeting of the Board held on 3 March 2026" */
export const resolutionName = ({ kind, no, date }: Pick<CosecEvent, 'kind' | 'no' | 'date'>) =>
  kind === 'circular'
    ? `Resolution by Circulation No. ${no}/${date.slice(0, 4)} passed on ${paperDate(date)}`
    : `the resolution passed at the ${ordinal(no)} meeting of the Board held on ${paperDate(date)}`
