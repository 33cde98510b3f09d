import { WHENS } from '../../../../model/chat/request-in-bangla'
import { upperFirst } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'
import { beginsWithOrder } from './message-first'
import { toldInBangla } from './told-in-bangla'

/**
 * "Nobody has called Anando Kids yet, tell Fahim to call today", "… fahim re bolo aj e call dite": he can only know whom to call from
 * what stands before it, so he reads that as well. What names something itself is enough.
 */
export function withWhatFor(call: ReadCall, text: string) {
  const { state = '', telling = '' } = (text.length < LONGEST && STATE_FIRST.exec(text)?.groups) || {}
  if (!telling || beginsWithOrder(state) || ASKS_OR_LEADS.test(state)) return text
  // "Lipi na, Nila ke bolo …" puts right who is to read it
  const [, ruledOut = ''] = RULED_OUT.exec(state) ?? []
  if (ruledOut && peopleNamed(call, ruledOut).people.length) return text
  const english = TO_DO.exec(telling)?.groups
  const { reader = '', toDo } = english ?? TO_DO_IN_BANGLA.exec(toldInBangla(telling))?.groups ?? {}
  const { people } = peopleNamed(call, reader)
  const isAboutReader = state.split(/[\s,]+/).some(word => {
    const named = peopleNamed(call, word)
    return word.length > 2 && named.isSure && named.people.some(one => people.includes(one))
  })
  if (!people.length || isAboutReader) return text
  return english
    ? `message ${reader}: ${state}. ${upperFirst(toDo ?? '')}`
    : `${reader} ke bolo ${state}, ${toDo}`
}

/** A state, whom to tell, and what to do */
const LONGEST = 350
const RULED_OUT = writtenSo('^(?:not )?([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??)(?: (?:na|noy|না|নয়))?$')
const STATE_FIRST =
  /^(?<state>[^?？:"“;।.!]{6,200}?)\s*[,.;!।]+\s*(?:(?:and|so|then|please|pls|tai|তাই)\s+)*(?<telling>[^?？:,;।]{8,100}?)[\s.!।]*$/iu
/** "If it rains", "once she is in": not so yet. */
const ASKS_OR_LEADS = writtenSo(
  '^(?:what|who|how|when|where|why|which|did|does|do|has|have|is|are|should|can|could|if|unless|once|after|before|until|whenever|as soon as|in case|keno|kobe|jodi|kothay|কেন|কবে|যদি|কোথায়) |(?<=\\S)(?:le|লে)$',
)

const SOON =
  '(?:right )?(?:now|away|today|tonight|tomorrow|asap|soon|early|quickly|fast|immediately|again|back|first|please|pls)'
const AT =
  '(?:at|by|before|on|this|next) (?:[\\d:.]+ ?(?:[ap]m)?|noon|lunch|morning|afternoon|evening|week|\\p{L}+day)'
const TO_DO = writtenSo(
  `^(?:tell|ask|message|text|inform) (?<reader>\\p{L}+(?: \\p{L}+)?) to (?<toDo>(?:please )?(?:follow up|(?:take|sit in|be in) my place|(?:cover|sit in|stand in|go) for me|replace me|\\p{L}+)(?: (?:${SOON}|${AT}))*)$`,
)

/** "Call dite", "thik korte": what is done is one word with its verb. */
const DONE =
  '(?:call|phone|fon|ph?one|kotha|jogajog|thik|check|repair|reply|follow ?up|help|order|confirm|ready|clean|shuru|suru|start|shesh|sesh|finish|bondho|amar (?:jaygay|bodole)|আমার (?:জায়গায়|বদলে)|কল|ফোন|কথা|যোগাযোগ|ঠিক|চেক|মেরামত|রিপেয়ার|রিপ্লাই|ফলোআপ|অর্ডার|কনফার্ম|রেডি|পরিষ্কার|শুরু|শেষ|বন্ধ)'
const WHEN = `(?:${WHENS}|(?:aj|kal)(?:ke)?i|(?:আজ|কাল)(?:কে)?ই|joldi|druto|জলদি|দ্রুত|abar|আবার|eta|ota|এটা|ওটা)`
const TO_DO_IN_BANGLA = writtenSo(
  '^(?<reader>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|কে) (?:bolo|বলো) ',
  `(?<toDo>(?:${WHEN} )*(?:${DONE} )?(?:${WHEN} )*[\\p{L}\\p{M}]{2,}(?:te|তে)(?: ${WHEN})*)$`,
)
