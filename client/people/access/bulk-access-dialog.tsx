/*
 * Lets an owner pick a role, a Leads level and a Compliance level for several people and apply
 * them in one go. The people are split first: those who can be changed go to useBulkAccess with
 * the choice, the others are only named at the foot. The hook tells how many the choice would
 * really change, which labels and enables the button, and how many are saved so far, which locks
 * the form while it runs. The end is told through onDone, a closing by hand through onClose.
 */
import { useState } from 'react'
import { ROLE_LABELS } from '../../../model/access'
import { firstName } from '../../../model/names'
import type { AccessPerson, RoleProfile } from '../../../model/people/access-page'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { COMPLIANCE_ABOUT, COMPLIANCE_CHOICES } from './compliance-levels'
import { LEADS_ABOUT, LEADS_CHOICES } from './leads-levels'
import { BUILTIN_ROLES, builtinKey, ROLE_ABOUT } from './roles'
import { type BulkChoice, useBulkAccess } from './use-bulk-access'

/**
 * How many avatars are shown before the rest become a number: 15 people give 12 faces and "+3".
 */
const FACES = 12

export interface BulkPick {
  /** whom it is about, such as "3 people" */
  title: string
  /**
   * May hold owners and oneself; the dialog sets them apart on its own.
   */
  people: AccessPerson[]
}

/**
 * onClose is held back while saving, so the dialog can't go away halfway. onDone follows when
 * apply has finished, also if some people were refused.
 */
interface BulkAccessDialogProps extends BulkPick {
  open: boolean
  profiles: RoleProfile[]
  onClose(): void
  onDone(): void
}

/** Sets the access of several people at once; owners and oneself are left alone. */
export function BulkAccessDialog({ open, title, people, profiles, onClose, onDone }: BulkAccessDialogProps) {
  // An empty string means keep as it is, so a fresh dialog changes nothing and its button is
  // disabled.
  const [choice, setChoice] = useState<BulkChoice>({ role: '', leads: '', compliance: '' })
  // Filtered before the hook sees them, so owners and oneself are neither counted nor sent.
  const changeable = people.filter(isChangeable)
  const { changing, saved, apply } = useBulkAccess(changeable, choice)
  // Compared with undefined because a count of 0 also means that saving is under way; a plain
  // truth test would leave the form open then.
  const saving = saved !== undefined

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
        label={changing ? `Apply to ${plural(changing, 'person', 'people')}` : 'Nothing to change'}
        busyLabel={`Saving ${saved} of ${changing}…`}
        disabled={!changing}
        onSave={() => void apply().then(onDone)}
        onClose={() => saving || onClose()}
      >
        <Faces people={changeable} />
        <Field label="Role" hint={roleHelp(choice.role, profiles)}>
          <FormSelect
            placeholder="Keep as it is"
            value={choice.role}
            disabled={saving}
            onChange={role => setChoice({ ...choice, role })}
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
        <Field
          label="Leads"
          hint={
            choice.leads
              ? LEADS_ABOUT[choice.leads]
              : "Someone with open leads keeps Leads until they're handed on."
          }
        >
          <FormSelect
            placeholder="Keep as it is"
            value={choice.leads}
            disabled={saving}
            onChange={level => setChoice({ ...choice, leads: level as BulkChoice['leads'] })}
            options={LEADS_CHOICES}
          />
        </Field>
        <Field
          label="Compliance and salary"
          hint={
            choice.compliance
              ? COMPLIANCE_ABOUT[choice.compliance]
              : 'Single switches are set person by person.'
          }
        >
          <FormSelect
            placeholder="Keep as it is"
            value={choice.compliance}
            disabled={saving}
            onChange={level => setChoice({ ...choice, compliance: level as BulkChoice['compliance'] })}
            options={COMPLIANCE_CHOICES}
          />
        </Field>
        <SetApart people={people.filter(person => !isChangeable(person))} />
      </DialogForm>
    </FormModal>
  )
}

/**
 * Used for both halves, once as it is and once negated, so each person is either changed or named
 * as left out, never both.
 */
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

/**
 * Finds the hint for the chosen key, which is a company role's id, such as p1, or a built-in key,
 * such as role:manager. The empty key matches neither and gets the line about owners, who aren't
 * among the options.
 */
function roleHelp(key: string, profiles: RoleProfile[]) {
  const profile = profiles.find(({ id }) => id === key)
  // An empty description falls back as well, hence || and not ??.
  if (profile) return profile.about || 'Sets their level, Leads and Compliance at once.'
  const role = BUILTIN_ROLES.find(one => builtinKey(one) === key)
  return role ? ROLE_ABOUT[role] : 'Owners are made one at a time.'
}

/**
 * Names those left out, with one reason for them all. The one about owners wins as soon as an
 * owner is among them: for oneself and the owner Kamal it reads "you, Kamal (owners are changed
 * one at a time)". The other shows only if no owner is there, oneself included.
 */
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
