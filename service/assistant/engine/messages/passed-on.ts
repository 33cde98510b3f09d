import { upperFirst } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { lastUses } from '../after-answer/how-it-stands'
import { answerBefore, passedOn } from '../after-answer/just-told'
import { toldRightBefore } from '../after-answer/points-told'
import { DONE, isOfCard, type Said, type Turn, type Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { isName } from '../names/said-re'
import { CALLED } from '../reading/ke-bolo'
import { isQuestion } from '../reading/read-request'
import { asks, comparable, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { isFoundByChance } from '../search-instead'
import { beginsWithOrder, ORDERS_IN_BANGLA } from './message-first'

/** "Who is on leave next week?", "tell Tanvir": he reads what was just told. */
export function withAnswerPassedOn(turn: Turn, use: Use, typed: string): Use {
  const { what, text } = use.values
  // "when is the audit?", "let my team know"
  const isNotice = use.skill === 'notice_tell' && text === undefined
  const answer = isNotice && ONLY_TELLS.test(comparable(typed).trim()) ? passedOn(turn) : undefined
  if (answer) return { ...use, values: { ...use.values, text: answer } }
  const takesIt = turn.skills.some(({ name, takes }) => name === use.skill && takes.topic)
  const saysNothing = what === undefined || ONLY_IT.test(String(what))
  if (!takesIt || !saysNothing || !ONLY_TELLS.test(comparable(typed).trim())) return use
  const isGuided = lastUses(turn.messages).some(({ skill }) =>
    turn.skills.some(({ name, guides }) => name === skill && guides),
  )
  const asked = turn.messages.filter(({ who }) => who === 'person').at(-2)?.text ?? ''
  const isUnanswered = answerBefore(turn) === undefined || isFoundByChance(turn)
  // "I called Azad Rahman: interested" was for the record
  if (isUnanswered && NOTED.test(asked)) return use
  const told =
    isGuided || isUnanswered || WHOM_TO_TELL.test(asked)
      ? statedBefore(turn)
      : passedOn(turn, String(use.values.who))
  return told ? { ...use, values: { ...use.values, what: told, exact: told } } : use
}

/**
 * "What is our profit?", "tell Ayesha, she asked for it", "let Tanvir know so he can plan": why they are to know it is no news to them. What
 * they are to do then, or how it is meant, comes behind what was told: “tell Nusrat, she has to plan the line”, “… and say well done”.
 */
export function withTellingAlone(turn: Turn): Turn {
  const said = turn.messages.at(-1)
  const { order, why } = (said?.who === 'person' && tellingWithMore(said.text)) || {}
  // "what did line 2 make?" (not known), "ask Shirin, she should know": what they asked
  const asks = /^ask /i.test(order ?? '')
  if (!said || !order || answerBefore(turn) === undefined) return turn
  if (asks ? !why : !(why || passedOn(turn))) return turn
  const text = order.replace(/(ke|কে)[oও](?= )/iu, '$1')
  return { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text }] }
}

export function withMoreSaid(use: Use, typed: string): Use {
  const { exact, what, ...rest } = use.values
  const { say, toDo, duty } = tellingWithMore(typed) ?? {}
  const more = say ?? (toDo && `please ${toDo}`) ?? duty
  return more && exact && exact === what ? { ...use, values: { ...rest, topic: exact, what: more } } : use
}

const tellingWithMore = (typed: string) => TELLS_WITH_MORE.exec(comparable(typed).trim())?.groups
const THEY = '(?:s?he|they)'
const TELLS_WITH_MORE = writtenSo(
  `^(?<order>(?:(?:ok|okay|and|then|please|pls)[\\s,]+)*(?:(?:tell|inform|ask) ${CALLED}|let ${CALLED} know)|${CALLED} ?(?:keo?|কেও?) (?:bol(?:o|en|un)|jana(?:o|n)|বল(?:ো|েন|ুন)|জানা(?:ও|ন)))(?: (?:too|also|as well|about (?:it|this|that)))*`,
  '(?:(?<why>',
  `,? so (?:that )?${THEY} (?:can|could|knows?|is|are|has|have)(?!\\p{L}).*`,
  `|,? (?:(?:because|as|since|cause) )?${THEY}(?:['’](?:s|re|ve)| is| are| was| were| has| have)?(?: been| just| still| also| always)* (?:ask(?:ed|s|ing)|worr(?:ied|ying|ies)|wait(?:ing|s)|wonder(?:ing|s)|curious|wants? to know|needs? (?:it|this|that|to know)|keeps? asking|(?:does|did|do)n['’]?t know|(?:should|may|might|must|will|would|has to|have to)(?: know)?(?=[^\\p{L}]*$)|knows?(?! to)(?!\\p{L})|(?:should|may|might|must|will|would|has to|have to) know|(?:was|were)n['’]?t there)(?!\\p{L}).*`,
  '|, (?:o|se|shey|uni|ও|সে|উনি) (?:jan|jig|জান|জিগ|জিজ্ঞ).*',
  ')',
  '|(?:,| and|, and) (?:say|write) (?:that )?(?<say>\\S.*)',
  '|(?:,| and|, and) ask (?:him|her|them) to (?<toDo>\\S.*)',
  `|, (?:(?:and|so) )?(?<duty>${THEY} (?:should|must|can|has to|have to|needs? to|may) \\S.*))$`,
)

/**
 * "What does Imran earn?", "tell Nadia", "tell everybody": they can't look that up themselves. What somebody's own is, they can.
 */
export function mayBeClosed(call: ReadCall, turn: Turn, { values: { who, exact, text, topic } }: Use) {
  const isPassedOn = (one: unknown) => one !== undefined && one === passedOn(turn, String(who ?? ''))
  const told = exact ?? [text, topic].find(isPassedOn)
  const readers = who && told ? peopleNamed(call, String(who)).people.map(({ id }) => id) : []
  const isOpen = readers.length > 0 && readers.every(id => call.member(id)?.role === 'owner')
  if (told === undefined || isOpen) return undefined
  const { nameOf } = everyone(call)
  // "basic pay" may sound like somebody
  const named = peopleNamed(call, String(told)).people.filter(({ id }) => String(told).includes(nameOf(id)))
  const isTheirOwn =
    /^Your /.test(String(told)) || (named.length > 0 && named.every(({ id }) => readers.includes(id)))
  const isClosed = CLOSED_TO_MANY.test(String(told)) || OF_CLOSED_PAGE.test(answerBefore(turn) ?? '')
  return isClosed && !isTheirOwn ? MAY_BE_CLOSED : undefined
}
const MAY_BE_CLOSED = 'Not everybody may see this here. If they aren’t to know it, say “no”.\n\n'
const CLOSED_TO_MANY =
  /৳|••••|\b(?:promotion|grade|probation|warning|late|absent|checked in|been in since|came (?:in )?(?:at )?\d)/i
/** Who sees a person, a lead, an applicant or the books depends on who asks. */
const OF_CLOSED_PAGE = /\]\((?:people|leads|hiring|money|compliance):/

/** "Golam Mostafa's number", "send it to Fahim", "Mahmud bhai ke pathao": he reads what was just told. A paper isn't sent by telling its name, nor work handed over. */
export function withSentOn(call: ReadCall, turn: Turn): Turn {
  const { messages } = turn
  const said = messages.at(-1)
  const { whom = '', to = whom } = (said?.who === 'person' && SENDS_ON.exec(said.text)?.groups) || {}
  const last = messages.findLast(({ who }) => who === 'skill')
  const told = last && !isOfCard(last) ? toldRightBefore(messages) : ''
  if (!said || !told || told.startsWith(DONE) || IS_PAPER_OR_WORK.test(told) || !isName(call, to)) return turn
  return { ...turn, messages: [...messages.slice(0, -1), { ...said, text: `tell ${to}` }] }
}
const SENDS_ON = writtenSo(
  `^(?:(?:ok|and|please|pls|can you)[\\s,]+)*(?:(?:send|forward) (?:it|this|that)(?: on)?|pass (?:it|this|that) on) to (?<whom>${CALLED})(?: please)?[\\s.!?]*$`,
  `|^(?:(?:eta|ota|এটা|ওটা) )?(?<to>${CALLED}) ?(?:ke|কে) (?:(?:eta|ota|এটা|ওটা) )?(?:patha(?:o|n)|pathi?ye d(?:ao|en)|পাঠা(?:ও|ন)|পাঠিয়ে দ(?:াও|েন))[\\s.!।]*$`,
)
const IS_PAPER_OR_WORK = /\]\((?:documents|docs|compliance|notices|projects):/

/** "Jamal gave notice today" (where his leaving is begun), "tell Tahmina": how they do it themselves is no news. */
export function statedBefore({ messages }: Turn) {
  const said =
    saidBefore(messages)
      ?.text.trim()
      .replace(WHOM_TO_TELL, '')
      .replace(TOLD_FIRST, '')
      .replace(WISH_BEHIND, (all, wish: string) => (isOrder(wish) || asksSomething(wish) ? '' : all)) ?? ''
  const text = comparable(said)
  const words = wordsOf(text)
  const isStated =
    words.length > 2 &&
    !ANSWERS_CARD.test(text) &&
    !isQuestion(text, words) &&
    !words.some(asks) &&
    !isOrder(text)
  return isStated ? upperFirst(said) : undefined
}

/** "I see the doctor on Monday, I need half a day off", "Which kind of leave?", "sick": what they began with tells it. */
function saidBefore(messages: Said[]) {
  const place = messages.slice(0, -1).findLastIndex(({ who }) => who === 'person')
  const told = messages.slice(place + 1).findLast(({ who }) => who === 'skill')
  const began = messages.findIndex(
    one => one.who === 'vexo' && told?.who === 'skill' && one.uses?.some(({ id }) => id === told.use),
  )
  return began >= 0 && began < place
    ? messages.slice(0, began).findLast(({ who }) => who === 'person')
    : messages[place]
}

/** "Yes, do it" */
const ANSWERS_CARD = writtenSo(
  '^(?:(?:yes|yeah|yep|no|ok(?:ay)?|ji|ha+n?)[\\s,.!]+(?:please )?(?:do|send|go|post|thanks)(?!\\p{L})',
  // "no, cancel it", "na, batil koro"; “no thread on line 2” is news
  '|(?:no|nope|na|না|wait|thanks?|thank you|sorry)\\s*[,.!;–-]',
  "|(?:that|this|it)(?: (?:does|did|is|was)(?:n['’]?t| not)|['’]s (?:not|wrong|all))(?!\\p{L})|you (?:did|do|have)(?:n['’]?t| not)(?!\\p{L})",
  '|(?:e|o|she)ta (?:to )?(?:thik|bhul|vul)(?!\\p{L})|(?:এ|ও|সে)টা (?:তো )?(?:ঠিক|ভুল)(?![\\p{L}\\p{M}]))',
)

/**
 * "I sent the size set, mark it done", "size set pathaisi, done kore dao", "I want to learn overlock, is there a training": what the
 * assistant was to do or to tell is for nobody else to read.
 */
const WISH_BEHIND =
  /(?<=\S\s?\S{2})[,;.।!]\s*(?:(?:and|so|then|please|pls|tai|ar|তাই|আর) )*([^,;.।!?]+)[\s.!।]*$/iu
const isOrder = (text: string) => {
  const order = comparable(text).trim()
  return beginsWithOrder(order) || ORDERS_IN_BANGLA.test(order)
}

const asksSomething = (text: string) => {
  const asked = comparable(text).trim()
  const words = wordsOf(asked)
  return isQuestion(asked, words) || words.some(asks)
}

/** "Who do I tell that the toilet has no water?" */
const TOLD_FIRST =
  /^(?:(?:so|and|ok) )?whom? (?:do|should|can|shall|could|must) (?:i|we) (?:tell|inform|ask|report|write|complain)(?: to)? (?:that|about) (?=\S+ \S)/iu

/** "My chair is broken, who do I tell?", "fan ta cholena, kare bolbo": whom to turn to was for the assistant to say, and is for nobody to read. */
export const WHOM_TO_TELL = new RegExp(
  [
    '(?:(?<=[^\\s,;.।!?])[\\s,;.।!?]+|^)(?:(?:so|and|then|ekhon|tahole|এখন|তাহলে) )?',
    '(?:whom?(?: else)? (?:do|should|can|shall|could|must|to) ?(?:i |we )?(?:ask|tell|call|inform|contact|report|talk|speak|write|go)(?: (?:to|with))?(?: (?:about|for) [^,;.?!]+)?',
    '|(?:k[ao]re|kake|(?:kar|ka[rh]o) kachh?e|কারে|কাকে|কার কাছে) (?:bol|jana|jig|ja|koi|kom|বল|জানা|জিজ্ঞ|জিগ|যা|কই|কম)[\\p{L}\\p{M}]*(?: (?:kor|কর)[\\p{L}\\p{M}]*)?)[\\s.?!।]*$',
  ].join(''),
  'iu',
)

const NOTED = /^[^:]{3,60}: \S/
const ONLY_IT = /^(?:about )?(?:it|this|that)[\s.!]*$/i
/** "Tell Nadia about the meeting" has more to say than whom */
const WHOM = '(?:(?!about )[\\p{L}\\p{M}]+ ){0,3}?[\\p{L}\\p{M}]+'
/** "Tell Shirin", "let him know", "send that to Mahmud", "tanvir ke janao"; “message Shirin” asks for a text of its own. */
const ONLY_TELLS = writtenSo(
  `^(?:(?:ok|okay|and|then|now|please|pls|also)[\\s,]+)*(?:(?:tell|inform|notify) (?!.*(?<!\\p{L})(?:why|when|what|how|where|who|which|to|that(?= ))(?!\\p{L}))${WHOM}(?:(?: about)? (?:it|this|that))?|let ${WHOM} know(?: about (?:it|this|that))?|(?:send|forward|pass) (?:it|this|that)(?: on)? to ${WHOM})[\\s.!]*$`,
  `|^${WHOM} ?(?:ke|re|কে|রে) (?:(?:eta|sheta|seta|এটা|সেটা) )?(?:jana(?:o|n|ben)|jana[iy]e? d(?:ao|en|in)|jani[yi]?e d(?:ao|en|in)|bol(?:o|en|un)|bole d(?:ao|en|in)|জানা(?:ও|ন|বেন)|জানিয়ে দ(?:াও|েন|িন)|বলো|বলেন|বলুন|বলে দ(?:াও|েন|িন))[\\s.!।]*$`,
  `|^oke (?:jana(?:o|n)|jana[iy]e? d(?:ao|en|in)|jani[yi]?e d(?:ao|en|in)|bolo)[\\s.!]*$`,
)
