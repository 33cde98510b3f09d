import type { Use } from '../engine'
import type { Thinking } from '../thinking'

/** "I'm sick today, can't come" asks for that leave once: the second half only says so again. */
export function withLeaveOnce({ turn, request }: Thinking, uses: Use[]): Use[] {
  const skillOf = ({ skill }: Use) => turn.skills.find(({ name }) => name === skill)
  const saysSoAgain = (one: Use, other: Use) => {
    const [first, second] = [skillOf(one), skillOf(other)]
    const { when } = other.values
    return (
      first !== second &&
      first?.cancelledBy !== undefined &&
      first.cancelledBy === second?.cancelledBy &&
      second.guides === true &&
      (when === one.values.when || !request.text.includes(String(when)))
    )
  }
  return uses.filter((use, place) => !uses.slice(0, place).some(one => saysSoAgain(one, use)))
}
