/*
 * Signs applicants in with a mailed code, lists what they applied for and saves their name and
 * number. The list is put together from the companies in this cell, each read through a call of
 * its own, and from the answers of the other cells to the same question. Candidates have an id per
 * cell, so between cells the email address is what they are found by. A company that can't be read
 * is reported as away, so that a shorter list isn't taken for the whole one.
 */
import { z } from 'zod'
import { latinDigits } from '../../model/bangla-digits'
import type { CandidateAppRow, CandidateMe } from '../../model/careers/candidate'
import type { ApplicationState } from '../../model/hiring/application'
import { Applications, careersSite, isStayOver } from '../hiring'
import { ReadCall } from '../kernel/call'
import {
  appliedTo,
  CANDIDATE_CODE,
  type Candidate,
  candidateIdOf,
  findCandidate,
  nameCandidate,
  signInCandidate,
} from '../kernel/candidates'
import { askCells, cellQuestion } from '../kernel/cells'
import { checkCode, mailCode } from '../kernel/codes'
import { companyDetails } from '../kernel/company-details'
import { isOnHold } from '../kernel/company-state'
import { trierOf } from '../kernel/known-devices'
import type { OuterCall } from '../kernel/outer-call'
import { refuse, refuseAway, refuseStranger } from '../kernel/refusal'
import { LONGEST_NAME, tidyName } from '../people'
import {
  BEGINNINGS,
  limitSender,
  limitStrangers,
  limitWrongCodes,
  membershipsHere,
  membershipsOf,
} from '../shell'
import { lightJob } from './light-jobs'
import { siteLogo } from './site-pictures'

/** Each device has codes and tries of its own: whoever knows an applicant's address can't keep them out. */
export async function mailCandidateCode(call: OuterCall, email: string, device = '') {
  const trier = trierOf(call, email, device)
  // The limit for the sender comes before anything else, so it holds for known and unknown
  // addresses alike.
  limitSender(call, BEGINNINGS, { most: 60, from: trier.from })
  const mailIt = () =>
    mailCode(call, {
      ...{ purpose: CANDIDATE_CODE, email, where: 'Type it where you apply.' },
      asker: { ticket: device, ...trier },
    })
  // Candidates and members of a company here get their code directly; for other addresses the
  // mailing is handed to the limit on strangers.
  const isKnown = candidateIdOf(call.office, email) || membershipsHere(call, email).length > 0
  await (isKnown ? mailIt() : limitStrangers(call, email, mailIt))
}

export const enterAsCandidate = (call: OuterCall, email: string, code: string, device = '') =>
  limitWrongCodes(call, { email, device }, async () => {
    // Purpose, address and device must be the ones the code was mailed for. This has to stand
    // before the sign-in, which checks no code itself.
    checkCode(call, { purpose: CANDIDATE_CODE, email, code, ticket: device })
    return { token: signInCandidate(call, email), ...(await nextFor(call, email)) }
  })

/** Whoever was hired and is still to join goes on with that. */
async function nextFor(call: OuterCall, email: string) {
  const { memberships } = await membershipsOf(call, email)
  // The first membership with a hired page decides: somebody still 'invited' there goes to that
  // page's `/join`, others to the page itself. Without one, the empty object adds no `next` to the
  // answer.
  const { member, hiredPage } = memberships.find(one => one.hiredPage) ?? {}
  return hiredPage ? { next: member?.joining === 'invited' ? `${hiredPage}/join` : hiredPage } : {}
}

export const candidateOf = (call: OuterCall) => findCandidate(call, call.token) ?? refuseStranger()

/** Their applications in all companies, the newest of each company first. */
export async function candidateMe(call: OuterCall, { id, ...candidate }: Candidate): Promise<CandidateMe> {
  const elsewhere = await askCells(call, applications, { email: candidate.email })
  const apps = [...applicationsOf(call, id), ...elsewhere.answers.flatMap(({ answer }) => answer)]
  // Set when another cell is away or a company here is missing; the field is left out entirely
  // when nothing is.
  const isAway = elsewhere.isAway || isOneMissing(call, id)
  return { candidate, apps, ...(isAway && { isAway }) }
}

export const applications = cellQuestion({
  name: 'applications',
  takes: z.object({ email: z.string() }),
  answer(call, { email }) {
    const id = candidateIdOf(call.office, email)
    const apps = id ? applicationsOf(call, id) : []
    // An empty list would read as "never applied", so when a company is missing it says it is away
    // instead. If some applications were found, those are given.
    return apps.length || !id || !isOneMissing(call, id) ? apps : refuseAway()
  },
})

const isOneMissing = ({ office }: OuterCall, candidate: string) =>
  appliedTo(office, candidate).some(number => office.companies.isMissing(number))

const applicationsOf = ({ office, now }: OuterCall, candidate: string) =>
  appliedTo(office, candidate).flatMap(number => {
    // Companies that are missing or closed add no rows; the missing ones are told of by
    // `isOneMissing`.
    const company = office.companies.get(number)
    return company && company.state !== 'closed'
      ? applicationsIn(new ReadCall(company, office, now), candidate)
      : []
  })

function applicationsIn(call: ReadCall, candidate: string): CandidateAppRow[] {
  const { name } = companyDetails(call)
  return call
    .records(Applications)
    .find({ candidate }, { by: 'startedAt', down: true })
    .flatMap(application => {
      const { uid, job, status } = application
      const found = lightJob(call, job)
      // Without its job there is no title or address to show, so the row is dropped.
      if (!found) return []
      // Once a stay is over, its sentence replaces the one for the status, while the status itself
      // goes out unchanged.
      const isOver = isStayOver(call, application)
      return {
        id: uid,
        careersSlug: careersSite.get(call).slug,
        jobSlug: found.slug,
        status,
        job: found.title,
        company: name,
        // a site on hold shows none
        logo: isOnHold(call.company) ? '' : siteLogo(call),
        next: isOver ? 'You had this job until you left.' : NEXT[status],
        ...(isOver && { isOver }),
      }
    })
}

/**
 * Keyed by the state's own type, so a new state doesn't compile until it has a sentence here.
 */
const NEXT: Record<ApplicationState, string> = {
  started: 'Carry on where you left off.',
  submitted: "Sent. You'll hear after the review.",
  in_review: 'The team is looking at your application.',
  approved: "You've got the job. See what comes next.",
  rejected: 'Not selected this time. Thank you for applying.',
  withdrawn: 'You withdrew this application.',
}

/** The name stands in mails to those who hire, and once they are hired among their colleagues. */
export async function saveProfile(call: OuterCall, written: string, typed: string) {
  const { id } = candidateOf(call)
  // Bangla digits are turned into Latin ones first, because the count below knows 0 to 9 alone.
  // '01712-345678' has 11 digits and passes; dashes and spaces don't count towards the 8.
  const phone = latinDigits(typed)
  if (written.length < 2) refuse('Write your full name.')
  const name = tidyName(written, LONGEST_NAME)
  if (phone.replaceAll(/\D/g, '').length < 8) refuse('Write your mobile number, like 01712-345678.')
  await nameCandidate(call.office, id, { name, phone })
  // The candidate is looked up again, as the one found above still has the old name.
  return candidateMe(call, candidateOf(call))
}
