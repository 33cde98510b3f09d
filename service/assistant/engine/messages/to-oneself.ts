import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'

/** "When does Salma's probation end?", "tell her manager": whoever says it may lead her themselves, and nobody writes to themselves. */
export function isToOneself({ call, turn }: Thinking, { skill, values: { who, others } }: Use) {
  const writes = turn.skills.some(one => one.name === skill && writesToOthers(one))
  const [only, ...more] = writes && who && !others ? peopleNamed(call, String(who)).people : []
  return only?.id === call.me.id && !more.length
}
export const TO_ONESELF = 'I sent nothing: that would be you yourself.'
