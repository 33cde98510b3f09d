/*
 * Fills a sample workspace with one published course and learners at different stages. It goes
 * through the same methods that clients call, each as a certain person at a certain past moment,
 * so the rules of those methods apply to the sample too. The order matters: the course is saved
 * and published, then given, then taken, and the moments run from 12 days ago towards today to
 * match.
 */
import { addDays, todayBd } from '../../model/dates'
import type { BlockData, BlockType, CourseBlock } from '../../model/training/blocks'
import { newCourse } from '../../model/training/course'
import type { Sample, SampleStep } from '../kernel/sample'

const address = (name: string) => `${name}@padma.example`
const OWNER = address('ayesha')

/** A short safety course as a garments factory gives it, with some who passed, one on the way and one who hasn't begun. */
export const sampleCourse: SampleStep = {
  key: 'training.needles',
  async run(sample) {
    // The earliest moment of the sample; the tries below come 10, 6 and 2 days ago, after the
    // course was given.
    const given = daysAgo(sample, 12, 10)
    // The three flags after the blocks are publish, the place that is always false, and fix.
    const { course } = await sample.call(
      OWNER,
      given,
      'training.course.save',
      {
        ...newCourse(),
        title: 'Needle safety on the line',
        titleBn: 'লাইনে সুচের নিরাপত্তা',
        summary: 'Can change a needle, and knows what to do with a broken one',
        rules: { maxAttempts: 3, dueDays: 15 },
        lessons: [
          { id: 'why', t: 'Why every piece counts' },
          { id: 'check', t: 'What you do', test: { passMark: 80 } },
        ],
      },
      BLOCKS,
      true,
      false,
      false,
    )
    const team = await sample.call(OWNER, given, 'people.dir')
    // The course goes to active people in Production who aren't guests. The learners below have to
    // be among them, or take finds no assignment and does nothing.
    const pids = team.flatMap(({ id, function: fn, status, isGuest }) =>
      fn === 'Production' && status === 'Active' && !isGuest ? id : [],
    )
    await sample.call(OWNER, given, 'training.assign', { courseId: course.id, due: '', pids })
    // The first two answer everything right and send the course in. The third has no answers, so
    // only the readings get done. The rest of the team stays untouched.
    await take(sample, 'hasina', daysAgo(sample, 10, 13), RIGHT)
    await take(sample, 'babul', daysAgo(sample, 6, 17), RIGHT)
    await take(sample, 'arif', daysAgo(sample, 2, 9), [])
  },
}

/**
 * Counts back from today's date in Bangladesh and writes the time with that offset, +06:00. Hour 9
 * two days ago becomes that day with T09:20:00+06:00; the padding keeps the hour at two digits, as
 * ISO texts need.
 */
const daysAgo = ({ now }: Sample, days: number, hour: number) =>
  `${addDays(todayBd(now), -days)}T${String(hour).padStart(2, '0')}:20:00+06:00`

/** Reads it all, and answers the questions with these; whoever answers them is sent in. */
async function take(sample: Sample, name: string, at: string, answers: string[]) {
  const who = address(name)
  // Takes the first assignment in the person's own list.
  const [own] = (await sample.call(who, at, 'training.me')).assignments
  if (!own) return
  const { course } = await sample.call(who, at, 'training.course.get', own.courseId, own.id)
  for (const { id, type, data } of course.blocks) {
    // Finds the place of the option whose text is among the answers. With RIGHT, the question
    // 'first' gives 0 and 'card' gives 1. A part without options, or with no matching one, gives
    // -1 and isn't answered unless it is a reading.
    const place = data.options?.findIndex(({ t }) => answers.includes(t)) ?? -1
    if (type === 'reading') await sample.call(who, at, 'training.answer', own.id, id, { seen: true })
    else if (place >= 0) await sample.call(who, at, 'training.answer', own.id, id, { picks: [place] })
  }
  // The test has to come before the course is sent in, and both need the answers saved above.
  if (!answers.length) return
  await sample.call(who, at, 'training.checkpoint', own.id, 'check')
  await sample.call(who, at, 'training.submit', own.id)
}

const part = (id: string, lesson: string, type: BlockType, data: BlockData): CourseBlock => ({
  ...{ id, lesson, type },
  data,
})

/**
 * The options below take their texts from here, as take finds the right option by comparing whole
 * texts. This has to stand before BLOCKS, which reads it while the module loads.
 */
const RIGHT = [
  'Stop the machine, and look for every piece · মেশিন বন্ধ করে প্রতিটি টুকরা খুঁজি',
  'On the card, taped, with the day and my line · তারিখ ও লাইনসহ কার্ডে টেপ দিয়ে',
]

/**
 * Both questions belong to the lesson 'check', the one with a test, and point back to 'why' for
 * whoever gets them wrong.
 */
const BLOCKS = [
  part('broken', 'why', 'reading', {
    t: `A broken needle · ভাঙা সুচ

A piece of a needle in a shirt can hurt a child who wears it. One piece that is found by a buyer stops the whole order.

শার্টের ভেতরে সুচের টুকরা থাকলে শিশু আহত হতে পারে। ক্রেতা একটি টুকরা পেলেই পুরো অর্ডার বন্ধ হয়ে যায়।`,
    summary: 'Every piece is found · প্রতিটি টুকরা খুঁজে পেতে হবে\nNo piece, no new needle · টুকরা ছাড়া নতুন সুচ নয়',
    minutes: 2,
  }),
  part('change', 'why', 'reading', {
    t: `Changing a needle · সুচ বদলানো

Switch the machine off first, and keep your foot away from the pedal. Bring the old needle to the needle room; you get the new one in exchange.

আগে মেশিন বন্ধ করুন, প্যাডেল থেকে পা সরান। পুরোনো সুচ নিডল রুমে জমা দিয়ে নতুন সুচ নিন।`,
    minutes: 2,
  }),
  part('first', 'check', 'quiz', {
    q: 'Your needle breaks. What do you do first? · সুচ ভাঙলে প্রথমে কী করবেন?',
    ...{ kind: 'single', points: 1, mustKnow: true, reviewLesson: 'why' },
    options: [
      { t: RIGHT[0] as string, ok: true, why: 'A running machine carries the pieces on.' },
      { t: 'Put in a new needle, and go on · নতুন সুচ লাগিয়ে কাজ চালাই' },
      { t: 'Tell the line chief at the end of the shift · শিফট শেষে লাইন চিফকে বলি' },
    ],
  }),
  part('card', 'check', 'quiz', {
    q: 'Where do the pieces go? · টুকরাগুলো কোথায় যায়?',
    ...{ kind: 'single', points: 1, reviewLesson: 'why' },
    options: [
      { t: 'Into the bin beside the machine · মেশিনের পাশের ময়লার ঝুড়িতে' },
      { t: RIGHT[1] as string, ok: true, why: 'The card proves that nothing is left in the garment.' },
    ],
  }),
]
