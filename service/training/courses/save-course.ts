import { inShares } from '../../../model/in-shares'
import {
  BLOCK_KINDS,
  blockProblems,
  blockSummary,
  blockType,
  type CourseBlock,
  youtubeId,
} from '../../../model/training/blocks'
import type { Course, CourseLesson } from '../../../model/training/course'
import { blocksOf, familyOf, isAutoMarked, isScoredLesson } from '../../../model/training/lessons'
import type { AssignmentState } from '../../../model/training/progress'
import { RUNS_TRAINING } from '../../../model/training/rights'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { Assignments } from '../giving/assignments'
import {
  type CourseEdition,
  Courses,
  Editions,
  editionId,
  mayBuild,
  mayDesign,
  type StoredCourse,
} from './courses'

type CourseContent = Pick<
  Course,
  'kind' | 'title' | 'summary' | 'track' | 'passMark' | 'rules' | 'lessons' | 'blocks'
> &
  Partial<Pick<Course, 'titleBn' | 'jobId' | 'jobTitle'>>

interface Saving {
  /** when the copy was read that is saved now */
  readAt: string
  publish: boolean
  /** those who are part-way get it too */
  fix: boolean
}

/** Keeps a course as a draft, or publishes it as a new version; an empty id makes a new one. */
export function saveCourse(
  call: ChangeCall,
  id: string,
  content: CourseContent,
  { readAt, publish, fix }: Saving,
) {
  const courses = call.records(Courses)
  const saved = { ...whole(content), updatedBy: call.me.id, updatedAt: call.now.toISOString() }
  if (!id) {
    if (!mayBuild(call)) refuse(NOT_YOURS, 'forbidden')
    const course = courses.add({
      ...{ ...saved, status: 'Draft', version: 0, archived: false, unpublished: false },
      designers: hasRight(call, RUNS_TRAINING) ? [] : [call.me.id],
    })
    return publish ? publishCourse(call, course.id, false) : course
  }
  const before = call.seen(Courses).need(id)
  if (!mayDesign(call, before)) refuse(NOT_YOURS, 'forbidden')
  if (before.updatedAt !== readAt)
    refuse(
      'Somebody else saved this course since you opened it. Open it again to go on with theirs.',
      'stale',
    )
  const course = courses.change(id, { ...saved, unpublished: before.version > 0 })
  return publish ? publishCourse(call, id, fix) : course
}

const NOT_YOURS = 'Courses are built by those who run training and the managers they name. Ask one of them.'

function publishCourse(call: ChangeCall, id: string, fix: boolean) {
  const courses = call.records(Courses)
  const { version, ...draft } = courses.need(id)
  checkIsTaught(draft)
  const course = courses.change(id, { status: 'Published', version: version + 1, unpublished: false })
  call.records(Editions).add({ id: editionId(id, course.version), ...editionFrom(course), course: id })
  moveUnfinished(call, id, { version: course.version, ...(!fix && { onlyNew: true }) })
  return course
}

/** Else whoever opens it has a certificate for nothing. What would only make it better is for its designer to judge. */
function checkIsTaught({ kind, lessons, blocks }: Pick<StoredCourse, 'kind' | 'lessons' | 'blocks'>) {
  // whoever judges an evaluation may do so at the machine
  if (kind === 'course' && blocks.every(block => blockSummary(block).empty))
    refuse('There is nothing in this course yet. Fill in what it teaches, then publish it.')
  for (const block of blocks) {
    const [problem] = familyOf(block) === 'teach' ? [] : blockProblems(block)
    if (!problem) continue
    const what = BLOCK_KINDS[blockType(block.type)].label.toLowerCase()
    const where = lessons.find(({ id }) => id === block.lesson)?.t || 'Untitled lesson'
    refuse(`A ${what} in “${where}” ${problem}. Mend it or delete it, then publish.`)
  }
  for (const lesson of lessons) {
    const why = whyClosed(lesson, { lessons, blocks })
    if (why) refuse(`${why}, so nobody could finish this course. Change that, then publish.`)
  }
}

/** What nobody gets past. */
function whyClosed(
  { id, t, test, requires = [] }: CourseLesson,
  { lessons, blocks }: Pick<StoredCourse, 'lessons' | 'blocks'>,
) {
  const called = `“${t || 'Untitled lesson'}”`
  const own = blocksOf(blocks, id)
  if (test && !own.some(isAutoMarked)) return `The test ${called} has no questions`
  if (own.some(({ type, data }) => blockType(type) === 'youtube' && data.watchPct && !youtubeId(data.url)))
    return `A video in ${called} has to be watched and has no link`
  const [first] = lessons.filter(
    other => requires.includes(other.id) && !other.test && !isScoredLesson(other, blocks),
  )
  return first && `${called} opens after “${first.t || 'Untitled lesson'}” was passed, which nobody scores`
}

const editionFrom = ({ kind, title, summary, passMark, rules, lessons, blocks, ...rest }: StoredCourse) =>
  ({
    ...{ kind, title, summary, passMark, rules, lessons, blocks: blocks.map(withoutEmptyAnswers) },
    ...{ version: rest.version, track: rest.track, jobTitle: rest.jobTitle ?? '' },
  }) satisfies Omit<CourseEdition, 'course'>

/** Its designer may have begun one more. */
function withoutEmptyAnswers(block: CourseBlock): CourseBlock {
  const { options } = block.data
  if (!options) return block
  return { ...block, data: { ...block.data, options: options.filter(({ t }) => t.trim()) } }
}

const AT_ONCE = 200
interface Moving {
  version: number
  /** it is no fix: whoever began goes on with the version they have */
  onlyNew?: true
}

/** A fix is also for whoever used up their tries, perhaps on a wrong key. */
const moves = (status: AssignmentState, { onlyNew }: Moving) =>
  onlyNew ? status === 'Assigned' : status !== 'Passed'

function moveUnfinished(call: ChangeCall, course: string, moving: Moving) {
  const unfinished = call
    .records(Assignments)
    .find({ course, removedAt: '' })
    .filter(({ status }) => moves(status, moving))
  const steps = inShares(unfinished, AT_ONCE).map(share => ({ ...moving, ids: share.map(({ id }) => id) }))
  call.inSteps(moveToEdition, steps, { key: `${course} ${moving.version}` })
}

/** Their answers stay: they are kept by the ids of questions and answers. */
export const moveToEdition = job<Moving & { ids: string[] }>('training.moveToEdition', {
  run(call, { ids, ...moving }) {
    const { version } = moving
    for (const { id, status } of call.records(Assignments).find({ id: { in: ids } }))
      if (moves(status, moving))
        call.records(Assignments).change(id, status === 'Pending review' ? { fix: version } : { version })
  },
})

/** What names a lesson that is gone says nothing any more; answers get an id of their own. */
function whole({ lessons, blocks, ...content }: CourseContent) {
  const ids = new Set(lessons.map(({ id }) => id))
  return {
    ...content,
    lessons: lessons.map(lesson => withoutGone(lesson, ids)),
    blocks: blocks.filter(({ lesson }) => ids.has(lesson)).map(block => withAnswerIds(block, ids)),
  }
}

function withoutGone({ requires, ...lesson }: CourseLesson, ids: Set<string>): CourseLesson {
  const left = requires?.filter(id => ids.has(id))
  return { ...lesson, ...(left?.length && { requires: left }) }
}

function withAnswerIds(block: CourseBlock, ids: Set<string>): CourseBlock {
  const { options, reviewLesson, ...data } = block.data
  return {
    ...block,
    data: {
      ...data,
      ...(options && { options: options.map(option => ({ ...option, id: option.id || randomText(6) })) }),
      ...(reviewLesson && ids.has(reviewLesson) && { reviewLesson }),
    },
  }
}
