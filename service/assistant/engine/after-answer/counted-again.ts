import { eachNamed } from '../../../kernel/each-named'
import { LEAVES_OUT, LEFT_OUT_IN_BANGLA, namedIn } from '../../../kernel/left-out'
import type { Piece, Use } from '../engine'
import { cantLeaveOut } from '../left-out'
import { stemsIn } from '../reading/choices'
import { comparable } from '../reading/read-words'
import { timesOf, toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'

/** "Profit in December without rent?", "and with rent?": the last again, with what it had left out. */
export function countedAgain(thinking: Thinking): Use | undefined {
  const last = justLookedUp(thinking)
  const { without, ...before } = last?.values ?? {}
  const what = WITH.exec(comparable(thinking.request.text).trim())?.slice(1).find(Boolean)
  if (!last || !without || !what) return undefined
  const named = eachNamed(what).map(name => stemsIn(name))
  const isNamed = (one: string) => named.some(name => ` ${stemsIn(one)} `.includes(` ${name} `))
  const leftOut = eachNamed(namedIn(String(without)))
  const still = EVERYTHING.test(what) ? [] : leftOut.filter(one => !isNamed(one))
  if (still.length === leftOut.length) return undefined
  return toUse(last.skill, {
    ...before,
    ...(still.length && { without: `without ${still.join(' and ')}` }),
  })
}

/** "Profit since July?", "without January": no answer can do without some of its days, and nothing else is asked for */
export function timeLeftOut(thinking: Thinking): Piece | undefined {
  const { request } = thinking
  const before = justLookedUp(thinking)
  const [time, ...others] = request.days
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

const WITH = writtenSo(
  '^(?:(?:and|but|so|now|what about|how about) )*(?:with|including|counting) (?:the |our )?([\\p{L}\\p{M} ,&]{2,60}?)(?: (?:too|again|as well|in it|included))?[^\\p{L}\\p{M}\\p{N}]*$',
  '|^(?:(?:ar|r|আর) )?([\\p{L}\\p{M} ,&]{2,60}?) ?(?:sh?oho|sh?ohit|dhore|niye|সহ|ধরে|নিয়ে)(?: (?:koto|কত))?[^\\p{L}\\p{M}\\p{N}]*$',
)
const EVERYTHING = writtenSo('^(?:everything|all(?: of (?:it|them)| costs)?|sh?ob(?: kichh?u)?|সব(?: কিছু)?)$')
