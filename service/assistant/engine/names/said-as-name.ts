import type { SearchKind } from '../../../../model/shell/search'
import { isKnownWord } from '../learned'
import { comparable, meansOther, saysMuch, type Word, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isHeard, isKind, tellingWords } from './meant-by-name'

/**
 * "Which open tasks are late?" isn't about the project “Open the sixth floor”: one common word of a longer name means it only beside
 * what kind of thing it is, as in “the floor project”.
 */
export function isSaidAsName({ index, request }: Thinking, typed: string, title: string) {
  const said = tellingWords(typed)
  const own = tellingWords(title)
  const isCommon = said.length < 2 && said.every(word => isKnownWord(index, word))
  const heard = own.filter(one => said.some(word => isHeard(word, one)))
  if (!isCommon || 2 * heard.length >= own.length) return true
  const isSaid = (word: Word) =>
    said.some(({ typed }) => typed === word.typed) && !TELLS_STATE.test(word.typed)
  return request.words.some((word, place, all) => isSaid(word) && all[place + 1]?.stem === PROJECT)
}

/** By “New Look Fashion”, no other firm of that trade is meant: each is called by its first word. */
export function saysOnlyTrade({ kind, title }: { kind: SearchKind; title: string }, said: Word[]) {
  const [first] = wordsOf(comparable(title))
  return kind === 'contacts' && first !== undefined && !said.some(word => isHeard(word, first))
}

/**
 * "The open posts", "who hasn't finished training", "not completed their training", "sixth floor er kaj koto dur": whatever stands there
 * is called by no name.
 */
export const namesNone = (typed: string) =>
  TELLS_STATE.test(typed) ||
  HOW_FAR.test(typed) ||
  wordsOf(comparable(typed)).every(word => !saysMuch(word) || meansOther(word) || word.isPast || isKind(word))

const PROJECT = wordsOf('project')[0]?.stem
/** "Any open project that is late?" */
const TELLS_STATE = /^(?:open|new|late|old|active|closed|running|current)$/i
const HOW_FAR = writtenSo('^(?:koto|কত) ?(?:do?or|dur|দূর|দুর)$')
