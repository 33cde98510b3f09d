import { BEHIND_HER } from '../../../../model/chat/her-or-you'
import { mayBe, otherNamed } from '../../../../model/chat/others-named'
import { strangerNamed } from '../../../../model/chat/stranger-named'
import type { Gender } from '../../../../model/people/face'
import { peopleNamed } from '../names/people-named'
import { codesIn } from '../reading/record-codes'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isForAssistant } from './for-assistant'
import { ONLY_HERE } from './orders-for-assistant'

/**
 * "… and give him a day off", "… and add a task for Hasina", "… and pin it": an order that can't be meant for whoever reads what stands
 * before it (`told`), as it speaks of them as somebody else, or as only the assistant could do it.
 */
export function isNotForReader(order: string, told: Thinking) {
  const { text, people } = told.request
  const hasToDo = TO_DO.test(text)
  if (!hasToDo && ONLY_HERE.test(order)) return true
  const [ifSo] = IF_SO.exec(order) ?? []
  if (ifSo)
    return !hasToDo && (codesIn(order).length > 0 || isForAssistant(told.asIf(order.slice(ifSo.length))))
  // "Decline Imran's leave because of the fair and give Nadia his customers"
  const [, taker] = (REFUSES.test(text) && GIVES.exec(order)) || []
  if (taker && peopleNamed(told.call, taker).people.length) return true
  const { him, them, inBangla } = OF_READER.exec(order)?.groups ?? {}
  if (!(him || them || inBangla)) return ADDS_FOR_OTHER.test(order)
  const [reader, ...others] = people
  if (!reader || SOMEBODY_IN_BANGLA.test(text)) return false
  if (them) return others.length > 0 && !THINGS.test(text.slice(people.at(-1)?.end))
  const said: Gender = !him ? '' : /^her$/i.test(him) ? 'f' : 'm'
  const [one] = peopleNamed(told.call, reader.text).people
  const known: Gender = one?.gender === 'Female' ? 'f' : one?.gender === 'Male' ? 'm' : ''
  const behind = text.slice(reader.end)
  // "Tell Sumi the buyer comes and give him tea"
  const isOther = others.length > 0 || otherNamed(behind, [], said) || strangerNamed(behind)
  return !isOther && (!said || mayBe(known, said))
}

const TO_DO = /(?<!forgot )(?<!\p{L})to (?!(?:the|an?|my|our|me|us|him|her|them|\p{L}+day)(?!\p{L}))\p{L}/iu

const HIM = `(?:(?<him>him|her(?=${BEHIND_HER}|\\s\\d|\\s\\p{Lu}))|(?<them>them|each|both|all of them))(?!\\p{L})`
const ORDER =
  'add|allow|assign|book|bring|buy|call|congratulate|create|email|excuse|find|forgive|get|give|grant|hand|help|invite|let|make|mark|message|offer|pay|phone|promise|put|ring|see|send|set|show|suggest|text|thank|warn|wish|write'
const OF_READER = writtenSo(
  `^(?:(?:please|pls|just|maybe) )*(?:(?:${ORDER}) (?:to )?|(?:add|book|buy|create|find|get|make|order|plan|set|write) (?:\\S+ ){1,5}?(?:for|to) )${HIM}`,
  '|^(?<inBangla>(?:take|oke|ore|unake|তাকে|ওকে|ওরে|উনাকে)|(?:tar|or|unar|তার|ওর|উনার) (?:jonn?o|জন্য)) (?=(?:.* )?(?:d(?:ao|en|in)|kor(?:o|en|un)|bana(?:o|n)|likh(?:o|en|un)|দাও|দেন|দিন|দিও|করো|করেন|করুন|বানাও|বানান|লেখো|লেখেন|লিখুন)(?![\\p{L}\\p{M}]))',
)
/** "… and add a task for Hasina to clean machine 4" */
const ADDS_FOR_OTHER = /^(?:add|create|make|set) (?:an? )?(?:new )?(?:task|to-?do|reminder) for \p{L}/iu
/** "… the boxes are here, call them" */
const THINGS = /(?<!\p{L})(?!(?:\p{L}*[sui]s|was|has|thanks|always)(?!\p{L}))\p{L}{2,}s(?!\p{L})/iu
/** "… and if yes, close PRO-14" */
const IF_SO = /^if (?:yes|so|not|no)(?!\p{L}),? (?=\p{L})/iu
const REFUSES = /^(?:(?:please|pls) )*(?:decline|reject|refuse|turn down) /i
const GIVES = /^(?:give|assign|hand|offer|send) (\p{L}+)/iu
const SOMEBODY_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:বায়ার|মিস্ত্রি|মেকানিক|ড্রাইভার|কাস্টমার|গার্ড|মেহমান|অতিথি|লোক|ভাই|বোন|মা|বাবা|mistri|mehman|lok)(?![\\p{L}]{4})',
)
