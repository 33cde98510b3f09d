/*
 * Puts the filters, the list of people and the bar for picked people together. Filters and picks
 * belong to the parent: this code reads them, works out who is found and who is picked, and sends
 * changes back up. Those two lists are separate, so narrowing the search changes what is shown but
 * not whom a bulk change will reach.
 */
import { X } from 'lucide-react'
import { useDeferredValue } from 'react'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { FoundStatus } from '../../ui/found-status'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { PicksBar } from '../../ui/picks-bar'
import { SearchInput } from '../../ui/search-input'
import { ToolbarRow } from '../../ui/toolbar'
import type { BulkPick } from './bulk-access-dialog'
import { type AccessFilters, departmentChoices, findPeople, NO_FILTERS, roleChoices } from './find-people'
import { PeopleList } from './people-list'
import type { AccessBoard } from './use-access'

interface PeopleTabProps {
  board: AccessBoard
  filters: AccessFilters
  onFilter(filters: AccessFilters): void
  /** people's ids; those the filters hide stay picked */
  picks: ReadonlySet<string>
  /**
   * Takes the whole new set, not the change to it.
   */
  onPick(picks: ReadonlySet<string>): void
  busyPerson: string
  onOpen(person: string): void
  onSetAccess(pick: BulkPick): void
}

/** Everybody with their role; one opens, several can be picked and set together. */
export function PeopleTab({ board, filters, onFilter, picks, onPick, onSetAccess, ...list }: PeopleTabProps) {
  // Deferred so that typing stays quick: the filter bar shows the new text at once, while the list
  // may trail by a render on a large board.
  const found = findPeople(board.people, useDeferredValue(filters))
  // Taken from the whole board, not from found, so hidden picks count and are passed on to
  // onSetAccess. An id that is no longer on the board falls out here, which keeps it out of the
  // count too.
  const picked = board.people.filter(({ id }) => picks.has(id))
  return (
    <>
      <FilterBar board={board} filters={filters} onFilter={onFilter} />
      <FoundStatus typed={filters.search} count={found.length} />
      <PeopleList {...list} people={found} profiles={board.roles.profiles} picks={picks} onPick={onPick} />
      {picked.length > 0 && (
        <PicksBar text={`${picked.length} picked`} onClear={() => onPick(new Set())}>
          <Button
            onClick={() => onSetAccess({ title: plural(picked.length, 'person', 'people'), people: picked })}
          >
            Set their access
          </Button>
        </PicksBar>
      )}
    </>
  )
}

function FilterBar({ board, filters, onFilter }: Pick<PeopleTabProps, 'board' | 'filters' | 'onFilter'>) {
  const { search, department, role } = filters
  // Lays one change over the current filters, so choosing a role keeps the search text and the
  // department.
  const set = (change: Partial<AccessFilters>) => onFilter({ ...filters, ...change })
  // The picker needs at least two departments to show, as one would leave nothing to choose
  // between.
  const departments = departmentChoices(board)
  return (
    <ToolbarRow>
      <SearchInput
        aria-label="Find someone"
        placeholder="Find someone"
        className="w-56 shrink-0 sm:w-64"
        value={search}
        onChange={text => set({ search: text })}
      />
      {departments.length > 1 && (
        <FilterPicker
          label="Department"
          value={department}
          onChange={id => set({ department: id })}
          options={[
            { id: '', label: 'Every department' },
            ...departments.map(name => ({ id: name, label: name })),
          ]}
        />
      )}
      <span role="group" aria-label="Show people by role" data-tour="access-roles">
        <FilterPicker
          label="Role"
          value={role}
          onChange={id => set({ role: id })}
          options={roleChoices(board)}
        />
      </span>
      {(search || department || role) && (
        <Button variant="ghost" size="sm" onClick={() => onFilter(NO_FILTERS)}>
          <X />
          Clear filters
        </Button>
      )}
    </ToolbarRow>
  )
}
