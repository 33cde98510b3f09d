import type { JobSave } from '../model/hiring/job-methods'
import type { TestCompany } from './testing'

/** A job that can be published as it is. */
export const aJob = (managerId: string, more: Partial<JobSave> = {}): JobSave => ({
  id: '',
  title: 'Sales Executive',
  managerId,
  about: 'You visit shops in Dhaka and show them how our service brings customers back.',
  form: [{ id: 'f1', kind: 'yesno', label: 'Do you have a motorbike?', required: true }],
  steps: [
    {
      id: 's1',
      t: 'Short test',
      kind: 'assessment',
      minutes: 10,
      blocks: [
        {
          ...{ id: 'b1', type: 'quiz', q: 'A shop owner says it costs too much. What first?', points: 1 },
          options: [{ t: 'Ask what they compare it with', ok: true }, { t: 'Give a discount' }],
        },
      ],
    },
  ],
  ...more,
})

/** Opens it for applications, as its company's owner. */
export async function openJob(company: TestCompany, managerId: string, more: Partial<JobSave> = {}) {
  const { rpc } = company.as('ayesha')
  return rpc('hiring.job.publish', (await rpc('hiring.job.save', aJob(managerId, more))).id)
}
