/*
 * Describes the income tax that a business owes on its own profit: the advance in four parts, the
 * yearly return, and the registration as a startup. The return exists twice, once for companies
 * and once for businesses whose profit is taxed with their owners, and a test on the type of
 * business gives each one of the two. The days follow from the end of the company's year and from
 * its incorporation, through helpers that other lists of the library use as well. Where no day can
 * be worked out, the rule is empty.
 */
import { isCompany } from '../../../model/compliance/setup'
import { endsInDecember, firstYearEnd } from './company-years'
import type { CompanyAnswers, Obligation } from './obligation'
import { OFFICIAL, writeGuide } from './write-guide'

/**
 * OB-010 and OB-011 begin with the first year end after incorporation. A company incorporated on
 * 2024-08-10 whose year ends in June gets 2025-06-30, as 08-10 is past 06-30; if its year ends in
 * December, it gets 2024-12-31. Without a date of incorporation that start is empty. OB-010 names
 * companyDay itself as its rule, which works although it stands further down, because function
 * declarations exist before the list is built.
 */
export const INCOME_TAX: Obligation[] = [
  {
    id: 'OB-009',
    t: 'Advance income tax',
    cat: 'Income tax',
    auth: 'NBR (income tax)',
    rep: 'Quarterly',
    rule: 'Q+0 D15',
    law: 'Income Tax Act 2023 s.154',
    miss: 'Interest on what was paid too little, added with the yearly return.',
    // Everybody gets this one, whatever they answered. The limits of Tk 10 lakh and Tk 6 lakh are
    // not tested in code: the summary asks whoever earned less to switch it off.
    appliesTo: () => true,
    guide: writeGuide({
      summary:
        'Whoever earned more than Tk 10 lakh in the last assessed year pays this year’s tax in four parts, while the year runs; new taxpayers from Tk 6 lakh on. If you earned less, switch this off in Filing rules.',
      before: [
        'Your last tax return or assessment',
        'Profit so far this year, and what you expect until it ends',
        'Certificates of tax that customers deducted from you',
      ],
      steps: [
        {
          t: 'Estimate the year’s tax',
          d: 'Start from last year’s tax. Use your own estimate if this year will be clearly better or worse.',
          doc: 'Estimate of this year’s tax',
        },
        {
          t: 'Take off what is paid already',
          d: 'Tax that customers or your bank deducted counts. Pay a quarter of what is left with each part.',
        },
        {
          t: 'Pay it',
          d: 'Pay by automated challan with your e-TIN, as advance tax of this income year.',
          ...OFFICIAL.challan,
          doc: 'Advance tax challan',
        },
      ],
      links: [OFFICIAL.nbr],
      notes:
        'Whether you have to pay in your first years, and the limit in force. If your year ends on 31 December, ask which instalments belong to which year.',
    }),
  },
  {
    id: 'OB-010',
    t: 'Company tax return',
    cat: 'Income tax',
    auth: 'NBR (income tax)',
    rep: 'Yearly',
    rule: companyDay,
    ofYear: true,
    since: firstYearEnd,
    remind: '60, 30, 14, 7, 3, 1, 0',
    law: 'Income Tax Act 2023 s.166, s.170, s.174',
    miss: 'After the day: 2% of the tax, at least Tk 25,000. After 30 June: 10%, at least Tk 5,000. Exemptions may be lost.',
    // The exact opposite of the test of OB-011, so each type of business has one of the two
    // returns, never both and never none. isOwnersOwn is a constant at the end of the file: it may
    // be called in here, since this runs later, but naming it directly as the value of appliesTo
    // would fail while the module loads.
    appliesTo: ({ type }) => !isOwnersOwn(type),
    guide: writeGuide({
      summary:
        'The yearly return tells the tax office what the company earned and what tax it owes. It rests on audited accounts, so begin months before.',
      needs: ['OB-107'],
      before: [
        'The audited accounts, with the auditor’s document verification code (DVC)',
        'Challans of advance tax, and certificates of tax deducted from you',
        'The year’s withholding tax returns',
        'Proofs of return of your employees and suppliers',
      ],
      steps: [
        {
          t: 'Have the accounts audited',
          d: 'The auditor signs them and takes out a DVC. The board approves them before they are filed.',
          doc: 'Audited accounts',
        },
        {
          t: 'Work out the tax',
          d: 'Your tax practitioner turns the profit in the accounts into taxable income. Compare the result with the minimum tax on your sales.',
          doc: 'Tax computation',
        },
        {
          t: 'Pay what is left',
          d: 'Take off advance tax and what was deducted from you. Pay the rest by automated challan.',
          ...OFFICIAL.challan,
          doc: 'Income tax challan',
        },
        {
          t: 'File the return',
          d: 'Hand it in with the accounts and the computation, online or at your tax circle.',
          ...OFFICIAL.nbr,
          doc: 'Filed tax return',
        },
        {
          t: 'Show the proof',
          d: 'Hang the proof of submission up where visitors see it. Banks, licence offices and customers ask for it, too.',
          doc: 'Proof of return (PSR)',
        },
      ],
      notes:
        'The rate and the minimum tax for your kind of business, and what else goes with the return, such as a statement of dealings with related companies abroad. Ask also whether the VAT office still wants the audited accounts within six months after June.',
    }),
  },
  {
    id: 'OB-011',
    t: 'Tax return of the business',
    cat: 'Income tax',
    auth: 'NBR (income tax)',
    rep: 'Yearly',
    // A partnership files like a company, so it takes the company's day: 15 March, or 15 September
    // if its year ends in December. A sole proprietor's profit goes into a personal return, which
    // is due on 31 December whatever the year end of the business. The type is compared as a whole
    // here, while the test below looks only at how it begins, so a new wording for partnerships
    // has to be entered in both.
    rule: company => (company.type === 'Partnership' ? companyDay(company) : 'Y 12-31'),
    opens: 'Y 07-01',
    ofYear: true,
    since: firstYearEnd,
    shift: 'Working day before',
    remind: '30, 14, 7, 3, 1, 0',
    law: 'Income Tax Act 2023 s.166, s.174',
    miss: 'An owner pays 2% more tax from January, at least Tk 3,000, and 5% from April, at least Tk 5,000. A partnership pays extra from the day after.',
    // Types that begin with "Partnership" or "Sole" come here, and the rest go to OB-010. The
    // match is at the start and minds capitals, so a type that merely contains one of these words
    // counts as a company.
    appliesTo: ({ type }) => isOwnersOwn(type),
    guide: writeGuide({
      summary:
        'The profit of a sole proprietorship goes into its owner’s own return. It is due by 31 December; until 30 September it costs 5% less, at most Tk 25,000. A partnership files one of its own by 15 March, like a company, and each partner names their share in theirs.',
      before: [
        'Income and costs of the year from July to June',
        'Bank statements to 30 June',
        'Certificates of tax that was deducted from you',
        'What the owner or the partners own and owe',
      ],
      steps: [
        {
          t: 'Close the year',
          d: 'Add up sales, costs and what is left. Keep the bills that show it.',
          doc: 'Accounts of the year',
        },
        {
          t: 'Fill in the return',
          d: 'Enter the business income and everything else that was earned. The page works out the tax.',
          ...OFFICIAL.eReturn,
        },
        {
          t: 'Pay and submit',
          d: 'Pay what is left on the same page or by automated challan, then submit.',
          ...OFFICIAL.challan,
          doc: 'Income tax challan',
        },
        {
          t: 'Show the proof',
          d: 'Download the proof of submission and hang it up in the shop or office.',
          doc: 'Proof of return (PSR)',
        },
      ],
      notes:
        'Whether a partnership can file online, and whether its accounts have to be audited. For owners, an older rule that names 30 November may still stand: whoever files by then is safe either way.',
    }),
  },
  {
    id: 'OB-019',
    t: 'Register as a startup',
    cat: 'Income tax',
    auth: 'NBR',
    rep: 'Once',
    // The end of June in the calendar year after incorporation, whenever the company's own year
    // ends. Incorporated on 2024-02-10 or on 2024-11-20, it has until 2025-06-30 in both cases, so
    // an early start in the year gives more time. The year is read from the first four characters,
    // which is why the date has to begin with it.
    rule: ({ incorporated }) => incorporated && `${Number(incorporated.slice(0, 4)) + 1}-06-30`,
    shift: 'Working day before',
    remind: '90, 30, 14, 7, 3, 1, 0',
    law: 'Income Tax Act 2023, rules for startups',
    miss: 'The tax benefits of registered startups are lost for good.',
    // Dates are compared as texts, which holds as long as year, month and day stand in this order
    // with leading zeros. The day itself is left out: 2023-07-01 doesn't count, 2023-07-02 does.
    // An empty date sorts before every other text, so a company that hasn't said when it was
    // incorporated doesn't get this task, and the empty rule above does no harm.
    appliesTo: ({ type, incorporated }) => isCompany(type) && incorporated > '2023-07-01',
    guide: writeGuide({
      summary:
        'A young company with a new product or service can register as a startup and pay less tax for some years. It can do so only until 30 June of the year after its incorporation.',
      before: [
        'Certificate of incorporation, Memorandum and Articles',
        'e-TIN and trade licence',
        'A page or two on what is new about what you do',
      ],
      steps: [
        {
          t: 'Check whether you are one',
          d: 'Compare your company with the conditions: what it does, how it came about and how much it sells. If it isn’t one, mark this task as not needed.',
        },
        {
          t: 'Write the application',
          d: 'Company secretarial has the letter to the NBR ready, with your details filled in.',
          doc: 'Application as a startup',
        },
        {
          t: 'Hand it in',
          d: 'Take it to the NBR with copies of your papers, and have your own copy stamped.',
          ...OFFICIAL.nbr,
          doc: 'Stamped copy of the application',
        },
        {
          t: 'Keep the certificate',
          d: 'Write its number into Company details. Invoice without VAT only once you hold it.',
          doc: 'Startup certificate',
        },
      ],
      notes: 'The conditions in force, and which taxes the registration really lifts for you.',
    }),
  },
]

/** For all who aren't people, partnerships too. */
function companyDay(company: CompanyAnswers) {
  // Both days lie eight and a half months after the end of the year: from 31 December to 15
  // September, and from 30 June to 15 March. Any answer other than 31 December is treated as June,
  // a missing one too. OB-010 uses this for companies, and OB-011 for partnerships, so a new
  // deadline here moves both.
  return endsInDecember(company) ? 'Y 09-15' : 'Y 03-15'
}

/** Its profit is taxed with those who own it. */
const isOwnersOwn = (type: string) => /^(Partnership|Sole)/.test(type)
