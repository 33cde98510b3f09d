import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'

/**
 * "Take bolo …", "tell her manager she is sick", "Sumir manager ke janao …": the same with the name of whoever gets it. `whose` manager
 * that is, the message tells of: after "who leads Rafi?", `led` is he, and not whoever leads him.
 */
export function withReaderNamed(call: ReadCall, text: string, him: string | undefined, led = him) {
  if (him && TOLD_HIM.test(text)) return { text: text.replace(TOLD_HIM, `${him} ke `) }
  if (him && TOLD_LEAVING_OUT_WHOM.test(text))
    return { text: `${him} ke bolo ${text.replace(TELLS_LAST, '')}` }
  if (him && TASK_FOR_HIM.test(text)) return { text: text.replace(TASK_FOR_HIM, him) }
  const reached = withManagerReached(call, text, him)
  if (reached) return { text: reached }
  if (him && TOLD_TEAM.test(text)) return { text: text.replace(TOLD_TEAM, `$1 ${him}'s `) }
  if (him && TOLD_TEAM_IN_BANGLA.test(text)) return { text: text.replace(TOLD_TEAM_IN_BANGLA, `${him} er `) }
  const found = TOLD_MANAGER.exec(text) ?? TOLD_MANAGER_IN_BANGLA.exec(text)
  const { tells, name, rest = '' } = found?.groups ?? {}
  const [one, ...others] = found ? peopleNamed(call, name ?? led ?? '').people : []
  const { nameOf } = everyone(call)
  const manager = others.length ? '' : nameOf(one?.managerId)
  if (!one || !manager) return { text }
  const told = tells ? `${tells} ${manager} ${rest}`.trimEnd() : `${manager} ke ${rest}`
  return { text: told, whose: nameOf(one.id), reader: manager }
}

/** "Is Sumi in today?", "add a task for her to train Moriom": it is hers. */
export const TASK_FOR_HIM =
  /(?<=^(?:(?:please|pls|and|also|then) )*(?:add|make|create|set up|write)(?: an?)?(?: new)? (?:task|item|to-?do) for )(?:him|her)(?= to \p{L}|:)/iu

/** "Who hasn't checked in?", "call her manager", "what is Sumi's manager's number?": the manager's number, and not her own */
function withManagerReached(call: ReadCall, text: string, him: string | undefined) {
  const { before = '', name, behind = '' } = REACHES_MANAGER.exec(text)?.groups ?? {}
  const [one, ...others] = before || behind ? peopleNamed(call, name ?? him ?? '').people : []
  const manager = others.length ? '' : everyone(call).nameOf(one?.managerId)
  return manager && `${before}${manager}${behind}`
}
const REACHES_MANAGER = writtenSo(
  "^(?<before>(?:(?:please|pls|can i|i want to|i need to|how (?:do|can) i|how to) )*(?:call|phone|ring|reach|contact|(?:what['’]?s|what is|give me|show me|i need)(?= .*(?:number|phone|mobile|e-?mail))) )",
  "(?:her|his|(?!my|our|your)(?<name>\\p{L}+(?: \\p{L}+){0,2})['’]s) (?:line )?(?:manager|boss|supervisor)(?<behind>(?:['’]s)?(?: (?:phone|mobile|number|e-?mail|address|contact))*[^\\p{L}\\p{N}]*)$",
)

/**
 * "Who reports to Nusrat?", "and to her manager?", "ar tar manager er?": the last question again, of that manager; "and her manager?"
 * asks who that is.
 */
export function withManagerAsWell(
  call: ReadCall,
  text: string,
  { asked, her }: Record<'asked' | 'her', string | undefined>,
) {
  const found = AND_MANAGERS.exec(text)
  const { to, of, name = ((to || of) && asked) || her } = found?.groups ?? {}
  const [one, ...others] = found && name ? peopleNamed(call, name).people : []
  const { nameOf } = everyone(call)
  const manager = others.length ? '' : nameOf(one?.managerId)
  if (!one || !manager) return text
  return to || of ? `and ${manager}` : `who is ${nameOf(one.id)}'s manager?`
}

const AND_MANAGERS = writtenSo(
  `^(?:and|what about|how about|ar|আর) (?:${[
    "(?<to>(?:to|for|of|under|with|from) )?(?:her|his|their|(?<name>\\p{L}+(?: \\p{L}+)?)['’]s) (?:line )?",
    '(?:tar|or|unar|onar|তার|তাঁর|ওর|উনার|ওনার) ',
  ].join(
    '|',
  )})(?:manager|boss|supervisor|ম্যানেজার|বস|সুপারভাইজার)(?<of>['’]s| ?e?r|ের|এর)?(?: (?:ke|koto|কে|কত))?[^\\p{L}\\p{M}]*$`,
)

export const TELLS_IN_BANGLA = `(?=(?:ektu |একটু )?(?:${[
  'bol|jana|janie|janiy|likh|lekh|jig|বল|জানা|লিখ|লেখ|জিজ্ঞ|জিগ',
  // “remind”, “thank” and “congratulate”
  '(?:(?:ekta|একটা) )?(?:m[ae]ss?[ae]ge?|msg|sms|মেসেজ|ম্যাসেজ) |mone kor|dhonn?[oy]+bad|[ao](?:bh|v)inondon|thanks?|congrat|মনে কর|ধন্যবাদ|অভিনন্দন',
].join('|')}))`
/** The first is an English word as well. */
const TOLD_HIM = writtenSo(`^(?:take|oke|unake|onake|ore|tare|তাকে|ওকে|উনাকে|ওনাকে|তারে|ওরে) ${TELLS_IN_BANGLA}`)
const TELLS_LAST = writtenSo(' (?:bol(?:o|en|un)|বল(?:ো|েন|ুন))[\\s.!।]*$')
/** "Is Rubel in?", "kal theke time moto ashte bolo" */
const TOLD_LEAVING_OUT_WHOM = writtenSo(
  `^(?!.*(?<!the|kal|aj|থে|কাল|আজ)(?:ke|কে) )[^,;:?]{3,120}(?:te|তে)${TELLS_LAST.source}`,
)
/** "Tell her team to come at 7", "or team ke bolo" */
const TOLD_TEAM =
  /^((?:please |pls )?(?:tell|ask|message|text|inform|remind|let)) (?:her|his) (?=(?:team|line|people|crew)(?!\p{L}))/iu
const TOLD_TEAM_IN_BANGLA = writtenSo(
  '^(?:tar|or|unar|onar|তার|তাঁর|ওর|উনার|ওনার) (?=(?:team|line|টিম|লাইন) ?(?:ke|কে) )',
)
const TOLD_MANAGER =
  /^(?:and |also )?(?<tells>(?:please |pls )?(?:tell|ask|message|text|inform|remind|let)) (?:her|his|(?<name>\p{L}+(?: \p{L}+){0,2})['’]s) (?:line )?(?:manager|boss|supervisor)(?: (?<rest>\S.*)|[^\p{L}\p{N}]*)$/isu
const TOLD_MANAGER_IN_BANGLA = new RegExp(
  `^(?:tar|or|unar|onar|তার|তাঁর|ওর|উনার|ওনার|(?!amar|amader|আমার|আমাদের)(?<name>[\\p{L}\\p{M}]+?)(?: ?e?r| ?ের|র)) (?:manager|boss|supervisor|ম্যানেজার|বস|সুপারভাইজার) ?(?:ke|কে) (?<rest>${TELLS_IN_BANGLA}.*)$`.normalize(
    'NFKC',
  ),
  'isu',
)
