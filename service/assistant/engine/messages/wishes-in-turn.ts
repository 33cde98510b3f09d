import { changes } from '../changes'
import type { Use } from '../engine'
import { comparable } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Found, Thinking, UsesFor } from '../thinking'
import { wishesApart } from './end-of-message'
import { beginsWithOrder } from './message-first'
import { writesToOthers } from './says-nothing'

/** `isEach` where each of several wishes was understood by itself; `leaves` says what of them isn't prepared */
type InTurn = Found & { thinking: Thinking; isEach?: boolean; leaves?: string }

/** Two wishes of which one names a record, such as a lead: each is looked up by itself. */
export const wishesInTurn = async (thinking: Thinking, usesFor: UsesFor): Promise<InTurn | undefined> =>
  (await withWishBehind(thinking, usesFor)) ?? orderThenTelling(thinking, usesFor)

/** "Log a call with Shahidul Alam: no answer, and remind me on Sunday to call him" */
async function withWishBehind(thinking: Thinking, usesFor: UsesFor): Promise<InTurn | undefined> {
  const wishes = wishesApart(thinking)
  const each = await Promise.all(wishes.map(async wish => (await usesFor(wish)).uses))
  const isAll =
    each.length > 0 && each.every(uses => uses.length && uses.every(use => isChange(thinking, use)))
  const [first = [], ...next] = each
  const isTold = first.some(use => isMessage(thinking, use))
  const uses = isTold ? each.flat() : [...first, ...next.flat().map(use => onlyAfter(thinking, use))]
  if (isAll) return { thinking, uses, isFound: false, isEach: true }
  // what is wanted of one person is never for everybody to read, whether it is understood or not
  const [notice, behind] = wishes
  const isNotice = first.length > 0 && first.every(use => isMessage(thinking, use) && !use.values.who)
  if (!isNotice || !notice || !behind) return undefined
  const leaves = `I left out “${behind.asked.text}”: ask me for that by itself.`
  return { thinking: notice, uses: first, isFound: false, isEach: true, leaves }
}

/**
 * "Give Golam Mostafa to Fahim and tell him to call today", "pause the merchandiser job and tell Nadia": first what is to be done, and
 * then what somebody reads; the order is never what they read. Where it can't be done here, nobody is told that it was.
 */
async function orderThenTelling(thinking: Thinking, usesFor: UsesFor): Promise<InTurn | undefined> {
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
  const taker = people.findLast(({ at }) => / to $/i.test(text.slice(0, at))) ?? people.at(-1)
  const told = await usesFor(asIf(telling, taker?.text))
  const [named] = slotsOf(turn.skills.find(({ name }) => name === use.skill)).flatMap(
    ([slot, { names }]) => (names && use.values[slot]) || [],
  )
  const read = told.uses.map(one => onlyAfter(thinking, named ? withNamed(one, String(named)) : one))
  return { thinking, uses: [...done.uses, ...read], isFound: false, isEach: true }
}

const isChange = ({ call, turn }: Thinking, use: Use) =>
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
const WHEN = '(?: (?:today|tomorrow|tonight|now|soon|first|asap|(?:at|on|by|before|next|this) .+))*'
const LACKS_IT = new RegExp(`^((?:to )?(?:call|phone|visit|meet|contact|finish|check|do))(${WHEN})$`, 'i')
const LACKS_IT_IN_BANGLA = writtenSo(
  '^(?:(?:aj|kal|আজ|কাল)(?:ke|কে)? )?(?:call|phone|কল|ফোন) (?:kor|d|কর|দ)\\S*$',
)

function partsOf(text: string): Partial<Record<string, string>> {
  const parts = ENGLISH.exec(text)?.groups
  const { order = '', telling = '' } = parts ?? {}
  const isApart = !IS_TEXT.test(order) || (MAKES.test(order) && IS_READY.test(telling))
  if (parts) return beginsWithOrder(order) && isApart ? parts : {}
  return IN_BANGLA.exec(text)?.groups ?? {}
}

const ENGLISH =
  /^(?<order>[^:;?]{4,120}?),? (?:and|then|and then) (?<telling>(?:please )?(?:tell|inform|message|text|notify|ask|let) (?!me |us )\S.*)$/isu
/** What is written down or asked for may well go on with “and tell …”; why something is declined is read there. */
const IS_TEXT =
  /^(?:please |pls )?(?:tell|ask|write|post|send|draft|message|text|inform|remind|let|add|make|create|log|note|say|decline|reject|refuse|put|apply|request|thank|congratulate)\s|\b(?:task|to-?do|note)\b/i
const MAKES = /^(?:please |pls )?(?:make|create|issue|write|draft|prepare)\s/i
/** "… and tell her it's ready": that hangs on what was to be made. */
const IS_READY =
  /\s(?:that )?(?:it['’]?s|it is|it has been) (?:now )?(?:ready|done|ok(?:ay)?|fine|made|finished|issued|there)[\s.!]*$/i
const IN_BANGLA = writtenSo(
  '^(?<order>[^:;?]{4,120}? (?:kor(?:o|en|un)|d(?:ao|en|in)|কর(?:ো|েন|ুন)|দ(?:াও|েন|িন)))(?:,|।)? (?:ar|ebong|r|আর|এবং) ',
  '(?<telling>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?(?:ke|কে)? (?:bol|jana|বল|জানা).*)$',
)
