/*
 * Renders the popover that edits how a list of work items is displayed. It holds no display state
 * itself: each control passes its changed property to change, which merges it into the display
 * prop and hands a complete ViewDisplay to onDisplay, so a new choice shows once the parent passes
 * it back. The grouping choices are worked out from the boot data on each render, while the order
 * and finished-work choices come from fixed tables.
 */
import { SlidersHorizontal } from 'lucide-react'
import { useId } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ViewDisplay, WorkSort } from '../../../model/projects/view'
import { Button } from '../../ui/button'
import { ChoiceTabs } from '../../ui/form/choice-tabs'
import { NativeSelect } from '../../ui/form/native-select'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { Switch } from '../../ui/switch'
import { DISPLAY_DEFAULTS, GROUP_OPTIONS, SORT_OPTIONS } from '../lib/display-options'
import { workTeams } from '../lib/work-teams'

interface DisplayMenuProps {
  boot: ProjectsBoot
  display: ViewDisplay
  /**
   * Keys of GROUP_OPTIONS to leave out; the entries made from label groups aren't checked against
   * it.
   */
  hideGroups: string[]
  onDisplay(display: ViewDisplay): void
}

const DONE_OPTIONS: Record<ViewDisplay['done'], string> = {
  none: 'Hide',
  '7': 'Last 7 days',
  '30': 'Last 30 days',
  all: 'All',
}

/**
 * Resetting takes everything from DISPLAY_DEFAULTS except the layout, so someone on the board
 * stays on the board.
 */
export function DisplayMenu({ boot, display, hideGroups, onDisplay }: DisplayMenuProps) {
  const subs = useId()
  // Spreads over the display of the current render, so { layout: 'board' } keeps group, sort, done
  // and subs as they are.
  const change = (changes: Partial<ViewDisplay>) => onDisplay({ ...display, ...changes })
  return (
    <Popover>
      <PopoverTrigger asChild>
        <Button variant="outline" size="sm" aria-label="Display">
          <SlidersHorizontal />
          <span className="max-sm:hidden">Display</span>
        </Button>
      </PopoverTrigger>
      <PopoverContent align="end" className="grid w-[300px] gap-3">
        <ChoiceTabs
          label="Layout"
          value={display.layout}
          onChange={layout => change({ layout })}
          options={[
            { id: 'list', label: 'List' },
            { id: 'board', label: 'Board' },
          ]}
        />
        <Choice
          label={display.layout === 'board' ? 'Columns' : 'Grouping'}
          value={display.group}
          options={groupOptions(boot, hideGroups)}
          onChange={group => change({ group })}
        />
        <Choice
          label="Order"
          value={display.sort}
          options={SORT_OPTIONS}
          onChange={sort => change({ sort: sort as WorkSort })}
        />
        <Choice
          label="Finished work"
          value={display.done}
          options={DONE_OPTIONS}
          onChange={done => change({ done: done as ViewDisplay['done'] })}
        />
        <label htmlFor={subs} className="flex items-center justify-between gap-3 text-sm">
          Show sub-items
          <Switch id={subs} checked={display.subs} onCheckedChange={subs => change({ subs })} />
        </label>
        <Button
          variant="ghost"
          size="sm"
          className="justify-self-start"
          onClick={() => onDisplay({ ...DISPLAY_DEFAULTS, layout: display.layout })}
        >
          Reset to default
        </Button>
      </PopoverContent>
    </Popover>
  )
}

/**
 * Values come back as plain strings, so callers with a narrower type cast them; the compiler won't
 * notice an option key outside that type.
 */
interface ChoiceProps {
  label: string
  value: string
  options: Record<string, string>
  onChange(value: string): void
}

function Choice({ label, value, options, onChange }: ChoiceProps) {
  const id = useId()
  return (
    <div className="flex items-center justify-between gap-3 text-sm">
      <label htmlFor={id}>{label}</label>
      <NativeSelect id={id} value={value} onChange={onChange} className="h-8 w-40 text-xs">
        {Object.entries(options).map(([key, name]) => (
          <option key={key} value={key}>
            {name}
          </option>
        ))}
      </NativeSelect>
    </div>
  )
}

function groupOptions(boot: ProjectsBoot, hidden: string[]) {
  // Grouping by team needs more than one work team to be of use, and grouping by project is
  // offered to staff only.
  const left = Object.entries(GROUP_OPTIONS).filter(
    ([key]) =>
      !hidden.includes(key) &&
      (key !== 'team' || workTeams(boot).length > 1) &&
      (key !== 'project' || boot.me.staff),
  )
  // The Set leaves one entry for each label group: two issue labels in the group Area give a
  // single label:Area, shown as "Label: Area". Labels without a group, or of another kind, add
  // nothing.
  const groups = new Set(boot.labels.flatMap(({ kind, group }) => (kind === 'issue' && group ? [group] : [])))
  return Object.fromEntries([...left, ...[...groups].map(group => [`label:${group}`, `Label: ${group}`])])
}
