import { AMONG_OTHERS, type Skill } from '../../kernel/skill'
import { usesOn } from './cards/corrections'
import { changes } from './changes'
import { OR_ELSE } from './days/day-words'
import type { Use } from './engine'
import { namedTogether } from './messages/tellings'
import { asks, joins } from './reading/read-words'
import { slotsOf } from './reading/slots-of'
import type { Span } from './reading/spans'
import { writtenSo } from './reading/written-so'
import type { Thinking } from './thinking'

/** `wishFor` knows what is wanted where only the first of those who are named one after the other, or of the days, is there. */
export function forEachNamed(thinking: Thinking, wishFor: (first: Thinking) => Use | undefined): Use[] {
  const { call, turn, request, asIf } = thinking
  for (const [kind, spans] of [['person', request.people] as const, ['days', request.days] as const]) {
    const together = namedTogether(request.text, spans)
    const either = kind === 'days' && together.length < 2 ? eitherDay(request.text, spans) : []
    const named = either.length ? either : together
    const [first, last] = [named[0], named.at(-1)]
    if (!first || !last || named.length < 2 || named.length > MOST_NAMED) continue
    const use = wishFor(asIf(request.text.slice(0, first.end) + request.text.slice(last.end)))
    const skill = turn.skills.find(({ name }) => name === use?.skill)
    const slot = slotsOf(skill).find(([, one]) => one.kind === kind)?.[0]
    // "for today and Saturday": the skill may have read the day without what leads to it
    const isFirst =
      first.text === use?.values[slot ?? ''] ||
      (kind === 'days' && first.text === `for ${use?.values[slot ?? '']}`)
    if (!use || !skill || !slot || !isFirst) continue
    if (either.length && changes(call, skill)) continue
    if (!changes(call, skill)) {
      // "… and who is late?" is another question
      const asksMore = request.words.some(
        (word, place, words) => word.at > last.end && asks(word) && joins(words[place - 1] ?? word),
      )
      if ((kind === 'person' || either.length) && !asksMore) return usesOn(skill, use, slot, named)
      continue
    }
    const among = kind === 'person' && skill.takes.among && { among: AMONG_OTHERS }
    if (OF_EACH.has(skill.module))
      return usesOn(skill, { ...use, values: { ...use.values, ...among } }, slot, named)
    // they are asked which of them
    const all = request.text.slice(first.at, last.end)
    if (kind === 'person') return [{ ...use, values: { ...use.values, [slot]: all } }]
  }
  return []
}

/** "Any interviews today or Sunday?" asks for both; whoever wants either day off has to choose. */
const eitherDay = (text: string, [first, second, ...others]: Span[]) =>
  first && second && !others.length && OR.test(text.slice(first.end, second.at)) ? [first, second] : []
const OR = writtenSo(`^,? ${OR_ELSE} (?:on )?$`)

/** There people get something of their own; a lead or a piece of work has one owner. */
const OF_EACH = new Set<Skill['module']>(['chat', 'time', 'documents', 'training', 'people'])

export const MOST_NAMED = 5
