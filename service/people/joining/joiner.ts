/*
 * Finds the joiner behind a link and shows them what is saved of their details. joinerOf is the
 * gate that the record and the saving of steps both pass first. Behind it, names and dates are
 * unsealed in full, while identity and payout numbers leave only masked. How far somebody has come
 * is stored nowhere: it is worked out from what is filled in, for the joiner and for the
 * approvers' list alike.
 */
import type { Joiner, JoinerSaved, SavedPayout } from '../../../model/people/joining'
import { masked, type PayoutAccount } from '../../../model/people/payout'
import type { Person } from '../../../model/people/person'
import { withFullStop } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { refuse, refuseEndedLink } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { lockedFile, payoutAccountOf, unsealed } from '../locked-file'
import { People } from '../people'

/** Whoever holds the joining link, while there is still something for them to do. */
export function joinerOf(call: ReadCall): Rec<Person> {
  // A caller who came another way gives false and one whose record isn't found gives nothing; both
  // get the same answer, that the link has ended.
  const person = call.caller.way === 'link' && call.records(People).get(call.caller.subject)
  if (!person) return refuseEndedLink()
  // Only this status closes the steps. Once somebody is asked to correct their details they are
  // 'Joining' again and get through.
  return person.status === 'Submitted'
    ? refuse(
        `${withFullStop(`Your details are with ${companyDetails(call).name}`)} You get an email once they approve you.`,
        'sent',
      )
    : person
}

/** What a joiner sees of themselves: identity numbers only masked. */
export function joinerRecord(call: ReadCall): Joiner {
  const person = joinerOf(call)
  const { joining, startDate, jobTitle, email, phone, photo } = person
  // Of the photos of the card the joiner learns only whether they are there.
  const { nidFront, nidBack } = lockedFile(call, person.id)
  const { name, papers } = companyDetails(call)
  // The first module that offers a logo decides, even if it answers with none.
  const logo = call.modules.list.find(module => module.publicLogo)?.publicLogo?.(call) ?? ''
  return {
    step: stepsDone(call, person),
    consent: Boolean(joining.consentAt),
    data: stepsOf(call, person),
    contract: Boolean(call.modules.hire?.(call, person.id)?.contract),
    sentBack: joining.sentBack ? { fields: joining.sentBack.topics, note: joining.sentBack.note } : null,
    start: startDate,
    title: jobTitle,
    fn: person.function,
    company: { name, legalName: papers?.legalName ?? '', logo },
    email,
    phone,
    saved: savedAnswers(call, person),
    has: { nidFront: Boolean(nidFront), nidBack: Boolean(nidBack), photo: Boolean(photo) },
    mails: Boolean(call.office.settings.smtp),
  }
}

function savedAnswers(call: ReadCall, person: Rec<Person>): JoinerSaved {
  const file = lockedFile(call, person.id)
  // Somebody who hasn't filled in their payout yet gets no payout key at all, rather than an empty
  // account.
  const account = payoutAccountOf(call, person.id)
  return {
    nameBangla: person.nameBangla,
    preferredName: person.preferredName,
    gender: person.gender,
    maritalStatus: person.maritalStatus,
    nationality: person.nationality,
    bloodGroup: person.bloodGroup,
    religion: person.religion,
    education: person.education,
    lastEmployer: person.lastEmployer,
    whatsapp: person.whatsapp,
    presentAddress: person.presentAddress,
    permanentAddress: person.permanentAddress,
    emergency: person.emergency,
    references: person.references,
    legalName: unsealed(call, file.legalName),
    father: unsealed(call, file.father),
    mother: unsealed(call, file.mother),
    spouse: unsealed(call, file.spouse),
    dateOfBirth: unsealed(call, file.dateOfBirth),
    nid: masked(unsealed(call, file.nid)),
    passport: masked(unsealed(call, file.passport)),
    tin: masked(unsealed(call, file.tin)),
    nominees: file.nominees && JSON.parse(call.unseal(file.nominees)),
    ...(account && { payout: withMaskedNumber(account) }),
  }
}

/**
 * Both numbers are taken out of the rest, so neither can slip through unmasked. Only the one for
 * the chosen method goes back: with 'mfs' an accountNumber kept from earlier isn't shown.
 */
function withMaskedNumber({ mfsNumber, accountNumber, ...account }: PayoutAccount): SavedPayout {
  return { ...account, number: masked(account.method === 'mfs' ? mfsNumber : accountNumber) }
}

export function stepsOf(
  call: ReadCall,
  { id, presentAddress, emergency, joining }: Rec<Person>,
): Joiner['data'] {
  // Looks only at whether the sealed values exist and never opens them. The conditions follow what
  // the steps insist on when saved, so a change to one calls for a look at the other.
  const { legalName, dateOfBirth, nid, passport, payout } = lockedFile(call, id)
  return {
    s0: Boolean(legalName && dateOfBirth && (nid || passport)),
    s1: Boolean(presentAddress && emergency.length),
    s2: Boolean(payout),
    s3: Boolean(joining.agreementSignedAt),
  }
}

/** How many steps are done before the first that isn't. */
export function stepsDone(call: ReadCall, person: Rec<Person>) {
  const { s0, s1, s2, s3 } = stepsOf(call, person)
  // A gap counts even when later steps are done: true, true, false, true gives 2. If none is
  // false, indexOf gives -1, which becomes 4.
  const next = [s0, s1, s2, s3].indexOf(false)
  return next < 0 ? 4 : next
}
