import { askChoice, askDate, askText, type BuiltInLetter, toWhom } from './built-in'
import { payRows, wording } from './wording'

export const certificates: BuiltInLetter[] = [
  {
    key: 'noc-travel',
    name: 'NOC for travel abroad',
    descr: 'No objection to a trip on approved leave, for a visa or the airport',
    code: 'NOC',
    subject: 'No objection certificate for travel to {destination}',
    body: wording(
      'This is to certify that **{name}** has worked with {legalName} as {designation} since {joinDate}. The position is {employmentType}.',
      '{name} plans to travel to {destination} for {purpose} and has been granted {paidLeave} from {leaveFrom} to {leaveTo}. We expect {him} back at work on {returnDate}.',
      '{his} passport has the number {passportNo}.',
      '{legalName} has no objection to this journey. The cost of it is borne by {costBy}.',
      'If you need to confirm anything in this letter, please write to {companyEmail} or call {companyPhone}.',
    ),
    asks: [
      askText('destination', 'Country or countries'),
      askChoice('purpose', 'Purpose', [
        'tourism',
        'a family visit',
        'medical treatment',
        'pilgrimage',
        'a business meeting',
        'training',
      ]),
      askText('passportNo', 'Passport number', { optional: true }),
      askDate('leaveFrom', 'Leave from'),
      askDate('leaveTo', 'Leave until'),
      askDate('returnDate', 'Back at work on'),
      askChoice('paidLeave', 'Kind of leave', ['paid leave', 'unpaid leave'], { def: 'paid leave' }),
      askChoice('costBy', 'Who pays for the trip', ['the traveller', 'the company'], {
        def: 'the traveller',
      }),
    ],
    opts: toWhom({ requestable: true }),
  },
  {
    key: 'noc-passport',
    name: 'NOC for a passport',
    descr: 'No objection to a new or renewed passport',
    code: 'NOC',
    subject: 'No objection certificate for a passport',
    body: wording(
      'This is to certify that **{name}**, holder of National ID number {nid}, has worked with {legalName} as {designation} since {joinDate}.',
      '{legalName} has no objection to the {passportWork} of {his} Bangladeshi passport.',
      'This certificate is given at {his} request, for the Department of Immigration and Passports.',
    ),
    asks: [askChoice('passportWork', 'What it is for', ['issue', 'renewal', 'correction'], { def: 'issue' })],
    opts: toWhom({ requestable: true }),
  },
  {
    key: 'employment',
    name: 'Employment certificate',
    descr: 'Says that somebody works here, since when and as what',
    code: 'EMP',
    subject: 'Certificate of employment',
    body: wording(
      'This is to certify that **{name}** has been employed by {legalName} since {joinDate} and works as {designation} in {department}. The position is {employmentType}.',
      'This certificate is given at {his} request for {purpose}. It does not make {legalName} answerable for any obligation of the employee.',
    ),
    asks: [
      askText('purpose', 'What it is for', {
        hint: 'Such as “a house rental” or “a university application”',
      }),
    ],
    opts: toWhom({ requestable: true }),
  },
  {
    key: 'salary-cert',
    name: 'Salary certificate',
    descr: 'Shows monthly pay, for a bank, an embassy or a landlord',
    code: 'SAL',
    subject: 'Salary certificate',
    body: wording(
      'This is to certify that **{name}** has been employed by {legalName} since {joinDate} and works as {designation}. {his} present monthly salary is:',
      payRows,
      'In words: {grossSalaryWords}.',
      'Income tax is deducted at source as the law requires. This certificate is given at {his} request for {purpose}.',
    ),
    asks: [askText('purpose', 'What it is for', { hint: 'Such as “a home loan” or “a visa application”' })],
    opts: toWhom({ requestable: true }),
  },
  {
    key: 'bank-account',
    name: 'Letter for a bank account',
    descr: 'Introduces somebody to the bank that will receive their salary',
    code: 'BNK',
    subject: 'Opening of a salary account for {name}',
    body: wording(
      'The Manager, {bank}',
      'Dear Sir or Madam,',
      'We are pleased to introduce **{name}**, who has worked with {legalName} as {designation} since {joinDate} and holds National ID number {nid}.',
      'Please open a salary account in {his} name. We will pay {his} monthly salary into it. {his} identity papers and photographs come with the application.',
      'Thank you for your help.',
    ),
    asks: [askText('bank', 'Bank and branch')],
    opts: toWhom({ heading: '', closing: 'Yours faithfully,', requestable: true }),
  },
]
