import { withoutTelling } from '../../../../model/chat/told-why'
import { isOnlyAlong } from '../cards/second-thoughts'
import { changes } from '../changes'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { comparable } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "Decline Imran's leave, tell him the buyer comes", "imran er chuti reject koro, buyer ashbe": what he is told is why, which stands
 * beside the refusal.
 */
export function refusedSaying(
  { call, turn, asked, asIf }: Thinking,
  understand: (thinking: Thinking) => Use[],
): Use[] {
  const {
    refusal = '',
    tells,
    them = '',
    whom = them,
    said,
  } = SAYING.exec(comparable(asked.text).trim())?.groups ?? {}
  const before = refusal.replace(NOT_APPROVED, 'decline ').replace(NOT_HIS, "decline $1's leave")
  if (!said || !REFUSES.test(before)) return []
  const [use, ...others] = understand(asIf(before))
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  const why = slotsOf(skill).find(([, { question = '' }]) => toldThem(question))?.[0]
  if (!use || others.length || !why) return []
  // whoever is refused reads why, so that they are asked for something else
  if (NOT_TOLD.test(said)) return [{ ...use, values: { ...use.values, [why]: undefined } }]
  if (use.values[why]) return []
  if (isOnlyAlong(said)) return [use]
  const [reader, refused] = [whom, String(use.values.who ?? '')].map(
    name => peopleNamed(call, name).people[0],
  )
  const isForOther = whom && !HIM.test(whom) && reader !== refused
  // "…, approve Lipi's" is another wish, and "line 3 e lok kom" none, though it could be looked up
  const isOther = () => {
    const other = asIf(said)
    const isWish = (use: Use) => turn.skills.some(one => one.name === use.skill && changes(call, one))
    const uses = understand(other)
    return uses.some(isWish) || (other.request.isQuestion && uses.length > 0)
  }
  if (isForOther || !(tells || !isOther())) return []
  return [{ ...use, values: { ...use.values, [why]: saidToThem(withoutTelling(`say ${said}`)) } }]
}

/** "… 15 er por nite bolo": they read “nio”. */
const saidToThem = (said: string) =>
  said
    .replace(TO_TAKE, (_, verb: string) => `${verb}io`)
    .replace(TO_TAKE_IN_BANGLA, (_, verb: string) => `${verb}িও`.normalize('NFKC'))
const TO_TAKE = /(?<!\p{L})(n|d)i?te bol(?:o|en|un|e d\p{L}+)(?=[\s.!]*$)/iu
const TO_TAKE_IN_BANGLA = writtenSo('(ন|দ)িতে বল(?:ো|েন|ুন|ে দ[\\p{L}\\p{M}]+)(?=[\\s.!।]*$)')

/** What is still to be said to whoever is refused something */
export const lacksWhy = ({ turn }: Thinking, { skill: name, values }: Use) =>
  slotsOf(turn.skills.find(skill => skill.name === name)).some(
    ([slot, { question = '' }]) => toldThem(question) && !values[slot],
  )

/** Asked why, whoever is refused something reads the answer. */
export const toldThem = (question: string) => /\bwhy\b.*\bthey read it\b/i.test(question)

const REFUSES = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:reject|decline|refuse|deny|cancel|say no|turn down|batil|namonjur|na (?:bol|kor)|রিজেক্ট|ক্যান[্]?সেল|বাতিল|নামঞ্জুর|না (?:বল|কর))',
)
/** "Don't approve Priya's leave, tell her …", "Priya can't have that leave, …" */
const NOT_APPROVED = /^(?:please )?(?:don['’]?t|do not) (?:approve|accept|grant) /i
const NOT_HIS =
  /^(\p{L}+) (?:can['’]?t|cannot|can not|won['’]?t) (?:have|get|take) (?:that|this|the|her|his) (?:leave|days? off)$/iu
const HIM = /^(?:him|her|them|ta|o|una|তা|ও|উনা)$/iu
/** "…, don't tell him that", "… and tell him", "… and tell him why", "…, but not Sumi's" */
const NOT_TOLD = writtenSo(
  '^(?:(?:tell|inform|let) (?:him|her|them)(?: know)?|(?:take|oke|unake|তাকে|ওকে|উনাকে) (?:bol|jan|বল|জান)\\S*(?: (?:d|দ)\\S+)?)[^\\p{L}\\p{N}]*$',
  "|^(?:why|keno|কেন)[^\\p{L}\\p{N}]*$|^not \\S+['’]s[^\\p{L}\\p{N}]*$|",
  "(?<!\\p{L})(?:don'?t|do not) tell (?:him|her|them)(?!\\p{L})|^(?:(?:kintu|eta|ota|kotha ?ta) )*(?:\\S+ ?(?:ke|কে) )?(?:(?:eta|ota|এটা|ওটা) )?(?:bolo|bolen|বলো|বলেন) (?:na|না)(?!\\p{L})",
)
const SAYING = writtenSo(
  '^(?<refusal>[^,;।]{4,80}?)(?:(?!\\s*[–-]\\s*[\\d০-৯])(?:\\s*[,.;।–]+|\\s+-+|-+(?=\\s))\\s*(?:(?:and|but|ar|kintu|আর|কিন্তু) )?',
  // "on 8 and 9 February", "on Sunday and Monday"
  '|\\s+(?:and|ar|but(?= (?:s?he|they) )|kintu|আর|কিন্তু) (?!(?:(?:on|the) )*(?:[\\d০-৯]|\\p{L}{3,6}day(?!\\p{L})|\\p{L}+bar(?!\\p{L})|[\\p{L}\\p{M}]+বার)))(?:just )?',
  '(?<tells>(?:say|(?:tell|inform) (?<whom>[\\p{L}\\p{M}]+)|(?:(?<them>[\\p{L}\\p{M}]+?) ?(?:ke|কে) )?(?:bolo|bolen|bole d\\p{L}+|বলো|বলেন|বলে দ[\\p{L}\\p{M}]+))(?: (?:that|je|যে))? )?',
  '(?<said>\\S.*)$',
)
