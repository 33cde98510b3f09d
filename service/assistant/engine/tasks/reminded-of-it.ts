import { periodText } from '../../../../model/dates'
import { ANY_TIME_OF_DAY } from '../../../kernel/time-of-day'
import { isJustBefore } from '../after-answer/how-it-stands'
import { answerBefore } from '../after-answer/just-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Piece } from '../engine'
import { placesNamed } from '../names/item-named'
import { meantByName, tellingWords } from '../names/meant-by-name'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { AT_WORK, isBeforeIt } from './how-long-before'
import { BEFORE_WHAT } from './reminded-before'
import {
  isOneWork,
  isPoint,
  linesMeant,
  plain,
  questionBefore,
  titleOf,
  withDaysFixed,
} from './title-as-told'

/**
 * "Whose probation ends in January?", "remind me about it on Sunday", "প্রথমটার কথা মনে করিয়ে দিও": a work item called by what was
 * told, as by then nobody knows any more what “it” was.
 */
export function remindedOfIt({ call, turn, last, asked, index }: Thinking): Piece | undefined {
  const text = comparable(asked.text).trim()
  // there was no day in what was told
  if (isBeforeIt(asked.text)) return { text: BEFORE_WHAT }
  const adds = turn.skills.find(({ name }) => name === 'item_add')
  const said = answerBefore(turn)
  const wanted = REMINDS.exec(text)?.slice(1).join(' ')
  if (!adds || !said || wanted === undefined || !isJustBefore(turn, last)) return undefined
  const [hour = ''] = HOUR.exec(wanted) ?? []
  const rest = wanted.replace(hour, ' ')
  const [day, ...others] = daysIn(rest, clockOf(call))
  const [place] = placesNamed(rest)
  const behind = day && rest.slice(day.end).replace(PART_OF_DAY, '')
  const about = (day ? `${rest.slice(0, day.at)} ${behind}` : rest).replace(place?.said ?? '', ' ')
  if (others.length) return undefined
  const isNamed = about.split(/[\s,.!।]+/u).some(word => word && !POINTS.test(word))
  const named = isNamed ? lineCalled(linesMeant(said), about, index) : undefined
  if (isNamed && !named) return undefined
  const lines = named ? [named] : linesMeant(said, place?.at)
  const clock = clockOf(call)
  const told = lines.length === 1 ? daysIn(plain(lines[0] ?? ''), clock) : []
  const ahead = told.find(({ from, to }) => from === to && from > clock.today)
  // "Kamal has no check-in today" is nothing to be reminded of
  if (!ahead && !isPoint(said) && !said.includes('\n- ') && !isOneWork(said)) return undefined
  // of "kal sokal 10 tay", the morning belongs to both
  const [on] = daysIn(wanted, clock)
  const due = day && on ? wanted.slice(on.at, on.end) : hour ? 'today' : ahead && periodText(ahead.from)
  const title = named
    ? nameOf(named)
    : titleOf(lines, withDaysFixed(questionBefore(turn), clock, Boolean(due)))
  if (!title) return undefined
  const values = { title: hour ? `${title}, reminder ${hour}` : title, ...(due && { day: due }), who: 'me' }
  return { use: { id: adds.name, skill: adds.name, values } }
}

/** "The salary one", "বেতনেরটা": of “Pay salaries” and “Pay the salary tax”, the one that is called no more than that. */
function lineCalled(lines: string[], about: string, index: Thinking['index']) {
  const { one, it = one } = THE_ONE.exec(about.trim().replaceAll(/\s+/g, ' '))?.groups ?? {}
  if (!it) return undefined
  const listed = lines.filter(nameOf)
  const called = meantByName(listed, nameOf, it)
  // "beton" is বেতন, and so a salary
  const meant = tellingWords(it).map(word => index.meant(word))
  const isMeant = (line: string) =>
    meant.length > 0 &&
    meant.every(stems => tellingWords(nameOf(line)).some(({ stem }) => stems.includes(stem)))
  const found = called.length ? called : listed.filter(isMeant)
  const length = (line: string) => tellingWords(nameOf(line)).length
  const [first, next] = found.toSorted((one, other) => length(one) - length(other))
  return first && (!next || length(next) > length(first)) ? first : undefined
}
const nameOf = (line: string) => /\[([^\]]+)\]/.exec(line)?.[1] ?? ''
const THE_ONE = writtenSo(
  '^(?:(?:about|of|on) )?(?:the )?(?<one>[\\p{L}\\p{M} ]{2,40}?) one$',
  '|^(?:(?:amake|আমাকে) )?(?<it>[\\p{L}\\p{M} ]{2,40}?)(?: ?(?:e?r|এর|ের))? ?(?:ta|টা)(?:r|র)?(?: (?:kotha|কথা))?$',
)

/** "At 4", "in an hour", "1 ghonta por": the item itself says it, as any reminder does */
const HOUR = new RegExp(
  `(?:(?:before|after|at|during) ${AT_WORK}|(?:this|in the) (?:morning|afternoon|evening))(?!\\p{L})|(?:(?:at|around|by) )?(?:${ANY_TIME_OF_DAY.source})|(?<!\\p{L})in (?:an?|half an|\\d{1,3}|\\p{L}+) (?:hours?|hrs?|min(?:ute)?s?)(?!\\p{L})|(?<![\\p{L}\\p{M}])[\\p{L}\\p{M}\\p{N}]+ (?:gh?[ao]nta|min(?:ute)?|ঘণ্টা|ঘন্টা|মিনিট) (?:pore?|পরে?)(?![\\p{L}\\p{M}])|(?<![\\p{L}\\p{M}])(?:sh?okale?|সকালে?)(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Sunday morning": it stands on the list for the whole day */
const PART_OF_DAY = /^ (?:morning|noon|afternoon|evening)(?!\p{L})/iu

const REMINDS = writtenSo(
  '^(?:(?:ok(?:ay)?|and|please|pls|so|then|can you|could you)[\\s,]+)*remind me(?![\\p{L}\\p{M}])()(.*)$',
  '|^(.*?)(?:(?:mone kor(?:iy?e|a[iy]?[ea]?|ay)|মনে কর(?:িয়ে|ায়ে?|াইয়া)) (?:[dদ])[\\p{L}\\p{M}]+|mone kora(?:i?y?(?:o|en)|n|ben)|মনে করা(?:ও|ন|বেন|ইও|য়েন|ইয়েন))(?![\\p{L}\\p{M}])(.*)$',
)
/** All that may stand around the day, where nothing is named */
const POINTS = writtenSo(
  '^(?:about|of|on|to|that|it|this|him|her|them|these|those|again|too|please|pls|then',
  '|e|te|এ|তে|(?:[oe]|she|oi|ei)ta(?:r|ke)?|tar|[oe]r|[oe]der|tader|kotha|jonno|niye|bepare|byapare|amake|ektu|abar|tahole',
  '|(?:[ওএ]|সে|ওই|এই)টা(?:র|কে)?|তার|[ওএ]র|[ওএ]দের|তাদের|কথা|জন্য|নিয়ে|ব্যাপারে|আমাকে|একটু|আবার|তাহলে|r|er|র|এর)$',
)
