import { useState } from 'react'
import { toast } from 'sonner'
import { ROLE_LABELS } from '../../../model/access'
import { firstName } from '../../../model/names'
import type { AccessPerson, RoleProfile } from '../../../model/people/access-page'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { DialogForm } from '../../ui/form/dialog-form'
import { errorMessage } from '../../ui/form/error-message'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { BUILTIN_ROLES, builtinKey, ROLE_ABOUT, roleKeyOf } from './roles'

const FACES = 12

export interface BulkPick {
  /** whom it is about, such as "3 people" */
  title: string
  people: AccessPerson[]
}

interface BulkAccessDialogProps extends BulkPick {
  open: boolean
  profiles: RoleProfile[]
  onClose(): void
  onDone(): void
}

/** Sets the access of several people at once; owners and oneself are left alone. */
export function BulkAccessDialog({ open, title, people, profiles, onClose, onDone }: BulkAccessDialogProps) {
  const [role, setRole] = useState('')
  const [saving, setSaving] = useState(false)
  const changeable = people.filter(isChangeable)
  const changing = role ? changeable.filter(person => roleKeyOf(person) !== role) : []

  const apply = async () => {
    setSaving(true)
    try {
      const { notes } = await rpc(
        'people.profile.apply',
        changing.map(({ id }) => id),
        role,
      )
      for (const note of notes) toast(note)
      toast.success(`Saved for ${plural(changing.length, 'person', 'people')}.`)
    } catch (error) {
      // the service gives a role to all of them or to none
      toast.error(`Saved for 0 of ${changing.length}. ${errorMessage(error)}`)
    }
    onDone()
  }

  return (
    <FormModal
      open={open}
      onClose={() => saving || onClose()}
      title={`Set access: ${title}`}
      desc="Pick only what should change; everything else stays as each person has it."
    >
      <DialogForm
        busy={saving}
        error=""
        label={
          changing.length ? `Apply to ${plural(changing.length, 'person', 'people')}` : 'Nothing to change'
        }
        disabled={!changing.length}
        onSave={apply}
        onClose={() => saving || onClose()}
      >
        <Faces people={changeable} />
        <Field label="Role" hint={roleHelp(role, profiles)}>
          <FormSelect
            placeholder="Keep as it is"
            value={role}
            disabled={saving}
            onChange={setRole}
            options={[
              ...profiles.map(
                ({ id, name, baseRole }) => [id, `${name} (${ROLE_LABELS[baseRole]})`] as const,
              ),
              ...BUILTIN_ROLES.filter(one => one !== 'owner').map(
                one => [builtinKey(one), ROLE_LABELS[one]] as const,
              ),
            ]}
          />
        </Field>
        <SetApart people={people.filter(person => !isChangeable(person))} />
      </DialogForm>
    </FormModal>
  )
}

const isChangeable = ({ you, role }: AccessPerson) => !you && role !== 'owner'

function Faces({ people }: { people: AccessPerson[] }) {
  if (!people.length) return null
  return (
    <div className="flex flex-wrap gap-1">
      {people.slice(0, FACES).map(({ id, name }) => (
        <span key={id} title={name}>
          <Avatar id={id} name={name} size={28} />
        </span>
      ))}
      {people.length > FACES && (
        <span className="num grid size-7 place-items-center rounded-full bg-surface text-2xs text-muted">
          +{people.length - FACES}
        </span>
      )}
    </div>
  )
}

function roleHelp(key: string, profiles: RoleProfile[]) {
  const profile = profiles.find(({ id }) => id === key)
  if (profile) return profile.about || 'Sets their level and what they can open at once.'
  const role = BUILTIN_ROLES.find(one => builtinKey(one) === key)
  return role ? ROLE_ABOUT[role] : 'Owners are made one at a time.'
}

function SetApart({ people }: { people: AccessPerson[] }) {
  if (!people.length) return null
  const names = people.map(({ you, name }) => (you ? 'you' : firstName(name)))
  const why = people.some(({ role }) => role === 'owner')
    ? 'owners are changed one at a time'
    : 'your own access is changed by another owner'
  return (
    <p className="text-compact text-muted">
      Not changed here: {names.join(', ')} ({why}).
    </p>
  )
}
