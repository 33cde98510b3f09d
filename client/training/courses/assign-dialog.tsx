/*
 * Assigns a course to picked people, to a function or to a job title. The form loads the directory
 * for the people and function tabs and keeps what was entered on each tab, but sends only the tab
 * that is open. The server answers with how many were newly assigned, which becomes the message
 * before the dialog closes and onDone runs.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { DirectoryPerson } from '../../../model/people/profile'
import type { CourseSummary } from '../../../model/training/methods'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { useLoaded } from '../../core/use-loaded'
import { DialogFor } from '../../ui/dialog-for'
import { ChoiceTabs } from '../../ui/form/choice-tabs'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { Loading } from '../../ui/loading'
import { TickList } from '../../ui/pickers/tick-list'
import { ErrorState } from '../../ui/states'

interface AssignDialogProps {
  /**
   * Undefined means that no course is being assigned. DialogFor hands the form a course that is
   * there, so the form doesn't have to check.
   */
  course: CourseSummary | undefined
  onClose(): void
  onDone(): void
}

/** Gives a course to people, to a function or to everybody of a title. */
export const AssignDialog = ({ course, ...form }: AssignDialogProps) => (
  <DialogFor value={course}>
    {(shown, open) => (
      <FormModal
        open={open}
        onClose={form.onClose}
        wide
        title={`Assign “${shown.title}”`}
        desc="It shows in their learning, with a notification."
      >
        <AssignForm course={shown} {...form} />
      </FormModal>
    )}
  </DialogFor>
)

/**
 * The ids are also the keys by which the form picks what to send, so a new target needs an entry
 * there too. The const assertion keeps them as exact values for the type of the state.
 */
const TARGETS = [
  { id: 'people', label: 'People' },
  { id: 'function', label: 'A function' },
  { id: 'title', label: 'A job title' },
] as const

function AssignForm({ course, onClose, onDone }: AssignDialogProps & { course: CourseSummary }) {
  const { data, error, reload } = useLoaded(() => rpc('people.dir'), [], {
    live: false,
    seenAs: 'people.dir',
  })
  // The tab and the entries of each tab are separate states, so switching back and forth loses
  // nothing.
  const [target, setTarget] = useState<(typeof TARGETS)[number]['id']>('people')
  const [pids, setPids] = useState<string[]>([])
  const [fn, setFn] = useState('')
  // Typed freely and not picked from the directory, so a title can be assigned even if the
  // directory didn't load.
  const [title, setTitle] = useState('')
  // Empty while no date is set, and sent like that, as the due date is optional.
  const [due, setDue] = useState('')
  const saving = useSaving()
  // Guests and people of any other status are left out. Both the pick list and the list of
  // functions come from this, so a function that only they have isn't offered. Empty until the
  // directory is there.
  const people = data?.filter(({ status, isGuest }) => AT_WORK.includes(status) && !isGuest) ?? []
  // Builds all three and takes the one for the open tab, so the call gets a single key. With two
  // people picked and the tab on 'title', only the title is sent.
  const whom = { people: { pids }, function: { fn }, title: { title: title.trim() } }[target]
  // Works for the list of ids and for the texts alike, as both have a length. A title of blanks
  // was trimmed to nothing above, so the Assign button stays disabled.
  const isChosen = Object.values(whom).some(({ length }) => length > 0)

  // A count of 0 isn't a failure: the dialog closes in the same way and says that they already
  // have it.
  const assign = () =>
    saving.save(
      () => rpc('training.assign', { courseId: course.id, due, ...whom }),
      ({ assigned }) => {
        toast.success(
          assigned ? `Assigned to ${plural(assigned, 'person', 'people')}` : 'They already have it',
        )
        onClose()
        onDone()
      },
    )
  return (
    <DialogForm
      {...saving}
      disabled={!isChosen}
      label="Assign"
      busyLabel="Assigning…"
      onSave={assign}
      onClose={onClose}
    >
      <ChoiceTabs label="Assign to" value={target} onChange={setTarget} options={TARGETS} />
      {!data &&
        (error ? <ErrorState compact error={error} retry={reload} /> : <Loading label="Loading people" />)}
      {data && target === 'people' && (
        <PeopleToPick people={people} picked={pids} onToggle={id => setPids(toggled(pids, id))} />
      )}
      {data && target === 'function' && (
        <Field label="Function" hint="Everyone currently in this function.">
          <FormSelect value={fn} onChange={setFn} options={functionsOf(people)} />
        </Field>
      )}
      {target === 'title' && (
        <Field label="Job title" hint="Exact title, e.g. Sales Executive.">
          <FormInput value={title} maxLength={200} onChange={setTitle} />
        </Field>
      )}
      <Field label="Due" optional>
        <DateInput value={due} onChange={setDue} />
      </Field>
    </DialogForm>
  )
}

const AT_WORK: DirectoryPerson['status'][] = ['Active', 'Submitted']
/**
 * Drops empty functions and doubles, then sorts: 'Sales', '', 'Finance', 'Sales' becomes
 * 'Finance', 'Sales'.
 */
const functionsOf = (people: DirectoryPerson[]) =>
  [...new Set(people.map(person => person.function).filter(Boolean))].sort()

interface PeopleToPickProps {
  people: DirectoryPerson[]
  /**
   * The ids of the picked people. The form owns them, and onToggle asks it to add or remove one.
   */
  picked: string[]
  onToggle(id: string): void
}

/**
 * The search text joins name, job title and function, so people can also be found by what they do.
 * The empty list has two wordings: one for a search without a match, one for a directory without
 * anybody at work.
 */
const PeopleToPick = ({ people, picked, onToggle }: PeopleToPickProps) => (
  <TickList
    items={people}
    keyOf={({ id }) => id}
    textOf={person => `${person.name} ${person.jobTitle} ${person.function}`}
    isPicked={({ id }) => picked.includes(id)}
    onToggle={({ id }) => onToggle(id)}
    searchLabel="Search people"
    nobody={typed => (typed ? `Nobody is called “${typed}”.` : 'Nobody works here yet.')}
    className="h-64"
  >
    {person => (
      <span className="min-w-0">
        <span className="block truncate">{person.name}</span>
        <span className="block truncate text-compact text-muted">
          {[person.jobTitle, person.function].filter(Boolean).join(' · ')}
        </span>
      </span>
    )}
  </TickList>
)
