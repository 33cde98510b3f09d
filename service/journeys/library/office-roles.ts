/*
 * Describes office and software jobs in the same shape as the other role lists, as constant data
 * that is read and copied but not changed. When addRole copies one of them, each step gets a new
 * key and remembers its library key as from, its stage is matched to the stages that the journey
 * still has, and a course named by title is turned into a draft through draftCourse. None of these
 * roles has a metric, so their copies carry no daily number; the metricNote that gives the reason
 * stays in the library. The probation comes from constants shared with the other lists.
 */
import type { LibraryRole } from '../../../model/journeys/role-library'
import { before, day1, months, OFFICE_PROBATION, PROBATION, signOff, week1, weeks } from './write-role'

/**
 * signOff is spread into the arguments after the key, so its result has to line up with the owner,
 * kind, title and options that other calls write out. The gate of web-developer is written out
 * instead: dev-prod waits for the six steps above it, and dev-duty, which is optional and comes
 * later, holds nobody up. A copied gate is under review whatever its owner, while other steps are
 * reviewed only if their kind asks for it and the owner is J. A course title is what draftCourse
 * gets to go by, so rewording one may lead to another draft.
 */
export const officeRoles: LibraryRole[] = [
  {
    id: 'accounts-officer',
    t: 'Accounts officer',
    icon: 'calculator',
    family: 'other',
    functions: ['Finance'],
    titles: ['accountant', 'accounts', 'finance officer'],
    blurb: 'Keeps the books right, pays on time and files what the state asks for.',
    metricNote: 'A month that closes without questions is their measure.',
    probation: OFFICE_PROBATION,
    mistakes: [
      'They book first and look for the paper later.',
      'They learn of a filing on its last day.',
      'They pay from a mail with new bank details, and don’t call to ask.',
    ],
    steps: [
      before('acc-access', 'O', 'task', 'Decide what they may see and pay'),
      day1('acc-year', 'M', 'meeting', 'The company’s year: VAT, deducted tax, salaries, audit'),
      week1('acc-books', 'J', 'task', 'Follow ten entries of last month back to their papers'),
      week1('acc-fraud', 'J', 'course', 'Payments that nobody ordered', {
        course: { title: 'Payments that nobody ordered' },
      }),
      weeks('acc-bank', 'J', 'practice', 'Sort a bank statement; somebody looks it over', {
        count: 3,
        reviewer: 'M',
      }),
      weeks('acc-close', 'J', 'task', 'Close a month together with your manager'),
      weeks(
        'acc-alone',
        ...signOff('Prepares payments alone', 'Prepares payments alone; somebody else releases them'),
      ),
      months('acc-file', 'J', 'milestone', 'Your first return is filed on time'),
    ],
  },
  {
    ...{ id: 'hr-officer', t: 'HR officer', icon: 'users', family: 'other', functions: ['People'] },
    titles: ['HR', 'human resource', 'people officer', 'admin officer'],
    blurb: 'Looks after people from the first letter to the last, and keeps what they tell to themselves.',
    metricNote: 'Nobody is helped by more letters a day.',
    probation: OFFICE_PROBATION,
    mistakes: [
      'They talk about somebody’s pay where others hear it.',
      'They correct an attendance without asking the person.',
    ],
    steps: [
      before('hr-secret', 'A', 'document', 'Have them sign that personal data stays here'),
      day1('hr-people', 'M', 'meeting', 'Who is who, and who decides what'),
      week1('hr-law', 'J', 'course', 'Labour law for everyday work', {
        course: { title: 'Labour law for everyday work' },
      }),
      week1('hr-files', 'J', 'task', 'Check ten people’s records for what is missing'),
      weeks('hr-letters', 'J', 'practice', 'Write letters; somebody else sends them', {
        count: 5,
        reviewer: 'M',
      }),
      weeks('hr-alone', ...signOff('Looks after joiners alone', 'Looks after joiners alone')),
      months('hr-talks', 'J', 'practice', 'Ask people who left what would have kept them', {
        count: 3,
        reviewer: 'M',
      }),
    ],
  },
  {
    id: 'office-assistant',
    t: 'Office assistant',
    icon: 'briefcase',
    family: 'other',
    functions: ['Administration'],
    titles: ['office assistant', 'office executive', 'receptionist', 'peon'],
    blurb: 'Keeps the office running, and is the first whom visitors meet.',
    metricNote: 'The day decides what there is to do.',
    probation: PROBATION,
    mistakes: [
      'They say yes to everybody, and the urgent things wait.',
      'They leave visitors alone with open desks.',
    ],
    steps: [
      before('office-desk', 'A', 'task', 'Prepare a place, keys and a list of numbers'),
      day1('office-round', 'B', 'meeting', 'A round through the office: people, rooms, habits'),
      week1('office-visitors', 'J', 'practice', 'Receive visitors with your buddy', {
        count: 5,
        reviewer: 'B',
      }),
      week1('office-papers', 'J', 'task', 'File a day’s papers where they belong'),
      weeks('office-cash', 'M', 'meeting', 'Petty cash: receipts, limits, counting'),
      weeks('office-alone', ...signOff('Opens and closes the office', 'Opens and closes the office')),
      months('office-list', 'J', 'task', 'Write down one thing that only you know how to do'),
    ],
  },
  {
    id: 'digital-marketing',
    t: 'Digital marketer',
    icon: 'megaphone',
    family: 'other',
    functions: ['Marketing'],
    titles: ['marketing', 'social media', 'content', 'brand'],
    blurb: 'Brings people to us, and knows which taka brought them.',
    metricNote: 'What works takes weeks to show; a number a day would reward noise.',
    probation: OFFICE_PROBATION,
    mistakes: [
      'They change five things at once, and don’t know which one helped.',
      'They answer an angry comment in anger.',
    ],
    steps: [
      before('mark-access', 'A', 'task', 'Open the ad accounts and pages for them, under their own names'),
      day1('mark-who', 'M', 'meeting', 'Who buys from us, and where they look first'),
      week1('mark-past', 'J', 'task', 'Find last quarter’s best and worst ad, and say why'),
      week1('mark-voice', 'J', 'course', 'How we sound', { course: { title: 'How we sound' } }),
      weeks('mark-draft', 'J', 'practice', 'Write posts that somebody reads first', {
        count: 8,
        reviewer: 'M',
      }),
      weeks(
        'mark-alone',
        ...signOff('Posts and spends alone', 'Posts alone, and spends up to an agreed sum'),
      ),
      months('mark-test', 'J', 'milestone', 'Your first test that pays for itself'),
    ],
  },
  {
    id: 'web-developer',
    t: 'Software developer',
    icon: 'code',
    family: 'tech',
    functions: ['Engineering'],
    titles: ['developer', 'software engineer', 'programmer', 'web developer'],
    blurb: 'Builds what people use, and keeps it running.',
    metricNote: 'Lines and tickets a day measure the wrong thing.',
    probation: OFFICE_PROBATION,
    mistakes: [
      'They stay stuck for a day before they ask.',
      'They rewrite what they don’t understand yet.',
      'They test with customers’ real data on their own laptop.',
    ],
    steps: [
      before('dev-laptop', 'A', 'task', 'Set up a laptop with an encrypted disk', { ownerLabel: 'IT' }),
      day1('dev-run', 'J', 'task', 'Get the system to run, and mend the guide where it was wrong', {
        reviewer: 'B',
      }),
      day1('dev-map', 'M', 'meeting', 'A map of the system, and of who uses it'),
      week1('dev-first', 'J', 'milestone', 'Your first change reaches people'),
      week1('dev-safe', 'J', 'course', 'Passwords, data and access', {
        course: { title: 'Passwords, data and access' },
      }),
      weeks('dev-reviews', 'J', 'practice', 'Read colleagues’ changes and ask about them', {
        count: 5,
        reviewer: 'B',
      }),
      weeks('dev-prod', 'M', 'gate', 'Ready for production', { gate: 'E', reviewer: 'M' }),
      months('dev-duty', 'J', 'practice', 'Be on duty beside somebody', {
        count: 2,
        reviewer: 'M',
        optional: true,
      }),
    ],
  },
]
