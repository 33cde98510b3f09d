/*
 * Puts a meeting straight into a test company's book and carries out what it decides. Storing the
 * event is one call inside the company. Planning its certificates and applying its decisions is a
 * second call, which works on the stored event.
 */
import { todayBd } from '../../model/dates'
import type { DecisionItem, EventKind } from '../../model/secretarial/book'
import { bookView } from '../../model/secretarial/book-view'
import { planCertificates } from '../../model/secretarial/certificates'
import type { TestCompany } from '../testing'
import { companyBook } from './book/company-book'
import { Events, type StoredEvent } from './book/records'
import { applyDecisions } from './decisions/apply-decisions'

/** A meeting held today, as issuing its minutes leaves it, but without any papers. */
export const addEvent = (company: TestCompany, event: Partial<StoredEvent> = {}) =>
  company.inside(call =>
    call.records(Events).add({
      kind: 'board' as EventKind,
      no: call.records(Events).count() + 1,
      title: 'Board meeting',
      date: todayBd(call.now),
      status: 'held',
      data: { items: [], meeting: {} },
      at: call.now.toISOString(),
      by: '',
      filings: [],
      changes: [],
      ...event,
    }),
  )

/** Does to the book what such a meeting decides. */
export function decide(
  company: TestCompany,
  item: Pick<DecisionItem, 'key' | 'answers'>,
  more: Partial<StoredEvent> = {},
) {
  const items = [{ title: '', wording: '', ...item }]
  // Because more is spread last, a data in it replaces the items stored with the event, while the
  // certificates are still planned from item.
  const event = addEvent(company, { data: { items, meeting: {} }, ...more })
  return company.inside(call => {
    // The book is read before applyDecisions changes it, so the certificates are planned on what
    // the meeting found.
    const certs = planCertificates(bookView(companyBook(call), event.date), items)
    applyDecisions(call, event, certs)
    return { id: event.id, certs }
  })
}
