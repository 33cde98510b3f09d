/*
 * Lists the recurring pay duties of a company: salaries, the tax deducted from them, the quarterly
 * return and the yearly work around employees' own tax returns. Each entry is plain data with a
 * due code, a text for what follows if it is missed, a guide built once by writeGuide when the
 * module loads, and a test on the company's answers that picks whether it applies. The guides hang
 * together through ids: OB-002 needs OB-001, OB-006 needs OB-002, and OB-107 needs OB-016. OB-017
 * takes June out of the monthly rhythm of OB-002, so the texts and days of these two have to
 * agree.
 */
import { JUNE_DEADLINES } from './deducted-tax'
import type { CompanyAnswers, Obligation } from './obligation'
import { OFFICIAL, writeGuide } from './write-guide'

/** The Salary page knows these by their ids, and finds their month, quarter or year in the title. */
export const PAYROLL: Obligation[] = [
  {
    id: 'OB-001',
    t: 'Pay salaries',
    cat: 'Payroll & people',
    auth: 'Employees',
    rep: 'Monthly',
    rule: 'M+1 D7',
    shift: 'Working day before',
    law: 'Labour Act 2006 s.123',
    miss: 'Employees can claim their pay, with compensation, at the labour court.',
    appliesTo: paysSalaries,
    guide: writeGuide({
      summary:
        'Everybody is paid within seven working days after the month ends. The salary sheet works out pay and tax, and makes the file for the tax office.',
      before: [
        'Who joined, left or had a raise this month',
        'Unpaid leave, overtime and bonuses',
        'Enough money in the salary account',
      ],
      steps: [
        {
          t: 'Complete the salary sheet',
          d: 'It is filled in from the employee profiles. Check what changed, and the tax of each person.',
        },
        {
          t: 'Have it approved',
          d: 'Whoever may approve pay looks at the total and locks the month.',
          doc: 'Approved salary sheet',
        },
        {
          t: 'Pay everybody',
          d: 'Send the bank its salary advice. Salaries paid in cash may not count as a cost for tax.',
          doc: 'Bank’s proof of payment',
        },
        { t: 'Send the pay slips', d: 'Open the pay documents of the month and e-mail them.' },
      ],
      notes: 'Above which amount a salary has to go through a bank.',
    }),
  },
  {
    id: 'OB-002',
    t: 'Pay the salary tax',
    cat: 'Payroll & people',
    auth: 'NBR (income tax)',
    rep: 'Monthly',
    rule: 'M+1 D14',
    law: 'Income Tax Act 2023 s.86, s.143',
    miss: 'The company owes the tax itself, and 50% on top.',
    appliesTo: paysSalaries,
    guide: writeGuide({
      summary:
        'The tax that you deducted from a month’s salaries goes to the government by the 14th of the next month. Employees whose income is below the limit have none deducted.',
      needs: ['OB-001'],
      before: ['The approved salary sheet of the month', 'The 12-digit e-TIN of every employee'],
      steps: [
        {
          t: 'Take the amount from the sheet',
          d: 'It stands above as the tax to deposit. Nothing deducted this month? Then skip the payment.',
        },
        {
          t: 'Pay it',
          d: 'Pay by automated challan as tax deducted from salaries. June is due earlier: OB-017.',
          ...OFFICIAL.challan,
          doc: 'Salary tax challan',
        },
        {
          t: 'Declare each employee',
          d: 'Download the eTDS files and upload them on the tax office’s page, with the challan number. Include those without tax.',
          ...OFFICIAL.nbr,
          doc: 'Proof of the eTDS upload',
        },
      ],
      notes:
        'Which benefits count as salary, such as a flat or shares from the company. A car for private use counts as Tk 15,000 a month up to 1,500 cc, 20,000 up to 2,000, 30,000 up to 2,500, and 50,000 above.',
    }),
  },
  {
    id: 'OB-006',
    t: 'Withholding tax return',
    cat: 'Payroll & people',
    auth: 'NBR (income tax)',
    rep: 'Quarterly',
    rule: 'Q+1 D25',
    law: 'Income Tax Act 2023 s.177, s.266',
    miss: '10% of the last assessed tax, at least Tk 5,000, and Tk 1,000 for each month.',
    // Wider than paysSalaries, because this return gathers the tax from three kinds of payment and
    // a single yes is enough. A company without employees that rents an office (salaries false,
    // rent true) gets this entry and none of the others in this list. With all three answers false
    // it falls away. The test looks at the answers and not at amounts, which suits the guide: the
    // return is filed also for a quarter in which nothing was deducted. Another kind of payment
    // with deducted tax would need its answer added here and its name in the guide.
    appliesTo: ({ salaries, rent, suppliers }) => salaries || rent || suppliers,
    guide: writeGuide({
      summary:
        'Four times a year you report all the income tax that you deducted: from salaries, rent and suppliers. The challans of the three months are the proof.',
      needs: ['OB-002', 'OB-007'],
      before: [
        'The salary sheets of the three months',
        'The lists of tax deducted from suppliers and rent',
        'All challans of the three months',
      ],
      steps: [
        {
          t: 'Add up the quarter',
          d: 'Total what you deducted for each kind of payment, and hold it against the challans. Pay what is missing first.',
          doc: 'Summary of the quarter’s deductions',
        },
        {
          t: 'Fill in the return',
          d: 'Enter payments, tax and challan numbers. File it also for a quarter in which you deducted nothing.',
        },
        {
          t: 'Hand it in',
          d: 'File it online or at your tax circle, and keep the acknowledgement.',
          ...OFFICIAL.nbr,
          doc: 'Filed withholding tax return',
        },
      ],
      notes: 'The form and the day in force: both have changed more than once in the last years.',
    }),
  },
  {
    id: 'OB-016',
    t: 'Remind employees of their tax returns',
    cat: 'Payroll & people',
    auth: 'NBR (income tax)',
    rep: 'Yearly',
    rule: 'Y 12-31',
    opens: 'Y 07-01',
    shift: 'Working day before',
    remind: '60, 30, 14, 3',
    law: 'Income Tax Act 2023 s.145, s.166, s.264',
    miss: 'Employees pay 2% more tax from January, at least Tk 3,000, and 5% from April, at least Tk 5,000. You lack the proof that you need from them.',
    appliesTo: paysSalaries,
    guide: writeGuide({
      summary:
        'People with taxable income file their own return by 31 December. Until 30 September they save 5% of the tax, at most Tk 25,000. They need a certificate from you that shows what they earned and what tax you deducted.',
      before: ['The salary months from July to June, all approved'],
      steps: [
        {
          t: 'Give everybody their salary certificate',
          d: 'The list above makes them, one for each employee.',
        },
        {
          t: 'Tell them the day',
          d: 'Ask for the proof of submission at the same time: the button above asks everybody at once.',
        },
        {
          t: 'Help with the page',
          d: 'Filing online takes about half an hour, and the proof can be downloaded right away.',
          ...OFFICIAL.eReturn,
        },
        { t: 'Tick who has filed', d: 'Tick each person once their proof has come.' },
      ],
      notes:
        'Whether the tax office has moved the day this year. An older rule that names 30 November may still stand: whoever files by then is safe either way.',
    }),
  },
  {
    id: 'OB-017',
    t: 'Pay June’s salary tax',
    cat: 'Payroll & people',
    auth: 'NBR (income tax)',
    rep: 'Yearly',
    rule: 'Y 06-30',
    opens: 'Y 06-01',
    shift: 'Working day before',
    remind: '14, 7, 3, 1, 0',
    law: 'Income Tax Act 2023 s.86, s.143, rules on deducted tax',
    miss: 'The company owes the tax itself, and 50% on top.',
    appliesTo: paysSalaries,
    guide: writeGuide({
      summary: `The government’s year ends on 30 June, so June’s salary tax doesn’t wait until 14 July. ${JUNE_DEADLINES} It is also the last chance to put right what you deducted in the year.`,
      before: ['June’s salary sheet, ready a week early', 'The year’s challans of salary tax'],
      steps: [
        {
          t: 'Compare the year',
          d: 'Hold each person’s tax for the year against what you deducted. Settle the difference with June’s pay.',
        },
        {
          t: 'Pay June’s tax',
          d: 'Pay by automated challan, as soon after the salaries as the days above ask.',
          ...OFFICIAL.challan,
          doc: 'June’s salary tax challan',
        },
        {
          t: 'Declare it',
          d: 'Upload June’s eTDS files with the challan number.',
          ...OFFICIAL.nbr,
          doc: 'Proof of the eTDS upload',
        },
        {
          t: 'Close the task that is due in July',
          d: 'What this pays needn’t be paid again: put the same challan on June’s task of OB-002.',
        },
      ],
    }),
  },
  {
    id: 'OB-018',
    t: 'Festival bonus',
    cat: 'Payroll & people',
    auth: 'Employees',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Rules 2015 r.111',
    miss: 'Employees can claim it at the labour court.',
    appliesTo: paysSalaries,
    guide: writeGuide({
      summary:
        'Whoever has worked for you for a year gets two festival bonuses a year, each up to a month’s basic pay. Pay them before the festival, so that people have them when they need them.',
      before: ['The festival’s day', 'Who has been with you for a year by then'],
      steps: [
        {
          t: 'Decide who gets what',
          d: 'The list above shows basic pay and who has completed a year. Treat people with another faith’s festival alike.',
        },
        {
          t: 'Add it to the salary sheet',
          d: 'It goes into the bonus column of the month in which it is paid, so that its tax is right.',
        },
        {
          t: 'Pay it',
          d: 'A week or more before the festival is usual.',
          doc: 'Bank’s proof of payment',
        },
      ],
      notes: 'What your appointment letters promise beyond the law.',
    }),
  },
  {
    id: 'OB-107',
    t: 'Collect proofs of return from employees',
    cat: 'Payroll & people',
    auth: 'NBR (income tax)',
    rep: 'Yearly',
    rule: 'Y 03-15',
    opens: 'Y 12-01',
    remind: '60, 30, 14, 7, 1',
    law: 'Income Tax Act 2023 s.264',
    miss: 'Salaries of people without a proof may not count as a cost in your own return.',
    appliesTo: paysSalaries,
    guide: writeGuide({
      summary:
        'You keep the proof of return of managers, office staff and supervisors who have to file. Have them all before your own return goes out in March.',
      needs: ['OB-016'],
      before: ['The list of who has given theirs'],
      steps: [
        { t: 'See who is missing', d: 'The list above shows everybody without a tick.' },
        {
          t: 'Ask them once more',
          d: 'They can still file, and the proof is on the page at once.',
          ...OFFICIAL.eReturn,
        },
        {
          t: 'File the proofs',
          d: 'Put them into one file for the tax office, and tick each person.',
          doc: 'Employees’ proofs of return',
        },
      ],
      notes: 'What follows in your return for employees without a proof.',
    }),
  },
]

/**
 * Shared as `appliesTo` by every entry of PAYROLL except OB-006, so a change here moves six
 * obligations at once. It has to stay a function declaration: the list above reads the name while
 * the module loads, which works because declarations are hoisted. As a `const` arrow in this place
 * it would throw before the list was built.
 */
function paysSalaries({ salaries }: CompanyAnswers) {
  // The answer goes back as it is, with nothing converted, so it has to be a boolean already. It
  // says how things stand now and knows no dates: when the answer turns to no, the test fails at
  // once for all six entries, and none of them has `times` that would keep an earlier period owed.
  // Salaries that began or ended in the middle of a year can't be told apart here.
  return salaries
}
