/*
 * Puts the company book together as one plain object, from the stored registers, the settings, the
 * papers and the filing tasks. Whoever may keep the book gets it whole; others get the same shape
 * with empty registers, so that a screen can read both alike. Nothing is written here, and each
 * call reads the records afresh. `pictures` tells whether letterhead, seal and logo came along:
 * they can also be asked for alone.
 */
import { groupBy } from '../../../model/group-by'
import {
  type BookCompany,
  type CompanyBook,
  type CosecEvent,
  NUMBERED_KINDS,
  type NumberedKind,
} from '../../../model/secretarial/book'
import type { BookPictures } from '../../../model/secretarial/methods'
import { KEEPS_BOOK } from '../../../model/secretarial/rights'
import { filingTasks } from '../../compliance'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { hasRight } from '../../kernel/rights'
import { ownPart } from '../../kernel/store/kind'
import { companyOnPaper, sealState, shownLetterhead } from '../../letters'
import { shareMoneyToAllot } from '../../money'
import { bookPapers } from '../papers/book-papers'
import { exampleReference } from '../papers/references'
import { bookPeople } from './people'
import { Charges, Events, Holdings, Interests, Offices } from './records'
import { bookSettings, FIRST_SETTINGS } from './settings'

/** The whole book for those who keep it; others only look up its papers. */
export const shownBook = (call: ReadCall): CompanyBook =>
  hasRight(call, KEEPS_BOOK) ? companyBook(call) : papersAlone(call)

/**
 * Checks no right itself and says `can.edit` to whoever calls it, so the right has to be settled
 * before, as `shownBook` does.
 */
export function companyBook(call: ReadCall): CompanyBook {
  const settings = bookSettings(call)
  const events = call.records(Events).find()
  const docs = bookPapers(call)
  // One above the highest number known: with 4 in the settings and events numbered 5 and 6, the
  // next is 7. Status isn't looked at, so the number of a voided event in the list counts too.
  const nextOf = (kind: NumberedKind) =>
    Math.max(settings.lastNo[kind], ...events.map(event => (event.kind === kind ? event.no : 0))) + 1
  const withdrawn = groupBy(
    docs.filter(paper => paper.void),
    ({ eventId }) => eventId,
  )
  // Events come latest first, by date and then by `at`. As sorting is stable, reversing them first
  // puts the later entered of two equals on top. The amounts of applications are divided by 100 on
  // the way: 250000 becomes 2500.
  return {
    people: bookPeople(call),
    offices: call.records(Offices).find().map(ownPart),
    shares: call.records(Holdings).find().map(ownPart),
    applications: shareMoneyToAllot(call).map(({ party, name, amount, receivedOn }) => ({
      ...{ id: party, name, amount: amount / 100, receivedOn },
    })),
    charges: call.records(Charges).find().map(ownPart),
    interests: call.records(Interests).find().map(ownPart),
    events: events
      .toReversed()
      .sort((one, other) => other.date.localeCompare(one.date) || other.at.localeCompare(one.at))
      .map(
        ({ id, kind, no, title, date, status, data, voidReason, signedBy }): CosecEvent => ({
          id,
          kind,
          no,
          title,
          date,
          status,
          data,
          ...(voidReason && { voidReason }),
          ...(signedBy && { signedBy }),
          withdrawnDocs: withdrawn.get(id)?.length ?? 0,
        }),
      ),
    docs,
    tasks: filingTasks(call),
    settings,
    company: bookCompany(call),
    next: Object.fromEntries(NUMBERED_KINDS.map(kind => [kind, nextOf(kind)])) as CompanyBook['next'],
    refExample: exampleReference(call),
    can: { edit: true },
    pictures: false,
  }
}

/**
 * The first settings stand in for the stored ones, so none of those reach a reader who doesn't
 * keep the book.
 */
const papersAlone = (call: ReadCall): CompanyBook => ({
  people: [],
  offices: [],
  shares: [],
  charges: [],
  interests: [],
  events: [],
  docs: bookPapers(call),
  tasks: [],
  settings: { ...FIRST_SETTINGS, banks: [] },
  company: bookCompany(call),
  next: { board: 0, circular: 0, agm: 0, egm: 0 },
  refExample: '',
  can: { edit: false },
  pictures: false,
})

/** With all that its papers are drawn with. */
export function illustratedBook(call: ReadCall): CompanyBook {
  // The logo goes back into `company`, where `bookCompany` left it out.
  const { letterhead, seal, logo } = bookPictures(call)
  const book = companyBook(call)
  return { ...book, company: { ...book.company, logo }, letterhead, seal, pictures: true }
}

export const bookPictures = (call: ReadCall): BookPictures => ({
  letterhead: shownLetterhead(call),
  seal: sealState(call).seal,
  logo: companyOnPaper(call).logo,
})

/**
 * Details that were never filled in become empty strings, so readers needn't tell missing from
 * empty.
 */
function bookCompany(call: ReadCall): BookCompany {
  const { papers = {} } = companyDetails(call)
  const { logo: _logo, ...company } = companyOnPaper(call)
  return {
    ...company,
    incorporated: papers.incorporated ?? '',
    bin: papers.bin ?? '',
    tradeLicence: papers.tradeLicence ?? '',
    tradeLicenceFrom: papers.tradeLicenceFrom ?? '',
    auditor: papers.auditor ?? '',
    bank: papers.bank ?? '',
    yearEnd: papers.yearEnd ?? '',
    taxCircle: papers.taxCircle ?? '',
    startupNo: papers.startupNo ?? '',
  }
}
