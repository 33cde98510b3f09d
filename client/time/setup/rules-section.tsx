/*
 * Shows the attendance policy in groups of checks and lets those who may change it save it as a
 * whole. The policy arrives with an hours report, of which only the policy and the right to set it
 * are used here. The form works on a copy, and while that differs from the loaded policy a bar
 * offers to save or discard. A save loads the report again, and its policy becomes the form's new
 * starting point, which takes the bar away.
 */
import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import type { HoursReport } from '../../../model/time/hours'
import {
  boundsOf,
  isLabourAct,
  LABOUR_ACT_LIMITS,
  POLICY_CHECKS,
  POLICY_GROUPS,
  type PolicyCheck,
  type PolicyGroup,
  policyKeys,
  type TimePolicy,
} from '../../../model/time/policy'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { NumberStepper } from '../../ui/inputs/number-inputs'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { Switch } from '../../ui/switch'
import { useTime } from '../use-time-boot'
import { SetupCard, SetupSectionHeader } from './pieces'

/** How much is allowed before somebody's attendance is flagged. */
export function RulesSection() {
  const { today, me } = useTime().boot
  // Asks for one person's week only, as the form needs none of the hours. It depends on today, so
  // a new day loads it again.
  const { data, error, reload } = useLoaded(
    () =>
      rpc('time.hours', {
        period: 'week',
        at: today,
        from: '',
        to: '',
        dept: '',
        team: '',
        personId: me.personId,
      }),
    [today],
    { live: false },
  )
  return (
    <>
      <SetupSectionHeader
        title="Rules & limits"
        desc="How much is allowed before someone is flagged for a review. Type a number: one more than it raises a flag. Flags never change pay."
      />
      {!data && <NotLoaded compact rows={8} error={error} retry={reload} />}
      {data && <PolicyForm report={data} onSaved={reload} />}
    </>
  )
}

interface PolicyFormProps {
  report: Pick<HoursReport, 'policy' | 'canSetPolicy'>
  /**
   * Returns a promise so that the bar can stay busy until the new policy has been loaded.
   */
  onSaved(): Promise<void>
}

function PolicyForm({ report: { policy, canSetPolicy }, onSaved }: PolicyFormProps) {
  const { go } = useApp()
  const [draft, setDraft] = useState(policy)
  // A newly loaded policy replaces the draft, unsaved changes included. After a save this is what
  // makes the two equal again.
  useEffect(() => setDraft(policy), [policy])
  // Merges, so a row can send just the field it changes.
  const set = (changed: Partial<TimePolicy>) => setDraft(now => ({ ...now, ...changed }))
  // The Labour Act link only fills the draft, so it still has to be saved; it is left out once the
  // draft has those limits. The draft and the policy are compared as text, so typing 12 over a 10
  // brings up the bar and typing 10 again takes it away. That needs the fields in the same order,
  // which holds because set spreads over the fields already there.
  return (
    <>
      {Object.entries(POLICY_GROUPS).map(([group, { title, line }]) => (
        <SetupCard
          key={group}
          title={title}
          desc={line}
          action={
            group === 'limits' &&
            canSetPolicy &&
            !isLabourAct(draft) && (
              <LinkButton onClick={() => set(LABOUR_ACT_LIMITS)}>Use the Labour Act</LinkButton>
            )
          }
        >
          {checksIn(group as PolicyGroup).map(check => (
            <PolicyRow key={check} check={check} policy={draft} disabled={!canSetPolicy} onChange={set} />
          ))}
        </SetupCard>
      ))}
      <p className="text-compact text-muted">
        Lates here only raise flags. The lates that cost a day's pay are set in{' '}
        <LinkButton onClick={() => go('time.setup', { s: 'attendance' })}>Attendance & reviews</LinkButton>.
        {!canSetPolicy && ' Only owners and People admins can change the policy.'}
      </p>
      {canSetPolicy && JSON.stringify(draft) !== JSON.stringify(policy) && (
        <UnsavedBar policy={draft} onDiscard={() => setDraft(policy)} onSaved={onSaved} />
      )}
    </>
  )
}

/**
 * Within a group the checks keep the order of policyKeys.
 */
const checksIn = (group: PolicyGroup) => policyKeys.filter(check => POLICY_CHECKS[check].group === group)

interface PolicyRowProps {
  check: PolicyCheck
  policy: TimePolicy
  disabled: boolean
  onChange(changed: Partial<TimePolicy>): void
}

function PolicyRow({ check, policy, disabled, onChange }: PolicyRowProps) {
  const { label, unit, hint } = POLICY_CHECKS[check]
  // A check is on unless it is listed in off. Its number is kept apart from that, so switching it
  // off and on again brings back the same limit.
  const isOff = policy.off.includes(check)
  // The switch sends a new off list and the stepper sends the number under the check's own name,
  // so neither touches the other. The number is rounded to a whole one, 2.6 to 3, and the stepper
  // gets its range from boundsOf.
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-3 px-5 py-3.5">
      <Switch
        aria-label={`${label}: ${isOff ? 'off' : 'on'}`}
        checked={!isOff}
        disabled={disabled}
        onCheckedChange={() => onChange({ off: toggled(policy.off, check) })}
      />
      <div className={mergeClasses('min-w-0 grow basis-56', isOff && 'text-muted')}>
        <p className="font-medium text-sm">{label}</p>
        <p className="mt-0.5 text-compact text-muted">{hint}</p>
      </div>
      <div className="@max-xl:ml-14 @xl:w-52">
        <NumberStepper
          label={label}
          suffix={unit}
          {...boundsOf(check)}
          value={policy[check]}
          disabled={isOff || disabled}
          onChange={number => onChange({ [check]: Math.round(number) })}
        />
      </div>
    </div>
  )
}

interface UnsavedBarProps {
  policy: TimePolicy
  onDiscard(): void
  onSaved(): Promise<void>
}

function UnsavedBar({ policy, onDiscard, onSaved }: UnsavedBarProps) {
  const { busy, step } = useStep()
  const save = () =>
    step('save', async () => {
      // Sends the whole draft. If this fails, the lines after it don't run, so there is no message
      // of success and the draft stays as it is.
      await rpc('time.policy.save', policy)
      toast.success('Policy saved. Flags follow it now.')
      // Awaited inside the step, so both buttons stay disabled until the reload is through as
      // well.
      await onSaved()
    })
  // Sticks to the bottom while the rules scroll. On small screens it moves up by the height in the
  // tabbar variable, which counts as 0 when it isn't set.
  return (
    <div className="sticky bottom-4 z-20 mt-6 flex items-center gap-2 rounded-lg border border-line-strong bg-card py-2.5 pr-2.5 pl-4 shadow-float max-sm:bottom-[calc(var(--tabbar,0px)+1rem)]">
      <span className="grow text-sm">Unsaved changes</span>
      <Button variant="ghost" disabled={Boolean(busy)} onClick={onDiscard}>
        Discard
      </Button>
      <Button disabled={Boolean(busy)} onClick={save}>
        {busy ? 'Saving…' : 'Save policy'}
      </Button>
    </div>
  )
}
