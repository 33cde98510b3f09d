/*
 * Draws one outreach plan as a card: its name and audience, the chain of steps, how far its people
 * have come, and the buttons this viewer may use. No copy of the plan is kept in local state, so a
 * change shows only after the parent has loaded again through onChanged. Turning the plan on or
 * off is saved from here, while editing and starting are handed to the parent through callbacks.
 * Each step is drawn by StepChip, which gets the words for its wait from waitText.
 */
import { ChevronRight } from 'lucide-react'
import { percentOf } from '../../../model/numbers'
import type { OutreachStep, SeenPlan } from '../../../model/outreach/plan'
import { rpc } from '../../core/rpc'
import { AnimatedNumber } from '../../ui/animated-number'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { ShareBar } from '../../ui/charts/share-bar'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { useStep } from '../../ui/form/use-saving'
import { CHANNEL_ICONS, CHANNEL_LABELS } from '../vias'
import { waitText } from './wait-text'

interface OutreachPlanCardProps {
  plan: SeenPlan
  isAdmin: boolean
  onEdit(): void
  onStart(): void
  onChanged(): Promise<void>
}

export function OutreachPlanCard({ plan, isAdmin, onEdit, onStart, onChanged }: OutreachPlanCardProps) {
  const { name, audience, active, auto, steps, stats, reach, canStart } = plan
  // busy is '' while nothing runs; the switch is disabled otherwise, so it can't be flipped again
  // in the middle of a save.
  const { busy, step } = useStep()
  const flip = async () => {
    // The save takes the plan as a whole, so everything else goes back as this card last saw it
    // and only active is turned round.
    await step('switch', () => rpc('outreach.plan.save', { ...plan, active: !active }))
    // also where a colleague was first: it shows what they changed
    await onChanged()
  }
  // Two separate rights decide the buttons: canStart comes with the plan, isAdmin with the viewer,
  // and the row is left out when neither holds. Start stays visible but disabled while the plan is
  // off. Chevrons stand between steps only: of 3 steps, places 0 and 1 get one and place 2
  // doesn't. With no calls there is no share to work out, so a dash stands in for the percentage.
  // Inside the steps map, step is a plan step and hides the function from useStep.
  return (
    <section
      aria-label={name}
      className="flex flex-col gap-4 rounded-lg border border-line bg-card p-4 md:p-5"
    >
      <header className="flex items-start gap-3">
        <div className="min-w-0 grow">
          <h2 className="truncate font-semibold text-base" title={name}>
            {name}
          </h2>
          <p className="mt-0.5 flex flex-wrap items-center gap-x-1 text-compact text-muted">
            {audience === 'leads' ? 'Leads' : 'Applicants'} ·{' '}
            {auto.on ? <span className="text-violet-ink">starts by itself</span> : 'started by hand'}
            {!active && <Badge className="ml-1 h-5">Off</Badge>}
          </p>
        </div>
        {isAdmin && <ToggleSwitch on={active} disabled={busy !== ''} label={`${name} on`} onChange={flip} />}
      </header>
      <ol aria-label="Steps" className="flex flex-wrap items-center gap-1">
        {steps.map((step, place) => (
          <li key={step.id} className="inline-flex items-center gap-1">
            <StepChip step={step} />
            {place < steps.length - 1 && <ChevronRight aria-hidden="true" className="size-3.5 text-faint" />}
          </li>
        ))}
      </ol>
      <div className="flex items-end gap-4">
        <ShareBar
          size="sm"
          showShare={false}
          hideZero={false}
          className="min-w-0 grow"
          segs={[
            { key: 'active', label: 'In progress', count: stats.active, color: 'var(--violet)' },
            { key: 'done', label: 'Finished', count: stats.done, status: 'good' },
            { key: 'stopped', label: 'Stopped', count: stats.stopped, status: 'neutral' },
          ]}
        />
        <p className="shrink-0 text-right">
          <AnimatedNumber
            className="num block font-semibold text-xl"
            value={reach.calls ? `${percentOf(reach.reached, reach.calls)}%` : '–'}
          />
          <span className="text-compact text-muted">Calls reached</span>
        </p>
      </div>
      {(canStart || isAdmin) && (
        <div className="mt-auto flex flex-wrap gap-2">
          {canStart && (
            <Button variant="outline" disabled={!active} onClick={onStart}>
              Start for people
            </Button>
          )}
          {isAdmin && (
            <Button variant="ghost" onClick={onEdit}>
              Edit
            </Button>
          )}
        </div>
      )}
    </section>
  )
}

function StepChip({ step: { channel, waitMin, onlyIf } }: { step: OutreachStep }) {
  const Icon = CHANNEL_ICONS[channel]
  // Only 'not_reached' marks a step as a backup. With a waitMin of 180 the title then reads "After
  // 3 h, only if not reached"; any other onlyIf leaves just "After 3 h".
  const isBackup = onlyIf === 'not_reached'
  return (
    <span
      title={waitText(waitMin) + (isBackup ? ', only if not reached' : '')}
      className="inline-flex h-7 items-center gap-1.5 whitespace-nowrap rounded-md bg-surface px-2 text-compact"
    >
      <Icon aria-hidden="true" className="size-3.5 text-muted" />
      {CHANNEL_LABELS[channel]}
      {isBackup && <span className="text-muted">if not reached</span>}
    </span>
  )
}
