/*
 * Shows who looks after a joiner and which hours they keep, as editable fields or plain text
 * depending on the reader's rights. Each `Guide` becomes a picker only if it is handed a list of
 * people. Picks go straight out through `change`, while switching hours on passes through a dialog
 * first. No choice is kept here: the fields show the `plan` prop, which is renewed after a save.
 */
import { type ReactNode, useId, useState } from 'react'
import type { OnboardingPlan } from '../../../model/journeys/plan'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Card, Section } from '../../ui/layout'
import { PersonField } from '../../ui/pickers/person-field'
import { Switch } from '../../ui/switch'
import { hoursText } from '../hours-text'
import type { usePlanChange } from './use-joiner-plan'
import { WorkingHoursDialog } from './working-hours-dialog'

interface PlanSetupCardProps {
  pid: string
  plan: OnboardingPlan
  canManage: boolean
  isBusy: boolean
  change: ReturnType<typeof usePlanChange>['change']
}

/** Who guides a joiner, and whether they keep set hours. */
export function PlanSetupCard({ pid, plan, canManage, isBusy, change }: PlanSetupCardProps) {
  // Manager and reviewer take the admin scope, the buddy just `canManage`. `PlanView` passes a
  // false `canManage` for a plan that isn't active, so all three are then plain text.
  const isAdmin = canManage && plan.scope === 'admin'
  const people = useColleagues(pid, canManage)
  // Switching hours on only opens the dialog. The switch itself follows `plan.workingHours`, so it
  // stays off if the dialog is closed without saving. Switching off saves at once and sends just
  // `{ on: false }`.
  const [asksHours, setAsksHours] = useState(false)
  const hours = plan.workingHours
  return (
    <Section title="Setup" tour="person-setup">
      <Card className="grid gap-5 p-4 md:p-5">
        <Guide
          label="Manager"
          name={plan.manager || 'Not set'}
          value={plan.managerId}
          nobody="Not set"
          people={isAdmin ? people : undefined}
          disabled={isBusy}
          onChange={manager => change({ manager }, manager ? 'Manager changed' : 'Manager removed')}
        />
        <Guide
          label="People reviewer"
          hint="Reviews the steps marked for the People team. Empty: the People admin."
          name={plan.reviewer || 'People admin'}
          value={plan.reviewerId}
          nobody="People admin"
          people={isAdmin ? people : undefined}
          disabled={isBusy}
          onChange={reviewer => change({ reviewer }, 'Reviewer set')}
        />
        <Guide
          label="Buddy"
          hint="Here 3+ months, same function, at most 2 joiners at once."
          name={plan.buddy || 'Not chosen yet'}
          value={plan.buddyId}
          nobody="No buddy"
          people={canManage ? people : undefined}
          disabled={isBusy}
          onChange={buddy => change({ buddy }, buddy ? "Buddy set; they've been told" : 'Buddy removed')}
        />
        <div className="flex items-start gap-3">
          <div className="min-w-0 grow">
            <p className="font-medium text-compact">Set working hours</p>
            <p className="num text-compact text-muted">
              {hours?.on ? hoursText(hours) : 'Off. They plan their own day; targets are daily totals.'}
            </p>
          </div>
          {canManage && (
            <Switch
              aria-label="Set working hours"
              checked={Boolean(hours?.on)}
              disabled={isBusy}
              onCheckedChange={on =>
                on ? setAsksHours(true) : void change({ workingHours: { on } }, 'Working hours off')
              }
            />
          )}
        </div>
      </Card>
      <WorkingHoursDialog
        open={asksHours}
        current={hours}
        onClose={() => setAsksHours(false)}
        onSave={workingHours => change({ workingHours }, 'Working hours set')}
      />
    </Section>
  )
}

/**
 * Without the right to edit there is no request, only an empty list. The flag is among the
 * dependencies, so gaining the right later loads the directory then.
 */
function useColleagues(joiner: string, isNeeded: boolean) {
  const { data = [] } = useLoaded(async () => (isNeeded ? rpc('people.dir') : []), [isNeeded], {
    live: false,
    seenAs: isNeeded ? 'people.dir' : undefined,
  })
  // The joiner, people who aren't active and guests drop out. The rest are cut down to four
  // fields, with the job title passed on as `title` and the department as `group`.
  return data
    .filter(({ id, status, isGuest }) => id !== joiner && status === 'Active' && !isGuest)
    .map(({ id, name, jobTitle: title, department: group }) => ({ id, name, title, group }))
}

interface GuideProps {
  label: string
  hint?: string
  name: string
  /**
   * A person's id, where empty means nobody is set; `name` then carries the text to show instead.
   */
  value: string
  /** the choice of no one */
  nobody: string
  /** whom the reader can choose, if they may */
  people: ReturnType<typeof useColleagues> | undefined
  /**
   * `Guide` doesn't name this one or `onChange`: both reach the picker through `...field`.
   */
  disabled: boolean
  onChange(person: string): void
}

/**
 * With people [a, b] and the current value c, the picker gets [c, a, b]; with a, b or an empty
 * value it gets the list unchanged. An empty array still means editable, so while the directory
 * loads there is already a picker, with at most the current person in its list.
 */
function Guide({ label, hint, name, people, nobody, value, ...field }: GuideProps) {
  const id = useId()
  return (
    <div className="grid gap-1">
      <Label id={people && id}>{label}</Label>
      {people ? (
        <PersonField
          {...field}
          id={id}
          // whoever left may still be named
          people={
            people.some(person => person.id === value) || !value ? people : [{ id: value, name }, ...people]
          }
          value={value}
          anyone={nobody}
          placeholder={nobody}
        />
      ) : (
        <p className="font-semibold text-sm">{name}</p>
      )}
      {hint && <p className="text-compact text-muted">{hint}</p>}
    </div>
  )
}

/**
 * Without an id there is no control to point at, hence the plain paragraph. With one, `htmlFor`
 * ties the label to the picker, and the label's own id ends in `-label` so that the two ids
 * differ.
 */
const Label = ({ id, children }: { id: string | undefined; children: ReactNode }) =>
  id ? (
    <label id={`${id}-label`} htmlFor={id} className="font-medium text-compact">
      {children}
    </label>
  ) : (
    <p className="text-compact text-muted">{children}</p>
  )
