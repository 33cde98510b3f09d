/*
 * Makes, ends and reports on the one key with which outside tools call in. The key is kept among
 * the private keys under a fixed purpose and subject; the inboundKey record holds what may be
 * shown of it, such as its last four letters, its maker and its use. Making a key and switching
 * off change both and drop a waiting job that would end the key. followMaker leaves the key alone
 * and sets or clears just that job and the end date.
 */
import type { InboundOverview } from '../../../model/connectors/overview'
import { shortDate, todayBd } from '../../../model/dates'
import { SECRET_BEGINS } from '../../../model/kernel/service-message'
import { linkAddress } from '../../../model/outside-links'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { job } from '../../kernel/job'
import { endPrivateKeysOf, hasPrivateKey, makePrivateKey } from '../../kernel/private-keys'
import { notify } from '../../notify'
import { everyone, withRole } from '../../people'
import { HOOKS } from './hooks'
import { inboundKey } from './inbound-records'

const PURPOSE = 'tool-key'
const SUBJECT = 'company'

/** Whoever still has the old one is refused from then on. */
export function makeInboundKey(call: ChangeCall) {
  endPrivateKeysOf(call, PURPOSE, SUBJECT)
  const key = makePrivateKey(call, PURPOSE, SUBJECT, { hours: 20 * 365 * 24 })
  const made = { end: key.slice(-4), by: call.me.id, createdAt: call.now.toISOString() }
  // The list of people added in the last hour isn't reset, so a new key brings no new allowance.
  inboundKey.save(call, { ...made, endsAt: undefined, uses: 0, lastAt: '', lastHook: '', lastError: '' })
  // A job left from the former key would otherwise end this new one.
  call.forget(endInboundKey, SUBJECT)
  return SECRET_BEGINS + key
}

export function switchInboundOff(call: ChangeCall) {
  endPrivateKeysOf(call, PURPOSE, SUBJECT)
  inboundKey.save(call, { end: '', endsAt: undefined, lastError: '' })
  call.forget(endInboundKey, SUBJECT)
}

/** Time enough to paste a new key into the tools: ended at once, nobody would know why nothing arrives. */
const DAYS_LEFT = 7

/** Whoever made the key has it still, so it ends soon after they are no owner any more. */
export function followMaker(call: ChangeCall, person: string) {
  const { end, by, endsAt } = inboundKey.get(call)
  if (!end || by !== person) return
  const maker = call.member(person)
  const isOwner = Boolean(maker?.signIn) && maker?.role === 'owner'
  // Nothing to do where the end date already fits: an owner without one, or somebody else with
  // one. So asking twice neither moves the date nor notifies again.
  if (isOwner === !endsAt) return
  if (isOwner) {
    call.forget(endInboundKey, SUBJECT)
    return inboundKey.save(call, { endsAt: undefined })
  }
  const at = new Date(call.now.getTime() + DAYS_LEFT * 86_400_000)
  inboundKey.save(call, { endsAt: at.toISOString() })
  call.later(endInboundKey, null, { at, key: SUBJECT })
  notify(call, {
    to: withRole(call, 'owner'),
    by: '',
    kind: 'due',
    event: 'connectors.key',
    about: by,
    link: 'settings.connectors',
    text: `The key of your incoming webhook ends on ${shortDate(todayBd(at))}, as ${everyone(call).nameOf(by)} made it: make a new one for your tools`,
  })
}

/** Of a maker who had gone before keys ended that way. */
export const followEarlierMaker = (call: ChangeCall) => followMaker(call, inboundKey.get(call).by)

export const endInboundKey = job<null>('connectors.endKey', { run: switchInboundOff })

export function inboundOverview(call: ReadCall): InboundOverview {
  const { end, by, createdAt, endsAt = '', uses, lastAt, lastHook, lastError } = inboundKey.get(call)
  const { origin } = call.office.settings
  // Tells which hooks are ready: one that names a module needs the company to have it.
  const { modules } = companyDetails(call)
  return {
    inbound: {
      set: end !== '',
      stopped: end !== '' && !hasPrivateKey(call, PURPOSE, SUBJECT),
      end,
      by: by && everyone(call).nameOf(by),
      createdAt,
      endsAt,
      uses,
      lastAt,
      lastHook,
      ...{ lastOk: !lastError, lastError },
      url: linkAddress(origin, PURPOSE, ''),
      workspace: String(call.company.number),
      hooks: Object.entries(HOOKS).map(([name, { label, module }]) => ({
        name,
        label,
        ready: !module || modules.includes(module),
      })),
    },
  }
}
