import { Bell, BellOff, Ellipsis } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { outranks } from '../../../model/access'
import type { JoinerPlan, OnboardingPlan, PlanStep } from '../../../model/journeys/plan'
import { planStages } from '../../../model/journeys/vocabulary'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { usePresence } from '../../core/presence'
import { rpc } from '../../core/rpc'
import { CertificateList } from '../../training'
import { Button } from '../../ui/button'
import { StatTiles } from '../../ui/charts/stat-tiles'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useStep } from '../../ui/form/use-saving'
import { Card, RailLayout, Row, Section } from '../../ui/layout'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { PresenceAvatars } from '../../ui/presence'
import { RecordTitle } from '../../ui/record-title'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useConfirmWithReason } from '../../ui/use-confirm-step'
import { dayWord } from '../day-words'
import { RiskBadge } from '../status-badges'
import { AllStepsList } from '../steps/all-steps-list'
import { canAct, isJoiners, planTrackNodes } from '../steps/plan-steps'
import { StepDoneDialog } from '../steps/step-done-dialog'
import { JourneyTrack } from '../track/journey-track'
import { BackToJoiners } from './back-to-joiners'
import { PlanSetupCard } from './plan-setup-card'
import { planTiles } from './plan-tiles'
import { StartPlanForm } from './start-plan-form'
import { TargetCard } from './target-card'
import { type JoinerPlanStore, usePlanChange } from './use-joiner-plan'

interface PlanViewProps {
  pid: string
  joiner: JoinerPlan
  plan: OnboardingPlan
  store: JoinerPlanStore
}

/** Where a joiner is, what holds them up, and what their plan is made of. */
export function PlanView({ pid, joiner, plan, store: { setData, reload } }: PlanViewProps) {
  const { go } = useApp()
  const { people: alsoHere } = usePresence(`joiner:${pid}`)
  const changes = usePlanChange(plan.id, setData)
  const skipping = useSkipping(plan, setData)
  const canManage = (plan.scope === 'admin' || plan.scope === 'manager') && plan.status === 'Active'
  const openReviews = () => go('training.reviews')
  return (
    <Page>
      <RecordTitle t={plan.name} />
      <PageHeader
        back={<BackToJoiners />}
        title={
          <span className="flex flex-wrap items-center gap-3">
            {plan.name} <PresenceAvatars people={alsoHere} />
          </span>
        }
        desc={aboutPlan(plan)}
        actions={<PlanActions pid={pid} joiner={joiner} plan={plan} setData={setData} />}
      />
      {plan.status === 'Ended' && <EndedPlan pid={pid} joiner={joiner} plan={plan} onStarted={setData} />}
      <div data-tour="person-kpis" className="mb-10">
        <StatTiles items={planTiles(plan, openReviews)} />
      </div>
      <Section title="Their journey" aside={plan.stageTitle}>
        <JourneyTrack
          stages={planStages(plan)}
          nodes={planTrackNodes(plan)}
          label={`${plan.name}'s onboarding journey`}
          onOpen={({ action }) => action && openReviews()}
        />
      </Section>
      <RailLayout
        stays={false}
        rail={
          <>
            <PlanSetupCard pid={pid} plan={plan} canManage={canManage} {...changes} />
            {plan.metric && (
              <TargetCard
                plan={plan}
                metric={plan.metric}
                canManage={canManage}
                onSaved={setData}
                {...changes}
              />
            )}
            <CertificateList title="Certificates" person={pid} />
          </>
        }
      >
        <Attention plan={plan} />
        <YoursToDo plan={plan} onDone={reload} />
        <div data-tour="person-steps">
          <AllStepsList plan={plan} onSkip={canManage ? skipping.ask : undefined} />
        </div>
      </RailLayout>
      {skipping.dialog}
    </Page>
  )
}

function aboutPlan({ role, startDate, stage, stageTitle, status, daysInStage }: OnboardingPlan) {
  const since = daysInStage > 0 ? `for ${plural(daysInStage, 'working day')}` : 'since today'
  const where = stageTitle || stage
  return [
    role?.t ?? 'Everyone',
    `started ${dayWord(startDate)}`,
    status === 'Done' ? where : `${where} ${since}`,
  ].join(' · ')
}

interface PlanPartProps {
  pid: string
  joiner: JoinerPlan
  plan: OnboardingPlan
}

function PlanActions({
  pid,
  joiner: { watching },
  plan,
  setData,
}: PlanPartProps & Pick<JoinerPlanStore, 'setData'>) {
  const { role } = useApp()
  const { busy, step } = useStep()
  const ending = useConfirmWithReason()
  if (!outranks(role, 'manager')) return null
  const first = firstName(plan.name)
  const watch = () =>
    step('watch', async () => {
      await rpc('notify.watch', pid, !watching)
      setData(joiner => joiner && { ...joiner, watching: !watching })
      toast.success(watching ? 'Stopped watching' : `You'll get a notification as ${first} moves on`)
    })
  const end = () =>
    ending.ask({
      title: `End ${first}'s plan early?`,
      body: "Use this when they left, didn't join, or the plan was started on the wrong journey. It stops: no more steps, reminders or reviews.",
      kept: 'Everything done on it stays readable here. You can start them on a journey again afterwards.',
      placeholder: "For example: they didn't join",
      action: 'End plan',
      async run(reason) {
        setData(await rpc('onb.plan.end', plan.id, reason))
        toast.success('Plan ended')
      },
    })
  return (
    <>
      {plan.status !== 'Ended' && (
        <Button variant="outline" disabled={Boolean(busy)} onClick={watch}>
          {watching ? <BellOff aria-hidden="true" /> : <Bell aria-hidden="true" />}
          {watching ? 'Stop watching' : 'Watch progress'}
        </Button>
      )}
      {plan.scope === 'admin' && plan.status === 'Active' && (
        <DropdownMenu>
          <DropdownMenuTrigger aria-label="More for this plan" className={ICON_BUTTON}>
            <Ellipsis aria-hidden="true" />
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem className="text-bad" onSelect={end}>
              End plan early…
            </DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
      )}
      {ending.dialog}
    </>
  )
}

function EndedPlan({
  pid,
  joiner,
  plan: { endReason },
  onStarted,
}: PlanPartProps & { onStarted(joiner: JoinerPlan): void }) {
  return (
    <NoteBox className="mb-8">
      <p className="font-semibold">This plan was ended early{endReason ? `: ${endReason}` : '.'}</p>
      <p>
        What was done stays below.
        {joiner.canStart && ' Start them on a journey again when they need one.'}
      </p>
      {joiner.canStart && (
        <div className="mt-4 max-w-sm text-foreground">
          <StartPlanForm pid={pid} joiner={joiner} onStarted={onStarted} label="Start a new plan" />
        </div>
      )}
    </NoteBox>
  )
}

function Attention({ plan: { risk } }: { plan: OnboardingPlan }) {
  if (!risk.signals.length) return null
  return (
    <Section title="What needs attention">
      <Card>
        {risk.signals.map(({ level, why, on }) => (
          <Row key={why} className="items-start">
            <RiskBadge level={level} />
            <div className="text-sm">
              <p>{why}</p>
              <p className="text-compact text-muted">
                {on === 'company' ? 'On us, not the joiner' : 'For the joiner, with their manager'}
              </p>
            </div>
          </Row>
        ))}
      </Card>
    </Section>
  )
}

/** The reader's own part in somebody's first weeks. */
function YoursToDo({ plan, onDone }: { plan: OnboardingPlan; onDone(): Promise<unknown> }) {
  const [doing, setDoing] = useState<PlanStep>()
  const steps = plan.tasks.filter(step => step.isMine && !isJoiners(step) && !step.gate && canAct(step))
  return (
    <>
      {steps.length > 0 && (
        <Section title="Yours to do">
          <Card>
            {steps.map(step => (
              <Row key={step.id}>
                <div className="min-w-0 grow">
                  <p className="font-medium text-sm">{step.title}</p>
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
          setDoing(undefined)
          return onDone()
        }}
      />
    </>
  )
}

/** Lets a step go that doesn't apply to somebody. */
function useSkipping({ id }: OnboardingPlan, setData: JoinerPlanStore['setData']) {
  const { ask, dialog } = useConfirmWithReason()
  return {
    dialog,
    ask: (step: PlanStep) =>
      ask({
        tone: 'warn',
        title: `Skip “${step.title}”?`,
        body: step.gate
          ? "It's a checkpoint: skipping it unlocks what it guards for them now."
          : "Use this for a step that doesn't apply to them. Steps that wait on it move on.",
        kept: 'The step stays on the plan, marked skipped with your reason.',
        placeholder: 'For example: they already have a company phone',
        action: 'Skip step',
        async run(reason) {
          setData(await rpc('onb.plan.update', id, { skip: step.id, reason }))
          toast.success('Step skipped')
        },
      }),
  }
}
