/*
 * Lets the user choose whose steps the board shows: everyone's or those of one role. The button
 * shows the current choice with its step count; the popover lists the draft's roles by family,
 * narrowed by a search over their names. Picking a row closes the popover and calls the builder's
 * pickTrack. Whether it is open and what was typed are the only state kept here.
 */
import { ChevronDown, Plus, Users } from 'lucide-react'
import { useState } from 'react'
import { EVERYONE_TRACK, type JourneyRole } from '../../../../model/journeys/journey'
import type { RoleLibrary } from '../../../../model/journeys/role-library'
import { Button } from '../../../ui/button'
import { mergeClasses } from '../../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../../ui/popover'
import { SearchField } from '../../../ui/search-field'
import { TOOLBAR_BUTTON } from '../../../ui/toolbar'
import { roleIcon } from '../../role-icons'
import { ofTrack } from '../draft'
import type { JourneyBuilder } from '../use-journey-builder'
import { familyIcon, familyName } from './families'
import { RoleTrackRow } from './role-track-row'

interface RoleTrackPickerProps {
  builder: JourneyBuilder
  library: RoleLibrary | undefined
  /** takes the whole row */
  isWide: boolean
}

/** Whose steps the board shows. */
export function RoleTrackPicker({ builder, library, isWide }: RoleTrackPickerProps) {
  const { draft, role, canDesign, show, pickTrack } = builder
  const [isOpen, setOpen] = useState(false)
  const [typed, setTyped] = useState('')
  // Opening and closing both go through here, so a search never carries over to the next opening.
  // The rows and the library button call it themselves, as a click on them must also close the
  // popover.
  const open = (shown: boolean) => {
    setOpen(shown)
    setTyped('')
  }
  const text = typed.trim().toLowerCase()
  const found = draft.roles.filter(({ t }) => t.toLowerCase().includes(text))
  // Taken from the roles found, so a family without a match gets no heading. The order is that of
  // first appearance: roles in retail, food and retail give two sections, retail first.
  const families = [...new Set(found.map(({ family }) => family))]
  const countOf = (track: string) => ofTrack(draft.tasks, track).length
  // Gives the "Everyone" row and the role rows the same count, mark and click. No chosen role
  // stands for EVERYONE_TRACK, so exactly that row is marked when role is undefined.
  const rowFor = (track: string) => ({
    count: countOf(track),
    isShown: track === (role?.id ?? EVERYONE_TRACK),
    onPick() {
      open(false)
      pickTrack(track)
    },
  })
  const Icon = role ? roleIcon(role.icon) : Users
  return (
    <Popover open={isOpen} onOpenChange={open}>
      <PopoverTrigger
        data-tour="jb-tracks"
        className={mergeClasses(
          TOOLBAR_BUTTON,
          'h-9 min-w-0',
          isWide ? 'shrink grow' : 'max-w-40 lg:max-w-60',
        )}
      >
        <Icon aria-hidden="true" className={role && 'text-violet-ink!'} />
        <span className="min-w-0 truncate">{role?.t ?? 'Everyone'}</span>
        <span className="num text-muted">{countOf(role?.id ?? EVERYONE_TRACK)}</span>
        <ChevronDown aria-hidden="true" className="ml-auto" />
      </PopoverTrigger>
      <PopoverContent align="start" className="w-[min(340px,calc(100vw-24px))] p-2">
        <SearchField autoFocus label="Find a role" value={typed} onChange={setTyped} className="mb-2" />
        {!text && (
          <RoleTrackRow
            icon={Users}
            name="Everyone"
            line="Steps every joiner gets"
            {...rowFor(EVERYONE_TRACK)}
          />
        )}
        {families.map(family => (
          <section key={family} className="mt-2">
            <FamilyHeading library={library} family={family} />
            {found
              .filter(one => one.family === family)
              .map(one => (
                <RoleTrackRow
                  key={one.id}
                  icon={roleIcon(one.icon)}
                  name={one.t}
                  line={whoGets(one)}
                  {...rowFor(one.id)}
                />
              ))}
          </section>
        ))}
        {found.length === 0 && (
          <p className="px-2 py-3 text-compact text-muted">
            {text ? `No role called “${typed.trim()}” yet.` : 'No roles yet. Add one from the library.'}
          </p>
        )}
        {canDesign && (
          <Button
            variant="ghost"
            className="mt-2 w-full justify-start px-2"
            onClick={() => {
              // Closes the popover before the library panel is asked for, so the two don't lie
              // over each other.
              open(false)
              show({ panel: 'library' })
            }}
          >
            <Plus />
            Add a role
            <span className="font-normal text-muted">from the library</span>
          </Button>
        )}
      </PopoverContent>
    </Popover>
  )
}

function FamilyHeading({ library, family }: { library: RoleLibrary | undefined; family: string }) {
  const Icon = familyIcon(library, family)
  return (
    <h3 className="flex items-center gap-1.5 px-2 py-1 text-muted text-xs">
      <Icon aria-hidden="true" className="size-3.5" />
      {familyName(library, family)}
    </h3>
  )
}

/**
 * Picks a single line per role, the first that applies: the target, then the functions, then one
 * title word. A role with a target and two functions shows only the target.
 */
function whoGets({ metric, functions, titles }: JourneyRole) {
  if (metric) return `Target: ${metric.name.toLowerCase()}`
  if (functions.length) return `For ${functions.join(', ')}`
  // Only the first word is given as an example. Without titles, or while the first is still empty,
  // the result is falsy and the row leaves its second line out.
  return titles[0] && `Titles like “${titles[0]}”`
}
