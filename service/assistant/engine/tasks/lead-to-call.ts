import type { Lead } from '../../../../model/leads/lead'
import { rememberedOf } from '../../../../model/remembered'
import type { ReadCall } from '../../../kernel/call'
import { TIME_OF_DAY } from '../../../kernel/time-of-day'
import { areRefused } from '../after-answer/just-refused'
import { justLookedUp } from '../after-answer/last-used'
import { lastMeant } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Use } from '../engine'
import { withNamedOfNote } from '../messages/end-of-message'
import { beginsWithOrder } from '../messages/message-first'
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
export async function withLeadsToCall(thinking: Thinking, wanted: Use): Promise<Use[]> {
  const { call, turn } = thinking
  const typed = await ofCustomer(thinking, wanted)
  const again = onlyAgain(typed)
  const use = withToldFirst(
    thinking,
    again ? { ...typed, values: { ...typed.values, title: undefined } } : typed,
  )
  const calls = use.skill === 'item_add' && turn.skills.find(({ name }) => name === 'lead_call_later')
  const { title, who, hidden, repeat } = use.values
  if (!calls || !title || !['me', undefined].includes(who as string) || hidden || repeat) return [use]
  const { toDo, day } = withDayApart(call, comparable(String(title)).trim(), use.values.day)
  const { name, at } = whomToCall(toDo)
  const callTo = (lead: unknown, time?: string) => ({ ...toUse(calls, { lead, day, time }), id: use.id })
  // "Call the first one", where nothing was listed; which is the biggest, no list of leads tells
  if (name && (placeIn(name) !== undefined || MOST_OF_ALL.test(name))) return [callTo(undefined, at)]
  if (areRefused(turn, toDo)) return [use]
  const isOwn = ({ owner }: Lead) => owner === call.me.id
  const told = await leadToldOf(thinking)
  const only = ONLY_TO_CALL.exec(toDo)?.groups ?? (name && ONLY_THEM.test(name) ? { at } : told && again)
  // what isn't a call of their own is a task like any other, and names whom it is about
  if (told && !(only && isOwn(told)))
    return [{ ...use, values: { ...use.values, title: withNamedOfNote(String(title), told.name) } }]
  if (only) {
    const lead = told?.name ?? leadSpokenOf(thinking)
    const listed = lead || !justLookedUp(thinking) ? [] : namesTold(lastMeant(turn.messages))
    const own = await Promise.all(listed.map(one => leadCalled(thinking, one, isOwn)))
    const meant = lead ? [lead] : own.every(Boolean) ? own.map(one => one?.name) : []
    if (meant.length) return meant.map(one => callTo(one, only.at))
    // nobody was named to somebody who sells
    const sells = !justLookedUp(thinking) && (await call.ask('boot')).me.leads === 'caller'
    return [sells ? callTo(undefined, only.at) : use]
  }
  const one = name ? await leadCalled(thinking, name, isOwn) : undefined
  return one ? [callTo(one.name, at)] : [use]
}

/** "Sultana Razia ke robibar call dite hobe, mone koriye dio": the list of calls has no customers. */
async function ofCustomer({ call, turn, asked }: Thinking, use: Use): Promise<Use> {
  const { lead, day } = use.values
  const adds = turn.skills.find(({ name }) => name === 'item_add')
  if (use.skill !== 'lead_call_later' || !adds || !lead || !REMINDS.test(asked.text)) return use
  const [only, ...others] = await call.ask('leads.find.list', String(lead))
  return only?.paidOn && !others.length ? toUse(adds, { title: `call ${only.name}`, day }) : use
}
const REMINDS = writtenSo('(?<!\\p{L})remind me(?!\\p{L})|(?:mone kor|মনে কর)')

/** "Golam ke call dilam, dhore nai. Kal 10 tay abar mone koriye dio": no more than when */
function onlyAgain({ values }: Use): { at?: string } | undefined {
  const [toDo = ''] = comparable(String(values.title ?? ''))
    .trim()
    .split(/[.!?।]\s+/u)
    .slice(-1)
  const [at] = TIME_OF_DAY.exec(toDo) ?? []
  return toDo && AGAIN.test(at ? toDo.replace(at, '').trim() : toDo) ? { ...(at && { at }) } : undefined
}
const AGAIN = writtenSo('^(?:(?:tay|টায়|again|abar|আবার)[^\\p{L}\\p{M}]*)*$')

/** "Buyer ke sample pathate hobe, sombar mone koriye dio": of what they told before that */
function withToldFirst({ asked, request }: Thinking, use: Use): Use {
  const [, told] = TOLD_FIRST.exec(comparable(asked.text).trim()) ?? []
  return use.skill === 'item_add' && !use.values.title && told && request.days.length < 2
    ? { ...use, values: { ...use.values, title: told } }
    : use
}

/** "Call her in March": a month may still stand in what is to be done */
function withDayApart(call: ReadCall, toDo: string, day: Use['values'][string]) {
  const [only, ...others] = day ? [] : daysIn(toDo, clockOf(call))
  return only && !others.length
    ? { toDo: `${toDo.slice(0, only.at)}${toDo.slice(only.end)}`.trim(), day: toDo.slice(only.at, only.end) }
    : { toDo, day }
}

/** The only open lead called so, where nobody who works here is. */
async function leadCalled(thinking: Thinking, name: string, isSuch = (_: Lead) => true) {
  const { call } = thinking
  if (peopleNamed(call, name).people.length) return undefined
  const found = await call.ask('leads.find.list', name)
  const [one, ...others] = found.filter(lead => !lead.closed && isSuch(lead))
  const isMeant =
    one && !others.length && [one.name, one.biz].some(own => own && isSaidAsName(thinking, name, own))
  return isMeant ? one : undefined
}

/** "Nur Jahan Begum said no. Remind me to call her again in March": whose name what they tell first begins with */
const leadToldOf = rememberedOf(async (thinking: Thinking) => {
  const [, told = ''] = TOLD_FIRST.exec(comparable(thinking.asked.text).trim()) ?? []
  const words = beginsWithOrder(told) ? [] : told.split(' ')
  for (const length of [4, 3, 2, 1]) {
    const lead = words.length > length && (await leadCalled(thinking, words.slice(0, length).join(' ')))
    if (lead) return lead
  }
  return undefined
})
const TOLD_FIRST = /^([^,;.!?।]{5,80})[,;.!।]+ (?=\S)/u

/** "Nur Jahan Begum said no. Remind me to call her": they may take the first for logged as well. */
export async function callNotLogged(thinking: Thinking, [use, ...others]: Use[]) {
  const isReminder = use?.skill === 'lead_call_later' || use?.skill === 'item_add'
  const logs = thinking.turn.skills.some(({ name }) => name === 'lead_call_log')
  const isTold = !STILL_TO_DO.test(thinking.asked.text)
  const lead = isReminder && logs && isTold && !others.length ? await leadToldOf(thinking) : undefined
  return lead
    ? `I logged no call with ${lead.name}, only the reminder is prepared. Say “log a call with ${lead.name}” for that.`
    : undefined
}

/** "Golam Mostafa needs samples, …", "… ke sample pathate hobe, …", "… ke phone dibo, …" tell of no call. */
const STILL_TO_DO = writtenSo(
  '^[^,;.!?।]*(?<![\\p{L}\\p{M}])(?:needs?|wants?|must|have to|hobe|lagbe|(?:kor|di|de)bo?|will|হবে|লাগবে|(?:কর|দি|দে)বো?)[^\\p{L}\\p{M}]',
)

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

/** "The biggest one", "sobcheye boro ta" */
const MOST_OF_ALL = writtenSo(
  '^the (?:(?:most|least) \\S+|\\p{L}{2,}est|best|worst) (?:one|lead|customer|client|deal)$',
  '|^(?:sh?obch[ea]y?e|sh?obar (?:cheye|theke)|সবচেয়ে|সবার (?:চেয়ে|থেকে)) \\S+ ?(?:ta|ti|jon|lead|customer|টা|টি|জন|লিড|কাস্টমার)?$',
)

/** "Call Azad Rahman at 11", "call tania 11" */
const TO_CALL =
  /^(?:to )?(?:call|phone|ring) (?<name>[^,;:]{3,60}?)(?: again)?(?: (?<at>(?:at )?\d{1,2}(?:[:.]\d\d)? ?(?:[ap]m)?))?[^\p{L}\p{N}]*$/iu

/** "Azad Rahman ke call korar kotha", "তানিয়াকে ফোন দিতে হবে" */
const TO_CALL_IN_BANGLA = writtenSo(
  '^([^,;:]{3,60}?)(?: ?(?:ke|কে))? (?:ekta |একটা )?(?:call|phone|কল|ফোন)(?: (?:kor|de|di|dew|কর|দে|দি)[\\p{L}\\p{M}]*)?(?: (?:(?:kotha|কথা)(?:ta|টা)?|hobe|হবে))?[^\\p{L}\\p{N}]*$',
)
const ONLY_THEM = writtenSo(
  '^(?:them|him|her|(?:[ot]a?der|take|onake|unake|ওদের|তাদের|তাকে|উনাকে)(?: ?(?:ke|কে))?)$',
)
/** "Call", "call them back", "কল দিতে": nobody is named */
const ONLY_TO_CALL = writtenSo(
  '^(?:to )?(?:call|phone|ring)(?: (?:them|him|her|back|again))*(?: (?<at>(?:at )?\\d{1,2}(?:[:.]\\d\\d)? ?(?:[ap]m)?))?[^\\p{L}\\p{N}]*$',
  '|^(?:(?:oder|take|onake|unake|ওদের|তাকে|উনাকে) (?:ke |কে )?)?(?:(?:ekta|abar|একটা|আবার) )*(?:call|phone|কল|ফোন) (?:kor|de|di|dew|কর|দে|দি)[\\p{L}\\p{M}]*(?: (?:hobe|হবে))?[^\\p{L}\\p{N}]*$',
)
