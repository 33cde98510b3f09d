import type { ReadCall } from '../../../kernel/call'
import { WITHOUT } from '../../../kernel/left-out'
import type { Skill, Slot } from '../../../kernel/skill'
import { isJustBefore } from '../after-answer/how-it-stands'
import { changes } from '../changes'
import { isSupported, likelySkillsFor } from '../learned'
import { isToldSomebody } from '../messages/not-for'
import { groupNamed } from '../names/groups-named'
import { isAboutMe, isForAnother, seesOthers } from '../names/whose'
import type { Thinking } from '../thinking'
import { HARDLY, SURELY } from './how-likely'
import type { Request } from './read-request'
import { asks, denies, meansOther, saysLittle, type Word } from './read-words'
import { saidFor } from './said-for'
import { slotsOf, withNamesRead } from './slots-of'
import { isAmong, isFreeText, isTime, spanOf } from './spans'
import { hasCondition, isWishFrom, tellsToChange } from './wishes'
import { writtenSo } from './written-so'

/** A skill that knows its own form of request. */
export function heard(thinking: Thinking) {
  const { call, turn, request } = thinking
  for (const skill of turn.skills) {
    const said = skill.hears?.(request.text)
    const values = said && withNamesRead(request, skill, said)
    if (!values || isOfGroup(call, skill, values)) continue
    const isWish = changes(call, skill)
    const beside = { ...thinking, request: besideForms(request, skill, said) }
    const isMisheard = isWish
      ? hasCondition(beside.request) ||
        isForAnother({ ...thinking, request: withoutNamed(request, skill, values) }, skill) ||
        mayBeForOther(thinking, skill) ||
        isTurned(before(beside, said), skill, said)
      : isUnlikely(leavesOut(skill, said) ? beside : thinking, skill) ||
        isForReader(request) ||
        REMINDS_ME.test(request.text)
    if (isMisheard) continue
    // "What did production cost in November?": such a form tells of what, and the days stand beside it, as whose it is may
    const isBeside = (kind: Slot['kind']) =>
      isTime(kind) || BESIDE.has(kind) || (kind === 'person' && !ASKS_WHO.test(request.text))
    return {
      skill,
      values: isWish
        ? values
        : { ...groupBeside(request, skill, said), ...saidFor(thinking, skill, isBeside), ...values },
    }
  }
  return undefined
}

/** "Who hasn't confirmed the leave policy in merchandising?": what follows a name is taken for a part of it elsewhere. */
function groupBeside({ groups }: Request, skill: Skill, said: Record<string, string | undefined>) {
  const slot = slotsOf(skill).find(([, { kind }]) => kind === 'group')?.[0]
  const [group] = groups.filter(({ text }) => !Object.values(said).some(value => value?.includes(text)))
  return slot && group ? { [slot]: group.text } : {}
}

/** "December e beton bade koto khoroch" asks for no salaries. */
const leavesOut = (skill: Skill, said: Record<string, string | undefined>) =>
  slotsOf(skill).some(([name, { form }]) => form === WITHOUT && said[name])

/** "Remind me to write Monir's confirmation letter" asks for no letter of his. */
const REMINDS_ME = /^(?:(?:please|pls|and|ok)[\s,]+)*remind me (?:.{1,40}? )?to /i

const BESIDE = new Set<Slot['kind']>(['group', 'number'])
/** "Who can see what Rafi earns?", "Fahim na Tasnim ke beshi call korse?" asks for others than him. */
const ASKS_WHO = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:who|whom|whose|ke ke|kara|(?:ke|কে) (?:besh?i|বেশি)|কে কে|কারা)(?![\\p{L}\\p{M}])',
)

/** "Tell Jahanara if she doesn't come I cut her pay": she is to read that, and nobody asks what it costs. */
const isForReader = ({ text, people }: Request) => people.length > 0 && isToldSomebody(text)

/** "Does Sumi have leave on Sunday?", "robibar chuti diye dao": whoever leads others and doesn't say “me” may mean her. */
const mayBeForOther = ({ call, turn, last, earlier, request, index }: Thinking, skill: Skill) =>
  earlier !== undefined &&
  index.isForAsker(skill) &&
  seesOthers(call) &&
  isJustBefore(turn, last) &&
  GIVE_AT_END.test(request.text) &&
  !isAboutMe(request)

/** "Approve all leave except Rubel's": what a skill takes in a form of its own is no condition. */
function besideForms(request: Request, skill: Skill, said: Record<string, string | undefined>): Request {
  const { text, words } = request
  const forms = slotsOf(skill).flatMap(([name, slot]) => {
    const value = said[name]
    // "reject Shakil Ahmed, he didn't pass the test": what is written down at the end is no condition either
    const at = value ? text.lastIndexOf(value) : -1
    const isLast = value && !/[\p{L}\p{N}]/u.test(text.slice(at + value.length))
    const isTold = isLast && isFreeText(slot) && TOLD_LAST.test(text.slice(0, at))
    return value && text.includes(value) && (slot.form || isTold)
      ? [spanOf(value, isTold ? at : text.indexOf(value))]
      : []
  })
  const why = WHY_BESIDE.exec(text)
  if (why) forms.push(spanOf(why[0], why.index))
  return forms.length ? { ...request, words: words.filter(word => !isAmong(forms, word)) } : request
}

const TOLD_LAST = /[,;:]\s+(?:(?:because|as|since) )?$/i

const WHY_BESIDE = writtenSo(
  "[,;.] (?:(?:karon|because|কারণ) [^]+|i (?:do not|don['’]?t|no longer) need (?:it|them)[^,;]{0,20}|(?:[eo]ta |এটা |ওটা )?(?:ar |আর )?(?:lagbe na|লাগবে না)[^,;]{0,10})$",
)

/** "I called Nasrin from Little Star School": a lead may be called as a colleague is. */
const withoutNamed = (request: Request, skill: Skill, values: Record<string, string | undefined>) => ({
  ...request,
  // as it was typed: of the lead Tania Sultana, “Sultana” may be Shirin Sultana
  people: request.people.filter(({ at, end }) => {
    const typed = request.text.slice(at, end)
    return !slotsOf(skill).some(([name, { names }]) => names && values[name]?.includes(typed))
  }),
})

/** "Taka dewa baki" and "taka baki" are opposites in nearly the same words: of two skills that hear such forms, one did. */
export const areToldApart = (one: Skill, other: Skill) =>
  one.module === other.module && one.hears !== undefined && other.hears !== undefined

/** "How much leave did Production take?" is heard as if that were somebody. */
const isOfGroup = (call: ReadCall, skill: Skill, values: Record<string, string | undefined>) =>
  slotsOf(skill).some(([name, { kind }]) => kind === 'person' && groupNamed(call, values[name] ?? ''))

/** "Post a notice that the lift won't work": what it is to say turns nothing around, nor does what is to be done. */
function before(thinking: Thinking, { title, text = title }: Record<string, string | undefined>): Thinking {
  const { request } = thinking
  // "remind me to send it tomorrow to the bank": a day may have been taken out of its middle
  const at = text ? request.text.indexOf(text.split(' ', 2).join(' ')) : -1
  if (!text || at < 0) return thinking
  // "… check korar task add koro": what it is to say stands first
  const isWish = (word: Word) => (at ? word.end <= at : word.at >= text.length)
  const words = request.words.filter(isWish)
  return at || words.length ? { ...thinking, request: { ...request, words } } : thinking
}

/** "Where is my training certificate?" reads like a paper of one's own, and nearly all who ask that mean another skill. */
function isUnlikely({ index, request }: Thinking, skill: Skill) {
  const likely = likelySkillsFor(index, request)
  const [best] = likely
  const own = likely.find(one => one.skill === skill)
  // "kal asbo na, casual chuti den" asks for leave either way
  const isSameThing = skill.cancelledBy !== undefined && best?.skill?.cancelledBy === skill.cancelledBy
  // "I'm going home from the 7th to the 8th" is no word on one's hours today, which has forms of its own
  const isOtherGuide = skill.guides && best?.skill?.guides && best.skill.hears
  return (
    !isSameThing &&
    !isOtherGuide &&
    skill.name !== 'open_page' &&
    best?.skill !== undefined &&
    !areToldApart(skill, best.skill) &&
    best.chance > SURELY &&
    isSupported(index, request, best.skill) &&
    (own?.chance ?? 0) < HARDLY
  )
}

/** Such a form may stand in a sentence that wants no change: "Karim asked for a letter", "never ask for a letter". */
function isTurned({ request, index }: Thinking, skill: Skill, values: Record<string, string | undefined>) {
  const { words, days, people, isQuestion } = request
  // "Tareq Aziz ke reject koro" asks for nobody
  const named = Object.values(values).flatMap(value => value?.toLowerCase().split(' ').at(-1) ?? [])
  const isWhom = ({ typed }: Word, place: number) => {
    const before = words[place - 1]
    return (
      /^(?:ke|কে)$/.test(typed) &&
      before !== undefined &&
      // "MER-9 ke 2 din pichao" asks for nobody either
      (isAmong(people, before) ||
        /\d$/.test(before.typed) ||
        [...named, ...ALL_OF_THEM].includes(before.typed))
    )
  }
  // "Never call them again" is a wish of its own
  const isNever = index.phrasesOf.get(skill)?.some(phrase => phrase.words.some(denies))
  const turns = (word: Word, place: number) =>
    (asks(word) && !isWhom(word, place)) || (denies(word) && !isNever)
  if (isQuestion || hasCondition(request) || words.some(turns)) return true
  const first = words.find(word => !saysLittle(word) && !isAmong(days, word))
  if (!first) return false
  const isOwn = index.phrasesOf
    .get(skill)
    ?.some(phrase => phrase.words.some(({ typed }) => typed === first.typed))
  // "Give Karim's tasks to Rafi", "give Karim leave on Sunday" and "let Rafi take them" tell nothing of him
  const isGiven =
    words[0]?.typed === 'let' ||
    GIVE_AT_END.test(request.text) ||
    MOVE_AT_END.test(request.text) ||
    MEETING_KEPT.test(request.text) ||
    IN_THEIR_NAME.test(request.text) ||
    (tellsToChange(request) && (first !== words[0] || /^'s\b/.test(request.text.slice(first.end))))
  const tellsOfHim = isAmong(people, first) && !isGiven
  // "I can come after all" is said to have one's own leave withdrawn
  const isOwnWish = index.isForAsker(skill) && /^i can /i.test(request.text)
  // "Tell the supervisors that …", "let my team know …"
  const isOrder = ORDERS.some(form => form.test(request.text)) || isOwnWish || isWishFrom(request, first)
  return meansOther(first) || tellsOfHim || (first.isPast && !isOwn) || !isOrder
}

const ALL_OF_THEM = 'sobai shobai সবাই team line section টিম লাইন সেকশন'.split(' ')

/** "Sob operator ke bolo mask porte" as well */
const TO_TELL = /^(?:tell|let .{2,80}? know)(?!\p{L})|^(?:sh?ob|সব) .{2,40}?(?:ke|কে) (?:bol|jana|বল|জানা)/iu
/** "Machine theke tel porche, amar jonno ekta task banao" */
const TASK_WANTED = writtenSo(
  ' (?:ekta|একটা) (?:notun |নতুন )?(?:task|kaj|টাস্ক|কাজ) (?:bana(?:o|n)|(?:baniye |add kore |বানিয়ে )?d(?:ao|en|in)|বানা(?:ও|ন)|(?:বানিয়ে )?দ(?:াও|েন|িন))(?=[\\s,.!।]|$)',
)
/** "Compressor er service er kaj ta amar task e add koro" */
const ADDED_TO_MINE = writtenSo(
  ' (?:amar|আমার) (?:task|to-?do|kaj|টাস্ক|কাজ)\\S*(?: \\S+){0,2} (?:add|jog|অ্যাড|এড|যোগ) (?:kor(?:o|en|un)|কর(?:ো|েন|ুন))(?=[\\s,.!।]|$)',
)
/** "My phone number changed to 01711…" wants the new one on file */
const NUMBER_CHANGED = /^my (?:(?:phone|mobile) )?number (?:has |is |was )?changed to \+?\d/i
const ORDERS = [TO_TELL, TASK_WANTED, ADDED_TO_MINE, NUMBER_CHANGED]

/** "Fahim er lead gulo Tasnim ke dao", "Nusrat er jonno ekta kaj dao: …" */
const GIVE_AT_END = /\s(?:(?:dao|daw|den|din|দাও|দেন|দিন)(?:\s?:|[\s.!।]*$)|banao:)/iu

/** "Rakib er packing list 3 din egiye anen" */
const MOVE_AT_END =
  /\s(?:an(?:o|en|un)|n(?:ao|en|in)|(?:pich|bar|sor|shor|ag)a(?:o|n)|আন(?:ো|েন|ুন)|ন(?:াও|েন|িন)|(?:পিছ|বাড়|সর|আগ)া(?:ও|ন))[\s.!।]*$/iu

/** "Mahmud er sathe ekta meeting rakho, sales target niye" */
const MEETING_KEPT =
  /(?:sh?athe|sh?onge|সাথে|সঙ্গে) .*(?:meeting|মিটিং) (?:(?:fix|set|thik|ঠিক|ফিক্স) )?(?:rakh|d|kor|রাখ|দ|কর)[\p{L}\p{M}]+(?: d\p{L}+| দ[\p{L}\p{M}]+)?,/iu

/** "Nadia r naam e ekta task banao" */
const IN_THEIR_NAME = /(?:r|র) (?:na+m ?e|নামে) .*(?:task|kaj|টাস্ক|কাজ)/iu
