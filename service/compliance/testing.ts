/*
 * Opens a company with Compliance set up, for the tests of this area. `openFilingCompany` answers
 * the setup as ayesha, then adds shortcuts for permissions, boots, tasks and requests to the
 * staffed company. Tests keep what that company offers already, such as `inside`, `as` and
 * `close`.
 */
import type { ComplianceBoot, ComplianceChanges } from '../../model/compliance/boot'
import { NO_GUIDE } from '../../model/compliance/guide'
import type { NewTask } from '../../model/compliance/methods'
import type { RuleDraft } from '../../model/compliance/rule'
import { firstAnswers, type SetupAnswers } from '../../model/compliance/setup'
import type { CompliancePermission } from '../../model/people/access-levels'
import { People } from '../people'
import { openStaffedCompany } from '../testing'

/**
 * A spread of these with a few changes makes a test's own setup.
 */
export const ANSWERS: SetupAnswers = { ...firstAnswers('2026-12-01'), type: 'Private limited company' }

/** An obligation of the company's own. */
export const RENT: RuleDraft = {
  t: 'Office rent',
  cat: 'Other',
  auth: '',
  rep: 'Monthly',
  rule: 'M+1 D14',
  opens: '',
  shift: 'Next working day',
  remind: '3, 0',
  owner: '',
  law: '',
  miss: '',
  on: true,
  guide: NO_GUIDE,
}

/** A company that is set up, whose people may do in Compliance what a test gives them. */
export async function openFilingCompany() {
  const company = openStaffedCompany()
  const owner = company.as('ayesha')
  await owner.rpc('legacy:apiKxSetup', ANSWERS)
  // Added to the same object rather than to a copy, so the shortcuts and the test share one
  // company.
  return Object.assign(company, {
    owner,
    // The list replaces what the person had; called with no permission, it takes all of them away.
    allow: (person: string, ...compliance: CompliancePermission[]) =>
      company.inside(call => call.records(People).change(person, { compliance })),
    // With `since`, a version from an earlier boot, the answer can be the changes from then on.
    boot: async (who: string, since?: string) =>
      (await company.as(who).rpc('legacy:apiKxBoot', since)) as ComplianceBoot | ComplianceChanges,
    // Returns the id of the new task; `more` wins over the defaults.
    addTask: async (more: Partial<NewTask> = {}) => {
      const task = { rid: '', t: 'Renew the lease', due: '2026-12-20', cat: 'Other', owner: '', details: '' }
      return (await owner.rpc('legacy:apiKxAddTask', { ...task, ...more })).added
    },
    ask: (task: string, people: ({ person: string } | { email: string })[], more = {}, who = 'ayesha') =>
      company.as(who).rpc('legacy:apiKxAsk', {
        task,
        type: 'Document',
        ask: 'Signed lease',
        detail: '',
        due: '',
        each: true,
        people,
        ...more,
      }),
    /** the key of the private page that was mailed last */
    linkOf: (email: string) => /\?r=([\w.]+)/.exec(company.lastMail(email))?.[1] ?? '',
  })
}

export type FilingCompany = Awaited<ReturnType<typeof openFilingCompany>>

/**
 * The text is in the name and in the content, so two texts give two different files.
 */
export const pdf = (text = 'lease') => ({
  name: `${text}.pdf`,
  mime: 'application/pdf',
  b64: Buffer.from(`%PDF-1.4 ${text}`).toString('base64'),
})
