/*
 * Builds a joiner's own page: the next step, the stages, the steps of one stage or of the whole
 * plan, other courses and certificates. Two pieces of state decide what the lower part shows, a
 * picked stage and whether the full list is open. Lists and the next-step card open a step the
 * same way, through `useOpenStep`, which leads to a course or to the dialog. After a step is
 * marked done, `reload` fetches the data and the page follows from the new plan.
 */
import { Ellipsis } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import type { OnboardingPlan, PlanStep } from '../../../model/journeys/plan'
import { planStages } from '../../../model/journeys/vocabulary'
import { firstName } from '../../../model/names'
import type { OwnTraining } from '../../../model/training/methods'
import { lowerFirst } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { AssignmentList, CertificateList } from '../../training'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { Section } from '../../ui/layout'
import { OutsideText } from '../../ui/outside-text'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { useHasRoom } from '../../ui/page-room'
import { ICON_BUTTON } from '../../ui/toolbar'
import { hoursText } from '../hours-text'
import { AllStepsList } from '../steps/all-steps-list'
import { StepDoneDialog } from '../steps/step-done-dialog'
import { JourneyCard } from './journey-card'
import { NextStepCard } from './next-step-card'
import { StageSteps } from './stage-steps'

interface OnboardingHomeProps {
  own: OwnTraining
  plan: OnboardingPlan
  reload(): Promise<unknown>
}

/** Somebody's own first weeks: what to do next, and the whole way. */
export function OnboardingHome({ own, plan, reload }: OnboardingHomeProps) {
  // Decides where the journey card stands: above the next step with enough room, below it without,
  // so the thing to do stays near the top.
  const hasRoom = useHasRoom('lg')
  const { open, opened, close } = useOpenStep()
  // Stays undefined until somebody picks a stage. Until then the page follows `plan.stage`, also
  // when a reload moves the plan on.
  const [picked, setPicked] = useState<string>()
  const [showsAll, setShowsAll] = useState(false)
  const stages = planStages(plan)
  // An id that matches no stage falls back to the last one. A plan without stages leaves this
  // undefined, and the full list is shown instead.
  const stage = stages.find(({ id }) => id === (picked ?? plan.stage)) ?? stages.at(-1)
  const isOver = plan.status === 'Done'
  // Courses tied to a step of the plan are reached through that step, so they are left out here,
  // as are passed ones.
  const others = own.assignments.filter(({ planTask, status }) => !planTask && status !== 'Passed')

  const journey = (
    <JourneyCard
      plan={plan}
      stage={stage?.id ?? ''}
      onStage={id => {
        setPicked(id)
        // Picking a stage while the full list is open also leaves that list; otherwise the click
        // would seem to do nothing.
        setShowsAll(false)
      }}
    />
  )
  // `StageSteps` below is keyed by the stage's id, so switching stages mounts it afresh and no
  // state of the former stage carries over. A finished plan shows the full list, without a link
  // back to a single stage.
  return (
    <Page>
      <PageHeader
        title={titleOf(plan)}
        desc={plan.role ? `${plan.role.t} onboarding` : undefined}
        actions={<MoreMenu plan={plan} />}
      />
      <div className="mb-8 grid gap-4">
        {hasRoom && journey}
        <div className="grid gap-2">
          <NextStepCard plan={plan} step={own.next[0]} onOpen={open} />
          <Meanwhile plan={plan} />
        </div>
        {!hasRoom && journey}
      </div>
      {showsAll || isOver || !stage ? (
        <>
          {!isOver && (
            <BetweenSteps onClick={() => setShowsAll(false)}>Back to {stage?.t || 'this stage'}</BetweenSteps>
          )}
          <AllStepsList plan={plan} onOpen={open} />
        </>
      ) : (
        <>
          <StageSteps key={stage.id} plan={plan} stage={stage} onOpen={open} />
          <BetweenSteps onClick={() => setShowsAll(true)}>See every stage</BetweenSteps>
        </>
      )}
      {others.length > 0 && (
        <Section title="Other courses" tour="learn-todo">
          <AssignmentList assignments={others} />
        </Section>
      )}
      <CertificateList title="Your certificates" />
      <StepDoneDialog
        step={opened}
        onClose={close}
        onDone={() => {
          // Closes before reloading, so the dialog doesn't stay open over changing data. The
          // promise is returned so that the caller can wait for it.
          close()
          return reload()
        }}
      />
    </Page>
  )
}

const BetweenSteps = ({ onClick, children }: { onClick(): void; children: ReactNode }) => (
  <p className="-mt-6 mb-8 text-sm">
    <LinkButton onClick={onClick}>{children}</LinkButton>
  </p>
)

/** A course opens as one; any other step is marked done in a dialog. */
function useOpenStep() {
  // The two ways to open a step share this hook, so callers needn't know which kind they have.
  const { go } = useApp()
  const { step: run } = useStep()
  const [opened, setOpened] = useState<PlanStep>()
  const openCourse = (id: string) =>
    run(id, async () => {
      // The service is asked first, because the course page needs the assignment's id as well as
      // the course's. If the call fails, the navigation below isn't reached.
      const { courseId, assignmentId } = await rpc('onb.task.open', id)
      go('training.course', { id: courseId, a: assignmentId })
    })
  return {
    opened,
    // `void` drops the promise on purpose: a click handler has nothing to wait for.
    open: (step: PlanStep) => (step.courseId ? void openCourse(step.id) : setOpened(step)),
    close: () => setOpened(undefined),
  }
}

/**
 * Done is tested first, so a finished plan gets its own title even with `gateL` set.
 */
function titleOf({ name, status, gateL }: OnboardingPlan) {
  const first = firstName(name)
  if (status === 'Done') return `You're fully onboarded, ${first}`
  return gateL ? `You're live, ${first}` : `Welcome, ${first}`
}

/** What is closed until the next checkpoint, the number of the day once there is one, and set hours. */
function Meanwhile({ plan }: { plan: OnboardingPlan }) {
  // The three lines are independent, and none may show. The locked line and the hours vanish once
  // the plan is done; the target line depends on `metric.started` alone.
  const { locked, status, tasks, accessKey, metric, workingHours } = plan
  // The title of the step whose key is `accessKey`. Without a match the sentence falls back to
  // "your first checkpoint".
  const checkpoint = tasks.find(({ key }) => key === accessKey)?.title
  return (
    <>
      {locked && status !== 'Done' && (
        <p data-tour="home-locked" className="text-muted text-sm">
          More of VexoKX opens when {checkpoint ?? 'your first checkpoint'} is signed.
        </p>
      )}
      {metric?.started && (
        <p data-tour="home-target" className="num text-muted text-sm">
          Today's target: {metric.target} {metric.unit} · week {metric.liveWeek}
          {metric.held && (
            <>
              . It stays there for now: <OutsideText>{metric.note}</OutsideText>
            </>
          )}
        </p>
      )}
      {workingHours?.on && status !== 'Done' && (
        <p className="num text-muted text-sm">
          Your working hours: {hoursText(workingHours)}
          {workingHours.note && (
            <>
              . <OutsideText>{workingHours.note}</OutsideText>
            </>
          )}
        </p>
      )}
    </>
  )
}

function MoreMenu({ plan: { role, metric } }: { plan: OnboardingPlan }) {
  const [showsMistakes, setShowsMistakes] = useState(false)
  // The menu offers the target until it has started; from then on `Meanwhile` shows it on the
  // page, so it never stands in both places.
  const target = metric && !metric.started && metric
  const mistakes = role?.mistakes ?? []
  // With nothing to list there is no button, since it would open an empty menu.
  if (!mistakes.length && !target) return null
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger aria-label="More" className={ICON_BUTTON}>
          <Ellipsis aria-hidden="true" />
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          {mistakes.length > 0 && (
            <DropdownMenuItem onSelect={() => setShowsMistakes(true)}>Good to know</DropdownMenuItem>
          )}
          {target && (
            <DropdownMenuItem onSelect={() => toast(target.name, { description: target.note })}>
              Your daily target
            </DropdownMenuItem>
          )}
        </DropdownMenuContent>
      </DropdownMenu>
      <FormModal
        open={showsMistakes}
        onClose={() => setShowsMistakes(false)}
        title="Good to know"
        desc={role && `Things new ${lowerFirst(role.t)} joiners often get wrong.`}
      >
        <ul className="grid list-disc gap-2 pl-5 text-sm">
          {mistakes.map(mistake => (
            <li key={mistake}>{mistake}</li>
          ))}
        </ul>
      </FormModal>
    </>
  )
}
