import type { SetupAnswers } from '../../model/compliance/setup'
import { monthStart, todayBd } from '../../model/dates'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { saveOnPaper } from './company-facts'
import { remindLater } from './reminders'
import { may } from './rights'
import { rulesOf } from './rules/rules'
import { settings } from './settings'
import { bringBackTasks, dropFutureTasks, makeTasks } from './tasks/make-tasks'

const MOST_YEARS = 10

/** What a company says of itself decides which obligations it has. */
export function answerSetup(call: ChangeCall, answers: SetupAnswers) {
  if (!mayAnswer(call)) refuse('An owner answers these questions.', 'forbidden')
  if (!answers.type) refuse('Pick the kind of business first.')
  // thousands of late tasks that nobody can delete would come of a mistyped year
  if (answers.trackFrom < monthStart(todayBd(call.now), -12 * MOST_YEARS))
    refuse(`Start tracking at most ${MOST_YEARS} years back.`)
  const { type, incorporated, yearEnd, bin, tin, licenceFrom, ...own } = answers
  followingRules(call, () => {
    saveOnPaper(call, {
      legalForm: type,
      incorporated,
      yearEnd,
      bin: answers.vat ? bin : '',
      tin,
      tradeLicenceFrom: licenceFrom,
    })
    settings.save(call, { answers: own })
  })
  remindLater(call)
}

/** The answers decide the obligations, and are details of the company as well. */
export const mayAnswer = (call: ReadCall) => may(call, 'rules') && may(call, 'company')

/**
 * After a change of what obligations follow from: the tasks of those that no longer apply aren't needed, new ones are
 * made. Where an answer was only mistaken, its tasks come back with the right one.
 */
export function followingRules(call: ChangeCall, change: () => void) {
  const before = new Map(rulesOf(call).map(({ id, on }) => [id, on]))
  change()
  for (const { id, on } of rulesOf(call)) {
    if (on && !before.get(id)) bringBackTasks(call, id)
    if (!on && before.get(id)) dropFutureTasks(call, id)
  }
  makeTasks(call)
}
