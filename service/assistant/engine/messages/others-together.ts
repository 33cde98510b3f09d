/*
 * Changes the readers of a message still waiting to go to several people together, when the reply
 * right after it holds little but names. Names in the reply are split into those already told and
 * those new, and exactly one new name is needed. From that split comes a replacement message with
 * one person swapped or added, or a question whom to swap.
 */
import { isForAllTogether } from '../../../../model/chat/told-together'
import { joinNames } from '../../../../model/names'
import { isDone, isJustBefore, isOpen } from '../after-answer/how-it-stands'
import { WHICH } from '../asked-back'
import { isCorrection } from '../cards/what-is-right'
import type { Piece } from '../engine'
import { inSpan } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { wholeName } from './told-together'

/**
 * "Not Rubel, Imran", "Imran too": the same for those, as nobody helps each other alone. Of “no, Imran”, nobody knows in whose place, so they
 * choose.
 */
export function otherTogether({ call, turn, last, request }: Thinking): Piece[] | undefined {
  const { who, others, what } = last?.values ?? {}
  if (!last || !who || !others || !isForAllTogether(String(what)) || !isJustBefore(turn, last))
    return undefined
  if (isDone(last, turn.messages) || !isOpen(last, turn.messages)) return undefined
  const use = last
  const { text, people, words } = request
  // A single word that is neither part of a name nor in BESIDE_NAME, as in “Imran too, at 5”,
  // means more is wanted than a change of readers.
  if (!people.length || !words.every(word => inSpan(request, word) || BESIDE_NAME.test(word.typed)))
    return undefined
  // Both lists go through this, since they are compared as exact strings below.
  const nameOf = (name: string) => wholeName(call, name) ?? name
  const told = [who, ...String(others).split(', ')].map(name => nameOf(String(name)))
  const named = people.map(one => nameOf(one.text))
  const [right, ...alsoRight] = named.filter(name => !told.includes(name))
  const [wrong, ...alsoWrong] = named.filter(name => told.includes(name))
  if (!right || alsoRight.length || alsoWrong.length) return undefined
  // With Rubel and Sumi told, “not Rubel, Imran” gives Imran and Sumi: the new name takes the old
  // one's place in the order.
  const insteadOfOne = (old: string) => told.map(name => (name === old ? right : name))
  if (AS_WELL.test(text)) return wrong ? undefined : [toThose([...told, right])]
  if (wrong) return [toThose(insteadOfOne(wrong))]
  if (!isCorrection(text)) return undefined
  const options = told.map(old => ({ label: `Tell ${joinNames(insteadOfOne(old))}: ${what}` }))
  return [{ withdraws: last.id }, { ask: [{ question: WHICH, options }] }]

  function toThose([first, ...rest]: string[]): Piece {
    const values = { ...use.values, who: first, others: rest.join(', ') }
    return { use: { id: use.skill, skill: use.skill, values, insteadOf: use.id } }
  }
}
const BESIDE_NAME = writtenSo(
  '^(?:no|not|na|noy|না|নয়|but|and|to|ke|keo|কে|কেও|too|also|as|well|o|ও|i|mean|sorry|wait|instead|of|tell)$',
)
const AS_WELL = writtenSo('(?<![\\p{L}\\p{M}])(?:too|also|as well|ke ?o|কে ?ও)(?![\\p{L}\\p{M}])|^and |কেও')
