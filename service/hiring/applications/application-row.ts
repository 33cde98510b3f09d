import { type Application, isUndecided } from '../../../model/hiring/application'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { listedJob } from '../jobs/listed-jobs'
import { Links } from '../links/links'
import type { StoredApplication } from './applications'

/** How the caller sees an application in a list: nothing of who it is from while that is hidden. */
export function applicationRows(call: ReadCall) {
  const linkOf = remembered((id: string) => call.records(Links).get(id))
  return (application: Rec<StoredApplication>): Application => {
    const { id, name, email, phone, isBlind, link, job, reviewScore, ...rest } = application
    const { source, status, held, stage, autoScore, flags, knockedOut, startedAt, submittedAt } = rest
    const label = link && linkOf(link)?.label
    const { title = '', managerId } = listedJob(call, job) ?? {}
    return {
      ...{ id, blind: isBlind, jobId: job, jobTitle: title, source, status, held, stage },
      ...(isBlind ? { name: '', email: '', phone: '' } : { name, email, phone }),
      ...{ autoScore, flags, knockedOut, startedAt, submittedAt },
      reviewScore: seesOthersScores(call, application) ? reviewScore : null,
      canDecide: managerId === call.me.id,
      ...(label && { linkLabel: label }),
    }
  }
}

/** Nobody is led by what colleagues said before they have said something themselves. */
export const seesOthersScores = (
  call: ReadCall,
  { status, scoredBy }: Pick<StoredApplication, 'status' | 'scoredBy'>,
) => !isUndecided(status) || scoredBy.includes(call.me.id)
