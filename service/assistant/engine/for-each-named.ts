import { AMONG_OTHERS, type Skill } from '../../kernel/skill'
import { usesOn } from './cards/corrections'
import { changes } from './changes'
import type { Use } from './engine'
import { namedTogether } from './messages/tellings'
import { asks, joins } from './reading/read-words'
import { slotsOf } from './reading/slots-of'
import { isFreeText } from './reading/spans'
import type { Thinking } from './thinking'

/** `wishFor` knows what is wanted where only the first of those who are named one after the other, or of the days, is there. */
export function forEachNamed(thinking: Thinking, wishFor: (first: Thinking) => Use | undefined): Use[] {
  const { call, turn, request, asIf } = thinking
  for (const [kind, spans] of [['person', request.people] as const, ['days', request.days] as const]) {
    const named = namedTogether(request.text, spans)
    const [first, last] = [named[0], named.at(-1)]
    if (!first || !last || named.length < 2 || named.length > MOST_NAMED) continue
    const use = wishFor(asIf(request.text.slice(0, first.end) + request.text.slice(last.end)))
    const skill = turn.skills.find(({ name }) => name === use?.skill)
    const slot = slotsOf(skill).find(([, one]) => one.kind === kind)?.[0]
    if (!use || !skill || !slot || use.values[slot] !== first.text) continue
    if (!changes(call, skill)) {
      // "… and who is late?" is another question
      const asksMore = request.words.some(
        (word, place, words) => word.at > last.end && asks(word) && joins(words[place - 1] ?? word),
      )
      if (kind === 'person' && !asksMore) return usesOn(skill, use, slot, named)
      continue
    }
    const among = kind === 'person' && skill.takes.among && { among: AMONG_OTHERS }
    const all = request.text.slice(first.at, last.end)
    if (OF_EACH.has(skill.module))
      return usesOn(skill, { ...use, values: { ...withAllNamed(skill, use, first.text, all), ...among } }, slot, named)
    // they are asked which of them
    if (kind === 'person') return [{ ...use, values: { ...use.values, [slot]: all } }]
  }
  return []
}

/** "Meeting with Kamal and Farhana at 4, let them know": each reads with whom it is, though only the first was left there. */
const withAllNamed = (skill: Skill, { values }: Use, first: string, all: string) =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => {
      const slot = skill.takes[name]
      const isText = slot && isFreeText(slot) && typeof value === 'string'
      return [name, isText ? value.replace(first, () => all) : value]
    }),
  )

/** There people get something of their own; a lead or a piece of work has one owner. */
const OF_EACH = new Set<Skill['module']>(['chat', 'time', 'documents', 'training', 'people'])

export const MOST_NAMED = 5
