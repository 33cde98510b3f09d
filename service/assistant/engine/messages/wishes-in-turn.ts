import { isJustBefore } from '../after-answer/how-it-stands'
import { otherThan } from '../cards/corrections'
import { rightIn } from '../cards/what-is-right'
import { changes } from '../changes'
import type { Use } from '../engine'
import { lacksWhy } from '../leave/refused-saying'
import { comparable } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Found, Thinking, UsesFor } from '../thinking'
import { correctedForMore } from './corrected-for-more'
import {
  beginsWish,
  isOnlyForUs,
  orderInDoubt,
  partsBeforeWish,
  typedBehind,
  wishesApart,
  withNamedOfNote,
} from './end-of-message'
import { isForAssistant } from './for-assistant'
import { beginsWithOrder } from './message-first'
import { isNotForReader } from './not-for-reader'
import { ASKS_NOTHING } from './orders-for-assistant'
import { writesToOthers } from './says-nothing'

/** `isEach` where each of several wishes was understood by itself; `leaves` says what of them isn't prepared */
type InTurn = Found & { thinking: Thinking; isEach?: boolean; leaves?: string }

/** An order that isn't understood: whoever read only the message behind it would take it for done. */
interface Unclear {
  unclear: string
}

/** Two wishes of which one names a record, such as a lead: each is looked up by itself. */
export const wishesInTurn = async (
  thinking: Thinking,
  usesFor: UsesFor,
): Promise<InTurn | Unclear | undefined> =>
  (await correctedThenWish(thinking, usesFor)) ??
  (await withWishBehind(thinking, usesFor)) ??
  (await orderBehindWhy(thinking, usesFor)) ??
  (await orderThenTelling(thinking, usesFor)) ??
  withOrderInDoubt(thinking, usesFor)

/**
 * "Add a task for Babul …", "make it Monday and tell Rubel": the task is still Babul's, and what comes behind is a wish of its own.
 */
async function correctedThenWish(thinking: Thinking, usesFor: UsesFor): Promise<InTurn | undefined> {
  const { turn, last, asked, asIf } = thinking
  if (!last || !isChange(thinking, last) || !isJustBefore(turn, last)) return undefined
  // "tell Babul to come at 7", "make it 8 and tell Rubel": he reads the same
  if (correctedForMore(thinking).length) return undefined
  // "make it Monday and add Babul": a task has one who does it
  const { before: day = '', added = '' } = WITH_ONE_MORE.exec(asked.text.trim())?.groups ?? {}
  const moved = day && !isMessage(thinking, last) && asIf(day).request.days.length ? otherThan(asIf(day)) : []
  if (moved.length)
    return {
      thinking,
      uses: moved,
      isFound: false,
      isEach: true,
      leaves: `I left out “${added}”: ask me for that by itself.`,
    }
  for (const [before, after] of partsBeforeWish(asked.text)) {
    // "wait, tell Hasina to come at 8 and …" corrects nothing
    const corrected = beginsWish(rightIn(before)) ? [] : otherThan(asIf(before))
    if (!corrected.length) continue
    const { uses } = await usesFor(asIf(after, String(last.values.who ?? '') || undefined))
    const wanted = uses.filter(use => isChange(thinking, use))
    const leaves = wanted.length ? {} : { leaves: `I left out “${after}”: ask me for that by itself.` }
    return { thinking, uses: [...corrected, ...wanted], isFound: false, isEach: true, ...leaves }
  }
  return undefined
}

const WITH_ONE_MORE = /^(?<before>[^,;?]{3,40}?),? and (?<added>(?:add|include) \p{L}+(?: \p{L}+)?)[\s.!]*$/iu

async function withOrderInDoubt(thinking: Thinking, usesFor: UsesFor): Promise<InTurn | undefined> {
  const order = orderInDoubt(thinking.asked.text)
  const found = order ? await usesFor(thinking) : undefined
  const isWritten = found?.uses.length && found.uses.every(use => isMessage(thinking, use))
  const leaves = `I took “${order}” for a part of the message. If I should do that, ask me for it by itself.`
  return isWritten ? { ...found, thinking, leaves } : undefined
}

/** "Log a call with Shahidul Alam: no answer, and remind me on Sunday to call him" */
async function withWishBehind(thinking: Thinking, usesFor: UsesFor): Promise<InTurn | Unclear | undefined> {
  const wishes = wishesApart(thinking)
  const each = await Promise.all(wishes.map(async wish => (await usesFor(wish)).uses))
  const isAll =
    each.length > 0 && each.every(uses => uses.length && uses.every(use => isChange(thinking, use)))
  const [first = [], ...next] = each
  const isTold = first.some(use => isMessage(thinking, use))
  const uses = isTold ? each.flat() : [...first, ...next.flat().map(use => onlyAfter(thinking, use))]
  // what is wanted here is never for others to read, whether it is understood or not
  const [notice, behind] = wishes
  if (!notice || !behind) return undefined
  const typed = typedBehind(thinking, notice)
  if (isAll && !CANNOT.test(typed)) return { thinking, uses, isFound: false, isEach: true }
  const isNotTheirs = isNotForReader(typed, notice)
  const isOurs = isNotTheirs || isOnlyForUs(behind.asked.text) || isForAssistant(behind)
  if (!first.length && isOurs && next.some(uses => uses.length)) return { unclear: notice.asked.text }
  const isNotice =
    first.length > 0 &&
    first.every(use =>
      isNotTheirs ? isChange(thinking, use) : isMessage(thinking, use) && (isOurs || !use.values.who),
    )
  if (!isNotice) return undefined
  const leaves = `I left out “${isNotTheirs ? typed : behind.asked.text}”: ask me for that by itself.`
  return { thinking: notice, uses: first, isFound: false, isEach: true, leaves }
}

/** "… and give him the 16th instead" hands over no task, and nothing is done for “each” of them at once. */
const CANNOT = new RegExp(
  `(?<!\\p{L})(?:instead[\\s.!]*$|for (?:each|both|them|all of them)(?!\\p{L}))|^${ASKS_NOTHING}`,
  'iu',
)

/** "Sumi is sick, approve her leave and tell her get well soon": why comes first, and may name whom the order is about. */
async function orderBehindWhy(thinking: Thinking, usesFor: UsesFor) {
  const {
    why = '',
    order = '',
    telling = '',
  } = BEHIND_WHY.exec(comparable(thinking.asked.text).trim())?.groups ?? {}
  if (!order || IS_TEXT.test(why) || beginsWithOrder(why)) return undefined
  const [whom, ...others] = thinking.asIf(why).request.people
  const named = whom && !others.length ? withWhomNamed(order, whom.text, why) : order
  const wish = thinking.asIf(`${named} and ${telling}`)
  const found = (await orderThenTelling(wish, usesFor)) ?? { ...(await usesFor(wish)), thinking: wish }
  if ('unclear' in found) return { unclear: order }
  const isDone = found.uses.some(use => isChange(thinking, use) && !isMessage(thinking, use))
  return isDone && !('leaves' in found && found.leaves) ? found : { unclear: order }
}

/** "Shirin asked for Sunday. Say yes": to her leave */
function withWhomNamed(order: string, name: string, why: string) {
  const leave = `${name}'s leave`
  const whole = ABOUT_LEAVE.test(why)
    ? order.replace(SAYS_YES, `approve ${leave}`).replace(SAYS_NO, `decline ${leave}`)
    : order
  return withNamedOfNote(whole, name)
}
const IT = '(?:it|that|this)'
const ABOUT_LEAVE =
  /(?<!\p{L})(?:leave|off|chh?uti|(?:asked|asks|asking) for (?:(?:on|next|this) )?(?:\p{L}+day|tomorrow|\d))(?!\p{L})/iu
const SAYS_YES = new RegExp(`^(?:say (?:yes|ok(?:ay)?)(?: to ${IT})?|(?:approve|accept|grant) ${IT})$`, 'i')
/** Leave that was approved is taken back like that as well. */
const SAYS_NO = new RegExp(
  `^(?:say no(?: to ${IT})?|take ${IT} back|take back ${IT}|(?:decline|reject|refuse|cancel|undo|revoke|withdraw) ${IT})$`,
  'i',
)

/** What only the assistant is asked for: to “start at 7” or “bring the list” is for whoever reads it. */
const BEHIND_WHY = new RegExp(
  [
    '^(?<why>[^:?]{4,200}?)\\s*[,.;]\\s*(?:(?:so|and|then|please|pls|just) )*',
    '(?<order>(?:approve|accept|grant|decline|reject|refuse|cancel|undo|revoke|withdraw|delete|move|reschedule|postpone|give|hand|assign|transfer',
    '|raise|say (?:yes|no|ok(?:ay)?)|take (?:it |that |this )?back)(?!\\p{L})[^,.;:?]{0,100}?)',
    ',? (?:and|then|and then) (?<telling>(?:please )?(?:tell|inform|message|text|notify|let) (?!me |us )\\S.*)$',
  ].join(''),
  'isu',
)

/**
 * "Give Golam Mostafa to Fahim and tell him to call today", "pause the merchandiser job and tell Nadia": first what is to be done, and
 * then what somebody reads; the order is never what they read. Where it can't be done here, nobody is told that it was.
 */
async function orderThenTelling(thinking: Thinking, usesFor: UsesFor): Promise<InTurn | Unclear | undefined> {
  const { turn, asked, asIf } = thinking
  const { order = '', telling = '' } = partsOf(comparable(asked.text).trim())
  if (!order) return undefined
  const first = asIf(order)
  const done = await usesFor(first)
  const [use] = done.uses
  if (!use || !isChange(thinking, use)) {
    const leaves = telling && `I left out “${telling}”, as I can’t do the first here.`
    return { ...done, thinking: first, leaves }
  }
  // "give it to Fahim": whoever gets it is told
  const { people, text } = first.request
  const given = people.findLast(({ at }) => / to $/i.test(text.slice(0, at)))
  const taker = given ?? people.at(-1)
  // "Give my call with Tania to Tasnim" only moves it to another day
  const isTaken = [given?.text, given && text.slice(given.at, given.end)].some(name =>
    done.uses.some(({ values }) => Object.values(values).includes(name)),
  )
  if (given && HANDS_OVER.test(order) && !isTaken) return { unclear: order }
  // "… and tell her I'm away, so Rokeya leads": with another name in it, “her” has to be said as well
  const tellings = [telling, telling.replace(TELLS_HIM, `$1${taker?.text}`)]
  const [told = []] = (
    await Promise.all(tellings.map(async one => (await usesFor(asIf(one, taker?.text))).uses))
  ).filter(uses => uses.length)
  if (!told.length) return { unclear: telling }
  // "cancel Rubel's leave and tell him we have the audit": that is why
  if (lacksWhy(thinking, use) && told.every(({ values }) => values.who === use.values.who)) return undefined
  const [named] = slotsOf(turn.skills.find(({ name }) => name === use.skill)).flatMap(
    ([slot, { names }]) => (names && use.values[slot]) || [],
  )
  const withIt = TELLS_WHY.test(telling) ? withReasonOf : withNamed
  const read = told.map(one => onlyAfter(thinking, named ? withIt(one, String(named)) : one))
  return { thinking, uses: [...done.uses, ...read], isFound: false, isEach: true }
}

/** "Move the labels to Monday and tell Priya why: the buyer changed the text": why what? */
function withReasonOf(use: Use, name: string): Use {
  const { what } = use.values
  return typeof what === 'string'
    ? { ...use, values: { ...use.values, what: `about ${name}: ${what.replace(/^why\s*[:,–-]\s*/iu, '')}` } }
    : use
}
const TELLS_WHY = /(?<!\p{L})why\s*[:,–-]\s*\S/iu

const TELLS_HIM = /^((?:please )?\p{L}+ )(?:him|her)(?!\p{L})/iu
const HANDS_OVER = /^(?:(?:please|pls) )*(?:give|hand|pass|assign|transfer)\s/i

export const isChange = ({ call, turn }: Thinking, use: Use) =>
  turn.skills.some(skill => skill.name === use.skill && changes(call, skill))

const isMessage = ({ turn }: Thinking, use: Use) =>
  turn.skills.some(skill => skill.name === use.skill && writesToOthers(skill))

/** "Approve his leave and tell him it's ok": where none waits, nobody is told that it is. */
const onlyAfter = (thinking: Thinking, use: Use): Use =>
  isMessage(thinking, use) ? { ...use, isOnlyAfter: true } : use

/** "Call today": whoever reads that has to know whom. */
function withNamed(use: Use, name: string): Use {
  const { what } = use.values
  if (typeof what !== 'string') return use
  const whole = what.replace(LACKS_IT, `$1 ${name}$2`).replace(LACKS_IT_IN_BANGLA, `${name} ke $&`)
  return { ...use, values: { ...use.values, what: whole } }
}
const WHEN =
  '(?: (?:today|tomorrow|tonight|now|soon|first|asap|(?:at|on|by|before|b4|after|till?|until|next|this) .+))*'
const LACKS_IT = new RegExp(
  `^((?:to |(?:that )?(?:s?he|you) (?:should|must|can|has to|needs? to) )?(?:call|phone|ring|visit|meet|contact|finish|check|do))(${WHEN})$`,
  'i',
)
const LACKS_IT_IN_BANGLA = writtenSo(
  '^(?:(?:aj|kal|আজ|কাল)(?:ke|কে)? )?(?:call|phone|কল|ফোন) (?:kor|d|কর|দ)\\S*$',
)

function partsOf(text: string): Partial<Record<string, string>> {
  const parts = (ENGLISH.exec(text) ?? SAYS_FIRST.exec(text))?.groups
  const { order = '', telling = '' } = parts ?? {}
  const isApart = !IS_TEXT.test(order) || (MAKES.test(order) && IS_READY.test(telling))
  if (parts) return beginsWithOrder(order) && isApart ? parts : {}
  return IN_BANGLA.exec(text)?.groups ?? {}
}

const ENGLISH =
  /^(?<order>[^:;?]{4,120}?),? (?:and|then|and then) (?<telling>(?:please )?(?:tell|inform|message|text|notify|ask|let) (?!me |us )\S.*)$/isu
/** "Say no to Rakib's promotion, ask Imran to come back in April" */
const SAYS_FIRST =
  /^(?<order>say (?:yes|no|ok(?:ay)?) to [^,:;?]{3,100}), (?<telling>(?:please )?(?:tell|inform|message|text|notify|ask|let) (?!me |us )\S.*)$/isu
/** What is written down or asked for may well go on with “and tell …”; why something is declined is read there. */
const IS_TEXT =
  /^(?:please |pls )?(?:tell|ask|write|post|send|draft|message|text|inform|remind|let|add|make|create|log|note|comment|say(?! (?:yes|no|ok(?:ay)?) to )|decline|reject|refuse|put|apply|request|thank|congratulate)\s|\b(?:task|to-?do|note)\b/i
const MAKES = /^(?:please |pls )?(?:make|create|issue|write|draft|prepare)\s/i
/** "… and tell her it's ready": that hangs on what was to be made. */
const IS_READY =
  /\s(?:that )?(?:it['’]?s|it is|it has been) (?:now )?(?:ready|done|ok(?:ay)?|fine|made|finished|issued|there)[\s.!]*$/i
const IN_BANGLA = writtenSo(
  '^(?<order>[^:;?]{4,120}? (?:kor(?:o|en|un)|d(?:ao|en|in)|কর(?:ো|েন|ুন)|দ(?:াও|েন|িন)))(?:,|।)? (?:ar|ebong|r|আর|এবং) ',
  '(?<telling>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?(?:ke|কে)? (?:bol|jana|বল|জানা).*)$',
)
