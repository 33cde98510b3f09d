import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { isSaidAsName } from '../names/said-as-name'
import { comparable } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "Remind me to call Azad Rahman on Sunday": a lead of one's own is called from the list of calls, where nobody else reads it among the
 * work of the company.
 */
export async function withLeadToCall(thinking: Thinking, use: Use): Promise<Use> {
  const { call, turn } = thinking
  const calls = use.skill === 'item_add' && turn.skills.find(({ name }) => name === 'lead_call_later')
  const { title, day, who, hidden, repeat } = use.values
  if (!calls || !['me', undefined].includes(who as string) || hidden || repeat) return use
  const { first, name = first, at } = TO_CALL.exec(comparable(String(title)).trim())?.groups ?? {}
  if (!name || peopleNamed(call, name).people.length) return use
  const found = await call.ask('leads.find.list', name)
  const [lead, ...others] = found.filter(({ closed, owner }) => !closed && owner === call.me.id)
  const isMeant =
    lead && !others.length && [lead.name, lead.biz].some(own => own && isSaidAsName(thinking, name, own))
  return isMeant ? { ...toUse(calls, { lead: lead.name, day, time: at }), id: use.id } : use
}

/** "Call Azad Rahman at 11", "Azad Rahman ke call korar kotha" */
const TO_CALL = writtenSo(
  '^(?:(?:to )?(?:call|phone|ring) (?<name>[^,;:]{3,60}?)(?: (?<at>(?:at )?\\d{1,2}(?:[:.]\\d\\d)? ?[ap]m|at \\d{1,2}(?:[:.]\\d\\d)?))?',
  '|(?<first>[^,;:]{3,60}?) ?(?:ke|কে) (?:ekta |একটা )?(?:call|phone|কল|ফোন)(?: (?:kor|de|di|dew|কর|দে|দি)[\\p{L}\\p{M}]*)?(?: (?:kotha|কথা)(?:ta|টা)?)?)[^\\p{L}\\p{N}]*$',
)
