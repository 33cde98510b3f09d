/*
 * Filters the board's people by pattern and by search text, draws them as a table and collects the
 * ids of those ticked. The filter comes from the caller, while the search text and the ticked ids
 * are held here, and nothing on the board is changed here. Ids leave through `onChangePattern`,
 * either one from a row's button or the whole set from the bar below the table. `PersonRow` keeps
 * no state: it reports a press and whether Shift was held, and `press` works out which rows that
 * covers.
 */
import { useRef, useState } from 'react'
import { weekdayDate } from '../../../model/dates'
import { normText } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { Card } from '../../ui/layout'
import { PicksBar } from '../../ui/picks-bar'
import { SearchInput } from '../../ui/search-input'
import { useGrowingList } from '../../ui/use-growing-list'
import { type BoardPerson, isOwnPattern, type PatternsBoard, sourceLabel } from './board'
import { ALL, OWN } from './pattern-filters'

interface WhoIsOnWhatProps {
  board: PatternsBoard
  /** a pattern, those set for somebody, or all */
  filter: string
  /**
   * Gets person ids: a single one from a row's own button, or all the chosen ones from the bar.
   */
  onChangePattern(people: string[]): void
}

/** Everybody with their pattern; several can be moved at once. */
export function WhoIsOnWhat({ board, filter, onChangePattern }: WhoIsOnWhatProps) {
  const { people } = board
  const [search, setSearch] = useState('')
  // Ids rather than row places, so a choice outlives a new search or filter. The bar can therefore
  // count people who are not in the table at the moment. The set is replaced and not mutated,
  // since React redraws on a new reference.
  const [chosen, setChosen] = useState<ReadonlySet<string>>(new Set())
  // Place in `shown` of the row pressed last, or -1 before the first press. It is a ref because it
  // affects the next press and nothing that is drawn.
  const lastPressed = useRef(-1)

  // Both tests must pass. The fields are joined with spaces and put through `normText` just like
  // the search text, so the two sides compare in the same form. Job titles are searched too,
  // though the placeholder doesn't mention them, while "Not set", drawn for an empty type, is not
  // part of the searched text.
  const shown = people.filter(
    person =>
      (filter === ALL || (filter === OWN ? isOwnPattern(person) : person.patternId === filter)) &&
      normText([person.name, person.title, person.team, person.type].join(' ')).includes(normText(search)),
  )
  // `drawn` has to begin with the same rows as `shown` and in the same order, because `press`
  // takes a place in `drawn` and looks it up in `shown`.
  const { shown: drawn, end } = useGrowingList(shown)
  // Taken from `shown` and not from `drawn`, so the checkbox in the header also covers matching
  // people whose rows are not drawn yet. Anyone with a `why` is left out.
  const selectable = shown.filter(({ why }) => !why).map(({ personId }) => personId)
  // The length test matters because `every` is true for an empty list, which would tick the header
  // checkbox when nobody can be chosen.
  const isAllChosen = selectable.length > 0 && selectable.every(id => chosen.has(id))

  /** With Shift, all rows from the last one pressed follow. */
  const press = (place: number, isShift: boolean) => {
    // The pressed row decides for the whole range: if it was not chosen, all rows in the range are
    // added, otherwise all are removed, whatever state the others were in.
    const on = !chosen.has(shown[place]?.personId ?? '')
    const from = isShift && lastPressed.current >= 0 ? lastPressed.current : place
    // Works in both directions. With the last press on place 5 and Shift on place 2, it is
    // `slice(2, 6)`, rows 2 to 5, the same as from 2 down to 5. Without Shift `from` equals
    // `place` and the slice is one row.
    const range = shown.slice(Math.min(from, place), Math.max(from, place) + 1)
    const next = new Set(chosen)
    for (const { personId, why } of range) {
      // A range can run across people whose checkbox is disabled; they must not slip into the set
      // that way.
      if (why) continue
      if (on) next.add(personId)
      else next.delete(personId)
    }
    // Set after a Shift press as well, so the next range starts from the row where this one ended.
    lastPressed.current = place
    setChosen(next)
  }

  // The header checkbox replaces the set instead of adding to it: ticking it drops people chosen
  // under an earlier search, and unticking it empties the set altogether. A row's own button
  // passes that one person and leaves the ticks as they are.
  return (
    <>
      <SearchInput
        aria-label="Search people"
        placeholder="Search name, team or type"
        className="sm:w-72"
        value={search}
        onChange={setSearch}
      />
      <Card className="mt-4 overflow-x-auto">
        {shown.length ? (
          <table className="w-full text-left text-sm">
            <thead>
              <tr className="border-line border-b text-compact text-muted [&>th]:px-2 [&>th]:py-2.5 @4xl:[&>th]:px-3 [&>th]:font-medium">
                <th className="w-10">
                  <Checkbox
                    aria-label="Choose everyone shown"
                    disabled={!selectable.length}
                    checked={isAllChosen}
                    onCheckedChange={() => setChosen(new Set(isAllChosen ? [] : selectable))}
                  />
                </th>
                <th>Name</th>
                <th className="@max-3xl:hidden">Team</th>
                <th className="@max-3xl:hidden">Type</th>
                <th className="max-sm:hidden">Pattern</th>
                <th className="max-md:hidden @max-xl:hidden">Comes from</th>
                <th className="@max-2xl:hidden">Since</th>
                <th>
                  <span className="sr-only">Change</span>
                </th>
              </tr>
            </thead>
            <tbody>
              {drawn.map((person, place) => (
                <PersonRow
                  key={person.personId}
                  person={person}
                  chosen={chosen.has(person.personId)}
                  onPress={isShift => press(place, isShift)}
                  onChangePattern={() => onChangePattern([person.personId])}
                />
              ))}
            </tbody>
          </table>
        ) : (
          <p className="px-4 py-8 text-center text-muted text-sm">Nobody matches.</p>
        )}
      </Card>
      {end}
      {chosen.size > 0 && (
        <PicksBar text={`${chosen.size} chosen`} onClear={() => setChosen(new Set())}>
          <Button onClick={() => onChangePattern([...chosen])}>Change pattern for {chosen.size}</Button>
        </PicksBar>
      )}
    </>
  )
}

interface PersonRowProps {
  person: BoardPerson
  chosen: boolean
  /**
   * The row doesn't know its place; the parent binds that in the callback.
   */
  onPress(isShift: boolean): void
  onChangePattern(): void
}

/**
 * The checkbox listens to `onClick` because the handler needs `shiftKey` from the mouse event. A
 * person with a `why` gets a disabled checkbox with the reason as the cell's tooltip, and no
 * button. On narrow screens, where the pattern columns are hidden, the line under the name shows
 * the pattern and its source in place of the job title.
 */
function PersonRow({ person, chosen, onPress, onChangePattern }: PersonRowProps) {
  const { personId, name, title, team, type, patternName, since, why } = person
  return (
    <tr className="border-line border-t first:border-t-0 [&>td]:px-2 [&>td]:py-2.5 @4xl:[&>td]:px-3">
      <td title={why || undefined}>
        <Checkbox
          aria-label={`Choose ${name}`}
          disabled={Boolean(why)}
          checked={chosen}
          onClick={event => onPress(event.shiftKey)}
        />
      </td>
      <td>
        <span className="flex items-center gap-2.5">
          <Avatar id={personId} name={name} size={30} />
          <span className="min-w-0">
            <span className="block font-medium">{name}</span>
            <span className="block text-compact text-muted">
              <span className="max-sm:hidden">{title}</span>
              <span className="sm:hidden">
                {patternName} · {sourceLabel(person)}
              </span>
            </span>
          </span>
        </span>
      </td>
      <td className="text-muted @max-3xl:hidden">{team}</td>
      <td className="whitespace-nowrap text-muted @max-3xl:hidden">{type || 'Not set'}</td>
      <td className="min-w-44 max-sm:hidden">{patternName}</td>
      <td className="text-muted max-md:hidden @max-xl:hidden">{sourceLabel(person)}</td>
      <td className="num whitespace-nowrap text-muted @max-2xl:hidden">
        {since ? weekdayDate(since) : 'Always'}
      </td>
      <td className="text-right">
        {!why && (
          <Button variant="ghost" size="sm" aria-label={`Change ${name}'s pattern`} onClick={onChangePattern}>
            Change
          </Button>
        )}
      </td>
    </tr>
  )
}
