import { JOINS_NAMES } from '../../kernel/each-named'
import type { Skill } from '../../kernel/skill'
import type { Use } from './engine'
import { asks, comparable, saysLittle, type Word } from './reading/read-words'
import { kindNamed } from './reading/skill-index'
import { slotsOf, takesPlace } from './reading/slots-of'
import { inSpan, isWithin } from './reading/spans'
import type { Thinking } from './thinking'

/**
 * "Trade license r fire license er meyad kobe sesh", "when are VAT and the salary tax due?": papers, filings and costs are known by what
 * people call such things. Each of those that are joined is asked for, also where only one of them was taken for the answer.
 */
export function eachOfSuch(thinking: Thinking, skill: Skill, use: Use): Use[] {
  const [slot, taken] = slotsOf(skill).find(
    ([name, one]) => one.such && !takesPlace(one) && use.values[name],
  ) ?? ['']
  if (!taken) return [use]
  const value = comparable(String(use.values[slot])).toLowerCase()
  const named = thingsJoined(thinking, skill, kindNamed(taken))
  if (!named.some(one => value.includes(one.toLowerCase()) || one.toLowerCase().includes(value))) return [use]
  const texts = taken.takesSeveral ? [named.join(' and ')] : named
  return texts.map(text => ({ ...use, values: { ...use.values, [slot]: text } }))
}

/** The first things of a kind with no more than “and” between them, as they were named */
function thingsJoined({ index, request }: Thinking, skill: Skill, kind: string): string[] {
  const { text } = request
  const isSuch = (word: Word) => index.meant(word).some(stem => index.kindsOf.get(stem)?.includes(kind))
  const saysWhich = (word: Word) =>
    isSuch(word) ||
    !(saysLittle(word) || asks(word) || inSpan(request, word) || index.wordsOf.get(skill)?.has(word.stem))
  const named = (words: Word[]) => text.slice(words[0]?.at, words.at(-1)?.end)

  const joints = Array.from(text.matchAll(JOINT), ({ 0: joint, index }) => ({ joint, at: index }))
  const parts = [{ joint: '', at: 0 }, ...joints].map(({ joint, at }, place) => {
    const part = { at: at + joint.length, end: joints[place]?.at ?? text.length }
    return { joint, words: request.words.filter(word => isWithin(word, part) && !ARTICLE.test(word.typed)) }
  })
  for (const [place, { words }] of parts.entries()) {
    const last = words.at(-1)
    if (!last || !isSuch(last)) continue
    const things = [named(words.slice(words.findLastIndex(word => !saysWhich(word)) + 1))]
    for (const { joint, words } of parts.slice(place + 1)) {
      const end = words.findIndex(
        (word, at) => isSuch(word) && !(words[at + 1] && isSuch(words[at + 1] as Word)),
      )
      const thing = words.slice(0, end + 1)
      const isOwned = MAY_OWN.test(joint) && thing.length === 1 && IS_OF_SOMETHING.test(named(thing))
      if (!thing.length || !thing.every(saysWhich) || isOwned) break
      things.push(named(thing))
      if (thing.length < words.length) break
    }
    if (things.length > 1) return things
  }
  return []
}

const JOINT = new RegExp(JOINS_NAMES, 'giu')
const ARTICLE = /^(?:the|our|my)$/
/** "VAT r return" is that of VAT, "VAT r TDS" are two. */
const MAY_OWN = /^\s+(?:r|র)\s+$/iu
const IS_OF_SOMETHING =
  /^(?:returns?|licen[cs]es?|certificates?|letters?|contracts?|agreements?|polic(?:y|ies)|statements?|registration|clearance|audit|রিটার্ন|লাইসেন্স|সার্টিফিকেট|চুক্তি)$/iu
