/*
 * Shows the people named one by one in an audience, each with a button to remove them, and a
 * popover to add another. It reports only the new list of `people`; the audience picker merges
 * that into the rest, which also turns "Everyone" off.
 */
import { Plus, X } from 'lucide-react'
import { useState } from 'react'
import type { SchemeAudience } from '../../../../model/incentives/scheme'
import { PeopleList } from '../../../ui/pickers/people-list'
import { Popover, PopoverContent, PopoverTrigger } from '../../../ui/popover'
import { TOOLBAR_BUTTON } from '../../../ui/toolbar'
import type { AudienceProps } from './audience-picker'

interface NamedPeopleProps extends Omit<AudienceProps, 'onChange'> {
  onChange(part: Pick<SchemeAudience, 'people'>): void
}

/**
 * Names come from `nameOf` and not from `options`, so an id that is missing from the options still
 * gets its tag and can be removed.
 */
export function NamedPeople({ audience: { people: named }, options, nameOf, onChange }: NamedPeopleProps) {
  // Controlled, so that picking somebody can close the popover. Those already named are filtered
  // out of its list, which keeps an id from being added twice.
  const [open, setOpen] = useState(false)
  return (
    <div className="flex flex-wrap gap-2">
      {named.map(person => (
        <span key={person} className={TOOLBAR_BUTTON}>
          {nameOf(person)}
          <button
            type="button"
            aria-label={`Remove ${nameOf(person)}`}
            className="hit rounded-sm"
            onClick={() => onChange({ people: named.filter(other => other !== person) })}
          >
            <X />
          </button>
        </span>
      ))}
      <Popover open={open} onOpenChange={setOpen}>
        <PopoverTrigger className={TOOLBAR_BUTTON}>
          <Plus aria-hidden="true" />
          Add a person
        </PopoverTrigger>
        <PopoverContent align="start" aria-label="Add a person" className="p-0">
          <PeopleList
            people={options.people
              .filter(({ id }) => !named.includes(id))
              .map(({ id, name, fn }) => ({ id, name, title: fn }))}
            value=""
            onChange={person => {
              onChange({ people: [...named, person] })
              setOpen(false)
            }}
          />
        </PopoverContent>
      </Popover>
    </div>
  )
}
