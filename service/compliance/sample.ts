/*
 * Fills the sample company with about five months of compliance work, all of it dated back from
 * `sample.now`. It goes mostly through the calls that the screens use, each at a moment of its
 * own, so the history reads as if people had done it day by day. The order matters: permissions
 * and setup come first, then the tasks are shared out, then filed, and the one left late gives the
 * auditor's request its task.
 */
import type { SetupAnswers } from '../../model/compliance/setup'
import { isTaskOpen } from '../../model/compliance/task'
import { addDays, todayBd } from '../../model/dates'
import { permissionsOf } from '../../model/people/access-levels'
import type { Sample, SampleStep } from '../kernel/sample'
import { drawLetter } from '../kernel/sample-letter'
import { everyone, People } from '../people'

const OWNER = 'ayesha@padma.example'
const ACCOUNTS = 'rafiqul@padma.example'
const ACCOUNTANT = 'sharmin@padma.example'
const PAYROLL = 'tahmina@padma.example'

/**
 * `trackFrom` is left out because it depends on the day the sample is made; the step adds it.
 */
const ANSWERS: Omit<SetupAnswers, 'trackFrom'> = {
  type: 'Private limited company',
  incorporated: '2016-02-14',
  yearEnd: '30 June',
  vat: true,
  vatReturns: 'monthly',
  bin: '001234567-0101',
  tin: '123456789012',
  licenceFrom: 'Gazipur City Corporation',
  employees: 64,
  salaries: true,
  rent: true,
  suppliers: true,
}

const PERMISSIONS = {
  [ACCOUNTS]: permissionsOf.L2,
  [ACCOUNTANT]: permissionsOf.L1,
  [PAYROLL]: [...permissionsOf.L1, 'payroll' as const],
}

/** Who looks after what; all else is with the accounts manager. */
const OWNERS: Record<string, string> = {
  VAT: ACCOUNTANT,
  'Tax deducted at source': ACCOUNTANT,
  'Payroll & people': PAYROLL,
}

/** The filings of five months: done in time but for the last, and an auditor who was asked for a paper. */
export const sample: SampleStep[] = [
  {
    key: 'compliance.filings',
    async run(sample) {
      const from = addDays(todayBd(sample.now), -150)
      const began = morningOf(from)
      // Has to come before the sharing out: only people with a compliance permission can own a
      // task. Accounts that aren't in `PERMISSIONS` stay as they are.
      sample.inside(began, call => {
        for (const { id, email } of everyone(call).list)
          if (email in PERMISSIONS)
            call.records(People).change(id, { compliance: PERMISSIONS[email as keyof typeof PERMISSIONS] })
      })
      await sample.call(OWNER, began, 'legacy:apiKxSetup', { ...ANSWERS, trackFrom: from })
      await shareOut(sample, began)
      const late = await fileInTime(sample)
      if (late) await askAuditor(sample, late)
    },
  },
]

/**
 * Ten in the morning in Bangladesh, whatever the zone of the machine: 2025-03-01 gives 04:00 UTC
 * on that day.
 */
const morningOf = (day: string) => `${day}T10:00:00+06:00`

async function openTasks({ call }: Sample, at: string) {
  const boot = await call(OWNER, at, 'legacy:apiKxBoot')
  // The boot may answer without `tasks`, which then counts as having none.
  return 'tasks' in boot ? boot.tasks.filter(isTaskOpen) : []
}

async function shareOut(sample: Sample, at: string) {
  const tasks = await openTasks(sample, at)
  const idOf = sample.inside(at, call => new Map(everyone(call).list.map(({ id, email }) => [email, id])))
  for (const [email, owner] of [...idOf].filter(([email]) => email in PERMISSIONS)) {
    // A task in 'VAT' goes to the accountant, and one in a category that `OWNERS` doesn't name,
    // such as 'Other', to the accounts manager.
    const theirs = tasks.filter(({ cat }) => (OWNERS[cat] ?? ACCOUNTS) === email).map(({ id }) => id)
    if (theirs.length) await sample.call(OWNER, at, 'legacy:apiKxBulk', theirs, { owner })
  }
}

/** Answers the one that nobody filed. */
async function fileInTime(sample: Sample) {
  const today = todayBd(sample.now)
  // The tasks are read as of today, so those that came due since the beginning are there. One
  // without a day is left out first, since an empty text would sort before today and pass for
  // overdue.
  const due = (await openTasks(sample, morningOf(today)))
    .filter(task => task.due && task.due < today)
    .sort((one, other) => (one.due < other.due ? -1 : 1))
  // Takes the latest off the sorted list, so that the loop doesn't file it: of 03-15, 04-15 and
  // 05-15, the first two get done and 05-15 stays late. With nothing overdue this is undefined,
  // and no auditor is asked.
  const late = due.pop()
  for (const { id, t, due: day } of due) {
    // Filed two days before its due day, with the letter dated the same. The receipt is uploaded
    // before the task is set to 'Done'.
    const at = morningOf(addDays(day, -2))
    const receipt = await drawLetter({
      title: `Acknowledgement: ${t}`,
      from: 'Padma Garments',
      day: addDays(day, -2),
      text: 'Received in full and in time.',
    })
    await sample.call(OWNER, at, 'legacy:apiKxUpload', {
      ...receipt,
      task: id,
      doc: 'Acknowledgement',
      step: 0,
    })
    await sample.call(OWNER, at, 'legacy:apiKxTask', id, { st: 'Done' })
  }
  return late?.id
}

async function askAuditor({ call, now }: Sample, task: string) {
  const today = todayBd(now)
  // Asked two days ago and due in five, so the request is still open when somebody looks at the
  // sample.
  await call(OWNER, morningOf(addDays(today, -2)), 'legacy:apiKxAsk', {
    task,
    type: 'Document',
    ask: 'The signed audit report of last year',
    detail: 'The bank wants to see it with the renewal of our credit line.',
    due: addDays(today, 5),
    each: false,
    people: [{ email: 'audit@example.com' }],
  })
}
