import { todayBd } from '../../model/dates'
import { fieldKeysOf } from '../../model/letters/field-values'
import type { PayParts } from '../../model/payroll/pay-parts'
import type { IdentityKey } from '../../model/people/profile-fields'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { everyone, lockedFile, logDisclosure } from '../people'
import { LETTER_FIELDS } from './fields'
import { checkAddressees, privateRights } from './rights'
import { issuableTemplate } from './templates/templates'

/** Where each private detail stands in a person's locked file. */
const KEPT_AS: Record<string, IdentityKey> = { spouseName: 'spouse', passport: 'passport', nid: 'nid' }
const PART_OF_PAY: Record<string, keyof PayParts> = {
  grossSalary: 'gross',
  basicSalary: 'basic',
  houseRent: 'houseRent',
  medicalAllowance: 'medical',
  conveyance: 'conveyance',
  otherAllowance: 'other',
}

/** What a wording uses of people's locked files and pay; the keys of the template unless it was changed for this letter. */
export function privateValues(call: ReadCall, template: string, people: string[], keys?: string[]) {
  const used = keys ?? templateKeys(call, template)
  const sealed = sealedKeys(call, used)
  const payOf = payInLetters(call, used)
  checkAddressees(call, people)
  return Object.fromEntries(
    people.map(person => {
      const file = lockedFile(call, person)
      const opened = sealed.flatMap(key => {
        const value = file[KEPT_AS[key] as IdentityKey]
        return value ? [[key, call.unseal(value)]] : []
      })
      return [person, { ...Object.fromEntries(opened), ...payOf(person) } as Record<string, string>]
    }),
  )
}

export function logPrivateValues(call: ChangeCall, template: string, people: string[], keys?: string[]) {
  const opened = sealedKeys(call, keys ?? templateKeys(call, template))
  if (!opened.length) return
  const labels = LETTER_FIELDS.filter(({ key }) => opened.includes(key)).map(({ label }) => label)
  const { name } = issuableTemplate(call, template)
  for (const person of people) logDisclosure(call, person, labels.join(', '), `For a letter: ${name}`)
}

const templateKeys = (call: ReadCall, template: string) => fieldKeysOf(issuableTemplate(call, template).body)

const sealedKeys = (call: ReadCall, used: string[]) =>
  privateRights(call).passport ? used.filter(key => key in KEPT_AS) : []

/** What people earn now, or will once they start. */
function payInLetters(call: ReadCall, used: string[]) {
  const keys = used.filter(key => key in PART_OF_PAY)
  const partsOf =
    keys.length && privateRights(call).salary
      ? call.modules.list.find(module => module.payParts)?.payParts?.(call)
      : undefined
  const { byId } = everyone(call)
  const today = todayBd(call.now)
  return (person: string) => {
    const { startDate = '' } = byId.get(person) ?? {}
    const parts = partsOf?.(person, startDate > today ? startDate : today)
    const amounts = keys.map(key => [key, parts?.[PART_OF_PAY[key] as keyof PayParts]] as const)
    return Object.fromEntries(
      amounts.filter(([, amount]) => amount).map(([key, amount]) => [key, String(amount)]),
    )
  }
}
