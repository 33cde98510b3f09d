import { upperFirst } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { lastTold } from '../after-answer/points-told'
import type { Turn, Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { isQuestion } from '../reading/read-request'
import { asks, comparable, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { STATES } from './end-of-message'
import { justChanged } from './just-changed'
import { justToldOf, ownLeaveTold } from './just-told-named'
import { statedBefore, WHOM_TO_TELL } from './passed-on'
import { REMINDS, writesToOthers } from './says-nothing'
import { topicBefore } from './topic-asked'

/**
 * "Did Nusrat finish the course?" (not yet), "remind her": of just that. "Did the generators come?" "ask Zubair": what
 * they just asked. "Move the walk to Tuesday" (done), "let Mizanur know": that it is due then.
 */
export function withTextLeftOut(call: ReadCall, turn: Turn, use: Use): Use {
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const { who, others, what } = use.values
  if (!skill || !writesToOthers(skill) || !who) return use
  const typed = comparable(turn.messages.findLast(one => one.who === 'person')?.text ?? '').trim()
  const reason = REMINDS_AS.exec(typed)?.groups?.reason
  const isLeft = what === undefined || (reason && STATES.test(reason))
  if (!isLeft) return use
  const text = REMINDS.test(typed)
    ? ofWhat(call, turn, others ? undefined : who, { reason, isSent: use.skill !== 'message_remind' })
    : ASKS.test(typed) && !others
      ? askedBefore(call, turn, who)
      : // "the labels are stuck, put them on waiting and let Imran know": he reads why
        TELLS.test(typed) && !statedBefore(turn)
        ? justChanged(turn, String(who))
        : undefined
  return text ? { ...use, values: { ...use.values, what: text } } : use
}

function ofWhat(
  call: ReadCall,
  turn: Turn,
  reader: unknown,
  { reason, isSent }: { reason: string | undefined; isSent: boolean },
) {
  const { names, isReaders } = justToldOf(call, turn.messages, reader)
  const [only, ...more] = names
  const isOne = only && !more.length && (!reader || isReaders)
  // "is my leave approved?" (not yet), "remind Tanvir"
  const topic = isOne
    ? `“${only}”`
    : (eventTold(turn) ??
      (reader ? (leaveWaiting(call, turn, reader) ?? topicBefore(call, turn, String(reader))) : undefined))
  return topic && `${isSent ? 'A reminder: ' : ''}${topic}${reason ? `: ${reason}` : ''}`
}

/** Leave by itself would read as if they were to remember who is away then. */
function leaveWaiting(call: ReadCall, { messages }: Turn, reader: unknown) {
  const leave = ownLeaveTold(messages)
  const told = lastTold(messages)
  if (!leave || !told.includes('waits for an answer')) return leave
  const decides = peopleNamed(call, String(reader)).people.some(({ name }) => told.includes(`**${name}**`))
  return `${leave} waits for ${decides ? 'your' : 'an'} answer`
}

/** "When is the board meeting?", "remind Kamal": he reads when it is as well */
function eventTold({ messages }: Turn) {
  const [only, ...others] = lastTold(messages).matchAll(EVENT)
  return only && !others.length ? `${only[1]} on ${only[2]}` : undefined
}
const EVENT = /^\*\*([^*]+)\*\*: ((?:\p{Lu}\p{Ll}{2} )?\d{1,2} \p{Lu}\p{Ll}{2}(?: \d{4})?)$/gmu

/** What they asked right before, where it names all that it is about: also where it was answered, they want to hear it from somebody */
function askedBefore(call: ReadCall, { messages }: Turn, reader: unknown) {
  const place = messages.slice(0, -1).findLastIndex(({ who }) => who === 'person')
  const said = messages[place]?.text.trim() ?? ''
  const asked = said.replace(WHOM_TO_TELL, '')
  if (asked && asked !== said) return upperFirst(asked)
  const text = comparable(asked)
  const words = wordsOf(text)
  if (!(isQuestion(text, words) || words.some(asks)) || POINTS.test(text)) return undefined
  const [one] = peopleNamed(call, String(reader)).people
  const isOfReader = one && words.some(({ typed }) => typed.length > 3 && isNameOf(call, one.id, typed))
  if (isOfReader) return askedOfReader(call, one.id, asked)
  // "can I do it after the 10th? I am on leave"
  return asked.includes('?') ? asked : asked.replace(/[\s.!।]*$/, '?')
}

/** "When will Mizanur fix the spreader?", "ask him": when will you? Nothing where their name stands elsewhere in it. */
function askedOfReader(call: ReadCall, reader: string, asked: string) {
  const { begin = '', verb = '', name = '', rest = '' } = DOES_SOMEBODY.exec(asked)?.groups ?? {}
  const isTheirs = (word: string) => word.length > 3 && isNameOf(call, reader, word.toLowerCase())
  if (!isTheirs(name) || rest.split(/[^\p{L}\p{M}]+/u).some(isTheirs)) return undefined
  const does = OF_YOU[verb.toLowerCase()] ?? verb.toLowerCase()
  return `${upperFirst(`${begin}${does} you ${rest.replace(/[\s.?!]*$/, '')}`)}?`
}
const DOES_SOMEBODY =
  /^(?<begin>(?:(?:when|where|why|how|what|which)(?: \p{L}+){0,3}? )?)(?<verb>is|was|has|does|did|will|can|could|should|would) (?<name>\p{L}+)(?: (?:bhai|apa|vai|apu))? (?<rest>(?!.*(?<!\p{L})(?:s?he|his|her|him)(?!\p{L}))\S.*)$/isu
const OF_YOU: Record<string, string> = { is: 'are', was: 'were', has: 'have', does: 'do' }

const isNameOf = (call: ReadCall, id: string, typed: string) =>
  everyone(call).nameOf(id).toLowerCase().split(' ').includes(typed) ||
  peopleNamed(call, typed).people.some(one => one.id === id)

/** "Let Mizanur know", "rubel ke janao" */
const TELLS = writtenSo(
  '^(?:(?:please|pls|ok|okay|then|so|and)[\\s,]+)*(?:(?:tell|inform) [\\p{L} ]+|let [\\p{L} ]+ know)(?: (?:too|please|pls|about (?:it|that)))*[^\\p{L}]*$',
  '|(?:ke|কে) ?(?:o |ও )?(?:(?:eta|এটা) )?(?:bol(?:o|en|un)|jana(?:o|n)|(?:bole|janiye) d\\S+|বল(?:ো|েন|ুন)|জানা(?:ও|ন)|(?:বলে|জানিয়ে) দ\\S+)[^\\p{L}\\p{M}]*$',
)
/** "Remind them all please, the audit is coming" only says why. */
const REMINDS_AS =
  /^(?:(?:please|pls) )?remind (?:them|him|her|both|\p{L}+)(?: all| both)?(?: please| pls| again)?, (?!(?:and|to|that|about)(?!\p{L}))(?<reason>.+)$/isu
const ASKS = writtenSo(
  '^(?:(?:please|pls|ok|okay|then|so|and)[\\s,]+)*ask \\p{L}+(?: (?!(?:if|whether|why|when|how|where|what|which|who|for|to)(?!\\p{L}))\\p{L}+){0,2}[^\\p{L}]*$',
  '|(?:jig+[ea]sh?a?|জিজ্ঞ(?:েস|াসা)) (?:kor|কর)[\\p{L}\\p{M}]*[^\\p{L}\\p{M}]*$',
  // "jiggesh koro Ayesha apa ke"
  '|^(?:jig+[ea]sh?a?|জিজ্ঞ(?:েস|াসা)) (?:kor|কর)[\\p{L}\\p{M}]* [\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?(?:ke|কে)[^\\p{L}\\p{M}]*$',
)
/** What a question before it named: "is it ready?" */
const POINTS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:s?he|him|his|her|hers|they|them|their|it|its|this|that|these|those|there|(?:[eo]i?|sh?e|oi)ta\\S*|(?:[to]a?|e)der\\S*|[to]ar|or|oke|take|(?:এ|ও|সে)টা\\S*|(?:তা|ও|এ)দের\\S*|তার|ওর|ওকে|তাকে)(?![\\p{L}\\p{M}])',
)
