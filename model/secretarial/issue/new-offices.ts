import { OFFICE_ROLE_LABELS } from '../book'
import type { BookView } from '../book-view'
import { holder } from '../decisions/wording'
import type { DecidedItem } from '../event-paper'
import { effectiveDay } from '../papers/signers'

const GIVEN_BY: Record<string, string> = {
  'director-appoint': OFFICE_ROLE_LABELS.director,
  'secretary-appoint': OFFICE_ROLE_LABELS.secretary,
}

/** Whoever takes office by one of these decisions is called by it in the others: a new director often signs for the bank, too. */
export function withNewOffices(
  view: BookView,
  items: Pick<DecidedItem, 'key' | 'answers' | 'passed'>[],
  date: string,
): BookView {
  const offices = new Map(
    items
      .filter(item => item.passed !== false && effectiveDay(item, date) <= date)
      .map(({ key, answers }) => [holder(answers), GIVEN_BY[key]]),
  )
  return {
    ...view,
    designation: id => (!view.officesOf(id).length && offices.get(id)) || view.designation(id),
  }
}
