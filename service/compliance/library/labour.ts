/*
 * Describes what an employer owes its workers and the labour offices: yearly and quarterly duties
 * with a fixed day, and others that wait until somebody is hired, hurt, expecting a child or
 * leaving. Nearly all of them depend on one answer of the setup, the number of employees, which is
 * compared with a limit of their own. The share of the profit is the exception: it starts switched
 * off, and its day follows from the end of the company's year. What can't be tested from the
 * answers is told in the guides instead, often with the advice to switch the obligation off.
 */
import { endsInDecember, firstYearEnd } from './company-years'
import type { CompanyAnswers, Obligation } from './obligation'
import { OFFICIAL, writeGuide } from './write-guide'

/**
 * Each limit in appliesTo is written a second time in the words of the guide, and the two have to
 * change together. The committees start at 50 people, the insurance and the provident fund at 100,
 * and the list of rooms at 26, because the first thing on it that depends on size, the dining
 * room, is owed above 25. Larger numbers within that list, such as 500 for a welfare officer, are
 * only told and not tested. Entries with an empty rule are those that happen without a date. The
 * calls of employs run while the list is built, once for each entry.
 */
export const LABOUR: Obligation[] = [
  {
    id: 'OB-022',
    t: 'Set next year’s festival holidays',
    cat: 'Labour law',
    auth: 'Employees',
    rep: 'Yearly',
    rule: 'Y 12-31',
    opens: 'Y 11-01',
    shift: 'Working day before',
    remind: '21, 7, 1',
    law: 'Labour Act 2006 s.118; Labour Rules 2015 r.110',
    miss: 'Whoever works on such a day can claim the pay and the day off at the labour court.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'Everybody gets at least 13 paid festival days a year. Choose them before the year begins, and tell your people. Whoever works on one gets another day off and two days’ wages.',
      before: ['The government’s list of holidays', 'Who celebrates what in your company'],
      steps: [
        {
          t: 'Choose the days',
          d: 'Talk them over with the staff, or with the participation committee if you have one.',
        },
        { t: 'Put them into Time', d: 'Attendance, leave and the days of your tasks then follow.' },
        {
          t: 'Post the list',
          d: 'Hang it up where everybody sees it, and share it.',
          doc: 'List of festival holidays',
        },
      ],
    }),
  },
  {
    id: 'OB-023',
    t: 'Close the labour registers of the year',
    cat: 'Labour law',
    auth: 'Labour inspection (DIFE)',
    rep: 'Yearly',
    rule: 'Y 12-31',
    opens: 'Y 12-01',
    shift: 'Working day before',
    remind: '14, 3',
    law: 'Labour Act 2006 s.6 to s.10; Labour Rules 2015',
    miss: 'A fine when an inspector asks for a register that isn’t there.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'You keep registers of your workers, their pay, hours and leave. An inspector may ask for them on any day, so put them in order once a year.',
      before: [
        'The people list, the salary sheets, and the attendance and leave of the year',
        'The service book of each worker',
      ],
      steps: [
        {
          t: 'Check the list of people',
          d: 'Everybody needs an appointment letter, an identity card and a start date.',
        },
        {
          t: 'Export the registers',
          d: 'Download attendance and leave from Time, and the salary sheets.',
          doc: 'Labour registers',
        },
        { t: 'Settle leave', d: 'Carry over what the law lets people keep, and tell them how much that is.' },
      ],
      links: [OFFICIAL.labour],
      notes: 'Which forms your establishment has to use, and whether you report to the inspector each year.',
    }),
  },
  {
    id: 'OB-024',
    t: 'Renew the labour inspection’s licence',
    cat: 'Labour law',
    auth: 'Labour inspection (DIFE)',
    rep: 'Yearly',
    rule: 'Y 06-30',
    opens: 'Y 05-01',
    shift: 'Working day before',
    remind: '45, 30, 14, 7, 1',
    law: 'Labour Act 2006 s.326; Labour Rules 2015',
    miss: 'A fine, and questions from customers who check their suppliers.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'Factories, shops and offices with staff are registered with the labour inspection. Since April 2026 the licence is renewed every five years, and each year by agencies that supply workers; the fee rises with the number of people. Older ones end on 30 June.',
      before: ['The old licence', 'The trade licence', 'The number of people, women and men'],
      steps: [
        {
          t: 'Look when yours ends',
          d: 'If it is later than this task says, mark the task as not needed, and add one for that day.',
        },
        { t: 'Apply', d: 'Fill in the renewal online or at the inspector’s office.', ...OFFICIAL.labour },
        {
          t: 'Pay the fee',
          d: 'Pay by automated challan.',
          ...OFFICIAL.challan,
          doc: 'Challan of the licence fee',
        },
        { t: 'Keep the new licence', d: 'Hang it up at the workplace.', doc: 'Labour inspection licence' },
      ],
      notes:
        'Whether an office of your size needs one, and until when a licence holds that was issued before April 2026: the rules still name 30 June.',
    }),
  },
  {
    id: 'OB-025',
    t: 'Papers for a new employee',
    cat: 'Labour law',
    auth: 'Employees',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Act 2006 s.5 to s.9',
    miss: 'A fine, and nothing to rely on in a dispute.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'Nobody works without an appointment letter and an identity card with a photo. Have both ready for the first day.',
      before: [
        'Name, photo and national identity card',
        'Names of father, mother and spouse, and both home addresses: the letter states them',
        'Job, grade and start date, pay with each allowance, and the yearly increment',
        'Their e-TIN',
      ],
      steps: [
        {
          t: 'Write the appointment letter',
          d: 'Letters has one with job, pay and notice filled in. Both sides sign.',
          doc: 'Signed appointment letter',
        },
        {
          t: 'Hand out the identity card',
          d: 'It carries name, photo, job and your signature. Begin a service book for each worker as well.',
        },
        { t: 'Add them to payroll', d: 'Fill in their salary, bank account and e-TIN.' },
      ],
      notes:
        'Whether their work counts as clerical: probation then lasts up to six months, and three for other workers.',
    }),
  },
  {
    id: 'OB-026',
    t: 'Report an accident at work',
    cat: 'Labour law',
    auth: 'Labour inspection (DIFE)',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Act 2006 s.80, s.81, s.150',
    miss: 'A fine or worse, and you still owe the compensation.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'After any injury at work, and after an explosion, a fire or flooding, tell the labour inspector and the Department of Labour’s office within two working days. Care for the person comes first.',
      before: ['What happened, where and when', 'Who was hurt, and who saw it'],
      steps: [
        {
          t: 'Get help',
          d: 'Call the hospital, the fire service and the police at once. Pay for the treatment, and tell the family.',
        },
        {
          t: 'Tell both offices',
          d: 'Call at once, then send the written notice. A dangerous event that hurt nobody is told within three days.',
          ...OFFICIAL.labour,
          doc: 'Notice of the accident',
        },
        {
          t: 'Pay what is due',
          d: 'Wages during recovery, and compensation for lasting harm.',
          doc: 'Proof of compensation',
        },
        {
          t: 'Stop it from happening again',
          d: 'Write down the cause and what you changed.',
          doc: 'Accident record',
        },
      ],
      notes: 'How much compensation is due, and what your insurer wants to know.',
    }),
  },
  {
    id: 'OB-027',
    t: 'Settle with somebody who leaves',
    cat: 'Labour law',
    auth: 'Employees',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Act 2006 s.19 to s.31, s.123',
    miss: 'They can claim their money, with compensation, at the labour court.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'Whoever leaves gets everything that is owed within 30 working days. That is pay, unused leave, and what years of service bring.',
      before: [
        'Last day and reason',
        'Unused leave, loans and equipment',
        'Years of service, and the last month’s basic and dearness pay: a day’s wages are a thirtieth of it',
      ],
      steps: [
        {
          t: 'Go through the leaving checklist',
          d: 'It stands on their profile: handover, equipment and access.',
        },
        {
          t: 'Work out the final pay',
          d: 'Add unused leave and what the years of service bring to the last salary, and take loans off.',
          doc: 'Final settlement',
        },
        {
          t: 'Work out what the years bring',
          d: 'Days of wages for each full year: whoever resigns gets 7 until 3 years, 15 until 10, then 30. Whom the company lets go, and who retires, gets 30. Who is dismissed gets 15 after a year, and nothing for theft, fraud or riot. A family gets 30 after a death, 45 after one at work. Where gratuity is more, that is owed instead: 30 days a year, and 45 for every year once there are more than ten.',
        },
        { t: 'Pay and get it signed', d: 'They sign for what they got.', doc: 'Signed receipt' },
        {
          t: 'Give a certificate of service',
          d: 'Letters writes it. They get it when they ask; 15 days are usual.',
          doc: 'Certificate of service',
        },
      ],
      notes: 'Which of these holds where it isn’t clear who ended the work, or why.',
    }),
  },
  {
    id: 'OB-028',
    t: 'Safety committee meeting',
    cat: 'Labour law',
    auth: 'Safety committee',
    rep: 'Quarterly',
    rule: 'Q+0 Dlast',
    shift: 'Working day before',
    remind: '14, 3',
    law: 'Labour Act 2006 s.90A; Labour Rules 2015 r.81',
    miss: 'A fine, and a heavier responsibility when something happens.',
    appliesTo: employs(50),
    guide: writeGuide({
      summary:
        'With 50 or more workers you need a safety committee, half of it chosen by the staff. It meets at least every three months.',
      before: ['Accidents and near misses since the last meeting', 'What was to be mended'],
      steps: [
        {
          t: 'Form it, the first time',
          d: 'Name the members of both sides and post the list: 6 of them up to 500 workers, 8 up to 1,000, 10 up to 3,000, then 12.',
          doc: 'Members of the safety committee',
        },
        { t: 'Walk through the workplace', d: 'Look at exits, wiring, machines and first aid.' },
        {
          t: 'Meet and write it down',
          d: 'Say who mends what by when.',
          doc: 'Minutes of the safety committee',
        },
      ],
      links: [OFFICIAL.labour],
    }),
  },
  {
    id: 'OB-029',
    t: 'Participation committee’s minutes',
    cat: 'Labour law',
    auth: 'Director of Labour',
    rep: 'Quarterly',
    rule: 'Q+0 Dlast',
    shift: 'Working day before',
    remind: '45, 14, 3',
    law: 'Labour Act 2006 s.205 to s.208',
    miss: 'A fine.',
    appliesTo: employs(50),
    guide: writeGuide({
      summary:
        'With 50 or more workers, staff and management talk in a participation committee. It meets at least every two months, and this task checks each quarter that it did.',
      before: ['What the staff and management want to talk about'],
      steps: [
        {
          t: 'Form it, the first time',
          d: 'Workers choose their side, as many as management names or more.',
          doc: 'Members of the participation committee',
        },
        { t: 'Meet every two months', d: 'Put all the meetings of the year into everybody’s calendar now.' },
        {
          t: 'Send the minutes',
          d: 'They go to the Director of Labour and the conciliator within seven days of each meeting.',
          doc: 'Minutes of the participation committee',
        },
      ],
      notes: 'Where there is a trade union, no such committee is needed: switch this off then.',
    }),
  },
  {
    id: 'OB-030',
    t: 'Renew the group insurance',
    cat: 'Labour law',
    auth: 'Insurer',
    rep: 'Yearly',
    rule: 'Y 12-31',
    opens: 'Y 11-01',
    shift: 'Working day before',
    remind: '45, 30, 14, 3',
    law: 'Labour Act 2006 s.99',
    miss: 'The company owes the family the insured amount itself.',
    appliesTo: employs(100),
    guide: writeGuide({
      summary:
        'With 100 or more permanent workers, you insure all of them as a group. If your policy ends on another day, change this obligation to that day.',
      before: ['The list of permanent workers', 'The policy that ends'],
      steps: [
        { t: 'Compare offers', d: 'Ask two or three insurers, with the number and ages of your people.' },
        { t: 'Sign and pay', d: 'Check that everybody is on the list.', doc: 'Group insurance policy' },
        { t: 'Tell your people', d: 'Say what is covered, and whom the family calls.' },
      ],
      notes:
        'The least amount that has to be insured for each person, and whether your industry’s central fund pays instead.',
    }),
  },
  {
    id: 'OB-031',
    t: 'Set up a provident fund',
    cat: 'Labour law',
    auth: 'Employees, NBR',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Act 2006 s.264',
    miss: 'A fine.',
    appliesTo: employs(100),
    guide: writeGuide({
      summary:
        'With 100 or more permanent workers, you have to set up a provident fund when two thirds of them ask for it. Both sides then pay in the same share of basic pay.',
      before: ['The written request of the workers', 'What the contributions will cost you'],
      steps: [
        {
          t: 'Write the rules and the trust deed',
          d: 'They name the trustees of both sides and the share of basic pay.',
          doc: 'Trust deed and fund rules',
        },
        { t: 'Open the fund’s own account', d: 'Its money never mixes with the company’s.' },
        {
          t: 'Have the tax office recognise it',
          d: 'Only then do contributions and interest get their tax benefits.',
          ...OFFICIAL.nbr,
          doc: 'Recognition of the fund',
        },
        { t: 'Switch it on in pay', d: 'Set the percentage in Grades: salary sheets then deduct it.' },
      ],
      notes:
        'Whether the state’s pension scheme Progoti suits your people better: it can take the fund’s place, and each side pays half.',
    }),
  },
  {
    id: 'OB-032',
    t: 'Pay workers their share of the profit',
    cat: 'Labour law',
    auth: 'Employees, Labour Welfare Foundation',
    rep: 'Yearly',
    // The share is due nine months after the year ends: from 31 December that is 30 September, and
    // from 30 June it is 31 March. The rule has to be right although appliesTo says no to
    // everybody, because a company that switches the obligation on gets its day from here. It
    // begins with the first year end after incorporation, so no share is asked for a year before
    // the company existed. As an example of the split in the guide, a profit of Tk 1 crore gives
    // Tk 5 lakh: 4 lakh for the participation fund, and 50,000 each for the welfare fund and the
    // foundation.
    rule: company => (endsInDecember(company) ? 'Y 09-30' : 'Y 03-31'),
    ofYear: true,
    since: firstYearEnd,
    shift: 'Working day before',
    remind: '60, 30, 14, 3',
    law: 'Labour Act 2006 s.232 to s.234',
    miss: 'A fine for each day, and the share is still owed.',
    // it depends on the capital and the assets: larger companies switch it on
    appliesTo: () => false,
    guide: writeGuide({
      summary:
        'Larger companies give 5% of the yearly profit to their workers. It applies from Tk 1 crore of paid-up capital or Tk 2 crore of fixed assets, and is due nine months after the year ends.',
      before: [
        'The audited accounts',
        'The list of workers with at least nine months of service, six of them in the year',
      ],
      steps: [
        {
          t: 'Work out the 5%',
          d: 'It is split 80, 10 and 10: participation fund, welfare fund, and the government’s foundation.',
          doc: 'Calculation of the workers’ share',
        },
        {
          t: 'Pay into the funds',
          d: 'Transfer the shares to the accounts of the two funds and the foundation.',
          doc: 'Proof of payment to the funds',
        },
        {
          t: 'Pay the workers',
          d: 'The trustees share out what the law pays in cash, and invest what is left, if anything.',
          doc: 'List of payments to workers',
        },
      ],
      notes:
        'How much is paid out at once: by the latest text everything is, in equal parts; others still read two thirds. Industries that only export pay into a central fund instead.',
    }),
  },
  {
    id: 'OB-038',
    t: 'Form the committee against harassment',
    cat: 'Labour law',
    auth: 'Employees',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Act 2006 s.332A',
    miss: 'People have nobody to turn to, and an inspector may ask for it.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'Every employer has a committee of five to whom people can complain of harassment. A woman chairs it, and most of its members are women.',
      before: ['Five people whom the others trust'],
      steps: [
        {
          t: 'Name the members',
          d: 'Write down who they are and who chairs.',
          doc: 'Members of the committee against harassment',
        },
        { t: 'Tell everybody', d: 'Post a notice with their names, and how to reach them in private.' },
        { t: 'Agree how complaints are handled', d: 'Say who hears both sides, and by when.' },
      ],
      notes: 'Whether the rules on how the committee works are out by now.',
    }),
  },
  {
    id: 'OB-039',
    t: 'Rooms and help that workers are owed',
    cat: 'Labour law',
    auth: 'Labour inspection (DIFE)',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Act 2006 s.89 to s.94',
    miss: 'A fine when an inspector finds something missing.',
    appliesTo: employs(26),
    guide: writeGuide({
      summary:
        'The more people you employ, the more has to be there for them. Look through this list whenever the company has grown.',
      before: ['The number of people, women and men'],
      steps: [
        { t: 'First aid', d: 'A box for every 150 people.' },
        { t: 'Meals', d: 'A dining room above 25 people, and a canteen above 100.' },
        { t: 'Children', d: 'A room for them from 40 women on.' },
        { t: 'A welfare officer', d: 'From 500 people on.' },
      ],
      links: [OFFICIAL.labour],
    }),
  },
  {
    id: 'OB-041',
    t: 'Pay for maternity leave',
    cat: 'Labour law',
    auth: 'Employees',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Act 2006 s.46 to s.48',
    miss: 'A fine, and she can claim the pay at the labour court.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'Whoever has worked for you for 180 days has 120 days of maternity leave: 60 before the birth and 60 after. Each day is paid with a 26th of the last month’s wages.',
      before: ['Her notice, and the day on which the child is expected', 'Her last month’s wages'],
      steps: [
        { t: 'Put the leave into Time', d: 'It counts calendar days, and other leave stays as it is.' },
        {
          t: 'Work out the pay',
          d: 'Divide the last month’s wages by 26, and multiply by the days of leave.',
          doc: 'Calculation of the maternity pay',
        },
        {
          t: 'Pay it',
          d: 'The salary sheets go on with her usual pay. Beside her name they say how much more the law gives for each month: add that in Bonus.',
          doc: 'Signed receipt',
        },
      ],
      notes:
        'With two living children the law gives the leave without this pay: ask what your company gives.',
    }),
  },
]

/**
 * Makes a test for one limit: the number is fixed when the list is built, and the test that comes
 * back is asked later with the answers of a company. So appliesTo gets employs(50), the result of
 * a call, and not employs itself, which would take the answers for the limit and give back a
 * function, and that counts as true for everybody. It has to stay a function declaration, since
 * the list above calls it before this line is reached; as a constant arrow function it would stop
 * the module from loading.
 */
function employs(atLeast: number) {
  // The limit itself is included: with 49 people employs(50) is false, with 50 it is true. A
  // company of 60 therefore gets the entries for 1, 26 and 50, but not those for 100, and one
  // without employees gets none of them. The test looks at the number in the answers at the moment
  // it is asked and remembers nothing, so the result changes as the company grows or shrinks. In
  // known-answers.ts that number is the count of people who pass both hasStarted and isOnStaff, so
  // a person who fails either of them doesn't bring a company over a limit.
  return ({ employees }: CompanyAnswers) => employees >= atLeast
}
