/*
 * Shows a team in a dialog for creating, changing or only reading it. useTeamForm supplies the
 * values and the rights; TeamEditor uses them to choose the wrapping and TeamFields to fill and
 * lock the inputs, so both work on the same form. Name, code, colour and people wait for the Save
 * button, while archiving makes its own call after a confirmation. Starter labels don't wait for
 * Save either.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkTeam } from '../../../model/projects/work'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { useProjects } from '../data/use-projects'
import { ColorChoice } from '../pickers/color-choice'
import { SettingsBox } from './settings-box'
import { StarterLabels } from './starter-labels-button'
import { teamAudienceText } from './team-audience-text'
import { TeamPeople } from './team-people'
import { TeamStatuses } from './team-statuses'
import { teamCode, useTeamForm } from './use-team-form'

interface TeamEditorProps {
  open: boolean
  boot: ProjectsBoot
  /** a new one without */
  team: WorkTeam | undefined
  onClose(): void
}

export function TeamEditor({ open, boot, team, onClose }: TeamEditorProps) {
  const form = useTeamForm(boot, team, onClose)
  // Two separate rights: someone may edit the team's name, colour and labels and still not choose
  // its people.
  const { mayEdit, mayChoosePeople } = form
  // Without the right to edit, the same fields are drawn disabled and outside the form, with Close
  // as the only footer button. With it, saving needs a name of at least two characters after
  // trimming, so “ A ” is not enough.
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      title={team?.name ?? 'New team'}
      desc={
        mayEdit
          ? mayChoosePeople
            ? "Who's in it, who leads it, its statuses and labels."
            : "Its name, colour, statuses and labels. An owner changes who's in it and who leads it."
          : 'Only the team lead or an owner changes this team.'
      }
    >
      {mayEdit ? (
        <DialogForm
          busy={form.busy}
          error={form.error}
          disabled={form.values.name.trim().length < 2}
          label={team ? 'Save' : 'Create team'}
          aside={team && <ArchiveButton team={team} onArchived={onClose} />}
          onSave={form.save}
          onClose={onClose}
        >
          <TeamFields boot={boot} team={team} form={form} />
        </DialogForm>
      ) : (
        <>
          <TeamFields boot={boot} team={team} form={form} />
          <DialogFooter>
            <Button variant="outline" onClick={onClose}>
              Close
            </Button>
          </DialogFooter>
        </>
      )}
    </FormModal>
  )
}

interface TeamFieldsProps extends Pick<TeamEditorProps, 'boot' | 'team'> {
  /**
   * Taken from the hook's return type, so the fields follow it when the hook changes.
   */
  form: ReturnType<typeof useTeamForm>
}

/**
 * The name goes through form.rename rather than change. The code is cleaned on each keystroke, so
 * “ops-2024!” becomes OPS202 in the field itself. Statuses and starter labels work on a saved
 * team, so a new one doesn't show them. The audience text and starter labels read the team prop,
 * not the values being typed, so a new name or department doesn't affect them before it is saved.
 */
function TeamFields({ boot, team, form }: TeamFieldsProps) {
  const { values, change, mayEdit } = form
  return (
    <>
      <div className="grid grid-cols-[minmax(0,1fr)_112px] gap-3">
        <Field label="Team name">
          <FormInput
            placeholder="Team name, like Operations"
            maxLength={80}
            disabled={!mayEdit}
            value={values.name}
            onChange={form.rename}
          />
        </Field>
        <Field label="Short code">
          <FormInput
            placeholder="OPS"
            disabled={!mayEdit}
            value={values.key}
            onChange={key => change({ key: teamCode(key) })}
          />
        </Field>
      </div>
      <div className="grid gap-1.5">
        <p className="font-medium text-compact">Colour</p>
        <ColorChoice value={values.color} disabled={!mayEdit} onChange={color => change({ color })} />
      </div>
      <TeamPeople boot={boot} form={form} />
      <p className="text-sm">
        <b className="font-medium">Who sees it: </b>
        {team ? teamAudienceText(team.see) : 'Its members and owners, to start with'}
        <span className="block text-compact text-muted">
          {boot.me.owner
            ? 'Change it in Roles and access › Work visibility.'
            : 'An owner decides this, in Roles and access.'}
        </span>
      </p>
      {team && <TeamStatuses team={team} editable={mayEdit} />}
      {team && mayEdit && (
        <SettingsBox title="Labels" about="Team labels show only on this team's items.">
          <StarterLabels boot={boot} team={team} />
        </SettingsBox>
      )}
    </>
  )
}

function ArchiveButton({ team: { id, name }, onArchived }: { team: WorkTeam; onArchived(): void }) {
  const { reload } = useProjects()
  const { ask, dialog } = useConfirmDelete()
  return (
    <>
      <Button
        variant="ghost"
        className="sm:mr-auto"
        onClick={() =>
          ask({
            title: `Archive ${name}?`,
            body: "It disappears from lists. Items stay readable from links. A team with open items can't be archived.",
            action: 'Archive team',
            // Archives by id alone; unsaved edits in the form are not sent along.
            run: () => rpc('projects.team.archive', id),
            // Closes the editor first, then loads the lists afresh without waiting, so the
            // archived team can drop out of them.
            onDone() {
              onArchived()
              void reload()
            },
          })
        }
      >
        Archive
      </Button>
      {dialog}
    </>
  )
}
