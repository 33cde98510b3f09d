import { linkToApplication } from '../../hiring'
import type { ChangeCall } from '../../kernel/call'
import { calledInNotices, linkToLead } from '../../leads'
import { notify } from '../../notify'
import { answersFor } from '../people/answers-for'
import { reachable } from '../people/reachable'
import type { StoredAttempt } from './runs'

/** What somebody agreed with the AI caller, such as a time to meet, is kept by whoever answers for them. */
export function tellAnswered(call: ChangeCall, { audience, target }: StoredAttempt) {
  const person = audience && reachable(call, audience, target)
  const to = person && answersFor(call, audience, person)?.id
  if (!to) return
  const told = { to, by: '' } as const
  if (audience === 'leads')
    notify(call, {
      ...{ ...told, kind: 'leads', event: 'outreach.lead', link: linkToLead(target) },
      text: `${calledInNotices(person)} answered the AI call: see what they said`,
    })
  else
    notify(call, {
      ...{ ...told, kind: 'hiring', event: 'outreach.applicant', link: linkToApplication(target) },
      // some are reviewed by people who mustn't know who they are
      text: `Somebody who applied for ${person.about} answered the AI call`,
    })
}
