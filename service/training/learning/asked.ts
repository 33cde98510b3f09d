import { inSeededOrder } from '../../../model/seeded-order'
import type { CourseBlock } from '../../../model/training/blocks'
import type { CourseLesson } from '../../../model/training/course'
import { blocksOf, isAutoMarked } from '../../../model/training/lessons'
import type { CourseEdition } from '../courses/courses'
import type { LessonRun, StoredWork } from './work'

/**
 * The parts of a course as one learner has them, in the order in which they are shown. Each try of a test draws its
 * questions and shuffles them and their answers; a reload shows the same again.
 */
export function askedBlocks(
  { lessons, blocks }: Pick<CourseEdition, 'lessons' | 'blocks'>,
  assignment: string,
  { lessons: runs }: Pick<StoredWork, 'lessons'>,
) {
  return lessons.flatMap(lesson => {
    const own = blocksOf(blocks, lesson.id)
    const asked = lesson.test
      ? drawn(lesson, own, `${assignment} ${lesson.id} ${tryOf(runs[lesson.id])}`)
      : own
    return asked.map(withDraw)
  })
}

/** Answers are picked by place: another try has them in another order, and a fix may have changed which there are. */
function withDraw(block: CourseBlock): CourseBlock {
  const { options } = block.data
  return options ? { ...block, data: { ...block.data, draw: options.map(({ id }) => id).join(' ') } } : block
}

/** The passed one stays on the screen. */
const tryOf = ({ tries, passed }: Pick<LessonRun, 'tries' | 'passed'> = { tries: 0, passed: false }) =>
  passed ? tries - 1 : tries

function drawn({ test }: CourseLesson, blocks: CourseBlock[], seed: string) {
  const shuffled = inSeededOrder(blocks.filter(isAutoMarked), seed, ({ id }) => id)
  // what everybody must know is always asked
  const inTurn = [
    ...shuffled.filter(({ data }) => data.mustKnow),
    ...shuffled.filter(({ data }) => !data.mustKnow),
  ]
  const asked = new Set(inTurn.slice(0, Math.max(test?.draw || inTurn.length, mustKnows(shuffled))))
  const questions = shuffled
    .filter(question => asked.has(question))
    .map(question => reordered(question, seed))
  const last = blocks.findLastIndex(isAutoMarked)
  // readings between questions stay where they are; questions follow each other in their drawn order
  return blocks.flatMap((block, at) => {
    if (!isAutoMarked(block)) return block
    return at === last ? questions : (questions.shift() ?? [])
  })
}

const mustKnows = (questions: CourseBlock[]) => questions.filter(({ data }) => data.mustKnow).length

function reordered(question: CourseBlock, seed: string): CourseBlock {
  const { options, kind } = question.data
  if (!options || kind === 'tf') return question
  return {
    ...question,
    data: { ...question.data, options: inSeededOrder(options, seed + question.id, ({ id = '' }) => id) },
  }
}
