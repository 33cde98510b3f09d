import type { CourseView } from '../../../../model/training/progress'
import { whereOpen } from '../../../kernel/where-open'
import type { Use } from '../engine'
import { comparable, saysMuch, type Word, wordsOf } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { tellsToChange } from '../reading/wishes'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isOneWord, isTelling } from './work-asked'

export interface CourseAsked {
  use: Use
  /** whether they asked about the course itself, as in “can I do the needle course on my phone?” */
  isNamed: boolean
}

/** "What do I do if a needle breaks?": where nothing else was understood, the course of theirs that has it in one of its texts. */
export async function courseAskedAfter(thinking: Thinking): Promise<CourseAsked | undefined> {
  const { call, turn, request } = thinking
  const said = request.words.filter(word => isTelling(thinking, word))
  const skill = turn.skills.find(({ name }) => name === 'own_courses')
  const named = COURSE.test(request.text) ? said.filter(({ typed }) => !COURSE.test(typed)) : []
  if (!skill || said.length < 2 || said.length > MOST_SAID || request.text.length > LONG) return undefined
  if (tellsToChange(request)) return undefined
  const { assignments = [] } = (await whereOpen(call.ask('training.mine'))) ?? {}
  const called = assignments.find(({ course }) => {
    const own = wordsOf(comparable(course)).filter(saysMuch)
    return named.some(word => own.some(one => isOneWord(word, one)))
  })
  if (called) return { use: toUse(skill, { course: called.course }), isNamed: true }
  for (const { id, courseId, course } of assignments) {
    const view: CourseView | undefined = await whereOpen(call.ask('training.course.get', courseId, id))
    if (textsIn([course, view?.course.blocks]).some(text => hasMost(text, said)))
      return { use: toUse(skill, { course }), isNamed: false }
  }
  return undefined
}

const [MOST_SAID, LONG] = [8, 300]
const COURSE = writtenSo('(?<![\\p{L}\\p{M}])(?:course|training|কোর্স|ট্রেনিং)')

function hasMost(text: string, said: Word[]) {
  const own = wordsOf(comparable(text))
  const held = said.filter(word => own.some(one => isOneWord(word, one)))
  // two words are said of much else, such as “lunch” and “change”
  return held.length > 1 && held.length >= said.length - (held.length > 2 ? 1 : 0)
}

/** All that learners read in the parts of a course, whatever those hold */
const textsIn = (part: unknown): string[] =>
  typeof part === 'string'
    ? [part]
    : typeof part === 'object' && part
      ? Object.values(part).flatMap(textsIn)
      : []
