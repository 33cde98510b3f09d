import { joinNames } from '../../../../model/names'
import { justLookedUp } from '../after-answer/last-used'
import { AND_MORE, lastTold, pointsTold } from '../after-answer/points-told'
import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "Who owes us most?", "tell Mahmud to call them today": he saw no answer, so he reads whom. Nothing where that answer doesn't name
 * them, as nobody could do what they read. "Approve the salaries and tell Tahmina to pay them" says itself what.
 */
export function withThemNamed(thinking: Thinking, use: Use): Use | undefined {
  const { who, what } = use.values
  if (!who || typeof what !== 'string') return use
  const things = thingsBefore(thinking.request.text, what)
  if (things) {
    const whole = what.replace(DOES_TO_THEM, `$1${things}`).replace(THOSE_IN_BANGLA, things)
    return { ...use, values: { ...use.values, what: whole } }
  }
  if (!DOES_TO_THEM.test(what) || !justLookedUp(thinking)) return use
  const names = namesTold(lastTold(thinking.turn.messages))
  return names.length
    ? { ...use, values: { ...use.values, what: what.replace(DOES_TO_THEM, `$1${joinNames(names)}`) } }
    : undefined
}

export const WHOM_THEY_READ =
  'I sent nothing, as whoever reads “them” can’t know what is meant. Say it again with what you mean in its place.'

/** What the order before a message is about, where its reader is to do something with those as well */
function thingsBefore(text: string, what: string) {
  const before = text.slice(0, Math.max(text.lastIndexOf(what), 0))
  return OF_PEOPLE.test(what)
    ? undefined
    : (THINGS.exec(before) ?? THINGS_IN_BANGLA.exec(before))?.groups?.things
}
const OF_PEOPLE =
  /^(?:\S+ ){0,4}?(?:call|phone|ask|tell|meet|invite|thank|inform|message|remind|help)(?!\p{L})/iu
const THINGS =
  /^(?:(?:please|pls) )*(?:(?:tell|ask) \p{L}+ to )?\p{L}+ (?<things>(?:(?:all|the|these|those|our|my) )*(?!them|their|his|her|and)(?:(?!and )\p{L}+ ){0,2}\p{L}{3,}s(?: of \p{L}+)?)(?=\s*[,;.]| and )/iu
const THINGS_IN_BANGLA = writtenSo(
  '^(?<things>[\\p{L}\\p{M}]+(?: ?(?:gula|gulo|গুলা|গুলো))?) [\\p{L}\\p{M}]+ (?:kor|d|কর|দ)[\\p{L}\\p{M}]+(?: (?:ar|ebong|আর|এবং)|[,।]) ',
)
const THOSE_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:e|o|sh?e|oi)gul[ao]|(?:এ|ও|সে)গুল(?:া|ো))(?![\\p{L}\\p{M}])',
)

/** The one that an answer begins with, or all of a short list */
function namesTold(told: string) {
  const [, first] = BEGINS_WITH_NAME.exec(told.trim()) ?? []
  if (first) return [first]
  const points = pointsTold(told)
  const names = points.flatMap(point => NAME_OF_POINT.exec(point)?.slice(1).find(Boolean) ?? [])
  return names.length === points.length &&
    names.length <= MOST_NAMES &&
    !points.some(one => AND_MORE.test(one))
    ? names
    : []
}

const MOST_NAMES = 5
const BEGINS_WITH_NAME = /^\*\*(\p{L}[^*\n]{1,60})\*\* \p{Ll}/u
const NAME_OF_POINT = /^(?:\[([^\]]{1,80})\]\(|(\p{L}[^:,[\]]{1,60}):)/u
/** "Call them today", "to send them by the 10th": nothing before it can be what is meant. */
const DOES_TO_THEM =
  /^((?:(?:please|to|not|that|s?he|can|may|must|should|has) )*\p{L}+ (?:up |back |out )?)them(?!\p{L})/iu
