/*
 * Matches a request against one skill and keeps the slot values whose kind the caller accepts.
 */
import type { Skill, Slot } from '../../../kernel/skill'
import type { Thinking } from '../thinking'
import { asFor } from './match-skill'
import { slotsOf } from './slots-of'

/** What a request says for those slots of a skill. */
export function saidFor(
  { call, index, request }: Thinking,
  skill: Skill,
  isMeant: (kind: Slot['kind']) => boolean,
) {
  // Without a match the result is an empty object; a slot without a value gets no key.
  const values = asFor(call, index, request, skill)?.values ?? {}
  return Object.fromEntries(
    slotsOf(skill).flatMap(([name, { kind }]) =>
      isMeant(kind) && values[name] ? [[name, values[name]]] : [],
    ),
  )
}
