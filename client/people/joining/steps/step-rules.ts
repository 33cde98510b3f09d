/*
 * Decides, without any state, what keeps a joining step from being sent and where somebody who was
 * sent back begins. The checks of a step run in a fixed order and return the first problem as a
 * sentence, or undefined when there is none; the step forms show that sentence and stay disabled
 * as long as it's there.
 */
import { isSameName } from '../../../../model/names'
import type { AboutYou, ContactAndFamily, Joiner } from '../../../../model/people/joining'
import type { PayoutAccount } from '../../../../model/people/payout'

/**
 * The position in this list is the number of the step, and the texts are compared exactly with the
 * fields to correct. A field that isn't listed matches no step, and findIndex's -1 is then raised
 * to 0.
 */
const TOPICS_OF_STEPS = [
  ['NID photos', 'Legal name', 'Date of birth'],
  ['Address', 'Emergency contacts', 'References'],
  ['Payout account', 'TIN'],
  ['Contract'],
]

/** Where somebody who was sent back begins: the first step with something to correct. */
export const stepToFix = ({ fields }: { fields: string[] }) =>
  Math.max(
    0,
    TOPICS_OF_STEPS.findIndex(topics => topics.some(topic => fields.includes(topic))),
  )

/** The first thing that is still to be given in a step, as a sentence; nothing when it can be sent. */
export function missingAboutYou(
  {
    legalName,
    dateOfBirth,
    nid,
    passport,
    father,
    mother,
  }: Pick<AboutYou, 'legalName' | 'dateOfBirth' | 'nid' | 'passport' | 'father' | 'mother'>,
  { saved, contract }: Joiner,
) {
  if (!legalName) return 'Add your full name as on your NID.'
  if (!dateOfBirth) return 'Add your date of birth.'
  // A number saved earlier is enough, since an empty field means keeping it.
  if (!nid && !passport && !saved.nid && !saved.passport) return 'Add your NID or passport number.'
  // Only a contract makes the parents' names necessary, and spaces alone don't count as a name.
  if (contract && !(father.trim() && mother.trim()))
    return "Add your father's and mother's names: your contract needs them."
  return undefined
}

export function missingContact({
  presentAddress,
  emergency,
}: Pick<ContactAndFamily, 'presentAddress' | 'emergency'>) {
  if (!presentAddress) return 'Add your present address.'
  // Name and phone have to be in the same entry: a name in one and a phone in another still gives
  // the message.
  return emergency.some(({ name, phone }) => name && phone)
    ? undefined
    : 'Add at least one emergency contact.'
}

export const missingPay = ({ accountName }: PayoutAccount) =>
  accountName ? undefined : "Add the account holder's name."

export function missingToSign({ data, saved: { legalName = '' } }: Joiner, agreed: boolean, name: string) {
  // Comes before the tick and the name, as signing waits for the other steps whatever is typed
  // here.
  if (!data.s0 || !data.s1 || !data.s2) return 'Finish the first three steps before signing.'
  if (!agreed || !name.trim()) return 'Tick that you agree and type your name.'
  return isSameName(name, legalName) ? undefined : 'That is not the name you saved.'
}

/**
 * Without a saved value the result is falsy, so a caller can add its own hint after ||.
 */
export const savedHint = (masked?: string) => masked && `Saved (${masked}). Leave empty to keep it.`
