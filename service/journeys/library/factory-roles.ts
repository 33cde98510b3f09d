/*
 * Describes factory, store and delivery jobs as plain data, each with its job titles, usual
 * mistakes and the steps of its first months. The list joins the sales and office roles in
 * LIBRARY_ROLES, where addRole finds one by its id and copies it into a journey, while
 * suggestedFor compares its titles with those of the people here. Steps are built by the helpers
 * of write-role, and copySteps takes them in the order they are written. That order carries
 * meaning: a step with a gate waits for the ones above it. Nothing here runs after loading, so a
 * change reaches only the journeys that copy a role afterwards.
 */
import type { LibraryRole } from '../../../model/journeys/role-library'
import { before, day1, months, PROBATION, signOff, week1, weeks } from './write-role'

/**
 * The way up to the full number of a metric, as a share of its base from a given week on. The
 * shares are fractions despite the name pct: with the base of 60 for sewing they come to 18, 30,
 * 42, 51 and 60, and with the 35 deliveries of a rider week 1 gives 17.5, so whole numbers can't
 * be counted on. Weeks 3 and 5 have no entry of their own. Keep the weeks rising and the last
 * share at 1, or the base is never reached. Both metrics in this file hold this same array, so an
 * edit changes both.
 */
const EASIER = [
  { week: 0, pct: 0.3 },
  { week: 1, pct: 0.5 },
  { week: 2, pct: 0.7 },
  { week: 4, pct: 0.85 },
  { week: 6, pct: 1 },
]

/**
 * Each id must be unique in the whole library, since addRole takes the first match, and should
 * stay as it is: journeys keep it as from, and after a renaming the same role could be added
 * twice. A role has either a metric or a metricNote that says why there is none; roleFrom copies
 * the metric, but neither metricNote nor blurb. Put preparing steps above the gate. For
 * merch-alone the copy depends on the six steps from merch-order to merch-mails, but not on
 * merch-ship below it. An optional step above a gate would be left out of what it waits for.
 */
export const factoryRoles: LibraryRole[] = [
  {
    ...{ id: 'sewing-operator', t: 'Sewing operator', icon: 'factory', family: 'ops', functions: [] },
    titles: ['sewing operator', 'machine operator', 'operator', 'helper'],
    blurb: 'Sews one operation after another, first well, then fast.',
    metric: {
      ...{ name: 'Good pieces', unit: 'an hour', base: 60, source: '', ramp: EASIER },
      note: 'Set the full number to that of the operation. Speed comes after the seam is right.',
    },
    probation: PROBATION,
    mistakes: [
      'They hide a broken needle, for fear of trouble.',
      'They go for speed in the first week, and half of it is sewn again.',
      'They take the finger guard off because it’s in the way.',
    ],
    steps: [
      before('sew-place', 'M', 'task', 'Choose the line, the machine and a buddy beside it', {
        ownerLabel: 'Line chief',
      }),
      day1('sew-safety', 'M', 'meeting', 'Needle, belt and iron: what hurts, and how it doesn’t', {
        ownerLabel: 'Line chief',
        checklist: [
          'Switch off before threading',
          'Finger guard stays on',
          'Every piece of a broken needle is found',
        ],
      }),
      day1('sew-thread', 'J', 'practice', 'Thread and clean the machine', { count: 5, reviewer: 'B' }),
      week1('sew-course', 'J', 'course', 'Needle safety on the line', {
        course: { title: 'Needle safety on the line' },
      }),
      week1('sew-straight', 'J', 'practice', 'Sew straight seams on scraps', { count: 10, reviewer: 'B' }),
      weeks('sew-own', 'J', 'practice', 'Sew your operation, checked piece by piece', {
        count: 20,
        reviewer: 'B',
      }),
      weeks('sew-alone', ...signOff('Works at the machine alone', 'Works at the machine alone')),
      months('sew-second', 'J', 'practice', 'Learn a second operation', {
        count: 10,
        reviewer: 'M',
        optional: true,
        why: 'Whoever knows two is rarely without work, and is graded higher.',
      }),
    ],
  },
  {
    ...{ id: 'quality-inspector', t: 'Quality inspector', icon: 'shield', family: 'ops', functions: [] },
    titles: ['quality', 'QC', 'inspector'],
    blurb: 'Finds faults while they can still be mended, and says where they come from.',
    metricNote: 'A number of pieces would make them look less closely.',
    probation: PROBATION,
    mistakes: [
      'They pass a borderline piece because the line is late.',
      'They count faults and tell nobody at the machine.',
    ],
    steps: [
      before('qc-samples', 'M', 'task', 'Lay out the approved sample and the list of faults'),
      day1('qc-standard', 'M', 'meeting', 'What the buyer accepts, and what not'),
      week1('qc-course', 'J', 'course', 'Faults and what causes them', {
        course: { title: 'Faults and what causes them' },
      }),
      week1('qc-beside', 'J', 'practice', 'Check beside somebody and compare', { count: 10, reviewer: 'B' }),
      weeks('qc-measure', 'J', 'practice', 'Measure by the size chart', { count: 10, reviewer: 'M' }),
      weeks('qc-alone', ...signOff('Decides on pieces alone', 'Passes and rejects pieces alone')),
      months('qc-cause', 'J', 'task', 'Find the cause of one fault that keeps coming back'),
    ],
  },
  {
    ...{ id: 'line-chief', t: 'Line chief', icon: 'hard-hat', family: 'ops', functions: [] },
    titles: [
      ...['line chief', 'line leader', 'line in-charge', 'line incharge', 'supervisor'],
      ...['floor manager', 'production manager', 'production officer'],
    ],
    blurb: 'Leads a line: people, output, quality and the peace in it.',
    metricNote: 'The line has its number; theirs is that people stay and the work is right.',
    probation: PROBATION,
    mistakes: [
      'They shout when it gets tight, and hear of nothing any more.',
      'They plan as if everybody came.',
      'They keep the best operators and give the others away.',
    ],
    steps: [
      before(
        'line-figures',
        'M',
        'document',
        'Get the line’s output, faults and absence of three months ready',
      ),
      day1('line-people', 'M', 'meeting', 'Meet everybody on the line by name'),
      week1('line-hours', 'A', 'meeting', 'Hours, overtime and leave: what you may ask for', {
        checklist: [
          'Overtime is agreed, never ordered',
          'A free day each week',
          'Night work of women needs their consent',
        ],
      }),
      week1('line-respect', 'J', 'course', 'Leading with respect', {
        course: { title: 'Leading with respect' },
      }),
      weeks('line-balance', 'J', 'task', 'Balance the line for the running style'),
      weeks('line-plan', 'J', 'practice', 'Plan the day and look at it in the evening', {
        count: 5,
        reviewer: 'M',
      }),
      weeks('line-alone', ...signOff('Runs the line alone', 'Runs the line alone')),
      months('line-talks', 'J', 'practice', 'Talk with each operator for ten minutes', {
        count: 10,
        reviewer: 'M',
      }),
    ],
  },
  {
    ...{ id: 'merchandiser', t: 'Merchandiser', icon: 'shopping-bag', family: 'ops', functions: [] },
    titles: ['merchandiser', 'merchandising'],
    blurb: 'Carries an order from the buyer’s first mail to the ship.',
    metricNote: 'Orders are too different for one number.',
    probation: PROBATION,
    mistakes: [
      'They confirm a day before asking the factory.',
      'They order trims late because the fabric is.',
      'They change something by phone, and nobody can prove it.',
    ],
    steps: [
      before('merch-order', 'M', 'task', 'Choose a finished order to learn from'),
      day1('merch-road', 'M', 'meeting', 'The road of an order, step by step'),
      week1('merch-read', 'J', 'task', 'Read a tech pack and note ten questions'),
      week1('merch-cost', 'J', 'course', 'Costing a garment', { course: { title: 'Costing a garment' } }),
      weeks('merch-calendar', 'J', 'task', 'Write the time-and-action calendar of a running order'),
      weeks('merch-mails', 'J', 'practice', 'Write to the buyer; your buddy reads it first', {
        count: 10,
        reviewer: 'B',
      }),
      weeks('merch-alone', 'M', 'gate', 'Handles a buyer alone', { gate: 'O', reviewer: 'M' }),
      months('merch-ship', 'J', 'milestone', 'Your first order leaves on time'),
    ],
  },
  {
    ...{ id: 'warehouse-keeper', t: 'Store keeper', icon: 'package', family: 'ops', functions: [] },
    titles: ['store keeper', 'storekeeper', 'warehouse', 'inventory'],
    blurb: 'Knows what is there, where it lies and who took it.',
    metricNote: 'What counts is that the stock list is right, every day.',
    probation: PROBATION,
    mistakes: [
      'They hand something out “just now” and write it down later.',
      'They put new goods in front of old ones.',
    ],
    steps: [
      before('store-keys', 'M', 'task', 'Decide who hands over the keys, and when'),
      day1('store-walk', 'B', 'meeting', 'Walk the store with the stock list'),
      week1('store-in', 'J', 'practice', 'Take goods in: count, compare, sign', { count: 5, reviewer: 'B' }),
      week1('store-out', 'J', 'practice', 'Hand goods out against a slip', { count: 10, reviewer: 'B' }),
      weeks('store-count', 'J', 'task', 'Count one rack and explain each difference'),
      weeks('store-alone', ...signOff('Keeps the store and its keys alone', 'Keeps the store alone')),
      months('store-year', 'J', 'task', 'Help with a full stock-taking', { optional: true }),
    ],
  },
  {
    ...{ id: 'delivery-rider', t: 'Delivery rider', icon: 'bike', family: 'ops', functions: [] },
    titles: ['rider', 'delivery man', 'delivery', 'driver'],
    blurb: 'Brings parcels to people and money back, and comes home safe.',
    metric: {
      ...{ name: 'Deliveries', unit: 'a day', base: 35, source: '', ramp: EASIER },
      note: 'Lower it for long routes and in the rain: nobody should ride against a number.',
    },
    probation: PROBATION,
    mistakes: [
      'They call the customer only when they stand at the door.',
      'They carry the day’s cash until tomorrow.',
      'They ride without a helmet on short ways.',
    ],
    steps: [
      before('ride-papers', 'A', 'document', 'See their driving licence and the vehicle’s papers', {
        legal: 'required-if',
        law: 'Whoever drives a motor vehicle needs a licence for it.',
        appliesWhen: 'They ride a motorcycle or drive a van.',
      }),
      day1('ride-kit', 'M', 'task', 'Hand over helmet, bag and phone holder'),
      day1('ride-along', 'B', 'meeting', 'Ride one round together'),
      week1('ride-cash', 'J', 'course', 'Money on the road', { course: { title: 'Money on the road' } }),
      week1('ride-half', 'J', 'practice', 'Short rounds, looked over in the evening', {
        count: 5,
        reviewer: 'B',
      }),
      weeks('ride-alone', ...signOff('Rides a full round alone', 'Rides a full round and collects money')),
      months('ride-check', 'M', 'task', 'Check brakes, lights and tyres together'),
    ],
  },
]
