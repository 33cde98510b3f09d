/*
 * Sets a company's state and, when that becomes active, clears each job's waiting rows that are
 * overdue by more than its `missed.after`, handing their data to `missed.run` in one batch.
 */
import type { CompanyState } from '../../model/company/details'
import type { ChangeCall } from './call'
import { DETAILS_ID, Details } from './company-details'
import type { Job } from './job'
import { mayBeOut, type Waiting } from './jobs'

/** Lets a company work, or stops it. */
export function changeCompanyState(call: ChangeCall, state: CompanyState) {
  call.records(Details).change(DETAILS_ID, { state })
  if (state === 'active') for (const job of call.office.modules.jobs.values()) leaveMissed(call, job)
}

/** What was to leave too long ago stays here. */
function leaveMissed(call: ChangeCall, job: Job) {
  const { name, missed } = job
  if (!missed) return
  const { db } = call.company
  const until = new Date(call.now.getTime() - missed.after).toISOString()
  // ISO times sort as text: with `after` at one hour, at 12:00 a row due 10:59 goes and one due
  // 11:00 stays.
  const over = db
    .all<Waiting>("SELECT * FROM job WHERE name = ? AND due > '' AND due < ?", name, until)
    .filter(waiting => !mayBeOut(call.company, job, waiting))
  if (!over.length) return
  // Deleted before `run`, so that a row it may queue under the same key survives.
  for (const { key } of over) db.run('DELETE FROM job WHERE key = ?', key)
  const all = over.map(({ data }) => JSON.parse(data))
  missed.run(call, all)
}
