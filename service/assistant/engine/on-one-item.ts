import type { Turn, Use } from './engine'
import { codesIn } from './reading/record-codes'

/** "Give PRO-10 to Mizanur and make it due on Friday" does both to that item. */
export const onOneItem = (turn: Pick<Turn, 'skills'>, uses: Use[]) =>
  uses.map((use, place) => {
    const isNamed = ({ values: { item } }: Use) => item && !/^(?:it|this|that)$/i.test(String(item))
    const before = uses.slice(0, place)
    const item = before.findLast(isNamed)?.values.item ?? keyIn(String(before.at(-1)?.values.what))
    const takesItem = turn.skills.some(({ name, takes }) => name === use.skill && takes.item)
    return item && takesItem && !isNamed(use) ? { ...use, values: { ...use.values, item } } : use
  })

/** "Tell Tanvir PRO-6 is late and move it to Sunday" */
function keyIn(text: string) {
  const [only, ...others] = codesIn(text)
  return others.length ? undefined : only
}
