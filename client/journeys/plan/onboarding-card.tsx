/*
 * Sums up a person's onboarding plan on their profile, in three layers. The outer one checks the
 * permission, the middle one loads the plan and the inner one draws it, so without the permission
 * this card makes no request. `isOwn` travels down through all three and decides whether the risk
 * badge is shown and where the link leads.
 */
import type { OnboardingPlan } from '../../../model/journeys/plan'
import { useApp } from '../../core/app-context'
import type { ProfilePartProps } from '../../core/client-module'
import { peekLink } from '../../core/peek-link'
import { MetaLine } from '../../ui/layout'
import { MoreLinkButton } from '../../ui/more-link-button'
import { OutsideText } from '../../ui/outside-text'
import { ProgressRing } from '../../ui/progress'
import { TitledCard } from '../../ui/titled-card'
import { useArrival } from '../../ui/together'
import { ReadyForLeadsStrip } from '../joiners/ready-strip'
import { RiskBadge } from '../status-badges'
import { useJoinerPlan } from './use-joiner-plan'

/** Somebody's first weeks on their profile, for as long as they have a plan. */
export function OnboardingCard({ personId, isOwn }: ProfilePartProps) {
  const { allows } = useApp()
  // The check sits in a component of its own because hooks can't be called conditionally: the
  // loading hook lives in `PlanOf`, which is mounted only with the permission.
  return allows('training.home') ? <PlanOf person={personId} isOwn={isOwn} /> : null
}

function PlanOf({ person, isOwn }: { person: string; isOwn: boolean }) {
  const { data, failure } = useJoinerPlan(person)
  // Either outcome counts as arrived. Waiting for data alone would leave a failed load unsettled,
  // though the card then simply draws nothing.
  useArrival(Boolean(data ?? failure))
  return data?.plan ? <PlanAtAGlance person={person} plan={data.plan} isOwn={isOwn} /> : null
}

function PlanAtAGlance({ person, plan, isOwn }: { person: string; plan: OnboardingPlan; isOwn: boolean }) {
  const { go } = useApp()
  // With 4 of 12 done, nothing pending and no `gateL`, the meta line has just "4 of 12 steps
  // approved", as its other two entries are falsy. Of the risk signals only the first is shown
  // here; the plan page lists them all.
  const { pct, stage, stageTitle, done, total, pending, gateL, leadsGate, gateTasks, risk } = plan
  const params = { pid: person }
  return (
    <div data-tour="profile-onboarding">
      <TitledCard className="grid gap-3">
        <div className="flex items-start gap-4">
          <ProgressRing value={pct} size={56} stroke={5} label={`${pct}% of onboarding done`} />
          <div className="min-w-0 grow">
            <h2 className="font-semibold text-base">Onboarding · {stageTitle || stage}</h2>
            <MetaLine
              className="num"
              items={[
                `${done} of ${total} steps approved`,
                pending > 0 && `${pending} waiting for review`,
                gateL && `live since ${gateL}`,
              ]}
            />
          </div>
          {!isOwn && <RiskBadge level={risk.level} />}
        </div>
        {leadsGate && (
          <div className="grid gap-1.5 text-compact text-muted">
            Ready for leads
            <ReadyForLeadsStrip steps={gateTasks} />
          </div>
        )}
        {risk.signals[0] && (
          <OutsideText className="text-compact text-muted">{risk.signals[0].why}</OutsideText>
        )}
        <div>
          {isOwn ? (
            <MoreLinkButton onClick={() => go('training.home')}>Go to my onboarding</MoreLinkButton>
          ) : (
            <span {...peekLink('training.person', params)}>
              <MoreLinkButton onClick={() => go('training.person', params)}>Open the plan</MoreLinkButton>
            </span>
          )}
        </div>
      </TitledCard>
    </div>
  )
}
