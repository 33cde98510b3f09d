/*
 * Shows a sheet that starts a job, either from a role of the library or blank. The roles are
 * loaded on their own, narrowed by the typed text and grouped by family; the one picked is turned
 * into a job's content and goes through the same save as the blank job. A single string of state,
 * handed from the panel to the list and its cards, tells which button is at work and disables them
 * all meanwhile. Only when the save has answered does the sheet close and the caller learn the new
 * id.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { groupBy } from '../../../model/group-by'
import type { JobSave } from '../../../model/hiring/job-methods'
import type { RoleTemplate } from '../../../model/hiring/role-template'
import { normText, plural } from '../../../model/words'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { Loading } from '../../ui/loading'
import { SearchField } from '../../ui/search-field'
import { Spinner } from '../../ui/spinner'
import { ErrorState } from '../../ui/states'
import { tourFor } from '../../ui/tours'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'

interface NewJobPanelProps {
  open: boolean
  onClose(): void
  onMade(id: string): void
}

/** Begins a job with a role of the library, or with nothing. */
export function NewJobPanel({ open, onClose, onMade }: NewJobPanelProps) {
  const [typed, setTyped] = useState('')
  // Empty while nothing is being saved, else the picked role's `roleId` or the word `blank`.
  // Anything but empty disables every card and the blank button; the one whose key matches also
  // shows the spinner.
  const [making, setMaking] = useState('')
  const { run } = useIdempotentSubmit()

  // The key only places the spinner; what gets saved is `job` alone. A failed save ends in a toast
  // and leaves the sheet open with the search as it was, since `onClose` comes after the answer.
  const make = async (key: string, job: JobSave) => {
    setMaking(key)
    try {
      const { id } = await run(() => rpc('hiring.job.save', job))
      onClose()
      onMade(id)
    } catch (failure) {
      toast.error(errorOrRetry(failure))
    }
    // Reached after a failure as well as a success. Without it, the buttons would stay disabled
    // after a failed save and nobody could try again.
    setMaking('')
  }
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      wide
      title="New job"
      desc="Pick a role: the form, steps and rubric come ready. Change anything after."
      tour={tourFor('hiring.new')}
    >
      <SearchField
        label="Search roles"
        value={typed}
        onChange={setTyped}
        tour="new-search"
        className="sticky top-0 z-10 max-w-none bg-card py-4"
      />
      <Roles typed={typed} making={making} onPick={role => make(role.roleId, jobFrom(role))} />
      <Button
        variant="outline"
        data-tour="new-blank"
        disabled={making !== ''}
        className="mt-4 h-12 w-full border-dashed"
        onClick={() => make('blank', { id: '', title: '' })}
      >
        {making === 'blank' && <Spinner />}
        Start blank
      </Button>
    </PanelSheet>
  )
}

interface RolesProps {
  typed: string
  making: string
  onPick(role: RoleTemplate): void
}

function Roles({ typed, making, onPick }: RolesProps) {
  // The request doesn't depend on `typed`: searching works on the list already loaded.
  const {
    data: roles,
    error,
    reload,
  } = useLoaded(() => rpc('hiring.templates'), [], {
    live: false,
    seenAs: 'hiring.templates',
  })
  // An error takes the place of the list only while there is no list to show.
  if (!roles)
    return error ? (
      <ErrorState compact error={error} retry={reload} />
    ) : (
      <Loading label="Loading the role library" />
    )
  // Filtering comes before grouping, so a family without a match gets no heading, and no families
  // at all means that nothing matched.
  const families = groupBy(
    roles.filter(role => isFound(role, typed)),
    ({ family }) => family,
  )
  if (!families.size) return <p className="py-4 text-muted text-sm">No role matches. Start blank instead.</p>
  return (
    <div data-tour="new-roles" className="grid gap-6">
      {[...families].map(([family, found]) => (
        <section key={family}>
          <h3 className="mb-2 font-medium text-compact text-muted">{family}</h3>
          <ul className="grid gap-2 sm:grid-cols-2">
            {found.map(role => (
              <li key={role.roleId}>
                <RoleCard role={role} making={making} onPick={() => onPick(role)} />
              </li>
            ))}
          </ul>
        </section>
      ))}
    </div>
  )
}

const RoleCard = ({ role, making, onPick }: { role: RoleTemplate; making: string; onPick(): void }) => (
  <button
    type="button"
    disabled={making !== ''}
    onClick={onPick}
    className="flex h-full w-full flex-col gap-2 rounded-lg border border-line bg-card p-4 text-left transition-colors hover:border-line-strong hover:bg-hover disabled:opacity-60"
  >
    <span className="flex items-center gap-2 font-semibold text-sm">
      {role.t}
      {making === role.roleId && <Spinner />}
    </span>
    <span className="line-clamp-2 grow text-compact text-muted">{role.blurb}</span>
    <span className="flex flex-wrap gap-1.5">
      <Badge>{plural(role.steps.length, 'step')}</Badge>
      <Badge>~{role.minutes} min</Badge>
      <Badge>{role.review.criteria.length} to score</Badge>
    </span>
  </button>
)

/**
 * The four fields are joined into one text, and both sides go through `normText` before they are
 * compared. The typed text has to occur in one run: words that stand apart in the role don't match
 * together.
 */
const isFound = ({ t, family, blurb, words }: RoleTemplate, typed: string) =>
  normText(`${t} ${family} ${blurb} ${words}`).includes(normText(typed))

/**
 * Names the fields to copy one by one, so what only serves the library, such as `blurb`, `words`
 * and `minutes`, stays out of the saved job. The `id` is empty as for a blank job; the real one
 * comes with the answer to the save.
 */
const jobFrom = ({ roleId, title, fn, about, form, steps, review, settings }: RoleTemplate): JobSave => ({
  id: '',
  ...{ roleId, title, fn, about, form, steps, review, settings },
})
