import { inShares } from '../../../model/in-shares'
import { isInvited } from '../../../model/people/person'
import type { ChangeCall } from '../../kernel/call'
import { keepErased } from '../../kernel/deletions'
import { dropFile } from '../../kernel/files/keep-file'
import { Files } from '../../kernel/files/stored-file'
import { job } from '../../kernel/job'
import { forgetMails, mailsLeft } from '../../kernel/mail'
import type { Rec } from '../../kernel/store/kind'
import { forgetTold } from '../../notify'
import { mailJoinLink, People } from '../../people'
import { forgetNotes, leaveCalls } from '../calls/leave-calls'
import { CountedAnswers } from '../numbers/counted-answers'
import { AnswerSheets } from './answer-sheets'
import { linkToApplication } from './application-links'
import { Applications, type StoredApplication } from './applications'
import { lastOfferTo } from './offer'
import { Reviews } from './reviews'
import { Trail } from './trail'

const AT_ONCE = 100

/** With all that they sent; whoever was hired keeps their record in People and their contracts. */
export function removeApplicants(call: ChangeCall, jobId: string) {
  const ids = call
    .records(Applications)
    .findMany({ job: jobId })
    .map(({ id }) => id)
  call.inSteps(
    removeShare,
    inShares(ids, AT_ONCE).map(share => ({ ids: share })),
    { key: jobId },
  )
}

export const removeShare = job<{ ids: string[] }>('hiring.removeApplicants', {
  always: true,
  run(call, { ids }) {
    const applicants = call.records(Applications).find({ id: { in: ids } })
    keepErased(
      call,
      'applicant',
      applicants.map(({ uid }) => uid),
    )
    for (const id of ids) {
      removeAnswers(call, id)
      leaveCalls(call, id)
      if (call.records(CountedAnswers).get(id)) call.records(CountedAnswers).erase(id)
      for (const review of call.records(Reviews).find({ application: id }))
        call.records(Reviews).remove(review.id)
      if (call.records(Applications).get(id)) call.records(Applications).erase(id)
    }
    for (const applicant of applicants) {
      forgetElsewhere(call, applicant)
      leadOn(call, applicant)
    }
  },
})

/** Whoever was hired and is still to join went on from their application's page: from now on, by a link of their own. */
function leadOn(call: ChangeCall, { personId }: StoredApplication) {
  const joiner = personId && call.records(People).get(personId)
  const isJoining = joiner && isInvited(joiner) && !joiner.joining.calledOff
  // where no more mails may leave today, signing in sends it as well
  if (isJoining && !lastOfferTo(call, personId) && mailsLeft(call)) mailJoinLink(call, personId)
}

/** What others were told of them, and whatever other modules keep. */
export function forgetElsewhere(
  call: ChangeCall,
  applicant: Pick<Rec<StoredApplication>, 'id' | 'name' | 'email' | 'phone' | 'startedAt'>,
) {
  // who is in People goes on getting theirs; they go with the record there
  if (!call.records(People).first({ email: applicant.email })) forgetMails(call, applicant)
  forgetTold(call, linkToApplication(applicant.id))
  const { id, name, email, phone, startedAt: since } = applicant
  // the id is a short number, which may stand for anything elsewhere
  const link = `"hiring.candidate","params":{"id":"${id}"`
  call.tell('application.erased', { application: id, known: { traces: [link, name, email, phone], since } })
}

/** Of those who went with their job before that was done. */
export function forgetEarlierRemoved(call: ChangeCall) {
  for (const id of call.records(Applications).removedSince(0))
    forgetElsewhere(call, { id, name: '', email: '', phone: '', startedAt: '' })
}

/** What somebody answered, sent and recorded, and what happened to it. */
export function removeAnswers(call: ChangeCall, application: string) {
  for (const { id } of call.records(Files).find({ owner: filesOf(application) })) dropFile(call, id)
  forgetNotes(call, application)
  if (call.records(AnswerSheets).get(application)) call.records(AnswerSheets).erase(application)
  for (const { id } of call.records(Trail).find({ application })) call.records(Trail).remove(id)
}

/** To whom the files of an application belong. */
export const filesOf = (application: string) => `application:${application}`
