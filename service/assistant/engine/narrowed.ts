import { type Skill, somePart } from '../../kernel/skill'
import type { Use } from './engine'
import { strangeWords } from './left-out'
import { meansOther, type Word } from './read-words'
import type { Span } from './spans'
import { slotsOf, type Thinking } from './thinking'

/**
 * "Give Tasnim's late leads to Fahim", "approve it only for the morning": a skill that does all of it or nothing is told what the
 * wish is narrowed down by.
 */
export function withPart(thinking: Thinking, use: Use): Use {
  const { text, people, groups, numbers } = thinking.request
  const skill = thinking.turn.skills.find(({ name }) => name === use.skill)
  const [slot] = slotsOf(skill).find(([, one]) => one === somePart) ?? []
  if (!skill || !slot) return use
  // "only Sumi's leave" is all of it
  const isOfPerson = ({ end }: Word) => people.some(({ at }) => at >= end && !text.slice(end, at).trim())
  const reason = REASON.exec(text)?.index ?? text.length
  const words = strangeWords(thinking, skill, use).filter(
    word => word.at < reason && !meansOther(word) && !isOfPerson(word) && !isChosen(skill, use, word),
  )
  // the leave that is meant may be the one of 2 days
  const isOfDays = ({ end }: Span) => /^ ?(?:days?|din|দিন)/i.test(text.slice(end))
  const some = SOME.exec(text)
  const parts = [
    ...[...words, ...groups, ...numbers.filter(number => !isOfDays(number))],
    ...(some ? [{ at: some.index, end: some.index + some[0].length }] : []),
  ]
  if (!parts.length) return use
  const [at, end] = [Math.min(...parts.map(one => one.at)), Math.max(...parts.map(one => one.end))]
  return { ...use, values: { ...use.values, [slot]: text.slice(at, end) } }
}

/** "Leave without pay" is a kind of leave. */
const isChosen = (skill: Skill, { values }: Use, { typed }: Word) =>
  slotsOf(skill).some(([name, { options }]) =>
    options?.[String(values[name])]?.some(words => words.split(' ').includes(typed)),
  )

/** "…, she deserves it" */
const REASON = / (?:because|since) |, ?(?:she|he|they|i|we) /i

const SOME =
  /(?<![\p{L}\p{M}])(?:(?:some|one|any|few) of|just(?= (?:for|on) )|kichu|kisu|কিছু)(?![\p{L}\p{M}])/iu
