import { BEHIND_HER } from '../../../../model/chat/her-or-you'
import { doesToOther, withName } from '../../../../model/chat/to-them'
import { givenName } from '../../../../model/names'
import type { Use } from '../engine'
import { genderSaid, mayBe } from '../names/spoken-of'
import { strangerHandled } from '../names/stranger-handled'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "I called Azad Rahman", "tell Mahmud he wants a discount": Mahmud wants none. Where “he” may be the reader as well, `about` has the
 * skill ask which of them it is. `said` is how it was before a colleague was named in it.
 */
export function withStrangerNamed(thinking: Thinking, said: Use, use: Use): Use {
  const { call, turn, read } = thinking
  const { who, what, about } = use.values
  const takesOther = turn.skills.some(({ name, takes }) => name === use.skill && takes.about)
  if (!takesOther || typeof who !== 'string') return use
  const name = strangerHandled(turn, who)
  // "tell Mahmud" (asked what), "he wants a discount"
  if (name && !what && !about) return { ...use, values: { ...use.values, about: name } }
  if (!name || typeof what !== 'string' || OF_STAFF.test(what)) return use
  // "give Tania Sultana to Tasnim", "tell Fahim she wants a discount"
  const colleagueNamed = what !== said.values.what && !genderSaid(what) && read(what, '').people[0]?.text
  const spoken = about ?? (colleagueNamed && givenName(colleagueNamed))
  if (spoken && !String(spoken).includes(name))
    return { ...said, values: { ...said.values, about: `${spoken}, ${name}` } }
  if (spoken) return use
  const told = (text: string) => ({ ...use, values: { ...use.values, what: text } })
  const [he, she] = ['Male', 'Female'].map(gender => mayBe(call, who, gender))
  // "tell Tasnim she has him now"
  const other = he === she ? undefined : he ? SHE : HE
  if (other?.test(what) && (he ? HE : SHE).test(what)) return told(what.replace(other, name))
  const [colleague] = read(what, '').people
  const before = colleague && what.slice(0, colleague.at)
  // "tell Fahim that Rahima hurt her hand"
  if (before !== undefined && !genderSaid(before) && !doesToOther(what)) return use
  const named = withName(what, name)
  if (!named) return use
  return DOES_TO_HIM.test(what) || !mayBe(call, who, genderSaid(what))
    ? told(named)
    : { ...use, values: { ...use.values, about: name } }
}

/** Leads and applicants have none of these. */
const OF_STAFF = writtenSo(
  '(?<!\\p{L})(?:leaves?(?= (?:is|was|has|from|on|until))|chh?uti|salary|payslip|beton|overtime|shift|attendance|bonus|commission|target)(?!\\p{L})|ছুটি|বেতন|ওভারটাইম',
)
const HE = /(?<!\p{L})(?:he|him)(?!\p{L})/iu
const SHE = new RegExp(`(?<!\\p{L})(?:she(?!\\p{L})|her${BEHIND_HER})`, 'iu')
/** "To call him today", "take phone dite", "Tasnim has him now": nobody does that to themselves, and no colleague is had. */
const DOES_TO_HIM = new RegExp(
  [
    `^(?:(?:please|not|to) )*(?!(?:if|that|when|where|why|what|how|i|we|s?he)\\b)\\p{L}+ (?:(?:to|with|for|back|up) )?(?:him(?!\\p{L})|her${BEHIND_HER})`,
    `\\bhas (?:him(?!\\p{L})|her${BEHIND_HER})`,
    writtenSo('^(?:take|oke|ore|unake|onake|তাকে|ওকে|উনাকে|ওনাকে) .*(?:te|তে)[\\s.!।]*$').source,
  ].join('|'),
  'iu',
)
