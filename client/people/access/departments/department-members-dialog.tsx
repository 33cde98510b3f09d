/*
 * A tick list for choosing who belongs to one department. It keeps two sets of person ids, the
 * members when it opened and the current picks, and derives the counts, the button label and the
 * toast from their difference. Ticking replaces the picks with a changed copy; nothing reaches the
 * server until Save, which sends both sets.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { AccessPerson, Department } from '../../../../model/people/access-page'
import { normText, plural } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import { Avatar } from '../../../ui/avatar'
import { DialogForm } from '../../../ui/form/dialog-form'
import { FormModal } from '../../../ui/form/form-modal'
import { useSaving } from '../../../ui/form/use-saving'
import { TickList } from '../../../ui/pickers/tick-list'

interface DepartmentMembersDialogProps {
  open: boolean
  department: Department
  /** on staff, by name; members who left stay members */
  people: AccessPerson[]
  onClose(): void
  onSaved(): void
}

export function DepartmentMembersDialog({
  open,
  department,
  people,
  onClose,
  onSaved,
}: DepartmentMembersDialogProps) {
  const { id, name } = department
  // Fixed on mount: a later refresh of the department prop doesn't move the baseline that the
  // counts and the sort depend on.
  const [before] = useState(() => new Set(department.members))
  // Starts as the very same Set as before, so it must be replaced and never changed in place, or
  // the baseline would change with it.
  const [picks, setPicks] = useState<ReadonlySet<string>>(before)
  const { busy, error, save } = useSaving()
  const added = [...picks].filter(person => !before.has(person)).length
  // Members who aren't in the people list have no row to untick. They stay in both sets, so they
  // count as neither added nor taken out.
  const takenOut = [...before].filter(person => !picks.has(person)).length

  // Members at opening come first: true minus false is 1, which puts the other person ahead. The
  // sort is stable, so the given order holds within each group, and it reads before instead of
  // picks so that rows don't jump when ticked.
  const sorted = people.toSorted((one, other) => Number(before.has(other.id)) - Number(before.has(one.id)))
  const toggle = (person: string) => {
    const next = new Set(picks)
    // Set.delete returns true if the id was there, so one call both unticks and tells whether to
    // add.
    if (!next.delete(person)) next.add(person)
    setPicks(next)
  }
  const submit = () =>
    save(
      () => rpc('people.depts.members', id, [...picks], [...before]),
      () => {
        toast.success(changeText(name, added, takenOut))
        onSaved()
        onClose()
      },
    )
  // Two added and one removed give "+2 −1". Zeros are filtered out, so ticking someone and
  // unticking them again leaves an empty string, which disables Save.
  const changes = [added && `+${added}`, takenOut && `−${takenOut}`].filter(Boolean).join(' ')
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      title={`People in ${name}`}
      desc="Tick everyone who belongs here. Someone can be in several departments: adding them here keeps their others."
    >
      <DialogForm
        busy={busy}
        error={error}
        disabled={!changes}
        label={changes ? `Save (${changes})` : 'Save'}
        onSave={submit}
        onClose={onClose}
      >
        <TickList
          items={sorted}
          keyOf={person => person.id}
          textOf={person => [person.name, person.title, person.dept].join(' ')}
          isPicked={person => picks.has(person.id)}
          onToggle={person => toggle(person.id)}
          onPickAll={people => setPicks(new Set([...picks, ...people.map(person => person.id)]))}
          disabled={busy}
          searchLabel="Find someone"
          nobody={typed => `Nobody matches “${typed}”.`}
          className="h-[44dvh]"
        >
          {person => <Member person={person} department={name} />}
        </TickList>
      </DialogForm>
    </FormModal>
  )
}

/**
 * For Sales with 2 added and 1 removed: "2 people added to Sales, 1 taken out." At least one count
 * must be above zero, which the disabled Save button sees to.
 */
function changeText(name: string, added: number, takenOut: number) {
  const parts = [
    added && `${plural(added, 'person', 'people')} added to ${name}`,
    takenOut && `${takenOut} taken out`,
  ]
  return `${parts.filter(Boolean).join(', ')}.`
}

function Member({ person, department }: { person: AccessPerson; department: string }) {
  const { id, name, title, depts } = person
  // A person's departments are held by name, so the current one is left out by comparing
  // normalised names, not ids.
  const others = depts.filter(other => normText(other) !== normText(department)).join(', ')
  return (
    <>
      <Avatar id={id} name={name} size={26} />
      <span className="min-w-0">
        <span className="block truncate">{name}</span>
        <span className="block truncate text-compact text-muted">
          {[title, others && `Also in ${others}`].filter(Boolean).join(' · ')}
        </span>
      </span>
    </>
  )
}
