import type { PushButton } from '../../model/push'
import type { ArgsOf, MethodName } from '../../model/rpc'
import { type Ask, type ChangeCall, ReadCall } from '../kernel/call'
import type { Caller } from '../kernel/caller'
import type { Company } from '../kernel/company'
import { isPaused, PAUSED } from '../kernel/company-state'
import type { OuterCall } from '../kernel/outer-call'
import { perform } from '../kernel/perform'
import { makePrivateKey, type PrivateKey } from '../kernel/private-keys'
import { refuse, refuseFormer } from '../kernel/refusal'
import { BUTTON_KEYS, Devices } from './devices'

/** What the buttons of a message do, each with one call as its receiver. */
export type Buttons = Partial<Record<PushButton, ButtonCall>>
/** As they are read again: `perform` checks the call as any that comes from outside. */
type KeptButtons = Partial<Record<PushButton, [fn: string, ...args: unknown[]]>>
type ButtonCall = { [Name in MethodName]: [fn: Name, ...args: ArgsOf<Name>] }[MethodName]

const VALID_HOURS = 72
const OUTCOMES: Record<PushButton, string> = { approve: 'Approved.', done: 'Marked done.' }

/** One key for all buttons of a message on one device: whichever is pressed first uses it up. */
export const makeButtonKey = (call: ChangeCall, device: string, buttons: Buttons) =>
  makePrivateKey(call, BUTTON_KEYS, device, { data: buttons, hours: VALID_HOURS })

/** Does what a button says, as the person whose device it is on and with the rights they have now. */
export async function pressButton(call: OuterCall, key: string, button: PushButton) {
  if (isPaused(call, { purposes: [BUTTON_KEYS], key })) refuse(PAUSED, 'paused')
  const company = call.office.companies.ofLink(key) ?? refuse(USED, 'expired')
  const pressed = { purpose: BUTTON_KEYS, key, ended: USED }
  const { device, does } = call.enterWith(
    company.number,
    pressed,
    (_inside, found: PrivateKey<KeptButtons>) => ({
      device: found.subject,
      does: found.data[button] ?? refuse(USED, 'expired'),
    }),
  )
  const caller = () => ownerOf(call, company, device)
  const act = async (fn: string, args: unknown[]) => {
    const { data, news } = await perform(call.office, { company, caller, now: call.now, ask }, fn, args)
    if (news) call.news.push(news)
    return data as never
  }
  const ask: Ask = (fn, ...args) => act(fn, args)
  const [fn, ...args] = does
  await act(fn, args)
  return { text: OUTCOMES[button] }
}

function ownerOf({ office, now }: OuterCall, company: Company, id: string): Caller {
  const read = new ReadCall(company, office, now)
  const device = read.records(Devices).get(id)
  const person = device && read.member(device.person)
  if (!person?.signIn) return refuseFormer()
  return { way: 'member', person, session: id }
}

const USED = 'This button has been used or is too old. Open VexoKX to finish.'
