import { latinDigits } from '../../../../model/bangla-digits'
import { todayBd } from '../../../../model/dates'
import { WHOLE } from '../../../../model/number-words'
import { changes } from '../changes'
import type { Turn, Use } from '../engine'
import { KEY_FIRST } from '../names/item-named'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { dayIn } from './day-told'
import { answerBefore } from './just-told'
import { AND_MORE, pointsTold, withoutBesides } from './points-told'

/**
 * "Any new leads?", "give them to Fahim", or "what is late?", "move them to Sunday": each of those listed gets a card of its own, as none of
 * them is called “them”. “The first two” are only those.
 */
export function eachOfThose(
  { call, turn, request, asIf, read }: Thinking,
  understand: (thinking: Thinking) => Use[],
): Use[] {
  const { text, some, isByAge } = withThem(request.text)
  const isUntaken = NOBODY_HAS.test(answerBefore(turn) ?? '')
  // "Show Tasnim's late leads", "fahim ke dao": those are somebody's, so that he may get one or all
  const it = (GIVEN_IT.exec(text) ?? (isUntaken ? undefined : GIVEN_TO.exec(text)))?.groups
  const taker = it && read(it.who ?? it.whom ?? '').people[0]?.text
  const gives = taker && turn.skills.find(({ name }) => name === 'lead_assign')
  const [lead, ...more] = (gives && justListed(turn)?.leads) || []
  // of several, they are asked which one
  if (gives && lead) return [toUse(gives, { who: taker, ...(!more.length && { lead }) })]
  const said = DONE_TO_THEM.exec(text)?.groups
  const given = GIVEN_IN_BANGLA.map(form => form.exec(text)?.groups?.who).find(Boolean)
  // those whom somebody has may not be meant, nor all of them
  const isFree = !said && !given && isUntaken
  const taken = isFree ? GIVEN_TO.exec(text)?.groups : undefined
  if (!said && !given && !taken) return []
  const listed = justListed(turn, some, isByAge === true && todayBd(call.now))
  if (taken && !listed?.leads) return []
  const { does = 'give', rest = `to ${given ?? taken?.who ?? taken?.whom}` } = said ?? {}
  if (listed?.leads) {
    const skill = turn.skills.find(({ name }) => name === 'lead_assign')
    const [, whom = ''] = /^to (.+)$/i.exec(rest) ?? []
    const who = GIVES.test(does) && read(whom).people[0]?.text
    if (!skill || !who) return []
    // of too many, they are asked which one
    return listed.leads.length > MOST
      ? [toUse(skill, { who })]
      : listed.leads.map(lead => toUse(skill, { lead, who }))
  }
  if (!listed?.items || listed.items.length > MOST) return []
  const each = listed.items.map(key => understand(asIf(`${does} ${key} ${rest}`)))
  const isChange = ({ skill }: Use) => turn.skills.some(one => one.name === skill && changes(call, one))
  return each.every(uses => uses.length === 1 && uses.every(isChange)) ? each.flat() : []
}

/** "Give all of them to Tasnim" asks for none of hers. */
export function isDoneToThose(said: string) {
  const { text } = withThem(said)
  return DONE_TO_THEM.test(text) || GIVEN_IN_BANGLA.some(form => form.test(text))
}

/** "Give the first two to Fahim" is "give them to Fahim", of only so many. */
function withThem(text: string): { text: string; some?: number; isByAge?: boolean } {
  for (const [form, them] of SOME_AT_END) {
    const [said = '', end = '', count = ''] = form.exec(text) ?? []
    const some = WHOLE.get(count.toLowerCase()) ?? Number(latinDigits(count))
    if (said && some)
      return {
        text: text.replace(said, them),
        some: AT_LAST.test(end) ? -some : some,
        isByAge: OLDEST.test(end),
      }
  }
  return { text }
}

/**
 * Leads by their names, or work by its keys, where the answer right before listed nothing else and left out none of those that are
 * meant.
 */
export function justListed(turn: Turn, some?: number, today: string | false = false) {
  const told = pointsTold(withoutBesides(answerBefore(turn) ?? ''))
  const all = today ? oldestFirst(told, today) : told
  const isWhole = !all.some(point => AND_MORE.test(point))
  const points = some === undefined ? all : some > 0 ? all.slice(0, some) : all.slice(some)
  if (!points.length || !(isWhole || (some ?? 0) > 0) || points.length < Math.abs(some ?? 0)) return undefined
  const [leads, items] = [LEAD_FIRST, KEY_FIRST].map(first =>
    points.flatMap(point => first.exec(`- ${point}`)?.[1] ?? []),
  ) as [string[], string[]]
  if (leads.length === points.length) return { leads }
  return items.length === points.length ? { items } : undefined
}

/** As they stand where not each has its day: work stands in the order of its days. */
function oldestFirst(points: string[], today: string) {
  const days = points.map(point => dayIn(point, today))
  return days.includes(undefined)
    ? points
    : [...points.keys()]
        .sort((one, other) => (days[one] ?? 0) - (days[other] ?? 0))
        .flatMap(at => points[at] ?? [])
}

const SOME_AT_END: [RegExp, them: string][] = [
  [
    writtenSo(
      '(?<!\\p{L})(?:the )?(first|top|last|oldest|earliest) ([a-z]+|\\d+)(?: (?:ones?|leads?|items?|tasks?|of (?:them|these|those)))?(?!\\p{L})',
    ),
    'them',
  ],
  [
    writtenSo(
      '(?<![\\p{L}\\p{M}])(prothom|sh?esh|purano|প্রথম|শেষ|পুরানো?)(?:er|ের)? ([\\p{L}\\p{M}]+?|[\\d০-৯]+) ?(?:ta|ti|টা|টি)(?![\\p{L}\\p{M}])',
    ),
    'egula',
  ],
]
const OLDEST = writtenSo('^(?:oldest|earliest|pur|পুর)')
const AT_LAST = writtenSo('^(?:last|sh?esh|শেষ)')
export const MOST = 8
const LEAD_FIRST = /^- \[([^\]]+)\]\(leads:\d+\)/
const GIVES = /^(?:give|assign|hand|pass)$/i

const POLITELY = '(?:(?:please|pls|ok|okay|now|then|and|so|just|can you|could you)[\\s,]+)*'
const DONE_TO_THEM = writtenSo(
  `^${POLITELY}(?<does>give|assign|hand|pass|move|put off|postpone|push|reschedule|mark|set|close|finish) `,
  '(?:(?:all|both) of (?:them|these|those)|them all|them both|them|these|those|all|both) ?(?:over )?(?<rest>(?:(?:to|until|till|as) .+?)?)[\\s.!]*$',
)
/** "Give it to Fahim", "eta Fahim ke dao": a lead, where those were listed */
const GIVEN_IT = writtenSo(
  `^${POLITELY}(?:give|assign|hand|pass) (?:it|this|that)(?: one| lead)? (?:over )?to (?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)[\\s.!]*$`,
  '|^(?:[oe]i?ta|lead ?ta|এটা|ওটা|এইটা|ওইটা|লিডটা) (?<whom>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*$',
)
const THEM = `(?:(?:e|o|oi|ei|se|she|sh?ob)gul[aoi]+|duitai|sh?ob(?:ai)?|(?:এ|ও|ওই|এই|সে|সব)গুল(?:ো|া|োই|াই)|দুইটাই|সব)`
const GIVE = '(?:(?:diye|assign kore|দিয়ে) )?d(?:ao|aw|en|in|io)|(?:(?:diye|দিয়ে) )?দ(?:াও|েন|িন|িও)'
const GIVEN_IN_BANGLA = [
  `^${THEM} (?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|কে) (?:${GIVE})[\\s.!।]*$`,
  `^(?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|কে) (?:${THEM} (?:${GIVE})|(?:${GIVE}) ${THEM})[\\s.!।]*$`,
].map(form => writtenSo(form))
const NOBODY_HAS = /ha(?:s|ve) nobody yet/
/** "Any new leads?", "Tasnim ke dao", "give to Tasnim" */
const GIVEN_TO = writtenSo(
  `^${POLITELY}(?:give|assign|hand|pass) to (?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)[\\s.!]*$`,
  `|^(?<whom>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|কে) (?:${GIVE})[\\s.!।]*$`,
)
