import { isSameName } from '../../../../model/names'
import { ordinalWord } from '../../../../model/ordinals'
import { comparable, saysLittle, soundOf, type Word, wordsOf } from '../reading/read-words'
import { isSlip } from '../reading/slips'

/**
 * Those of a list that somebody means by a name: the ones called just so, else those that hold each of its words, as they are
 * written, as they mean the same, or as they sound in the other script.
 */
export function meantByName<One>(all: readonly One[], nameOf: (one: One) => string, typed: string): One[] {
  const wanted = tellingWords(typed)
  if (!wanted.length) return []
  const exact = all.filter(one => isSameName(nameOf(one), typed))
  if (exact.length) return exact
  const named = all.map(one => ({ one, words: withJoined(comparable(nameOf(one))) }))
  for (const isMeant of [isWritten, isHeard]) {
    const found = named.filter(({ words }) => wanted.every(word => words.some(own => isMeant(word, own))))
    if (found.length) return found.map(({ one }) => one)
  }
  return []
}

/** “Set up 24 machines” is the machine setup. */
const withJoined = (name: string) => {
  const words = wordsOf(name)
  const joined = words.flatMap(({ typed }, place) => `${typed}${words[place + 1]?.typed ?? ''}`)
  return [...words, ...wordsOf(joined.join(' '))]
}

/** "The merchandiser post", "needle training": what kind of thing it is stands in hardly any name. */
export function tellingWords(typed: string) {
  const words = wordsOf(comparable(typed)).filter(word => !saysLittle(word))
  const telling = words.filter(word => !isKind(word))
  return telling.length ? telling : words
}

export const isKind = ({ stem }: Word) => KINDS.has(stem)
const KINDS = new Set(
  wordsOf(
    'job role application course training class notice project customer supplier lead department team channel document invoice',
  ).map(({ stem }) => stem),
)

const isWritten = (word: Word, own: Word) =>
  own.typed.startsWith(word.typed) || own.stem === word.stem || inFull(word) === inFull(own)

/** "The 6th floor" is the sixth. */
const inFull = ({ typed }: Word) => ordinalWord(Number(/^(\d+)(?:st|nd|rd|th)$/.exec(typed)?.[1])) ?? typed

/** Whether both are one word, as they are written, mean or sound. */
export const isHeard = (word: Word, own: Word) =>
  isWritten(word, own) || isSlip(word.typed, own.typed) || soundsAlike(word, own)

/** মার্চেন্ডাইজার is a merchandiser, though English writes an s where a z is heard; short words need all their sounds. */
function soundsAlike(word: Word, own: Word) {
  const ways = [word.typed, word.stem, asSpoken(word.typed)].map(heard)
  const others = [own.typed, own.stem, asSpoken(own.typed)].map(heard)
  return (
    soundOf(word.typed).script !== soundOf(own.typed).script &&
    others.some(
      other =>
        other.length > 1 &&
        ways.some(
          sounds => sounds === other || (Math.min(sounds.length, other.length) > 4 && isSlip(sounds, other)),
        ),
    )
  )
}

/** নরওয়েজিয়ান is Norwegian, and Nargis still নার্গিস; প্রোডাকশন is production. */
const asSpoken = (word: string) =>
  word.replaceAll(/(?<=[a-z])g(?=[eiy])/g, 'j').replace(/[st]ion(?=s?$)/, 'shon')

const heard = (word: string) =>
  soundOf(word)
    .sounds.replaceAll(/[jč]/g, 's')
    .replaceAll(/(.)\1+/g, '$1')
    // নর্ডহেম says each of what Nordhem writes as one
    .replaceAll(/(?<!^)h/g, '')
