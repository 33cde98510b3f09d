import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { NO_RULES } from '../../../model/access'
import type { ExtraAbility, RoleProfile, RoleProfileDraft } from '../../../model/people/access-page'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import { RoleProfileFields } from './role-profile-fields'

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
  onSaved(): Promise<void>
}

/** A role of the company's own: where it starts from, and what it opens on top. */
export function RoleProfileEditor({ open, profile, abilities, onClose, onSaved }: RoleProfileEditorProps) {
  const [draft, setDraft] = useState(() => draftOf(profile))
  const set = (change: Partial<RoleProfileDraft>) => setDraft(before => ({ ...before, ...change }))
  const { busy, step } = useStep()
  const { name } = draft

  const change = async (what: 'save' | 'remove', done: string, work: () => Promise<unknown>) => {
    const isDone = await step(what, async () => {
      await work()
      await onSaved()
      toast.success(done)
    })
    if (isDone) onClose()
  }
  const save = () =>
    change('save', profile ? `${name} saved.` : `${name} is ready. Give it to people from People.`, () =>
      rpc('people.profile.save', draft),
    )

  return (
    <FormModal
      open={open}
      onClose={() => busy || onClose()}
      size="md"
      title={profile ? `Change ${profile.name}` : 'A role of your own'}
      desc="Name it after the job (Engineer, Sales, Finance). It starts from one of the base levels; you pick what it opens on top. Anyone on it can still be adjusted one by one."
    >
      <RoleProfileFields draft={draft} abilities={abilities} onChange={set} />
      <DialogFooter>
        {profile && (
          <RemoveRole
            profile={profile}
            disabled={Boolean(busy)}
            onRemove={() =>
              change('remove', `${profile.name} removed. Its people keep their access.`, () =>
                rpc('people.profile.delete', profile.id),
              )
            }
          />
        )}
        <Button variant="outline" disabled={Boolean(busy)} onClick={onClose}>
          Cancel
        </Button>
        <Button disabled={Boolean(busy) || name.trim().length < 2} onClick={save}>
          {busy === 'save' && <Spinner />}
          {profile ? 'Save' : 'Make the role'}
        </Button>
      </DialogFooter>
    </FormModal>
  )
}

function draftOf(profile?: RoleProfile): RoleProfileDraft {
  if (!profile) return NEW_ROLE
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
  return (
    <div className="flex flex-wrap items-center gap-2 text-sm sm:mr-auto">
      <span>
        Remove {name}? {people > 0 && `${people} keep their access.`}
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
