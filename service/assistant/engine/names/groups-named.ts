import { joinNames } from '../../../../model/names'
import type { Person } from '../../../../model/people/person'
import { normText } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { eachNamed, JOINS_NAMES } from '../../../kernel/each-named'
import type { Group } from '../../../kernel/skill'
import {
  departmentCalled,
  departmentNames,
  everyone,
  JOBS_CALLED,
  JOBS_IN_BANGLA,
  JOINED_ENDING,
  KINDS_OF_WORK,
  teamOf,
  whoDoes,
} from '../../../people'
import { comparable, type Word } from '../reading/read-words'
import { type Span, spanOf } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { peopleNamed } from './people-named'

/** Where a request narrows down whom it is about: "my team", "amar line er", "in Sales", "production er", "the sewing line". */
export function groupsIn(call: ReadCall, text: string, words: Word[]): Span[] {
  const workers = OWN_WORKERS.exec(text)
  if (workers && groupNamed(call, workers[0])) return [spanOf(workers[0], workers.index)]
  const own = OWN_TEAM.exec(text)
  if (own) return [spanOf(own[0], own.index)]
  const place = placesIn(text, words).find(({ word }) => groupAsked(call, word))
  return place ? [withOthersJoined(call, text, place)] : []
}

/** "In production and sales" */
function withOthersJoined(call: ReadCall, text: string, place: Span): Span {
  const [joined, other] = JOINED.exec(text.slice(place.end)) ?? []
  return joined && other && groupNamed(call, place.text) && groupNamed(call, other)
    ? withOthersJoined(call, text, spanOf(text.slice(place.at, place.end + joined.length), place.at))
    : place
}
const JOINED = new RegExp(`^${JOINS_NAMES}(?:(?:in|the) )*([\\p{L}\\p{M}]+)`, 'iu')

/** "In Sales", where nobody works in it. */
export const emptyGroupIn = (call: ReadCall, { text, words }: { text: string; words: Word[] }) =>
  placesIn(text, words).find(
    ({ word }) => KINDS_OF_WORK.has(departmentCalled(comparable(word))) && !groupNamed(call, word),
  )?.word

/** "লজিস্টিকসের কে কে ছুটিতে", "who is late in logistix": a word that nobody uses for anything else stands where a group would. */
export const strangeGroupIn = (
  { text, words }: { text: string; words: Word[] },
  isKnown: (word: Word) => boolean,
) =>
  placesIn(text, words).find(place => {
    const isOfWhom =
      OF_WHOM.test(text.slice(place.end)) || (IN_IT.test(text.slice(0, place.at)) && WHO.test(text))
    return isOfWhom && words.some(word => word.at >= place.at && word.end <= place.end && !isKnown(word))
  })?.text

const OF_WHOM = new RegExp(
  '^(?: (?:er|r|এর))?(?: (?:team|টিম)(?: ?er|ের)?)? (?:ke|kara?|kot[ao] ?jon|koy ?jon|কে|কারা?|কত ?জন|কয় ?জন)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)
const IN_IT = /(?:^|\s)(?:in|from)\s+(?:the\s+)?$/i
const WHO = /^(?:who|how many|is any|was any|which)(?!\p{L})/iu

/** Words that stand as the name of a group would. */
const placesIn = (text: string, words: Word[]) =>
  words.slice(0, MOST_READ).flatMap(({ typed, at, end }, place, all) => {
    const before = all[place - 1]
    // "the sewing operators"
    if (before && WORKERS.test(typed) && KINDS_OF_WORK.has(departmentCalled(before.typed)))
      return [{ word: `${before.typed} ${typed}`, ...spanOf(text.slice(before.at, end), before.at) }]
    const behind = text.slice(end, end + NEAR)
    const [kind = ''] = PLACE.exec(behind) ?? []
    // "a list of people late yesterday" is one of anybody, whatever department is called so
    if (typed === 'people' && !kind && !IN_IT.test(text.slice(0, at))) return []
    const isMeant =
      kind ||
      WORKERS.test(typed) ||
      LEADS_TO.test(text.slice(Math.max(0, at - NEAR), at)) ||
      BELONGS.test(behind) ||
      TASKS.test(behind) ||
      (TASKS_OF.test(text.slice(0, at)) && !/[\p{L}\p{N}]/u.test(text.slice(end))) ||
      (DID.test(text.slice(0, at)) && TAKE.test(behind)) ||
      FINISHED.test(text.slice(end)) ||
      /[\u0980-\u09ff](?:র|ে)$/.test(typed)
    return isMeant ? { word: typed, ...spanOf(text.slice(at, end + kind.length), at) } : []
  })

/** Letters around a word that tell whether it names a group. */
const NEAR = 20
const MOST_READ = 60

/** Before the names of those whom an answer listed, where they stand for a group. */
const THOSE = 'those: '
const BETWEEN_NAMES = '; '
export const groupOfNames = (names: string[]) => `${THOSE}${names.join(BETWEEN_NAMES)}`
export const isOfNames = (group: unknown): group is string => String(group).startsWith(THOSE)

function thoseNamed(call: ReadCall, names: string[]): Group | undefined {
  const people = names.map(name => peopleNamed(call, name).people)
  const ids = people.flatMap(([one, ...others]) => (one && !others.length ? one.id : []))
  if (ids.length < names.length) return undefined
  const those = new Set(ids)
  const label = ids.length > 1 ? `among those ${ids.length}` : 'in that list'
  return { has: id => those.has(id), people: () => [...those], label }
}

/**
 * "Who is late?", "ar store er?": of those in Stores. Messages don't go by this, as the store that is told something is whoever keeps
 * it.
 */
export const groupAsked = (call: ReadCall, typed: string) =>
  groupNamed(call, typed) ?? (departmentIn(call, `${typed}s`) && groupNamed(call, `${typed}s`))

/** Whom somebody means by that; nothing where nobody is called so. */
export function groupNamed(call: ReadCall, typed: string): Group | undefined {
  if (typed.startsWith(THOSE)) return thoseNamed(call, typed.slice(THOSE.length).split(BETWEEN_NAMES))
  const text = comparable(typed)
  const { job, work: jobs = job } = OWN_WORKERS.exec(text)?.groups ?? {}
  const mine = jobs && workersOf(call, /^[a-z ]+$/i.test(jobs) ? jobs.toLowerCase() : departmentCalled(jobs))
  if (mine) return mine
  if (OWN_TEAM.test(text)) {
    const team = new Set(ownTeam(call))
    return { has: id => team.has(id), people: () => [...team], label: 'in your team' }
  }
  const [, lead] = /^(.{2,80})['’]s team$/.exec(text) ?? []
  const [leader, ...namesakes] = lead ? peopleNamed(call, lead).people : []
  if (leader && !namesakes.length) {
    const team = new Set(teamOf(call, leader.id).filter(id => id !== leader.id))
    return {
      has: id => team.has(id),
      people: () => [...team],
      label: `in ${everyone(call).nameOf(leader.id)}’s team`,
    }
  }
  const [, where = '', workers = ''] = /^(\S+)\s(\S+)$/.exec(text) ?? []
  const [inPlace, atWork] = WORKERS.test(workers) ? [where, workers].map(one => groupNamed(call, one)) : []
  if (inPlace && atWork)
    return {
      has: id => inPlace.has(id) && atWork.has(id),
      people: () => inPlace.people().filter(atWork.has),
      label: `among the ${text.toLowerCase()}`,
    }
  const { byId, list } = everyone(call)
  const department = departmentIn(call, text)
  // “Admin and HR” may be one department
  const each = department ? [] : eachNamed(text)
  const groups = each.length > 1 ? each.map(one => groupNamed(call, one.replace(/^(?:in |the )+/i, ''))) : []
  if (groups.length && groups.every(group => group !== undefined))
    return {
      has: id => groups.some(group => group.has(id)),
      people: () => [...new Set(groups.flatMap(group => group.people()))],
      label: joinNames(groups.map(({ label }) => label)),
    }
  const groupOf = (has: Group['has'], label: string): Group => ({
    has,
    people: () => [...byId.keys()].filter(has),
    label,
  })
  if (department) {
    const [id, name] = department
    return groupOf(person => {
      const one = byId.get(person)
      return one !== undefined && (one.departmentIds.includes(id) || wasIn(one, name))
    }, `in ${name}`)
  }
  const work = departmentCalled(text)
  const isWorker = WORKERS.test(work)
  if (!isWorker && !KINDS_OF_WORK.has(work)) return undefined
  const found = whoDoes([...byId.values()], work, ({ managerId }) => byId.get(managerId ?? ''))
  const doing = new Set(found.map(({ id }) => id))
  const has = (id: string) => doing.has(id)
  if (!list.some(({ id }) => has(id))) return undefined
  return groupOf(has, isWorker ? `among the ${work}` : `in ${work}`)
}

/** Whoever left may be in no department any more: then their work tells in which they were. */
const wasIn = (one: Person, department: string) =>
  one.status === 'Left' &&
  !one.departmentIds.length &&
  (normText(one.function) === normText(department) ||
    whoDoes([one], departmentCalled(department), () => undefined).length > 0)

const JOBS = `line (?:leader|chief)|manager|${JOBS_CALLED}`
const WORKERS = new RegExp(`^(?:manager|${JOBS_CALLED})s$`, 'i')

/** "My supervisors" are those whom somebody leads; nothing where none of them has such a job, as it may be their own then. */
function workersOf(call: ReadCall, job: string): Group | undefined {
  const { byId } = everyone(call)
  const below = teamOf(call, call.me.id).flatMap(id => (id === call.me.id ? [] : (byId.get(id) ?? [])))
  const doing = new Set(whoDoes(below, job, () => undefined).map(({ id }) => id))
  return doing.size
    ? { has: id => doing.has(id), people: () => [...doing], label: `among your ${job}s` }
    : undefined
}

/** Whoever leads nobody is in a team with those who have the same manager. */
function ownTeam(call: ReadCall) {
  const { me } = call
  const below = teamOf(call, me.id).filter(id => id !== me.id)
  const { byId, reports } = everyone(call)
  return below.length ? below : [...(reports.get(byId.get(me.id)?.managerId ?? '') ?? [])]
}

function departmentIn(call: ReadCall, typed: string) {
  const wanted = [typed, typed.replace(JOINED_ENDING, '')].map(departmentCalled)
  return [...departmentNames(call)].find(([, name]) => wanted.includes(normText(name)))
}

const OWN_TEAM = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:${[
    'my (?:own )?(?:team|line|section|department|dept|people|guys|boys|girls|men|women|staff|workers|operators|crew|employees|salespeople|reports)',
    'our (?:team|line|section|department|dept)',
    '(?<=^(?:(?:(?:and|so) )?(?:who|how many|which|any) )?)of mine(?=$| (?:is|are|was|were|has|have|had|can|will|came|took)(?!\\p{L}))',
    '(?:amar|amader) (?:team|line|section|department|dept|dol)',
    'amar (?:lok(?:jon|era|er|ra|der|gula)?|chele(?:ra|der)?|meye(?:ra|der)?|operator(?:ra|der)?|worker(?:ra|der)?|staff)',
    '(?:আমার|আমাদের) (?:টিম|লাইন|সেকশন|বিভাগ|ডিপার্টমেন্ট|দল)',
    'আমার (?:লোকজন|লোকেরা|লোকদের|লোক|ছেলেরা|ছেলেদের|মেয়েরা|মেয়েদের|অপারেটররা|অপারেটরদের|কর্মীরা|কর্মীদের)',
  ].join('|')})(?:['’]s?|s|ের|এর|র|ে)?(?![\\p{L}\\p{M}])`,
)
export const isOwnTeam = (text: string) => OWN_TEAM.test(text)

const OWN_WORKERS = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    `my (?:own )?(?<job>${JOBS})s`,
    `(?:amar|amader|আমার|আমাদের) (?<work>${JOBS}|${Object.keys(JOBS_IN_BANGLA).join('|')}) ?(?:ra|der|gul[ao]|রা|দের|গুলো|গুলা)`,
  ].join('|')})(?:['’]|ke|er|কে|র)?(?![\\p{L}\\p{M}])`.normalize('NFKC'),
  'iu',
)

const LEADS_TO = /(?:^|\s)(?:in|from|of|joined|left|(?:bonus(?:es)?|cost) for)\s+(?:the\s+)?$/i
const BELONGS = /^(?:'s\b|\s+(?:er|e|te|r|এর|এ)(?![\p{L}\p{M}]))/iu
/** "Which production tasks are overdue?", "production attendance now" */
const TASKS =
  /^\s+(?:(?:open|late|overdue)\s+)?(?:tasks?|to-?dos?|items?|attendance|hajira|kaj|কাজ|হাজিরা)(?:gul[aoi]|গুল[োি])?(?![\p{L}\p{M}])/iu
/** "Overdue tasks production" */
const TASKS_OF = /^(?:(?:all|my|the|show|open|late|overdue) )+(?:tasks?|to-?dos?|items?|work|kaj)\s+$/iu
/** "How many days did Production take?", "how many hours did sewing work?" */
const DID = /(?:^|\s)(?:did|has|have)\s+(?:the\s+)?$/i
const TAKE =
  /^\s+(?:take|taken|have|work|worked|do|done|(?:finish|complete|close)(?:d|ed)?|get done)(?!\p{L})/iu
/** "Production january te ki ki kaj shesh korse?" */
const FINISHED = writtenSo(
  '^ (?:[^,;?]{2,30} )?(?:ki ki|koy ?ta|kot[ao] ?(?:gul[ao])?|(?:কী|কি) (?:কী|কি)|কয়টা|কত(?:গুলো)?) (?:kaj|task|কাজ|টাস্ক) (?:sh?esh?|complete|close|শেষ) (?:kor|কর)',
)
const PLACE =
  /^\s+(?:department|dept|section|floor|line|team|shift|people|বিভাগ|সেকশন|ফ্লোর|লাইন|টিম|শিফট)(?:ের|র|ে)?(?![\p{L}\p{M}])/iu
