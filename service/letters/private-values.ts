/*
 * Gathers the private details and pay figures that a letter's wording uses, for each addressee,
 * and leaves out whatever the caller has no right to. `privateValues` only reads, so it works in a
 * `ReadCall`; `logPrivateValues` writes the disclosures and needs a `ChangeCall`. Both pick their
 * keys through `sealedKeys`, so the log matches what was opened as long as they get the same
 * template and keys. Pay comes from whichever module offers it, as of the day that `payDay` picks,
 * and `checkSignsForPay` uses that same rule for the day.
 */
import { todayBd } from '../../model/dates'
import { fieldKeysOf } from '../../model/letters/field-values'
import type { PayParts } from '../../model/payroll/pay-parts'
import type { IdentityKey } from '../../model/people/profile-fields'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { everyone, lockedFile, logDisclosure } from '../people'
import { LETTER_FIELDS } from './fields'
import { checkAddressees, privateRights } from './rights'
import { issuableTemplate } from './templates/templates'

/** Where each private detail stands in a person's locked file. */
const KEPT_AS: Record<string, IdentityKey> = { spouseName: 'spouse', passport: 'passport', nid: 'nid' }
/**
 * `grossSalaryWords` isn't among these, so no amount is looked up for it; `privateValues` names it
 * separately when it checks for pay.
 */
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
  const { body, asks } = issuableTemplate(call, template)
  const used = keys ?? fieldKeysOf(body)
  const sealed = sealedKeys(call, used)
  const payOf = payInLetters(call, used)
  checkAddressees(call, people)
  const isPay = (key: string) => key in PART_OF_PAY || key === 'grossSalaryWords'
  // A question of type `money` counts as well: its answer is typed, so no field key in the wording
  // would give it away.
  if (used.some(isPay) || asks.some(({ type }) => type === 'money')) checkSignsForPay(call, people)
  return Object.fromEntries(
    people.map(person => {
      const file = lockedFile(call, person)
      // A detail that the file lacks gets no key at all, rather than an empty text.
      const opened = sealed.flatMap(key => {
        const value = file[KEPT_AS[key] as IdentityKey]
        return value ? [[key, call.unseal(value)]] : []
      })
      return [person, { ...Object.fromEntries(opened), ...payOf(person) } as Record<string, string>]
    }),
  )
}

/**
 * Pay keys don't count here, as `sealedKeys` picks only from `KEPT_AS`. The labels are those of
 * the wording, so they are the same for each person, also where a file lacks one of the details.
 */
export function logPrivateValues(call: ChangeCall, template: string, people: string[], keys?: string[]) {
  const opened = sealedKeys(call, keys ?? templateKeys(call, template))
  if (!opened.length) return
  const labels = LETTER_FIELDS.filter(({ key }) => opened.includes(key)).map(({ label }) => label)
  const { name } = issuableTemplate(call, template)
  for (const person of people) logDisclosure(call, person, labels.join(', '), `For a letter: ${name}`)
}

const templateKeys = (call: ReadCall, template: string) => fieldKeysOf(issuableTemplate(call, template).body)

/**
 * Without the right this is an empty list, not a refusal: the values stay out and nothing is
 * logged.
 */
const sealedKeys = (call: ReadCall, used: string[]) =>
  privateRights(call).passport ? used.filter(key => key in KEPT_AS) : []

/** What people earn now, or will once they start. */
function payInLetters(call: ReadCall, used: string[]) {
  const keys = used.filter(key => key in PART_OF_PAY)
  // Stays undefined if the wording names no pay, the caller lacks the right or no module offers
  // pay; each person then gets an empty object.
  const partsOf =
    keys.length && privateRights(call).salary
      ? call.modules.list.find(module => module.payParts)?.payParts?.(call)
      : undefined
  return (person: string) => {
    const parts = partsOf?.(person, payDay(call, person))
    // An amount of 0 is dropped just like a missing one: gross 50000 with conveyance 0 gives only
    // `grossSalary: '50000'`.
    const amounts = keys.map(key => [key, parts?.[PART_OF_PAY[key] as keyof PayParts]] as const)
    return Object.fromEntries(
      amounts.filter(([, amount]) => amount).map(([key, amount]) => [key, String(amount)]),
    )
  }
}

/** A letter that names pay is signed by whoever would sign a pay document about it. */
export function checkSignsForPay(call: ReadCall, people: string[], from?: string) {
  if (!privateRights(call).salary) return
  const keptBack = call.modules.list.find(module => module.payKeptBack)?.payKeptBack?.(call)
  for (const person of people) {
    // The first person with a reason stops the whole batch; their name is put before it only if
    // there are several.
    const why = keptBack?.(person, payDay(call, person, from))
    if (why) refuse(people.length > 1 ? `${everyone(call).nameOf(person)}: ${why}` : why, 'forbidden')
  }
}

/** Today, or the day from which they are paid what the letter tells. */
function payDay(call: ReadCall, person: string, from = everyone(call).byId.get(person)?.startDate ?? '') {
  // Days are compared as text, so they must be written year first. With today 2025-06-10, a start
  // on 2025-07-01 gives 2025-07-01, while one in the past or an empty one gives today.
  const today = todayBd(call.now)
  return from > today ? from : today
}
