/*
 * Offers the step that fits a month's state: reopening when it is locked, approving when it isn't.
 * The buttons only report the step through `onStep`; nothing is changed from here.
 */
import { periodText } from '../../../model/dates'
import { hasEarned, type IncentiveMonth } from '../../../model/incentives/statement'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { ActionButton } from '../../ui/form/action-button'
import { LinkButton } from '../../ui/form/link-button'
import type { MonthStep } from './month-step'
import { openQuestionsOf } from './open-questions'

/** Approves a month, or opens it again. */
export function MonthActions({ month, onStep }: { month: IncentiveMonth; onStep(step: MonthStep): void }) {
  const { go } = useApp()
  // Comes before the check on earnings, so a locked month can be reopened even if nobody earned in
  // it.
  if (month.locked)
    return (
      <Button variant="outline" onClick={() => onStep({ kind: 'reopen' })}>
        Reopen
      </Button>
    )
  // With no earnings there is nothing to approve. Before the month ends the button is drawn but
  // disabled, and its title says why.
  if (!month.people.some(hasEarned)) return null
  const questions = openQuestionsOf(month)
  return (
    <>
      {questions > 0 && (
        <LinkButton onClick={() => go('incentives.disputes')}>
          {plural(questions, 'question')} open
        </LinkButton>
      )}
      <ActionButton
        variant="primary"
        data-tour="stm-approve"
        disabled={!month.ended}
        title={month.ended ? undefined : 'A month can be approved once it has ended'}
        onClick={() => onStep({ kind: 'approve' })}
      >
        Approve {periodText(month.month)}
      </ActionButton>
    </>
  )
}
