import { formatMoney } from '../../../../model/money-text'
import { sumOf } from '../../../../model/numbers'
import { poisha } from '../../../../model/poisha'
import type { Use } from '../engine'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { withOtherChoice } from './follow-up'
import { isJustBefore } from './how-it-stands'
import { justLookedUp, lastSkill } from './last-used'
import { MOST_IN_BANGLA } from './most-in-bangla'
import { OF_THEM } from './of-them'
import { AND_MORE, LINK, lastTold, pointsTold } from './points-told'
import { AMOUNT, sizesTold } from './sizes-told'

/** "What's the biggest one?", "who's the worst?", "কে সবচেয়ে বেশি" right after a list: the line with the highest figure, where each has one. */
export function mostOfThose(thinking: Thinking): string | undefined {
  const { turn, last, request } = thinking
  const asked = request.text.normalize('NFKC')
  const rank = rankAsked(asked)
  if (!rank || !last || !isJustBefore(turn, last)) return undefined
  const told = lastTold(turn.messages)
  const points = pointsTold(told).map(line => line.replaceAll(LINK, '$1'))
  const listed = points.filter(line => !AND_MORE.test(line))
  const [only] = points
  if (points.length === 1 && only && rank.isOfList && (rank.judges || AMOUNT.test(only)))
    return `There is only one on that list: ${only}`
  if (listed.length < 2) return undefined
  if (rank.isFirst && IN_ORDER.test(told)) return `Of those, it is ${listed[0]}`
  // nothing else says who or what is the most pressing of them
  if (rank.isFirst && !FAULTS.test(told)) return NO_FIGURE
  // "Who earns most", "and least": of a list that goes on, its own skill knows the other end
  if (listed.length < points.length && withOtherChoice(thinking).length) return undefined
  const sizes = sizesTold(told, listed, rank.isOfTime)
  // applicants are ranked by more than one figure
  if (!sizes)
    return rank.isOfList && !HOW_MANY.test(asked) && !isOfApplicants(thinking) ? NO_FIGURE : undefined
  const isLeast = rank.judges ? (rank.judges === 'worst') !== FAULTS.test(told) : rank.isLeast
  const end = (isLeast ? Math.min : Math.max)(...sizes)
  const [first, ...level] = listed.filter((_, place) => sizes[place] === end)
  const isWhole = listed.length === points.length
  // a list that goes on begins at one end, and says nothing of the other
  if (!isWhole && sizes[0] !== end) return notToItsEnd(isLeast ? 'least' : 'most')
  const those = isWhole ? 'those' : 'those that I listed'
  return level.length
    ? [`The ${isLeast ? 'least' : 'most'} of ${those}:`, ...[first, ...level].map(line => `- ${line}`)].join(
        '\n',
      )
    : `Of ${those}, it is ${first}`
}

export const notToItsEnd = (end: string) =>
  `I listed only the first of them, so I can’t tell which of all is the ${end}. The page that I named has the whole list.`

/** "Who has most leave left?", "and the least?": a list that goes on begins at the other end. */
export function fromOtherEnd(thinking: Thinking): Use | undefined {
  const { turn, request } = thinking
  const rank = rankAsked(request.text.normalize('NFKC'))
  const before = justLookedUp(thinking)
  const told = lastTold(turn.messages)
  const { options } = before?.skill.takes.first ?? {}
  if (!rank || rank.judges || !before || !options || !pointsTold(told).some(line => AND_MORE.test(line)))
    return undefined
  const end = rank.isLeast ? 'least' : 'most'
  const { first: _, ...values } = before.values
  return toUse(before.skill, options[end] ? { ...values, first: end } : values)
}

export function rankAsked(text: string) {
  // "of those, which is the biggest?"
  const asked = text.replace(OF_THEM, ' ').replace(/\s+/g, ' ').trim()
  const isFirst = WHICH_FIRST.test(asked)
  const judges = isFirst || JUDGED.test(asked) ? (isFirst || WORST.test(asked) ? 'worst' : 'best') : undefined
  const isOfList = judges !== undefined || WHICH_OF_THOSE.test(asked)
  if (!isOfList && !WHO_MOST.test(asked)) return undefined
  return {
    /** it makes no sense without a list, while “who worked most?” is a question of its own */
    isOfList,
    isLeast: LEAST.test(asked),
    isOfTime: isFirst || OF_TIME.test(asked),
    judges,
    /** "Who do I call first?" is asked of all leads where there is no list */
    isFirst,
  }
}

const isOfApplicants = ({ turn, last }: Thinking) => lastSkill({ turn, last })?.module === 'hiring'

/** Of such things, more is worse. */
const FAULTS =
  /\b(?:late|absent|overdue|owe[sd]?|unpaid|miss(?:ed|ing)|behind|at risk|expired?|spent|costs?|blocked|failed)\b/i

const NO_FIGURE = 'There is no one figure with each of those, so I can’t tell which comes first.'

/** "Total how much is that?": what the answer before began with, or the sum of its lines. */
export function totalOfThose({ turn, last, request }: Thinking): string | undefined {
  if (!TOTAL.test(request.text.normalize('NFKC')) || !last || !isJustBefore(turn, last)) return undefined
  const told = lastTold(turn.messages)
  const [before = ''] = told.split(/^- /m)
  const head = before.split('\n').find(line => AMOUNT.test(line))
  const [, besides] = told.split(/^\*\*Besides that:\*\*$/m)
  if (head && besides) return withBesides(head, pointsTold(besides))
  if (head) return head.replaceAll(LINK, '$1').replace(/:$/, '.')
  const points = pointsTold(told)
  const amounts = points.map(line => Array.from(line.matchAll(AMOUNTS), ([, amount = '']) => amount))
  // with two amounts in a line, or more lines elsewhere, nobody knows what to add up
  if (points.length < 2 || amounts.some(({ length }) => length !== 1)) return undefined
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

const SIZE = 'top|biggest|largest|highest|most (?:valuable|expensive)|smallest|lowest|cheapest'
const SIZE_IN_BANGLA = `${MOST_IN_BANGLA} (?:boro|beshi|besi|chh?oto|kom|dami|বড়|বেশি|ছোট|কম|দামি)(?: ?(?:ta|ti|টা|টি))?`
const WHICH_IN_BANGLA = '(?:kon ?ta|ke|kar(?: ka(?:ch?h?|s)e)?|কোন ?টা|কে|কার(?: কাছে)?)'
const WHICH_OF_THOSE = new RegExp(
  `^(?:(?:and|so|ok|ar|আর) )?(?:${[
    `(?:what|which|who)(?: one)?(?:['’]?s| is| are| was)? (?:the )?(?:${SIZE})(?: one)?(?: of (?:them|those|these))?`,
    `(?:the )?(?:${SIZE}|most|least)(?: one)?`,
    SIZE_IN_BANGLA,
    `${WHICH_IN_BANGLA} ${SIZE_IN_BANGLA}`,
    `${SIZE_IN_BANGLA} ${WHICH_IN_BANGLA}`,
    `top ${WHICH_IN_BANGLA}`,
    '(?:kon ?ta|কোন ?টা) (?:boro|chh?oto|বড়|ছোট)',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
const FIRST = '(?:(?:and|so|ok|ar|আর)[\\s,]+)*'
/** By themselves, these are questions of their own. */
const WHO_MOST = writtenSo(
  `^${FIRST}(?:${[
    "who(?:['’]?s| is| has| had| was| did| does| worked| came| made| got| gets)?(?: the)? (?:least|fewest|shortest|most|longest)",
    `(?:ke|kar|কে|কার) ${MOST_IN_BANGLA} (?:kom|কম|besh?i|বেশি)`,
  ].join('|')})[^\\p{L}\\p{M}\\p{N}]*$`,
)
const GOOD_OR_BAD = `${MOST_IN_BANGLA} (?:kharap|bh?alo|valo|খারাপ|ভালো?)(?: ?(?:ta|ti|টা|টি))?`
const JUDGED = writtenSo(
  `^${FIRST}(?:${[
    "(?:(?:who|which|what)(?: one)?(?:['’]?s| is| are| was)? )?(?:the )?(?:worst|best)(?: one)?(?: of (?:them|those|these))?",
    `(?:${WHICH_IN_BANGLA} )?${GOOD_OR_BAD}(?: ${WHICH_IN_BANGLA})?`,
    `(?:worst|best) ${WHICH_IN_BANGLA}|${WHICH_IN_BANGLA} (?:worst|best)`,
  ].join('|')})[^\\p{L}\\p{M}\\p{N}]*$`,
)
const WHICH_FIRST = writtenSo(
  `^${FIRST}(?:${[
    "(?:whom?|which(?: one)?|what)(?: (?:do|should|shall|must|can) (?:i|we)|['’]?s to| to) (?:call|ring|phone|ask|remind|chase|contact|write to|visit|talk to|start with|deal with|handle|do|pay) (?:the )?first",
    '(?:(?:ami|amra|আমি|আমরা) )?(?:(?:kake|kar ?ta|kon ?ta|কাকে|কার ?টা|কোন ?টা) (?:sh?obar )?(?:age|আগে)|(?:sh?obar )?(?:age|আগে) (?:kake|kar ?ta|kon ?ta|কাকে|কার ?টা|কোন ?টা)) (?:(?:call|phone|fone|ph?on|কল|ফোন) )?(?:d(?:i|ibo|ebo)|kor(?:i|bo|a)|bolbo|dhorbo|দ(?:িব|েব|ি)ো?|কর(?:ব|ি|া)ো?|বলবো?|ধরবো?)(?: (?:uchit|dorkar|উচিত|দরকার))?',
  ].join('|')})[^\\p{L}\\p{M}\\p{N}]*$`,
)
/** Such a list begins with whatever comes first. */
const IN_ORDER = /\bin this order\b/
const WORST = writtenSo('worst|kharap|খারাপ')
const OF_TIME = writtenSo('worst|kharap|খারাপ|longest|shortest')
const LEAST = new RegExp(
  'smallest|shortest|fewest|lowest|cheapest|least|chh?oto|kom|ছোট|কম'.normalize('NFKC'),
  'i',
)
const HOW_MANY = new RegExp('highest|lowest|besh?i|kom|বেশি|কম'.normalize('NFKC'), 'i')
const TOTAL = new RegExp(
  `^(?:(?:and|so|ok|ar|আর) )?(?:${[
    "(?:(?:what(?:['’]?s| is| are)?|how much(?: is)?) )?(?:the |in )?(?:total|altogether)(?: (?:amount|how much))?(?: is (?:that|it|this|there))?",
    'how much (?:is (?:that|it|this|there|all of (?:that|it))|are (?:they|those))(?: (?:in total|in all|altogether|all together|together))?',
    '(?:(?:eta|ota|এটা|ওটা) )?(?:total|mot|sh?ob mil[ie]+ye?|মোট|টোটাল|সব মিলিয়ে) (?:koto(?: taka)?|কত(?: টাকা)?)(?: (?:hoy|holo|hoise|[ae]sh?lo|elo|ash?e|darai?lo|হয়|হলো|[আএ]লো|আস(?:লো?|ে)|দাঁড়া?লো?))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
const AMOUNTS = new RegExp(AMOUNT, 'g')
