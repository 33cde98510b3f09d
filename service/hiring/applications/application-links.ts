import type { ReadCall } from '../../kernel/call'
import type { StoredApplication } from './applications'

/** The page of an application in Hiring, as notices lead there: they go with whoever is erased. */
export const linkToApplication = (id: string) => `hiring.candidate?id=${id}`

/** The applicant's own page. */
export const applicantPage = (call: ReadCall, { uid }: Pick<StoredApplication, 'uid'>) =>
  `${call.office.settings.origin}/apply/${uid}`
