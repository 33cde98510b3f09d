import { comparedInOne, timeTold } from '../days/both-times'
import { timesCompared } from '../days/times-compared'
import type { Piece } from '../engine'
import { tellingIn } from '../reading/held-together'
import { asks } from '../reading/read-words'
import { timesOf, toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'

/** "What did Hasina get in December?", "why is it less than in November?", "keno november er cheye kom": hers, of those two months. */
export function whyMoreThan(thinking: Thinking): Piece | undefined {
  const { turn, request } = thinking
  const before = WHY.test(request.text) ? justLookedUp(thinking) : undefined
  const { what = '', than, running } = timesCompared(request) ?? {}
  if (!before || !than || !tellingIn(what).every(asks)) return undefined
  const { skill, values } = before
  const [when, other] = timesOf(skill).map(([name]) => name)
  if (other && turn.skills.some(({ comparedBy }) => comparedBy?.skill === skill.name))
    return { use: toUse(skill, { ...values, [other]: than }) }
  const now = when && (timeTold(thinking, before) ?? running)
  const use = now && comparedInOne(thinking, skill, values, { now, than })
  if (!use) return { text: 'Why that is more or less, I can’t tell.' }
  const asksWhy = turn.skills.some(({ name, takes }) => name === use.skill && takes.why)
  return { use: asksWhy ? { ...use, values: { ...use.values, why: 'reason' } } : use }
}

const WHY = writtenSo('(?<!\\p{L})(?:why|keno)(?!\\p{L})|কেন(?![\\p{L}\\p{M}])')
