/*
 * Shows one dialog in three modes: adding departments, teams or people to an audience, leaving
 * people out of it, and seeing who gets it. It keeps no copy of the audience. Each tick builds a
 * new one with `toggleInAudience` and hands it to `onChange`, and the ticks shown next come from
 * the `value` that returns. Closing therefore neither saves nor undoes anything.
 */
import { useState } from 'react'
import { type AudiencePerson, type NoticeAudience, resolveAudience } from '../../../model/notices/audience'
import type { NoticeOptions } from '../../../model/notices/methods'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { FormModal } from '../../ui/form/form-modal'
import { TickList } from '../../ui/pickers/tick-list'
import { Tabs } from '../../ui/tabs'
import { peopleText } from '../approvals/approval-texts'
import { teamCounts } from './team-counts'
import { toggleInAudience } from './toggle-in-audience'

interface AudienceDialogProps {
  /** none closes it */
  mode: 'add' | 'except' | 'see' | undefined
  options: NoticeOptions
  value: NoticeAudience
  /**
   * Gets the whole new audience at each tick, not just what changed. The parent has to pass it
   * back as `value`, or the tick doesn't show.
   */
  onChange(audience: NoticeAudience): void
  onClose(): void
}

export function AudienceDialog({ mode, options, value, onChange, onClose }: AudienceDialogProps) {
  const people = resolveAudience(value, options.people)
  const reached = people.length
  // Resolved as if nobody were left out, so people who are keep a row here and can be put back.
  // Listing `people` instead would make a row vanish as soon as it is unticked.
  const everyone = resolveAudience({ ...value, except: [] }, options.people)
  // Both modes share this set and read it in opposite ways. With `except` holding only "a", the
  // row of "a" is ticked in 'except' (true === true) and unticked in 'see' (true === false).
  // Either way a tap toggles the same id in `except`.
  const leftOut = new Set(value.except)
  return (
    <DialogFor value={mode}>
      {(mode, open) => (
        <FormModal
          open={open}
          onClose={onClose}
          guard={false}
          title={mode === 'see' ? peopleText(reached) : TITLES[mode]}
          desc={DESCRIPTIONS[mode]}
          footer={<Button onClick={onClose}>{reached ? `Done, ${peopleText(reached)}` : 'Done'}</Button>}
        >
          {mode === 'add' ? (
            <AddSome options={options} value={value} onChange={onChange} />
          ) : (
            <PeopleTicks
              {...(mode === 'see' ? byTeam(everyone, people, options) : { people: everyone })}
              // who gets it is ticked, but for whoever picks those who don't
              isPicked={id => leftOut.has(id) === (mode === 'except')}
              onToggle={id => onChange(toggleInAudience(value, 'except', id))}
            />
          )}
        </FormModal>
      )}
    </DialogFor>
  )
}

/** Under their teams, each of which tells how many of them get it. */
function byTeam(everyone: AudiencePerson[], reached: AudiencePerson[], { departments }: NoticeOptions) {
  // Counted from those reached, while the rows come from everyone. A team of 5 with 2 left out is
  // headed 3, and one that is left out entirely isn't in `counts`, so it falls back to 0.
  const { teamOf, counts } = teamCounts(reached, departments)
  // Sorting by team puts people with the same heading next to each other. `toSorted` makes a new
  // array and keeps the given order within a team.
  return {
    people: everyone.toSorted((one, other) => teamOf(one).localeCompare(teamOf(other))),
    headingOf: (person: AudiencePerson) => `${teamOf(person)} · ${counts.get(teamOf(person)) ?? 0}`,
  }
}

/**
 * 'see' has no entry, since its title is the number of people reached.
 */
const TITLES = { add: "Add to who it's for", except: 'Leave people out' }
const DESCRIPTIONS = {
  add: undefined,
  except: "They won't get it, whatever group they're in.",
  see: 'It goes to whoever is ticked. The list is checked again when it goes out.',
}

/**
 * Picks what the audience names, in three tabs that each toggle their own list of ids. A tick in
 * the People tab means that the person is named one by one: somebody who is reached only through a
 * department is unticked there.
 */
function AddSome({ options, value, onChange }: Pick<AudienceDialogProps, 'options' | 'value' | 'onChange'>) {
  const { departments, teams, people } = options
  // Opens on the first tab that offers a real choice. One department isn't one, so with 1
  // department and 4 teams it starts at 'teams', and with no teams either at 'people'. This is
  // worked out only on mount; after that the tabs decide.
  const [from, setFrom] = useState(departments.length > 1 ? 'departments' : teams.length ? 'teams' : 'people')
  // 'people' falls to 'teams' here too, which does no harm, as that tab draws `PeopleTicks` and
  // doesn't use `list`. As the `key` below, it remounts the ticks between departments and teams,
  // so that no state of one list carries over to the other.
  const list = from === 'departments' ? 'departments' : 'teams'
  return (
    <>
      <Tabs
        label="Pick from"
        value={from}
        onChange={setFrom}
        tabs={[
          { id: 'departments', label: 'Departments', count: departments.length },
          { id: 'teams', label: 'Teams', count: teams.length },
          { id: 'people', label: 'People', count: people.length },
        ]}
      />
      {from === 'people' ? (
        <PeopleTicks
          people={people}
          isPicked={id => Boolean(value.people?.includes(id))}
          onToggle={id => onChange(toggleInAudience(value, 'people', id))}
        />
      ) : (
        <TickList
          key={list}
          items={options[list]}
          keyOf={({ id }) => id}
          textOf={({ name }) => name}
          isPicked={({ id }) => Boolean(value[list]?.includes(id))}
          onToggle={({ id }) => onChange(toggleInAudience(value, list, id))}
          searchLabel={`Search ${list}`}
          nobody={search => (search ? 'Nothing matches that.' : 'Nothing here yet.')}
          className="max-h-80"
        >
          {({ name, n }) => (
            <>
              <span className="min-w-0 grow truncate">{name}</span>
              <span className="num text-compact text-muted">{peopleText(n)}</span>
            </>
          )}
        </TickList>
      )}
    </>
  )
}

interface PeopleTicksProps {
  people: NoticeOptions['people']
  isPicked(id: string): boolean
  onToggle(id: string): void
  /**
   * Given only in 'see' mode, where the people come sorted by team. Without it the list has no
   * headings.
   */
  headingOf?(person: AudiencePerson): string
}

/**
 * Knows nothing of audiences: the caller decides what a tick means, by id. The team is part of
 * `textOf`, so that it can be found by as well as the name. Below the name, an empty title or team
 * is dropped together with its dot.
 */
const PeopleTicks = ({ people, isPicked, onToggle, headingOf }: PeopleTicksProps) => (
  <TickList
    headingOf={headingOf}
    items={people}
    keyOf={({ id }) => id}
    textOf={({ name, title, team }) => `${name} ${title} ${team}`}
    isPicked={({ id }) => isPicked(id)}
    onToggle={({ id }) => onToggle(id)}
    searchLabel="Search by name or team"
    nobody={search => (search ? 'Nothing matches that.' : 'Nothing here yet.')}
    className="max-h-80"
  >
    {({ id, name, title, team }) => (
      <>
        <Avatar id={id} name={name} size={28} />
        <span className="min-w-0">
          <span className="block truncate">{name}</span>
          <span className="block truncate text-muted text-xs">
            {[title, team].filter(Boolean).join(' · ')}
          </span>
        </span>
      </>
    )}
  </TickList>
)
