import type { ChangeCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { AnswerSheets } from '../applications/answer-sheets'
import { Applications } from '../applications/applications'

/**
 * What figures take from answer sheets, which are too long to read by the thousand; by the application's id. Nobody sees
 * it of a single applicant.
 */
interface AnswersToCount {
  startedAt: string
  /** as they told it for these figures alone, or empty */
  gender: string
  /** spent on each question that they answered */
  seconds: Record<string, number>
}

export const CountedAnswers = kind<AnswersToCount>('counted_answers', {
  area: null,
  columns: ['startedAt'],
  indexes: [['startedAt']],
  download: false,
})

/** Notes it of an application that is sent. */
export function countAnswers(call: ChangeCall, id: string) {
  const { startedAt } = call.records(Applications).need(id)
  const { values, answers } = call.records(AnswerSheets).need(id)
  const gender = String(values.gender ?? '')
  call.records(CountedAnswers).put({
    ...{ id, startedAt, gender: gender === RATHER_NOT ? '' : gender },
    seconds: Object.fromEntries(Object.entries(answers).map(([block, { seconds }]) => [block, seconds])),
  })
}

/** What the form offers to those who would rather not say. */
export const RATHER_NOT = 'I’d rather not say'

/** Those that were sent before anything was noted of them. */
export function countEarlierAnswers(call: ChangeCall) {
  for (const { id } of call.records(Applications).find({ submittedAt: { from: '1' } }))
    if (call.records(AnswerSheets).get(id)) countAnswers(call, id)
}
