/*
 * Keeps the filters of the directory and draws the bar that changes them. The hook holds five
 * texts, in which an empty one means no filter, and gives them out with one setter by name and one
 * way to clear them all. The bar takes exactly that result as props, and builds its pickers from
 * the people there are. The filtering itself happens elsewhere: the bar is only told whether it is
 * on and how many people are left.
 */
import { useMemo } from 'react'
import type { DirectoryPerson } from '../../../model/people/profile'
import { LinkButton } from '../../ui/form/link-button'
import { HScroll } from '../../ui/hscroll'
import { mergeClasses } from '../../ui/merge-classes'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { SearchInput } from '../../ui/search-input'
import { useKeptState } from '../../ui/use-kept-state'
import { usePeople } from '../use-people'
import { choicesOf, type DirectoryFilters, departmentsOf, gradeChoices } from './find-people'

type Filter = keyof DirectoryFilters

export function useDirectoryFilters() {
  const [search, setSearch] = useKeptState('people.dir.q', '')
  const [department, setDepartment] = useKeptState('people.dir.dept', '')
  // Named differently from its filter because function is a reserved word and can't name a
  // variable.
  const [chosenFunction, setFunction] = useKeptState('people.dir.fn', '')
  const [grade, setGrade] = useKeptState('people.dir.grade', '')
  const [status, setStatus] = useKeptState('people.dir.st', '')
  // The keys must match those of filters, since set looks the setter up by the name of the filter.
  const setters = {
    search: setSearch,
    department: setDepartment,
    function: setFunction,
    grade: setGrade,
    status: setStatus,
  }
  return {
    filters: { search, department, function: chosenFunction, grade, status },
    set: (filter: Filter, value: string) => setters[filter](value),
    // Goes through all the setters, the search included, so a filter added to them is cleared as
    // well.
    clear: () => {
      for (const set of Object.values(setters)) set('')
    },
  }
}

interface DirectoryFilterBarProps extends ReturnType<typeof useDirectoryFilters> {
  isFiltered: boolean
  /** how many people are left */
  shown: number
}

export function DirectoryFilterBar({ filters, set, clear, isFiltered, shown }: DirectoryFilterBarProps) {
  const { boot, people } = usePeople()
  // Going through all the people for the choices is repeated only when the list changes, not on
  // each letter typed.
  const pickers = useMemo(() => pickersFor(people), [people])
  // With more than three pickers the search takes a row of its own on middle widths. The count
  // compares the people left with all of them, and is hidden on small screens.
  return (
    <HScroll
      data-tour="people-find"
      snap={false}
      className="flex items-center gap-2 py-1 max-sm:-mx-4 max-sm:px-4 sm:-mx-1 sm:flex-wrap sm:px-1"
    >
      <div className={mergeClasses('shrink-0', pickers.length > 3 && 'sm:max-2xl:basis-full')}>
        <SearchInput
          aria-label="Search people"
          placeholder={boot.isAdmin ? 'Search by name, role or email' : 'Search by name or role'}
          className="w-68 sm:w-80"
          value={filters.search}
          onChange={text => set('search', text)}
        />
      </div>
      {pickers.map(({ filter, ...picker }) => (
        <FilterPicker
          key={filter}
          {...picker}
          value={filters[filter]}
          onChange={value => set(filter, value)}
        />
      ))}
      {isFiltered && (
        <>
          <span className="shrink-0 px-2 text-sm">
            <LinkButton quiet onClick={clear}>
              Clear
            </LinkButton>
          </span>
          <span role="status" className="num shrink-0 text-compact text-muted max-sm:hidden">
            {shown} of {people.length}
          </span>
        </>
      )}
    </HScroll>
  )
}

/** One for each thing in which people differ. */
const pickersFor = (people: DirectoryPerson[]) =>
  PICKERS.map(({ filter, label, all, choicesFor }) => {
    const choices = choicesFor(people)
    // The choice for all has an empty id, which is the value of an unset filter. Where the people
    // give no choices the options stay empty, without even that entry, and the filter below drops
    // the picker.
    return { filter, label, options: choices.length ? [{ id: '', label: all }, ...choices] : [] }
  }).filter(({ options }) => options.length)

/**
 * The order here is the order on the bar. Search is excluded because it has its own input.
 */
const PICKERS: {
  filter: Exclude<Filter, 'search'>
  label: string
  all: string
  choicesFor(people: DirectoryPerson[]): ReturnType<typeof choicesOf>
}[] = [
  {
    filter: 'department',
    label: 'Department',
    all: 'All departments',
    // choicesOf expects a list of values for each person; departmentsOf gives one by itself, while
    // the single values of function and status are wrapped in an array.
    choicesFor: people => choicesOf(people, departmentsOf),
  },
  { filter: 'grade', label: 'Grade', all: 'All grades', choicesFor: gradeChoices },
  {
    filter: 'function',
    label: 'Function',
    all: 'All functions',
    choicesFor: people => choicesOf(people, person => [person.function]),
  },
  {
    filter: 'status',
    label: 'Status',
    all: 'Any status',
    choicesFor: people => choicesOf(people, ({ status }) => [status]),
  },
]
