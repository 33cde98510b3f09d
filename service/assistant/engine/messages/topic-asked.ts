import { givenName } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { lastUses } from '../after-answer/how-it-stands'
import { answerBefore, justTold } from '../after-answer/just-told'
import { pointsTold } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import type { Turn, Use } from '../engine'
import { comparable, meansOther, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { withDaysFixed } from '../tasks/title-as-told'
import { isOfMany } from './just-told-named'
import { ofWhatUnsaid } from './of-what-unsaid'
import { writesToOthers } from './says-nothing'
import { thingUnsaid } from './thing-unsaid'

/**
 * "Is the payroll of January approved?", "tell Tahmina she can go ahead": only the question says with what, so she reads that as well. Where
 * the question itself needs what came before it, they are still asked.
 */
export function withTopicAsked(call: ReadCall, turn: Turn, use: Use): Use {
  const { it, ...values } = use.values
  const takesTopic = turn.skills.some(({ name, takes }) => name === use.skill && takes.topic)
  const what = String(values.what ?? '')
  const isLeft = () => it === 'unsaid' || (!it && ofWhatUnsaid(call, what) === 'asked')
  if (!takesTopic || !isLeft() || isOfOneListed(call, turn, what)) return use
  const typed =
    turn.messages
      .filter(({ who }) => who === 'person')
      .at(-2)
      ?.text.trim() ?? ''
  // nobody wants to read “Did Shahin ask for leave” about themselves
  const [, ofWhom = ''] = ASKS_IF_THEY.exec(comparable(typed)) ?? []
  if (ofWhom && ofWhom.toLowerCase() === givenName(String(values.who)).toLowerCase())
    return { ...use, values: { ...values, it: 'unsaid' } }
  const topic = topicAsked(call, turn, typed, String(values.who))
  return topic ? { ...use, values: { ...values, topic } } : use
}
const ASKS_IF_THEY = writtenSo(
  '^(?:and |so )?(?:(?:is|was|did|does|has|had|will|can) (?=[\\p{L}\\p{M}])|(?=[\\p{L}\\p{M}]+ (?:(?:bhai|apa|vai|ভাই|আপা) )?(?:ki|কি) ))([\\p{L}\\p{M}]+)',
)

/** "Which tasks does Nusrat have?" (three), "tell her to finish it", or licences to renew: the question doesn't tell which either. */
function isOfOneListed(call: ReadCall, turn: Turn, what: string) {
  const listed = pointsTold(answerBefore(turn) ?? '')
  const isOfWork = thingUnsaid(what) !== undefined || ofWhatUnsaid(call, what) === 'work'
  return listed.length > 1 && listed.every(point => ONE_OF_MANY.test(point)) && isOfWork && !isOfMany(what)
}
const ONE_OF_MANY = /^\[[^\]]+\]\((?:projects|documents|docs):/

function topicAsked(call: ReadCall, turn: Turn, typed: string, reader: string) {
  // "last month" is another one once it's read
  const before = LAST_OR_NEXT.test(typed) ? withDaysFixed(typed, clockOf(call), true) : typed
  // "how much did we spend on rent?" has a “what” as well
  const isMessage = ({ skill, values }: Use) =>
    values.what && turn.skills.some(one => one.name === skill && writesToOthers(one))
  const wasTold = answerBefore(turn) && !lastUses(turn.messages).some(isMessage)
  const words = wordsOf(comparable(before))
  const isWhole =
    words.length > 2 &&
    before.length <= LONGEST &&
    !words.some(meansOther) &&
    !NEEDS_MORE.test(before) &&
    !ASKS_OWN.test(before) &&
    !(ASKS_WHO.test(before) && (answerBefore(turn) ?? '').includes(givenName(reader)))
  if (!wasTold) return undefined
  // whoever was asked about knows when that was, and others only from the answer
  const isKnown = before.toLowerCase().includes(givenName(reader).toLowerCase())
  const asked = comparable(before)
  const isOne = pointsTold(answerBefore(turn) ?? '').length < 2
  const told =
    !isKnown && isOne && (ASKS_WHEN.test(asked) || ASKS_WHICH.test(asked)) ? justTold(turn) : undefined
  return told ?? (isWhole && (isKnown || !ASKS_WHEN.test(asked)) ? before : undefined)
}
const ASKS_WHEN = writtenSo('(?<![\\p{L}\\p{M}])(?:when|what time|kobe|kokhon|কবে|কখন)(?![\\p{L}\\p{M}])')
const ASKS_WHICH = writtenSo('(?<![\\p{L}\\p{M}])(?:which|where|kon|kothay|কোন|কোথায়)(?![\\p{L}\\p{M}])')
const LONGEST = 120
/** "What do I have to do?" is no topic for anybody else. */
const ASKS_OWN = /^what (?:do|should|must|can) i(?!\p{L})/iu
/** "Who handles the fire licence?" (Shafiqul), "ask him when it ends": he is the answer, and no topic for himself. */
const ASKS_WHO = writtenSo('^(?:(?:and|so|ar|আর) )?(?:who(?:m|se)?|ke|kara|kake|কে|কারা|কাকে)(?![\\p{L}\\p{M}])')
const LAST_OR_NEXT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:last|next|goto|gelo|agami|গত|আগামী) (?:week|month|year|mash?|sh?opt|bochh?or|মাস|সপ্তাহ|বছর)',
)
/** "And in March?", "which of those is late?", "eta koto?" */
const NEEDS_MORE = writtenSo(
  '^(?:and|but|no|ar|na|আর|না)(?![\\p{L}\\p{M}])|(?<![\\p{L}\\p{M}])(?:it|this one|that|those|these|(?:e|o|she|oi)(?:ta|gul[ao])|(?:এ|ও|সে|ওই)(?:টা|গুলো|গুলা))(?![\\p{L}\\p{M}])',
)
