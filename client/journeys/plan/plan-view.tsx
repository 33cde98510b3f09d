/*
 * Lays out the full page about one plan: header, figures, journey track, attention points, steps,
 * and a side rail for setup, target and certificates. The plan comes in as a prop, and most
 * changes hand the server's answer to `setData`, which sends a new plan down through the page.
 * `YoursToDo` gets `reload` instead. What a reader may do is worked out once here from `scope` and
 * `status`, then handed down as flags or as callbacks that are left out.
 */
import type { JoinerPlan, OnboardingPlan } from '../../../model/journeys/plan'
import { planStages } from '../../../model/journeys/vocabulary'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { usePresence } from '../../core/presence'
import { CertificateList } from '../../training'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { Card, RailLayout, Row, Section } from '../../ui/layout'
import { NoteBox } from '../../ui/note-box'
import { OutsideText } from '../../ui/outside-text'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { PresenceAvatars } from '../../ui/presence'
import { RecordTitle } from '../../ui/record-title'
import { dayWord } from '../day-words'
import { RiskBadge } from '../status-badges'
import { AllStepsList } from '../steps/all-steps-list'
import { planTrackNodes } from '../steps/plan-steps'
import { JourneyTrack } from '../track/journey-track'
import { BackToJoiners } from './back-to-joiners'
import { PlanActions } from './plan-actions'
import { PlanSetupCard } from './plan-setup-card'
import { planTiles } from './plan-tiles'
import { StartPlanForm } from './start-plan-form'
import { TargetCard } from './target-card'
import { type JoinerPlanStore, usePlanChange } from './use-joiner-plan'
import { useSkipping } from './use-skipping'
import { YoursToDo } from './yours-to-do'

interface PlanViewProps {
  pid: string
  joiner: JoinerPlan
  plan: OnboardingPlan
  /**
   * Belongs to the page that loaded the plan; the view takes only `setData` and `reload` from it.
   */
  store: JoinerPlanStore
}

/** Where a joiner is, what holds them up, and what their plan is made of. */
export function PlanView({ pid, joiner, plan, store: { setData, reload } }: PlanViewProps) {
  const { go } = useApp()
  // The name holds the person's id and not the plan's, so it stays the same when they get a new
  // plan.
  const { people: alsoHere } = usePresence(`joiner:${pid}`)
  // Spread into both the setup card and the target card. They share one `isBusy`, so a change
  // under way in one also disables the controls bound to it in the other.
  const changes = usePlanChange(plan.id, setData)
  // Its `dialog` has to be rendered too, as happens at the end of the page, or the questions
  // before skipping and reopening would have nowhere to appear.
  const skipping = useSkipping(plan, setData)
  const answersForThem = plan.scope === 'admin' || plan.scope === 'manager'
  // Skipping and changes to setup or target need an active plan, while reopening needs only
  // `answersForThem`. For a manager looking at a Done plan, the setup is plain text and `onSkip`
  // is left out, but `onReopen` is still passed.
  const canManage = answersForThem && plan.status === 'Active'
  // Serves the review tile and the track; on the track only a node with an `action` leads there.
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
          <AllStepsList
            plan={plan}
            {...(canManage && { onSkip: skipping.skip })}
            {...(answersForThem && { onReopen: skipping.reopen })}
          />
        </div>
      </RailLayout>
      {skipping.dialog}
    </Page>
  )
}

/**
 * Builds the line under the name. A plan without a role, 0 days into a stage titled "Day 1", reads
 * "Everyone", then the start, then "Day 1 since today".
 */
function aboutPlan({ role, startDate, stage, stageTitle, status, daysInStage }: OnboardingPlan) {
  const since = daysInStage > 0 ? `for ${plural(daysInStage, 'working day')}` : 'since today'
  const where = stageTitle || stage
  // A plan that is Done names its stage without a duration, since nobody is waiting in it any
  // longer.
  return [
    role?.t ?? 'Everyone',
    `started ${dayWord(startDate)}`,
    status === 'Done' ? where : `${where} ${since}`,
  ].join(' · ')
}

interface EndedPlanProps {
  pid: string
  joiner: JoinerPlan
  plan: OnboardingPlan
  onStarted(joiner: JoinerPlan): void
}

/**
 * Without a reason the sentence closes with a full stop and the outside text stays empty. A plan
 * started here goes to the page's `setData` through `onStarted`, and its new id then remounts the
 * whole view, this box included.
 */
function EndedPlan({ pid, joiner, plan: { endReason }, onStarted }: EndedPlanProps) {
  return (
    <NoteBox className="mb-8">
      <p className="font-semibold">
        This plan was ended early{endReason ? ': ' : '.'}
        <OutsideText>{endReason}</OutsideText>
      </p>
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
  // Without signals the whole section goes, heading included, instead of leaving an empty card.
  // Otherwise each signal also says whose move it is: `company` puts it on us, and any other value
  // on the joiner.
  if (!risk.signals.length) return null
  return (
    <Section title="What needs attention">
      <Card>
        {risk.signals.map(({ level, why, on }) => (
          <Row key={why} className="items-start">
            <RiskBadge level={level} />
            <div className="text-sm">
              <p>
                <OutsideText>{why}</OutsideText>
              </p>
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
