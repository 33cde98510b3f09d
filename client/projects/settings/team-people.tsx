/*
 * Draws the people part of the team form: the department whose people are all in, extra people
 * picked one by one, and the lead. The components keep no state of their own; they read
 * form.values and hand each edit to change, and make no server call themselves. Without
 * mayChoosePeople the same facts stay readable but the controls are disabled or left out.
 */
import { Plus, X } from 'lucide-react'
import { firstName } from '../../../model/names'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { normText, plural } from '../../../model/words'
import { findById } from '../../core/find-by-id'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { PersonAvatar } from '../glyphs/person-avatar'
import { AssigneePicker } from '../pickers/assignee-picker'
import { SettingsBox } from './settings-box'
import type { TeamForm } from './use-team-form'

/** Who is in a team: a department's people, others beside them, and who leads it. */
export function TeamPeople({ boot, form }: { boot: ProjectsBoot; form: TeamForm }) {
  const { values, change, mayChoosePeople } = form
  return (
    <SettingsBox title="Who's in it">
      {boot.depts.length ? (
        <Field label="Everyone in this People department">
          <FormSelect
            placeholder="No department (pick people below)"
            options={boot.depts}
            value={values.dept}
            disabled={!mayChoosePeople}
            onChange={dept => change({ dept })}
          />
        </Field>
      ) : (
        <p className="text-compact text-muted">
          No departments yet. Owners add them in Roles and access › Departments.
        </p>
      )}
      {values.dept && <DepartmentPeople boot={boot} dept={values.dept} />}
      <ExtraPeople boot={boot} form={form} />
      <Lead boot={boot} form={form} />
    </SettingsBox>
  )
}

/**
 * How many first names are written out before the line ends in an ellipsis.
 */
const NAMED = 6

function DepartmentPeople({ boot, dept }: { boot: ProjectsBoot; dept: string }) {
  // The list of departments wins when a person has one, even an empty one; the single dept counts
  // only where the list is missing. Both sides are normalised before comparing.
  const people = boot.people.filter(person =>
    (person.depts ?? [person.dept]).some(own => normText(own) === normText(dept)),
  )
  if (!people.length) return null
  // The count covers everyone, the names only the first six: with eight people, six names and “…”
  // follow the number 8; with six there is no “…”.
  const names = people.slice(0, NAMED).map(({ name }) => firstName(name))
  return (
    <p className="text-compact text-muted">
      {plural(people.length, 'person', 'people')} now: {names.join(', ')}
      {people.length > NAMED && '…'}. Anyone who joins {dept} later is in too.
    </p>
  )
}

function ExtraPeople({
  boot,
  form: { values, change, mayChoosePeople },
}: {
  boot: ProjectsBoot
  form: TeamForm
}) {
  // An id that matches nobody in boot.people is skipped here but stays in values.extra, so
  // removing someone else doesn't drop it from the team.
  const people = values.extra.flatMap(id => findById(boot.people, id) ?? [])
  // A reader with no extras to see gets nothing; whoever may choose still needs the row for its
  // add button.
  if (!people.length && !mayChoosePeople) return null
  // Adding goes through a Set, so picking someone twice changes nothing: a, b plus a stays a, b.
  // Removing filters by id.
  return (
    <div className="flex flex-wrap items-center gap-2 text-compact">
      Also
      {people.map(person => (
        <span
          key={person.id}
          className="inline-flex h-8 items-center gap-1.5 rounded-full bg-surface pr-1 pl-1.5 text-compact"
        >
          <PersonAvatar person={person} size={20} />
          <span className="pr-1">{person.name}</span>
          {mayChoosePeople && (
            <button
              type="button"
              aria-label={`Remove ${person.name}`}
              onClick={() => change({ extra: values.extra.filter(id => id !== person.id) })}
              className="hit grid size-6 place-items-center rounded-full text-muted hover:bg-hover hover:text-foreground"
            >
              <X className="size-3.5" aria-hidden="true" />
            </button>
          )}
        </span>
      ))}
      {mayChoosePeople && (
        <AssigneePicker
          boot={boot}
          label="Add someone"
          allowNone={false}
          onPick={id => change({ extra: [...new Set([...values.extra, id])] })}
          trigger={
            <span className="inline-flex h-8 items-center gap-1.5 rounded-full border border-line-strong border-dashed px-3 text-muted hover:text-foreground">
              <Plus className="size-3.5" aria-hidden="true" />
              Add someone
            </span>
          }
        />
      )}
    </div>
  )
}

function Lead({ boot, form: { values, change, mayChoosePeople } }: { boot: ProjectsBoot; form: TeamForm }) {
  // No match for leadId reads as “No lead”, whether none is chosen or the person isn't in
  // boot.people.
  const lead = findById(boot.people, values.leadId)
  const name = lead?.name ?? 'No lead'
  return (
    <div className="flex items-center gap-2 text-compact">
      Lead
      {mayChoosePeople ? (
        <AssigneePicker
          boot={boot}
          label="Lead"
          value={values.leadId}
          onPick={leadId => change({ leadId })}
          trigger={
            <span className="inline-flex h-8 items-center gap-1.5 rounded-md border border-line-strong px-2 hover:bg-hover">
              <PersonAvatar person={lead} size={20} />
              {name}
            </span>
          }
        />
      ) : (
        <span className="font-medium">{name}</span>
      )}
    </div>
  )
}
