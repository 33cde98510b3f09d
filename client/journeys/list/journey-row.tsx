/*
 * Draws one journey in the list as a row that opens it, with a menu of further actions beside it.
 * The row does no work of its own: it gets the actions from the list, so all rows share one set
 * and one confirm dialog. Archived state and the two rights decide which menu items appear, and
 * the menu itself is left out when the reader has neither right.
 */
import { Briefcase, ChevronRight, Ellipsis, Route } from 'lucide-react'
import type { Journey } from '../../../model/journeys/journey'
import { journeySummary } from '../../../model/journeys/step-words'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Badge } from '../../ui/badge'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { ICON_BUTTON } from '../../ui/toolbar'
import type { useJourneySteps } from '../journey-steps'

interface JourneyRowProps {
  journey: Journey
  canManage: boolean
  /**
   * Comes without `dialog` because the list renders that once for all its rows.
   */
  steps: Omit<ReturnType<typeof useJourneySteps>, 'dialog'>
}

/**
 * The whole row is clickable though only the title block is a button: the button's `after` layer
 * is stretched over the nearest positioned ancestor, which is the outer div. A button can't hold
 * another button, so the menu sits beside it. Its wrapper is `relative` and comes later in the
 * markup, which puts it above the stretched layer; without that, clicks on the menu would open the
 * journey instead.
 */
export function JourneyRow({ journey, canManage, steps }: JourneyRowProps) {
  const { go } = useApp()
  const { id, name, isDefault, archived, data, jobs, people, canDesign } = journey
  return (
    <div className="relative flex items-start gap-3 border-line border-t px-4 py-3.5 transition-colors first:border-t-0 hover:bg-hover">
      <Route aria-hidden="true" className="mt-1 size-5 shrink-0 text-violet" />
      <button
        type="button"
        className="no-hit min-w-0 grow text-left after:absolute after:inset-0"
        onClick={() => go('training.journey', { id })}
      >
        <span className="flex flex-wrap items-center gap-2 font-medium text-reading">
          {name}
          {isDefault && <Badge tone="violet">Company default</Badge>}
          {archived && <Badge>Archived</Badge>}
        </span>
        <span className="num block text-compact text-muted">{journeySummary(data)}</span>
        <span className="mt-1 flex items-start gap-1.5 text-compact">
          <Briefcase aria-hidden="true" className="mt-0.5 size-3.5 shrink-0 text-muted" />
          {jobs.length > 0 ? (
            <span className="line-clamp-2">
              {jobs.map(({ title }) => title || 'Untitled job').join(', ')}
            </span>
          ) : (
            <span className="text-muted">Not given to a job</span>
          )}
        </span>
        {people.length > 0 && (
          <span className="num block text-compact text-muted">
            {plural(people.length, 'person', 'people')} on it
          </span>
        )}
      </button>
      {(canManage || canDesign) && (
        <span className="relative">
          <RowMenu journey={journey} canManage={canManage} steps={steps} />
        </span>
      )}
      <ChevronRight aria-hidden="true" className="mt-2.5 size-4 shrink-0 text-faint max-sm:hidden" />
    </div>
  )
}

/**
 * Open is there for everyone who sees the menu; the rest depends on rights and state. A designer
 * who can't manage gets Open and Open builder on an active journey, but only Open on an archived
 * one. A manager of an archived journey gets Open, Restore and Delete: copying and the default are
 * offered only while it is active.
 */
function RowMenu({ journey, canManage, steps }: JourneyRowProps) {
  const { go } = useApp()
  const { id, name, isDefault, archived, canDesign } = journey
  // Archiving passes its own message here, since the row leaves the tab it was in and the reader
  // needs to know where it went. The default item sends the opposite of `isDefault`, so the same
  // item turns it on and off.
  const { copy, setDefault, archive, restore, remove } = steps
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label={`Options for ${name}`} className={ICON_BUTTON}>
        <Ellipsis aria-hidden="true" />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={() => go('training.journey', { id })}>Open</DropdownMenuItem>
        {canDesign && !archived && (
          <DropdownMenuItem onSelect={() => go('training.templates', { id })}>Open builder</DropdownMenuItem>
        )}
        {canManage && (
          <>
            {!archived && (
              <DropdownMenuItem onSelect={() => copy(journey)}>Copy as a new journey</DropdownMenuItem>
            )}
            <DropdownMenuSeparator />
            {!archived && (
              <DropdownMenuItem onSelect={() => setDefault(journey, !isDefault)}>
                {isDefault ? 'Stop being the default' : 'Make company default'}
              </DropdownMenuItem>
            )}
            <DropdownMenuItem
              onSelect={() =>
                archived ? restore(journey) : archive(journey, 'Archived. Find it under Archived.')
              }
            >
              {archived ? 'Restore' : 'Archive'}
            </DropdownMenuItem>
            <DropdownMenuItem className="text-bad" onSelect={() => remove(journey)}>
              Delete journey
            </DropdownMenuItem>
          </>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
