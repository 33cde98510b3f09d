/*
 * Shows the directory of people with its filter bar, its list or an empty state, and the buttons
 * for inviting, importing and looking at who was taken off. The filters live in one hook whose
 * result feeds both the bar and the search. People are put in order once, narrowed by the filters
 * and handed to the list. What the signed-in user may do is read from boot, which decides the
 * buttons and the wording of the empty state.
 */
import { UserPlus } from 'lucide-react'
import { useDeferredValue, useMemo, useState } from 'react'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { Button } from '../../ui/button'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { InviteDialog } from '../joining/invite-dialog'
import { TakenOffDialog } from '../leaving/taken-off-dialog'
import { usePeople } from '../use-people'
import { DirectoryFilterBar, useDirectoryFilters } from './directory-filters'
import { type DirectoryFilters, findPeople, inOrder, showsGrades, whoWorksHere } from './find-people'
import { PeopleList } from './people-list'

/** Everyone in the company, found by name, role or place. */
export function DirectoryPage() {
  // These are the unfiltered people. The head count and the grade column are worked out from them,
  // so neither changes while somebody searches.
  const { boot, people } = usePeople()
  // An empty company name falls back as well as a missing one, because of || rather than ??.
  const company = useAuth()?.boot.company.name || 'the company'
  const [inviting, setInviting] = useState(false)
  const search = useDirectoryFilters()
  // Tells the two empty states apart: with a filter set nobody matches, without one there is
  // nobody to show. Any non-empty text counts, the search included.
  const isFiltered = Object.values(search.filters).some(Boolean)
  const found = useFoundPeople(search.filters)
  // Asked of everybody rather than of those found, so the grade column doesn't come and go as the
  // list narrows.
  const hasGrades = useMemo(() => showsGrades(people), [people])
  return (
    <Page width="full">
      <PageHeader
        title="People"
        actions={
          boot.isAdmin && (
            <>
              <TakenOff />
              {boot.isOwner && <ImportPeople />}
            </>
          )
        }
        primary={
          boot.canInvite
            ? {
                icon: UserPlus,
                label: 'Invite someone',
                tour: 'people-invite',
                onClick: () => setInviting(true),
              }
            : undefined
        }
        desc={whoWorksHere(people, company)}
      />
      <DirectoryFilterBar {...search} isFiltered={isFiltered} shown={found.length} />
      <div data-tour="people-list" className="mt-4">
        {found.length > 0 && <PeopleList people={found} hasGrades={hasGrades} />}
        {!found.length && isFiltered && (
          <EmptyState compact title="Nobody matches" body="Try another name, or clear the filters." />
        )}
        {!found.length && !isFiltered && (
          <EmptyState
            title="Nobody here yet"
            body={
              boot.isOwner
                ? 'Import your team from a spreadsheet, or invite your first person.'
                : "Invite your first person and they'll appear here."
            }
            action={boot.isOwner && <ImportPeople />}
          />
        )}
      </div>
      <InviteDialog open={inviting} onClose={() => setInviting(false)} />
    </Page>
  )
}

/** Letters show as they are typed; a long list follows as fast as it can be drawn. */
function useFoundPeople(filters: DirectoryFilters) {
  const { people } = usePeople()
  // Only the typed search may lag. The other filters are picked once, not letter by letter, and
  // apply at once.
  const search = useDeferredValue(filters.search)
  const { department, function: chosenFunction, grade, status } = filters
  // Sorting depends on the people alone, so a keystroke only filters. Filtering keeps the order.
  const ordered = useMemo(() => inOrder(people), [people])
  // The filters are listed one by one, not as an object that may be new on each render. While the
  // deferred search is still the old text the same array comes back, and the memoised list can
  // skip drawing.
  return useMemo(
    () => findPeople(ordered, { search, department, function: chosenFunction, grade, status }),
    [ordered, search, department, chosenFunction, grade, status],
  )
}

function ImportPeople() {
  const { go } = useApp()
  return (
    <Button
      variant="outline"
      data-tour="people-import"
      onClick={() => go('settings.connectors', { open: 'csv' })}
    >
      Import from a spreadsheet
    </Button>
  )
}

/**
 * Keeps its own open state, so opening the dialog doesn't draw the whole page again.
 */
function TakenOff() {
  const [open, setOpen] = useState(false)
  return (
    <>
      <Button variant="outline" onClick={() => setOpen(true)}>
        Taken off
      </Button>
      <TakenOffDialog open={open} onClose={() => setOpen(false)} />
    </>
  )
}
