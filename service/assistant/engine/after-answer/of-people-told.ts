import { plural } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import type { Group, Slot } from '../../../kernel/skill'
import { DEPARTMENTS_CALLED, everyone } from '../../../people'
import { changes } from '../changes'
import type { Said, Turn, Use } from '../engine'
import { groupNamed, groupOfNames, isOfNames } from '../names/groups-named'
import { comparable } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import type { Found, Thinking, UsesFor } from '../thinking'
import { usesIn } from './how-it-stands'
import { justLookedUp } from './last-used'
import { OF_THEM } from './of-them'
import { namesMeant, tellsOfSeveral, whoseLine } from './people-listed'
import { AND_MORE, pointsTold } from './points-told'

/** What is asked without “of them” */
interface OfThose extends Found {
  thinking: Thinking
}

/** "Who reports to Nusrat?", "how many of them were late yesterday?": of those colleagues alone who were just told. */
export async function ofPeopleTold(
  before: Thinking,
  usesFor: UsesFor,
): Promise<OfThose | { text: string } | undefined> {
  const { call, turn, request } = before
  const last = justLookedUp(before)
  // "how many leads do we have?" (each seller's), "how many of them are late?": of the leads
  if (last?.skill.next?.(request.text, last.values)) return undefined
  const named = OF_THEM.test(request.text) && !request.people.length ? thoseTold(call, turn) : undefined
  if (named === undefined) return undefined
  const asked = asOfAnybody(request.text)
  const place = IN_PLACE.exec(asked)?.slice(1).find(Boolean)
  const inPlace = place ? groupNamed(call, place) : undefined
  const all = inPlace && groupNamed(call, named)
  if (all) return { text: whoIsIn(call, all, inPlace) }
  const thinking = before.asIf(asked)
  const { uses, isFound } = await usesFor(thinking)
  const [use, ...others] = uses
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  if (!use || !skill || others.length || changes(call, skill)) return undefined

  const those = groupNamed(call, named)
  const slot = slotsOf(skill).find(isOfGroup)?.[0]
  const where = slotsOf(skill).find(isOfPlace)?.[0]
  const group = use.values[slot ?? where ?? '']
  const narrower = group ? groupNamed(call, String(group)) : undefined
  if (!those || !(slot || narrower)) return { thinking, uses, isFound }
  const names = namesIn(call, those, narrower)
  if (narrower && !(slot && names.length)) return { text: whoIsIn(call, those, narrower) }
  if (!slot) return { thinking, uses, isFound }
  const again = use.skill === before.last?.skill ? before.last.values : {}
  const values = { ...again, ...use.values, [slot]: groupOfNames(names) }
  return { thinking, uses: [{ ...use, values }], isFound }
}

const namesIn = (call: ReadCall, those: Group, narrower?: Group) =>
  those.people().flatMap(id => (!narrower || narrower.has(id) ? everyone(call).nameOf(id) : []))

function whoIsIn(call: ReadCall, those: Group, narrower: Group) {
  const names = namesIn(call, those, narrower)
  if (!names.length) return `Nobody ${those.label} is ${narrower.label}.`
  const count = `${plural(names.length, 'person', 'people')} ${those.label}`
  return `${count} ${names.length > 1 ? 'are' : 'is'} ${narrower.label}: ${names.join(', ')}.`
}

/** "How many in merchandising", "sales er koyjon": by itself, “sales” is money as well. */
const IN_PLACE = new RegExp(
  [
    '^(?:and |so )?(?:how many(?: people)?|who(?: all)?|(?:is|are) any(?:body|one)?) (?:(?:is|are|was|were|works?|belongs?) )?(?:in|from|of|at|to) (?:the )?([\\p{L} ]{2,30}?)[^\\p{L}\\p{M}]*$',
    '^(?:ar |আর )?([\\p{L}\\p{M}]{2,30}?)(?: ?(?:e?r|t?e|theke|এর|এ|থেকে))? (?:(?:koy|koto) ?jon|ke ke|kara|(?:কয়|কত) ?জন|কে কে|কারা)(?: (?:a(?:chh?|s)en?|kaj kor[\\p{L}]+|আছেন?|কাজ কর[\\p{L}\\p{M}]+))?[^\\p{L}\\p{M}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

export const isOfPeopleTold = ({ values }: Use) => Object.values(values).some(isOfNames)

const isOfGroup = ([, { kind }]: [string, Slot]) => kind === 'group'
const isOfPlace = ([, { such }]: [string, Slot]) => such === DEPARTMENTS_CALLED

/**
 * Those of a list; where it names only some of them, the department that they had asked for. “How many of them were late?” and then
 * “which of them are on leave?” is about the same people.
 */
function thoseTold(call: ReadCall, { messages, skills }: Turn) {
  // thanks in between, or what wasn't understood, told of nobody
  const asked = messages.findLastIndex(
    ({ who, text }, place) =>
      who === 'person' &&
      !OF_THEM.test(comparable(text)) &&
      messages.slice(place + 1).find(said => said.who !== 'vexo')?.who === 'skill',
  )
  const told = messages.slice(asked).find(said => said.who === 'skill')
  if (!told || onlyGuides({ messages, skills }, told)) return undefined
  const { skill, values = {} } = usedFor(messages, told) ?? {}
  const group = Object.values(values).find(isOfNames)
  if (group) return group
  const meant = namesMeant(call, told)
  if (meant?.length) return groupOfNames([...new Set(meant)])
  // of all of them, then, which the answer says
  if (tellsOfSeveral(call, told.text)) return ''
  const lines = told.text.split('\n')
  const isPoint = (line: string) => line.startsWith('- ')
  const colleagueIn = whoseLine(call)
  if (!lines.some(colleagueIn)) return undefined
  const place = slotsOf(skills.find(({ name }) => name === skill)).find(isOfPlace)?.[0]
  if (pointsTold(told.text).some(line => AND_MORE.test(line))) return String(values[place ?? ''] ?? '')
  const named = lines.flatMap(line =>
    isPoint(line) ? (colleagueIn(line) ?? []) : Array.from(line.matchAll(COLLEAGUE), ([, name = '']) => name),
  )
  return groupOfNames([...new Set(named)])
}

const usedFor = (messages: Said[], told: Said) =>
  usesIn(messages).findLast(({ id }) => told.who === 'skill' && id === told.use)

/** Those who should know about something are listed as well, and are no answer to what was asked. */
export const onlyGuides = ({ messages, skills }: Pick<Turn, 'messages' | 'skills'>, told?: Said) =>
  skills.some(({ name, guides }) => guides && told && name === usedFor(messages, told)?.skill)

const COLLEAGUE = /\[([^\]]+)\]\(people:/g

/** What asks the same of anybody: "how many people were late yesterday" */
export const asOfAnybody = (text: string) =>
  text
    .replace(ASKED_OF_THEM, (_, asked = '') => ` ${OF_ANYBODY[asked.toLowerCase()] ?? asked} `)
    .replace(ANYBODY, 'ke ke')
    .replaceAll(/\s+/g, ' ')
    .trim()

/** "Keu chutite naki" wants to know who is */
const ANYBODY = /(?<!\S)(?:keu|কেউ)(?: (?:ki|কি))?(?!\S)/iu

const OF_ANYBODY: Record<string, string> = {
  ...{ 'how many': 'how many people', which: 'who', any: 'anybody' },
  ...{
    'are any': 'is anybody',
    'were any': 'was anybody',
    'have any': 'has anybody',
    'do any': 'does anybody',
  },
}
const ASKED_OF_THEM = new RegExp(
  `(?:(?<!\\p{L})(how many|which|who|(?:(?:are|were|have|do) )?any)(?: ones?)? )?(?:${OF_THEM.source})`,
  'iu',
)
