/*
 * Offers the fields that a list can be filtered by and, once one is picked, gives its place to the
 * picker for that field's values. Yes-or-no fields need no values and are set at once. Typed text
 * narrows the fields and also searches the values of those on offer, so a value can be chosen
 * without opening its field. The view is not kept here: each choice builds a new one and hands it
 * to `onView`.
 */
import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import {
  FILTER_FIELD_NAMES,
  type FilterCond,
  type FilterField,
  type ViewState,
} from '../../../model/projects/view'
import type { WorkItem } from '../../../model/projects/work'
import { normText } from '../../../model/words'
import { CommandGroup } from '../../ui/command'
import { FILTER_FIELDS } from '../lib/filter-fields'
import { workTeams } from '../lib/work-teams'
import { matching } from '../pickers/matching'
import { PickMenu, PickRow } from '../pickers/pick-menu'
import { withCond, withValues } from './conditions'
import { FilterValuePicker } from './filter-value-picker'
import { FieldIcon, filterValues } from './filter-values'

interface AddFilterMenuProps {
  boot: ProjectsBoot
  issues: WorkItem[]
  view: ViewState
  fixed: FilterCond[]
  /**
   * Fields left out of the menu, and so out of the search for values too.
   */
  hide: FilterField[]
  onView(view: ViewState): void
  onClose(): void
}

/** What to filter by, and then its values; who types finds the values straight away. */
export function AddFilterMenu(props: AddFilterMenuProps) {
  const { boot, issues, view, hide, onView, onClose } = props
  const [field, setField] = useState<FilterField>()
  const [text, setText] = useState('')
  // Stands below both states, so the hooks run in the same order either way. The typed text is
  // kept and is there again after going back.
  if (field) return <FilterValuePicker {...props} field={field} onBack={() => setField(undefined)} />

  const offered = FILTER_FIELD_NAMES.filter(name => !hide.includes(name) && isOffered(boot, issues, name))
  const pick = (name: FilterField) => {
    // A field with values only switches to its picker, and the menu stays open.
    if (FILTER_FIELDS[name].kind !== 'flag') return setField(name)
    // A flag has nothing to choose from, so its list of values stays empty and the field and `op`
    // say it all.
    onView(withCond(view, { f: name, op: 'is', v: [] }))
    onClose()
  }
  return (
    <PickMenu
      placeholder="Filter by…"
      empty="Nothing to filter by that name."
      text={text}
      onText={setText}
      tall
    >
      {matching(offered, text, name => FILTER_FIELDS[name].name).map(name => (
        <PickRow
          key={name}
          id={name}
          icon={<FieldIcon field={name} />}
          aside={
            <span className="flex items-center gap-1.5">
              {view.conds.some(({ f }) => f === name) && <span className="size-1.5 rounded-full bg-violet" />}
              {FILTER_FIELDS[name].kind !== 'flag' && <ChevronRight className="size-3.5" />}
            </span>
          }
          onPick={() => pick(name)}
        >
          {FILTER_FIELDS[name].name}
        </PickRow>
      ))}
      <FoundValues {...props} offered={offered} typed={normText(text)} />
    </PickMenu>
  )
}

const MOST_OF_A_FIELD = 4
/**
 * Counted over all fields in the order they are offered: three fields with four hits each fill it,
 * and later ones show nothing.
 */
const MOST_VALUES = 12

function FoundValues({
  boot,
  view,
  fixed,
  offered,
  typed,
  onView,
  onClose,
}: AddFilterMenuProps & { offered: FilterField[]; typed: string }) {
  // A single letter would match too much, so the search starts at two.
  if (typed.length < 2) return null
  // Only fields of these two kinds are searched. Each is cut to its own limit first, so that one
  // field with many hits can't crowd out the rest.
  const found = offered
    .filter(field => ['multi', 'labels'].includes(FILTER_FIELDS[field].kind))
    .flatMap(field =>
      filterValues(boot, field, view, fixed)
        .filter(({ name }) => name.toLowerCase().includes(typed))
        .slice(0, MOST_OF_A_FIELD)
        .map(value => ({ field, ...value })),
    )
    .slice(0, MOST_VALUES)
  if (!found.length) return null
  return (
    <CommandGroup heading="Values" className="px-0">
      {found.map(({ field, value, name, icon }) => (
        <PickRow
          key={`${field} ${value}`}
          id={`${field} ${value}`}
          icon={icon}
          onPick={() => {
            const chosen = view.conds.find(({ f }) => f === field)?.v ?? []
            // Adds to what the field is already filtered by instead of replacing it. The set keeps
            // a value that was chosen before from appearing twice: a, b and then b stays a, b.
            onView(withValues(view, field, [...new Set([...chosen, value])]))
            onClose()
          }}
        >
          <span className="text-muted">{FILTER_FIELDS[field].name}: </span>
          {name}
        </PickRow>
      ))}
    </CommandGroup>
  )
}

/** Nobody is offered what can't tell anything apart. */
function isOffered(boot: ProjectsBoot, issues: WorkItem[], field: FilterField) {
  if (FILTER_FIELDS[field].staff && !boot.me.staff) return false
  // With a single team, the filter would keep all or nothing.
  if (field === 'team') return workTeams(boot).length > 1
  if (field === 'milestone') return boot.milestones.length > 0
  // Both fields hang on `blocked` being known for at least one item. A value of false or 0 counts
  // as known; an empty list offers neither.
  if (field === 'blocked' || field === 'blocking') return issues.some(({ blocked }) => blocked !== undefined)
  return true
}
