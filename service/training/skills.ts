/*
 * Answers what people ask the assistant about training, and proposes acts for giving courses and
 * moving their last days. Each skill has sample questions, values to read out of the text and a
 * run that asks the app's own methods through work.ask; some have a next that catches short
 * follow-ups and passes on the course just spoken of. Titles go through courseNamed or
 * work.called, and where several courses fit, Unclear asks back with options. Looking up returns
 * text, while giving returns acts with a title and details. Papers filed from outside training are
 * tried when no course has the name.
 */
import { dayOfMoment, shortDay } from '../../model/dates'
import type { DocumentFilter } from '../../model/documents/hub'
import { groupBy } from '../../model/group-by'
import { isFinished, type OnboardingPlan } from '../../model/journeys/plan'
import { joinNames } from '../../model/names'
import { LONGEST_PAGE } from '../../model/page'
import { hasStarted, isOnStaff } from '../../model/people/person'
import { certDate, certDuration } from '../../model/training/certificate'
import type { Course } from '../../model/training/course'
import { courseMinutes } from '../../model/training/lessons'
import type { CourseAssignment, CourseHolder, CourseSummary } from '../../model/training/methods'
import type { AssignmentState } from '../../model/training/progress'
import { lowerFirst, plural } from '../../model/words'
import { writtenSo } from '../assistant'
import { leftIn, seenIn } from '../kernel/as-seen'
import { pointsOf } from '../kernel/points'
import {
  act,
  type Found,
  type Group,
  MADE,
  needed,
  oneOf,
  type ProposedAct,
  skill,
  somebody,
  someDay,
  someDaysOrNow,
  someForm,
  someGroup,
  someName,
  someText,
  someWhoDid,
  Unclear,
  undoBy,
  type Work,
} from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'
import { hasLeft, peopleStaff } from '../people'
import { laterBy, MORE_TIME, timeForThem } from './time-for-them'

const OPEN_WORDS: Partial<Record<AssignmentState, string>> = {
  Assigned: 'not started',
  'Pending review': 'waiting for its reviewer',
  'Needs coaching': 'no tries left: talk to your manager',
}

/** What courses are about, as people name them. */
const TOPICS = ['needle', 'safety', 'first aid', 'সুই', 'সুচ', 'নিরাপত্তা']

/** "Amar training ki baki", "kobe sesh korte hobe": each is told with its day */
const BY_WHEN = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    '(?:by |till |until )?when(?: (?:(?:do|must|should) i (?:have to |need to )?(?:finish|do|complete)(?: (?:it|them|that))?|(?:is|are) (?:it|they|that) due))?',
    "(?:what(?:['’]?s| is) )?the (?:deadline|last (?:day|date))",
    '(?:(?:eta|egulo|baki(?:ta|gula|gulo)|এটা|এগুলো|বাকি(?:টা|গুলা|গুলো)) )?(?:kobe(?:r moddhe)?|কবে(?:র মধ্যে)?)(?: (?:sh?esh?|শেষ) (?:kor(?:te hobe|bo)|করতে হবে|করব))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** "Ar keu pass korse?", "who else passed?" after one's own */
const ANYBODY_ELSE = new RegExp(
  '^(?:(?:and|ar|আর) )?(?:(?:who|(?:has|did|have) any(?:body|one)) else|(?:ar )?(?:keu|kara|ke ke)|(?:আর )?(?:কেউ|কারা|কে কে)) (?:(?:has|have|also|o|ও) )?(?:pass|finish|pash|sh?esh|done|did|পাস|পাশ|শেষ)[^?]{0,20}[^\\p{L}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Did Shirin finish it?", "and the others on my line?" */
const OTHERS_OF_MINE =
  /^(?:and |what about )*(?:the )?(?:others?|rest|everybody else|everyone else)(?: (?:on|in|of) (?<group>my \p{L}+))[^\p{L}]*$/iu

/** "How long does it take?" right after them isn't how long somebody works here. */
const HOW_LONG = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    'how (?:long|much time) (?:does|will|do|would) (?:it|they|that|this) take',
    '(?:eta |এটা )?(?:koto ?k(?:kh?|h)on|koto sh?omoy|কতক্ষণ|কত সময়) (?:lag(?:e|be)|লাগ(?:ে|বে))',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** "Needle course ta koto khon lage?", "needle training e koto number pele pass?" */
const TAKES_LONG = writtenSo(
  '^(?:(?:ei|oi|এই|ওই) )?(?<course>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) (?:course|training|কোর্স|ট্রেনিং)[\\p{L}\\p{M}]*(?: ?(?:ta|e|টা))?(?: (?:kor|কর)[\\p{L}\\p{M}]+)? (?:(?:pass?|পাস) (?:kor|কর)[\\p{L}\\p{M}]+ )?(?:kot[ao] ?(?:k(?:kh?|h)?on|sh?omoy|minute|(?:number )?(?:pele|paile|lage|lagbe))|কতক্ষণ|কত (?:সময়|মিনিট|(?:নম্বর )?(?:পেলে|লাগে|লাগবে)))',
)

/** "I want to learn the overlock machine, is there a training?" */
const ASKS_BEHIND = /\s*[,;.]\s*(?:is|are|do|does|can|when|where|which)(?!\p{L}).*$/isu

/** "The needle test" is that of the course */
const ITS_TEST = /(?<=\S) ?(?:test|exam|quiz|porikkha|পরীক্ষা)(?:r|e|y|র|য়)?$/iu

/** "Start the first one", "ekhon shuru kori", right after they are told of it */
const STARTS = new RegExp(
  `^(?:(?:ok(?:ay)?|then|so|can i|let me|i want to|i(?:['’]ll| will)|tah?ole|তাহলে|ami|আমি)[\\s,]+)*(?:${[
    '(?:start|do|begin|take|open)(?: (?:it|that|this|them|the (?:first|course|training)(?: one)?))?(?: now| today)?',
    '(?:(?:prothom|[eo]i?|sh?e)ta |(?:প্রথম|[এও]ই?|সে)টা )?(?:(?:ekh?oni?|akhoni?|aa?j(?:kei?)?|এখনই?|আজ(?:কেই?)?) )?(?:sh?uru|শুরু) (?:kor(?:i|bo?|te chai)|কর(?:ি|বো?|তে চাই))',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** "Amar naam ta diye den oitate": what they were just told of is given to them already */
const ENROLS_ME = new RegExp(
  `^(?:(?:ok(?:ay)?|please|pls|can you|then)[\\s,]+)*(?:${[
    '(?:i want to|can i|let me) join(?: (?:it|that|this|them))?',
    '(?:sign|put|add|enrol+|write) (?:me|my name)(?: (?:up|in|on|down))?(?: (?:for|to|in|on))?(?: (?:it|that|this|them))?',
    '(?:(?:oi|ei|o|e)tate |(?:ওই|এই|ও|এ)টাতে )?(?:amar|আমার) (?:na+m|নাম) ?(?:ta|টা)? (?:(?:diy?e|likhe|দিয়ে|লিখে) )?(?:d(?:ao|en|in|iyo)|lekh\\w+|দ(?:াও|েন|িন|িও)|লে?খ[\\p{L}\\p{M}]+)(?: (?:(?:oi|ei|o|e)ta(?:te)?|(?:ওই|এই|ও|এ)টা(?:তে)?))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/**
 * Covers a learner's own courses, both those assigned and those that wait in the plan of their
 * first weeks. It is also where own_courses and course_rules send “when”, “start” and “put me on
 * it”.
 */
const toLearn = skill({
  name: 'own_courses',
  title: 'Look up your courses',
  module: 'training',
  by: 'training.mine',
  asked: [
    'Which courses do I have to do?',
    'What training do I still have?',
    'When is my training due?',
    'When is my {course} training due?',
    'Did I pass {course}?',
    'When do I have to finish my course?',
    'Did I pass the {course} course?',
    'What was my score in the {course} course?',
    'How much of my training is done?',
    'Do I have any training to do?',
    'What do I have to learn?',
    'Which training is left for me?',
    'Show my courses',
    'আমার কোন কোন কোর্স বাকি?',
    'আমার ট্রেনিং কবে শেষ করতে হবে?',
    'আমার কোনো ট্রেনিং বাকি আছে?',
    'আমাকে কী কী শিখতে হবে?',
    'Do I have to do the {course} training?',
    'Where do I find my {course} course?',
    'Where is my training?',
    'আমার {course} ট্রেনিং কোথায় পাব?',
    'আমি কোন ট্রেনিং করব?',
    'আমার কোর্স কোথায়?',
    'আমি কি {course} কোর্সে পাস করেছি?',
    'আমার {course} ট্রেনিং কি শেষ হয়েছে?',
  ],
  takes: {
    course: someName('the title of one of them; without it, all', ['courses'], TOPICS),
    when: someDaysOrNow('the days in which they are due; without it, all'),
    enrol: someForm('only where they want to be put on one', ENROLS_ME),
    start: someForm('only where they want to begin one now', STARTS),
    others: someForm('only where they ask whether anybody else passed, in their words', ANYBODY_ELSE),
  },
  // The first form that fits wins. Asking when keeps what was asked before, filters included,
  // while the others take over just the course; joining drops even that. If nothing fits,
  // undefined leaves the text to be understood in some other way.
  next: (text, before) =>
    ENROLS_ME.test(text)
      ? { skill: 'own_courses', values: { enrol: text } }
      : STARTS.test(text)
        ? { skill: 'own_courses', values: { course: before.course, start: text } }
        : BY_WHEN.test(text)
          ? { skill: 'own_courses', values: before }
          : HOW_LONG.test(text)
            ? { skill: 'course_rules', values: { course: before.course } }
            : ANYBODY_ELSE.test(text)
              ? { skill: 'own_courses', values: { course: before.course, others: text } }
              : undefined,
  async run(work, { course: said, when, enrol, start, others }) {
    // Whether others passed is answered by the progress skill, but for those alone who can open
    // the list of courses. progress is declared further down, which is fine because run isn't
    // called until the file has loaded.
    if (others)
      return (await whereOpen(work.ask('training.courses')))
        ? (progress.run(work, { course: said }) as Promise<Found>)
        : { text: 'How others do with a course is for their managers and People admins to see.' }
    // Cuts off what isn't part of the title: “overlock machine, is there a training” becomes
    // “overlock machine”, and “needle test” becomes “needle”. A bare “test” stays, as the form
    // wants something before it.
    const typed = said?.replace(ASKS_BEHIND, '').replace(ITS_TEST, '')
    const { assignments, plan } = await work.ask('training.mine')
    const given = new Set(assignments.map(({ courseId }) => courseId))
    // A course of the plan that has been assigned by now would be listed twice without this.
    const ahead = coursesAhead(plan).filter(({ courseId }) => !given.has(courseId))
    const all: OwnCourse[] = [...assignments, ...ahead]
    const named = typed ? work.called(all, ({ course }) => course, typed) : []
    // Papers are looked for when a title was said and none of their courses has it. If one fits,
    // it is the whole answer.
    const papers = typed && !named.length ? await certificatesCalled(work, typed, work.me.id) : undefined
    if (papers) return papers
    // An unknown title falls back to the full list, and the line from notTheirs goes on top to say
    // why.
    const courses = named.length ? named : all
    const page = work.link('My learning', 'training.home')
    const open = courses.filter(({ status }) => status !== 'Passed')
    const passed = courses.filter(({ status }) => status === 'Passed')
    const isGiven = !typed || named.length > 0
    const lacks = isGiven ? [] : [await notTheirs(work, typed)]
    // Days are compared as text, which works since they are written year first. A course without a
    // last day has '', which sorts before any real day and so falls out.
    const due = open.filter(one => when && when.from <= one.due && one.due <= when.to)
    // Courses still ahead have an empty id because there is no assignment to open, so their link
    // leads to the learner's own page.
    const linkOf = ({ id, courseId, course }: OwnCourse) =>
      id ? work.link(course, 'training.course', { id: courseId, a: id }) : work.link(course, 'training.home')
    // The lines come in a fixed order: what wasn't found, joining, starting, the days asked for,
    // what is open, what is passed. A last day that is today still reads “due”; “was due” begins
    // the day after. A score of 0 is shown, and null is left out.
    return {
      text: [
        ...lacks,
        ...(enrol
          ? [
              open.length && isGiven
                ? 'These are given to you already. Whoever leads you can give you another course.'
                : 'Whoever leads you can give you a course.',
            ]
          : []),
        ...(start && open.length ? ['Open it here to begin.'] : []),
        ...(when && open.length
          ? [
              `${due.length ? plural(due.length, 'course') : 'No course'} of yours ${due.length > 1 ? 'are' : 'is'} due ${when.label}.`,
            ]
          : []),
        open.length
          ? `**${plural(open.length, 'course')}** still to finish:`
          : `No course of yours is still to do: see ${page}.`,
        ...pointsOf(
          open,
          one =>
            `${linkOf(one)}: ${OPEN_WORDS[one.status] ?? lowerFirst(one.status)}${one.due && `, ${one.due < work.today ? 'was due' : 'due'} ${shortDay(one.due)}`}`,
          page,
        ),
        ...(passed.length ? ['Passed:'] : []),
        ...pointsOf(passed, one => `${linkOf(one)}${one.score === null ? '' : `, with ${one.score}%`}`, page),
      ].join('\n'),
      found: plural(courses.length, 'course'),
    }
  },
})

/** Whoever gives courses also asks for those that others are to take. */
async function notTheirs(work: Work, typed: string) {
  // Nothing comes back for somebody who can't open the list of courses; they are sent to the
  // People staff instead of being told that no such course exists.
  const seen = (await whereOpen(work.ask('training.courses')))?.courses
  if (!seen)
    return `I can't find “${typed}” among your courses: ${await peopleStaff(work)} should know whether you had it elsewhere.`
  // Searches what the asker can see of other people's courses. With several matches this throws
  // Unclear, so the learner gets a question back rather than one of the two sentences below.
  const course = await courseNamed(work, typed, seen)
  return course
    ? `${work.link(course.title, 'training.courses', { holders: course.id })} isn’t among your own courses. Ask me who has to do it, and I list them.`
    : `No course here is called “${typed}”, so I know neither when it is nor who takes part: see ${work.link('Courses', 'training.courses')}.`
}

/**
 * The part that an assignment and a step of the plan have in common, so both can go into one list.
 * The id is '' for the latter.
 */
type OwnCourse = Pick<CourseAssignment, 'id' | 'courseId' | 'course' | 'status' | 'due' | 'score'>

/** Courses of somebody's first weeks, which are given to them once they begin one. */
const coursesAhead = (plan: OnboardingPlan | undefined): OwnCourse[] =>
  (plan?.status === 'Active' ? plan.tasks : [])
    .filter(step => step.type === 'course' && step.isMine && !isFinished(step))
    .map(({ courseId, title: course, due }) => ({
      ...{ id: '', courseId, course, status: 'Assigned', due, score: null },
    }))

/**
 * Tells the pass mark, tries and length of a course, or what it teaches when asked that way. It
 * starts from the asker's own courses and turns to those of others if they have none.
 */
const rules = skill({
  name: 'course_rules',
  title: 'Look what it takes to pass a course',
  module: 'training',
  by: 'training.mine',
  asked: [
    'What is the pass mark of the {course} course?',
    'How many tries do I have in the {course} test?',
    'How long does the {course} training take?',
    'What happens if I fail the test?',
    'Can I take the {course} test again?',
    '{course} কোর্সে পাস মার্ক কত?',
    'ফেল করলে আবার পরীক্ষা দিতে পারব?',
  ],
  // Reads the title out of two kinds of question that the samples don't cover well. What a course
  // teaches wins over how long it takes, and passes on the whole text as teaches. The pattern for
  // teaches under takes can't match anything, so the value comes from here.
  hears(text) {
    const { course } = TAKES_LONG.exec(text)?.groups ?? {}
    const { taught } = TEACHES.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
    return taught ? { course: taught, teaches: text } : course ? { course } : undefined
  },
  takes: {
    course: someName('the title of one of their courses', ['courses'], TOPICS),
    teaches: someForm('only where they ask what it teaches, in their words', /(?!)/),
  },
  // Stays with the same course: when and starting go over to own_courses, and how long comes back
  // to this skill.
  next: (text, { course }) =>
    BY_WHEN.test(text)
      ? { skill: 'own_courses', values: { course } }
      : STARTS.test(text)
        ? { skill: 'own_courses', values: { course, start: text } }
        : HOW_LONG.test(text)
          ? { skill: 'course_rules', values: { course } }
          : undefined,
  async run(work, { course: typed, teaches }) {
    const { assignments, plan } = await work.ask('training.mine')
    const all: OwnCourse[] = [...assignments, ...coursesAhead(plan)]
    const named = typed ? work.called(all, ({ course }) => course, typed) : []
    const open = all.filter(({ status }) => status !== 'Passed')
    // Takes the first list that has something in it: the course that was named, else what is still
    // open, else the passed ones too. An unknown title is thus answered with their open courses.
    const asked = [named, open, all].find(some => some.length) ?? []
    const page = work.link('My learning', 'training.home')
    // Somebody without courses of their own may be one who gives them, so that is tried before
    // saying that there are none.
    if (!asked.length)
      return (
        (await rulesOfOthers(work, typed, Boolean(teaches))) ?? {
          text: `No course was given to you yet: see ${page}.`,
        }
      )
    // Loads the courses side by side, and no more than FEW of them, as each is a request of its
    // own.
    const seen = await Promise.all(
      asked.slice(0, FEW).map(({ id, courseId }) => whereOpen(work.ask('training.course.get', courseId, id))),
    )
    // Courses that can't be opened yet are dropped. If that leaves none, such as for somebody
    // whose first weeks hold an unpublished course, the answer points to when it begins.
    const courses = seen.flatMap(one => one ?? [])
    if (!courses.length) return { text: `That shows in ${page} once the course begins.` }
    return {
      text: courses
        .map(({ course, progress }) => {
          const { title, passMark, rules, blocks } = course
          if (teaches) return `- **${title}**: ${taughtIn(course)}`
          // Without progress nothing counts as used. With 2 attempts and a limit of 3 this reads
          // “2 of 3 tries used”; a limit of 0 or none reads as no limit.
          const used = progress?.assignment.attempts ?? 0
          return `- **${title}**: ${[
            passMark ? `you pass with ${passMark}%` : 'it has no pass mark',
            rules.maxAttempts
              ? `${used} of ${plural(rules.maxAttempts, 'try', 'tries')} used`
              : 'try as often as you like',
            certDuration(courseMinutes(blocks)),
          ]
            .filter(Boolean)
            .join(', ')}`
        })
        .join('\n'),
      found: plural(courses.length, 'course'),
    }
  },
})

/** What its writer says of it, and its lessons */
const taughtIn = ({ summary, lessons, blocks }: Pick<Course, 'summary' | 'lessons' | 'blocks'>) =>
  [
    summary,
    lessons.length ? `lessons: ${joinNames(lessons.map(({ t }) => `“${t}”`))}` : '',
    certDuration(courseMinutes(blocks)),
  ]
    .filter(Boolean)
    .join('; ')

/** "What is the needle safety course about?", "needle course e ki shekhay?" */
const TEACHES = [
  "^what(?:['’]?s| is| does| do(?: i| we)?)(?: (?:in|learn in))? (?:the |this |that )?(?<taught>[\\p{L} ]{2,40}?) (?:course|training)s? (?:about|teach|for|on)(?: us| me)?[^\\p{L}]*$",
  '^what (?:do|will|would|did) (?:i|we|they|people) learn (?:in|from|at) (?:the |this )?(?<taught>[\\p{L} ]{2,40}?) (?:course|training)[^\\p{L}]*$',
  '^(?<taught>[\\p{L}\\p{M} ]{2,40}?) (?:course|training|কোর্স|ট্রেনিং)(?: ?(?:ta|e|er|te|টা|ে|টাতে|য়ে))? (?:ki|কী|কি) (?:ni[ye]+|sh[ei]kh|niye|নিয়ে|শ[িে]খ)[\\p{L}\\p{M}]*[^\\p{L}\\p{M}]*$',
].map(form => writtenSo(form))

/** Whoever gives courses asks for those of others, and has none of their own. */
async function rulesOfOthers(work: Work, typed = '', teaches = false): Promise<Found | undefined> {
  // An asker who can't open the list gets an empty one, so no course is found and the caller falls
  // back to its own sentence.
  const seen = (await whereOpen(work.ask('training.courses')))?.courses ?? []
  const all = seen.filter(({ archived }) => !archived)
  const given = all.filter(({ stats }) => stats?.assigned)
  // Without a title the answer is clear just when a single course has been given out; with more of
  // them it stays undefined instead of guessing.
  const named = typed ? await courseNamed(work, typed, all) : given.length === 1 ? given[0] : undefined
  // The assignment id is empty because the asker looks at the course itself and not at somebody's
  // copy, so no tries are told as used.
  const { course } = (named && (await whereOpen(work.ask('training.course.get', named.id, '')))) ?? {}
  if (!course) return undefined
  const { title, passMark, rules, blocks } = course
  if (teaches) return { text: `- **${title}**: ${taughtIn(course)}`, isWritten: true }
  return {
    text: `- **${title}**: ${[
      passMark ? `people pass with ${passMark}%` : 'it has no pass mark',
      rules.maxAttempts ? plural(rules.maxAttempts, 'try', 'tries') : 'as many tries as they like',
      certDuration(courseMinutes(blocks)),
    ]
      .filter(Boolean)
      .join(', ')}`,
  }
}

/**
 * How many courses course_rules opens and describes in one answer.
 */
const FEW = 5

/**
 * Puts certificates earned by passing courses together with papers filed from elsewhere. For one's
 * own it also tells of certificates asked for as letters.
 */
const certificates = skill({
  name: 'certificates',
  title: 'Look up certificates',
  module: 'training',
  by: 'cert.list',
  asked: [
    'Show my training certificates',
    'Where is my course certificate?',
    'Which certificates does {who} have?',
    'Is {who} certified?',
    'আমার সার্টিফিকেট কোথায়?',
    '{who} এর কী কী সার্টিফিকেট আছে?',
    'Did {who} get a certificate?',
    'My training certificates',
    'আমার ট্রেনিং সার্টিফিকেট দেখাও',
  ],
  takes: {
    who: somebody('whose certificates; without it, their own'),
    course: someName('only that of one course, by its title', ['courses'], TOPICS),
  },
  // Without a name the question is about the asker.
  async run(work, { who = work.me, course: typed }) {
    const { certificates: passed } = await work.ask('cert.list', who.id)
    const filed = await filedCertificates(work, { person: who.id })
    // Brings both kinds into one shape, a title to search by and a finished line to show. A paper
    // that expires today still reads “valid until”, and from tomorrow “expired on”; one without an
    // end shows its title alone.
    const all = [
      ...passed.map(({ id, course, issuedAt, revoked }) => ({
        title: course,
        line: `${work.link(course, 'training.certificate', { id })}: ${revoked ? 'withdrawn' : certDate(issuedAt)}`,
      })),
      ...filed.map(({ id, title, expires }) => ({
        title,
        line: [
          work.link(title, 'documents.hub', { id }),
          expires && `${expires < work.today ? 'expired on' : 'valid until'} ${shortDay(expires)}`,
        ]
          .filter(Boolean)
          .join(': '),
      })),
    ]
    // A title that isn't found leaves the full list in place, with a sentence on top that says so.
    const named = typed ? work.called(all, ({ title }) => title, typed) : []
    const certificates = named.length ? named : all
    const isOwn = who.id === work.me.id
    const name = isOwn ? 'You' : work.person(who.id, who.name)
    const page = isOwn
      ? work.link('My learning', 'training.home')
      : work.link('their profile', 'people.profile', { id: who.id })
    // Letters are left out for somebody else, and also when a course was named, since the question
    // is then about that course.
    const waiting = isOwn && !typed ? await certificatesAskedFor(work) : []
    // Even with no certificate in hand, a letter that still waits is the better answer and goes
    // first. The sentence about others speaks of what the asker can see and doesn't claim that
    // there is none.
    if (!certificates.length)
      return {
        text: waiting.length
          ? waiting.join('\n')
          : isOwn
            ? `You have no certificate yet: you get one when you pass a course. One about your job or your pay is asked for in ${work.link('My documents', 'docs.inbox')}.`
            : `I see no certificate of ${name}. Those of others are for their managers and People admins to see.`,
      }
    return {
      text: [
        ...(typed && !named.length ? [`I can't find a certificate called “${typed}”.`] : []),
        ...waiting,
        `${name} ${isOwn ? 'have' : 'has'} ${plural(certificates.length, 'certificate')}:`,
        ...pointsOf(certificates, ({ line }) => line, page),
      ].join('\n'),
      found: plural(certificates.length, 'certificate'),
      isWritten: true,
    }
  },
})

/** One about their job or pay is a letter, which they may mean as well. */
async function certificatesAskedFor(work: Work) {
  // Keeps requests that are still pending and whose template has “certificate” in its name, in
  // capitals or not. A pending “Salary certificate” is told of, while any other letter is left
  // out.
  const mine = await whereOpen(work.ask('docs.request.mine'))
  return (mine?.requests ?? [])
    .filter(({ status, templateName }) => status === 'pending' && /certificate/i.test(templateName))
    .map(
      ({ templateName, at }) =>
        `The ${lowerFirst(templateName)} that you asked for on ${shortDay(dayOfMoment(at))} still waits for an answer: see ${work.link('My documents', 'docs.inbox')}.`,
    )
}

/**
 * Tells how far others are with a course, from several sides: one person, a group, who failed, who
 * is late, or by department. Who may ask at all is settled by elseBy, which names own_courses as
 * the other skill.
 */
const progress = skill({
  name: 'course_progress',
  title: 'Look how far people are with a course',
  module: 'training',
  by: 'training.holders',
  asked: [
    "Who hasn't finished the {course} course?",
    'Who passed the {course} course?',
    "Who hasn't finished {course}?",
    'How many people finished the {course} training?',
    "Who hasn't done their training?",
    'Who has not completed the {course} training?',
    'Who is late with their training?',
    'Whose course is overdue?',
    'Whose training runs out soon?',
    'কার ট্রেনিংয়ের মেয়াদ শেষ হয়ে যাচ্ছে?',
    'How is training going?',
    'Which courses do we have?',
    'Is my team done with the {course} training?',
    'Has everybody done the {course} training?',
    'কে কে {course} কোর্স শেষ করেনি?',
    'কে {course} কোর্স শেষ করেনি?',
    'কে কে ট্রেনিং শেষ করেনি?',
    '{course} ট্রেনিং কত জন শেষ করেছে?',
    'আমাদের কী কী ট্রেনিং আছে?',
    'Who still has to do the {course} course?',
    'How far are people with the {course} course?',
    'Who failed the {course} course?',
    'কার কার {course} ট্রেনিং বাকি?',
    '{course} কোর্সে কে কে পাস করেছে?',
    'Who did the {course} training?',
    'When did {who} pass the {course} course?',
    'Which department is the worst at the {course} training?',
    'কোন বিভাগ {course} ট্রেনিংয়ে সবচেয়ে খারাপ?',
  ],
  elseBy: { skill: 'own_courses' },
  takes: {
    course: someName('the title of the course; without it, all courses', ['courses'], TOPICS),
    who: somebody('one of those who have it'),
    group: someGroup,
    standing: oneOf('only those who did not pass in the test, or whose last day is over or comes next', {
      failed: ['fail', 'failed', 'did not pass', 'redo', 'ফেল'],
      overdue: ['overdue', 'late', 'লেট'],
      'due next': ['run out', 'runs out', 'running out', 'expire', 'expiring', 'due soon', 'meyad', 'মেয়াদ'],
    }),
    by: oneOf('where they compare departments', {
      each_department: ['which department', 'by department', 'kon bivag', 'kon department', 'কোন বিভাগ'],
    }),
    done: someWhoDid('pass(?:ed)?|finish(?:ed)?|completed?|did|done|pash?|sh?esh?|পাস|পাশ|শেষ'),
  },
  // Catches follow-ups after an answer about others. The order counts: questions about length and
  // last day come before timeForThem, which reads the whole message for more time and not just the
  // part in text.
  next(text, { course, who, group: among }, whole = text) {
    if (HOW_LONG.test(text)) return { skill: 'course_rules', values: { course } }
    if (BY_WHEN.test(text) || LAST_DAY.test(text))
      return { skill: 'course_progress', values: { course, who } }
    const time = timeForThem(whole)
    // A time that names a person goes to course_give, which can also give the course to somebody
    // who lacks it. Without a name it goes to course_more_time with the person and group asked
    // about before.
    if (time?.who) return { skill: 'course_give', values: { course, ...time } }
    if (time) return { skill: 'course_more_time', values: { course, who, group: among, ...time } }
    if (WORST_DEPARTMENT.test(text))
      return { skill: 'course_progress', values: { course, by: 'each_department' } }
    // “And the others on my line?” yields “my line” as the group. Without such a group there is
    // nothing to go by, and the text isn't taken here.
    const { group } = OTHERS_OF_MINE.exec(text)?.groups ?? {}
    return group ? { skill: 'course_progress', values: { course, group } } : undefined
  },
  async run(work, { course: said, who, group, standing, by, done }) {
    // Removes what is no title. “My team” names no course and counts as none, “no fire” becomes
    // “fire”, and “hasn't started the needle” becomes “needle”. A bare “start” leaves an empty
    // text, which also counts as none.
    const typed = said && !NAMES_NONE.test(said) ? said.replace(HAS_NONE, '') : undefined
    const courses = (await work.ask('training.courses')).courses.filter(({ archived }) => !archived)
    const page = work.link('Courses', 'training.courses')
    // Courses that nobody has are left out, as there is no progress to tell of.
    const given = courses.filter(({ stats }) => stats?.assigned)
    if (!given.length)
      return { text: `Nobody has been given a course yet, as far as you can see in ${page}.` }
    // If a single course has been given out, it is taken without being named. courseNamed throws
    // when the title fits several.
    const named = typed ? await courseNamed(work, typed, given) : given.length === 1 ? given[0] : undefined
    const papers = typed && !named ? await certificatesCalled(work, typed, who?.id) : undefined
    if (papers) return papers
    // Papers are tried before courses that merely share a word. For “fire safety”, a filed paper
    // of that name is a better answer than the needle safety course.
    const course = named ?? (typed ? courseNear(work, typed, given) : undefined)
    // Late and soon due can be told across the courses, so these need no title. Asked about one
    // person, they go on below, where a course is needed.
    if ((standing === 'overdue' || standing === 'due next') && !who)
      return overdue(work, course ? [course] : given, { group, isNext: standing === 'due next' })
    // A list of counts wouldn't answer a question about one person or about who failed, so the
    // course is asked for.
    if (!course && (who || standing))
      throw new Unclear('course', { question: 'Which course?', options: optionsOf(given) })
    // The counts that come with the courses cover everybody the asker can see, so for a group each
    // is counted anew from its holders.
    const each = course
      ? []
      : await Promise.all(given.map(async one => (group ? passedAmong(work, one, group) : one)))
    if (!course && group && !each.some(({ stats }) => stats?.assigned))
      return { text: `Nobody ${group.label} was given a course, as far as you can see in ${page}.` }
    if (!course)
      return {
        text: [
          ...(typed ? [`I can't find “${typed}” among the courses that somebody has.`] : []),
          `How many have passed${group ? ` ${group.label}` : ''}:`,
          ...pointsOf(
            each,
            ({ title, stats }) => `${title}: ${stats?.passed ?? 0} of ${stats?.assigned ?? 0}`,
            page,
          ),
        ].join('\n'),
        found: plural(given.length, 'course'),
      }
    // The two differ just when the course came from courseNear. It may not be the one that was
    // meant, so its people aren't told.
    if (course !== named) return nearest(work, course, typed)
    const all = await work.ask('training.holders', course.id)
    // With neither a person nor a group, everybody stays in.
    const holders = all.filter(({ name, person }) => (!who || name === who.name) && isIn(group, person))
    if (!holders.length)
      return {
        text: `${who?.name ?? `Nobody${group ? ` ${group.label}` : ''}`}${who ? ' isn’t among those whose training you can see and who have' : ' whose training you can see has'} the course ${course.title}: see ${page}.`,
      }
    if (by) return farByDepartment(work, course, holders)
    const open = holders.filter(({ status }) => status !== 'Passed')
    const passed = holders.filter(({ status }) => status === 'Passed')
    const link = work.link(course.title, 'training.courses', { holders: course.id })
    // Both states mean that a test was failed: “Failed” with tries left, “Needs coaching” without.
    // If there is nobody, the sentence says how many are still open, so that it isn't taken for
    // everybody having passed.
    if (standing === 'failed') {
      const failed = holders.filter(({ status }) => status === 'Failed' || status === 'Needs coaching')
      return {
        text: failed.length
          ? [`${link} was failed by:`, ...pointsOf(failed, ({ name }) => name, page)].join('\n')
          : `Nobody whose training you can see has failed ${link}. ${open.length} of ${holders.length} have yet to finish it.`,
        found: `${failed.length} failed`,
      }
    }
    // An answer about one person is a single sentence instead of a count. “one” is set if that
    // person has passed.
    const isOne = who && holders.length === 1
    const [one] = isOne ? passed : []
    // The certificate is looked up for somebody who passed, to tell on which day. It is matched by
    // the course's title, and without a match the day is left out.
    const its = one && (await whereOpen(work.ask('cert.list', one.person)))?.certificates
    const issuedAt = its?.find(({ course: title }) => title === course.title)?.issuedAt
    // The loose comparison covers both null and undefined, so a score of 0 is still told.
    const how = `${one?.score == null ? '' : `, with ${one.score}%`}${issuedAt ? `, on ${shortDay(dayOfMoment(issuedAt))}` : ''}`
    // The people returned are what a follow-up such as “remind them” refers to: those who passed
    // if the question was who did it, otherwise those still to finish. The names of who passed are
    // listed up to NAMED; above that the count has to do.
    return {
      text: [
        isOne
          ? `${holders[0]?.name} has ${passed.length ? 'passed' : 'not passed'} ${link}${one ? how : ' yet'}.`
          : `${link}: ${passed.length} of ${plural(holders.length, 'person', 'people')} whose training you can see passed${group ? `, ${group.label}` : ''}.`,
        ...(open.length && !isOne ? ['Still to finish:'] : []),
        ...pointsOf(
          open,
          ({ name, status, due }) =>
            `${name}: ${lowerFirst(status)}${due && `, ${due < work.today ? 'was due' : 'due'} ${shortDay(due)}`}`,
          page,
        ),
        ...(!isOne && passed.length && passed.length <= NAMED
          ? [`Passed: ${joinNames(passed.map(({ name }) => name))}.`]
          : []),
      ].join('\n'),
      found: `${passed.length} of ${holders.length} passed`,
      people: (done ? passed : open).map(({ person }) => person),
    }
  },
})

/** "Has Shirin done her training?", "when's her last day for it?": with that, nobody leaves the company */
const LAST_DAY =
  /^(?:(?:and|so) )?when(?:['’]?s| is| are) (?:his|her|their|the) (?:last day|deadline|due date)(?: (?:for|of) (?:it|that|this))?[^\p{L}]*$/iu

/** "How is needle safety going?", "which department is the worst?": in passing it, and not in attendance */
const WORST_DEPARTMENT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:which|what) (?:department|team|section) (?:is|was) (?:the )?(?:worst|best|furthest|slowest|most behind|behind)',
  '|(?:kon|কোন) (?:department|dept|bivag|bibhag|ডিপার্টমেন্ট|বিভাগ)(?: ?(?:ta|টা))? (?:sh?obch[ea]y?e|সবচেয়ে) (?:kharap|valo|bhalo|pichhiye|খারাপ|ভালো|পিছিয়ে))[^\\p{L}\\p{M}\\p{N}]*$',
)

/**
 * Compares departments by the share of their holders who passed. People without the course don't
 * count towards the size of their department.
 */
async function farByDepartment(
  work: Work,
  { id, title }: CourseSummary,
  holders: { person: string; status: string }[],
): Promise<Found> {
  const staff = new Map((await work.ask('people.dir')).map(one => [one.id, one.department]))
  // The department is a text that can name several, parted by commas. Somebody in “Sewing,
  // Quality” counts in both, so the sizes can add up to more than the holders. An empty or unknown
  // one goes to “In no department”.
  const places = holders.flatMap(({ person, status }) =>
    (staff.get(person) || 'In no department').split(', ').map(place => ({ place, status })),
  )
  // Sorted by share, lowest first: 1 of 4 comes before 1 of 2. With equal shares the larger
  // department goes first, so 0 of 3 stands above 0 of 1. A group has at least one person, so the
  // division is never by zero.
  const departments = [...groupBy(places, ({ place }) => place)]
    .map(([place, all]) => ({
      ...{ place, size: all.length },
      passed: all.filter(({ status }) => status === 'Passed').length,
    }))
    .sort((one, other) => one.passed / one.size - other.passed / other.size || other.size - one.size)
  return {
    text: [
      `How many of each department passed ${work.link(title, 'training.courses', { holders: id })}, the fewest first, as far as you can see:`,
      ...pointsOf(
        departments,
        ({ place, passed, size }) => `${place}: ${passed} of ${size}`,
        work.link('Courses', 'training.courses'),
      ),
    ].join('\n'),
    found: plural(departments.length, 'department'),
  }
}

/** Whoever is still to finish another course isn't named: that list would be taken for the one they asked for, and reminded. */
const nearest = (work: Work, { id, title }: CourseSummary, typed = ''): Found => ({
  text: `I can't find a course called “${typed}”, so I don’t know who took it. The nearest is another one, ${work.link(title, 'training.courses', { holders: id })}: ask me for it by that name if you mean it.`,
})

/**
 * The largest number of passed people whose names are written out in an answer.
 */
const NAMED = 20

/** "Who has no fire training?", "who hasn't started the needle course?", "Babul koto peyeche needle course e?" */
const HAS_NONE =
  /^(?:finish|complete|start|take|pass|do)(?:ed)?$|^(?:no|any) |^(?:kot[ao] )?(?:pe?ye?ch?h?e|paise|pelo) |^(?:has|have|did)(?: not|n['’]?t) (?:yet )?(?:started?|begun|begin|opened?|touched)(?: (?:the|with))* /i

/** "Did everyone in my team finish their trainings?" */
const NAMES_NONE =
  /^(?:(?:my|our|the|all|of|in|team|line|every\w*|people|finish(?:ed)?|complet(?:ed?)|done|did|pass(?:ed)?|their|his|her|trainings?|courses?|amar|sh?obai|sh?esh|kor\w*)(?: |$))+$/i

/**
 * No group means no limit, so everybody is in.
 */
const isIn = (group: Group | undefined, person: string) => !group || group.has(person)

/**
 * Returns the same title and stats that a course has, so the list of counts can be written alike
 * with or without a group.
 */
async function passedAmong(work: Work, { id, title }: { id: string; title: string }, group: Group) {
  const theirs = (await work.ask('training.holders', id)).filter(({ person }) => group.has(person))
  return {
    title,
    stats: { assigned: theirs.length, passed: theirs.filter(({ status }) => status === 'Passed').length },
  }
}

/**
 * Lists who is late across the given courses. If nobody is, it tells which last day comes next and
 * who is still to finish by then.
 */
async function overdue(
  work: Work,
  courses: { id: string; title: string }[],
  { group, isNext }: { group: Group | undefined; isNext: boolean },
) {
  const page = work.link('Courses', 'training.courses')
  // Holders without a last day can't be late and are dropped, as are those who passed. Each course
  // is a request of its own, and they run side by side.
  const each = await Promise.all(
    courses.map(async ({ id, title }) =>
      (await work.ask('training.holders', id))
        // what waits for a score was handed in
        .filter(
          ({ status, due, person }) =>
            due && status !== 'Passed' && status !== 'Pending review' && isIn(group, person),
        )
        .map(one => ({ ...one, course: work.link(title, 'training.courses', { holders: id }) })),
    ),
  )
  // Sorting by day puts the earliest first, and open[0] below counts on that.
  const open = each.flat().sort((one, other) => one.due.localeCompare(other.due))
  // The last day itself isn't late: with a last day of 20 December, somebody shows up here from
  // the 21st on.
  const late = open.filter(({ due }) => due < work.today)
  // Takes everybody who shares the earliest day: with the 20th, the 20th and the 22nd it holds
  // two. With nobody open it is empty, and the sentence about the next day falls away.
  const next = open.filter(({ due }) => due === open[0]?.due)
  const none = `Nobody${group ? ` ${group.label}` : ''} whose training you can see is overdue${courses.length === 1 ? ` with ${courses[0]?.title}` : ''}: see ${page}.`
  const ahead = next[0]
    ? `The next last day is ${shortDay(next[0].due)}, with ${next.length} still to finish:`
    : ''
  if (!late.length)
    return {
      text: [
        // those whose time runs out were asked for, and whoever is overdue wasn't
        isNext && ahead ? ahead : `${none} ${ahead}`.trim(),
        ...pointsOf(next, ({ name, course }) => `${name}: ${course}`, page),
      ].join('\n'),
      found: 'none overdue',
      people: next.map(({ person }) => person),
    }
  // Reached whenever somebody is late, also when the question was whose time runs out soon.
  return {
    text: [
      `**${late.length} overdue**${group ? ` ${group.label}` : ''}, as far as you can see:`,
      ...pointsOf(late, ({ name, course, due }) => `${name}: ${course}, was due ${shortDay(due)}`, page),
    ].join('\n'),
    found: `${late.length} overdue`,
  }
}

/**
 * Needs no values from the question: the queue that comes back is already the asker's own.
 */
const toScore = skill({
  name: 'course_reviews',
  title: 'Look what waits for your score',
  module: 'training',
  by: 'training.queue',
  asked: [
    'Which answers wait for my review?',
    'Whose course do I have to score?',
    'What training reviews are waiting for me?',
    'আমাকে কার কোর্সের উত্তর দেখতে হবে?',
    'Whose training answers do I have to check?',
    'Does any course wait for my review?',
    'Is there any training for me to review?',
    'কোন কোন কোর্সের উত্তর আমাকে দেখতে হবে?',
  ],
  takes: {},
  async run(work) {
    const { items } = await work.ask('training.queue')
    const page = work.link('Reviews', 'training.reviews')
    if (!items.length) return { text: 'Nothing waits for your score in training.' }
    return {
      text: [
        `${plural(items.length, 'thing')} to check on ${page}, the longest waiting first:`,
        ...pointsOf(
          items,
          ({ name, title, overdue, ...item }) => {
            // An item is either a lesson, with a lessonTitle, or something else with a stage. An
            // empty title or part is filtered out so that no stray comma is left.
            const part = 'lessonTitle' in item ? item.lessonTitle : item.stage
            return `${name}: ${[title, part].filter(Boolean).join(', ')}${overdue ? ' (late)' : ''}`
          },
          page,
        ),
      ].join('\n'),
      found: `${items.length} to score`,
    }
  },
})

/**
 * Proposes giving one person a course. If they have it already, the same request turns into moving
 * their last day.
 */
const give = skill({
  name: 'course_give',
  title: 'Give somebody a course',
  module: 'training',
  by: 'training.assign',
  asked: [
    'Give {who} the course {course}',
    'Assign the {course} course to {who}',
    'Give {who} the {course} training by {due}',
    'Give {who} the {course} course, due {due}',
    'Give {who} until {due} for the {course} course',
    '{who} এর {course} ট্রেনিং এর শেষ তারিখ {due} করে দাও',
    '{who} কে {course} কোর্স দাও',
    '{who}-কে {course} কোর্স দাও',
    '{who} {course} কোর্স দাও',
  ],
  takes: {
    who: needed(somebody('who is to take it'), 'Who should take it?'),
    course: needed({ ...someText('the title of the course', TOPICS), aside: courseBefore }, 'Which course?'),
    due: someDay('until when; without it, as the course says'),
  },
  async run(work, { who, course: typed, due = '' }) {
    const course = await publishedCourse(work, typed)
    // publishedCourse returns either a course or a finished answer, told apart by “text”. That
    // works as long as a course summary has no field of that name.
    if ('text' in course) return course
    // An existing assignment is looked for before anything is proposed, so that the course isn't
    // given to the same person twice.
    const holder = (await work.ask('training.holders', course.id)).find(({ person }) => person === who.id)
    if (holder) return givenBefore(work, { holder, course, due })
    // Somebody who has left gets an explanation instead of a card.
    const left = await hasLeft(work, who.id)
    if (left) return { text: left.text }
    // An empty due is passed on as it is, and the card has no “Due” line then. The undo depends on
    // the holder's status, start and last day being as they were left, so a course that was begun
    // isn't simply taken away. Giving it to oneself has no weight, as nobody else is told.
    return {
      acts: [
        act('training.assign', [{ courseId: course.id, due, pids: [who.id] }], {
          title: `Give ${who.name} the course ${course.title}`,
          details: [
            { k: 'Course', v: course.title },
            { k: 'Who', v: who.name },
            ...(due ? [{ k: 'Due', v: shortDay(due) }] : []),
          ],
          show: { page: 'training.courses', params: { holders: course.id } },
          // what they learned and passed would go with it
          undo: {
            ...undoBy('training.unassign', [MADE]),
            asLeft: leftIn('training.holders', [course.id], ['status', 'startedAt', 'due']),
          },
          // they are told
          ...(who.id !== work.me.id && { weight: 'danger' }),
        }),
      ],
    }
  },
})

/**
 * Does for a group what course_give does for one person, but doesn't touch the last day of those
 * who have the course already.
 */
const giveAll = skill({
  name: 'course_give_all',
  title: 'Give a team or department a course',
  module: 'training',
  by: 'training.assign',
  asked: [
    'Give everybody in {group} the course {course}',
    'Assign the {course} course to all of {group}',
    'Give {group} the {course} course by {due}',
    '{group} এর সবাইকে {course} কোর্স দাও',
  ],
  takes: {
    group: needed(someGroup, 'Who should take it?'),
    course: needed({ ...someText('the title of the course', TOPICS), aside: courseBefore }, 'Which course?'),
    due: someDay('until when; without it, as the course says'),
  },
  async run(work, { group, course: typed, due = '' }) {
    const course = await publishedCourse(work, typed)
    if ('text' in course) return course
    const holders = new Set((await work.ask('training.holders', course.id)).map(({ person }) => person))
    // The group is narrowed to people who are on staff and have started, so somebody who joins
    // later isn't given the course here.
    const staff = (await work.ask('people.dir')).filter(
      one => group.has(one.id) && isOnStaff(one) && hasStarted(one),
    )
    // Those who hold the course are sorted out first, so that the act carries just the people who
    // lack it.
    const without = staff.filter(({ id }) => !holders.has(id))
    const title = work.link(course.title, 'training.courses', { holders: course.id })
    if (!without.length)
      return { text: `${staff.length ? 'Everybody' : 'Nobody'} ${group.label} has ${title} already.` }
    // With ten on staff of whom three have the course, the title speaks of seven people and the
    // card adds “Had it already: 3”. That line is left out when nobody had it.
    return {
      acts: [
        act('training.assign', [{ courseId: course.id, due, pids: without.map(({ id }) => id) }], {
          title: `Give ${plural(without.length, 'person', 'people')} the course ${course.title}`,
          details: [
            { k: 'Course', v: course.title },
            { k: 'Who', v: joinNames(without.map(({ name }) => name)) },
            ...(without.length < staff.length
              ? [{ k: 'Had it already', v: String(staff.length - without.length) }]
              : []),
            ...(due ? [{ k: 'Due', v: shortDay(due) }] : []),
          ],
          show: { page: 'training.courses', params: { holders: course.id } },
          // they are told
          weight: 'danger',
        }),
      ],
    }
  },
})

/**
 * Ends in one of three ways: the course, a sentence if none is published at all, or Unclear with
 * the published titles to choose from. Callers have to handle the first two, and the third goes
 * past them.
 */
async function publishedCourse(work: Work, typed: string): Promise<CourseSummary | Found> {
  const { courses } = await work.ask('training.courses')
  // Drafts and archived courses are no candidates, so a title that fits one of those alone ends in
  // the question below.
  const published = courses.filter(({ archived, status }) => !archived && status === 'Published')
  if (!published.length)
    return { text: `No course is published yet: see ${work.link('Courses', 'training.courses')}.` }
  const course = await courseNamed(work, typed, published)
  if (course) return course
  throw new Unclear('course', {
    question: `I can't find a published course called “${typed}”. Which one is it?`,
    options: optionsOf(published),
  })
}

/** "Give Salma the needle safety course, due Sunday", "salma ke needle safety course ta dao": what follows is no part of its title. */
function courseBefore(text: string) {
  // Tries the title after “the”, “give” or “ke” first, and then one at the very start of the
  // sentence. “Give Salma the needle safety course, due Sunday” gives “needle safety”, and “Needle
  // course ta Nadia ke dao” gives “Needle”. Without a match it returns undefined.
  return (TITLE_BEFORE.exec(text) ?? TITLE_FIRST.exec(text))?.[1]?.trim()
}
/** "Needle course ta Nadia ke dao" */
const TITLE_FIRST = writtenSo(
  '^(?!(?:give|assign|send|let|put) )((?:[\\p{L}\\p{M}]+ ){1,3}?)(?:course|training|কোর্স|ট্রেনিং)(?: ?(?:ta|টা))? .{2,40}(?:ke|কে) (?:d|দ)',
)
/**
 * The title is the one to six words between an opening and “course” or “training”. The opening is
 * “the”, a leading “give” or “assign” if “course to” follows later, or “ke” after a name. The
 * words themselves can't be “the” or “course”, and “course on”, “course about” and “course called”
 * are passed over because the title comes after those.
 */
const TITLE_BEFORE =
  /(?:(?<!\p{L})the|^(?:(?:please|pls|can you) )*(?:assign|give)(?=.*(?:course|training) (?:again )?to )|(?<=\p{L}\p{M}*[\s-])(?:ke|k|কে)|(?<=\p{L}\p{M}*)কে) ((?:(?!(?:the|course|training|কোর্স|ট্রেনিং)(?!\p{L}))[^\s,.;:]+ ){1,6}?)(?:course|training|কোর্স|ট্রেনিং)(?! (?:on|about|called)(?!\p{L}))/iu

/**
 * Moves the last day for one person, a group, or everybody who is still to finish, to a fixed day
 * or by a length of time. It proposes one act per person.
 */
const giveTime = skill({
  name: 'course_more_time',
  title: 'Give people more time for a course',
  module: 'training',
  by: 'training.assignment.due',
  asked: [
    'Give everybody until {due} for the {course} course',
    'Extend the {course} course until {due} for those who aren’t done',
    'Move the last day of the {course} course to {due}',
    '{course} কোর্সের শেষ তারিখ সবার জন্য {due} করে দাও',
  ],
  takes: {
    course: needed({ ...someText('the title of the course', TOPICS), aside: courseBefore }, 'Which course?'),
    who: somebody('only this person; without it, all who are still to finish it'),
    group: someGroup,
    due: someDay('until when'),
    more: someForm('by how much longer, in their words, such as “a week”', MORE_TIME),
  },
  async run(work, { course: typed, who, group, due, more }) {
    const course = await publishedCourse(work, typed)
    if ('text' in course) return course
    // One of the two is needed. There are no options to offer, so the answer has to be typed.
    if (!due && !more) throw new Unclear('due', { question: 'Until when?', options: [] })
    const holders = (await work.ask('training.holders', course.id)).filter(
      ({ status, person }) => status !== 'Passed' && (!who || who.id === person) && isIn(group, person),
    )
    // A fixed day is the same for everybody, while “a week more” counts from each holder's own
    // last day. A holder without one gets an empty day, which givenBefore answers with a sentence
    // instead of an act.
    const each = holders.map(holder =>
      givenBefore(work, { holder, course, due: due || (holder.due && laterBy(more ?? '', holder.due)) }),
    )
    // Each result is either acts or a sentence, so one request can propose moves for some people
    // and explain for others why nothing changes.
    const acts = each.flatMap(one => ('acts' in one ? one.acts : []))
    const left = each.flatMap(one => ('text' in one ? one.text : []))
    if (!holders.length) left.push('Nobody whose training you can see is still to finish that course.')
    // With no sentences, left.length is 0 and spreading it adds no text.
    return { acts, ...(left.length && { text: left.join('\n') }) }
  },
})

/** A course is given once: then only its day can change. */
function givenBefore(
  work: Work,
  { holder, course, due }: { holder: CourseHolder; course: CourseSummary; due: string },
): Found | { acts: ProposedAct[] } {
  const { id, person, name, status, due: before, canChange } = holder
  const whose = work.person(person, name)
  const title = work.link(course.title, 'training.courses', { holders: course.id })
  // This comes before the checks on the day, so somebody who passed is told of as such even if a
  // new day was asked for.
  if (status === 'Passed') return { text: `${whose} passed ${title} already.` }
  const now = before ? `, due ${shortDay(before, true)}` : ''
  // There is nothing to propose without a day, with the same day, or where the asker may not
  // change it. The three share one sentence, which tells the last day as it stands.
  if (!due || due === before || !canChange) return { text: `${whose} has ${title} already${now}.` }
  // The act carries the day that was read as seen, and its undo carries the new one, so either
  // goes with the state it starts from. Undoing sends the old day back, which is '' if there was
  // none. The years are shown here because a move can cross into the next one.
  return {
    acts: [
      act('training.assignment.due', [id, due], {
        title: `Move when ${name} is to finish ${course.title}`,
        details: [
          { k: 'Course', v: course.title },
          {
            k: 'Due',
            v: before ? `${shortDay(before, true)} → ${shortDay(due, true)}` : shortDay(due, true),
          },
        ],
        show: { page: 'training.courses', params: { holders: course.id } },
        seen: seenIn('training.holders', [course.id], [{ id, due: before }]),
        undo: {
          ...undoBy('training.assignment.due', [id, before]),
          seen: seenIn('training.holders', [course.id], [{ id, due }]),
        },
        weight: 'danger',
      }),
    ],
  }
}

/** The one that is meant, also by its other title or as it sounds in Bangla. */
async function courseNamed(work: Work, typed: string, courses: CourseSummary[]) {
  // The title decides first, and the search is asked just when no title fits. theOne then returns
  // the single match, undefined for none, or throws Unclear for several.
  const named = work.called(courses, ({ title }) => title, typed)
  return theOne(named.length ? named : await foundByWords(work, typed, courses))
}

/** What people learned elsewhere is known by the papers that they brought. */
async function certificatesCalled(work: Work, typed: string, person?: string): Promise<Found | undefined> {
  // For one person their papers are loaded and then compared by title. Without a person the typed
  // words go to the document search, and the same comparison sifts what it finds.
  const filed = await filedCertificates(work, person ? { person } : { q: typed })
  const certificates = work.called(filed, ({ title }) => title, typed)
  if (!certificates.length) return undefined
  // Without a person the list can't be complete, and the last line says so; for one person that
  // line would be out of place.
  return {
    text: [
      `No course is called “${typed}”, but these certificates are:`,
      ...pointsOf(
        certificates,
        ({ id, title, personName }) =>
          [work.link(title, 'documents.hub', { id }), personName].filter(Boolean).join(': '),
        work.link('Documents', 'documents.hub'),
      ),
      ...(person ? [] : ['Whoever else was trained isn’t written down here.']),
    ].join('\n'),
    found: plural(certificates.length, 'certificate'),
    isWritten: true,
  }
}

/** Those of courses are filed as well, and known from there. */
async function filedCertificates(work: Work, filter: DocumentFilter) {
  // The type is set after the caller's filter, so no filter can widen this beyond certificates. It
  // loads one page at its longest, and an asker who can't open documents gets an empty list.
  const asked = work.ask('documents.list', { ...filter, type: 'certificate', limit: LONGEST_PAGE })
  return ((await whereOpen(asked))?.items ?? []).filter(({ module }) => module !== 'training')
}

/** One that shares a word with what they said: it may be another. */
const courseNear = (work: Work, typed: string, courses: CourseSummary[]) =>
  theOne([...new Set(typed.split(/\s+/).flatMap(word => work.called(courses, ({ title }) => title, word)))])

/**
 * Turns a list of matches into one course. Several courses are never settled by taking the first,
 * since an act or an answer about the wrong one would look right.
 */
function theOne([only, ...others]: CourseSummary[]) {
  if (only && others.length)
    throw new Unclear('course', { question: 'Which course?', options: optionsOf([only, ...others]) })
  return only
}

/** The search also knows their titles in Bangla. */
async function foundByWords(work: Work, typed: string, courses: CourseSummary[]) {
  // The search may also find courses that the caller has ruled out, such as archived ones, so its
  // hits serve just as a filter on the list passed in. That list's order is kept too.
  const { groups } = await work.ask('search.all', typed, { only: 'courses', limit: 20 })
  const found = new Set(groups.flatMap(({ items }) => items.map(({ id }) => id)))
  return courses.filter(({ id }) => found.has(id))
}

/**
 * Offers at most eight titles. Courses with the same title become one option, as the label is all
 * there is to tell them apart.
 */
const optionsOf = (courses: CourseSummary[]) =>
  [...new Set(courses.map(({ title }) => title))].slice(0, 8).map(label => ({ label }))

/**
 * The one thing exported here; a new skill has to be added to this list to be offered.
 */
export const skills = [toLearn, rules, certificates, progress, toScore, give, giveAll, giveTime]
