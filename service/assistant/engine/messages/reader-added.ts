/*
 * Rewrites a request to bring in one more reader as “tahmina too”, the text of the turn's last
 * message. The name is found first; then one of the last uses must still be open, with a skill
 * that takes a reader and writes to others. If either is wanting, the turn comes back as it was.
 */
import type { ReadCall } from '../../../kernel/call'
import { isOpen, lastUses } from '../after-answer/how-it-stands'
import type { Turn } from '../engine'
import { peopleNamed } from '../names/people-named'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { writesToOthers } from './says-nothing'

/** "Ask Kamal for a meeting" (waits for a yes), "and add Tahmina", "tahmina keo dako": she is asked as well. */
export function withReaderAdded(call: ReadCall, turn: Turn): Turn {
  const said = turn.messages.at(-1)
  const text = comparable(said?.text ?? '').trim()
  const name = addsReader(call, text)
  if (said?.who !== 'person' || !name) return turn
  const isLetter = lastUses(turn.messages).some(
    use =>
      isOpen(use, turn.messages) &&
      turn.skills.some(skill => skill.name === use.skill && skill.takes.who && writesToOthers(skill)),
  )
  return isLetter ? { ...turn, messages: turn.messages.with(-1, { ...said, text: `${name} too` }) } : turn
}

/** Who is to read it as well */
export function addsReader(call: ReadCall, text: string) {
  // At most one of the three groups is set, and the defaults pass it on to name. Nobody of that
  // name, or two people, gives undefined.
  const { whom, beside = whom, ke: name = beside } = ADDED.exec(text)?.groups ?? {}
  return name && peopleNamed(call, name).people.length === 1 ? name : undefined
}

/**
 * Where it is used, a question mark follows and makes the second word lazy: “add tahmina please”
 * gives “tahmina” and leaves “please” to the polite words.
 */
const NAME = '[\\p{L}\\p{M}]{3,}(?: [\\p{L}\\p{M}]+)?'
const ADDED = writtenSo(
  `^(?:(?:and|also|please|pls|ok)[\\s,]+)*(?:add|invite|include) (?<whom>${NAME}?)(?: (?:to (?:it|that|this)|too|also|as well|please|pls))*[\\s.!]*$`,
  `|^(?:sh?ath?e|সাথে) (?<beside>${NAME}?) ?(?:ke|কে) ?(?:o|ও)[\\s.!।]*$`,
  `|^(?:(?:ar|আর) )?(?<ke>${NAME}?) ?(?:ke|কে) ?(?:o|ও)? ?(?:add|jog|invite|dak|যোগ|অ্যাড|ডাক)[\\p{L}\\p{M}]*(?: (?:kor|d|কর|দ)[\\p{L}\\p{M}]+)*[\\s.!।]*$`,
)
