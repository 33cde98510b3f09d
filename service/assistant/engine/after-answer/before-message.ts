import { sumOf } from '../../../../model/numbers'
import type { ReadCall } from '../../../kernel/call'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Turn } from '../engine'
import { likelySkillsFor } from '../learned'
import { writesToOthers } from '../messages/says-nothing'
import { peopleNamed } from '../names/people-named'
import { readRequest } from '../reading/read-request'
import { indexOf } from '../reading/skill-index'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import { isDone, lastUses } from './how-it-stands'

/**
 * "How is MER-6?", "tell Priya to hurry" (sent), "push it to Wednesday": a message in between changes nothing of what they speak of. It is left
 * away where what they say now is asked of the same part of the product as what was told before it.
 */
export function withoutSentBetween(call: ReadCall, turn: Turn): Turn {
  const said = turn.messages.at(-1)
  if (said?.who !== 'person') return turn
  const { before, sent } = beforeSent(turn)
  const skillOf = (name?: string) => turn.skills.find(skill => skill.name === name)
  const told = skillOf(lastUses(before).at(-1)?.skill)
  if (!sent.length || !told) return turn
  // "tell him to come on Sunday" (sent), "make it Monday" may put that right
  const hasDay = (text: string) => daysIn(text, clockOf(call)).length > 0
  if (hasDay(said.text) && sent.some(hasDay)) return turn
  // "what is Nadia doing?", "tell her to do the costing first" (sent), "and Priya?" asks the same of her
  const [, name = ''] = AND_WHO.exec(said.text.trim()) ?? []
  const isOfPerson = slotsOf(told).some(([, { kind }]) => kind === 'person')
  if (isOfPerson && peopleNamed(call, name).people.length) return { ...turn, messages: [...before, said] }
  const index = indexOf(call.modules.skills)
  const likely = likelySkillsFor(index, readRequest(call, index, { text: said.text }))
  const chance = sumOf(likely, ({ skill, chance }) => (skill?.module === told.module ? chance : 0))
  // "when is it due?" may be asked of anything that has such a day, but not of a message; “delete it” may
  const isOfMessage = OF_MESSAGE.test(said.text) || likely[0]?.skill?.module === 'chat'
  return !isOfMessage && chance > (IT.test(said.text) ? MAY_BE : LIKELY)
    ? { ...turn, messages: [...before, said] }
    : turn
}
const AND_WHO = writtenSo(
  '^(?:and|what about|how about|ar|আর) ([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)\\s*[?？]+$',
)
const [MAY_BE, LIKELY] = [0.05, 0.5]
const IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|its|that|this|[eo]i?ta(?:r|te)?|sh?eta(?:r|te)?|(?:kaj|task) ?ta|[এও]ই?টা(?:র|তে)?|সেটা(?:র|তে)?|(?:কাজ|টাস্ক)টা)(?![\\p{L}\\p{M}])',
)
const OF_MESSAGE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:delete|remove|cancel|undo|unsend|withdraw|take (?:it|that) back|muche|batil|ferot|মুছে|বাতিল|ফেরত|ডিলিট)(?![\\p{L}\\p{M}])',
)

/** All that came before the messages sent last, and what these say */
function beforeSent({ messages, skills }: Turn) {
  let before = messages.slice(0, -1)
  const sent: string[] = []
  for (;;) {
    const uses = lastUses(before)
    const isSent =
      uses.length > 0 &&
      uses.every(
        use => isDone(use, before) && skills.some(skill => skill.name === use.skill && writesToOthers(skill)),
      )
    const place = before.findLastIndex(one => one.who === 'vexo' && one.uses === uses)
    const asked = before.slice(0, place).findLastIndex(({ who }) => who === 'person')
    if (!isSent || asked < 0) return { before, sent }
    sent.push(...uses.map(({ values }) => String(values.what ?? '')))
    before = before.slice(0, asked)
  }
}
