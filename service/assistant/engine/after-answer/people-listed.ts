import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import type { Said, Turn } from '../engine'
import { lastTold, pointsTold } from './points-told'

/** Colleagues, leads and applicants that the last answer listed, but for whoever asks. */
export function peopleListed(call: ReadCall, { messages }: Turn) {
  const told = lastTold(messages)
  const named = (told.match(/^- .*/gm) ?? []).flatMap(point => {
    const [, name = ''] = OF_SOMEBODY.exec(point) ?? []
    return name && !IS_SENTENCE.test(name) ? name : []
  })
  return [...new Set(named)].filter(name => name !== everyone(call).nameOf(call.me.id))
}

/** "Sadia Afrin sent their details" leads to her, and is no name. */
const IS_SENTENCE = /^\p{Lu}.* (?!(?:bin|binte|ibn|al|uz|ur|e)\s)\p{Ll}/u

/** The same, or whom it named without a list: "Your leave is approved by **Ayesha Rahman**", "PRO-5: In progress · Mizanur Rahman" */
export function peopleTold(call: ReadCall, turn: Turn) {
  const listed = peopleListed(call, turn)
  if (listed.length) return listed
  const said = turn.messages.findLast(({ who }) => who === 'skill')
  const { list, nameOf } = everyone(call)
  // of who somebody is, their manager is told as well
  const known = namesMeant(call, said)
  const meant = (known ?? []).filter(name => name !== nameOf(call.me.id))
  if (meant.length) return meant
  const named = Array.from(said?.text.matchAll(/\*\*([^*]{1,120})\*\*/g) ?? [], ([, name]) => name)
  // of the one task that was found, whoever has it
  const [only = '', ...others] = known ? [] : pointsTold(said?.text ?? '')
  const has = others.length ? lateWith(said?.text ?? '', nameOf(call.me.id)) : only.split(' · ').slice(1)
  return list.flatMap(({ id }) => {
    const name = nameOf(id)
    return named.includes(name) || (has.includes(name) && id !== call.me.id) ? name : []
  })
}

/** "How is the winter order?", "tell him to hurry", from whoever leads it: the one who has what is late there */
function lateWith(told: string, me: string) {
  const names = Array.from(
    told.matchAll(/\]\(projects:\d+\), with ([^,\n]+), was due /g),
    ([, name = '']) => name,
  )
  return told.includes(`\n- Led by ${me}\n`) && new Set(names).size === 1 ? names.slice(0, 1) : []
}

const OF_SOMEBODY = /\[([^[\]]{1,120})\]\((?:people|leads|hiring):\d+\)/

/** The colleague whom a line of a list tells of: those of pay name them without a link. */
export function whoseLine(call: ReadCall) {
  const { list, nameOf } = everyone(call)
  const names = new Set(list.map(({ id }) => nameOf(id)))
  return (line: string) => {
    const [, linked, plain = ''] = OF_COLLEAGUE.exec(line) ?? []
    return linked ?? (names.has(plain) ? plain : undefined)
  }
}

/** Whom “them” means after an answer, by name, where its skill says so. */
export const namesMeant = (call: ReadCall, said: Said | undefined) =>
  said?.who === 'skill' ? said.people?.map(id => everyone(call).nameOf(id)) : undefined

/** An answer with a second list or sentence of colleagues: without a word of its skill, “them” may be either. */
export function tellsOfSeveral(call: ReadCall, told: string) {
  const colleagueIn = whoseLine(call)
  const lines = told.split('\n')
  const isOfList = (line = '') => line.startsWith('- ')
  const groups = lines.filter((line, place) =>
    isOfList(line)
      ? colleagueIn(line) && !isOfList(lines[place - 1])
      : /\]\(people:/.test(line) && !line.trimEnd().endsWith(':'),
  )
  return groups.length > 1
}

const OF_COLLEAGUE = /^- (?:\[([^\]]+)\]\(people:|([^[\]:,]+)(?=[:,]|$))/
