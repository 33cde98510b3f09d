import { todayBd } from '../../../../model/dates'
import { likelySkillsFor } from '../learned'
import { placeIn } from '../names/item-named'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { A_DAY, dayIn } from './day-told'
import { endAsked } from './first-or-last'
import { justLookedUp } from './last-used'
import { notToItsEnd } from './most-of-those'
import { asksDetail } from './names-no-thing'
import { AND_MORE, LINK, lastTold, pointsTold, THAT_IS } from './points-told'

/**
 * "Who joined this year?", "who was the first?", "konta sobar age?": whoever or whatever has the earliest day, wherever it stands on the
 * list. Many begin with the latest.
 */
export function firstOfThose(thinking: Thinking): string | undefined {
  const { call, turn, asked } = thinking
  const text = comparable(asked.text).trim()
  const { inEnglish, which = inEnglish } = WHEN_IS_ONE.exec(text)?.groups ?? {}
  // "which of my customers bought uniforms?", "when was the last?": the latest, which may stand on top
  const isLatest = which !== undefined && WAS_LAST.test(text)
  if (which && !isLatest && justLookedUp(thinking)) return dayOfOne(thinking, which)
  const wanted = isLatest ? 'last' : endAsked(text)
  if (!wanted || !justLookedUp(thinking)) return undefined
  const isFirst = wanted === 'first'
  const points = pointsTold(lastTold(turn.messages)).map(line => line.replaceAll(LINK, '$1'))
  const listed = points.filter(line => !AND_MORE.test(line))
  const today = todayBd(call.now)
  const isOfEnd = ENDS.test(text)
  const known = listed.flatMap(line => {
    const at = momentIn(line, today, isOfEnd)
    return at === undefined ? [] : { line, at }
  })
  const [first, ...others] = known
  if (first && points.length === 1) return `There is only one on that list: ${first.line}`
  if (!first) return listed.length > 1 ? NO_DAY : undefined
  const isInOrder = known.every(({ at }, place) => !place || at >= (known[place - 1]?.at ?? at))
  if (listed.length < points.length && !(isFirst && isInOrder)) return notToItsEnd(wanted)
  const end = others.reduce((end, { at }) => (isFirst ? Math.min : Math.max)(end, at), first.at)
  const those = known.length < listed.length ? 'Of those with a day' : 'Of those'
  return atOneEnd(
    known.flatMap(({ line, at }) => (at === end ? line : [])),
    those,
  )
}

/** The one line that stands at the end of a list by day, or all that do */
export const atOneEnd = ([first, ...level]: string[], those = 'Of those') =>
  level.length
    ? ['These of them have the same day:', ...[first, ...level].map(line => `- ${line}`)].join('\n')
    : `${those}, it is ${first}`

/** "Who is on leave next week?", "when does the first one end?", "prothom jon kobe": the line that stands there, where it has a day */
function dayOfOne({ turn, asked, index, request, last }: Thinking, which: string) {
  // "who joined this month?", "when does the first one finish probation?": not on the day when they joined
  const [likeliest] = likelySkillsFor(index, request)
  const isOther = likeliest?.skill && likeliest.skill.name !== last?.skill && likeliest.chance > SURELY
  if (isOther && !asksDetail(request)) return undefined
  const points = pointsTold(lastTold(turn.messages))
  const place = placeIn(which) ?? 0
  const line = place < 0 && points.some(one => AND_MORE.test(one)) ? undefined : points.at(place)
  // when somebody paid is not when the next is due
  if (line && DUE.test(asked.text) && !DUE.test(line))
    return 'My last answer doesn’t say when that is due. Ask me in a whole sentence, with its name.'
  return line && A_DAY.test(line) ? `${THAT_IS} ${line.replaceAll(LINK, '$1')}` : undefined
}

const SURELY = 0.8
const DUE = /\b(?:due|late)\b/i

/** "Whose probation ends soon?", "when does Anika's end?", "Hasina koto minute?": her line of that list, where it tells that */
export function detailOfOne(thinking: Thinking): string | undefined {
  const { turn, request } = thinking
  const [who, ...others] = request.people
  if (!who || others.length || !asksDetail(request) || !justLookedUp(thinking)) return undefined
  const told = pointsTold(lastTold(turn.messages))
  const [line, ...more] = told.filter(one => one.startsWith(`[${who.text}]`))
  const rest = `${request.text.slice(0, who.at)} ${request.text.slice(who.end)}`
  const tells = ASKS_TIME.test(rest) ? A_TIME : ASKS_DAY.test(rest) ? A_DAY : undefined
  return line && told.length > 1 && !more.length && tells?.test(line)
    ? `${THAT_IS} ${line.replaceAll(LINK, '$1')}`
    : undefined
}
const ASKS_TIME = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:minutes?|hours?|minit|ghonta|মিনিট|ঘণ্টা|ঘন্টা)(?![\\p{L}\\p{M}])',
)
const ASKS_DAY = writtenSo('(?<![\\p{L}\\p{M}])(?:when|kobe|কবে)(?![\\p{L}\\p{M}])')
const A_TIME = /\d[hm]\b/
const WAS_LAST = writtenSo(
  '^(?:(?:and|so) )?when was the last|(?:sh?esh|শেষ)(?:er|ের)? ?(?:ta|bar|টা|বার)(?:r|র)? (?:kobe|কবে) (?:chh?ilo|silo|ho[iy]\\S*|ছিল|হয়েছে)',
)
const WHEN_IS_ONE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:when|until when|how long|for how long) (?:is|does|do|was|did|will|has) (?<inEnglish>the (?:first|second|third|last)(?: one)?)(?: \\p{L}+){0,3}',
  '|(?<which>(?:prothom|ditiyo|tritiyo|sh?esh|প্রথম|দ্বিতীয়|তৃতীয়|শেষ)(?:er|ের)? ?(?:jon|ta|ti|জন|টা|টি))(?:er|r|ের|র)? (?:kobe|koto ?din|koydin|কবে|কত ?দিন|কয় ?দিন)(?: [\\p{L}\\p{M}]+){0,2})[^\\p{L}\\p{M}\\p{N}]*$',
)

/** The day that a line tells, of several days the first or the last, or else the time of day */
function momentIn(line: string, today: string, isOfEnd: boolean) {
  const [start = '', end] = line.split(' – ')
  const [year = ''] = (!/ \d{4}$/.test(start) && /(?<=^\d{1,2} \p{Lu}\p{Ll}{2} )\d{4}/u.exec(end ?? '')) || []
  const day = end === undefined ? dayIn(line, today) : dayIn(isOfEnd ? end : `${start} ${year}`.trim(), today)
  const [, hours, minutes] = /\bat (\d{1,2}):(\d\d)\b/.exec(line) ?? []
  return day ?? (hours ? 60 * Number(hours) + Number(minutes) : undefined)
}

export const NO_DAY = 'There is no one day with each of those, so I can’t tell which comes first.'

const ENDS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:ends?|ended|finish\\p{L}*|back|over|expires?|sh?esh ho\\p{L}+|শেষ হ)',
)
