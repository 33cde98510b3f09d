import type { Skill } from '../../kernel/skill'
import type { Use } from './engine'
import { isAboutMe } from './names/whose'
import { asFor } from './reading/match-skill'
import { slotsOf, timesOf, toUse } from './reading/slots-of'
import type { Thinking } from './thinking'

/**
 * "How much tax was deducted in November?": whoever does the salaries, and says nothing of their own, asks about all of them. What
 * is asked for has to be something that the other skill tells: pay day is the same for both.
 */
export function ofEverybody({ call, turn, index, request }: Thinking, use: Use): Use {
  const own = turn.skills.find(({ name }) => name === use.skill)
  const all = turn.skills.find(({ name }) => name === own?.ofEverybody)
  if (!all || isAboutMe(request)) return use
  const { values = {} } = asFor(call, index, request, all) ?? {}
  const isToldThere = slotsOf(all).some(([name, { kind }]) => kind === 'choice' && values[name])
  return isToldThere ? toUse(all, { ...timeHeld(all, use, values), ...values }) : use
}

/** "The salaries of October?", "how much tax was in it?": then as well */
const timeHeld = (all: Skill, use: Use, values: Use['values']) =>
  timesOf(all).some(([name]) => values[name])
    ? {}
    : Object.fromEntries(timesOf(all).map(([name]) => [name, use.values[name]]))
