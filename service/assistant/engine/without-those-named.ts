import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { eachNamed } from '../../kernel/each-named'
import { HOURS, TAKA } from '../../kernel/figure'
import { namedIn, WITHOUT } from '../../kernel/left-out'
import { everyone } from '../../people'
import { WITH } from './after-answer/counted-again'
import { GOES_ON } from './after-answer/follow-up'
import { usesIn } from './after-answer/how-it-stands'
import { AND_MORE, pointsTold } from './after-answer/points-told'
import { IS_RECORD, namedOut, nameIn } from './after-answer/some-of-those'
import { changes } from './changes'
import { clockOf } from './days/company-clock'
import { daysIn } from './days/read-days'
import type { Said, Turn } from './engine'
import { type FigureTold, figuresTold } from './figure-told'
import { isKnownWord } from './learned'
import { idsOf } from './messages/not-for'
import { firmsNamed } from './names/firms-named'
import { wayHeld } from './reading/held-together'
import { comparable, wordsOf } from './reading/read-words'
import { indexOf } from './reading/skill-index'
import { writtenSo } from './reading/written-so'
import { textOf } from './several-figures'

type Answer = Extract<Said, { who: 'skill' }>

/**
 * "Tax kept back in December?", "without Ayesha", "and in November?": no skill has to know how to leave somebody out, as the lines of
 * its answer tell what is left. Where they don't, `kept` is what is still in it.
 */
export function withoutThoseNamed(call: ReadCall, turn: Turn, all: Said[]): { turn: Turn; kept?: string } {
  const place = turn.messages.findLastIndex(({ who }) => who === 'person')
  const uses = usesIn(turn.messages.slice(place))
  const isLookedUp = uses.every(use =>
    turn.skills.some(skill => skill.name === use.skill && !changes(call, skill)),
  )
  const { without, isSaidNow } = (uses.length && isLookedUp && leftOutIn(call, all)) || {}
  // a skill that can leave it out has done so
  const isTaken = uses.some(({ values }) =>
    Object.entries(values).some(
      ([slot, value]) => slot !== 'limit' && WITHOUT.test(comparable(String(value))),
    ),
  )
  // what was only searched for tells no figure
  if (!without || isTaken || uses.some(({ skill }) => skill === 'find')) return { turn }
  const names = eachNamed(namedIn(without)).map(name => name.replace(/^(?:the|our) /i, ''))
  if (names.some(name => NO_RECORD.test(name))) return { turn }
  const kept = namedIn(without)
  const answers = turn.messages.slice(place).filter(said => said.who === 'skill')
  // whom to ask, or how something is done, is told of nobody
  if (!answers.some(({ text }) => figuresTold(text).length || pointsTold(text).length)) return { turn }
  if (names.some(name => SUCH_ONES.test(name))) return { turn, kept }
  const isMeant = (name: string) =>
    answers.some(({ text }) => {
      const listed = listedIn(text)
      const { length } = namedOut(listed, name).lines
      // "leads without a call": each line says that it had none
      return length > 0 && (length < listed.length || !isCommon(call, name))
    }) || isKnown(call, name)
  // "who is without a TIN?" leaves nobody out
  if (isSaidNow && !names.every(isMeant)) return { turn }
  // all was asked of the very one who was to be left out
  if (uses.some(({ values }) => Object.values(values).some(value => isOneOf(names, value))))
    return { turn, kept }
  const messages = turn.messages.map((said, at) =>
    at > place && said.who === 'skill' && !said.failed ? withoutNamed(call, said, names) : said,
  )
  return messages.includes(undefined)
    ? { turn, kept }
    : { turn: { ...turn, messages: messages.flatMap(said => said ?? []) } }
}

/** "Without the late ones" */
const SUCH_ONES = /^\p{L}+ ones$/u
const isOneOf = (names: string[], value: unknown) =>
  names.some(name => comparable(String(value)).toLowerCase().split(' ').includes(name.toLowerCase()))
const isCommon = (call: ReadCall, name: string) =>
  wordsOf(comparable(name)).some(word => isKnownWord(indexOf(call.modules.skills), word))
const isKnown = (call: ReadCall, name: string) =>
  idsOf(call, name).length > 0 || firmsNamed(call, name, wordsOf(comparable(name))).length > 0

/** What an answer is before, and no line of it */
const NO_RECORD = writtenSo('(?<![\\p{L}\\p{M}])(?:tax|vat|deductions?|pay|কর|ট্যাক্স|ভ্যাট)(?![\\p{L}\\p{M}])')

/** What they leave out by what they just said, or said before and go on from: "and in november?", "together" */
function leftOutIn(call: ReadCall, messages: Said[]) {
  const said = messages.flatMap(({ who, text }) => (who === 'person' ? comparable(text).trim() : []))
  const now = said.pop() ?? ''
  const [without] = WITHOUT.exec(now) ?? []
  if (without) return { without, isSaidNow: true }
  const skillsOf = (some: Said[]) => new Set(usesIn(some).map(({ skill }) => skill))
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const [skill, ...others] = skillsOf(messages.slice(place))
  if (others.length || !skill) return undefined
  let before = messages.slice(0, place)
  for (let text = now; isStillSo(call, text); ) {
    const at = before.findLastIndex(({ who }) => who === 'person')
    if (at < 0 || [...skillsOf(before.slice(at))].some(name => name !== skill)) return undefined
    text = comparable(before[at]?.text ?? '').trim()
    before = before.slice(0, at)
    const [found] = WITHOUT.exec(text) ?? []
    if (!found) continue
    // "… without Ayesha", "and Ayesha?"
    const isNamed = eachNamed(namedIn(found)).some(name => now.includes(name))
    return isNamed ? undefined : { without: found, isSaidNow: false }
  }
  return undefined
}

const isStillSo = (call: ReadCall, text: string) =>
  !WITH.test(text) &&
  (GOES_ON.test(text) || wayHeld(text) !== undefined || ON_AVERAGE.test(text) || isOnlyTime(call, text))
const ON_AVERAGE = /^(?:(?:and|so) )?(?:on average|per month)[^\p{L}]*$/iu

/** "And in november?", "ar december e" */
export const isOnlyTime = (call: ReadCall, text: string) =>
  text.length < 60 &&
  text.split(' ').length < 6 &&
  !WITHOUT.test(text) &&
  !wayHeld(text) &&
  daysIn(text, clockOf(call)).length > 0

/** Nothing where it can't be told without them. */
function withoutNamed(call: ReadCall, said: Answer, names: string[]): Answer | undefined {
  const points = pointsTold(said.text)
  const listed = listedIn(said.text)
  const isWhole = !points.some(line => AND_MORE.test(line))
  const out = names.map(name => linesOf(call, listed, name))
  const lines = new Set(out.flatMap(one => one.lines))
  if (!isWhole) return undefined
  if (!lines.size) return listed.length || TELLS_NONE.test(said.text) ? said : undefined
  const left = listed.filter(line => !lines.has(line))
  const called = joinNames([...new Set(out.flatMap(one => (one.lines.length ? one.name : [])))])
  const [head = ''] = said.text.split('\n')
  if (!left.length)
    return {
      ...said,
      text: `Without ${called}, nothing is left of this: ${plain(head)}`,
      figures: { main: null },
    }
  const lists = listsIn(said.text)
  if (lists.length > 1) {
    if (lists.some(({ head }) => figuresTold(head).some(isAmount))) return undefined
    const rest = lists.flatMap(({ head, lines: all }) => {
      const some = all.filter(line => !lines.has(line))
      return some.length || !all.length ? [withCount(head, all, some), ...some.map(line => `- ${line}`)] : []
    })
    return { ...said, text: [`Without ${called}:`, '', ...rest].join('\n'), figures: { main: null } }
  }
  const told = left.map(line => `- ${line}`)
  const total = totalOf(head, listed, left)
  if (!total) {
    if (figuresTold(head.replace(LIMIT, '')).some(isAmount)) return undefined
    // what all came to isn't what is left
    const rest = withCount(head, listed, left)
    const text = [`Without ${called}:`, ...(isOne(head, rest, left) ? [] : ['', rest]), ...told].join('\n')
    return { ...said, text, figures: { main: null } }
  }
  const { before, now } = total
  const average = { size: Math.round(now.size / left.length / 100) * 100, unit: now.unit }
  const isAverage = ({ size, unit }: FigureTold) =>
    unit === TAKA && unit === before.unit && size === Math.round(before.size / listed.length / 100) * 100
  const others = figuresTold(head).filter(one => isAmount(one) && one.size !== before.size)
  const isKnown = others.every(isAverage)
  const [oldAverage] = others
  const counted = withCount(replaced(head, textOf(before), textOf(now)), listed, left)
  const first =
    isKnown && !isOne(replaced(head, textOf(before), textOf(now)), counted, left)
      ? `Without ${called}: ${oldAverage ? replaced(counted, textOf(oldAverage), textOf(average)) : counted}`
      : `Without ${called}, it is **${textOf(now)}**:`
  const figures = Object.fromEntries(
    Object.entries(said.figures ?? {}).map(([of, one]) => [
      of,
      one?.size === before.size ? now : one && isKnown && of === 'average' ? average : null,
    ]),
  )
  return { ...said, text: [first, ...told].join('\n'), figures }
}

/**
 * "7 people on leave: …", "Asked for, and not answered yet: …": who only asks isn't among those who have it, nor where the first line tells
 * of nobody. What stands below all lists is told of the whole.
 */
function listsIn(text: string) {
  const lists: { head: string; lines: string[] }[] = []
  for (const line of text.split('\n'))
    if (!line.startsWith('- ')) lists.push({ head: line, lines: [] })
    else lists.at(-1)?.lines.push(line.slice(2))
  return lists.slice(0, lists.findLastIndex(({ lines }) => lines.length) + 1)
}

const listedIn = (text: string) =>
  pointsTold(text).filter(line => !AND_MORE.test(line) && (IS_RECORD.test(line) || figuresTold(line).length))

/** "10 people earn more than ৳50,000" */
const LIMIT = / than ৳[\d,]+/
const isAmount = ({ unit }: FigureTold) => unit === TAKA || unit === HOURS || unit === 'day'
export const TELLS_NONE = /^(?:No(?:body| one|ne|thing)?|There (?:is|are) no)(?!\p{L})/u
const plain = (text: string) => text.replaceAll('**', '').replace(/:$/, '.')
const replaced = (text: string, before: string, now: string) => text.replace(before, () => now)

/** "10 people": as many as are listed */
export const withCount = (head: string, { length }: string[], left: string[]) =>
  head.replace(new RegExp(`(?<![\\d,.৳])${length}( people)?(?= \\p{Ll}|[,.:])`, 'u'), (_, people = '') =>
    left.length === 1 && people ? '1 person' : `${left.length}${people}`,
  )

/** "3 people earn" is no sentence about one. */
const isOne = (head: string, counted: string, { length }: string[]) =>
  length === 1 && head !== counted && /^\d/.test(head)

/** Of what the lines add up to, which the answer tells above them */
function totalOf(head: string, listed: string[], left: string[]) {
  for (const before of figuresTold(head).filter(isAmount)) {
    const of = (line: string) => figuresTold(line).filter(({ unit }) => unit === before.unit)
    for (const sizeOf of [
      (line: string) => of(line)[0]?.size ?? 0,
      (line: string) => sumOf(of(line), ({ size }) => size),
    ])
      if (sumOf(listed, sizeOf) === before.size)
        return { before, now: { size: sumOf(left, sizeOf), unit: before.unit } }
  }
  return undefined
}

/** Those that are somebody's, of all in a group, or called so. */
function linesOf(call: ReadCall, listed: string[], name: string) {
  const found = namedOut(listed, name)
  if (found.lines.length) return found
  const called = new Set(idsOf(call, name).map(id => everyone(call).nameOf(id)))
  const isTheirs = (line: string) =>
    called.has(nameIn(line)) || WHO_HAS_IT.some(form => called.has(form.exec(line)?.[1] ?? ''))
  return { name, lines: listed.filter(isTheirs) }
}
/** "[PRO-5 Fire doors](projects:3): Mizanur Rahman, Sun 31 Jan", "[Open their service book · Anika Tabassum](training:6): …" */
const WHO_HAS_IT = [/\]\([^)]*\): ([^,]+)/, / · ([^\]·]+)\]/]

/**
 * "Without Ayesha", answered from the list, and then "and in november?" or "and with her?": what is asked is the question before, and
 * not Ayesha's part of it.
 */
export function withoutLeavingOut(call: ReadCall, turn: Turn): Turn {
  const { messages } = turn
  const now = messages.findLastIndex(({ who }) => who === 'person')
  const textAt = (at: number) => comparable(messages[at]?.text ?? '').trim()
  const isLeavingOut = (at: number) => {
    const answer = messages[at + 1]
    return (
      messages[at]?.who === 'person' &&
      WITHOUT.test(textAt(at)) &&
      answer?.who === 'vexo' &&
      !answer.uses?.length &&
      answer.text.startsWith('Without ')
    )
  }
  const isAgain = (at: number) => WITH.test(textAt(at)) && isLeavingOut(at - 2)
  const next = (at: number) => messages.findIndex(({ who }, place) => place > at && who === 'person')
  const isDropped = (at: number) =>
    isLeavingOut(at) && (isAgain(next(at)) || isOnlyTime(call, textAt(next(at))))
  if (!messages.some((_, at) => isDropped(at))) return turn
  const asked = messages.slice(0, Math.max(0, now - 2)).findLast(({ who }) => who === 'person')
  return {
    ...turn,
    messages: messages.flatMap((said, at) =>
      isDropped(at) || (at && isDropped(at - 1))
        ? []
        : at === now && asked && isAgain(at)
          ? { ...said, text: asked.text }
          : said,
    ),
  }
}
