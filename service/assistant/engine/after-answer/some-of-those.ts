/*
 * Answers a short request about the list told last by rewriting its lines as text. Once the last
 * skill is known to change nothing and everything said since still speaks of that list, the
 * request is tried against patterns in a fixed order, from the rest of the list down to a single
 * place or a number of lines. Undefined means that it is no such request, or can't be answered
 * from the list. No state is kept besides the messages: running places and exclusions are counted
 * anew from them each time.
 */
import { latinDigits } from '../../../../model/bangla-digits'
import { todayBd } from '../../../../model/dates'
import { joinNames } from '../../../../model/names'
import { WHOLE } from '../../../../model/number-words'
import { LEAVES_OUT, LEFT_OUT_IN_BANGLA } from '../../../kernel/left-out'
import { changes } from '../changes'
import type { Said } from '../engine'
import { placeIn } from '../names/item-named'
import { meantByName } from '../names/meant-by-name'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { dayIn } from './day-told'
import { GOES_ON } from './follow-up'
import { lastSkill } from './last-used'
import { AND_MORE, LINK, pointsTold, THAT_IS } from './points-told'

/**
 * "The first two", "without Sumi", "highest first", "and the rest?" right after a list: some of its lines, or all in another order.
 * By themselves, such words would be looked for all over the company.
 */
export function someOfThose(thinking: Thinking): string | undefined {
  const { call, turn, asked } = thinking
  const { messages } = turn
  const skill = lastSkill(thinking)
  const place = messages.findLastIndex(({ who }) => who === 'skill')
  // one after the other may be asked for
  const since = messages.slice(place + 1).filter(({ who }) => who === 'person')
  // The request being answered is among these too. A single message about something else breaks
  // the chain, so that “and the second?” no longer reaches back to an old list.
  const isOfList = since.every(({ text }) => isOfThose(comparable(text).trim()))
  if (!skill || changes(call, skill) || !isOfList) return undefined
  const points = pointsTold(messages[place]?.text ?? '')
  const listed = points.filter(line => IS_RECORD.test(line))
  // Present only where the list was cut short. From here on it decides whether the end, the order
  // or the completeness of the list may be claimed.
  const more = points.find(line => AND_MORE.test(line))
  const text = comparable(asked.text).trim()
  // Comes before the check for two lines, as the rest can be asked for even where no record was
  // listed.
  if (REST.test(text))
    return more
      ? `There are ${plain(more).replace(/^and /, '')}.`
      : listed.length
        ? 'Those were all that fit what you asked for. If you mean any others, ask me for them in a whole sentence.'
        : 'I’m not sure what you mean by the rest. Ask me for it in a whole sentence.'
  if (ONLY_SOME_SEX.test(text))
    return listed.some(line => OF_PEOPLE.test(line)) || more
      ? 'I can’t tell the women and the men of that list apart.'
      : undefined
  // A list of one line can only answer for its first place, and an empty one for nothing.
  if (listed.length < 2 && !(listed.length && placeAlone(text) === 0)) return undefined
  const isWhole = !more
  if (SORTED.test(text)) return inOrder(listed, text, isWhole)
  const without = withoutIn(text)
  if (without) {
    // “And without PG-1” after “without jamuna” leaves out both, while “without PG-1” alone starts
    // again from the full list.
    const before = IS_MORE.test(text) ? since.slice(0, -1).flatMap(one => withoutIn(one.text) ?? []) : []
    const out = [...before, without].flatMap(names => names.split(AND)).map(name => namedOut(listed, name))
    const left = listed.filter(line => !out.some(({ lines }) => lines.includes(line)))
    // One name that fits no line drops the whole answer, since the others alone would pass for all
    // that was asked.
    if (out.some(({ lines }) => !lines.length)) return undefined
    const names = joinNames(out.map(({ name }) => name))
    return left.length
      ? [
          `Without ${names}, ${isWhole ? 'these are left' : 'I had listed'}:`,
          ...underHeads(messages[place]?.text ?? '', left),
        ].join('\n')
      : `Without ${names}, none ${isWhole ? 'is left' : 'of those that I had listed is left'}.`
  }
  const question = messages.slice(0, place).findLast(({ who }) => who === 'person')?.text ?? ''
  // Counts the current request as well, so the first “and the one before?” gives `listed[1]`, the
  // second `listed[2]`. This holds only where the question was for the latest and the dates run
  // downwards, as `listed[0]` is then what was asked for.
  const back = since.filter(({ text }) => BEFORE_THAT.test(comparable(text).trim())).length
  if (BEFORE_THAT.test(text)) {
    const line =
      LATEST.test(comparable(question)) && areLatestFirst(listed, todayBd(call.now)) && listed[back]
    return line ? `${THAT_IS} ${plain(line)}` : undefined
  }
  const isRanked = RANKED.test(comparable(question)) || (messages[place]?.text ?? '').startsWith('The next ')
  const one = AFTER_THAT.test(text) ? placeAfterThat(since, isRanked) : placeAlone(text)
  // Each script has its own pair of groups, and the pair that didn't match is undefined. Filtering
  // those out brings both to the same places: “the last two” gives “last” and “two”.
  const [, end = '', count = ''] = SOME_AT_END.exec(text)?.filter(part => part !== undefined) ?? []
  // “and last year?” asks for no lines
  const many = WHOLE.get(count.toLowerCase()) ?? Number(latinDigits(count))
  // A count that is no number becomes NaN, which stops here just as 0 does.
  if (one === undefined && !many) return undefined
  const onlyListed = `I listed only ${listed.length} of them. There are ${plain(more ?? '').replace(/^and /, '')}.`
  const isLast = one === -1 || LAST.test(end)
  // The last line told isn't the end of a list that was cut short.
  if (isLast && !isWhole) return onlyListed
  if (one !== undefined) {
    const line = listed.at(one)
    // an item is looked up, so that “it” is that one afterwards
    if (line && HAS_KEY.test(line)) return undefined
    // With the latest on top, “first” and “last” may mean the place or the date, so both ends are
    // told. The second or third place has no such doubt.
    if (line && isWhole && (one === 0 || isLast) && areLatestFirst(listed, todayBd(call.now))) {
      const [latest = '', earliest = ''] = [listed[0], listed.at(-1)].map(end => plain(end ?? ''))
      const ends = [`The latest of those is ${latest}`, `The earliest of those is ${earliest}`]
      return (isLast ? ends : ends.reverse()).join('\n')
    }
    if (line) return `${THAT_IS} ${plain(line)}`
    return isWhole ? `There are only ${listed.length} on that list.` : onlyListed
  }
  return told(
    `The ${isLast ? 'last' : 'first'} ${many} of those:`,
    isLast ? listed.slice(-many) : listed.slice(0, many),
  )
}

/** "Asked for, and not answered yet:" stays above those who only asked for leave: they aren't among those who have it. */
function underHeads(answer: string, left: string[]) {
  // `left` holds the lines as they were told, links included, so they are compared before `plain`
  // strips them. A heading is kept only if a list stands above it and one of its own lines is
  // left; the caller writes the first heading itself.
  const lines = answer.split('\n')
  const isLeft = (line: string) => left.includes(line.slice(2))
  return lines.flatMap((line, at) => {
    if (line.startsWith('- ')) return isLeft(line) ? `- ${plain(line.slice(2))}` : []
    const under = lines.slice(at + 1)
    const end = under.findIndex(one => !one.startsWith('- '))
    const isNextList = lines.slice(0, at).some(one => one.startsWith('- '))
    return isNextList && under.slice(0, end < 0 ? undefined : end).some(isLeft) ? plain(line) : []
  })
}

const withoutIn = (text: string) => WITHOUT.exec(comparable(text).trim())?.slice(1).find(Boolean)
const IS_MORE = writtenSo('^(?:and|ar|আর)(?![\\p{L}\\p{M}])')

/** "Without Sumi" leaves out her line, and "without Nakshi" all invoices to Nakshi Bazar. */
export function namedOut(listed: string[], typed: string) {
  // The record's own name goes first, so that “PG-1” takes out one invoice. Only when that finds
  // nothing is the wider text tried, which holds the customer too. Empty `lines` tell the caller
  // that nobody was meant.
  const called = meantByName(listed, nameIn, typed)
  if (called.length) return { name: joinNames([...new Set(called.map(nameIn))]), lines: called }
  const name = typed.replace(/['’]?s$/iu, '')
  return { name: `“${typed.replace(/['’]s$/iu, '')}”`, lines: meantByName(listed, ofWhomIn, name) }
}

/** "The last one" of those who left is rarely the one at the end of a list that begins with the latest. */
function areLatestFirst(listed: string[], today: string) {
  // Every line must have a day, none later than the one above. Equal neighbours are fine, but the
  // two ends must differ, or there would be no latest and earliest to tell apart.
  const days = listed.flatMap(line => dayIn(line, today) ?? [])
  const isDown = days.every((day, place) => !place || day <= (days[place - 1] ?? day))
  return days.length === listed.length && isDown && days[0] !== days.at(-1)
}

/** “The second one”, “ditiyo ta”: its place, from 0 */
export const placeAlone = (text: string) =>
  placeIn(
    text
      .replace(GOES_ON, '')
      .replace(WHO_IS, '')
      .replace(/(?<![?？\s])[?？\s]+$/u, ''),
  )
/** "Who bought most?", "and who is second?" */
const WHO_IS =
  /^\s*(?:who|which)(?:['’]s| is| was| comes| came) (?=(?:the )?(?:second|third|fourth|fifth)(?: one)?[^\p{L}\p{N}]*$)/iu
/**
 * Has to know each pattern that `someOfThose` answers: a request that is missing here is turned
 * away before its own branch is reached.
 */
const isOfThose = (text: string) =>
  placeAlone(text) !== undefined ||
  [REST, ONLY_SOME_SEX, SORTED, WITHOUT, SOME_AT_END, AFTER_THAT, BEFORE_THAT].some(some => some.test(text))

/** "When is the next holiday?", "and the one after that?", "ar tar porer ta": one further down each time, where one was told before. */
function placeAfterThat(since: Said[], isRanked: boolean) {
  const first = isRanked ? 0 : undefined
  // “The first one” gives 0, and each “the one after that” adds 1. Any other request sets the
  // place anew or clears it, and nothing can follow the last one, whose place is -1.
  return since.reduce<number | undefined>((at, { text }) => {
    const said = comparable(text).trim()
    return AFTER_THAT.test(said) ? (at !== undefined && at >= 0 ? at + 1 : undefined) : placeAlone(said)
  }, first)
}

/**
 * The space after the number tells “[PRO-5 Fire doors]” from “[PG-3]”, where the bracket closes at
 * once.
 */
const HAS_KEY = /^\[[A-Z][A-Z\d]*-\d+ /
/** Other points only tell more of one thing, such as a phone number. */
export const IS_RECORD = /^(?!and [\d,]+ more )(?:.*(?:\]\(|৳)|\*\*\p{Lu}\p{Ll}{2} \d)/u
export const nameIn = (line: string) => plain(line).split(/[:,(]/)[0]?.trim() ?? ''
/** “PG-2701-2, Nakshi Bazar” */
const ofWhomIn = (line: string) => plain(line).split(/: (?=৳|\d)/)[0] ?? ''
/**
 * Joining words split only where they stand alone, so the “ar” in “Karim” doesn't cut the name in
 * two.
 */
const AND = /\s*(?:,|&|(?<!\S)(?:and|ar|o|আর|ও|এবং)(?!\S))\s*/iu

const plain = (line: string) => line.replaceAll(LINK, '$1')
const told = (head: string, lines: string[]) => [head, ...lines.map(line => `- ${plain(line)}`)].join('\n')

function inOrder(listed: string[], text: string, isWhole: boolean) {
  const isByName = /name|নাম/iu.test(text)
  // A line without an amount becomes NaN, and a single one is enough to refuse the sorting.
  const amounts = listed.map(line => Number(/৳\s?(\d[\d,]*(?:\.\d+)?)/.exec(line)?.[1]?.replaceAll(',', '')))
  if (!isByName && amounts.some(Number.isNaN))
    return 'There is no amount with each of those, so I can’t sort them by that.'
  if (!isWhole)
    return 'I can’t sort that list, as I told only some of it: the page that I named has them all.'
  const up = /low|small|least|kom|কম/iu.test(text) ? 1 : -1
  // Sorts the places instead of the lines, so that each amount is still found by the place of its
  // line.
  const places = [...listed.keys()].sort((one, other) =>
    isByName
      ? plain(listed[one] ?? '').localeCompare(plain(listed[other] ?? ''))
      : up * ((amounts[one] ?? 0) - (amounts[other] ?? 0)),
  )
  return told(
    isByName ? 'By name:' : up > 0 ? 'The lowest first:' : 'The highest first:',
    places.flatMap(at => listed[at] ?? []),
  )
}

const BEFORE = '(?:(?:and|ok|so|just|only|show|what about|how about|ar|r|sh?udhu|আর|শুধু)[\\s,]+)*'
/**
 * The request must consist of nothing else, which keeps “first show me the leave policy” out.
 * `BEFORE` captures nothing, so the groups of each way count from 1.
 */
const whole = (...ways: string[]) => writtenSo(`^${BEFORE}(?:${ways.join('|')})[^\\p{L}\\p{M}\\p{N}]*$`)

const REST = whole(
  'the (?:rest|others|other ones|remaining(?: ones)?)(?: of (?:them|it|those))?',
  '(?:baki|বাকি) ?(?:gul[ao]i?|ra|ta|গুলা|গুলো|গুলি|রা|টা)(?: (?:ki|ke|kothay|koi|কি|কে|কোথায়|কই))?',
)
const ONLY_SOME_SEX = whole(
  '(?:the )?(?:women|men|ladies|girls|boys|females?|males?)',
  '(?:meye|mohila|chh?ele|purush|মেয়ে|মহিলা|ছেলে|পুরুষ)(?: ?(?:ra|der|রা|দের))?',
)
const SORTED = whole(
  'sort(?:ed)?(?: (?:it|them|that|this|those))? by (?:the )?(?:name|salary|pay|amount|money|taka|size)s?(?: (?:please|pls))?',
  '(?:the )?(?:highest|lowest|biggest|smallest|largest)(?: ones?)? first',
  '(?:beton|taka|nam|বেতন|টাকা|নাম) ?(?:onujayi|hisabe|diye|অনুযায়ী|হিসাবে|দিয়ে) (?:saja|sort|সাজা)\\S*(?: \\S+)?',
)
const WITHOUT = whole(
  `(?:without|minus|${LEAVES_OUT}) (.{2,60}?)`,
  `(.{2,60}?) (?:ke )?${LEFT_OUT_IN_BANGLA}`,
)
const SOME_AT_END = whole(
  '(?:the )?(first|top|last) ([\\p{L}\\d]{1,6})(?: (?:ones|people|of them|of those))?',
  '(?:(prothom|sh?esh|প্রথম|শেষ)(?:er|ের)? )([\\p{L}\\p{M}\\d]{1,6}?) ?(?:ta|ti|jon|টা|টি|জন)',
)
const AFTER_THAT = whole(
  "(?:when(?:[’']?s| is) |what(?:[’']?s| is) )?(?:(?:the )?(?:next(?: one)?|one)(?: right)? )?after (?:that|this|it)(?: one)?",
  '(?:tar|তার) ?(?:por(?:e)?|পর(?:ে)?)',
  '(?:(?:tar|er|eta?r|ota?r|তার|এর|এটার|ওটার) )?(?:por(?:er)?|পর(?:ের)?) ?(?:ta|ti|টা|টি)(?: (?:kobe|kon ?ta|ki|কবে|কোন ?টা|কি|কী))?',
)
/** "When did they last pay?", "and the one before?", "tar ager ta" */
const BEFORE_THAT = whole(
  '(?:the )?(?:(?:payment|invoice|time|one) )(?:right )?before(?: (?:that|this|it))?',
  '(?:tar|er|তার|এর) ?(?:ager|আগের) ?(?:ta|bar|টা|বার)?(?: (?:kobe|koto|কবে|কত))?',
)
/**
 * Tested on the question that led to the list, not on the request that follows it.
 */
const LATEST = writtenSo('(?<![\\p{L}\\p{M}])(?:last|latest|newest|sh?esh|শেষ)(?![\\p{L}\\p{M}])')
/** "Who earns the most?", "tarpor?" */
const RANKED = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:most|biggest|highest|best|sh?obch[ea]y?e|সবচেয়ে)(?![\\p{L}\\p{M}])',
)
const LAST = writtenSo('^(?:last|sh?esh|শেষ)')
const OF_PEOPLE = /^(?:\[[^\]]+\]\(people:|\p{Lu}[\p{L}.]+ \p{Lu})/u
