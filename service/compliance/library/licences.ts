/*
 * Describes the licences and permissions a company may have to renew, as entries that the library
 * merges with its other lists. An entry gets its day in one of three ways: the trade licence works
 * it out from the company’s answers through licenceEnd, the fire licence has a fixed day, and
 * those with an empty rule leave it to the user, whose guide starts with adding a task. Whether an
 * entry applies is asked of appliesTo, and entries that return false there wait to be switched on
 * by hand.
 */
import { isDay, monthsAfter } from '../../../model/dates'
import { firstLicenceEnd } from './company-years'
import type { CompanyAnswers, Obligation } from './obligation'
import { OFFICIAL, writeGuide } from './write-guide'

/**
 * The place in this list doesn’t matter, as the library sorts by id, but an id may not be used
 * twice across all its lists. The library’s test also wants three to seven steps in each guide,
 * and a rule that fits the frequency in rep. Where a day is given, the shift is to the working day
 * before, so that a day off never pushes a renewal past its limit.
 */
export const LICENCES: Obligation[] = [
  {
    id: 'OB-015',
    t: 'Renew the trade licence',
    cat: 'Licences',
    auth: 'City corporation or municipality',
    rep: 'Yearly',
    // Three months after the licence ends, with the year cut off so that it comes back yearly:
    // 2026-06-30 gives 2026-09-30, slice(5) leaves 09-30, and the rule is Y 09-30. A licence that
    // ends on 2026-12-31 gives Y 03-31. Without a known end the fixed day stands in, and only its
    // month and day have an effect, so its year needs no update.
    rule: company => `Y ${monthsAfter(licenceEnd(company) || '2026-06-30', 3).slice(5)}`,
    // Here the whole date is handed on, year included, so a fixed day can’t stand in for an
    // unknown end and firstLicenceEnd works one out from the company. Once the owner writes the
    // new end into the details, as the last step of the guide asks, this moves on with it: from
    // 2026-06-30 to 2027-06-30, while the rule stays Y 09-30.
    since: company => licenceEnd(company) || firstLicenceEnd(company),
    opens: 'Y 07-01',
    shift: 'Working day before',
    remind: '60, 30, 14, 7, 3, 1, 0',
    law: 'Local Government (City Corporation) Act 2009, and the rules of who issued it',
    miss: 'A surcharge for each month. Banks, tenders and other licences ask for a valid one.',
    // Leaves out only a type that starts with NGO and has no issuer filled in. An NGO that names
    // one gets the renewal, and other types get it even with the issuer still blank. Boolean turns
    // the text of the issuer into a plain yes or no.
    appliesTo: ({ type, licenceFrom }) => Boolean(licenceFrom) || !type.startsWith('NGO'),
    guide: writeGuide({
      summary:
        'A trade licence runs from July to June. Renew it within three months after it ends, before a surcharge is added.',
      before: [
        'The old licence',
        'The rent agreement or the holding tax receipt of the office',
        'The proof of your last tax return',
        'The VAT registration (BIN) certificate, asked for since July 2026',
      ],
      steps: [
        {
          t: 'Ask for the bill',
          d: 'Apply where the licence was issued, online where that is offered. Report a new address or a new line of business at the same time.',
        },
        {
          t: 'Pay it',
          d: 'The bill holds the fee, a signboard tax, VAT and advance income tax. Keep the receipt: that tax counts in your return.',
          doc: 'Receipt of the trade licence fee',
        },
        {
          t: 'Download the new licence',
          d: 'Hang it up, and write its new end into Company details.',
          doc: 'Trade licence',
        },
      ],
      notes:
        'Until which day your issuer takes renewals without a surcharge: it differs, and is sometimes extended.',
    }),
  },
  {
    id: 'OB-033',
    t: 'Renew the fire licence',
    cat: 'Licences',
    auth: 'Fire Service and Civil Defence',
    rep: 'Yearly',
    rule: 'Y 06-30',
    shift: 'Working day before',
    remind: '30, 14, 7, 1',
    law: 'Fire Prevention and Extinction Act 2003',
    miss: 'A fine, and an insurer that may not pay after a fire.',
    // factories, warehouses and some shops have one, and switch this on
    appliesTo: () => false,
    guide: writeGuide({
      summary:
        'Factories, warehouses and workshops need a fire licence. An inspector may look at exits and extinguishers before it is renewed.',
      before: ['The old licence', 'The trade licence', 'Proof that the extinguishers were checked'],
      steps: [
        { t: 'Check the building', d: 'Free the exits, test the alarm and refill old extinguishers.' },
        {
          t: 'Apply and pay',
          d: 'Hand in the form at your fire station.',
          doc: 'Receipt of the fire licence fee',
        },
        { t: 'Keep the new licence', d: 'Hang it up near the entrance.', doc: 'Fire licence' },
      ],
      notes: 'Whether your kind of building needs one, and whether yours really ends on 30 June.',
    }),
  },
  {
    id: 'OB-034',
    t: 'Renew the import or export registration',
    cat: 'Licences',
    auth: 'Imports and Exports (CCI&E)',
    rep: 'When it happens',
    rule: '',
    law: 'Importers, Exporters and Indentors (Registration) Order',
    miss: 'The bank opens no letter of credit, and goods wait at the port.',
    // who trades across the border switches this on
    appliesTo: () => false,
    guide: writeGuide({
      summary:
        'Whoever imports or exports goods holds a registration certificate (IRC or ERC). It runs for one to five years from its own day. Apply for the next one 60 days before it ends.',
      before: ['The old certificate', 'A valid trade licence', 'The proof of your last tax return'],
      steps: [
        {
          t: 'Add a task for the day',
          d: 'Take it from the certificate, so that you are reminded in time.',
        },
        {
          t: 'Pay the fee',
          d: 'Import fees rise with the yearly limit that you choose.',
          doc: 'Receipt of the fee',
        },
        { t: 'Apply', d: 'Hand in the renewal online, with copies of your papers.' },
        {
          t: 'Give your bank the new one',
          d: 'It needs the certificate before it handles your next shipment.',
          doc: 'Import or export registration certificate',
        },
      ],
      notes: 'Whether renewing for several years is cheaper for you.',
    }),
  },
  {
    id: 'OB-035',
    t: 'Extend the branch’s permission',
    cat: 'Licences',
    auth: 'BIDA',
    rep: 'When it happens',
    rule: '',
    law: 'BIDA guidelines for branch, liaison and representative offices',
    miss: 'The office may not go on working, and its bank stops payments.',
    // Compares the start of the type’s text, so rewording that type in the answers would drop this
    // entry without an error. The rule is empty, so applying alone puts no day into the calendar.
    appliesTo: ({ type }) => type.startsWith('Branch'),
    guide: writeGuide({
      summary:
        'A branch or liaison office of a foreign company works with a permission that ends on a fixed day. Apply for more time at least two months before.',
      before: [
        'The permission and its conditions',
        'Audited accounts of the office',
        'Proof of money received from abroad',
        'The parent company’s decision to go on',
      ],
      steps: [
        { t: 'Add a task for the day', d: 'Take it from the permission, so that you are reminded in time.' },
        {
          t: 'Apply',
          d: 'File the application with the papers and the fee.',
          ...OFFICIAL.investment,
          doc: 'Application to BIDA',
        },
        {
          t: 'Pass it on',
          d: 'Give the new permission to your bank, and file it with RJSC.',
          doc: 'Permission of the office',
        },
      ],
      notes: 'Which reports BIDA, the central bank and RJSC want from the office during the year.',
    }),
  },
  {
    id: 'OB-040',
    t: 'Renew the bonded warehouse licence',
    cat: 'Licences',
    auth: 'Customs Bond Commissionerate',
    rep: 'When it happens',
    rule: '',
    law: 'NBR SRO 13/2024',
    miss: 'No goods come in without duty until it is renewed.',
    // exporters who bring goods in without duty switch this on
    appliesTo: () => false,
    guide: writeGuide({
      summary:
        'Exporters who import without paying duty keep those goods in a bonded warehouse. Its licence runs for three years from its own day, with an audit in two of them.',
      before: ['The licence', 'The register of what came in and went out', 'A valid trade licence'],
      steps: [
        { t: 'Add a task for the day', d: 'Take it from the licence, so that you are reminded in time.' },
        { t: 'Be ready for the audits', d: 'Hold the register against the stock.', doc: 'Audit of the bond' },
        { t: 'Apply', d: 'Hand in the renewal with your papers.', doc: 'Bonded warehouse licence' },
      ],
    }),
  },
]

/**
 * Used by both the rule and the since of the trade licence, so that the two start from the same
 * day. The empty text for an unknown end is falsy, which lets each caller put its own fallback
 * behind ||.
 */
function licenceEnd({ facts }: CompanyAnswers) {
  // The facts are texts and may be blank, as for a company that has not filled in its details.
  // What isDay turns down counts as unknown, so it never reaches monthsAfter.
  return isDay(facts.tradeLicenceTo) ? facts.tradeLicenceTo : ''
}
