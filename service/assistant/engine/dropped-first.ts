import { tellsToDo } from './message-first'
import { asks, comparable, wordsOf } from './read-words'
import { secondThought } from './second-thoughts'
import { takesBack } from './small-talk'
import { writtenSo } from './written-so'

/**
 * "Ignore that, tell Shirin …", "bad dao, Shirin ke bolo …": what they want in place of what they drop. `isTakenBack` where what was done
 * already is to be undone as well, as "cancel that" says.
 */
export function wantedInstead(typed: string) {
  const { first = '', wish = '' } = DROPPED_FIRST.exec(comparable(typed).trim())?.groups ?? {}
  const isTakenBack = takesBack(first)
  const isDropped = isTakenBack || secondThought(first) === 'drops'
  // “undo that” is a wish of its own
  return isDropped && !/\bundo\b/i.test(first) && wantsMore(wish) ? { wish, isTakenBack } : undefined
}

const wantsMore = (text: string) =>
  tellsToDo(text) || TOLD_IN_BANGLA.test(text) || wordsOf(text).some(word => asks(word))

const DROPPED_FIRST = writtenSo(
  '^(?<first>[^,;.!।–]{3,40}?)(?:\\s*[,;.!।–-]+\\s*|(?<= (?:it|that|this|dao|দাও))\\s+)',
  '(?:(?:and|but|then|just|instead|ar|আর)[\\s,]+)*(?<wish>\\S+\\s+\\S.*)$',
)
const TOLD_IN_BANGLA = writtenSo(
  '(?:ke|re|কে|রে) (?:(?:ektu|একটু) )?(?:bol|jana|janiy|likh|বল|জানা|লিখ)[\\p{L}\\p{M}]',
)
