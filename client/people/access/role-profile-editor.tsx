/*
 * Makes, changes or removes a company role in a dialog. Edits gather in a local draft and reach
 * the server on save. Saving and removing run through one path: the server call, then the parent's
 * onSaved, with the message and closing handed over as a second step. One saving state covers
 * both, so the two can't be started side by side from here.
 */
import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { NO_RULES } from '../../../model/access'
import type { ExtraAbility, RoleProfile, RoleProfileDraft } from '../../../model/people/access-page'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { RoleProfileFields } from './role-profile-fields'

/**
 * Where a new role starts. This object is shared by each new draft, so edits must copy it, as set
 * does, and not write into it.
 */
const NEW_ROLE: RoleProfileDraft = {
  name: '',
  about: '',
  color: 'blue',
  baseRole: 'member',
  leads: 'Off',
  compliance: 'off',
  caps: [],
  rules: NO_RULES,
}

interface RoleProfileEditorProps {
  open: boolean
  /** none makes a new one */
  profile?: RoleProfile
  abilities: ExtraAbility[]
  onClose(): void
  /**
   * Awaited as part of the save, so the form stays busy until the parent is done.
   */
  onSaved(): Promise<void>
}

/** A role of the company's own: where it starts from, and what it opens on top. */
export function RoleProfileEditor({ open, profile, abilities, onClose, onSaved }: RoleProfileEditorProps) {
  // Read once, when the editor mounts. A different profile passed to a mounted editor won't
  // replace the draft, so it needs a fresh mount.
  const [draft, setDraft] = useState(() => draftOf(profile))
  // Builds on the latest draft rather than the one from this render, so two changes in a row don't
  // undo each other.
  const set = (change: Partial<RoleProfileDraft>) => setDraft(before => ({ ...before, ...change }))
  const saving = useSaving()
  const { busy } = saving
  const { name } = draft

  const change = (done: string, work: () => Promise<unknown>) =>
    saving.save(
      async () => {
        await work()
        // Runs after the server call has gone through. If that call fails, the error leaves this
        // function first and the parent isn't told of a save.
        await onSaved()
      },
      () => {
        toast.success(done)
        onClose()
      },
    )
  const save = () =>
    change(profile ? `${name} saved.` : `${name} is ready. Give it to people from People.`, () =>
      rpc('people.profile.save', draft),
    )

  // Closing the window is ignored while busy. The name is trimmed before it is measured: ' A '
  // counts as one letter and keeps the button off, while 'HR' is enough.
  return (
    <FormModal
      open={open}
      onClose={() => busy || onClose()}
      size="md"
      title={profile ? `Change ${profile.name}` : 'A role of your own'}
      desc="Name it after the job (Engineer, Sales, Finance). It starts from one of the base levels; you pick what it opens on top. Anyone on it can still be adjusted one by one."
    >
      <DialogForm
        {...saving}
        label={profile ? 'Save' : 'Make the role'}
        disabled={name.trim().length < 2}
        aside={
          profile && (
            <RemoveRole
              profile={profile}
              disabled={busy}
              onRemove={() =>
                change(`${profile.name} removed. Its people keep their access.`, () =>
                  rpc('people.profile.delete', profile.id),
                )
              }
            />
          )
        }
        onSave={save}
        onClose={onClose}
      >
        <RoleProfileFields draft={draft} abilities={abilities} onChange={set} />
      </DialogForm>
    </FormModal>
  )
}

function draftOf(profile?: RoleProfile): RoleProfileDraft {
  if (!profile) return NEW_ROLE
  // Takes off the people count, which the draft has no place for. The rest stays, the id included,
  // and goes back with the save.
  const { people: _people, ...draft } = profile
  return draft
}

interface RemoveRoleProps {
  profile: RoleProfile
  disabled: boolean
  onRemove(): void
}

/** Asks in its place. */
function RemoveRole({ profile: { name, people }, disabled, onRemove }: RemoveRoleProps) {
  // Lives in this component, so it starts at false again whenever the button is mounted anew.
  const [asking, setAsking] = useState(false)
  if (!asking)
    return (
      <Button
        variant="ghost"
        className="text-bad sm:mr-auto"
        disabled={disabled}
        onClick={() => setAsking(true)}
      >
        <Trash2 />
        Remove
      </Button>
    )
  // The line about people keeping their access is left out when the role has none. Both buttons
  // are off while a save or removal runs.
  return (
    <div className="flex flex-wrap items-center gap-2 text-sm sm:mr-auto">
      <span>
        Remove {name}? {people > 0 && `${plural(people, 'person keeps', 'people keep')} their access.`}
      </span>
      <Button variant="ghost" size="sm" disabled={disabled} onClick={() => setAsking(false)}>
        No
      </Button>
      <Button variant="destructive" size="sm" autoFocus disabled={disabled} onClick={onRemove}>
        Remove
      </Button>
    </div>
  )
}
