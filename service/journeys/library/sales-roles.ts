/*
 * Describes jobs that deal with customers by phone, on a route, in a shop or at a help desk, again
 * as constant data. The list comes first in LIBRARY_ROLES, so its roles win a tie when suggestions
 * are ranked. From each entry addRole takes the role itself through roleFrom and its steps through
 * copySteps, which also counts the new course drafts. Texts such as why, checklist and ownerLabel
 * pass into the copied step unchanged, whereas count and reviewer are set only where the library
 * gives them, so that otherwise the defaults of newStep stand.
 */
import type { LibraryRole } from '../../../model/journeys/role-library'
import { before, day1, months, PROBATION, RAMP, signOff, week1, weeks } from './write-role'

/**
 * The metrics here share RAMP, so a change to it moves the early targets of every role that has
 * one, while base is the full number before the ramp. In the first role, sales-live carries a gate
 * and its copy depends on the six steps from sales-numbers to sales-mock; sales-first and
 * sales-review come after it and aren't waited for. A new step that prepares for live calls
 * therefore belongs above sales-live. If a journey already has another role with the id sales, the
 * copy gets the id sales-2 and its steps follow that id as their track, while from still says
 * sales.
 */
export const salesRoles: LibraryRole[] = [
  {
    ...{ id: 'sales', t: 'Sales executive', icon: 'phone', family: 'sales', functions: ['Sales'] },
    titles: ['sales executive', 'business development', 'account executive', 'telesales'],
    blurb: 'Calls people who asked, finds out what they need and brings them to a decision.',
    metric: {
      ...{ name: 'Daily target', unit: 'calls a day', base: 40, source: 'leads', ramp: RAMP },
      note: 'The number of calls comes from Leads. It grows by week, so that the first calls are good ones.',
    },
    probation: PROBATION,
    mistakes: [
      'They talk about the product before they know what the customer needs.',
      'They promise a discount or a day that nobody agreed to.',
      'They write no note after the call, and the next one starts from nothing.',
    ],
    steps: [
      before('sales-numbers', 'M', 'task', 'Prepare a phone number and a headset'),
      day1('sales-tour', 'M', 'meeting', 'Kick-off: who buys from us, and why'),
      day1('sales-listen', 'J', 'practice', 'Listen to calls of two colleagues', {
        count: 5,
        why: 'You hear how it sounds here before you try it.',
      }),
      week1('sales-product', 'J', 'course', 'What we sell and what it costs', {
        course: { title: 'What we sell and what it costs' },
      }),
      week1('sales-objections', 'J', 'task', 'Write your answers to the five usual objections', {
        checklist: [
          'Too expensive',
          'No time now',
          'I have one already',
          'I must ask somebody',
          'Send me something',
        ],
      }),
      weeks('sales-mock', 'J', 'practice', 'Practise calls with your buddy', { count: 5, reviewer: 'B' }),
      weeks('sales-live', 'M', 'gate', 'Ready for live leads', {
        gate: 'L',
        reviewer: 'M',
        why: 'From now on you call people who are waiting for it.',
      }),
      months('sales-first', 'J', 'milestone', 'Your first sale'),
      months('sales-review', 'M', 'meeting', 'Go through ten recorded calls together'),
    ],
  },
  {
    ...{ id: 'field-sales', t: 'Field sales officer', icon: 'handshake', family: 'sales', functions: [] },
    titles: ['field sales', 'territory', 'sales officer', 'sales representative', 'SR'],
    blurb: 'Visits shops on a route, takes orders and collects what is due.',
    metric: {
      ...{ name: 'Visits', unit: 'shops a day', base: 30, source: '', ramp: RAMP },
      note: 'A full route has some thirty shops. In the first weeks it is ridden with somebody who knows it.',
    },
    probation: PROBATION,
    mistakes: [
      'They take an order and don’t look at what is still unpaid.',
      'They skip the shops that never order, and lose them.',
      'They keep cash overnight.',
    ],
    steps: [
      before('field-route', 'M', 'task', 'Choose the route and print the list of shops'),
      day1('field-ride', 'B', 'meeting', 'Ride the route together and meet the shopkeepers'),
      week1('field-prices', 'J', 'course', 'Prices, offers and returns', {
        course: { title: 'Prices, offers and returns' },
      }),
      week1('field-orders', 'J', 'practice', 'Take orders while somebody looks on', {
        count: 10,
        reviewer: 'B',
      }),
      week1('field-cash', 'M', 'meeting', 'How cash is counted, written down and handed in', {
        checklist: [
          'A receipt for every taka',
          'Handed in the same day',
          'What to do when it doesn’t add up',
        ],
      }),
      weeks('field-alone', ...signOff('Rides the route alone', 'Rides the route and collects money alone')),
      months('field-new', 'J', 'milestone', 'Three new shops that order twice'),
    ],
  },
  {
    ...{ id: 'store-sales', t: 'Shop salesperson', icon: 'store', family: 'sales', functions: [] },
    titles: ['cashier', 'shop assistant', 'salesman', 'salesperson', 'store sales', 'outlet'],
    blurb: 'Helps customers on the floor, keeps the shelves full and takes money at the till.',
    metricNote: 'Who comes in on a day isn’t theirs to decide, so they have no number of their own.',
    probation: PROBATION,
    mistakes: [
      'They leave the till open while they fetch something.',
      'They say “finished” without looking in the store room.',
      'They give change before the note is put away.',
    ],
    steps: [
      before('shop-uniform', 'A', 'task', 'Have their uniform and name badge ready'),
      day1('shop-floor', 'M', 'meeting', 'Walk the floor: where everything stands'),
      week1('shop-greet', 'J', 'practice', 'Help customers with a colleague beside you', {
        count: 10,
        reviewer: 'B',
      }),
      week1('shop-till', 'J', 'course', 'The till, from opening to closing', {
        course: { title: 'The till, from opening to closing' },
      }),
      week1('shop-notes', 'M', 'task', 'Show how to tell false notes'),
      weeks('shop-close', 'J', 'practice', 'Close the till and count it', { count: 3, reviewer: 'M' }),
      weeks('shop-alone', ...signOff('Handles the till alone', 'Handles the till alone')),
      months('shop-stock', 'J', 'task', 'Count one shelf against the stock list'),
    ],
  },
  {
    id: 'customer-support',
    t: 'Customer support',
    icon: 'headset',
    family: 'sales',
    functions: ['Support'],
    titles: ['support', 'customer care', 'call centre', 'helpdesk'],
    blurb: 'Answers people who need help, and stays until it is solved.',
    metric: {
      ...{ name: 'Solved', unit: 'a day', base: 30, source: '', ramp: RAMP },
      note: 'Solved, not answered: somebody who has to write again doesn’t count.',
    },
    probation: PROBATION,
    mistakes: [
      'They answer the question that was asked, and not the problem behind it.',
      'They promise to call back and don’t write down when.',
      'They pass somebody on without telling the colleague what happened.',
    ],
    steps: [
      before('support-access', 'A', 'task', 'Open their inbox and phone line', { ownerLabel: 'IT' }),
      day1('support-why', 'M', 'meeting', 'What people ask most, and what annoys them'),
      day1('support-listen', 'J', 'practice', 'Read along with a colleague', { count: 10, reviewer: 'B' }),
      week1('support-course', 'J', 'course', 'How we help people', {
        course: { title: 'How we help people' },
      }),
      week1('support-draft', 'J', 'practice', 'Write answers that your buddy sends', {
        count: 15,
        reviewer: 'B',
      }),
      weeks('support-alone', ...signOff('Answers customers alone', 'Answers customers alone')),
      months('support-better', 'J', 'task', 'Write one answer better for everybody', {
        why: 'You see what new eyes see: use it before you get used to things.',
      }),
    ],
  },
]
