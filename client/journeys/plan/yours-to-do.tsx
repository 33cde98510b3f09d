/*
 * Lists the steps that the reader has to do in somebody's plan, and keeps the one being marked
 * done in `doing`. A row's button fills it, which opens the shared dialog; closing or finishing
 * empties it again. The list is worked out from `plan` at each render, so a finished step leaves
 * it once the caller passes a fresh plan.
 */
import { useState } from 'react'
import type { OnboardingPlan, PlanStep } from '../../../model/journeys/plan'
import { Button } from '../../ui/button'
import { Card, Row, Section } from '../../ui/layout'
import { OutsideText } from '../../ui/outside-text'
import { dayWord } from '../day-words'
import { canAct, isJoiners } from '../steps/plan-steps'
import { StepDoneDialog } from '../steps/step-done-dialog'

/** The reader's own part in somebody's first weeks. */
export function YoursToDo({ plan, onDone }: { plan: OnboardingPlan; onDone(): Promise<unknown> }) {
  const [doing, setDoing] = useState<PlanStep>()
  // Locked steps and those waiting for review drop out through `canAct`; a step that was sent back
  // stays.
  const steps = plan.tasks.filter(step => step.isMine && !isJoiners(step) && !step.gate && canAct(step))
  return (
    <>
      {steps.length > 0 && (
        <Section title="Yours to do">
          <Card>
            {steps.map(step => (
              <Row key={step.id}>
                <div className="min-w-0 grow">
                  <OutsideText className="block font-medium text-sm">{step.title}</OutsideText>
                  {step.due && (
                    <p className="text-compact text-muted">
                      Due {dayWord(step.due)}
                      {step.late && ' · past due'}
                    </p>
                  )}
                </div>
                <Button size="sm" variant="outline" onClick={() => setDoing(step)}>
                  Done
                </Button>
              </Row>
            ))}
          </Card>
        </Section>
      )}
      <StepDoneDialog
        step={doing}
        onClose={() => setDoing(undefined)}
        onDone={() => {
          // Closes the dialog before the caller refreshes. The promise is returned because the
          // form awaits it.
          setDoing(undefined)
          return onDone()
        }}
      />
    </>
  )
}
