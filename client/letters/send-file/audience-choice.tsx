/*
 * Lets the sender choose who gets a document: everyone, some teams or single people.
 * AudienceChoice keeps no state of its own; it reads the kind of choice from the audience it is
 * given and reports each change as a complete new audience through onChange. PeopleChoice handles
 * the list of names and keeps just the search text, handing back the full list of chosen ids,
 * which its parent wraps into an audience.
 */
import { useState } from 'react'
import type { Recipients, SendAudience } from '../../../model/letters/sending'
import { normText } from '../../../model/words'
import { toggled } from '../../core/toggled'
import { Checkbox } from '../../ui/checkbox'
import { FilterChip } from '../../ui/form/filter-chip'
import { SearchField } from '../../ui/search-field'
import { Tabs } from '../../ui/tabs'

interface AudienceChoiceProps {
  recipients: Recipients
  audience: SendAudience
  onChange(audience: SendAudience): void
}

export function AudienceChoice({ recipients, audience, onChange }: AudienceChoiceProps) {
  // A person can belong to several teams and is counted in each, so the numbers on the team chips
  // may add up to more than the number of people.
  const { people, teams } = recipients
  // What each tab starts with. Going to another tab replaces the audience, so teams picked earlier
  // are gone after a visit to People and back.
  const choices: Record<string, SendAudience> = {
    everyone: { everyone: true },
    teams: { teams: [] },
    people: { people: [] },
  }
  // The audience's first key tells its kind and is also the id of the tab: { teams: ['Sales'] }
  // gives "teams". This holds as long as an audience has one key. A click on the tab already
  // chosen is ignored, which keeps its picks from being emptied.
  const chosen = Object.keys(audience)[0] as string
  return (
    <fieldset className="grid gap-2.5">
      <legend className="mb-1.5 font-medium text-compact">Who gets it</legend>
      <Tabs
        role="radiogroup"
        label="Who gets it"
        value={chosen}
        onChange={id => id !== chosen && choices[id] && onChange(choices[id])}
        tabs={[
          { id: 'everyone', label: `Everyone (${people.length})` },
          { id: 'teams', label: 'Teams', disabled: !teams.length },
          { id: 'people', label: 'People' },
        ]}
      />
      {'teams' in audience && (
        <div className="flex flex-wrap gap-2">
          {teams.map(team => (
            <FilterChip
              key={team}
              on={audience.teams.includes(team)}
              onClick={() => onChange({ teams: toggled(audience.teams, team) })}
            >
              {team}
              <span className="num text-muted">
                {people.filter(({ teams }) => teams.includes(team)).length}
              </span>
            </FilterChip>
          ))}
        </div>
      )}
      {'people' in audience && (
        <PeopleChoice people={people} chosen={audience.people} onChange={ids => onChange({ people: ids })} />
      )}
    </fieldset>
  )
}

/** So many are drawn; a search leads to the others. */
const MOST_SHOWN = 200

interface PeopleChoiceProps {
  people: Recipients['people']
  chosen: string[]
  onChange(ids: string[]): void
}

/**
 * The ticks come from chosen, not from the rows drawn, so a person whom the search hides stays
 * chosen. With 250 matches, 200 rows are drawn and the last line speaks of the other 50.
 */
function PeopleChoice({ people, chosen, onChange }: PeopleChoiceProps) {
  const [typed, setTyped] = useState('')
  // Name, teams and title become one lower-case text, such as "rina das sales driver". The search
  // is for one unbroken piece of it, so "sales driver" can match across two fields, while "rina
  // driver" cannot.
  const found = people.filter(({ name, teams, title }) =>
    `${name} ${teams.join(' ')} ${title}`.toLowerCase().includes(normText(typed)),
  )
  return (
    <>
      <SearchField label="Search people" value={typed} onChange={setTyped} className="max-w-none" />
      <div className="quiet-scroll max-h-52 overflow-y-auto rounded-md border border-line-strong p-1">
        {found.slice(0, MOST_SHOWN).map(({ id, name, teams }) => (
          <div key={id} className="flex h-9 items-center gap-2.5 rounded-sm px-2 text-sm hover:bg-hover">
            <Checkbox
              id={`sent-${id}`}
              checked={chosen.includes(id)}
              onCheckedChange={() => onChange(toggled(chosen, id))}
            />
            <label htmlFor={`sent-${id}`} className="min-w-0 grow truncate">
              {name}
              {teams.length > 0 && <span className="text-muted"> · {teams.join(', ')}</span>}
            </label>
          </div>
        ))}
        {!found.length && <p className="p-2 text-muted text-sm">Nobody matches.</p>}
        {found.length > MOST_SHOWN && (
          <p className="p-2 text-muted text-sm">Search to see the other {found.length - MOST_SHOWN}.</p>
        )}
      </div>
    </>
  )
}
