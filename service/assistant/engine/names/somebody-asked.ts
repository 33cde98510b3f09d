import { changes } from '../changes'
import type { Use } from '../engine'
import { likelySkillsFor } from '../learned'
import { beginsWithOrder } from '../messages/message-first'
import { BETWEEN } from '../reading/question-alone'
import { saysHim } from '../reading/read-request'
import { asks, saysMuch } from '../reading/read-words'
import { saidFor } from '../reading/said-for'
import { toUse } from '../reading/slots-of'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { slotFor, takersOf, thingsIn } from './called-by-name'
import { isOfSomebody } from './of-somebody'
import { strangerHandled } from './stranger-handled'

interface SomebodyAsked {
  use: Use
  /** whether they were asked after, just their number is wanted, they are to be told something, or something was told of them */
  as: 'asked after' | 'to be reached' | 'to be told' | 'told of'
}

/**
 * "Did Fahim call Anando Kids?", "is she worth the effort?": where nothing else was understood of a question about a lead or an
 * applicant, how they stand is the nearest. What is only told of a lead, as in “Golam wants a better price”, can be noted there. Nobody
 * writes to them from here, so whoever wants them to be told something gets their number.
 */
export async function somebodyAskedAfter(thinking: Thinking): Promise<SomebodyAsked | undefined> {
  const { call, turn, asked, index, request } = thinking
  const { text, words } = request
  // “500” begins or ends many phone numbers
  const thing = (await thingsIn(thinking)).find(
    ({ kind, typed }) => isOfSomebody(kind) && /[\p{L}\p{M}]{3}/u.test(typed),
  )
  const at = thing ? text.indexOf(thing.typed) : -1
  const end = at + (thing?.typed.length ?? 0)
  const called = thing?.text ?? (words.some(saysHim) ? strangerHandled(turn, undefined) : undefined)
  if (!called) return undefined
  const isToBeTold =
    !request.people.length &&
    (TELLS_HIM.test(text) ||
      (thing && WRITES.test(text)) ||
      (thing && (TELLS.test(text.slice(0, at)) || TOLD.test(text.slice(end)))))
  const isAsked = request.isQuestion || words.some(asks)
  const isToBeReached = thing !== undefined && !isToBeTold && WANTS_NUMBER.test(text.slice(end))
  if (!isToBeTold && !isToBeReached) {
    // "I called him 4 times, can I close it?": what they likely want done is offered instead
    const [{ skill, chance } = { skill: undefined, chance: 0 }] = likelySkillsFor(index, request)
    if (skill && changes(call, skill) && chance > HALF && !WAS_IT_SO.test(text)) return undefined
    if (text.split(BETWEEN).some(part => beginsWithOrder(part) || WANTS_DONE.test(part))) return undefined
  }
  for (const kind of thing ? [thing.kind] : (['leads', 'candidates'] as const)) {
    const isTold = !isAsked && !isToBeTold && !isToBeReached
    const [skill] = isTold
      ? turn.skills.filter(one => changes(call, one) && slotFor(one, kind) && one.takes.note?.question)
      : takersOf(thinking, kind)
    const slot = skill && slotFor(skill, kind)
    const isFound = slot && (await call.ask('search.all', called, { only: kind, limit: 1 })).groups.length > 0
    if (!isFound) continue
    const reached = toUse(skill, { [slot]: called, ...(skill.takes.reach && { reach: 'number' }) })
    if (isToBeReached) return { use: reached, as: 'to be reached' }
    if (isToBeTold) return { use: { ...reached, isGuess: true }, as: 'to be told' }
    // "Comilla Textile owes us anything?": whether they paid, where it knows that
    const wanted = saidFor(thinking, skill, kind => kind === 'text' || kind === 'choice')
    if (isAsked) return { use: toUse(skill, { ...wanted, [slot]: called }), as: 'asked after' }
    const told = words.filter(word => saysMuch(word) && !isAmong([{ at, end }], word))
    if (told.length < 2) return undefined
    return { use: { ...toUse(skill, { [slot]: called, note: asked.text }), isGuess: true }, as: 'told of' }
  }
  return undefined
}

const HALF = 0.5
/** "Did anybody ever visit them?" wants nothing done. */
const WAS_IT_SO = /^(?:(?:and|so|but) )?(?:did|has|have|was|were) /iu

const TELLS = /(?<!\p{L})(?:tell|inform|notify|message|text|remind|ask|let) (?:the )?$/iu
const TELLS_HIM = writtenSo(
  '(?<!\\p{L})(?:tell|inform|notify|message|text|remind|ask|let) (?:him|her)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:take|oke|unake|তাকে|ওকে|উনাকে) (?:bol|jana|বল|জানা)',
)
/** "Write a follow-up for Golam Mostafa about the jerseys", "nasrin apar jonno ekta sms likhe dao" */
const WRITES = writtenSo(
  '(?:^|[,;.] )(?:(?:please|pls|can you|could you|and|ok|so) )*(?:(?:e-?mail|text|message|msg|sms|whats ?app) |(?:write|draft|compose|prepare|send) .*(?<!\\p{L})(?:message|msg|sms|whats ?app|text|e?-?mail|follow[- ]?up|reply)(?!\\p{L}))',
  '|(?<![\\p{L}\\p{M}])(?:message|msg|sms|whats ?app|e?-?mail|মেসেজ|এসএমএস|হোয়াটসঅ্যাপ|ইমেইল|মেইল) ?(?:ta|টা)? (?:(?:kore|করে) )?(?:li?kh|lekh|path|d(?:ao|en|in)|kor(?:o|en|un)|লি?খ|লেখ|পাঠ|দ(?:াও|েন|িন)|কর(?:ো|েন|ুন))',
)
const TOLD = writtenSo(
  '^(?: (?:bh?ai|apa|sir|sh?aheb|ভাই|আপা|স্যার|সাহেব))? ?(?:ke|কে) (?:ektu |একটু )?(?:bol|jana|বল|জানা)',
)

/** "City hospital er doctor er number ta dao", "নূর ফ্যাশনের মালিকের ফোন নম্বর কত?" */
const WANTS_NUMBER = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:phone|mobile|contact|number|nambar|nombor|email|ফোন|মোবাইল|নম্বর|নাম্বার|ইমেইল) ?(?:no|number|nambar|nombor|address|নম্বর|নাম্বার)? ?(?:ta|টা|ti|টি)?',
  '(?: (?:amake|ektu|please|pls|koto|ki|d(?:ao|en|in|ibe|iben)|bol(?:o|en|un)|lagbe|chai|ache|ase|আমাকে|একটু|প্লিজ|কত|কি|কী|দ(?:াও|েন|িন)|বল(?:ো|েন|ুন)|লাগবে|চাই|আছে))*[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "… ask her to call", "তাসনিমকে দিয়ে দাও", "ke bolo office bondho" */
const WANTS_DONE = writtenSo(
  '^(?:(?:and|so|please|pls) )*(?:tell|ask|inform|message|take|send)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:niye (?:jao|jan|asho|ano)|(?:shor|sor|pich)a(?:o|n)|নিয়ে (?:যাও|যান|আসো|আনো)|(?:সর|পিছ)া(?:ও|ন)|d(?:ao|en|in)|kor(?:o|en|un)|bol(?:o|en|un)|jana(?:o|n)|দ(?:াও|েন|িন)|কর(?:ো|েন|ুন)|বল(?:ো|েন|ুন)|জানা(?:ও|ন))(?![\\p{L}\\p{M}])',
)
