/*
 * Turns down a follow-up that does nothing but leave a time out of the figure just looked up, and
 * asks for the time that is wanted instead. Anything else gets undefined.
 */
import { LEAVES_OUT, LEFT_OUT_IN_BANGLA } from '../../../kernel/left-out'
import type { Piece } from '../engine'
import { cantLeaveOut } from '../left-out'
import { timesOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'

/** "Profit since July?", "without January": no answer can do without some of its days, and nothing else is asked for */
export function timeLeftOut(thinking: Thinking): Piece | undefined {
  const { request } = thinking
  const before = justLookedUp(thinking)
  const [time, ...others] = request.days
  // “without January” leaves “without ” once the stretch from `at` to `end` is cut out, and that
  // matches. “January” alone leaves an empty text, which ends in undefined below.
  const rest = time && `${request.text.slice(0, time.at)}${request.text.slice(time.end)}`
  if (!before || !rest || others.length || !ONLY_LEAVES_OUT.test(rest)) return undefined
  return timesOf(before.skill).length
    ? {
        text: `${cantLeaveOut(request.text.slice(time.at, time.end))} Ask me for the time that you mean, such as “from July to December”.`,
      }
    : undefined
}

const ONLY_LEAVES_OUT = writtenSo(
  `^(?:(?:and|but|so|ar|আর) )*(?:without|minus|${LEAVES_OUT}|${LEFT_OUT_IN_BANGLA}|\\s)+[^\\p{L}\\p{M}]*$`,
)
