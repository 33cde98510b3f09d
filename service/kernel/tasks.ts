import type { RpcEnvelope } from '../../model/rpc'
import { backUpNightly } from './backup'
import { noteClientError } from './client-errors'
import { followFileLink } from './files/file-links'
import { companyOf } from './ids'
import { runDueJobs } from './jobs'
import type { Office } from './office'
import { memberCaller, receive } from './receive'
import { refuse } from './refusal'

/** What the main thread asks of a working one; plain data goes in and out. */
export const tasks = { backUpNightly, receive, runDueJobs, openStream, followFileLink, noteClientError }

export type TaskName = keyof typeof tasks
export type TaskData<Name extends TaskName> = Parameters<(typeof tasks)[Name]>[1]
export type TaskResult<Name extends TaskName> = Awaited<ReturnType<(typeof tasks)[Name]>>

/** Whose live stream this is; under view-as it stays the owner's own. */
function openStream(office: Office, { t, now }: Pick<RpcEnvelope, 't'> & { now: number }) {
  const company = office.companies.get(companyOf(t) ?? 0) ?? refuse('Please sign in.', 'auth')
  const caller = memberCaller(office, company, new Date(now), { t })
  if (caller.way !== 'member') return refuse('Please sign in.', 'auth')
  return {
    company: company.number,
    session: caller.session,
    person: caller.person.id,
    versions: company.areaVersions(),
  }
}
