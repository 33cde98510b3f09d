/*
 * Describes the income tax that a company keeps back from others and pays to the government: each
 * month for suppliers and rent, in June on a tighter schedule, and whenever a supplier abroad is
 * paid. The first two share one test and overlap on purpose, as June's payments fall under both.
 * The third has no day of its own and waits until it happens. Which of them a company gets depends
 * on its answers about rent and suppliers.
 */
import type { CompanyAnswers, Obligation } from './obligation'
import { OFFICIAL, writeGuide } from './write-guide'

/**
 * Kept apart from the guide as one sentence, which the summary of OB-008 takes in as it stands. It
 * has to read well at the end of a paragraph. By it, tax deducted on 10 June is paid by the 17th,
 * and tax deducted on 24 June by the 25th.
 */
export const JUNE_DEADLINES =
  'What you deduct until 20 June is paid within 7 days, later in June on the next day, and on the last working day of June the same day.'

/**
 * The ids OB-007 and OB-008 are also named in placed-papers.ts, where a challan for suppliers,
 * contractors or rent is matched with the tasks of both: whoever changes an id here has to change
 * it there. What is deducted in March is due on 14 April. June would by the same rule wait until
 * 14 July, so OB-008 asks for it by 30 June, and moves to the working day before where that day is
 * free. Its last step has the same challan put on the monthly task, so that nobody pays twice.
 */
export const DEDUCTED_TAX: Obligation[] = [
  {
    id: 'OB-007',
    t: 'Pay tax deducted from suppliers and rent',
    cat: 'Tax deducted at source',
    auth: 'NBR (income tax)',
    rep: 'Monthly',
    rule: 'M+1 D14',
    law: 'Income Tax Act 2023 s.89, s.90, s.109, s.143, s.145',
    miss: 'You owe the tax yourself, and 50% on top.',
    appliesTo: deductsFromPayees,
    guide: writeGuide({
      summary:
        'When you pay a supplier, contractor or landlord, you deduct income tax from their bill and pay it to the government. What you deducted in a month is due by the 14th of the next.',
      before: [
        'The month’s payments to suppliers, contractors and landlords',
        'The e-TIN and the proof of return of each: without one, the rate is half as much again',
        'The rate for each payment: “Paying a supplier” in Tools works it out',
      ],
      steps: [
        {
          t: 'List what you deducted',
          d: 'For each payment: who, what for, how much, which rate. It is taken of the highest of contract, bill and payment. If you deducted nothing, mark this task as not needed.',
          doc: 'List of tax deducted',
        },
        {
          t: 'Pay it',
          d: 'Pay by automated challan, one for each kind of payment. June is due earlier: OB-008.',
          ...OFFICIAL.challan,
          doc: 'Challan for tax deducted',
        },
        {
          t: 'Give out the certificates',
          d: 'Each payee gets a certificate with the challan number. They need it for their own return.',
          doc: 'Certificates of tax deducted',
        },
      ],
      links: [OFFICIAL.nbr],
      notes:
        'The rate for unusual services: meeting fees have 20%, advertising 5%, catering, events, couriers and transport 2%; cleaning, security and staffing 10% of the commission or 1% of the bill, whichever is more. Sole proprietors and small partnerships have to deduct only in some cases: ask, and switch this off if you don’t.',
    }),
  },
  {
    id: 'OB-008',
    t: 'Pay June’s tax from suppliers and rent',
    cat: 'Tax deducted at source',
    auth: 'NBR (income tax)',
    rep: 'Yearly',
    rule: 'Y 06-30',
    opens: 'Y 06-01',
    shift: 'Working day before',
    law: 'Income Tax Act 2023 s.143, rules on deducted tax',
    miss: 'You owe the tax yourself, and 50% on top.',
    appliesTo: deductsFromPayees,
    guide: writeGuide({
      summary: `The government’s year ends on 30 June, so tax that you deduct in June doesn’t wait until 14 July. ${JUNE_DEADLINES}`,
      before: ['June’s payments to suppliers, contractors and landlords'],
      steps: [
        {
          t: 'Pay bills early',
          d: 'Settle June’s bills in its first three weeks where you can. That leaves days for the challan.',
        },
        {
          t: 'Pay the tax',
          d: 'Pay each week what you deducted by automated challan, and after 20 June each day.',
          ...OFFICIAL.challan,
          doc: 'Challan for June’s deducted tax',
        },
        {
          t: 'Close the task that is due in July',
          d: 'What this pays needn’t be paid again: put the same challan on June’s task of OB-007.',
        },
      ],
    }),
  },
  {
    id: 'OB-036',
    t: 'Pay a supplier abroad',
    cat: 'Tax deducted at source',
    auth: 'NBR',
    rep: 'When it happens',
    rule: '',
    law: 'Income Tax Act 2023 s.119; VAT and SD Act 2012 s.20',
    miss: 'You owe the tax yourself, and the cost may not count in your own return.',
    // Rent alone doesn't count here. A company that pays a landlord but no suppliers gets the two
    // obligations above and not this one. The empty rule means that no day is set in advance; the
    // 14th of the next month stands only in the guide.
    appliesTo: ({ suppliers }) => suppliers,
    guide: writeGuide({
      summary:
        'Software, licences and services from abroad are taxed here, also when they are paid by card. You deduct the income tax, or pay it on top, and owe 15% VAT.',
      before: ['The invoice or contract', 'The bank’s or card’s record of the payment'],
      steps: [
        {
          t: 'Work out the tax',
          d: '“Paying a supplier” in Tools knows the usual rates, and what it costs if the supplier wants the full amount.',
        },
        {
          t: 'Pay the VAT',
          d: 'The bank takes it with a transfer unless you show a challan. For a card payment, pay it yourself.',
          ...OFFICIAL.challan,
          doc: 'VAT challan for the payment abroad',
        },
        {
          t: 'Pay the income tax',
          d: 'Pay it by the 14th of the next month, with your other deductions.',
          ...OFFICIAL.challan,
          doc: 'Income tax challan for the payment abroad',
        },
      ],
      notes: 'Whether a tax treaty with the supplier’s country lowers the rate, and how to apply for that.',
    }),
  },
]

/**
 * Used by the monthly obligation and by June's, so that a company has either both or neither. It
 * is a function declaration because the list above names it while the module still loads.
 */
function deductsFromPayees({ rent, suppliers }: CompanyAnswers) {
  // One of the two answers is enough: rent without suppliers is true, and only a no to both leaves
  // the company without these tasks.
  return rent || suppliers
}
