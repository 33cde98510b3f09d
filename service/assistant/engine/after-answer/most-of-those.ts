import { latinDigits } from '../../../../model/bangla-digits'
import { MONTH_NAMES, todayBd } from '../../../../model/dates'
import { groupBy } from '../../../../model/group-by'
import { formatMoney } from '../../../../model/money-text'
import { WHOLE } from '../../../../model/number-words'
import { sumOf } from '../../../../model/numbers'
import { poisha } from '../../../../model/poisha'
import { DEPARTMENTS_CALLED } from '../../../people'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { askedNext } from './asked-next'
import { areBothAmounts, isNextOfOther, NOT_ALIKE } from './each-asked'
import { withOtherChoice } from './follow-up'
import { isJustBefore } from './how-it-stands'
import { justLookedUp, lastSkill } from './last-used'
import { latenessTold, progressTold } from './lateness-told'
import { type MostAsked, mostAsked } from './most-asked'
import { AND_MORE, LINK, lastTold, ONLY_LAST, pointsTold } from './points-told'
import { AMOUNT, sizesTold, timeIn } from './sizes-told'

/** "What's the biggest one?", "who's the worst?", "oder moddhe konta shobcheye pichiye" right after a list: the line that stands out, where each has such a figure. */
export function mostOfThose(thinking: Thinking): string | undefined {
  const { call, turn, last, request } = thinking
  const { many, text } = withoutCount(request.text)
  const asked = mostAsked(text)
  if (!asked || asked.by === 'age' || !last || !isJustBefore(turn, last)) return undefined
  // “4 leads: Fahim: 4” lists sellers, and its skill knows that leads are asked for
  if (lastSkill({ turn, last })?.next?.(request.text, last.values)) return undefined
  const { by, isOfThose, isOfList } = asked
  const told = lastTold(turn.messages)
  // a month that still runs is never the lowest
  const points = pointsTold(told)
    .map(line => line.replaceAll(LINK, '$1'))
    .filter(line => !asked.isLeast || !SO_FAR.test(line))
  const listed = points.filter(line => !AND_MORE.test(line))
  const [only] = points
  const isJudged = by === 'worth' || by === 'turn'
  if (points.length === 1 && only && isOfList && (isOfThose || isJudged || AMOUNT.test(only)))
    return `There is only one on that list: ${only}`
  if (listed.length < 2) return undefined
  // "Delwar?", "who has the least leave?" is none of his kinds of leave, and no department is “who”
  const isOfThings = listed.every(
    line =>
      DEPARTMENTS.has(line.split(':')[0]?.toLowerCase() ?? '') ||
      (!asked.isOfList && IS_TIME.test(line)) ||
      (/^\*\*/.test(line) && !peopleNamed(call, line).people.length),
  )
  if (isOfThings && ASKS_WHO.test(request.text)) return undefined
  if (by === 'turn' && IN_ORDER.test(told)) return `Of those, it is ${listed[0]}`
  // nothing else says who or what is the most pressing of them
  if (by === 'turn' && !FAULTS.test(told)) return NO_FIGURE
  // "Who earns most", "and least": of a list that goes on, its own skill knows the other end
  if (listed.length < points.length && withOtherChoice(thinking).length) return undefined
  const owner = mostTogether(asked, points)
  if (owner) return owner
  const sizes = figuresOf(by, told, listed, todayBd(call.now))
  // applicants are ranked by more than one figure
  if (!sizes)
    return isOfList && (by || isOfThose) && !isOfApplicants(thinking)
      ? (listed.length === points.length && amongAmounts(asked, listed)) || NO_FIGURE
      : undefined
  const isLeast = isJudged ? (by === 'turn' || asked.isLeast) !== FAULTS.test(told) : asked.isLeast
  const end = (isLeast ? Math.min : Math.max)(...sizes)
  const [first, ...level] = listed.filter((_, place) => sizes[place] === end)
  const isWhole = listed.length === points.length && !ONLY_LAST.test(told)
  // a list that goes on begins at one end, and says nothing of the other
  if (!isWhole && sizes[0] !== end) return notToItsEnd(isLeast ? 'least' : 'most')
  if (many) {
    const places = [...listed.keys()].toSorted(
      (one, other) => (isLeast ? 1 : -1) * ((sizes[one] ?? 0) - (sizes[other] ?? 0)),
    )
    return isWhole
      ? [
          `Those with the ${isLeast ? 'least' : 'most'}, in that order:`,
          ...places.slice(0, many).map(place => `- ${listed[place]}`),
        ].join('\n')
      : notToItsEnd(isLeast ? 'least' : 'most')
  }
  const those = isWhole ? 'those' : 'those that I listed'
  return level.length
    ? [`The ${isLeast ? 'least' : 'most'} of ${those}:`, ...[first, ...level].map(line => `- ${line}`)].join(
        '\n',
      )
    : `Of ${those}, it is ${first}`
}

/** "The three biggest", "sobcheye boro duita": the biggest, and how many of them */
function withoutCount(text: string) {
  const [said = '', ...counts] = COUNT_OF_MOST.exec(text) ?? []
  const count = counts.find(Boolean) ?? ''
  const many = WHOLE.get(count.toLowerCase()) ?? Number(latinDigits(count))
  return many > 1
    ? { many, text: text.replace(said, said.replace(count, '')).replaceAll(/ {2,}/g, ' ') }
    : { text }
}
const COUNT_OF_MOST = writtenSo(
  '(?<!\\p{L})(?:the )?(two|three|four|five|\\d) (?=(?:biggest|largest|smallest|latest|longest|highest|lowest|cheapest|worst|best)(?!\\p{L}))',
  '|(?<!\\p{L})(?:biggest|largest|smallest|longest|highest|lowest|cheapest|worst|best) (two|three|four|five|\\d)(?!\\p{L})',
)

/** "2 Jan 2027, Rent", "January 2027": whoever is paid best is none of them */
const IS_TIME = new RegExp(
  `^(?:\\d{1,2} )?(?:${MONTH_NAMES.map(name => `${name}|${name.slice(0, 3)}`).join('|')}) \\d{4}(?!\\d)`,
)
const DEPARTMENTS = new Set(DEPARTMENTS_CALLED.map(one => one.toLowerCase()))
const ASKS_WHO = writtenSo('^(?:(?:and|so|ar|আর) )?(?:who|whose|ke|kar|কে|কার)(?![\\p{L}\\p{M}])')
const SO_FAR = /^[^:]{1,40} so far:/

/** "Which invoices are unpaid?", "whose is the most?": not the largest invoice, but all that each customer owes */
function mostTogether({ by, isLeast, asksWho }: MostAsked, points: string[]) {
  if (!asksWho || (by && by !== 'size' && by !== 'amount')) return undefined
  const lines = points.flatMap(line => {
    const [, whose, amount] = WHOSE_AMOUNT.exec(line) ?? []
    return whose ? { whose, amount } : []
  })
  const all = [...groupBy(lines, ({ whose }) => whose)]
  if (all.length === lines.length) return undefined
  // of a list that goes on, nobody knows what more they owe
  if (lines.length < points.length) return notToItsEnd(isLeast ? 'least' : 'most')
  const [first, ...others] = all
    .map(([whose, each]) => ({ whose, many: each.length, sum: sumOf(each, ({ amount }) => takaIn(amount)) }))
    .toSorted((one, other) => (isLeast ? 1 : -1) * (one.sum - other.sum))
    .map(
      ({ whose, many, sum }) =>
        `${whose}: **${formatMoney(poisha(sum)).replace(/\.00$/, '')}**${many > 1 ? `, ${many} of them together` : ''}`,
    )
  return [`Of those, it is ${first}`, ...others.map(line => `- ${line}`)].join('\n')
}

/** "PG-2702-2, Nakshi Bazar: ৳1,12,700, of 10 Feb 2027" */
const WHOSE_AMOUNT = /^[^,:]+, ([^:,]*\p{L}[^:,]*): \**৳([\d,]+(?:\.\d+)?)/u

/** Of what the company owes, taxes and salaries may not have their amount yet. */
function amongAmounts({ by, isLeast }: MostAsked, listed: string[]) {
  const known = listed.filter(line => AMOUNT.test(line))
  if (known.length < 2 || (by && by !== 'size' && by !== 'amount')) return undefined
  const [first] = known.toSorted((one, other) => (isLeast ? 1 : -1) * (amountOf(one) - amountOf(other)))
  const open = listed.filter(line => !known.includes(line))
  return [
    `Of those with an amount, it is ${first}`,
    `These have none there, and may be ${isLeast ? 'less' : 'more'}:`,
    ...open.map(line => `- ${line}`),
  ].join('\n')
}

const amountOf = (line: string) => takaIn(AMOUNT.exec(line)?.[1])

/** Nobody who asks for the most money means the most pieces. */
function figuresOf(by: MostAsked['by'], told: string, listed: string[], today: string) {
  if (by === 'lateness') return latenessTold(listed, today)
  if (by === 'progress') return progressTold(listed)
  if (by === 'amount' && !listed.every(line => AMOUNT.test(line))) return undefined
  if (by === 'time' && !listed.every(line => timeIn(line))) return undefined
  return sizesTold(told, listed, by === 'time' || by === 'worth' || by === 'turn')
}

export const notToItsEnd = (end: string) =>
  `I listed only the first of them, so I can’t tell which of all is the ${end}. The page that I named has the whole list.`

/** "Who has most leave left?", "and the least?": a list that goes on begins at the other end. */
export function fromOtherEnd(thinking: Thinking): Use | undefined {
  const { turn, request } = thinking
  const asked = mostAsked(request.text)
  const before = justLookedUp(thinking)
  const told = lastTold(turn.messages)
  const { options } = before?.skill.takes.first ?? {}
  if (
    !asked ||
    NOT_BY_SIZE.has(asked.by) ||
    !before ||
    !options ||
    !pointsTold(told).some(line => AND_MORE.test(line))
  )
    return undefined
  const end = asked.isLeast ? 'least' : 'most'
  if (told.includes(`the ${end} first`)) return undefined
  const { first: _, ...values } = before.values
  return toUse(before.skill, options[end] ? { ...values, first: end } : values)
}

const NOT_BY_SIZE = new Set<MostAsked['by']>(['worth', 'turn', 'age', 'lateness', 'progress'])

const isOfApplicants = ({ turn, last }: Thinking) => lastSkill({ turn, last })?.module === 'hiring'

/** Of such things, more is worse. */
const FAULTS =
  /\b(?:late|absent|overdue|owe[sd]?|unpaid|miss(?:ed|ing)|behind|at risk|expired?|spent|costs?|blocked|failed)\b/i

const NO_FIGURE = 'There is no one figure with each of those, so I can’t tell which comes first.'

/** "Total how much is that?": what the answer before began with, or the sum of its lines. */
export function totalOfThose(thinking: Thinking): string | undefined {
  const { turn, last, request } = thinking
  const isTogether = TOGETHER.test(request.text)
  if (!(isTogether || TOTAL.test(request.text.normalize('NFKC'))) || !last || !isJustBefore(turn, last))
    return undefined
  const told = lastTold(turn.messages)
  const [before = ''] = told.split(/^- /m)
  const heads = before.split('\n').filter(line => AMOUNT.test(line))
  // "Nakshi Bazar owes most: …" tells of one of those
  const each = pointsTold(told).map(amountOf)
  const head = heads.find(line => !each.includes(amountOf(line))) ?? heads[0]
  const [, besides] = told.split(/^\*\*Besides that:\*\*$/m)
  if (head && besides) return withBesides(head, pointsTold(besides))
  if (head) return head.replaceAll(LINK, '$1').replace(/:$/, '.')
  const points = pointsTold(told)
  const amounts = points.map(line => Array.from(line.matchAll(AMOUNTS), ([, amount = '']) => amount))
  // with two amounts in a line, or more lines elsewhere, nobody knows what to add up
  if (points.length < 2 || amounts.some(({ length }) => length !== 1))
    return isTogether && points.length && !askedNext(thinking).length ? CANT_ADD : undefined
  // "How much did we pay in salaries?", "and in rent?", "in total"
  if (isNextOfOther(thinking) && areBothAmounts(turn.messages)) return NOT_ALIKE
  const total = sumOf(amounts.flat(), takaIn)
  return `Together, those are **${formatMoney(poisha(total))}**.`
}

/** What the company owes, and what comes besides, of which not all has an amount yet */
function withBesides(head: string, besides: string[]) {
  const lines = besides.map(line => line.replaceAll(LINK, '$1'))
  const open = lines.filter(line => !AMOUNT.test(line))
  const total = sumOf([head, ...lines], line => takaIn(AMOUNT.exec(line)?.[1]))
  return [
    `Together, those are **${formatMoney(poisha(total))}**${open.length ? ', without these, which have no amount there:' : '.'}`,
    ...open.map(line => `- ${line}`),
  ].join('\n')
}

/** In poisha */
const takaIn = (amount = '0') => Math.round(Number(amount.replaceAll(',', '')) * 100)

/** Such a list begins with whatever comes first. */
const IN_ORDER = /\bin this order\b/
const TOTAL = new RegExp(
  `^(?:(?:and|so|ok|ar|আর) )?(?:${[
    "(?:(?:what(?:['’]?s| is| are)?|how much(?: is)?) )?(?:in all|(?:the |in )?(?:total|altogether))(?: (?:amount|how much))?(?: is (?:that|it|this|there))?",
    'how much (?:is (?:that|it|this|there|all of (?:that|it))|are (?:they|those))(?: (?:in total|in all|altogether|all together|together))?',
    '(?:(?:eta|ota|এটা|ওটা) )?(?:total|mot|sh?ob mil[ie]+ye?|মোট|টোটাল|সব মিলিয়ে) (?:koto(?: taka)?|কত(?: টাকা)?)(?: (?:hoy|holo|hoise|[ae]sh?lo|elo|ash?e|darai?lo|হয়|হলো|[আএ]লো|আস(?:লো?|ে)|দাঁড়া?লো?))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
/** "Together?", "একসাথে কত" */
const TOGETHER = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:how much (?:(?:is|are) (?:that|it|this|they|those) )?)?(?:all together|together|altogether|combined)',
  '|(?:ek ?sh?[ao](?:th|ng)e|এক ?সাথে|এক ?সঙ্গে)(?: (?:mot|মোট))?(?: (?:koto|কত)(?: (?:taka|টাকা))?)?)[^\\p{L}\\p{N}]*$',
)
const CANT_ADD = 'I can’t add those up. Ask me in a whole sentence what you want to know.'
const AMOUNTS = new RegExp(AMOUNT, 'g')
