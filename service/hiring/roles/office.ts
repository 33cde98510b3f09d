/*
 * Builds the templates for four office jobs while the module loads. Each role is plain data:
 * texts, words in English and Bangla, a form made with the question helpers, test steps made with
 * the block helpers, and the names of its criteria. `family` takes the whole list, numbers
 * questions, steps and blocks, fills in the usual settings and works out the minutes. Order
 * matters twice: ids follow the places in the lists, and the first option of a quiz or scenario is
 * the right one. A criterion name that matches no usual one throws during the import, before the
 * list can be used.
 */
import {
  choose,
  cv,
  expectedPay,
  family,
  howMany,
  must,
  quiz,
  scenario,
  show,
  sum,
  typing,
  video,
  written,
} from './write-role'

/**
 * `at` says how many wrong options go before the right one: the rent question with `at: 1` reads
 * rent expense, prepaid expenses, accounts payable. No sum here gives `near`, so the exact figure
 * is wanted: 115,000 / 1.15 = 100,000; 340,000 - 45,000 + 20,000 = 315,000; 30,000 - 2 × 1,000 =
 * 28,000; 500 - 180 - 95 - 140 = 85. Whoever changes a figure in a question changes its answer
 * too, and its `bn` text where there is one. A role's `settings` replace single defaults:
 * `aiPolicy: 'none'` still leaves two attempts and the tab log.
 */
export const officeRoles = family('Office and accounts', [
  {
    id: 'accounts-officer',
    name: 'Accounts officer',
    fn: 'Finance',
    blurb: 'Keeps the books true, the papers in order and the tax days kept.',
    words:
      'accountant, accounting, bookkeeper, finance, cashier, VAT, audit, হিসাবরক্ষক, হিসাব, অ্যাকাউন্টস, ক্যাশিয়ার',
    about: `
You record what comes in and goes out, match it with the bank, and prepare the month's end. You keep the papers for VAT and tax deducted at source ready before their days, and answer our auditor's questions without searching.

You'll need a degree in accounting or two years of practice, care with numbers and a straight back: what isn't right isn't booked.`,
    form: [
      cv,
      howMany('For how many years have you kept accounts?'),
      choose('What did you study?', [
        'BBA or MBA in accounting',
        'BCom or MCom',
        'CA course',
        'Something else',
      ]),
      must('Have you worked with VAT or tax deducted at source?', 'No practice with VAT or TDS'),
      expectedPay,
    ],
    steps: [
      {
        t: 'Accounts',
        minutes: 15,
        passMark: 60,
        blocks: [
          quiz(
            'We pay a year’s rent in advance in January. Where does the part for February to December stand at the end of January?',
            ['Under prepaid expenses', 'Under rent expense', 'Under accounts payable'],
            { at: 1 },
          ),
          sum('A bill is ৳1,15,000 with 15% VAT in it. What is the amount without VAT, in taka?', 100000),
          sum(
            'The bank statement says ৳3,40,000. A cheque of ৳45,000 isn’t cashed yet, and a deposit of ৳20,000 isn’t there yet. What should our books say, in taka?',
            315000,
          ),
          quiz(
            'Which entry is right when a customer pays what they owed?',
            ['Debit bank, credit receivables', 'Debit receivables, credit bank', 'Debit bank, credit sales'],
            { at: 2 },
          ),
          scenario('A director asks you to book a family dinner as a client meeting. What do you say?', [
            'That it goes on his own account, and that you’ll note it there',
            'Nothing, and book it',
            'That you’ll report him',
          ]),
        ],
      },
      {
        t: 'In writing',
        blocks: [
          written(
            'The books and the bank differ by ৳2,700 at the end of the month. How do you find out why?',
            'An order that leads somewhere: open items, swapped digits (a difference that nine divides), charges, doubles.',
          ),
        ],
      },
    ],
    criteria: ['Role skills', 'Reliability', 'Problem solving'],
  },
  {
    id: 'hr-officer',
    name: 'HR and admin officer',
    fn: 'People',
    blurb: 'Looks after people’s papers, leave and pay, and has an ear for them.',
    words: 'human resources, recruiter, payroll, personnel, administration, এইচআর, মানবসম্পদ, প্রশাসন',
    about: `
You look after people from their first day to their last: contracts, attendance, leave, the salary sheet and the small things that make work easier. People come to you with questions that they ask nobody else, and those stay with you.

You'll need two years in HR, the main rules of the labour law, clear writing in Bangla and English, and discretion.`,
    form: [
      cv,
      howMany('For how many years have you worked in HR?'),
      choose('How large was the company?', ['Under 50 people', '50 to 500', 'Over 500']),
      expectedPay,
    ],
    steps: [
      {
        t: 'People and rules',
        minutes: 12,
        passMark: 50,
        blocks: [
          scenario(
            'Somebody asks what a colleague earns. What do you say?',
            [
              'That you don’t talk about anybody’s pay, theirs neither',
              'About how much it is',
              'That they should ask the colleague’s manager',
            ],
            { at: 1 },
          ),
          sum(
            'A monthly salary of ৳30,000 is counted by 30 days. Somebody has two days of unpaid leave. What do they get, in taka?',
            28000,
          ),
          scenario('A manager wants somebody to leave today, without anything in writing. What do you do?', [
            'Ask what happened, and explain which steps and papers the law asks for first',
            'Take their card away',
            'Tell the person to stay at home',
          ]),
          typing(
            'We are pleased to confirm that you have passed your probation. Your new salary and your leave balance are in the letter that comes with this mail.',
          ),
        ],
      },
      {
        t: 'In writing',
        blocks: [
          written(
            'Write a short notice that the office closes an hour earlier during Ramadan.',
            'Dates and times at once; who it is for; kind and short.',
            [30, 100],
          ),
        ],
      },
    ],
    criteria: ['Communication', 'Reliability', 'Problem solving'],
  },
  {
    id: 'office-assistant',
    name: 'Office assistant',
    fn: 'Administration',
    blurb: 'Keeps the office running: visitors, tea, papers and errands.',
    words: 'peon, office boy, messenger, support staff, cleaner, receptionist, পিয়ন, অফিস সহকারী, অফিস সহায়ক',
    about: `
You open the office in the morning, welcome visitors, make tea, bring papers where they belong and go to the bank or the post when it's needed. Everybody notices when you have a day off.

You'll need to be on time, friendly and trusted with keys and small cash. You read and write Bangla and a little English.`,
    form: [
      must(
        'Can you be at the office at half past eight every day?',
        "Can't come at half past eight",
        'প্রতিদিন সকাল সাড়ে আটটায় অফিসে আসতে পারবেন?',
      ),
      choose('How far did you go to school?', ['Class 5', 'Class 8', 'SSC', 'HSC or more'], {
        bn: 'কত দূর পড়াশোনা করেছেন?',
      }),
      expectedPay,
    ],
    steps: [
      {
        t: 'A few questions',
        minutes: 5,
        blocks: [
          sum(
            'You get ৳500 for tea, sugar and biscuits. They cost ৳180, ৳95 and ৳140. How much do you bring back, in taka?',
            85,
            { bn: 'চা, চিনি আর বিস্কুটের জন্য ৳৫০০ পেলেন। দাম ৳১৮০, ৳৯৫ আর ৳১৪০। কত টাকা ফেরত আনবেন?' },
          ),
          scenario(
            'A visitor comes, and the manager is in a meeting. What do you do?',
            [
              'Ask their name, offer a seat and tea, and tell the manager quietly',
              'Send them away',
              'Bring them into the meeting',
            ],
            { at: 1, bn: 'একজন অতিথি এলেন, ম্যানেজার মিটিংয়ে। কী করবেন?' },
          ),
        ],
      },
    ],
    criteria: ['Reliability', 'Communication'],
    settings: { aiPolicy: 'none' },
  },
  {
    id: 'web-developer',
    name: 'Web developer',
    fn: 'Engineering',
    blurb: 'Builds what people use every day, and keeps it simple and quick.',
    words:
      'software engineer, programmer, coder, IT, frontend, backend, full stack, প্রোগ্রামার, সফটওয়্যার, ডেভেলপার',
    about: `
You build and look after our web shop and the tools behind it, with one other developer. You talk to the people who use them, begin with the smallest thing that helps, and write code that the other one likes to read.

You'll need two years with JavaScript or TypeScript, a database that you know well, and the habit of testing what you ship.`,
    form: [
      cv,
      { kind: 'link', label: 'Code or a site that you made' },
      howMany('For how many years have you built for the web?'),
      choose('Where would you like to work?', ['At the office', 'From home', 'Some of both']),
      expectedPay,
    ],
    steps: [
      {
        t: 'Judgement',
        minutes: 15,
        passMark: 50,
        blocks: [
          quiz(
            'A page that lists orders got slow after a year. What do you do first?',
            ['Measure which part takes the time', 'Add a cache', 'Buy a larger server'],
            { at: 1 },
          ),
          quiz(
            'Somebody types their name into a search that becomes SQL. What keeps that safe?',
            ['Parameters in place of text put together', 'Removing quotation marks', 'A shorter field'],
            { at: 2 },
          ),
          scenario(
            'A fix must go out today, and a test fails that has nothing to do with it. What do you do?',
            ['Find out why it fails before it goes out', 'Delete the test', 'Send it out and look tomorrow'],
          ),
        ],
      },
      {
        t: 'Tell us more',
        blocks: [
          written(
            'Describe a bug that took you long to find. What would find it sooner today?',
            'How they think; what they learned; plain words.',
          ),
          video(
            'Explain to our shop manager why the site was down for ten minutes.',
            'No jargon; says what changes now.',
          ),
          show('A pull request or a piece of code that you like', 'Readable; small; tested.'),
        ],
      },
    ],
    criteria: ['Role skills', 'Problem solving', 'Communication'],
    settings: { aiPolicy: 'declared' },
  },
])
