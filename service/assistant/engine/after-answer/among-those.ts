import { joinNames } from '../../../../model/names'
import { everyone } from '../../../people'
import type { Said, Use } from '../engine'
import { likelySkillsFor } from '../learned'
import { CANT_TELL } from '../left-out'
import { meantByName } from '../names/meant-by-name'
import { asks, comparable, counts, saysLittle } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { isAmong, spanOf } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { askedNext } from './asked-next'
import { isDoneToThose } from './each-of-those'
import { isJustBefore } from './how-it-stands'
import { justLookedUp } from './last-used'
import { mostAsked } from './most-asked'
import { onlyGuides } from './of-people-told'
import { OF_THEM } from './of-them'
import { namesMeant, type whoseLine } from './people-listed'
import { AND_MORE, LINK, lastAnswers, lastTold, pointsTold, THAT_IS } from './points-told'

/** "Who was absent this month?", "tader moddhe sumi ache?": whether somebody stands in the list that was just told. */
export function amongThose({ call, turn, request }: Thinking): string | undefined {
  const { messages } = turn
  const [who, ...others] = request.people
  if (!who || others.length || !asksSo(request.text)) return undefined
  const list = messages.findLastIndex(said => said.who === 'skill')
  // one after the other may be asked about
  const since = messages.slice(list + 1).filter(said => said.who === 'person')
  if (!since.every(({ text }) => asksSo(text))) return undefined
  const told = messages[list]?.text ?? ''
  const listed = pointsTold(told)
  if (!listed.some(line => OF_PEOPLE.test(line))) return undefined
  if (onlyGuides(turn, messages[list]))
    return `I only listed whom you can ask, so I can’t tell you that of ${who.text}.`
  const found = listed.find(line => line.startsWith(`[${who.text}]`))
  const meant = namesMeant(call, messages[list])
  if (meant && !(found && meant.includes(who.text)))
    return meant.includes(who.text) ? `Yes, ${who.text} is among them.` : `No, ${who.text} isn’t among them.`
  if (found) return `Yes: ${found.replaceAll(LINK, '$1')}`
  return AND_MORE.test(listed.at(-1) ?? '')
    ? `${who.text} isn’t among those that I listed. There are more: the page that I named has them all.`
    : `No, ${who.text} isn’t among them.`
}

/** "What is late in Production?", "egula r moddhe mizan bhai er koyta?", "which ones are Mizan's?": the lines of the list just told that bear somebody's name. */
export function theirsAmongThose({ call, turn, last, request }: Thinking): string | undefined {
  const [who, ...others] = request.people
  const [ofThem = ''] = OF_THEM.exec(request.text) ?? WHICH_ONES.exec(request.text) ?? []
  if (!who || others.length || !ofThem || !isJustBefore(turn, last)) return undefined
  if (isDoneToThose(request.text)) return undefined
  const span = spanOf(ofThem, request.text.indexOf(ofThem))
  const asksOnlyThat = request.words.every(
    word => isAmong([span, who], word) || saysLittle(word) || asks(word) || counts(word),
  )
  const told = lastTold(turn.messages)
  const points = pointsTold(told)
  // in a list of people, a name is who it tells of
  const beside = points.map(line => (OF_PEOPLE.test(line) ? '' : line.replaceAll(LINK, '')))
  const { list, nameOf } = everyone(call)
  if (!asksOnlyThat || !list.some(({ id }) => beside.some(text => text.includes(nameOf(id)))))
    return undefined
  const theirs = points.filter((_, place) => beside[place]?.includes(who.text))
  const more = AND_MORE.test(points.at(-1) ?? '')
    ? ' There are more than I listed: the page has them all.'
    : ''
  if (!theirs.length) return `None of those has ${who.text}’s name on it.${more}`
  const lines = theirs.map(line => `- ${line.replaceAll(LINK, '$1')}`).join('\n')
  return `${theirs.length} of those ${theirs.length > 1 ? 'have' : 'has'} ${who.text}’s name on it:${more}\n${lines}`
}

/** "Who among them applied last?", "eder moddhe ke sobar age abedon korse": of the applicants in the list that was just told. */
export function appliedOfThose({ turn: { messages, skills }, last, request }: Thinking): Use | undefined {
  const text = request.text.normalize('NFKC')
  const told = lastTold(messages)
  const skill = skills.find(({ name }) => name === 'hiring_applied')
  const before = last?.skill === skill?.name && last?.values.those
  const those = before || Array.from(told.matchAll(APPLICANT), ([, name]) => name).join(', ')
  const end = [FIRST, LAST].findIndex(said => said.test(text))
  if (!skill || !those || end < 0 || !APPLIED.test(text) || !OF_THEM.test(text)) return undefined
  return toUse(skill, { those, end: end ? 'applied last' : 'applied first' })
}

/**
 * "Invite them for Saturday", "oder interview te dako": the applicants that were just told, or those of the job that was, and no new
 * employees.
 */
export function invitedOfThose({ turn: { messages, skills }, request }: Thinking): Use | undefined {
  const skill = skills.find(({ name }) => name === 'interview_invite')
  const text = request.text.normalize('NFKC')
  // of two answers at once, either may name them; a link elsewhere than in a list is a job or a page
  const before = messages.slice(0, -1)
  const told = before
    .slice(before.findLastIndex(({ who }) => who === 'person'))
    .flatMap(({ who, text }) => (who === 'skill' ? text : []))
    .join('\n')
  const namesIn = (text: string) => [
    ...new Set(Array.from(text.matchAll(APPLICANT), ([, name = '']) => name)),
  ]
  const listed = namesIn(pointsTold(told).join('\n'))
  const named = listed.length ? listed : namesIn(told)
  const invited = INVITES.exec(text)?.slice(1).find(Boolean)?.toLowerCase() ?? ''
  const byName = named.filter(name => invited.startsWith(name.toLowerCase()))
  if (!skill || !(byName.length || INVITES_THEM.test(text))) return undefined
  // "the second one?" was answered without a link
  const answered = messages.findLast(({ who }) => who !== 'person')?.text ?? ''
  const picked = answered.startsWith(THAT_IS) ? named.filter(name => answered.includes(name)) : []
  const meant = [byName, picked, named].find(({ length }) => length)
  return meant && toUse(skill, { applicant: meant.join(', ') })
}

/** "তানিয়ারটা বাদ দিয়ে দাও", "drop Tania": one of the applicants that were just told is turned down, and nobody left out of a wish. */
export function turnedDownOfThose({ turn: { messages, skills }, request }: Thinking): Use | undefined {
  const skill = skills.find(({ name }) => name === 'applicant_decide')
  const typed = TURNS_DOWN.map(said => said.exec(request.text.normalize('NFKC'))?.[1]).find(Boolean)
  if (!skill || !typed) return undefined
  const told = lastTold(messages)
  const listed = [...new Set(Array.from(told.matchAll(APPLICANT), ([, name = '']) => name))]
  const [applicant, ...others] = meantByName(listed, name => name, typed)
  return applicant
    ? toUse(skill, { applicant: others.length ? typed : applicant, decision: 'reject' })
    : undefined
}

/** "তাদের মধ্যে ইন্টারভিউ কার বাকি?" is asked as if it were of all; `withThoseBefore` then tells who of them is in the answer. */
export function askedOfAll(thinking: Thinking): Thinking {
  const text = comparable(thinking.asked.text).trim()
  const before = justLookedUp(thinking)
  // "tader interview kobe?" after those of a job has become that job's
  if (!before || !BEGINS_OF_THEM.test(thinking.request.text) || askedNext(thinking).length) return thinking
  const ofAll = thinking.asIf(text.replace(BEGINS_OF_THEM, ''))
  const [likeliest] = likelySkillsFor(ofAll.index, ofAll.request)
  // the oldest of some leads isn't the oldest colleague
  return likeliest?.skill?.module === before.skill.module ? ofAll : thinking
}

export function withThoseBefore(messages: Said[], answer: string, whose: ReturnType<typeof whoseLine>) {
  const place = messages.findLastIndex(({ who }) => who === 'person')
  // of Fahim and Tasnim, each was told by itself
  const before = lastAnswers(messages.slice(0, place)).join('\n')
  const text = comparable(messages[place]?.text ?? '').trim()
  const isToldNothing = messages.slice(place).some(({ text }) => text.startsWith(CANT_TELL))
  // “how many calls did each of them make?” was asked of nobody else
  if (!OF_THEM.test(text) || OF_EACH.test(text) || isToldNothing || /^no(?:ne|body)?\b/i.test(answer))
    return answer
  const points = pointsTold(before)
  // "which of them has the most?" is asked of all, where the list went on
  if (AND_MORE.test(points.at(-1) ?? '') && mostAsked(text)) return answer
  const [linked, found] = [points.join('\n'), answer].map(text =>
    Array.from(text.matchAll(RECORD), ([, name = '']) => name),
  ) as [string[], string[]]
  const those = linked.length ? linked : points.flatMap(point => whose(`- ${point}`) ?? [])
  const both = [...new Set(found.filter(name => those.includes(name)))]
  // of jobs, "which of them came this week?" tells the applicants, each with one of those jobs
  const lines = both.length ? [] : pointsTold(answer).filter(line => !AND_MORE.test(line))
  if (lines.length && lines.every(line => those.some(name => line.includes(name)))) return answer
  if (!those.length || (found.length && found.every(name => those.includes(name)))) return answer
  const isWhole = found.length > 0 && !AND_MORE.test(points.at(-1) ?? '')
  const begin = both.length
    ? `Of those that I listed before, ${joinNames(both)} ${both.length > 1 ? 'are' : 'is'} on this list of all:`
    : isWhole
      ? 'None of those that I listed before is on this list of all:'
      : 'I can only tell this of all, and not of those alone:'
  return `${begin}\n\n${answer}`
}

const WHICH_ONES = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:which|kon ?(?:gul[aoi]|ta|ti)|কোন ?(?:গুল[োাি]|টা|টি))(?: ones?)?(?![\\p{L}\\p{M}])',
)

const OF_EACH = /(?<!\p{L})(?:each|both|every one|all) of (?:them|those|these)(?!\p{L})/iu

/** A link to somebody or something; pages have no name of their own. */
const RECORD = /\[([^\]]{1,100})\]\((?:hiring|people|leads):/g

const APPLICANT = /\[([^\]]{1,100})\]\(hiring:/g
const inWords = (words: string) => writtenSo(`(?<![\\p{L}\\p{M}])(?:${words})(?![\\p{L}\\p{M}])`)
const APPLIED = inWords('appl(?:y|ied)|a(?:be|bi)don|আবেদন')
const BEGINS_OF_THEM = new RegExp(`^(?:(?:and|ar|আর) )?(?:${OF_THEM.source}),? (?=\\S)`, 'iu')
const FIRST = inWords('first|earliest|(?:sh?obar|sh?obcheye) age|(?:সবার|সবচেয়ে) আগে|প্রথম|প্রথমে|prothom[e]?')
const LAST = inWords('last|latest|most recently|(?:sh?obar )?sh?esh?e|(?:sh?obar )?pore|শেষে|পরে')

const TURNS_DOWN = [
  '^(.{2,40}?) ?(?:e?r|এর|ের|র)? ?(?:ta|টা)? ?(?:ke|কে)? (?:bad|বাদ) (?:(?:diye|দিয়ে) )?(?:d(?:ao|en|in|eo|iyen)|দাও|দেন|দিন|দিয়েন)[\\s.!।]*$',
  "^(?:(?:please|pls|ok|and) )*(?:drop|remove|take out|leave out) (.{2,40}?)(?:['’]s(?: (?:application|cv))?)?(?: from (?:the|this) list)?[\\s.!]*$",
].map(said => writtenSo(said))

const INVITES = writtenSo(
  '^(?:(?:please|pls|and|ok|now|can you|i want to|let us|lets) )*invite (.+)',
  '|^(.+ (?:interview|ইন্টারভিউ).* (?:dak|ডাক).*)',
)

const INVITES_THEM = new RegExp(
  [
    '^(?:(?:please|pls|and|ok|now|can you|i want to|let us|lets) )*(?:invite|call|ask) (?:them|him|her|these|those|all|both|everybody|everyone|the (?:first|second|third|last)(?: (?:one|applicant|candidate))?|the (?:good|best|top|suitable) (?:ones?|candidates?|applicants?))(?!\\p{L})(?! (?:what|who|why|how|when|if|whether)\\b)',
    '^(?:(?:ar|tahole|আর|তাহলে) )?(?:(?:[eo]|ta)(?:der|ke)|(?:এ|ও|তা)(?:দের|কে)|(?:jara |যারা )?(?:bh?alo|valo|ভালো?)(?: (?:gula|jon|tader|গুলা|জন|তাদের))?|(?:prothom|sh?esh(?:er)?|প্রথম|শেষ(?:ের)?) ?(?:jon|ta|জন|টা))(?: ?ke| ?কে)? (?:.{1,60} )?(?:dak|invite|ডাক|ইনভাইট)',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

const asksSo = (text: string) => AMONG_THEM.some(asked => asked.test(text.normalize('NFKC')))
const AMONG_THEM = [
  /\b(?:among|one of|in) (?:them|those|these|that list|the list)\b/i,
  new RegExp(
    '(?<![\\p{L}\\p{M}])(?:[teo]a?der|তাদের|এদের|ওদের) (?:mod?dh?[ey]|majh?e|মধ্যে|মাঝে) .*(?:ach?h?e|ase|as[ie]|chh?ilo?|আছে|ছিল)'.normalize(
      'NFKC',
    ),
    'iu',
  ),
]
const OF_PEOPLE = /^\[[^\]]+\]\(people:/
