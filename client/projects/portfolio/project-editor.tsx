/*
 * A dialog that creates a project or changes the details of an existing one, depending on whether
 * a project is passed in. The form keeps the values it opened with beside those being edited, and
 * the difference between them is what an existing project sends. When the save succeeds the dialog
 * closes and the caller gets the project's id. Status travels with the fields but has no control
 * here: a new project is started, an existing one keeps its own.
 */
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ProjectSave } from '../../../model/projects/project'
import { findById } from '../../core/find-by-id'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { NativeSelect } from '../../ui/form/native-select'
import { FORM_ENTRY, Input } from '../../ui/input'
import { DateInput } from '../../ui/inputs/date-input'
import { changedFields } from '../lib/changed-fields'
import { workTeams } from '../lib/work-teams'
import { ColorChoice } from '../pickers/color-choice'
import { NamedControl } from './named-control'
import { PersonChoice } from './person-choice'
import { useFormSave } from './use-form-save'

/**
 * Required, so that both the opened and the edited values hold all these fields and can be
 * compared one by one.
 */
type ProjectFields = Required<
  Pick<
    ProjectSave,
    'name' | 'summary' | 'teamId' | 'leadId' | 'start' | 'target' | 'goalId' | 'color' | 'status'
  >
>

interface ProjectEditorProps {
  boot: ProjectsBoot
  /** none for a new one */
  project?: ({ id: string } & ProjectFields) | undefined
  onClose(): void
  onDone(id: string): void
}

export const ProjectEditor = (props: ProjectEditorProps) => (
  <FormModal
    open
    wide
    title={props.project ? 'Project details' : 'New project'}
    desc="One outcome, by a date. Break it into milestones once it's made."
    onClose={props.onClose}
  >
    <ProjectForm {...props} />
  </FormModal>
)

/**
 * Measured after trimming, so spaces around a single letter don't make a name long enough to save.
 */
const SHORTEST_NAME = 2

function ProjectForm({ boot, project, onClose, onDone }: ProjectEditorProps) {
  // Kept without a setter: the values stay those of the moment the form opened, even if the
  // project changes behind it. Computing them anew on each render would shift the ground under the
  // comparison in submit.
  const [opened] = useState(() => (project ? fieldsOf(project) : newProject(boot)))
  const [fields, setFields] = useState(opened)
  // Merges into the latest state rather than the one of this render, so two changes in quick
  // succession both survive.
  const set = (change: Partial<ProjectFields>) => setFields(now => ({ ...now, ...change }))
  const { busy, save } = useFormSave()
  // An existing project sends its id and what was changed: after a renaming, just id and name.
  // Fields left alone aren't sent, so they can't put back old values over somebody else's edit. A
  // new project sends everything, and its id is first known from the answer.
  const submit = () =>
    save(
      () =>
        rpc('projects.project.save', project ? { id: project.id, ...changedFields(opened, fields) } : fields),
      ({ id }) => {
        onClose()
        onDone(id)
      },
    )
  // The project's own goal stays on offer though it may no longer be active; otherwise the select
  // would hold a value with no matching option.
  const goals = boot.goals.filter(({ id, status }) => status === 'active' || id === project?.goalId)
  return (
    <DialogForm
      busy={busy}
      error=""
      disabled={fields.name.trim().length < SHORTEST_NAME}
      label={project ? 'Save' : 'Create project'}
      onSave={submit}
      onClose={onClose}
    >
      <Input
        autoFocus
        aria-label="Name"
        placeholder="Name, like “Open the Chattogram office”"
        maxLength={200}
        value={fields.name}
        onChange={event => set({ name: event.target.value })}
        className={FORM_ENTRY}
      />
      <Input
        aria-label="Summary"
        placeholder="One line: what “done” looks like"
        maxLength={500}
        value={fields.summary}
        onChange={event => set({ summary: event.target.value })}
        className={FORM_ENTRY}
      />
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label="Team">
          <NativeSelect value={fields.teamId} onChange={teamId => set({ teamId })}>
            {teamChoices(boot, project?.teamId).map(({ id, name }) => (
              <option key={id} value={id}>
                {name}
              </option>
            ))}
          </NativeSelect>
        </Field>
        <PersonChoice boot={boot} label="Lead" value={fields.leadId} onChange={leadId => set({ leadId })} />
        <Field label="Start">
          <DateInput value={fields.start} onChange={start => set({ start })} />
        </Field>
        <Field label="Target date">
          <DateInput min={fields.start} value={fields.target} onChange={target => set({ target })} />
        </Field>
      </div>
      {boot.goals.length > 0 && (
        <Field label="Moves this goal forward">
          <NativeSelect value={fields.goalId} onChange={goalId => set({ goalId })}>
            <option value="">None</option>
            {goals.map(({ id, name }) => (
              <option key={id} value={id}>
                {name}
              </option>
            ))}
          </NativeSelect>
        </Field>
      )}
      <NamedControl label="Colour">
        <ColorChoice value={fields.color} onChange={color => set({ color })} />
      </NamedControl>
    </DialogForm>
  )
}

const fieldsOf = (project: ProjectFields): ProjectFields => {
  const { name, summary, teamId, leadId, start, target, goalId, color, status } = project
  // Copies the listed fields and leaves out others such as the id. As the fallback colour goes
  // into the opened values too, it doesn't look like a change made by the user.
  return { name, summary, teamId, leadId, start, target, goalId, color: color || 'violet', status }
}

function newProject(boot: ProjectsBoot): ProjectFields {
  const { me, today } = boot
  const teams = workTeams(boot)
  // The home team counts only if it is among the work teams; failing that the first of them is
  // taken, and with none at all the id is left empty.
  const team = findById(teams, me.homeTeam) ?? teams[0]
  return {
    name: '',
    summary: '',
    teamId: team?.id ?? '',
    leadId: me.id,
    start: today,
    target: '',
    goalId: '',
    color: 'violet',
    status: 'started',
  }
}

/** A project stays where it is until somebody moves it, also where they couldn't start one. */
function teamChoices(boot: ProjectsBoot, current: string | undefined) {
  const teams = workTeams(boot)
  // Undefined means a new project, which gets the plain list. An existing one needs an extra entry
  // only when its team isn't in that list.
  if (current === undefined || teams.some(({ id }) => id === current)) return teams
  // Archived teams are searched as well, so a project of such a team still shows the team's name.
  const own = [...boot.teams, ...boot.archivedTeams].find(({ id }) => id === current)
  // The entry keeps the current id even when no team is found, as with an empty id, which then
  // reads "No team". Without it the select would have no option for the value it holds.
  return [{ id: current, name: own?.name ?? 'No team' }, ...teams]
}
