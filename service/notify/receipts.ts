import { randomBytes } from 'node:crypto'
import type { ChangeCall } from '../kernel/call'
import { companyOfPublicNumber, publicNumber } from '../kernel/ids'
import type { OuterCall } from '../kernel/outer-call'
import { makePrivateKey, type PrivateKey } from '../kernel/private-keys'

const PURPOSE = 'push receipt'
const VALID_HOURS = 7 * 24

/** A key of 64 hexadecimal characters, as devices expect it; the first eight tell the company. */
export function makeReceiptKey(call: ChangeCall, person: string, receipt: string) {
  const key = publicNumber(call.company.number) + randomBytes(28).toString('hex')
  return makePrivateKey(call, PURPOSE, person, { key, data: receipt, hours: VALID_HOURS })
}

/** A device showed a message; the module that wanted to know hears of it. */
export function acknowledge(call: OuterCall, key: string) {
  const receipt = { purpose: PURPOSE, key, ended: 'This message is too old.' }
  const company = companyOfPublicNumber(key.slice(0, 8))
  call.enterWith(company, receipt, (inside, { subject, data }: PrivateKey<string>) =>
    inside.tell('push.delivered', { person: subject, receipt: data }),
  )
}
