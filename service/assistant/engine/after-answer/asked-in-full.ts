import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { ONLY_MORE_OR_LESS } from '../days/before-that-named'
import { timeLike, timeOf } from '../days/time-before'
import { onlyOtherTime, timesCompared } from '../days/times-compared'
import type { Turn, Use } from '../engine'
import { groupNamed } from '../names/groups-named'
import { KEY_FIRST } from '../names/item-named'
import { stemsIn } from '../reading/choices'
import { slotsOf, toUse } from '../reading/slots-of'
import { isAmong, spanOf } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'
import { peopleTold } from './people-listed'
import { LINK, lastTold, pointsTold } from './points-told'

/** What was just told, put into a question that only points at it: “it” is the one item there, and “before” the month before that. */
export function askedInFull(thinking: Thinking): Thinking | undefined {
  const { call, turn, last, request, asIf } = thinking
  const before = justLookedUp(thinking)
  if (!before) return undefined
  const { text } = request
  const often = howOftenSo(thinking, String(before.values.who ?? ''))
  if (often) return asIf(often)
  const [only, ...others] = pointsTold(lastTold(thinking.turn.messages))
  const key = only && !others.length ? KEY_FIRST.exec(`- ${only}`)?.[1] : undefined
  const it = IT.exec(text)
  // "what is due this week?"
  const isDay = it && isAmong(request.days, spanOf(it[0], it.index))
  if (key && it && !isDay && OF_IT.test(text)) return asIf(text.replace(IT, key))
  const project = it && !isDay && OF_IT.test(text) ? projectPicked(turn) : undefined
  if (project) return asIf(text.replace(IT, project))
  // "Did Rokeya come yesterday?", "when did she leave?"
  if (before.skill.module === 'time' && LEFT_WORK.test(text) && /\d:\d\d/.test(lastTold(turn.messages)))
    return asIf(text.replace(/leave/i, 'go home'))
  // "Turnover last year?", "why do they leave?": no leave of theirs
  if (before.skill.name === 'people_moves' && WHY_THEY_GO.test(text)) return asIf('why did they leave')
  // "Did Moriom get her certificate?", "when did she ask for it?"
  const [paper] = PAPER.exec(before.skill.title) ?? []
  if (paper && WHEN_ASKED.test(text)) return asIf(text.replace(WHEN_ASKED, `$1 for a ${paper}`))
  // "When does Sadia come?", "kon department?"
  const [person, ...people] = peopleTold(call, turn)
  const { who = people.length ? undefined : person } = before.values
  if (who && who !== 'me' && WHICH_DEPARTMENT.test(text)) return asIf(`which department is ${who} in`)
  const some = onlySome(call, before.skill, text)
  if (some) return asIf(some)
  const { ones, those = ones } = ONLY_THOSE.exec(text)?.groups ?? {}
  if (those) return asIf(`only ${those}`)
  const told = turn.messages.findLast(({ who, text }) => who !== 'person' && text)?.text ?? ''
  const [invoice, ...more] = new Set(before.skill.module === 'money' ? told.match(INVOICE) : [])
  if (invoice && !more.length && IS_PAID.test(text)) return asIf(`is invoice ${invoice} paid`)
  const then = timeOf(call, turn.skills, last)
  const { about } = before.skill.comparedBy ?? {}
  // "What did we spend last month?", "which grew most?"
  const { against } = WHICH_GREW.exec(text)?.groups ?? {}
  if (about === 'costs' && WHICH_GREW.test(text))
    return asIf(
      ['which costs went up', before.values.when, against && `against ${against}`].filter(Boolean).join(' '),
    )
  if (WHY_DIFFERENT.test(text)) return asIf('why less')
  // "The power bill of November?", "december e barse?"
  const { when } = before.skill.comparedBy ? (GREW_THEN.exec(text)?.groups ?? {}) : {}
  if (when && asIf(when).request.days.length) return asIf(`vs ${when}`)
  // "How many calls did Fahim make?", "more than Tasnim?"
  const { than, cheye = than } = THAN_OTHER.exec(text)?.groups ?? {}
  if (cheye && !request.days.length && request.people.length + request.firms.length > 0)
    return asIf(`and ${cheye}?`)
  // "How much does Nakshi owe?", "r december e koto chilo"
  const other = timesCompared(request) ? undefined : onlyOtherTime(request)
  if (other && text !== `and ${other}?`) return asIf(`and ${other}?`)
  if (
    !THAN_BEFORE.test(text) &&
    !ONLY_MORE_OR_LESS.test(text) &&
    !(before.skill.comparedBy && GREW_SINCE.test(text))
  )
    return undefined
  return asIf(`more than the ${then ? timeLike(then) : 'month'} before`)
}

/** "Is Arif sick again?", "how often this year?": he was sick, and nobody was late */
function howOftenSo({ turn, request: { text, days } }: Thinking, who: string) {
  const [day, ...others] = days
  const rest = day && !others.length ? `${text.slice(0, day.at)} ${text.slice(day.end)}`.trim() : ''
  const asked = turn.messages.filter(one => one.who === 'person').at(-2)?.text ?? ''
  const said = HOW_OFTEN.test(rest) && who ? STATES.find(([, form]) => form.test(asked)) : undefined
  return said && day && `how often was ${who} ${said[0]} ${day.text}`
}
const HOW_OFTEN = writtenSo(
  '^(?:(?:and|ar|আর) )?(?:how (?:often|many times)(?: was (?:it|that))?|(?:koto ?|koy ?)bar|(?:কত|কয়) ?বার)[^\\p{L}\\p{M}]*$',
)
const STATES = (
  [
    ['late', 'late(?!\\p{L})|deri|লেট|দেরি'],
    ['sick', 'sick|ill|osh?ush?tho|অসুস্থ'],
    ['absent', 'absent|missing|onuposthit|অনুপস্থিত'],
  ] as const
).map(([state, said]) => [state, writtenSo(`(?<![\\p{L}\\p{M}])(?:${said})`)] as const)

const LEFT_WORK = /^(?:and )?(?:when|what time) (?:did|does|will) (?:\S+ ){1,2}leave[^\p{L}\p{N}]*$/iu

const WHY_THEY_GO =
  /^(?:(?:and|but|so) )?why (?:(?:do|did|are|have) )?(?:they|people|they all|all of them) (?:leave|leaving|left|go|going)[^\p{L}\p{N}]*$/iu
const WHICH_DEPARTMENT = writtenSo(
  '^(?:(?:and|ar|আর) )?(?:in )?(?:which|what|kon|কোন) (?:department|section|বিভাগ|ডিপার্টমেন্ট|সেকশন)(?: ?(?:e|er|এ|ের|ে))?[^\\p{L}\\p{M}\\p{N}]*$',
)
const PAPER = /certificate|letter/i
const WHEN_ASKED = /^((?:and )?when did (?:s?he|they|\p{L}+) ask)(?: for (?:it|that|this))?[^\p{L}\p{N}]*$/iu

/** "Which projects are running?", "which is nearly done?", "who leads it?" */
function projectPicked({ messages }: Turn) {
  const picked = messages.findLast(({ who }) => who !== 'person')
  if (picked?.who !== 'vexo' || !/^(?:Of those, it|That) is /.test(picked.text)) return undefined
  const line = pointsTold(lastTold(messages)).find(one => picked.text.endsWith(one.replaceAll(LINK, '$1')))
  return /^\[([^\]]+)\]\(projects:/.exec(line ?? '')?.[1]
}

/** "My leads", "only hot ones", or "who is on leave?", "sewing only": what that skill can tell apart. */
function onlySome(call: ReadCall, skill: Skill, text: string) {
  const { before, some = before } = ONLY_SOME.exec(text)?.groups ?? {}
  if (!some) return undefined
  if (skill.takes.group && groupNamed(call, some)) return `and in ${some}?`
  const isChoice = slotsOf(skill).some(([, { options = {} }]) =>
    Object.entries(options)
      .flat(2)
      .some(said => stemsIn(said) === stemsIn(some)),
  )
  return isChoice ? `which of them are ${some}` : undefined
}
const ONLY_SOME = writtenSo(
  '^(?:(?:and|ok|no|show|me) )*(?:(?:only|just|shudhu|sudhu|শুধু) (?:the )?(?<some>\\S+(?: \\S+)??)|(?:the )?(?<before>\\S+(?: \\S+)??)(?: ones?)? only)(?: ones?| gul[ao]| গুল[োা])?(?: please| pls)?[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "My leads", "ones from last month only", "last month only" */
const ONLY_THOSE =
  /^(?:(?:(?:and|only|just|show|me|the) )*ones (?:that (?:came|are|were) )?(?<ones>(?:from|of|in|since|for) [^,;?]{2,40}?)(?: only)?|(?<those>(?!and |the )\S+(?: \S+){0,2}) only)(?: please| pls)?[^\p{L}\p{M}\p{N}]*$/iu

/** "Is that more than before?", "আগের চেয়ে বেশি?", "did it go up?" */
export const isHeldAgainstBefore = (text: string) =>
  [THAN_BEFORE, ONLY_MORE_OR_LESS, GREW_SINCE].some(form => form.test(text))

/** "What is late in Production?", "why are they late?": that answer again, and not why something else may be late. */
export function whyIsItSo(thinking: Thinking): Use | undefined {
  const before = justLookedUp(thinking)
  const { messages } = thinking.turn
  const [done] = [WHY_SO, WHY_DONE].flatMap(
    form => Object.values(form.exec(thinking.request.text)?.groups ?? {}).find(Boolean) ?? [],
  )
  const asked = messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? ''
  return before && done && `${lastTold(messages)}\n${asked}`.toLowerCase().includes(done.toLowerCase())
    ? toUse(before.skill, before.values)
    : undefined
}

const IT = /(?<!\p{L})(?:it|this|that)(?!\p{L})/iu
const OF_IT =
  /^(?:(?:and|but|so) )?(?:why|when|what|how|who|since when|is|was|has|does) (?:[\p{L}]+ ){0,4}(?:it|this|that)(?: [\p{L}]+){0,4}[^\p{L}\p{N}]*$/iu
const INVOICE = /(?<![\p{L}\p{N}-])\p{L}{1,6}(?:-\d+){1,2}(?![\p{N}-])/gu
/** "Is it paid?", "when is it due?", "did they pay it?", "ওটার টাকা কি পেয়েছি" */
const IS_PAID = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:is|was|has) (?:it|this|that)(?: one)?(?: been)? paid|(?:by )?when (?:is|was) (?:it|this|that)(?: one)? due|(?:did|have) (?:they|we) (?:paid?|got|get|received?)(?: (?:us|the money))?(?: for)?(?: (?:it|this|that))?',
  '|(?:[eo]i?ta|[eo]i?tar|এটা|ওটা|এটার|ওটার|ওইটার) (?:(?:taka|টাকা) )?(?:ki |কি )?(?:pa(?:i|ye)[sc]h?i|peye(?:ch?h?|s)i|paid|dise|di[yl]e\\S*|পেয়েছি|পাইছি|পেইড|দিয়েছে|দিছে)(?: (?:ki|naki|amra|কি|নাকি))?)(?: yet| already)?[^\\p{L}\\p{M}\\p{N}]*$',
)
const WHY_SO =
  /^(?:(?:and|but|so) )?why (?:is|are|was|were) (?:it|this|that|they|these|those) (?:(?:so|still|all) )?(?<how>\p{L}{3,20})[^\p{L}\p{N}]*$/iu
/** "How much was cut from Sumi's pay?", "why was it cut?", "কেন কাটা গেল" */
const WHY_DONE = writtenSo(
  '^(?:(?:and|but|so|ar|আর) )?(?:why (?:was|were|is|has|did) (?:it|this|that|they)(?: been)? (?<how>\\p{L}{3,20})|(?:keno|কেন) (?<done>[\\p{L}\\p{M}]{3,20}) (?:g[ei]|ho|গে|হ)[\\p{L}\\p{M}]*)[^\\p{L}\\p{M}\\p{N}]*$',
)
/** "December payroll vs November?", "why the difference?" */
const WHY_DIFFERENT = writtenSo(
  '^(?:(?:and|but|so) )?(?:why|where)(?: is| does)?(?: there)?(?: (?:the|this|that|an?|such an?))?(?: (?:big|small))? (?:difference|gap|change)(?: come from)?[^\\p{L}\\p{N}]*$',
  '|^(?:(?:eto|এত) )?(?:difference|tofat|parthokk?o|তফাত|পার্থক্য|ডিফারেন্স) (?:keno|কেন)[^\\p{L}\\p{M}\\p{N}]*$',
)
const GREW = '(?:grew|grown|rose|risen|increased|went up|has gone up)'
const WHICH_GREW = writtenSo(
  `^(?:(?:and|so|ar|আর) )?(?:(?:which|what)(?: (?:cost|one|kind|part))? (?:has |have )?${GREW}(?: (?:the )?most| up)?(?: (?:against|(?:compared|next) (?:to|with)|beside|versus|vs|since|from|than(?: in)?) (?<against>\\p{L}{3,12}(?: month)?))?|(?:kon ?ta|kon (?:khat|khoroch)[\\p{L}]*|কোন ?টা|কোন (?:খাত|খরচ)[\\p{L}\\p{M}]*) (?:(?:sh?obch[ea]y?e|সবচেয়ে) )?(?:besh?i |বেশি )?(?:ber[ei]chh?e|bar(?:chh?|s)e|বেড়েছে|বাড়ছে|বাড়ছে))[^\\p{L}\\p{M}\\p{N}]*$`,
)
/** "Did it go up?", "barse naki?", "কমেছে?" */
const CHANGED =
  '(?:(?:onek|besh?i|ki|অনেক|বেশি|কি) )*(?:bar(?:s|chh?|sh)e|ber(?:e|i)(?:s|chh?|sh)e|bere ge(?:s|chh?)e|kom(?:s|chh?|echh?)e|বাড়(?:ছ|স)ে|বেড়ে(?:ছে| গেছে)|কম(?:ে?ছ|স)ে)(?: (?:ki|naki|কি|নাকি))?'
const GREW_SINCE = writtenSo(
  `^(?:(?:and|so|ar|আর) )?(?:(?:did|does|has|have|is|was) (?:it|that|this|they) (?:go(?:ne|ing)? (?:up|down)|gr[eo]w(?:n|ing)?|increas(?:e|ed|ing)|ris(?:e|en|ing)|dropped|drop|more|less|higher|lower)|(?:it|that|this)(?:[’']s| is| has) (?:go(?:ne|ing)|ris(?:en|ing)|gr[eo]wn?|dropped) ?(?:up|down)?|(?:(?:eta|ota|এটা|ওটা) )?${CHANGED})[^\\p{L}\\p{M}\\p{N}]*$`,
)
const GREW_THEN = writtenSo(
  `^(?:(?:and|so|ar|আর) )?(?<when>[\\p{L}\\p{M}]{3,12}) ?(?:e|te|ে|তে) ${CHANGED}[^\\p{L}\\p{M}\\p{N}]*$`,
)
const THAN_OTHER = writtenSo(
  '^(?:(?:is|was) (?:it|that|this) )?(?:more|less|fewer|higher|lower) than (?<than>[^,;?]{2,40}?)[^\\p{L}\\p{M}]*$',
  '|^(?<cheye>[^,;?]{2,40}?)(?: ?(?:er|r|এর|ের|র))? (?:cheye|theke|চেয়ে|থেকে) (?:besh?i|kom|বেশি|কম)(?: (?:na|naki|না|নাকি) (?:besh?i|kom|বেশি|কম))?[^\\p{L}\\p{M}]*$',
)
const THAN_BEFORE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:is|was) (?:it|that|this) )?(?:more|less|higher|lower|better|worse)(?: or less)? than (?:before|earlier)[^\\p{L}\\p{N}]*$',
  '|^(?:(?:eta|ota|এটা|ওটা) )?(?:ki |কি )?(?:ager|আগের) (?:cheye|theke|চেয়ে|থেকে) (?:besh?i|kom|bh?alo|বেশি|কম|ভালো)(?: (?:ki|na|কি|না).*)?[^\\p{L}\\p{M}\\p{N}]*$',
)
