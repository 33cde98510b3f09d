import { latinDigits } from '../../model/bangla-digits'
import type { CandidateAppRow, CandidateMe } from '../../model/careers/candidate'
import type { ApplicationState } from '../../model/hiring/application'
import { Applications, careersSite, Jobs } from '../hiring'
import { ReadCall } from '../kernel/call'
import {
  appliedTo,
  CANDIDATE_CODE,
  type Candidate,
  findCandidate,
  isCandidate,
  nameCandidate,
  signInCandidate,
} from '../kernel/candidates'
import { checkCode, mailCode } from '../kernel/codes'
import { companyDetails } from '../kernel/company-details'
import type { OuterCall } from '../kernel/outer-call'
import { refuse, refuseStranger } from '../kernel/refusal'
import { BEGINNINGS, limitSender, limitStrangers, limitWrongCodes, membershipsOf } from '../shell'
import { siteLogo } from './site-pictures'

export async function mailCandidateCode(call: OuterCall, email: string) {
  limitSender(call, BEGINNINGS, { most: 60 })
  if (!isCandidate(call.office, email) && !membershipsOf(call, email).length) limitStrangers(call)
  await mailCode(call, { purpose: CANDIDATE_CODE, email, where: 'Type it where you apply.' })
}

export const enterAsCandidate = (call: OuterCall, email: string, code: string) =>
  limitWrongCodes(call, { email }, () => {
    checkCode(call, { purpose: CANDIDATE_CODE, email, code })
    return { token: signInCandidate(call, email), ...nextFor(call, email) }
  })

/** Whoever was hired and is still to join goes on with that. */
function nextFor(call: OuterCall, email: string) {
  for (const { member, read } of membershipsOf(call, email)) {
    const hire = member.joining && read.modules.hire?.(read, member.id)
    if (hire) return { next: member.joining === 'invited' ? `${hire.page}/join` : hire.page }
  }
  return {}
}

export const candidateOf = (call: OuterCall) => findCandidate(call, call.token) ?? refuseStranger()

/** Their applications in all companies, the newest of each company first. */
export function candidateMe({ office, now }: OuterCall, { id, ...candidate }: Candidate): CandidateMe {
  const apps = appliedTo(office, id).flatMap(number => {
    const company = office.companies.get(number)
    return company?.state === 'active' ? applicationsIn(new ReadCall(company, office, now), id) : []
  })
  return { candidate, apps }
}

function applicationsIn(call: ReadCall, candidate: string): CandidateAppRow[] {
  const { name } = companyDetails(call)
  return call
    .records(Applications)
    .find({ candidate }, { by: 'startedAt', down: true })
    .flatMap(({ uid, job, status }) => {
      const found = call.records(Jobs).get(job)
      if (!found) return []
      return {
        id: uid,
        careersSlug: careersSite.get(call).slug,
        jobSlug: found.slug,
        status,
        job: found.title,
        company: name,
        logo: siteLogo(call),
        next: NEXT[status],
      }
    })
}

const NEXT: Record<ApplicationState, string> = {
  started: 'Carry on where you left off.',
  submitted: "Sent. You'll hear after the review.",
  in_review: 'The team is looking at your application.',
  approved: "You've got the job. See what comes next.",
  rejected: 'Not selected this time. Thank you for applying.',
  withdrawn: 'You withdrew this application.',
}

export function saveProfile(call: OuterCall, name: string, typed: string) {
  const { id } = candidateOf(call)
  const phone = latinDigits(typed)
  if (name.length < 2) refuse('Write your full name.')
  if (phone.replaceAll(/\D/g, '').length < 8) refuse('Write your mobile number, like 01712-345678.')
  nameCandidate(call.office, id, { name, phone })
  return candidateMe(call, candidateOf(call))
}
