/*
 * Shows a person's avatar and name, and makes them the trigger of a popover list when there are at
 * least two people to choose from. The picked id goes up through onPick and comes back as the
 * person prop, so whether the list is open is the only state kept here.
 */
import { ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { Avatar } from '../../../ui/avatar'
import { PeopleList } from '../../../ui/pickers/people-list'
import { Popover, PopoverContent, PopoverTrigger } from '../../../ui/popover'

/** Id, name, group and job title. */
type Choice = readonly [id: string, name: string, group: string, title: string]

interface PersonSwitchProps {
  pick: readonly Choice[]
  person: string
  onPick(person: string): void
  large?: boolean
}

/** Whose month is shown; pressed, it offers the others. */
export function PersonSwitch({ pick, person, onPick, large = false }: PersonSwitchProps) {
  const [open, setOpen] = useState(false)
  // An id missing from pick leaves name empty: the avatar is then skipped and the text turns into
  // the prompt to pick someone.
  const [, name = ''] = pick.find(([id]) => id === person) ?? []
  const face = (
    <>
      {name && <Avatar id={person} name={name} size={large ? 48 : 32} />}
      <span className="min-w-0 text-left">
        <span className={`block truncate font-semibold ${large ? 'text-lg' : 'text-sm'}`}>
          {name || 'Pick a person'}
          <span className="sr-only">. </span>
        </span>
        {pick.length > 1 && <span className="block text-compact text-muted">Change person</span>}
      </span>
    </>
  )
  // Fewer than two choices give a plain block with no button; the "Change person" hint inside face
  // follows the same limit.
  if (pick.length < 2) return <div className="flex items-center gap-3">{face}</div>

  // In the list below, map builds a new array before sort reorders it in place, so the caller's
  // pick keeps its own order.
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger className="no-hit -m-2 flex items-center gap-3 rounded-lg p-2 transition-colors hover:bg-hover data-[state=open]:bg-hover">
        {face}
        <ChevronDown className="size-4 text-muted" aria-hidden="true" />
      </PopoverTrigger>
      <PopoverContent align="start" className="w-[min(380px,calc(100vw-32px))] p-0">
        <PeopleList
          people={pick
            .map(([id, name, group, title]) => ({ id, name, group, title }))
            .sort((one, other) => one.name.localeCompare(other.name))}
          value={person}
          onChange={picked => {
            setOpen(false)
            onPick(picked)
          }}
          nobody={() => 'Nobody by that name.'}
        />
      </PopoverContent>
    </Popover>
  )
}
