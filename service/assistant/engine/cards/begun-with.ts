import { isDone, isOpen, isWaiting, lastUses } from '../after-answer/how-it-stands'
import { GONE, isOfCard, type Said, type Use } from '../engine'
import { comparable } from '../reading/read-words'

/**
 * All that was wanted along with `last`: "tell Sumi and Hasina to come at 8", or "tell Sumi to come at 8" and then "Hasina too", where
 * the second says nothing of what she is told. What was told anew for somebody else stands by itself.
 */
export function begunWith(messages: Said[], last: Use | undefined): Use[] {
  const place = messages.findLastIndex(
    said => said.who === 'vexo' && said.uses?.some(({ id }) => id === last?.id),
  )
  const said = messages[place]
  const all = (said?.who === 'vexo' && said.uses) || []
  // "tell Rubel and Mizanur to come at 8", "not Mizanur", "make it 8:30"
  const isRefused = ({ id }: Use) =>
    messages.some(one => one.who === 'skill' && one.use === id && isOfCard(one, [GONE]))
  const together = all.every(isRefused) ? all : all.filter(use => !isRefused(use))
  const before = messages.slice(0, Math.max(place, 0))
  const typed = comparable(before.findLast(({ who }) => who === 'person')?.text ?? '').toLowerCase()
  const [first] = lastUses(before)
  const goesOn =
    first?.skill === last?.skill &&
    Object.entries(last?.values ?? {}).some(
      ([name, value]) =>
        value === first?.values[name] && !typed.includes(comparable(String(value)).toLowerCase()),
    )
  // once it is sent to both, what was wrong for the second was for the first as well
  const standsAlike = (use: Use) =>
    last && isDone(last, messages) ? isDone(use, messages) : isOpen(use, messages) && isWaiting(use, messages)
  // what put one right stands in its place
  const alike =
    goesOn && !last?.values.corrects
      ? begunWith(before, first).filter(use => use.id !== last?.insteadOf && standsAlike(use))
      : []
  return [...alike, ...together]
}
