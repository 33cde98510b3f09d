/*
 * Lays out the form for planning a call, as a set of small parts that all read from and write to
 * the one `plan` made by `useCallDraft`. Nothing about the call is kept here: a field shows a
 * value of `plan.draft` and hands its change back through `change`, which layers it over the
 * defaults. The day, the time and the invitation are drawn by sibling components from the same
 * plan, so an edit in one field shows in the others on the next render.
 */
import { Check, X } from 'lucide-react'
import { shownName } from '../../../../model/hiring/application'
import { callWhenText } from '../../../../model/hiring/call-times'
import { linkProblem } from '../../../../model/hiring/calls'
import { CALL_LENGTHS } from '../../../../model/hiring/invite'
import { presentPanel } from '../../../../model/hiring/present-panel'
import { useAuth } from '../../../core/auth'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { mergeClasses } from '../../../ui/merge-classes'
import { TOOLBAR_BUTTON } from '../../../ui/toolbar'
import { PanelChips } from '../../kit/panel-chips'
import { useTeam } from '../../kit/use-team'
import { GROUP_NAMES, groupLook } from '../group-colours'
import { Caution } from './caution'
import { DayStrip, TimeGrid } from './day-and-time'
import { FilledInvite } from './filled-invite'
import { callsBefore } from './slots'
import type { CallDraft } from './use-call-draft'

/** When, where and with whom a call is, and what applicants read of it. */
export function CallFields({ plan, canLeaveOut }: { plan: CallDraft; canLeaveOut: boolean }) {
  const { steps, step, chooseStep, draft, change, isGroup } = plan
  // The list of lengths is `CALL_LENGTHS` plus the draft's own length, as a step or a moved call
  // may bring one that isn't listed and the select would have no option for it. The Set drops the
  // duplicate when it is listed, and the sort compares numbers. `Number()` turns the picked value
  // into what `Draft.minutes` holds.
  return (
    <div className="grid gap-5 pt-5">
      <People plan={plan} canLeaveOut={canLeaveOut} />
      {steps.length > 1 && (
        <Field label="Which call">
          <NativeSelect value={step?.id} onChange={chooseStep}>
            {steps.map(({ id, t }) => (
              <option key={id} value={id}>
                {t}
              </option>
            ))}
          </NativeSelect>
        </Field>
      )}
      <div data-tour="hs-when" className="grid gap-5">
        <DayStrip plan={plan} />
        <TimeGrid plan={plan} />
      </div>
      <Field label="Length">
        <NativeSelect value={draft.minutes} onChange={minutes => change({ minutes: Number(minutes) })}>
          {[...new Set([...CALL_LENGTHS, draft.minutes])]
            .sort((one, other) => one - other)
            .map(minutes => (
              <option key={minutes} value={minutes}>
                {minutes} min
              </option>
            ))}
        </NativeSelect>
      </Field>
      <Where plan={plan} />
      {isGroup && <GroupName value={draft.groupName} onChange={groupName => change({ groupName })} />}
      <Panel plan={plan} />
      <FilledInvite plan={plan} />
    </div>
  )
}

function People({ plan, canLeaveOut }: { plan: CallDraft; canLeaveOut: boolean }) {
  // `askedToMove` holds people of the call as it was saved and is empty for a new one, so those
  // cautions show only on a move.
  const { people, leaveOut, moving, askedToMove } = plan
  // The last person has no remove button, because the plan takes its job from the first of
  // `people` and would have none without anybody. One applicant can get several cautions below,
  // one for each earlier call, hence the key made of both ids.
  return (
    <div>
      <ul aria-label="Invited" className="flex flex-wrap gap-1.5">
        {people.map(person => (
          <li key={person.id} className={TOOLBAR_BUTTON}>
            {shownName(person)}
            {canLeaveOut && people.length > 1 && (
              <button
                type="button"
                aria-label={`Remove ${shownName(person)}`}
                onClick={() => leaveOut(person.id)}
              >
                <X />
              </button>
            )}
          </li>
        ))}
      </ul>
      {moving && people.length > 1 && (
        <p className="mt-2 text-muted text-sm">This moves the call for all {people.length} of them.</p>
      )}
      {askedToMove.map(({ applicationId: id, name, rescheduleNote }) => (
        <Caution key={id}>
          {shownName({ id, name })} asked for another time{rescheduleNote && `: “${rescheduleNote}”`}
        </Caution>
      ))}
      {people.flatMap(person =>
        callsBefore(plan, person, Date.now()).map(({ id, stepTitle, startsAt }) => (
          <Caution key={person.id + id}>
            {shownName(person)} is invited already: {stepTitle}, {callWhenText(startsAt)}.
          </Caution>
        )),
      )}
    </div>
  )
}

/**
 * Shows the one input that fits the mode, which comes from the moved call or the step and can't be
 * changed here.
 */
function Where({ plan: { mode, draft, change } }: { plan: CallDraft }) {
  // Nothing is typed for a phone call, so `change` isn't used in this branch.
  if (mode === 'phone')
    return (
      <LabelledField label="Phone" isSmall>
        <p className="text-muted text-sm">We call them on the number they gave.</p>
      </LabelledField>
    )
  if (mode === 'in-person')
    return (
      <Field label="Place">
        <FormInput
          value={draft.place}
          maxLength={160}
          placeholder="Office address"
          onChange={place => change({ place })}
        />
      </Field>
    )
  // Reached for whatever mode is neither phone nor in person, including the plan's fallback of
  // video. The link is trimmed on each change, so pasted spaces never get into the draft.
  // `linkProblem` gives the text shown here, and the plan runs the same check for `problem`, which
  // turns off the send button.
  return (
    <Field label="Meeting link" error={linkProblem(draft.link)}>
      <FormInput
        type="url"
        value={draft.link}
        placeholder="https://meet.google.com/abc-defg-hij"
        onChange={link => change({ link: link.trim() })}
      />
    </Field>
  )
}

/** Who really meets them: whoever left since the panel was written isn't there, and somebody stands in for the last. */
function Panel({ plan: { job, draft, change } }: { plan: CallDraft }) {
  const me = useAuth()?.boot.me.id ?? ''
  // Empty until somebody is known, which the steps below treat as having nobody to show.
  const team = useTeam()
  // True once at least one person of the drafted panel is still in the team; ids of people who
  // left don't count.
  const isPicked = team.some(({ id }) => draft.panel.includes(id))
  const present = team.length
    ? presentPanel(draft.panel, { team: team.map(({ id }) => id), managerId: job.data?.managerId ?? '', me })
    : []
  const standIn = !isPicked && team.find(({ id }) => present.includes(id))
  return (
    <div data-tour="hs-panel">
      <PanelChips
        value={present}
        onChange={panel => change({ panel: standIn ? panel.filter(id => id !== standIn.id) : panel })}
      />
      {standIn && <Caution>{standIn.name} meets them while nobody else is picked.</Caution>}
    </div>
  )
}

/**
 * The names are compared exactly, so a draft whose name is blank or isn't in `GROUP_NAMES` shows
 * no radio as checked. Pressing one stores it among the edits, where it wins over the colour the
 * plan suggests.
 */
const GroupName = ({ value, onChange }: { value: string; onChange(name: string): void }) => (
  <div data-tour="hs-group">
    <LabelledField label="Group name" isSmall>
      <div role="radiogroup" aria-label="Group name" className="flex flex-wrap gap-1.5">
        {GROUP_NAMES.map(name => (
          <button
            key={name}
            type="button"
            role="radio"
            aria-checked={name === value}
            onClick={() => onChange(name)}
            className={mergeClasses(TOOLBAR_BUTTON, name === value && 'border-violet bg-violet-soft')}
          >
            <span aria-hidden="true" className="size-3 rounded-full" style={groupLook(name)} />
            {name}
            {name === value && <Check aria-hidden="true" />}
          </button>
        ))}
      </div>
    </LabelledField>
  </div>
)
