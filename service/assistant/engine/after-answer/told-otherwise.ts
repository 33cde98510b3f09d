import { groupBy } from '../../../../model/group-by'
import { departmentNames, everyone } from '../../../people'
import type { Piece } from '../engine'
import { slotsOf, takesPlace, toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import { slotApart } from '../several-figures'
import type { Thinking } from '../thinking'
import { lastUses } from './how-it-stands'
import { justLookedUp } from './last-used'
import { whoseLine } from './people-listed'
import { AND_MORE, lastTold, pointsTold } from './points-told'

/**
 * “By department?”, “total factory”, “when is she back?”: the last answer told in another way. Each of them has words
 * that something else is asked for with, so none is looked for anywhere else.
 */
export function toldOtherwise(thinking: Thinking): Piece | undefined {
  const last = justLookedUp(thinking)
  const { text, people, days } = thinking.request
  if (!last || days.length) return undefined
  const told = lastTold(thinking.turn.messages)
  // "Nobody started this month yet, and 2 people will"
  const isNobody = /^(?:nobody|none|no one)\b/i.test(told) && !/\]\(people:/.test(told)
  if (!people.length && OF_SOMEBODY.test(text) && isNobody) return { text: NAMED_NOBODY }
  const place = slotsOf(last.skill).find(([, slot]) => takesPlace(slot))?.[0]
  const { [place ?? '']: _, ...ofAll } = last.values
  if (place && OF_ALL.test(text) && last.skill.takes[place]?.kind === 'group')
    return { use: toUse(last.skill, ofAll) }
  // how much overtime each had is more than how many of them are in it
  const split = slotsOf(last.skill).find(([, { options }]) => options?.[SPLIT])?.[0]
  if (split && (MOST_IN.test(text) || BY_DEPARTMENT.test(text)))
    return { use: toUse(last.skill, { ...last.values, [split]: SPLIT }) }
  if (place && BY_DEPARTMENT.test(text)) return byDepartment(thinking, told)
  const most = MOST_IN.test(text) ? byDepartment(thinking, told) : undefined
  if (most && most.text !== NOT_BY_DEPARTMENT) return most
  return BY_MONTH.test(text) || WHICH_MONTH.test(text) ? byMonth(thinking, last) : undefined
}

/** How a skill calls it that it can tell each department’s by itself */
const SPLIT = 'by department'

function byDepartment({ call, turn, last }: Thinking, answer: string) {
  const [, ...lines] = answer.split('\n')
  const end = lines.findIndex(line => !line.startsWith('- '))
  const listed = lines.slice(0, end < 0 ? undefined : end)
  const colleagueIn = whoseLine(call)
  const names = listed.flatMap(line => colleagueIn(line) ?? [])
  const module = turn.skills.find(({ name }) => name === last?.skill)?.module
  // how many work in each is known by itself
  if (!names.length) return module === 'people' ? undefined : { text: NOT_BY_DEPARTMENT }
  const { list, nameOf } = everyone(call)
  const called = departmentNames(call)
  const told = list.filter(({ id }) => names.includes(nameOf(id)))
  // whoever left is in none any more
  if (told.every(({ status }) => status === 'Left')) return { text: NONE_IN_ANY }
  const places = groupBy(
    told.flatMap(({ id, departmentIds }) =>
      (departmentIds.length ? departmentIds : ['']).map(place => ({ place, name: nameOf(id) })),
    ),
    ({ place }) => called.get(place) ?? 'In no department',
  )
  const points = [...places]
    .toSorted(([, one], [, other]) => other.length - one.length)
    .map(([place, theirs]) => `- ${place}: ${theirs.length} (${theirs.map(({ name }) => name).join(', ')})`)
  const isAll = !pointsTold(listed.join('\n')).some(line => AND_MORE.test(line))
  return { text: [`Those ${isAll ? '' : 'that I listed '}by department:`, ...points].join('\n') }
}

/** “Per month?” by itself would be the sales of the company, whatever was asked before. */
function byMonth({ turn }: Thinking, { skill, values }: NonNullable<ReturnType<typeof justLookedUp>>): Piece {
  // "Rent last year?", "and electricity?", "together", "per month": of both
  const uses = lastUses(turn.messages)
  const slot = slotApart(uses)
  const each = uses.map(use => use.values[slot ?? ''])
  const isInOne = uses.length > 1 && slot && skill.takes[slot]?.takesSeveral && each.every(Boolean)
  const next = skill.byMonth?.(isInOne ? { ...values, [slot]: each.join(' and ') } : values)
  const other = turn.skills.find(({ name }) => name === next?.skill)
  if (next && other) return { use: toUse(other, next.values) }
  // a salary is one of a month already
  return slotsOf(skill).some(([, { kind }]) => kind === 'month')
    ? { use: toUse(skill, values) }
    : { text: NOT_BY_MONTH }
}

const whole = (...ways: string[]) =>
  writtenSo(`^(?:(?:and|but|so|ok|ar|r|আর)[\\s,]+)*(?:${ways.join('|')})[^\\p{L}\\p{M}\\p{N}]*$`)

const DEPARTMENT = '(?:department|dept|section|বিভাগ|ডিপার্টমেন্ট|সেকশন)'
const BY_DEPARTMENT = whole(
  `(?:by|per|for each|in each|from) ${DEPARTMENT}`,
  `(?:from |in )?(?:which|what) ${DEPARTMENT}s?(?: (?:are|is|were|was) (?:they|he|she|it)(?: (?:in|from))?)?`,
  `${DEPARTMENT}[ -]?(?:wise|onujayi|অনুযায়ী|ওয়াইজ)`,
  `(?:kon|কোন)(?: (?:kon|কোন))? ${DEPARTMENT} ?(?:e|er|r|theke|এ|ে|ের|এর|থেকে)?(?: (?:koto ?jon|koy ?jon|koyjon|কত ?জন|কয় ?জন))?`,
)
/** "How many people left this year?", "from which dept most?" */
const MOST_IN = whole(
  `(?:from |in )?(?:which|what) ${DEPARTMENT}s? (?:(?:is|was|are|has|had|did) )?(?:the )?(?:most|worst|highest)`,
  `(?:kon|কোন) ${DEPARTMENT} ?(?:e|er|r|theke|এ|ে|ের|এর|থেকে)? (?:(?:sh?obch[ea]y?e|সবচেয়ে) )?(?:besh?i|kharap|বেশি|খারাপ)`,
)
const AVERAGE = '(?:(?:on|in|the) )?(?:average|avg)'
const A_MONTH = '(?:(?:per|a|each|every|by|in a) month|monthly)'
const BY_MONTH = whole(
  `(?:(?:how much|what)(?:['’]?s| is| was)?(?: (?:it|that))? )?(?:${AVERAGE} )?${A_MONTH}(?: ${AVERAGE})?`,
  '(?:(?:gore|গড়ে) )?(?:(?:prot[iy]|per|প্রতি) ?)?(?:mash?e|মাসে)(?: (?:gore|গড়ে))?(?: (?:koto|কত)(?: ?(?:taka|tk|টাকা))?)?',
)
const MOST = '(?:highest|biggest|most|best|lowest|least|worst|smallest)'
/** "Which month was the highest?", "kon mashe beshi?" */
const WHICH_MONTH = whole(
  `(?:which|what) month (?:(?:is|was|had|has) )?(?:the )?${MOST}`,
  '(?:kon|কোন) (?:mash?e?|মাসে?) (?:(?:sh?obch[ea]y?e|সবচেয়ে) )?(?:besh?i|kom|kharap|[bv]h?alo|বেশি|কম|খারাপ|ভালো)(?: (?:chh?ilo|hoise|hoyeche|gese|ছিলো?|হইছে|হয়েছে|গেছে))?',
)
const OF_ALL = whole(
  '(?:(?:in|for|of) )?(?:the )?(?:total|whole|entire|full|all(?: of)?(?: the)?) (?:factory|company|floor|office)',
  '(?:puro|pura|sh?ob|mot|total|পুরো|পুরা|সব|মোট) (?:factory|company|ফ্যাক্টরি|কোম্পানি) ?(?:te|r|er|তে|র|ের)?(?: (?:koto ?jon|koy ?jon|koto|কত ?জন|কয় ?জন|কত))?',
)
const OF_SOMEBODY = /(?<!\p{L})(?:s?he|him|her|his|hers|uni|tini)(?!\p{L})|উনি|তিনি/iu

const NAMED_NOBODY = 'My last answer named nobody, so I don’t know whom you mean. Ask me again with the name.'
const NOT_BY_DEPARTMENT =
  'I can’t split that by department. Ask me for one of them, such as “and in Production?”.'
const NONE_IN_ANY = 'None of those is in a department by now, so I can’t tell.'
const NOT_BY_MONTH = 'I can’t split that by month. Ask me for one of them, such as “and in November?”.'
