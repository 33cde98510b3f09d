/*
 * Answers what people ask or tell about somebody leaving, and about a new manager or department.
 * One skill reads the leaving checklist, one prepares to start it, and one only says where the
 * change is made. Starting is the sole action here: it comes back as an act with its undo, and
 * only after the asker proved to be an admin, no last day was on file, and both the person and the
 * day were known. REASONS serves twice, to hear the reason in a sentence and as the choices for
 * the reason value.
 */
import { addDays, longDayText } from '../../../model/dates'
import { plural } from '../../../model/words'
import { leftIn, seenIn } from '../../kernel/as-seen'
import { pointsOf } from '../../kernel/points'
import { act, fromWhom, needed, oneOf, skill, somebody, someDay, undoBy } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { peopleStaff } from './whom-to-ask-skill'

const leaver = skill({
  name: 'person_leaving',
  title: 'Look why and when somebody leaves',
  module: 'people',
  by: 'people.offboard',
  asked: [
    'Why did {who} leave?',
    "When is {who}'s last day?",
    'Why is {who} leaving?',
    'What is left to do before {who} leaves?',
    '{who} কেন চাকরি ছেড়েছে?',
    '{who} এর শেষ দিন কবে?',
  ],
  takes: { who: needed(somebody('who left or leaves'), 'Who?') },
  async run(work, { who }) {
    const { name, status, lastDay, reason, items } = await work.ask('people.offboard', who.id)
    const person = work.person(who.id, name)
    // Without a last day there is no checklist to tell of, but the status can still be 'Left', so
    // the two are worded apart instead of denying that a former colleague left.
    if (!lastDay)
      return {
        text:
          status === 'Left'
            ? `${person} has left. The reason isn't on file.`
            : `Nothing on file says that ${person} is leaving.`,
      }
    // Once somebody has left, items that were never ticked off aren't shown as still to do.
    const open = status === 'Left' ? [] : items.filter(({ done }) => !done)
    // Days are compared as year-first text, and today itself is not yet past: on the last day the
    // answer still says “is”.
    return {
      text: [
        `${person}'s last day ${lastDay < work.today ? 'was' : 'is'} **${longDayText(lastDay)}**. Reason: ${reason || 'none on file'}.`,
        ...(open.length ? [`${plural(open.length, 'thing')} left to do:`] : []),
        ...pointsOf(open, ({ label }) => label, person),
      ].join('\n'),
      isWritten: true,
    }
  },
})

/** As the checklist calls why somebody leaves, with what people say of it */
const REASONS = {
  Resigned: [
    ...[
      'resigned',
      'resigning',
      'resign',
      'resignation',
      'quit',
      'quits',
      'gave notice',
      'another job',
      'new job',
    ],
    ...['onno chakri', 'notun chakri', 'chakri chere', 'chakri charse', 'podotyag'],
    ...['রিজাইন', 'পদত্যাগ', 'চাকরি ছেড়ে', 'চাকরি ছেড়েছে', 'অন্য চাকরি', 'নতুন চাকরি'],
  ],
  Retired: ['retires', 'retired', 'retiring', 'retirement', 'oboshor', 'obosor', 'অবসর', 'অবসরে'],
  Dismissed: ['dismissed', 'dismiss', 'fired', 'terminated', 'borkhasto', 'বরখাস্ত'],
}

/** "Rubel resigned, his last working day is 15 March", "Salma chakri chere dicche, last day 28 feb", but no last day of leave */
const LEAVES_ON = new RegExp(
  [
    '^(?!(?:when|what|why|who|is|did|has|does|i|ami|আমি)(?![\\p{L}\\p{M}]))(?![^?]*(?:(?:on|sick|casual|annual|earned) leave|chh?uti|ছুটি))(?=[^?]*(?<![\\p{L}\\p{M}])(?:resign|quit(?!e)|retir|(?:is )?leav(?:ing|es)|left|gave notice|goes|chakri chh?a?[aei]?r|charbe|chole ja|রিজাইন|চাকরি ছ|অবসর|চলে যা))',
    '[^?]*(?<![\\p{L}\\p{M}])(?:last (?:working )?day|sh?esh din|শেষ দিন)(?! ?(?:kobe|কবে))[^?]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

const letGo = skill({
  name: 'person_let_go',
  title: 'Start the leaving checklist of somebody',
  module: 'people',
  by: 'people.dir',
  guides: true,
  asked: [
    '{who} has resigned, what do I have to do?',
    'Start the leaving checklist of {who}',
    '{who} is resigning, last day {lastDay}',
    'Take {who} off the staff',
    '{who} চাকরি ছেড়ে দিয়েছে, এখন কী করব?',
    '{who} রিজাইন দিয়েছে, কী করতে হবে?',
  ],
  // Hears a statement with a last day in it, which none of the questions above covers. “Rubel
  // resigned, last day 15 March” gives { reason: 'Resigned' }. “Rubel left, last day 15 March”
  // gives an empty object, which still means heard, while undefined means not heard.
  hears(text) {
    // The words are looked for anywhere in the text, even inside longer ones, and the first reason
    // in the order of REASONS wins.
    const [reason] = Object.entries(REASONS).find(([, said]) => said.some(one => text.includes(one))) ?? []
    return LEAVES_ON.test(text) ? { ...(reason && { reason }) } : undefined
  },
  takes: {
    who: somebody('who leaves'),
    lastDay: { ...someDay('their last day'), orOver: true },
    reason: oneOf('why they leave, where they say it', REASONS),
  },
  async run(work, { who, lastDay: said, reason = '' }) {
    // "Rubel left, last day 28 February" is told weeks before or after it
    const isOfNextYear = said && said < addDays(work.today, -180)
    // A day more than 180 days back is taken for the same day a year later. On 2025-12-10 the
    // limit is 2025-06-13, so 2025-02-28 becomes 2026-02-28, while 2025-11-30 stays as it is and
    // is told as a day already past.
    const lastDay = isOfNextYear ? `${Number(said.slice(0, 4)) + 1}${said.slice(4)}` : said
    const { isAdmin } = await work.ask('people.boot')
    const person = who ? work.person(who.id, who.name) : 'whoever leaves'
    const holds =
      'It takes their last day, and lists what has to be handed over and what they are still owed.'
    // This comes before the checklist is asked for, so whoever isn't an admin gets the same answer
    // whether or not one was started.
    if (!isAdmin)
      return {
        text: `A People admin starts the leaving checklist of ${person}: tell ${await peopleStaff(work)}. ${holds}`,
      }
    // Stays empty both when nobody was named and when the checklist isn't open to the asker. The
    // steps below rely on that to fall back to directions instead of an act.
    const begun = who && (await whereOpen(work.ask('people.offboard', who.id)))
    // A last day on file means that the checklist was started, so that day is told and no second
    // start is offered, even if another day was said.
    if (begun?.lastDay)
      return {
        text: `${begun.status === 'Left' ? `${person} has left` : `The leaving checklist of ${person} is there already`}. Last day: **${longDayText(begun.lastDay)}**.`,
      }
    // The offer to prepare it is added only where the person and their record are there, because
    // then the day is the one thing that lacks.
    if (!who || !lastDay || !begun)
      return {
        text: `Open the profile of ${person}, and choose “Start leaving checklist” in its menu. ${holds}${who && begun ? ' Or tell me their last day, and I prepare it.' : ''}`,
      }
    // From here on the record has no last day, which is the state that seen states as lastDay ''.
    // Nothing is started by run itself: it hands back the act, with the cancelling call as its
    // undo.
    return {
      acts: [
        act('people.offboard.start', [who.id, lastDay, reason], {
          title: `Start the leaving checklist of ${who.name}`,
          details: [
            { k: 'Who', v: who.name },
            { k: 'Last day', v: longDayText(lastDay) },
            { k: 'Reason', v: reason || 'Not said' },
          ],
          show: { page: 'people.profile', params: { id: who.id } },
          seen: seenIn('people.offboard', [who.id], { lastDay: '' }),
          next: 'It lists what has to be handed over, and what they are still owed. Their access ends only once all of it is done.',
          undo: {
            ...undoBy('people.offboard.cancel', [who.id, 'Started by mistake', { undo: true }]),
            asLeft: leftIn('people.offboard', [who.id], ['lastDay', 'reason', 'items']),
          },
        }),
      ],
    }
  },
})

const changeManager = skill({
  name: 'manager_change',
  title: "Find where somebody's manager or department is changed",
  module: 'people',
  by: 'people.get',
  guides: true,
  asked: [
    'Make {boss} the manager of {who}',
    'Make {who} her manager',
    'Make {who} his manager',
    '{who} should report to {boss}',
    'Move {who} under {boss}',
    'Move {who} to {boss}',
    "Change {who}'s manager",
    'Move {who} to another department',
    '{who} কে {boss} এর অধীনে দাও',
    '{who} কে অন্য বিভাগে বদলি করো',
  ],
  takes: {
    who: needed(somebody('who gets another manager or department'), 'Who is it about?'),
    boss: somebody('their new manager'),
    from: fromWhom,
  },
  async run(work, { who, boss }) {
    const { isAdmin } = await work.ask('people.boot')
    if (!isAdmin)
      return { text: 'Whom people report to, and in which department they are, a People admin changes.' }
    // Both names are given when two were heard, as in “Rubel or Salma”, and the text leaves it to
    // the reader which of them gets the new manager. With one name it is that profile alone.
    const either = [who, ...(boss ? [boss] : [])].map(({ id, name }) => work.person(id, name)).join(' or ')
    return {
      text: `Open the profile of ${boss ? `whoever gets the new manager, ${either}` : either}: “Reports to” and “Departments” are changed there, under Work.`,
    }
  },
})

export const leaverSkills = [leaver, letGo, changeManager]
