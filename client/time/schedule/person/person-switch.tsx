import { Check, ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { groupBy } from '../../../../model/group-by'
import { normText, plural } from '../../../../model/words'
import { Avatar } from '../../../ui/avatar'
import {
  Command,
  CommandEmpty,
  CommandGroup,
  CommandInput,
  CommandItem,
  CommandList,
} from '../../../ui/command'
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
  const [search, setSearch] = useState('')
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
  if (pick.length < 2) return <div className="flex items-center gap-3">{face}</div>

  const wanted = normText(search)
  const matches = pick.filter(choice => choice.slice(1).some(text => normText(text).includes(wanted)))
  const groups = [...groupBy(matches, ([, , group]) => group || 'Other')].sort(
    ([one], [other]) => Number(one === 'Other') - Number(other === 'Other') || one.localeCompare(other),
  )
  return (
    <Popover
      open={open}
      onOpenChange={shown => {
        setOpen(shown)
        setSearch('')
      }}
    >
      <PopoverTrigger className="no-hit -m-2 flex items-center gap-3 rounded-lg p-2 transition-colors hover:bg-hover data-[state=open]:bg-hover">
        {face}
        <ChevronDown className="size-4 text-muted" aria-hidden="true" />
      </PopoverTrigger>
      <PopoverContent align="start" className="w-[min(380px,calc(100vw-32px))] p-0">
        <Command shouldFilter={false} defaultValue={person}>
          <CommandInput
            placeholder="Find a person"
            aria-label={`Find a person, ${plural(matches.length, 'match', 'matches')}`}
            value={search}
            onValueChange={setSearch}
          />
          <CommandList>
            <CommandEmpty>Nobody by that name.</CommandEmpty>
            {groups.map(([group, choices]) => (
              <CommandGroup key={group} heading={groups.length > 1 ? group : undefined}>
                {choices
                  .toSorted(([, one], [, other]) => one.localeCompare(other))
                  .map(([id, name, , title]) => (
                    <CommandItem
                      key={id}
                      value={id}
                      onSelect={() => {
                        setOpen(false)
                        onPick(id)
                      }}
                    >
                      <Avatar id={id} name={name} size={28} />
                      <span className="min-w-0 grow">
                        <span className="block truncate">{name}</span>
                        <span className="block truncate text-muted text-xs">{title}</span>
                      </span>
                      {id === person && <Check className="size-4 text-violet-ink" aria-label="Shown now" />}
                    </CommandItem>
                  ))}
              </CommandGroup>
            ))}
          </CommandList>
        </Command>
      </PopoverContent>
    </Popover>
  )
}
