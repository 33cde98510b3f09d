/*
 * Answers “open it” by giving back the link from the answer right before, for the person to press.
 * One link is repeated as it stands; where there are several, they are asked to press the one they
 * mean.
 */
import type { Piece } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { LINK, toldRightBefore } from './points-told'

/** "Ok open it", "eta khulo", right after an answer: each name in it opens what it names. */
export function openedThere({ turn, request: { text } }: Thinking): Piece | undefined {
  const told = OPENS.test(text) ? toldRightBefore(turn.messages) : ''
  // No match gives null, of which the Set is empty, so only is undefined. A link that is told
  // twice counts once.
  const [only, ...others] = new Set(told.match(LINK))
  if (!only) return undefined
  return { text: others.length ? WHICH_NAME : `Here it is: ${only}.` }
}

const WHICH_NAME = 'Press the name of the one that you mean in my last answer: that opens it.'

const OPENS = writtenSo(
  '^(?:(?:ok(?:ay)?|yes|and|then|please|pls|accha|আচ্ছা|ওকে)[\\s,]+)*(?:',
  '(?:open|show(?: me)?) (?:it|that|this|that one|the (?:page|paper|document))(?: (?:then|please|pls|for me))*',
  '|(?:[eo]i?ta|[এও]ই?টা) (?:ektu |একটু )?(?:khul(?:o|en|un)|khol(?:o|en|un)?|open kor(?:o|en|un)|খোলো|খুলো|খুলেন|খুলুন|ওপেন কর(?:ো|েন|ুন))(?: (?:to|তো))?',
  ')[^\\p{L}\\p{M}\\p{N}]*$',
)
