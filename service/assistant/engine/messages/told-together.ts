import { isForAllTogether } from '../../../../model/chat/told-together'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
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
  return uses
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
