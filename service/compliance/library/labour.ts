import { endsInDecember, firstYearEnd } from './company-years'
import type { CompanyAnswers, Obligation } from './obligation'
import { OFFICIAL, writeGuide } from './write-guide'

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
    miss: 'Whoever works on such a day can claim extra pay and days off.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'Everybody gets at least 11 paid festival days a year. Choose them before the year begins, and tell your people.',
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
      notes: 'The number of days in force: the labour law is being changed.',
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
      before: ['The people list, the salary sheets, and the attendance and leave of the year'],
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
        'Factories, shops and offices with staff are registered with the labour inspection. The licence ends on 30 June, and the fee rises with the number of people.',
      before: ['The old licence', 'The trade licence', 'The number of people, women and men'],
      steps: [
        { t: 'Apply', d: 'Fill in the renewal online or at the inspector’s office.', ...OFFICIAL.labour },
        {
          t: 'Pay the fee',
          d: 'Pay by automated challan.',
          ...OFFICIAL.challan,
          doc: 'Challan of the licence fee',
        },
        { t: 'Keep the new licence', d: 'Hang it up at the workplace.', doc: 'Labour inspection licence' },
      ],
      notes: 'Whether an office of your size needs one, and for how many years it can be renewed at once.',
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
        'Name, address, photo and national identity card',
        'Job, grade, pay and start date',
        'Their e-TIN',
      ],
      steps: [
        {
          t: 'Write the appointment letter',
          d: 'Letters has one with job, pay and notice filled in. Both sides sign.',
          doc: 'Signed appointment letter',
        },
        { t: 'Hand out the identity card', d: 'It carries name, photo, job and your signature.' },
        { t: 'Add them to payroll', d: 'Fill in their salary, bank account and e-TIN.' },
      ],
      notes: 'How long probation may last for their kind of work.',
    }),
  },
  {
    id: 'OB-026',
    t: 'Report an accident at work',
    cat: 'Labour law',
    auth: 'Labour inspection (DIFE)',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Act 2006 s.80, s.150',
    miss: 'A fine or worse, and you still owe the compensation.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'When an accident kills or badly injures somebody, tell the labour inspector within two working days. Care for the person comes first.',
      before: ['What happened, where and when', 'Who was hurt, and who saw it'],
      steps: [
        { t: 'Get help', d: 'Call a doctor, pay for the treatment, and tell the family.' },
        {
          t: 'Tell the inspector',
          d: 'Call at once, then send the written notice.',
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
      notes:
        'How much compensation is due, and whom else to inform: the police, the fire service or the insurer.',
    }),
  },
  {
    id: 'OB-027',
    t: 'Settle with somebody who leaves',
    cat: 'Labour law',
    auth: 'Employees',
    rep: 'When it happens',
    rule: '',
    law: 'Labour Act 2006 s.31, s.123',
    miss: 'They can claim their money, with compensation, at the labour court.',
    appliesTo: employs(1),
    guide: writeGuide({
      summary:
        'Whoever leaves gets everything that is owed within 30 working days. That is pay, unused leave, and what years of service bring.',
      before: ['Last day and reason', 'Unused leave, loans and equipment', 'Years of service'],
      steps: [
        {
          t: 'Go through the leaving checklist',
          d: 'It stands on their profile: handover, equipment and access.',
        },
        {
          t: 'Work out the final pay',
          d: 'Add leave and service benefits to the last salary, and take loans off.',
          doc: 'Final settlement',
        },
        { t: 'Pay and get it signed', d: 'They sign for what they got.', doc: 'Signed receipt' },
        {
          t: 'Give a certificate of service',
          d: 'Letters writes it. They get it within 15 days of asking.',
          doc: 'Certificate of service',
        },
      ],
      notes: 'What is due depends on who ended the work and why.',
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
          d: 'Name the members of both sides and post the list.',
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
      notes: 'How many members your company needs.',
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
          d: 'They go to the Director of Labour within seven days of each meeting.',
          doc: 'Minutes of the participation committee',
        },
      ],
      notes: 'Whether a trade union takes the committee’s place in your company.',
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
      notes: 'The least amount that has to be insured for each person.',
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
      notes: 'Whether the state’s pension scheme can take its place.',
    }),
  },
  {
    id: 'OB-032',
    t: 'Pay workers their share of the profit',
    cat: 'Labour law',
    auth: 'Employees, Labour Welfare Foundation',
    rep: 'Yearly',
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
      before: ['The audited accounts', 'The list of workers with at least nine months of service'],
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
          d: 'The trustees give out what the law pays in cash and invest the rest.',
          doc: 'List of payments to workers',
        },
      ],
      notes: 'Whether your company passes the limits in force, and who counts as a worker.',
    }),
  },
]

function employs(atLeast: number) {
  return ({ employees }: CompanyAnswers) => employees >= atLeast
}
