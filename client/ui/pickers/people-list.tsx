/*
 * Lists people by group with a search field on top, and reports the id of the one chosen. On each
 * render the people are filtered by the search, grouped and sorted, and then cut to a limit
 * counted across the open groups. The search text is the only state here; the chosen id and the
 * folding of groups belong to the parent. Rows for nobody in particular and for somebody unlisted
 * can be added.
 */
import { Check, ChevronDown, ChevronRight, Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { groupBy } from '../../../model/group-by'
import { Avatar } from '../avatar'
import { Command, CommandEmpty, CommandGroup, CommandInput, CommandItem, CommandList } from '../command'

export interface PersonChoice {
  id: string
  name: string
  title?: string
  /** such as their department; groups stand in the order of their names */
  group?: string
  /** more that they are found by */
  words?: string
}

export interface PeopleListProps {
  people: readonly PersonChoice[]
  /** an id, or empty for nobody in particular */
  value: string
  /**
   * Gets an empty id when the `anyone` row is chosen.
   */
  onChange(person: string): void
  /** the choice of nobody in particular, such as "Everyone" */
  anyone?: ReactNode
  /** the way to somebody who isn't listed, with the name that was typed for them */
  addSomeone?: { label: string; tour?: string; onChoose(typed: string): void }
  /** the group of those without one */
  ungrouped?: string
  /** groups that can be folded */
  folds?: GroupFolds
  label?: string
  searchLabel?: string
  placeholder?: string
  /**
   * Gives the text for a search without matches, from what was typed without the spaces around it.
   */
  nobody?(search: string): string
}

/**
 * The parent keeps which groups are open; the list asks on each render and reports the state
 * wanted.
 */
interface GroupFolds {
  isOpen(group: string): boolean
  onOpen(group: string, isOpen: boolean): void
}

/** More are found sooner by typing than by scrolling. */
const MOST_LISTED = 200

/** People to choose one of, in a popover: found by typing, walked through with the arrow keys. */
export function PeopleList({
  people,
  value,
  onChange,
  anyone,
  addSomeone,
  ungrouped = 'Other',
  folds,
  label = 'People',
  searchLabel = 'Find a person',
  placeholder = searchLabel,
  nobody = search => `Nobody matches “${search}”.`,
}: PeopleListProps) {
  const [search, setSearch] = useState('')
  // Spaces alone don't count as a search, so the `anyone` row and the fold rows stay.
  const isSearch = Boolean(search.trim())
  // Filtering comes before grouping, so a group without a match doesn't appear at all.
  const groups = groupsOf(foundIn(people, search), ungrouped)
  // A search opens every group; otherwise matches in a folded one would stay out of sight.
  const isOpen = (group: string) => isSearch || !folds || folds.isOpen(group)
  // People in folded groups are left out here, so they neither use up the limit nor count among
  // the "more" at the end.
  const matches = groups.flatMap(([group, members]) => (isOpen(group) ? members : []))
  // The limit runs through the groups in order: with groups of 1, 250 and 1, they list 1, 199 and
  // 0, leaving 52. The set holds the same objects as the groups, so each group can pick out its
  // own listed members.
  const listed = new Set(matches.slice(0, MOST_LISTED))
  // `shouldFilter` is off because `foundIn` has already filtered; a second filter would match
  // against the item values, which are ids. Those values share one space, so people's ids must
  // differ from `anyone`, `add someone` and the `group …` rows. The chosen person, or else the
  // `anyone` row, is highlighted at first. `addSomeone` gets the typed name only when nobody
  // matched; otherwise the text was a search for somebody listed, and it gets an empty one.
  return (
    <Command label={label} loop shouldFilter={false} defaultValue={value || (anyone ? 'anyone' : undefined)}>
      <CommandInput
        autoFocus
        autoComplete="off"
        value={search}
        onValueChange={setSearch}
        aria-label={searchLabel}
        placeholder={placeholder}
      />
      <CommandList className="max-h-[340px]">
        <CommandEmpty>{nobody(search.trim())}</CommandEmpty>
        {anyone && !isSearch && (
          <CommandItem value="anyone" onSelect={() => onChange('')} className="m-1 mb-0">
            <span className="flex grow justify-between gap-2">{anyone}</span>
            {!value && <Check aria-label="Chosen" />}
          </CommandItem>
        )}
        {groups.map(([group, members]) => (
          <CommandGroup key={group} heading={headingOf(group, members.length)}>
            {folds && !isSearch && (
              <FoldItem group={group} people={members.length} isOpen={isOpen(group)} onOpen={folds.onOpen} />
            )}
            {isOpen(group) &&
              members
                .filter(person => listed.has(person))
                .map(person => (
                  <PersonItem
                    key={person.id}
                    person={person}
                    isChosen={person.id === value}
                    onChoose={() => onChange(person.id)}
                  />
                ))}
          </CommandGroup>
        ))}
        {matches.length > MOST_LISTED && (
          <p className="num px-3 py-2 text-compact text-muted">
            {matches.length - MOST_LISTED} more. Type a name or department to find them.
          </p>
        )}
        {addSomeone && (
          <CommandItem
            value="add someone"
            data-tour={addSomeone.tour}
            onSelect={() => addSomeone.onChoose(matches.length ? '' : search.trim())}
            className="m-1 coarse:min-h-11"
          >
            <Plus />
            {addSomeone.label}
          </CommandItem>
        )}
      </CommandList>
    </Command>
  )

  // With folds, the fold row already names the group, so a heading stands in only during a search,
  // when those rows are gone. Without folds, a lone group needs no heading.
  function headingOf(group: string, size: number) {
    // `size` counts all matches in the group, also those past the limit.
    if (folds) return isSearch && `${group} · ${size}`
    return groups.length > 1 && group
  }
}

/** Those whom every typed word fits. */
function foundIn(people: readonly PersonChoice[], search: string) {
  // Leading or trailing spaces would give empty words; `filter(Boolean)` drops them, so "uddin
  // CUT " becomes `uddin` and `cut`.
  const words = search.toLowerCase().split(/\s+/).filter(Boolean)
  if (!words.length) return people
  return people.filter(({ name, title, group, words: more }) => {
    // Missing fields join as empty text. The spaces between fields keep a word from matching
    // across two of them, as no searched word holds a space.
    const text = [name, title, group, more].join(' ').toLowerCase()
    return words.every(word => text.includes(word))
  })
}

/**
 * The ungrouped come last whatever their label: the first subtraction gives 1 or -1 when just one
 * side is theirs, and 0 leaves it to the names. A group that bears the same name as `ungrouped`
 * merges with it.
 */
const groupsOf = (people: readonly PersonChoice[], ungrouped: string) =>
  [...groupBy(people, ({ group }) => group || ungrouped)].sort(
    ([one], [other]) => Number(one === ungrouped) - Number(other === ungrouped) || one.localeCompare(other),
  )

interface FoldItemProps {
  group: string
  people: number
  isOpen: boolean
  onOpen: GroupFolds['onOpen']
}

/**
 * A command item like the people, so the arrow keys reach it and Enter folds or unfolds. The
 * prefix in its value sets it apart from a person whose id equals the group's name.
 */
const FoldItem = ({ group, people, isOpen, onOpen }: FoldItemProps) => (
  <CommandItem
    value={`group ${group}`}
    onSelect={() => onOpen(group, !isOpen)}
    className="font-medium text-compact text-muted"
  >
    {isOpen ? <ChevronDown aria-label="Open" /> : <ChevronRight aria-label="Folded" />}
    <span className="grow">{group}</span>
    <span className="num font-normal">{people}</span>
  </CommandItem>
)

interface PersonItemProps {
  person: PersonChoice
  isChosen: boolean
  onChoose(): void
}

/**
 * The id serves as the item's value, which is what lets `defaultValue` highlight the chosen
 * person; names may occur twice.
 */
const PersonItem = ({ person: { id, name, title }, isChosen, onChoose }: PersonItemProps) => (
  <CommandItem value={id} onSelect={onChoose} className="coarse:min-h-11">
    <Avatar id={id} name={name} size={24} />
    <span className="min-w-0 grow">
      <span className="block truncate">{name}</span>
      {title && <span className="block truncate text-muted text-xs">{title}</span>}
    </span>
    {isChosen && <Check aria-label="Chosen" />}
  </CommandItem>
)
