/*
 * A searchable checkbox list for setting who is in one department. The ids at opening and the
 * current picks are kept as two sets, and their difference gives the counts, the button label and
 * the toast. Search narrows only the rows on show, never the picks, so people ticked earlier are
 * still saved while hidden. Saving sends the picks as a whole, then announces the change, tells
 * the caller and closes.
 */
import { useId, useState } from 'react'
import { toast } from 'sonner'
import type { AccessPerson, Department } from '../../../../model/people/access-page'
import { normText, plural } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import { Avatar } from '../../../ui/avatar'
import { Checkbox } from '../../../ui/checkbox'
import { DialogForm } from '../../../ui/form/dialog-form'
import { FormInput } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { useSaving } from '../../../ui/form/use-saving'
import { VirtualList } from '../../../ui/virtual-list'

interface MembersDialogProps {
  open: boolean
  department: Department
  /** on staff, by name; members who left stay members */
  people: AccessPerson[]
  onClose(): void
  onSaved(): void
}

export function MembersDialog({ open, department, people, onClose, onSaved }: MembersDialogProps) {
  const { id, name } = department
  // Taken once on mount and kept, so the counts compare with what the user first saw, even if the
  // department prop is refreshed meanwhile.
  const [before] = useState(() => new Set(department.members))
  // Shares its first Set with before, which is why toggle copies it. Changing it in place would
  // shift the baseline and also keep React from seeing a new value.
  const [picks, setPicks] = useState<ReadonlySet<string>>(before)
  const [search, setSearch] = useState('')
  const { busy, error, save } = useSaving()
  const added = [...picks].filter(person => !before.has(person)).length
  // Only an id the user unticked counts. Members who have left have no row here, so they remain
  // picked and are saved again.
  const takenOut = [...before].filter(person => !picks.has(person)).length

  // Name, title and department are joined into one text, so a search can match any of them. Both
  // sides go through normText to compare alike. Members at opening are then moved to the top; the
  // sort is stable and ignores current picks, so a row stays put when it is ticked.
  const found = people
    .filter(person => normText([person.name, person.title, person.dept].join(' ')).includes(normText(search)))
    .toSorted((one, other) => Number(before.has(other.id)) - Number(before.has(one.id)))
  const toggle = (person: string) => {
    const next = new Set(picks)
    // The delete tells whether the id was present: if it was, the person is now unticked,
    // otherwise they are added.
    if (!next.delete(person)) next.add(person)
    setPicks(next)
  }
  const submit = () =>
    save(
      () => rpc('people.depts.members', id, [...picks]),
      () => {
        toast.success(changeText(name, added, takenOut))
        onSaved()
        onClose()
      },
    )
  // Three added and none removed give "+3". No net change gives an empty string, which turns Save
  // off and leaves its label bare.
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
        <FormInput
          type="search"
          aria-label="Find someone"
          placeholder="Find someone"
          value={search}
          onChange={setSearch}
        />
        <div className="quiet-scroll h-[44dvh] overflow-y-auto rounded-md border border-line">
          <VirtualList
            animate={false}
            items={found}
            keyOf={person => person.id}
            estimate={52}
            divided
            render={person => (
              <MemberRow
                person={person}
                department={name}
                picked={picks.has(person.id)}
                disabled={busy}
                onToggle={() => toggle(person.id)}
              />
            )}
          />
          {found.length === 0 && (
            <p className="px-3 py-6 text-center text-muted text-sm">Nobody matches “{search.trim()}”.</p>
          )}
        </div>
      </DialogForm>
    </FormModal>
  )
}

/**
 * Zero counts are dropped before joining, so a removal alone reads "1 taken out." without a stray
 * comma.
 */
function changeText(name: string, added: number, takenOut: number) {
  const parts = [
    added && `${plural(added, 'person', 'people')} added to ${name}`,
    takenOut && `${takenOut} taken out`,
  ]
  return `${parts.filter(Boolean).join(', ')}.`
}

interface MemberRowProps {
  person: AccessPerson
  department: string
  /**
   * The row holds no tick of its own: the dialog passes this in from its picks, so a row that is
   * scrolled or filtered away loses nothing.
   */
  picked: boolean
  disabled: boolean
  onToggle(): void
}

function MemberRow({ person, department, picked, disabled, onToggle }: MemberRowProps) {
  const { id, name, title, depts } = person
  // Ties the label to the checkbox, so a click on the face or name toggles it too. useId keeps it
  // unique among the rows.
  const box = useId()
  // Leaves out the department being edited, so "Also in" appears only for people who have another
  // one.
  const others = depts.filter(other => normText(other) !== normText(department)).join(', ')
  return (
    <div className="flex min-h-12 items-center gap-3 px-3 text-sm hover:bg-hover">
      <Checkbox id={box} checked={picked} disabled={disabled} onCheckedChange={onToggle} aria-label={name} />
      <label htmlFor={box} className="flex min-w-0 grow items-center gap-2.5 py-1.5">
        <Avatar id={id} name={name} size={26} />
        <span className="min-w-0">
          <span className="block truncate">{name}</span>
          <span className="block truncate text-compact text-muted">
            {[title, others && `Also in ${others}`].filter(Boolean).join(' · ')}
          </span>
        </span>
      </label>
    </div>
  )
}
