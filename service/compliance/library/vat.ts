/*
 * Lists the VAT obligations and works out in which periods returns are filed monthly and in which
 * quarterly. The return and the VAT held back each come as a monthly and a quarterly entry that
 * share their texts. Two things decide between the pair: `appliesTo` says which one holds today,
 * while `times` gives the periods of each, so that a period from before a switch stays with the
 * entry that covered it. Those periods come from vatReturnTimes, which rebuilds them from today's
 * answer and the recorded switches.
 */
import { isCompany } from '../../../model/compliance/setup'
import { addDays, isDay, monthStart } from '../../../model/dates'
import { filesMonthly } from '../turns'
import type { CompanyAnswers, Obligation } from './obligation'
import { OFFICIAL, writeGuide } from './write-guide'

/**
 * A start that is empty or not a full day falls back to the day the company began. OB-003, OB-004
 * and OB-042 begin here; OB-005 doesn't, because VAT is held back before registration too.
 */
const registeredFrom = ({ incorporated, facts: { vatFrom } }: CompanyAnswers) =>
  isDay(vatFrom) ? vatFrom : incorporated

/** Before it everybody filed each month. */
const FIRST_QUARTER = '2026-07-01'

/** From which day on returns are filed each month, and from which each quarter. */
export function vatReturnTimes({ turns, vatReturns }: Pick<CompanyAnswers, 'turns' | 'vatReturns'>) {
  // Switches without a day are dropped, since they can't bound a period. They then don't count for
  // the parity in the next line either.
  const turned = turns?.vatReturns.flatMap(({ from }) => from || []) ?? []
  // Works backwards from today's answer: each switch flips it, so an odd number of switches means
  // that the company began with the opposite. Monthly today after one switch gives true === true,
  // so it began quarterly. Monthly today without a switch gives true === false, so it has filed
  // monthly throughout.
  const beganQuarterly = filesMonthly({ vatReturns }) === (turned.length % 2 === 1)
  // The empty first entry is the open beginning, when everybody filed monthly. A company that
  // began quarterly gets the general start of quarters as its next entry; for one that stayed
  // monthly, its own first switch takes that place. Either way monthly and quarterly alternate
  // from here on, which the next step relies on.
  const begins = ['', ...(beganQuarterly ? [FIRST_QUARTER] : []), ...turned]
  return begins.map((from, nth) => {
    const next = begins[nth + 1]
    // Even places are monthly and odd ones quarterly. For a company that is monthly again from
    // 2027-01-01 on, the three periods are monthly to 2026-06-30, quarterly from 2026-07-01 to
    // 2026-12-31, and monthly from then on.
    const returns = nth % 2 ? ('quarterly' as const) : ('monthly' as const)
    // Each period ends the day before the next begins, so they neither overlap nor leave a gap.
    // The last one has no end: '9999' sorts after the days in use when compared as text.
    return { returns, from, to: next ? addDays(next, -1) : '9999' }
  })
}

/**
 * Without VAT registration the result is undefined, which sets no limit on the times. A registered
 * company that never filed in the given rhythm gets an empty list instead, so the two must not be
 * treated alike.
 */
const timesWith = (returns: 'monthly' | 'quarterly', company: CompanyAnswers) =>
  company.vat
    ? vatReturnTimes(company)
        .filter(time => time.returns === returns)
        .map(({ from, to }) => ({ from, to }))
    : undefined

/** The quarterly and the monthly one differ only in their days. */
const VAT_RETURN = {
  t: 'VAT return',
  cat: 'VAT',
  auth: 'NBR (VAT)',
  law: 'VAT and SD Act 2012 s.64, s.85, s.127',
  miss: 'Tk 2,000 for the late return, and 1% interest a month on VAT that isn’t paid.',
  guide: writeGuide({
    summary:
      'The return (Mushak-9.1) tells the VAT office what you sold and bought, and what VAT you owe. File it also when you sold nothing.',
    before: [
      'Your sales invoices (Mushak-6.3) of the period',
      'Your purchase invoices with the supplier’s BIN',
      'Certificates of VAT that customers held back (Mushak-6.6)',
      'The login of your VAT account',
    ],
    steps: [
      {
        t: 'Close the registers',
        d: 'Complete the purchase and sales registers of each month. Every invoice needs a number, a date and the right BIN.',
        doc: 'VAT registers',
      },
      {
        t: 'Work out what you owe',
        d: 'Take the VAT on your purchases and the VAT that customers held back off the VAT on your sales.',
      },
      {
        t: 'Pay it',
        d: 'Pay by automated challan, in the company’s name and with its BIN. Skip this when nothing is due.',
        ...OFFICIAL.challan,
        doc: 'VAT challan',
      },
      {
        t: 'File the return',
        d: 'Fill in Mushak-9.1 in your VAT account, or 9.1.1 as a trader, enter the challan number and submit.',
        ...OFFICIAL.vat,
        doc: 'Filed VAT return (Mushak-9.1)',
      },
    ],
    docs: ['Acknowledgement of the VAT return'],
    links: [OFFICIAL.vat],
    notes:
      'Which of your purchases count as input VAT, and whether any of your sales are exempt. Exports carry 0% and leave you your input VAT; exempt sales don’t. Since 1 July 2026 returns are quarterly unless you chose monthly ones. By one reading of the law, everybody files monthly again since 1 October 2026: ask before you rely on quarters.',
  }),
} as const

/** Whoever is registered pays it with the return, so that it follows how often that is filed. */
const HELD_BACK = {
  t: 'Pay the VAT held back',
  cat: 'VAT',
  auth: 'NBR (VAT)',
  law: 'VAT and SD Act 2012 s.49',
  miss: 'You owe the VAT yourself, with interest for each month.',
  guide: writeGuide({
    summary:
      'Companies hold back the VAT on many services that they buy, and pay it to the government for the supplier. If you are registered for VAT, it goes with your VAT return; otherwise it has a challan of its own, and so has the VAT on rent.',
    before: [
      'The supplier bills and rent receipts of the period',
      'The BIN of each supplier',
      'What you held back from each of them',
    ],
    steps: [
      {
        t: 'List what you held back',
        d: 'Go through the payments of the period. Most services have 15%; construction, garages and suppliers by tender 10%; IT services and restaurants 5%. Goods from their maker with a Mushak-6.3 have none.',
        doc: 'List of VAT held back',
      },
      {
        t: 'Pay it',
        d: 'Registered: add the total to what your VAT return comes to, and pay both together. Not registered, and for rent in any case: pay it by automated challan within 15 days of paying the supplier. If you held nothing back, mark this task as not needed.',
        ...OFFICIAL.challan,
        doc: 'Challan for VAT held back',
      },
      {
        t: 'Give each supplier the certificate',
        d: 'They need it to get credit for the VAT. Fill in Mushak-6.6 and send it within three working days of filing your return.',
        doc: 'VAT certificates (Mushak-6.6)',
      },
    ],
    links: [OFFICIAL.vat],
    notes: 'The rate for each service, and which suppliers are exempt.',
  }),
} as const

/**
 * The shared objects are spread while this list is built, so VAT_RETURN, HELD_BACK and
 * registeredFrom have to stand above it. `holdsVatBack` may stand below, because it is reached
 * only when one of the functions here is called. Both entries of a pair hold the same guide
 * object: a change to one guide shows in the other.
 */
export const VAT: Obligation[] = [
  {
    ...VAT_RETURN,
    id: 'OB-003',
    rep: 'Quarterly',
    rule: 'Q+1 D15',
    since: registeredFrom,
    // Also gives periods that are over. A company that went back to monthly returns on 2027-01-01
    // no longer passes the test below, but still owes the quarterly returns up to 2026-12-31.
    times: company => timesWith('quarterly', company),
    // Together with the test of OB-004 this splits the registered companies in two: each has
    // exactly one of the two returns today, and an unregistered company has neither.
    appliesTo: company => company.vat && !filesMonthly(company),
  },
  {
    ...VAT_RETURN,
    id: 'OB-004',
    rep: 'Monthly',
    rule: 'M+1 D15',
    since: registeredFrom,
    // The first monthly period has no beginning of its own, so it is `since` that keeps months
    // before registration out.
    times: company => timesWith('monthly', company),
    appliesTo: company => company.vat && filesMonthly(company),
  },
  {
    ...HELD_BACK,
    id: 'OB-005',
    rep: 'Monthly',
    rule: 'M+1 D15',
    // The check on holding back comes first: `times` are owed even where the obligation doesn't
    // apply, so a company that holds nothing back must not get any.
    times: company => (holdsVatBack(company) ? heldMonthly(company) : undefined),
    // Without registration there is no return to set the rhythm, so the monthly entry applies
    // whatever the answer about returns says. Registered companies follow their returns, and those
    // with quarterly ones go to OB-042.
    appliesTo: company => holdsVatBack(company) && (!company.vat || filesMonthly(company)),
  },
  {
    ...HELD_BACK,
    id: 'OB-042',
    rep: 'Quarterly',
    rule: 'Q+1 D15',
    since: registeredFrom,
    // Needs the same check as OB-005, for the same reason. These periods aren't stretched as in
    // heldMonthly: the quarterly entry begins with the registration through `since`, and the time
    // before belongs to OB-005.
    times: company => (holdsVatBack(company) ? timesWith('quarterly', company) : undefined),
    appliesTo: company => holdsVatBack(company) && company.vat && !filesMonthly(company),
  },
  {
    id: 'OB-020',
    t: 'Register for VAT',
    cat: 'VAT',
    auth: 'NBR (VAT)',
    rep: 'When it happens',
    rule: '',
    law: 'VAT and SD Act 2012 s.4 to s.8',
    miss: 'A fine of Tk 10,000, and the VAT of the time without registration out of your own pocket.',
    // The opposite of the test of OB-021. Once the answer about VAT turns to yes, this entry gives
    // way to that one and to the returns.
    appliesTo: ({ vat }) => !vat,
    guide: writeGuide({
      summary:
        'A business must register within 15 days once it sold for more than Tk 50 lakh in 12 months. Whoever bids for tenders, imports, exports or has branches registers whatever they sell. Trade licences, business accounts and loans ask for a BIN as well.',
      before: [
        'Your e-TIN certificate and trade licence',
        'The certificate of incorporation, for a company',
        'The owner’s or directors’ national identity cards',
        'Your bank account number',
      ],
      steps: [
        {
          t: 'Check whether you must',
          d: 'Add up the sales of the last 12 months. From Tk 30 lakh on you pay 4% turnover tax instead, and apply for that within 30 days.',
        },
        {
          t: 'Apply',
          d: 'Open an account and fill in the registration form (Mushak-2.1). It is free.',
          ...OFFICIAL.vat,
        },
        {
          t: 'Hang up the certificate',
          d: 'The BIN certificate (Mushak-2.3) has to be where customers see it.',
          doc: 'VAT registration (BIN) certificate',
        },
        {
          t: 'Say so here',
          d: 'Change your answers in Company details. The VAT returns are then added by themselves.',
        },
      ],
      notes: 'Whether your kind of business has to register below the limit.',
    }),
  },
  {
    id: 'OB-043',
    t: 'Turnover tax return',
    cat: 'VAT',
    auth: 'NBR (VAT)',
    rep: 'When it happens',
    rule: '',
    asks: 'Ask the VAT office when your turnover tax return is due',
    law: 'VAT and SD Act 2012, rules for turnover tax',
    miss: 'A fine, and interest on tax that isn’t paid.',
    // The field is optional, and an unset one has to count as no. As the due code is empty, the
    // task named in `asks` stands in until somebody sets the day.
    appliesTo: ({ isEnlisted }) => Boolean(isEnlisted),
    guide: writeGuide({
      summary:
        'A company under turnover tax pays 4% of its sales and files Mushak-9.2, not the VAT return. VexoKX doesn’t know for certain when yours is due: ask the VAT office, and set the day under Tools › Filing rules. The tasks then make themselves.',
      before: ['Your sales of the period', 'The login of your VAT account'],
      steps: [
        {
          t: 'Add up the sales',
          d: 'Once they pass Tk 50 lakh in 12 months, register for VAT within 15 days.',
          doc: 'Sales of the period',
        },
        {
          t: 'Pay the tax',
          d: 'Pay 4% of them by automated challan, in the company’s name and with its BIN.',
          ...OFFICIAL.challan,
          doc: 'Turnover tax challan',
        },
        {
          t: 'File the return',
          d: 'Fill in Mushak-9.2 in your VAT account, enter the challan number and submit.',
          ...OFFICIAL.vat,
          doc: 'Filed turnover tax return (Mushak-9.2)',
        },
      ],
      notes: 'Whether you file each month or each quarter, by which day, and what a late return costs.',
    }),
  },
  {
    id: 'OB-021',
    t: 'Tell the VAT office what changed',
    cat: 'VAT',
    auth: 'NBR (VAT)',
    rep: 'When it happens',
    rule: '',
    law: 'VAT and SD Act 2012 s.14',
    miss: 'A fine, and invoices that customers may not be able to use for their input VAT.',
    appliesTo: ({ vat }) => vat,
    guide: writeGuide({
      summary:
        'A new address, name, owner, bank account or line of business has to be in your VAT registration as well. Report it as soon as it happens.',
      before: ['The paper that shows the change', 'The login of your VAT account'],
      steps: [
        {
          t: 'Compare what is registered',
          d: 'Look through your VAT account: often more than one entry is out of date.',
        },
        {
          t: 'Change the registration',
          d: 'Ask for an amendment in your VAT account and attach the paper.',
          ...OFFICIAL.vat,
        },
        {
          t: 'Keep the new certificate',
          d: 'Download it, hang it up, and use what it says on your invoices.',
          doc: 'VAT registration (BIN) certificate',
        },
      ],
      notes:
        'Within how many days you must report it (plan with 15), and whether a move to another VAT division needs a new registration.',
    }),
  },
]

/** Before a company registers, too. */
function heldMonthly(company: CompanyAnswers) {
  const registered = registeredFrom(company)
  // Ends with the month before the one of registration: for 2026-09-10 that is 2026-08-31. An
  // empty day is passed on as it is, so no date is worked out from it.
  const unregistered = registered && addDays(monthStart(registered), -1)
  // Only the first period, the one without a beginning, can be stretched. With registration on
  // 2026-09-10 and quarterly returns, it would end on 2026-06-30; it now runs to 2026-08-31, so
  // July and August are still covered by the month. An end that is already later stays, '9999'
  // included. For an unregistered company there are no periods, and the result is undefined.
  return timesWith('monthly', company)?.map(({ from, to }) => ({
    from,
    to: !from && to < unregistered ? unregistered : to,
  }))
}

/**
 * Two conditions have to meet: there are payments from which VAT can be held back, and the
 * organisation is of a kind that holds it back. Branches and NGOs are let in by the start of their
 * type as text, next to what isCompany accepts, so a renamed type would drop out of OB-005 and
 * OB-042 without an error.
 */
const holdsVatBack = ({ type, rent, suppliers }: CompanyAnswers) =>
  (rent || suppliers) && (isCompany(type) || /^(Branch|NGO)/.test(type))
