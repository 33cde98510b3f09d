import type { PeopleEvents } from '../../../model/people/events'
import type { ChangeCall } from '../../kernel/call'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { linkToApplication } from '../applications/application-links'
import { Applications } from '../applications/applications'
import { mayAgree } from '../jobs/job-view'
import { Jobs } from '../jobs/jobs'
import { leadersOf } from '../jobs/leaders'
import type { ContractValues } from './fill'
import { SentContracts } from './sent-contracts'

/** Nobody is to sign that they report to somebody who has left: whoever answers for the hire can still put that right. */
export function tellOfOutdatedLeader(call: ChangeCall, { person }: PeopleEvents['person.left']) {
  const { nameOf } = everyone(call)
  const name = nameOf(person)
  const outdated = call
    .records(SentContracts)
    .find({ state: { in: ['sent', 'viewed'] } })
    .filter(
      ({ doc, values }) => leadersIn(values).includes(name) && JSON.stringify(doc).includes('job.reportsTo'),
    )
  for (const id of new Set(outdated.map(({ application }) => application))) {
    const applicant = call.records(Applications).get(id)
    const job = applicant && call.records(Jobs).get(applicant.job)
    // nothing can be sent again once they are deleted, and nobody's leaving waits for that
    if (!applicant || !job) continue
    const [leader] = leadersOf(call, job)
    notify(call, {
      to: mayAgree(call, job),
      kind: 'hiring',
      event: 'hiring.contract',
      text: `The contract that ${applicant.name} is to sign names ${name}, who has left. ${leader ? `Send it again, and it names ${nameOf(leader)}` : 'Choose a hiring manager for the job, then send it again'}.`,
      link: linkToApplication(id),
    })
  }
}

/** A short name may be part of a colleague's longer one. */
const leadersIn = (values: ContractValues) => values['job.reportsTo']?.split(/, | and /) ?? []
