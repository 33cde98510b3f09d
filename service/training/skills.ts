import { shortDay } from '../../model/dates'
import type { CourseHolder, CourseSummary } from '../../model/training/methods'
import { lowerFirst, normText, plural } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { skill, somebody, someText, Unclear, type Work } from '../kernel/skill'

/** What courses here are about, as people name them. */
const TOPICS = [
  'needle',
  'safety',
  'fire',
  'first aid',
  'machine',
  'quality',
  'policy',
  'সুচ',
  'নিরাপত্তা',
  'আগুন',
]

const mine = skill({
  name: 'courses_mine',
  title: 'Look at your courses',
  module: 'training',
  by: 'training.me',
  asked: [
    'Do I have any training to do?',
    'Which courses do I have to take?',
    'When is my training due?',
    'Did I pass my course?',
    'What do I have to learn?',
    'Show my courses',
    'Which training is left for me?',
    'What was my score in the test?',
    'Where is my course certificate?',
    'আমার কোনো ট্রেনিং বাকি আছে?',
    'আমার কোনো কোর্স বাকি আছে?',
    'আমার ট্রেনিং কবে শেষ করতে হবে?',
    'আমি কি পরীক্ষায় পাশ করেছি?',
    'আমাকে কী কী শিখতে হবে?',
  ],
  takes: {},
  async run(work) {
    const { assignments } = await work.ask('training.me')
    const page = work.link('My learning', 'training.home')
    if (!assignments.length) return { text: `You were given no course yet: see ${page}.` }
    const open = assignments.filter(({ status }) => status !== 'Passed').length
    return {
      text: [
        open ? `**${plural(open, 'course')}** to finish:` : 'You passed all your courses:',
        ...pointsOf(
          assignments.toSorted((one, other) => Number(isPassed(one)) - Number(isPassed(other))),
          ({ id, courseId, course, due, ...one }) =>
            [
              `${work.link(course, 'training.course', { id: courseId, a: id })}: ${stands(one)}`,
              !isPassed(one) && due && `due ${shortDay(due, true)}`,
            ]
              .filter(Boolean)
              .join(', '),
          page,
        ),
      ].join('\n'),
      found: plural(assignments.length, 'course'),
    }
  },
})

const standing = skill({
  name: 'courses_standing',
  title: 'Look who finished a course',
  module: 'training',
  by: 'training.courses',
  asked: [
    "Who hasn't finished the {course} training?",
    'Who has finished the {course} course?',
    'How many people passed {course}?',
    'Did {who} pass the {course} training?',
    'Has {who} finished their training?',
    'Which courses do we have?',
    'Which trainings are there?',
    'Who still has to do their training?',
    'Is my team done with the {course} training?',
    'Has everybody done the {course} training?',
    '{course} ট্রেনিং কে কে শেষ করেনি?',
    '{course} ট্রেনিং কত জন শেষ করেছে?',
    'আমাদের কী কী ট্রেনিং আছে?',
    'কার কার ট্রেনিং বাকি?',
    '{who} কি ট্রেনিং শেষ করেছে?',
  ],
  takes: {
    course: someText('the course, by its title; without it, all of them', TOPICS),
    who: somebody('one person; without it, everybody who was given it'),
  },
  async run(work, { course = '', who }) {
    const courses = (await work.ask('training.courses')).courses.filter(
      ({ archived, status }) => !archived && status === 'Published',
    )
    const page = work.link('Courses', 'training.courses')
    if (!courses.length) return { text: `No course is published yet: see ${page}.` }
    const named = coursesCalled(courses, course)
    const [only, ...others] = named
    if (!only)
      throw new Unclear('course', {
        question: `No course is called “${course}”. Which one is it?`,
        options: courses.slice(0, 8).map(({ title }) => ({ label: title })),
      })
    if (others.length && !who)
      return {
        text: pointsOf(
          named,
          ({ id, title, stats = { assigned: 0, passed: 0 } }) =>
            `${work.link(title, 'training.course', { id })}: ${stats.passed} of ${plural(stats.assigned, 'person', 'people')} passed`,
          page,
        ).join('\n'),
        found: plural(named.length, 'course'),
      }
    const texts = named.slice(0, 20).map(one => (who ? resultOf(work, one, who) : whoIsLeft(work, one, page)))
    return { text: (await Promise.all(texts)).join('\n') }
  },
})

/** Those in whose title most of the words stand; all of them where none was named. */
function coursesCalled(courses: CourseSummary[], called: string) {
  const words = normText(called).match(/[\p{L}\p{M}\p{N}]{3,}/gu) ?? []
  const held = ({ title }: CourseSummary) => words.filter(word => normText(title).includes(word)).length
  const most = Math.max(...courses.map(held))
  return words.length && !most ? [] : courses.filter(one => held(one) === most)
}

async function resultOf(work: Work, { id, title }: CourseSummary, who: { id: string; name: string }) {
  const own = (await work.ask('training.holders', id)).find(({ name }) => name === who.name)
  const course = work.link(title, 'training.course', { id })
  const person = work.person(who.id, who.name)
  return own
    ? `${person}, ${course}: ${stands(own)}.`
    : `${person} wasn't given ${course}, as far as you can see.`
}

async function whoIsLeft(work: Work, { id, title }: CourseSummary, page: string) {
  const holders = await work.ask('training.holders', id)
  const left = holders.filter(one => !isPassed(one))
  const course = work.link(title, 'training.course', { id })
  if (!holders.length) return `Nobody that you can see was given ${course}.`
  const passed = `${holders.length - left.length} of ${plural(holders.length, 'person', 'people')} passed ${course}`
  if (!left.length) return `${passed}.`
  return [
    `${passed}. Still to finish it:`,
    ...pointsOf(left, one => `${one.name}: ${stands(one)}`, page),
  ].join('\n')
}

type Result = Pick<CourseHolder, 'status' | 'score'>

const isPassed = ({ status }: Pick<Result, 'status'>) => status === 'Passed'

const stands = ({ status, score }: Result) =>
  `${status === 'Assigned' ? 'not begun' : lowerFirst(status)}${score === null ? '' : `, ${score}%`}`

export const skills = [mine, standing]
