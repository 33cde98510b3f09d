/*
 * Saves the first three joining steps, each as a whole. The joiner is found by their link, and the
 * raw answers go to the function for that step, which checks them against its schema. Sensitive
 * values are sealed into the locked file there, and what the function returns goes onto the open
 * person record together with the status. Each function makes its refusals before it writes, so a
 * refused step changes neither.
 */
import { z } from 'zod'
import { bdMoment, todayBd } from '../../../model/dates'
import { payoutProblem } from '../../../model/people/payout'
import type { Person } from '../../../model/people/person'
import { BLOOD_GROUPS, GENDERS, MARITAL_STATUSES, RELIGIONS } from '../../../model/people/profile-fields'
import { as, DAY, PERSONAL_PHONE } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { checkBirthDate, identityNumbers } from '../identity-numbers'
import { changeLockedFile, lockedFile, payoutAccountOf, sealed } from '../locked-file'
import { PAYOUT_ACCOUNT } from '../payouts/payout-account'
import { People } from '../people'
import { joinerOf } from './joiner'

const line = z.string().trim().max(300)
const lines = z.string().trim().max(1000)
/**
 * The empty choice means that the question was left unanswered.
 */
const oneOf = (choices: string[]) => z.enum(['', ...choices])
const CONTACT = z.object({ name: line, relation: line, phone: PERSONAL_PHONE })

/**
 * Without consent the whole step is refused. Most other fields may be empty here; saveAboutYou
 * insists on the few that are needed.
 */
const ABOUT_YOU = z.object({
  consent: z.literal(true),
  legalName: line,
  nameBangla: line,
  preferredName: line,
  dateOfBirth: z.union([z.literal(''), DAY]),
  gender: oneOf(GENDERS),
  father: line,
  mother: line,
  maritalStatus: oneOf(MARITAL_STATUSES),
  spouse: line,
  nationality: line,
  nid: line,
  passport: line,
  bloodGroup: oneOf(BLOOD_GROUPS),
  religion: oneOf(RELIGIONS),
  education: lines,
  lastEmployer: lines,
})

const CONTACT_AND_FAMILY = z.object({
  phone: PERSONAL_PHONE,
  whatsapp: PERSONAL_PHONE,
  presentAddress: lines,
  permanentAddress: lines,
  emergency: z.array(CONTACT).max(5),
  references: z.array(CONTACT).max(5),
  nominees: z
    .array(z.object({ name: line, relation: line, nid: line, share: z.number().min(0).max(100) }))
    .max(5),
})

const GET_PAID = z.object({ payout: PAYOUT_ACCOUNT, tin: line })

/** In a day. Whoever looks over each of three steps again saves ten times; a script filled the company with what it changed. */
const MOST_SAVES = 100

/** Saves one of the joiner's first three steps as a whole; a number left empty stays as it was. */
export function saveJoinStep(call: ChangeCall, step: number, answers: unknown) {
  const person = joinerOf(call)
  if (call.company.count(`joining ${person.id} ${todayBd(call.now)}`) > MOST_SAVES)
    refuse('You changed your details many times today. They are saved: go on tomorrow.', 'wait')
  // Only 0, 1 and 2 lead to a function. Step 3, the signature, isn't saved here and is refused
  // like any other number.
  const change = (STEPS[step] ?? refuse('There is no such step.'))(call, person, answers)
  // The default applies only while there is no time of consent, so later saves keep the first one.
  const { consentAt = bdMoment(call.now) } = person.joining
  call.records(People).change(person.id, {
    ...change,
    status: 'Joining',
    joining: { ...person.joining, consentAt },
  })
}

/**
 * The position is the step's number and matches s0 to s2 in stepsOf, so the order can't change on
 * one side alone.
 */
const STEPS = [saveAboutYou, saveContactAndFamily, saveGetPaid]

function saveAboutYou(call: ChangeCall, { id }: Rec<Person>, answers: unknown): Partial<Person> {
  // Whatever is named here stays out of plain, and plain goes onto the open record. A sensitive
  // field added to the schema must be named here too, or it is stored unsealed.
  const {
    consent: _consent,
    legalName,
    father,
    mother,
    spouse,
    dateOfBirth,
    nid,
    passport,
    ...plain
  } = as('answers', ABOUT_YOU).check(answers)
  const before = lockedFile(call, id)
  if (!legalName) refuse('Add your full name as on your NID.')
  if (!dateOfBirth) refuse('Add your date of birth.')
  checkBirthDate(call, dateOfBirth)
  // Numbers are shown to a returning joiner only masked, so they may come back empty. One saved
  // before is enough.
  if (!nid && !passport && !before.nid && !before.passport) refuse('Add your NID or passport number.')
  const numbers = identityNumbers({ nid })
  const readable = { legalName, father, mother, spouse, dateOfBirth }
  changeLockedFile(call, id, {
    // these came back to be read, so an empty one was emptied
    ...Object.fromEntries(
      Object.entries(readable).map(([key, text]) => [key, text ? call.seal(text) : undefined]),
    ),
    ...sealed(call, { ...numbers, passport }),
  })
  return plain
}

function saveContactAndFamily(call: ChangeCall, { id }: Rec<Person>, answers: unknown): Partial<Person> {
  const { nominees, emergency, references, ...plain } = as('answers', CONTACT_AND_FAMILY).check(answers)
  // A contact without a name or phone is dropped without a word, and only those left count for the
  // refusal below. References need just a name.
  const reachable = emergency.filter(({ name, phone }) => name && phone)
  if (!plain.presentAddress) refuse('Add your present address.')
  if (!reachable.length) refuse('Add at least one emergency contact.')
  // An empty list clears the nominees saved before, unlike an empty identity number.
  changeLockedFile(call, id, {
    nominees: nominees.length ? call.seal(JSON.stringify(nominees)) : undefined,
  })
  return { ...plain, emergency: reachable, references: references.filter(({ name }) => name) }
}

function saveGetPaid(call: ChangeCall, { id }: Rec<Person>, answers: unknown): Partial<Person> {
  const { payout, tin } = as('answers', GET_PAID).check(answers)
  const before = payoutAccountOf(call, id)
  // A number left empty is filled from the saved account: an empty accountNumber over a saved one
  // keeps the saved one. The account is judged after this, so a returning joiner isn't told that
  // the number is missing.
  const account = {
    ...payout,
    mfsNumber: payout.mfsNumber || before?.mfsNumber || '',
    accountNumber: payout.accountNumber || before?.accountNumber || '',
  }
  const problem = payoutProblem(account)
  if (problem) refuse(problem)
  const numbers = identityNumbers({ tin })
  changeLockedFile(call, id, {
    payout: call.seal(JSON.stringify(account)),
    ...sealed(call, numbers),
  })
  // Nothing of this step belongs on the open record; saveJoinStep still sets the status.
  return {}
}
