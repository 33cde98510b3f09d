/*
 * Shows the choice of onboarding journey for a job as radio cards, next to a panel with what the
 * chosen one contains. Data and actions come from `useJobJourney`; picking a card changes the
 * job's settings in the editor, and the panel follows from the new `planId`. Without a choice,
 * both the first card and the panel fall back to the company default, if there is one.
 */
import { plural } from '../../../../model/words'
import { useApp } from '../../../core/app-context'
import { Button } from '../../../ui/button'
import { LinkButton } from '../../../ui/form/link-button'
import { RadioCard } from '../../../ui/form/radio-card'
import { InfoTip } from '../../../ui/info-tip'
import { Skeleton } from '../../../ui/skeletons'
import type { JobTabProps } from '../editor-tabs'
import { useJobJourney } from './use-job-journey'
import { WhatTheyGet } from './what-they-get'

/** The journey that people hired through this job follow. */
export function JobOnboardingTab({ editor }: JobTabProps) {
  // Making a journey needs this permission as well as `canEdit`; picking an existing one needs
  // `canEdit` alone.
  const { allows } = useApp()
  // `options` is undefined while loading, which shows the skeleton. An empty array still shows the
  // "No journey" card, so the choice can be cleared even after a failed load. When `planId` names
  // a journey that is no longer among the options, no card is on and `gets` is undefined.
  const { options, planId, standard, gets, choose, make, isMaking } = useJobJourney(editor)
  // Without it the cards stay visible but disabled, and the row with the button for a new journey
  // is left out.
  const { canEdit } = editor.job
  return (
    <div className="grid items-start gap-8 xl:grid-cols-[minmax(0,1fr)_400px]">
      <section data-tour="hk-pick" className="grid gap-4">
        <header>
          <div className="flex items-center gap-1">
            <h2 className="font-semibold text-base">Onboarding</h2>
            <InfoTip label="About onboarding">
              When someone hired through this job has their joining approved, their onboarding plan starts
              from this journey: its steps with their dates, and the courses inside it in their My learning.
            </InfoTip>
          </div>
          <p className="text-compact text-muted">
            The journey people hired through this job follow. Courses are steps inside a journey.
          </p>
        </header>
        {options ? (
          <div role="radiogroup" aria-label="Journey for this job" className="grid gap-2">
            <RadioCard
              on={!planId}
              disabled={!canEdit}
              onClick={() => choose(undefined)}
              title="No journey for this job"
              desc={
                standard
                  ? `They get the company default: ${standard.name}.`
                  : 'Nobody gets a plan by themselves. You can start one for them by hand.'
              }
            />
            {options.map(({ id, name, stages, steps, courses: inside, isDefault }) => (
              <RadioCard
                key={id}
                on={planId === id}
                disabled={!canEdit}
                onClick={() => choose(id)}
                title={name}
                desc={[
                  plural(stages, 'stage'),
                  plural(steps, 'step'),
                  inside.length > 0 && plural(inside.length, 'course'),
                  isDefault && 'company default',
                ]
                  .filter(Boolean)
                  .join(' · ')}
              />
            ))}
          </div>
        ) : (
          <Skeleton className="h-40 w-full" />
        )}
        {canEdit && allows('training.journeys') && (
          <div className="flex flex-wrap items-center gap-4">
            <Button variant="outline" size="sm" disabled={isMaking} onClick={make}>
              New journey for this job
            </Button>
            <AllJourneys />
          </div>
        )}
      </section>
      <WhatTheyGet journey={gets} isDefault={!planId} />
    </div>
  )
}

/**
 * Reads `go` from the app context itself, so it needs no props. It is rendered where
 * `training.journeys` is allowed, the same page it leads to.
 */
function AllJourneys() {
  const { go } = useApp()
  return <LinkButton onClick={() => go('training.journeys')}>All journeys</LinkButton>
}
