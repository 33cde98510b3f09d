import { joinNames } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { lastUses } from '../after-answer/how-it-stands'
import { lastTold, pointsTold, toldRightBefore } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { DONE, GONE, isOfCard, type Turn, type Use, WITHOUT_YES } from '../engine'
import { keyToldIn } from '../names/item-named'
import { isHeard } from '../names/meant-by-name'
import { peopleNamed } from '../names/people-named'
import { milestoneTold } from '../names/work-told'
import { comparable, saysMuch, type Word, wordsOf } from '../reading/read-words'
import { CODE } from '../reading/record-codes'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { isFoundByChance } from '../search-instead'
import { OF_THEMSELVES } from './goes-on-with-talk'
import { leaveToldOf } from './leave-told'
import { isOfAnyWork, ofWhatUnsaid } from './of-what-unsaid'
import { placeForThing, thingUnsaid } from './thing-unsaid'
import { leaveAskedFor, whoseThing } from './whose-thing'

/** "Who hasn't finished needle safety?", "remind them to finish it by Sunday": the message says which course. */
export function withJustToldNamed(call: ReadCall, { messages, skills }: Turn, use: Use): Use {
  const { what, others, ...rest } = use.values
  if (typeof what !== 'string') return use
  const told = justToldOf(call, messages, others ? undefined : rest.who)
  // "which bank lines are to be sorted?", "bolo aj shesh korte": of several, one can't tell which
  const isOneOfThem = told.names.length > 1 && !isOfMany(what)
  // "what is due this week?", "tell Tanvir I need one more day": not with what is his
  const isOfWriter = told.isTheirs && OF_WRITER.test(what)
  // “The company spent ৳23,750 on travel” is about that, and not about the one truck below it
  const isOfSum = SPENT.test(lastTold(messages))
  const { names, isTheirs, isReaders } =
    isOneOfThem || isOfWriter || isOfSum || isFoundByChance({ messages }) ? NOTHING_TOLD : told
  const [only = '', ...more] = names
  const unsaid = ofWhatUnsaid(call, what)
  const isOfOnly = () =>
    only !== '' &&
    !more.length &&
    (unsaid === 'rest' ||
      (isReaders && use.skill !== 'item_add' && isOfOtherWords(call, what, only)) ||
      ((isTheirs || pointsTold(lastTold(messages)).length === 1) && thingUnsaid(what)?.isMany === false) ||
      isPartOf(call, what, only))
  // "has Nusrat approved my leave?", "ask her to hurry"
  const isOfDone = unsaid === 'rest' && !only && justDoneWith(call, messages, use) !== undefined
  const isLacking = unsaid === 'work' || unsaid === 'matter' || isOfDone
  // "renew it, 25 Feb is the last day" has its name by now
  if ((!isLacking && !isOfOnly()) || (only && what.includes(only))) return use
  const leave =
    unsaid === 'matter' && (!only || ASKS_LEAVE.test(only)) && leaveToldOf(call, messages, rest.who)
  const it =
    leave ||
    (only
      ? joinNames(names.map(name => leaveAskedFor(call, name, use.values) ?? `“${name}”`))
      : justDoneWith(call, messages, use))
  const isKnown = isOfTheirChat({ messages, skills }, rest.who)
  if (!it || (isKnown && !others)) {
    // also where what they had asked wasn't answered
    const isSince = messages.filter(({ who }) => who === 'person').length > 1
    const takesIt = skills.find(({ name }) => name === use.skill)?.takes.it
    if (unsaid === 'matter' && !isKnown && isSince && takesIt)
      return { ...use, values: { ...use.values, it: 'unsaid' } }
    const isAsked = others || (!isKnown && isSince)
    return isAsked ? { ...use, values: others ? { ...rest, others } : rest } : use
  }
  // "has anyone called Faisal Chowdhury?", "ask Tasnim to do it before lunch": nobody is “it”
  const isSomebody = names.length === 1 && lastTold(messages).includes(`[${names[0]}](leads:`)
  if (isSomebody && thingUnsaid(what) && skills.find(({ name }) => name === use.skill)?.takes.it)
    return { ...use, values: { ...use.values, it: 'unsaid' } }
  const [begin = ''] = /^A reminder: /.exec(what) ?? []
  if (isSomebody && !begin && ONLY_CALLS.test(what))
    return { ...use, values: { ...use.values, what: what.replace(ONLY_CALLS, `$& ${only}`) } }
  const place = placeForThing(what.slice(begin.length))
  return { ...use, values: { ...use.values, what: begin + place.withThing(it) } }
}

/** What was written to them or by them last, they know, unless its card was refused: “Hasina Banu: Can I leave at 4?”, "tell Hasina yes" */
export function isOfTheirChat({ messages, skills }: Pick<Turn, 'messages' | 'skills'>, who: unknown) {
  const last = lastUses(messages).at(-1)
  const isOfChat = skills.find(({ name }) => name === last?.skill)?.module === 'chat'
  const isListed = () =>
    lastTold(messages)
      .toLowerCase()
      .includes(`[${String(who).toLowerCase()}`)
  const found = messages.findLastIndex(said => said.who === 'skill' && said.use === last?.id)
  const isRefused =
    found >= 0 &&
    messages
      .slice(found)
      .some((said, place) => (place ? said.text.startsWith(WITHOUT_YES) : isOfCard(said, [GONE])))
  return isOfChat && !isRefused && (last?.values.who === who || isListed())
}

/** "Did Tasnim call Nasrin?", "tell her to call today" */
const ONLY_CALLS =
  /^(?:(?:to|please) )*(?:call|phone|ring|visit|meet|email)(?=[^\p{L}\p{N}]*$| (?:to(?:day|morrow)|now|again|on|by|before|at)(?!\p{L}))/iu
const SPENT = /\bspent \*\*৳/u
/** "Sumi Rani Das asks for sick leave, Tue 16 Feb" is no name of it. */
const ASKS_LEAVE = / asks for .*leave/
const OF_WRITER = writtenSo(
  '^(?:that )?(?:i|we|ami|amra|amar|আমি|আমরা|আমার) (?:need|want|will|can|am|are|lag|par|chai|[\\p{L}\\p{M}]+ ?(?:lag|chai|lack|লাগ|চাই))',
)

/** "Send the size set by courier" is late, "bolo aj courier kore dite": all that it says is a part of that work, and not what to send. */
function isPartOf(call: ReadCall, what: string, name = '') {
  if (!KEY_FIRST.test(name)) return false
  const { own, said, held } = sharedWith(call, what, name)
  return said.length > 0 && 2 * said.length < own.length && held.length === said.length
}

/** "MER-8" is Rakib's, "tell Rakib I checked it, two are missing": whoever has more than one such work can't tell which. */
function isOfOtherWords(call: ReadCall, what: string, name = '') {
  if (!KEY_FIRST.test(name) || OF_THEMSELVES.test(comparable(what))) return false
  const { own, said, held } = sharedWith(call, what, name)
  return said.length > 0 && 2 * held.length < own.length
}

/** "MER-4 Send the size set by courier" is late, "ask why the size set hasn't gone yet": its reader knows which work that is. */
export const namesWork = (call: ReadCall, what: string, name: string) =>
  sharedWith(call, what, name).held.length > 1

function sharedWith(call: ReadCall, what: string, name: string) {
  const text = comparable(what.replace(/^A reminder: /, ''))
  const days = daysIn(text, clockOf(call))
  const tells = (word: Word) => saysMuch(word) && !isOfAnyWork(word)
  const own = wordsOf(comparable(name.replace(KEY_FIRST, ''))).filter(tells)
  const said = wordsOf(text).filter(word => tells(word) && !isAmong(days, word))
  return { own, said, held: said.filter(word => own.some(one => isHeard(word, one))) }
}

const KEY_FIRST = new RegExp(`^${CODE} `, 'i')

/** "Approve Sumi's leave" (done), "tell her I approved it"; "what leave did I ask for?", "ask Nusrat to approve it" */
function justDoneWith(call: ReadCall, messages: Turn['messages'], { values }: Use) {
  const told = lastTold(messages)
  const { whose = '', thing } = DONE_FOR.exec(told)?.groups ?? {}
  if (thing) return whoseThing(call, whose, thing, values)
  return ownLeaveTold(messages) ?? keyToldIn(messages)
}

/** "Is my leave approved?" (one that waits), "remind Tanvir": that one */
export function ownLeaveTold(messages: Turn['messages']) {
  const [leave, ...others] = [...lastTold(messages).matchAll(OWN_LEAVE)]
  return leave && !others.length ? `my ${leave.groups?.kind} on ${leave.groups?.days}` : undefined
}

const DONE_FOR = new RegExp(`^${DONE}\\p{Lu}\\p{L}+ (?<whose>[^'’]+)['’]s (?<thing>[^.]+)`, 'u')
const OWN_LEAVE = /^- \[(?<days>[^\]]+)\]\(time:\d+\): (?<kind>[a-z ]*leave)/gm

/** What the answer right before this is about: its first line names it, or all that it lists; of several people's, only the reader's own. */
export function justToldOf(call: ReadCall, messages: Turn['messages'], reader: unknown) {
  const [one, ...more] = reader ? peopleNamed(call, String(reader)).people : []
  const told = toldOfReader(messages, more.length ? undefined : one?.name)
  const [first = '', second = ''] = told.split('\n')
  const isList = [first, second].every(line => line.startsWith('- '))
  const [, job] = OPEN_JOB.exec(told) ?? []
  const milestone = milestoneTold(messages, told)
  const [, name] = (!isList && NAMED.exec(told)) || []
  const points = pointsTold(told)
  const theirs = one && !more.length ? points.filter(point => point.includes(one.name)) : []
  const isTheirs = theirs.length > 0 && theirs.length < points.length
  const [only = '', ...others] = points
  const [, bold, quoted = bold] = (!others.length && CALLED_IN_LINE.exec(only)) || []
  const nameIn = (point: string) => {
    const { day, at } = INTERVIEW.exec(point)?.groups ?? {}
    return day ? `Interview on ${day}, ${at}` : (NAMED.exec(point)?.[1] ?? quoted ?? '')
  }
  const listed = [...new Set((isTheirs ? theirs : points).map(nameIn))]
  const isReaders = one !== undefined && !more.length && told.includes(one.name)
  // "how is the sixth floor?" (late: the fire doors, with Mizanur), "tell Mizanur to hurry": with those
  const [work = ''] = theirs.length === 1 ? listed : []
  if (name && KEY_FIRST.test(work)) return { names: [work], isTheirs, isReaders }
  const subject = job ? `Applicants for ${job}` : (milestone ?? name)
  const names = subject ? [subject] : listed.length <= MOST_NAMED ? listed : []
  const isKnown = names.every(one => one && !ONLY_WHEN.test(one) && !peopleNamed(call, one).people.length)
  return { names: isKnown ? names : [], isTheirs: isTheirs && !name && names.length === 1, isReaders }
}
const NOTHING_TOLD: ReturnType<typeof justToldOf> = { names: [], isTheirs: false, isReaders: false }
/** "[Accounts officer](hiring:2) is open: 6 applicants": they are spoken of, and not the job */
export const OPEN_JOB = /^\[([^\]]+)\]\(hiring:\d+\) is open: [\d,]+ applicants?/u
export const isOfMany = (what: string) => MANY.test(what)
const MANY = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:them|these|those|they|all|both|duita|sh?ob|\\S*gul[ao]|দুইটা|সব|\\S*গুল(?:া|ো))(?![\\p{L}\\p{M}])',
)
const MOST_NAMED = 5
/** "Jan 3", "20 Jan – 21 Jan", "November 2026" */
const ONLY_WHEN = /^(?:\p{L}{3} \d|\d+ \p{L}{3}(?!\p{L})|\p{L}+ \d{4}$)/u

/** "Did the size set go?" is answered with two items: "ask Sajid when it goes" is about his. */
function toldOfReader(messages: Turn['messages'], reader = '') {
  const last = toldRightBefore(messages)
  if (!last || last.includes(reader)) return last
  const asked = messages.slice(0, -1).findLastIndex(({ who }) => who === 'person')
  const told = messages.slice(asked + 1).filter(({ who, text }) => who === 'skill' && text.includes(reader))
  const [only, ...others] = told
  return only && !others.length ? only.text.trim() : last
}

/** "Sumi has not passed [Needle safety](…)", but not "see [your leave](…)" */
const NAMED = /^[^[\n]*(?<!\b(?:see|in|on|at|to|from|by|your|its) (?:the )?)\[(?!your\b)([^\]]+)\]\(/i
/** "- Sun 7 Feb, 10:00: [Nasima Akter](hiring:2) (comes)": those who come aren't what it is about */
const INTERVIEW = /^(?<day>\p{L}{3} \d+ \p{L}{3}), (?<at>\d+:\d\d): \[[^\]]+\]\(hiring:/u
/** "- **Salary certificate**, on 12 Jan", "- Sumi asks for the letter “Salary certificate”" */
const CALLED_IN_LINE = /^(?:\*\*(\p{L}[^*]{2,80})\*\*|[^“”]{3,80} the letter “([^”]+)”)/u
