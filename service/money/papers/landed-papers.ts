/*
 * Tells an uploader what became of their files: what each was read as, whether it is still being
 * read, and where it went. Details from the books are worked out per document and left empty for
 * callers without the right to them, so the same answer serves both.
 */
import type { LandedDocument } from '../../../model/money/papers'
import { RECORDS_MONEY, SEES_MONEY } from '../../../model/money/rights'
import { documentKinds, filingOf, linksOf, recordPlacements, seenAmong } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { paperFacts } from './paper-facts'
import { canUse } from './paper-in-money'
import { provenBy } from './proven-entry'

/** By then it was read, or nothing here can read it. */
const READING = 60_000

/** Where uploads went by now. What the books hold is told to those alone who see them. */
export function landedPapers(call: ReadCall, ids: string[]) {
  const sees = hasRight(call, SEES_MONEY)
  const kinds = documentKinds(call)
  return {
    items: seenAmong(call, ids).map((document): LandedDocument => {
      const { id, title, status, module, at, readAt } = document
      const { type } = paperFacts(document)
      // A paper read as `other` gets an empty label, and so does a type without a known kind.
      const label = type === 'other' ? '' : (kinds.find(({ key }) => key === type)?.label ?? '')
      // An upload from 10:00:00 counts as being read until 10:00:59; from 10:01:00 on it doesn't,
      // even if it was never read. Automatic links are those filed in Money with nobody named as
      // having placed them.
      return {
        ...{ id, title, status, read_as: label, ...filingOf(call, document) },
        reading: status === 'review' && !readAt && call.now.getTime() - Date.parse(at) < READING,
        in_money: module === 'accounting',
        links: sees ? linksOf(call, id) : [],
        auto: sees
          ? recordPlacements(call, id)
              .filter(({ target, status, by }) => target === 'money' && status === 'filed' && !by)
              .map(({ id, label }) => ({ id, label }))
          : [],
        proposed: canUse(call, document) ? provenBy(call, document).filter(({ waits }) => waits) : [],
      }
    }),
    can: { link: hasRight(call, RECORDS_MONEY) },
  }
}
