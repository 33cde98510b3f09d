/*
 * Lets someone tick people without a grade and puts them all on one level in a single request. The
 * form sits inside the modal as its own component and loads the directory when it mounts. Ticks
 * are kept as ids, apart from the list that is drawn, and both the pay and the date may be left
 * empty. After a save come the toast, `onAdded` and then closing.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { digitsAmount } from '../../../model/grades/typed-amounts'
import type { DirectoryPerson } from '../../../model/people/profile'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { NotLoaded } from '../../ui/not-loaded'
import { TickList } from '../../ui/pickers/tick-list'

interface AddPeopleDialogProps {
  open: boolean
  code: string
  /** the least that its people earn */
  least: number | null
  onClose(): void
  onAdded(): void
}

/** Puts many people who have no grade yet onto one, as on the first day of a company's grades. */
export function AddPeopleDialog({ open, ...form }: AddPeopleDialogProps) {
  return (
    <FormModal
      open={open}
      onClose={form.onClose}
      size="md"
      title={`Put people on ${form.code}`}
      desc="Everybody here has no grade yet. Kept on their history as hired."
    >
      <AddPeopleForm {...form} />
    </FormModal>
  )
}

function AddPeopleForm({ code, least, onClose, onAdded }: Omit<AddPeopleDialogProps, 'open'>) {
  // With `live` off and no dependencies, the list is asked for on mount and again through
  // `reload`.
  const directory = useLoaded(() => rpc('people.dir'), [], { live: false })
  // An array without repeats: picking all goes through a Set, so with a and b ticked, picking b
  // and c gives a, b and c. People hidden by the search keep their ticks, as picking all adds to
  // the list and does not replace it.
  const [picked, setPicked] = useState<string[]>([])
  // Starts at the level's least pay, as text for the input. Null gives an empty field, which
  // leaves everyone's pay as it is.
  const [gross, setGross] = useState(least === null ? '' : String(least))
  const [effective, setEffective] = useState('')
  const saving = useSaving()
  // Stands after the hooks, so their order is the same before and after loading. It covers both
  // the wait and a failed load, with a way to try again.
  if (!directory.data) return <NotLoaded error={directory.error} retry={directory.reload} />

  // One amount and one date go for all the picked people; an empty date is sent as it is and means
  // each person's own start.
  const save = () =>
    saving.save(
      () => rpc('grades.level.add', code, picked, { effective, gross: digitsAmount(gross) }),
      () => {
        toast.success(`${plural(picked.length, 'person', 'people')} put on ${code}.`)
        onAdded()
        onClose()
      },
    )
  return (
    <DialogForm
      {...saving}
      label={picked.length ? `Add ${plural(picked.length, 'person', 'people')}` : 'Add'}
      disabled={!picked.length}
      onSave={save}
      onClose={onClose}
    >
      <TickList
        items={directory.data.filter(isUngraded)}
        keyOf={({ id }) => id}
        textOf={({ name, jobTitle, department }) => `${name} ${jobTitle} ${department}`}
        isPicked={({ id }) => picked.includes(id)}
        onToggle={({ id }) => setPicked(toggled(picked, id))}
        onPickAll={people => setPicked([...new Set([...picked, ...people.map(({ id }) => id)])])}
        disabled={saving.busy}
        searchLabel="Find people by name, job title or department"
        nobody={typed => (typed ? `Nobody without a grade matches “${typed}”.` : 'Everybody has a grade.')}
        className="h-[32dvh]"
      >
        {({ id, name, jobTitle }) => (
          <>
            <Avatar id={id} name={name} size={26} />
            <span className="min-w-0 truncate">
              {name} <span className="text-muted">{jobTitle}</span>
            </span>
          </>
        )}
      </TickList>
      <Field label="Gross a month" hint="The same for each of them. Empty leaves their pay as it is.">
        <FormInput inputMode="numeric" value={gross} onChange={setGross} placeholder="৳" />
      </Field>
      <Field label="From" hint="Empty means from the day each of them started.">
        <DateInput value={effective} onChange={setEffective} />
      </Field>
    </DialogForm>
  )
}

/**
 * Leaves out the user's own entry, so nobody can put themselves on a level here, and everyone
 * whose status is neither active nor on leave.
 */
const isUngraded = ({ grade, status, you }: DirectoryPerson) =>
  !grade && !you && (status === 'Active' || status === 'On leave')
