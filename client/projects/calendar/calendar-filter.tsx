/*
 * Shows a button with a popover for narrowing the calendar to one project, to entries without a
 * project, or to pressing dates. Only the open state and the search text live here; the chosen
 * filters belong to the parent and go back through onChange as partial changes. Picking a project
 * closes the popover, while switching the pressing filter leaves it open.
 */
import { Check, ListFilter } from 'lucide-react'
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { findById } from '../../core/find-by-id'
import { Button } from '../../ui/button'
import { CommandGroup } from '../../ui/command'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { ColorSquare } from '../glyphs/color-square'
import { matching } from '../pickers/matching'
import { PickMenu, PickRow } from '../pickers/pick-menu'
import { type CalendarEntry, isLive } from './calendar-entries'

interface CalendarFilterProps {
  boot: ProjectsBoot
  /**
   * The calendar page passes all entries, not the filtered ones, so the counts beside the projects
   * stay put when a filter is chosen.
   */
  entries: CalendarEntry[]
  /**
   * Either 'all', 'none' or a project's id.
   */
  project: string
  onlyPressing: boolean
  /**
   * Carries only what changed; the receiver must merge it with the rest, as the page's show does.
   */
  onChange(changes: { project?: string; onlyPressing?: boolean }): void
}

export function CalendarFilter({ boot, entries, project, onlyPressing, onChange }: CalendarFilterProps) {
  const [open, setOpen] = useState(false)
  const [text, setText] = useState('')
  const live = boot.projects.filter(isLive)
  // Counts over all dates and owners, not just the month on display.
  const countOf = (id: string) => entries.filter(({ projectId }) => projectId === id).length
  const pick = (project: string) => {
    onChange({ project })
    setOpen(false)
  }
  // 'all' isn't looked up specially: no project is expected to have that id, so the name is
  // undefined and the button shows no project. A chosen project that is no longer live ends up the
  // same way.
  const chosen = project === 'none' ? 'No project' : findById(live, project)?.name
  // Joins whatever is set, as in "No project, Needs action". With neither filter the text is empty
  // and the span is left out.
  const set = [chosen, onlyPressing && 'Needs action'].filter(Boolean).join(', ')
  // Puts a fixed row through the same search as the projects. The words can hold more than the
  // label does, so "late" is there to be found for the row "Needs action only".
  const shows = (words: string) => matching([words], text, String).length > 0
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger asChild>
        <Button size="sm" variant="outline">
          <ListFilter />
          Filter{set && <span className="max-w-48 truncate text-muted">{set}</span>}
        </Button>
      </PopoverTrigger>
      <PopoverContent align="start" className="w-64 p-0">
        <PickMenu
          placeholder="Find a project…"
          empty="No project by that name."
          text={text}
          onText={setText}
          tall
        >
          {shows('needs action only late due soon') && (
            <CommandGroup heading="Show" className="px-0">
              <PickRow
                id="pressing"
                icon={<Check className={onlyPressing ? 'text-violet!' : 'invisible'} />}
                onPick={() => onChange({ onlyPressing: !onlyPressing })}
              >
                Needs action only
              </PickRow>
            </CommandGroup>
          )}
          <CommandGroup heading="Project" className="px-0">
            {shows('all projects') && (
              <PickRow id="all" isChosen={project === 'all'} onPick={() => pick('all')}>
                All projects
              </PickRow>
            )}
            {matching(live, text, ({ name }) => name).map(({ id, name, color }) => (
              <PickRow
                key={id}
                id={id}
                icon={<ColorSquare color={color} />}
                aside={countOf(id)}
                isChosen={project === id}
                onPick={() => pick(id)}
              >
                {name}
              </PickRow>
            ))}
            {shows('no project') && (
              <PickRow
                id="none"
                icon={<ColorSquare />}
                aside={countOf('')}
                isChosen={project === 'none'}
                onPick={() => pick('none')}
              >
                No project
              </PickRow>
            )}
          </CommandGroup>
        </PickMenu>
      </PopoverContent>
    </Popover>
  )
}
