/*
 * Redirects a message that tells somebody to decide on leave to that person's manager. It applies
 * when the order says him, her or them, its content is a decision, and the person's previous
 * message spoke of leave. In every other case the use comes back unchanged.
 */
import { everyone } from '../../../people'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'

/** "Babul wants leave next week", "tell him not to approve it": nobody decides on their own, so it goes to his manager and says whose. */
export function toWhoDecides({ call, turn, asked: { text } }: Thinking, use: Use): Use {
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const { who, what } = use.values
  // The latest message is skipped, so leave has to come up in what the person wrote before it.
  const before = turn.messages.slice(0, -1).findLast(one => one.who === 'person')?.text ?? ''
  const isOfLeave = typeof what === 'string' && DECIDES.test(what) && OF_LEAVE.test(before)
  if (!skill || !writesToOthers(skill) || !isOfLeave || !HIM.test(text)) return use
  const { nameOf, reports } = everyone(call)
  const [one, ...others] = peopleNamed(call, String(who)).people
  const manager = nameOf(one?.managerId)
  // Somebody with reports of their own may be the one who decides, so their message stays theirs.
  // It also stays when the manager would be the asker.
  if (!one || others.length || !manager || one.managerId === call.me.id || reports.get(one.id)?.length)
    return use
  const name = nameOf(one.id)
  // For Babul, "not to approve it" becomes "not to approve Babul’s leave", while "approve na
  // korte" becomes "Babul er chuti approve na korte".
  const told = DECIDES_IT.test(what)
    ? what.replace(DECIDES_IT, `$1 ${name}’s leave`)
    : `${name} ${/[\u0980-\u09ff]/.test(what) ? 'এর ছুটি' : 'er chuti'} ${what}`
  return { ...use, values: { ...use.values, who: manager, what: told } }
}

const HIM = writtenSo(
  '(?<!\\p{L})(?:him|her|them)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:take|oke|unake|তাকে|ওকে|উনাকে)(?![\\p{L}\\p{M}])',
)
const DECIDES_IT =
  /^((?:(?:please|not|to|that|he|she|don['’]?t|should|must|shouldn['’]?t) )*(?:approve|accept|grant|allow|decline|reject|refuse)) (?:it|that|this)(?!\p{L})/iu
const DECIDES = writtenSo(
  `${DECIDES_IT.source}|^(?:(?:eta|ota|seta|এটা|ওটা|সেটা) )?(?:approve|reject|decline|m[ao]njur|onumodon|অ্যাপ্রুভ|মঞ্জুর|অনুমোদন) (?:(?:na|না) )?(?:kor|কর)`,
)
const OF_LEAVE = writtenSo('(?<![\\p{L}\\p{M}])(?:leave|day off|days off|c[h]?h?ut+i|ছুটি)')
