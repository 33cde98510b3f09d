/*
 * Handles a short reply that gives another name after a message to others was prepared, asked
 * about or sent. If the reply rules one person out, that person's mention in the message is
 * swapped for the new name and the readers stay. With a bare name it can't tell reader from
 * mention, so it offers both as choices. Returning undefined leaves the reply unhandled here, so
 * each guard comes before the first piece is built.
 */
import { isDone, isJustBefore, isOpen, unansweredWith } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { WHICH } from '../asked-back'
import { begunWith } from '../cards/begun-with'
import { takenBack } from '../cards/corrections'
import { lastOnCards, WITHDRAWN } from '../cards/overruled'
import { isCorrection } from '../cards/what-is-right'
import type { Piece } from '../engine'
import { peopleNamed } from '../names/people-named'
import { toUse } from '../reading/slots-of'
import { inSpan, type Span } from '../reading/spans'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'

/**
 * "Tell Tanvir that Rubel is on leave", "not Rubel, Shirin": he reads that she is. Of "no, Shirin", nobody knows whether she gets it or is
 * named in it, so they choose.
 */
export function correctedInMessage(thinking: Thinking): Piece[] | undefined {
  const { call, turn, last, request, read } = thinking
  const skill = lastSkill(thinking)
  if (!last || !skill?.takes.who || !writesToOthers(skill)) return undefined
  // "… that Moriom takes my place" (asked on which days), "no, Jahanara"
  const isAsked = unansweredWith(last, turn.messages).length > 0 && turn.messages.at(-2)?.who === 'vexo'
  if (!isAsked && !isJustBefore(turn, last)) return undefined
  const { who, what } = last.values
  const isSent = isDone(last, turn.messages)
  if (!who || !what || !(isSent || isOpen(last, turn.messages))) return undefined
  const { text, people, words } = request
  const isOnlyName = words.every(word => inSpan(request, word) || BESIDE_NAME.test(word.typed))
  // Someone is ruled out only beside a second name: in “not Rubel, Shirin”, “not ” stands right
  // before Rubel, so Shirin is left as `right`.
  const wrong = people.length > 1 ? people.find(span => isRuledOut(text, span)) : undefined
  const [right, ...others] = people.filter(span => span !== wrong)
  if (!isOnlyName || !right || others.length) return undefined

  const idOf = (name: unknown) => peopleNamed(call, String(name)).people[0]?.id
  const message = read(String(what), '')
  // Compared by id, as the same person may be written differently in the message and the reply.
  const named = message.people.filter(one => ![who, right.text].some(name => idOf(name) === idOf(one.text)))
  const together = begunWith(turn.messages, last).filter(use => use.values.what === what)
  const withRight = (old: Span) => withNameAnew(message.text, old, text.slice(right.at, right.end))
  if (wrong) {
    const old = named.find(one => idOf(one.text) === idOf(wrong.text))
    if (!old) return undefined
    // A card still open is replaced through `insteadOf`; a message already sent has no card to
    // replace, so taking it back goes ahead of the new one.
    const uses = together.map(({ id, values }) => ({
      ...toUse(skill, { ...values, what: withRight(old) }),
      ...(!isSent && { insteadOf: id }),
    }))
    return [...(isSent ? takenBack(together) : []), ...uses].map(use => ({ use }))
  }
  if (!named.length || !isCorrection(text)) return undefined
  if (isSent && together.length > 1) return [{ text: TOLD_SEVERAL }]
  // what waited is taken away, and what was sent still has to be taken back
  const tells = isSent ? 'No, tell' : 'Tell'
  const readers = together.map(({ values }) => values.who).join(', ')
  // After “Tell Tanvir that Rubel is on leave”, “no, Shirin” offers “Shirin: Rubel is on leave”
  // and “Tanvir: Shirin is on leave”.
  const ways = [`${right.text}: ${message.text}`, ...named.map(old => `${readers}: ${withRight(old)}`)]
  const gone = isSent || isAsked ? [] : [...lastOnCards(turn), { text: `${WITHDRAWN}\n\n` }]
  return [...gone, { ask: [{ question: WHICH, options: ways.map(way => ({ label: `${tells} ${way}` })) }] }]
}

const TOLD_SEVERAL =
  'I can’t tell whether that is who should get it, or who is meant in it, so what I sent stays. Say “undo that” to take it back, and tell me the whole of it again.'

const isRuledOut = (text: string, { at, end }: Span) =>
  /(?<!\p{L})not (?:to |for |about )?$/iu.test(text.slice(0, at)) || NOT_THEM.test(text.slice(end))
/**
 * The lookahead keeps “na” from matching the start of a longer word, such as a name behind it.
 */
const NOT_THEM = /^ ?(?:ke|er|r|কে|ের|র)? ?(?:na|noy|না|নয়)(?![\p{L}\p{M}])/iu
/** “Tell” would say who gets it. */
const BESIDE_NAME = /^(?:no+|not|na|noy|না|নয়|but|to|for|about|ke|re|er|r|i|mean|meant|sorry|wait)$/iu

/** In Bangla letters, the ending belongs to the word: "রুবেলের", "হাসিনার". */
function withNameAnew(text: string, { at, end }: Span, typed: string) {
  // The old mention's ending is kept but fitted to the new name: for “রুবেলের”, “হাসিনা” ends in a
  // vowel sign and becomes “হাসিনার”, while “শিরিন” becomes “শিরিনের”.
  const name = typed.replace(ENDING, '')
  const [ending = ''] = ENDING.exec(text.slice(at, end)) ?? []
  const fitting = /র$/u.test(ending) ? (/[\u09be-\u09cc]$/u.test(name) ? 'র' : 'ের') : ending
  return text.slice(0, at) + name + fitting + text.slice(end)
}
const ENDING = /['’]s?$|(?<=[\u0980-\u09ff]{2})(?:কে|ের|(?<=[\u09be-\u09cc])র)$/u
