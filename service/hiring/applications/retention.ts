/*
 * Erases applications once their term is over, and drops video and voice answers after a term of
 * their own. The daily job books its next run, picks what is due by date and hands the ids on in
 * small shares. The step for a share reads its applications again, then erases them or only strips
 * their recordings. Blank purgedAt and unrecordedAt are part of the search, so what was dealt with
 * isn't picked again.
 */
import { dayBegins, monthsAfter, todayBd } from '../../../model/dates'
import type { StepBlock } from '../../../model/hiring/steps'
import { inShares } from '../../../model/in-shares'
import type { ChangeCall } from '../../kernel/call'
import { dropFile } from '../../kernel/files/keep-file'
import { job } from '../../kernel/job'
import { nextMorning } from '../../kernel/next-morning'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { careersSite } from '../careers/site'
import { JobEditions } from '../jobs/editions'
import { AnswerSheets } from './answer-sheets'
import { Applications, type StoredApplication } from './applications'
import { eraseApplicant } from './erase-applicant'

/** What the settings show as long as nobody chose. */
const RECORDING_MONTHS = 6
const AT_ONCE = 20

/** Each morning, what was kept as long as the careers page promises goes. */
export const clearOut = job<null>('hiring.clearOut', {
  always: true,
  run(call) {
    clearOutLater(call)
    const { retentionMonths, recordingMonths = RECORDING_MONTHS } = careersSite.get(call)
    // The lower bound '1' sorts after a blank date, so whoever has no decision yet isn't taken for
    // very old. With 6 months, a run on 10 July sets the upper bound where 10 January begins.
    const before = (months: number) => ({ from: '1', to: dayBegins(monthsAfter(todayBd(call.now), -months)) })
    const over = before(retentionMonths)
    inTurn(call, 'erase', [
      { purgedAt: '', status: { in: ['rejected', 'withdrawn'] }, decidedAt: over },
      // never sent, and given up
      { purgedAt: '', status: 'started', startedAt: over },
    ])
    // Asks for no status, unlike the search above: recordings of approved applicants go too, while
    // their applications stay.
    inTurn(call, 'recordings', [{ unrecordedAt: '', decidedAt: before(recordingMonths) }])
  },
})

export const clearOutLater = (call: ChangeCall) =>
  call.later(clearOut, null, { at: nextMorning(call.now), key: 'daily' })

type Part = 'erase' | 'recordings'

function inTurn(call: ChangeCall, what: Part, which: Where<StoredApplication>[]) {
  const ids = which.flatMap(where => call.records(Applications).find(where)).map(({ id }) => id)
  // Steps carry ids, not records: 45 of them make shares of 20, 20 and 5.
  const steps = inShares(ids, AT_ONCE).map(share => ({ what, ids: share }))
  call.inSteps(clearShare, steps, { key: what })
}

export const clearShare = job<{ what: Part; ids: string[] }>('hiring.clearShare', {
  always: true,
  run(call, { what, ids }) {
    for (const applicant of call.records(Applications).find({ id: { in: ids } })) {
      if (what === 'recordings') dropRecordings(call, applicant)
      else if (!applicant.purgedAt)
        eraseApplicant(call, applicant, 'kept for as long as the careers page says')
    }
  },
})

function dropRecordings(call: ChangeCall, { id, edition }: Rec<StoredApplication>) {
  const blocks = call
    .records(JobEditions)
    .need(edition)
    .steps.flatMap(step => step.blocks as StepBlock[])
  const recorded = blocks.filter(({ type }) => type === 'video' || type === 'voice')
  const sheet = call.records(AnswerSheets).get(id)
  const answers = { ...sheet?.answers }
  for (const { id: block } of recorded) {
    // Only the file is taken out; whatever else the answer holds stays on the sheet.
    const { file, ...answer } = answers[block] ?? {}
    if (!file) continue
    dropFile(call, file)
    answers[block] = answer as (typeof answers)[string]
  }
  if (sheet) call.records(AnswerSheets).change(id, { answers })
  // Set even where there was no sheet or nothing recorded, or the same application would be picked
  // again each morning.
  call.records(Applications).change(id, { unrecordedAt: call.now.toISOString() })
}
