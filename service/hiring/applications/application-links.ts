import type { ReadCall } from '../../kernel/call'
import { isGuarded } from '../../kernel/mail'
import type { StoredApplication } from './applications'

/** The page of an application in Hiring, as notices lead there: they go with whoever is erased. */
export const linkToApplication = (id: string) => `hiring.candidate?id=${id}`

/** The applicant's own page. */
export const applicantPage = (call: ReadCall, { uid }: Pick<StoredApplication, 'uid'>) =>
  `${call.office.settings.origin}/apply/${uid}`

/** For mails to an applicant: an answer would tell who a blind one is. */
export const answeredToMe = (call: ReadCall, { isBlind }: Pick<StoredApplication, 'isBlind'>) =>
  isBlind ? {} : { replyTo: call.me.email }

/** What the events of their calendar say; a company that isn't known yet can't send links to strangers. */
export const whereAllStands = (call: ReadCall, applicant: Pick<StoredApplication, 'uid' | 'email'>) =>
  isGuarded(call, applicant.email)
    ? 'All about it is on the page of your application.'
    : `All about it: ${applicantPage(call, applicant)}`
