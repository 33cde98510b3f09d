import type { Slot } from '../../kernel/skill'
import { namesHoliday, WHOLE } from './after-answer/still-about'
import { clockOf } from './days/company-clock'
import { timeOf } from './days/time-before'
import type { Use } from './engine'
import { type Request, tellsOfBefore } from './reading/read-request'
import { slotsOf } from './reading/slots-of'
import { isTime } from './reading/spans'
import type { Thinking } from './thinking'

/** "Who was late in cutting yesterday and who was absent?" is about that day and those people, "how many applied as merchandiser, and whose CV is unread?" about that job. */
export const withHeld = (question: Thinking, first: Use | undefined, use: Use): Use =>
  use !== first ? { ...use, values: { ...heldOver(question, first, use), ...use.values } } : use

function heldOver({ call, turn, request }: Thinking, first: Use | undefined, use: Use) {
  const { skill: name } = use
  const [before, skill] = [first?.skill, name].map(one => turn.skills.find(({ name }) => name === one))
  const isNear = before?.module === skill?.module
  if (!first || !before || !skill) return {}
  const isOfOthers = request.people.length > 0 || request.groups.length > 0 || WHOLE.test(request.text)
  // "Who was late yesterday and who is on leave?" asks for two days
  const isToCome = (timeOf(call, turn.skills, first)?.from ?? '') > clockOf(call).today
  const isThen = before === skill || !(isToCome || IS_NOW.test(request.text) || namesHoliday(use))
  return Object.fromEntries(
    slotsOf(skill).flatMap(([slot, { kind, names, options, isOver: isPast }]) => {
      const isHeld =
        kind === 'group' || names || kind === 'choice'
          ? isNear && !isOfOthers
          : // "How many joined last month, and how many left?"
            isTime(kind) && isThen && !request.days.length && (isNear || isPast || isOver(request))
      // a day fits where days are asked for, and not the other way round
      const fits = (other: Slot) =>
        names
          ? Boolean(other.names?.every(name => names.includes(name)))
          : other.kind === kind || (kind === 'days' && isTime(other.kind))
      const same = isHeld
        ? slotsOf(before).find(
            ([name, other]) =>
              fits(other) &&
              first.values[name] &&
              (kind !== 'choice' || (name === slot && String(first.values[name]) in (options ?? {}))),
          )
        : undefined
      return same ? [[slot, first.values[same[0]]]] : []
    }),
  )
}

export const isOver = ({ words, text }: Request) => words.some(({ isPast }) => isPast) || tellsOfBefore(text)

const IS_NOW = /(?<![\p{L}\p{M}])(?:is|are|now|will|ache|achhe|ase|ekhon|আছে|আছেন|এখন)(?![\p{L}\p{M}])/iu
