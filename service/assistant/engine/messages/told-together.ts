import { isForAllTogether } from '../../../../model/chat/told-together'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { isOpen, isWaiting, lastUses } from '../after-answer/how-it-stands'
import { begunWith } from '../cards/begun-with'
import type { Turn, Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import type { Thinking } from '../thinking'

/**
 * "Tell Nusrat and Rubel that one of them must stay": one message to both, in which each reads who else got it. Told to each alone, nobody
 * would stay.
 */
export function toldTogether({ call, turn }: Pick<Thinking, 'call' | 'turn'>, uses: Use[]): Use[] {
  const isTogether = ({ skill, values, insteadOf }: Use) =>
    Boolean(values.who && values.among && !values.others && !insteadOf) &&
    isForAllTogether(String(values.what)) &&
    turn.skills.some(({ name, takes }) => name === skill && takes.others)
  return withOneMoreMet(turn, uses)
    .map(use => withOthersMet(turn, use, uses))
    .flatMap((use, place) => {
      const isSame = (one: Use) =>
        isTogether(one) && one.skill === use.skill && one.values.what === use.values.what
      if (!isTogether(use)) return use
      if (uses.findIndex(isSame) < place) return []
      const others = uses.slice(place + 1).filter(isSame)
      const names = others.map(({ values }) => wholeName(call, String(values.who)))
      // which Sumi that is, they are asked for each
      if (!names.length || !names.every(Boolean)) return [use, ...others]
      const { among: _, ...values } = use.values
      return { ...use, values: { ...values, others: names.join(', ') } }
    })
}

/** The same (waits for a yes), "add Farhana": all of them read that she comes, too. */
function withOneMoreMet({ messages, skills }: Turn, [use, ...others]: Use[]): Use[] {
  const takesThem = skills.some(({ name, takes }) => name === use?.skill && takes.beside)
  const asked = lastUses(messages).at(-1)
  if (!use || !takesThem || others.length || use.insteadOf || !use.values.who || !asked)
    return use ? [use, ...others] : []
  const isSame = ({ skill, values }: Use) =>
    skill === use.skill && ['day', 'time', 'topic'].every(name => values[name] === use.values[name])
  const waiting = begunWith(messages, asked).filter(
    one =>
      isSame(one) && one.values.who !== use.values.who && isWaiting(one, messages) && isOpen(one, messages),
  )
  const all = [...waiting, use]
  const besideOf = (one: Use) =>
    all.flatMap(({ values }) => (values.who === one.values.who ? [] : String(values.who)))
  return waiting.length
    ? all.map(one => ({
        ...one,
        values: { ...one.values, beside: besideOf(one).join(', ') },
        ...(one !== use && { insteadOf: one.id }),
      }))
    : [use]
}

/** "A meeting with Kamal and Tahmina": each who is asked reads who else comes. */
function withOthersMet({ skills }: Turn, use: Use, uses: Use[]): Use {
  const others = uses.filter(
    ({ skill, values }) =>
      skill === use.skill && values.who && values.who !== use.values.who && values.day === use.values.day,
  )
  const takesThem = skills.some(({ name, takes }) => name === use.skill && takes.beside)
  return takesThem && !use.values.beside && others.length
    ? { ...use, values: { ...use.values, beside: others.map(({ values }) => String(values.who)).join(', ') } }
    : use
}

/** Nothing where several are called so */
export function wholeName(call: ReadCall, name: string) {
  const [only, ...more] = peopleNamed(call, name).people
  return only && !more.length ? everyone(call).nameOf(only.id) : undefined
}
