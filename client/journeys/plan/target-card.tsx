/*
 * Shows the daily target a joiner has reached and lets whoever manages the plan hold it at a step
 * or release it. A metric that hasn't started shows its note and the coming steps instead.
 * Releasing goes through the shared `change`, while holding opens `HoldForm`, which sends its own
 * request and returns the answer by `onSaved`. Either way the card redraws from the `metric` prop
 * and keeps no copy of the target.
 */
import { Target } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { JoinerPlan, OnboardingPlan, PlanMetric } from '../../../model/journeys/plan'
import { shareText } from '../../../model/numbers'
import { rpc } from '../../core/rpc'
import { AnimatedNumber } from '../../ui/animated-number'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { Card, Section } from '../../ui/layout'
import type { usePlanChange } from './use-joiner-plan'

interface TargetCardProps {
  plan: OnboardingPlan
  metric: PlanMetric
  canManage: boolean
  isBusy: boolean
  change: ReturnType<typeof usePlanChange>['change']
  /**
   * Takes the whole answer to the hold request, not just the metric; `PlanView` passes its
   * `setData`.
   */
  onSaved(joiner: JoinerPlan): void
}

/** The number a day that grows with the joiner, and the way to keep it where it is. */
export function TargetCard({ plan, metric, canManage, isBusy, change, onSaved }: TargetCardProps) {
  // Whether the dialog is open, not whether the target is held: that is `held` in the metric.
  const [holds, setHolds] = useState(false)
  // `held` decides which of the two buttons a manager gets, so they are never shown together.
  // Releasing sends null for `hold` and `override` alike, to clear both in one request. Before the
  // start, a `base` of 0 is replaced by the words "the full target".
  const { name, unit, base, started, target, liveWeek, pct, ramp, held, note } = metric
  return (
    <Section title={name} tour="person-target">
      <Card className="grid justify-items-start gap-3 p-4 text-sm md:p-5">
        {started ? (
          <>
            <div className="flex items-center gap-3">
              <Target aria-hidden="true" className="size-5 shrink-0 text-violet" />
              <AnimatedNumber value={target} className="num font-semibold text-2xl" />
              <span className="num text-compact text-muted">
                {unit} · week {liveWeek} · {shareText(pct)} of {base}
              </span>
            </div>
            {held && <p className="text-warn">{note}</p>}
            {canManage && held && (
              <Button
                variant="outline"
                size="sm"
                disabled={isBusy}
                onClick={() => change({ ramp: { hold: null, override: null } }, 'Saved')}
              >
                Let it step up again
              </Button>
            )}
            {canManage && !held && (
              <Button variant="outline" size="sm" onClick={() => setHolds(true)}>
                Hold this step
              </Button>
            )}
          </>
        ) : (
          <p className="num text-muted">
            {note} Then {ramp.map(({ pct }) => shareText(pct)).join(' → ')} of {base || 'the full target'}.
          </p>
        )}
      </Card>
      <FormModal
        open={holds}
        onClose={() => setHolds(false)}
        title="Hold the target"
        desc="Keep it where it is while they work on quality. They see your reason."
      >
        <HoldForm plan={plan.id} metric={metric} onClose={() => setHolds(false)} onSaved={onSaved} />
      </FormModal>
    </Section>
  )
}

interface HoldFormProps extends Pick<TargetCardProps, 'metric' | 'onSaved'> {
  /**
   * The plan's id, whereas `TargetCardProps` has the whole plan under the same name.
   */
  plan: string
  onClose(): void
}

function HoldForm({ plan, metric: { pct, ramp }, onClose, onSaved }: HoldFormProps) {
  // The select works with strings, so the share is kept as text and turned back with `Number` on
  // saving. It begins at the present share: 0.75 gives "0.75", while 0 falls back to "0.5".
  const [share, setShare] = useState(String(pct || 0.5))
  // Has to have at least 3 characters without the spaces around it: " ok " counts as 2 and keeps
  // the button disabled.
  const [reason, setReason] = useState('')
  const { save, ...saving } = useSaving()
  // Steps of zero aren't offered, and repeated ones appear once, which also keeps the option
  // values unique: a ramp of 0, 0.5, 0.5 and 1 gives 0.5 and 1.
  const shares = [...new Set(ramp.map(({ pct }) => pct).filter(pct => pct > 0))]
  return (
    <DialogForm
      {...saving}
      label="Hold"
      disabled={!share || reason.trim().length < 3}
      onClose={onClose}
      onSave={() =>
        save(
          () => rpc('onb.plan.update', plan, { ramp: { hold: Number(share), reason } }),
          joiner => {
            // Runs with the request's answer, so the page gets its new data and the dialog closes
            // only after the server has replied.
            onSaved(joiner)
            toast.success('Saved')
            onClose()
          },
        )
      }
    >
      <Field label="Keep it at">
        <FormSelect
          value={share}
          onChange={setShare}
          options={shares.map(share => [String(share), shareText(share)] as const)}
        />
      </Field>
      <Field label="Reason">
        <FormInput
          value={reason}
          maxLength={400}
          onChange={setReason}
          placeholder="e.g. notes on fewer than 80% of calls"
        />
      </Field>
    </DialogForm>
  )
}
