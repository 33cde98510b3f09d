import type { JobSave } from '../model/hiring/job-methods'
import type { AboutYou, ContactAndFamily, GetPaid } from '../model/people/joining'
import {
  type AnswerSheet,
  AnswerSheets,
  Applications,
  addApplication,
  currentEdition,
  Jobs,
  type StoredApplication,
} from './hiring'
import { publicId, randomText } from './kernel/ids'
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

/** Somebody applies and sends it, for a job that asks nothing; answers how they call. */
export async function applied(
  company: TestCompany,
  job: string,
  { email, name }: { email: string; name: string },
) {
  const { rpc } = company.with({})
  await rpc('cand.auth.start', email)
  const [, code = ''] = /(\d{6}) is your/.exec(company.lastMail(email)) ?? []
  const candidate = company.with({ t: (await rpc('cand.auth.verify', email, code)).token })
  await candidate.rpc('cand.profile', name, '01712-345678')
  const agreed = { agree: true, age: true, device: 'android' }
  const { id } = await candidate.rpc('cand.apply', 'meghna-trading', job, '', agreed)
  await candidate.rpc('cand.submit', id)
  return candidate
}

/** What somebody who joins tells of themselves, step by step. */
export const joinerDetails = (legalName: string): [AboutYou, ContactAndFamily, GetPaid] => [
  {
    ...{ consent: true, legalName, father: 'Karim Khan', mother: 'Salma Begum' },
    ...{ nameBangla: '', preferredName: '', dateOfBirth: '1998-04-17', gender: 'Female', maritalStatus: '' },
    ...{ spouse: '', nationality: 'Bangladeshi', nid: '1998269254321', passport: '', bloodGroup: '' },
    ...{ religion: '', education: '', lastEmployer: '' },
  },
  {
    ...{ phone: '01712345678', whatsapp: '', presentAddress: 'Uttara, Dhaka', permanentAddress: 'Bogura' },
    emergency: [{ name: 'Salma', relation: 'Mother', phone: '01700000000' }],
    ...{ references: [], nominees: [] },
  },
  {
    payout: {
      ...{ method: 'mfs', mfsProvider: 'bKash', mfsNumber: '01712345678', accountName: legalName },
      ...{ bank: '', branch: '', routing: '' },
    },
    tin: '',
  },
]

type Given = Partial<StoredApplication> & { values?: AnswerSheet['values'] }

/** Somebody's application for a job, sent unless told otherwise. */
export async function someApplication(
  company: TestCompany,
  job: string,
  { values = {}, ...given }: Given = {},
) {
  return company.inside(call => {
    const startedAt = call.now.toISOString()
    const { id: edition, review } = currentEdition(call, call.records(Jobs).need(job))
    const { id } = addApplication(call, {
      ...{ uid: publicId(company.number), candidate: randomText(), job, edition, startedAt, stage: 'Form' },
      ...{ name: 'Rina Akter', email: 'rina@mail.test', phone: '01712-345678', device: 'android' },
      ...{ source: 'website', link: '', isBlind: review.blind },
    })
    const consent = { text: '', at: startedAt }
    call.records(AnswerSheets).add({
      id,
      ...{ consent, values, files: {}, progress: {}, answers: {}, away: [], coming: {}, met: [] },
    })
    if (given.status !== 'started') {
      const sent = { stage: 'Sent', submittedAt: startedAt, reached: ['s1'] }
      call.records(Applications).change(id, { ...sent, status: 'submitted', marks: { b1: 1 }, ...given })
      call.tell('application.sent', { application: id, job })
    } else call.records(Applications).change(id, given)
    return id
  })
}
