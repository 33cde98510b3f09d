import type { InboundOverview } from '../../../model/connectors/overview'
import { SECRET_BEGINS } from '../../../model/kernel/service-message'
import { linkAddress } from '../../../model/outside-links'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { endPrivateKeysOf, makePrivateKey } from '../../kernel/private-keys'
import { HOOKS } from './hooks'
import { inboundKey } from './inbound-records'

const PURPOSE = 'tool-key'
const SUBJECT = 'company'

/** Whoever still has the old one is refused from then on. */
export function makeInboundKey(call: ChangeCall) {
  endPrivateKeysOf(call, PURPOSE, SUBJECT)
  const key = makePrivateKey(call, PURPOSE, SUBJECT, { hours: 20 * 365 * 24 })
  const made = { end: key.slice(-4), by: call.me.id, createdAt: call.now.toISOString() }
  inboundKey.save(call, { ...made, uses: 0, lastAt: '', lastHook: '', lastError: '' })
  return SECRET_BEGINS + key
}

export function switchInboundOff(call: ChangeCall) {
  endPrivateKeysOf(call, PURPOSE, SUBJECT)
  inboundKey.save(call, { end: '', lastError: '' })
}

export function inboundOverview(call: ReadCall): InboundOverview {
  const { end, by, createdAt, uses, lastAt, lastHook, lastError } = inboundKey.get(call)
  const { origin } = call.office.settings
  const { modules } = companyDetails(call)
  return {
    inbound: {
      ...{ set: end !== '', end, by: call.member(by)?.name ?? '', createdAt, uses, lastAt, lastHook },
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
