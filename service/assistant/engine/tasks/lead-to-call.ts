import { TIME_OF_DAY } from '../../../kernel/time-of-day'
import { justLookedUp } from '../after-answer/last-used'
import { lastTold } from '../after-answer/points-told'
import type { Use } from '../engine'
import { namesTold } from '../messages/them-for-readers'
import { placeIn } from '../names/item-named'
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
export async function withLeadsToCall(thinking: Thinking, use: Use): Promise<Use[]> {
  const { turn } = thinking
  const calls = use.skill === 'item_add' && turn.skills.find(({ name }) => name === 'lead_call_later')
  const { title, day, who, hidden, repeat } = use.values
  if (!calls || !['me', undefined].includes(who as string) || hidden || repeat) return [use]
  const toDo = comparable(String(title)).trim()
  const { name, at } = whomToCall(toDo)
  const callTo = (lead: unknown, time?: string) => ({ ...toUse(calls, { lead, day, time }), id: use.id })
  // "Call the first one", where nothing was listed
  if (name && placeIn(name) !== undefined) return [callTo(undefined, at)]
  const only = ONLY_TO_CALL.exec(toDo)
  if (only) {
    const lead = leadSpokenOf(thinking)
    const listed = lead || !justLookedUp(thinking) ? [] : namesTold(lastTold(turn.messages))
    const own = await Promise.all(listed.map(one => ownLead(thinking, one)))
    const meant = lead ? [lead] : own.every(Boolean) ? own : []
    return meant.length ? meant.map(one => callTo(one, only.groups?.at)) : [use]
  }
  const lead = name && (await ownLead(thinking, name))
  return lead ? [callTo(lead, at)] : [use]
}

/** The open lead of theirs that is called so, and nobody who works here */
async function ownLead(thinking: Thinking, name: string) {
  const { call } = thinking
  if (peopleNamed(call, name).people.length) return undefined
  const found = await call.ask('leads.find.list', name)
  const [one, ...others] = found.filter(({ closed, owner }) => !closed && owner === call.me.id)
  return one && !others.length && [one.name, one.biz].some(own => own && isSaidAsName(thinking, name, own))
    ? one.name
    : undefined
}

/** "New lead: Rahim Textiles, …", "remind me to call on Sunday": them */
function leadSpokenOf({ turn, last }: Thinking) {
  const isOfLeads = turn.skills.some(({ name, module }) => name === last?.skill && module === 'leads')
  const { lead, name } = last?.values ?? {}
  return isOfLeads ? (lead ?? name) : undefined
}

/** In Bangla the hour stands before whom to call, or behind. */
function whomToCall(toDo: string): { name?: string; at?: string } {
  const [at] = TIME_OF_DAY.exec(toDo) ?? []
  const rest = at ? toDo.replace(at, ' ').replaceAll(/\s+/g, ' ').trim() : toDo
  const [, name] = TO_CALL_IN_BANGLA.exec(rest) ?? []
  return name ? { name, ...(at && { at }) } : (TO_CALL.exec(toDo)?.groups ?? {})
}

/** "Call Azad Rahman at 11" */
const TO_CALL =
  /^(?:to )?(?:call|phone|ring) (?<name>[^,;:]{3,60}?)(?: (?<at>(?:at )?\d{1,2}(?:[:.]\d\d)? ?[ap]m|at \d{1,2}(?:[:.]\d\d)?))?[^\p{L}\p{N}]*$/iu

/** "Azad Rahman ke call korar kotha", "তানিয়াকে ফোন দিতে হবে" */
const TO_CALL_IN_BANGLA = writtenSo(
  '^([^,;:]{3,60}?)(?: ?(?:ke|কে))? (?:ekta |একটা )?(?:call|phone|কল|ফোন)(?: (?:kor|de|di|dew|কর|দে|দি)[\\p{L}\\p{M}]*)?(?: (?:(?:kotha|কথা)(?:ta|টা)?|hobe|হবে))?[^\\p{L}\\p{N}]*$',
)
/** "Call", "call them back", "কল দিতে": nobody is named */
const ONLY_TO_CALL = writtenSo(
  '^(?:to )?(?:call|phone|ring)(?: (?:them|him|her|back|again))*(?: (?<at>(?:at )?\\d{1,2}(?:[:.]\\d\\d)? ?(?:[ap]m)?))?[^\\p{L}\\p{N}]*$',
  '|^(?:(?:oder|take|onake|unake|ওদের|তাকে|উনাকে) (?:ke |কে )?)?(?:ekta |একটা )?(?:call|phone|কল|ফোন) (?:kor|de|di|dew|কর|দে|দি)[\\p{L}\\p{M}]*(?: (?:hobe|হবে))?[^\\p{L}\\p{N}]*$',
)
