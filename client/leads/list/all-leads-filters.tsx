/*
 * Draws the toolbar that narrows the open leads, without holding the filter itself. The current
 * filter comes in, and each picker hands back just the field it changed, which the caller merges
 * and passes down again. The numbers beside the choices are counted over `leads` as given, so
 * picking a source doesn't shrink the numbers beside the phases. Source and phase stand in the
 * row, while owner and priority sit in the popover behind the Filter button.
 */
import { SlidersHorizontal } from 'lucide-react'
import type { ReactNode } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { mergeClasses } from '../../ui/merge-classes'
import { ChoiceList } from '../../ui/pickers/choice-list'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { TOOLBAR_BUTTON, ToolbarRow } from '../../ui/toolbar'
import { useLeads } from '../data/leads-data'
import { phaseFor } from '../words/lead-journey'
import { ALL, activeFilters, countBy, type LeadFilter, OWNERS, sourceOf } from './filter-leads'

/**
 * The preset `all` has to stay among these: `filterLeads` and `activeFilters` take it to mean that
 * the date doesn't matter.
 */
const CAME_IN = 'all today yesterday week lastweek 7d 30d month lastmonth quarter fy'.split(' ')

interface AllLeadsFiltersProps {
  leads: Lead[]
  filter: LeadFilter
  /**
   * Carries the changed fields alone, so the receiver must merge them into the filter rather than
   * replace it.
   */
  onChange(change: Partial<LeadFilter>): void
  onClear(): void
}

export function AllLeadsFilters({ leads, filter, onChange, onClear }: AllLeadsFiltersProps) {
  const { journey } = useLeads()
  const sources = [...countBy(leads, sourceOf)].sort(([one], [other]) => one.localeCompare(other))
  const inPhase = countBy(leads, lead => phaseFor(journey, lead).id)
  // Filtering the journey's own list keeps the phases in the order of the journey, not in the
  // order in which leads happen to reach them. Phases without a lead drop out.
  const phases = journey.shape.phases.filter(({ id }) => inPhase.has(id))
  return (
    <ToolbarRow>
      <DateRangePicker
        label="Came in"
        presets={CAME_IN}
        value={filter.cameIn}
        onChange={cameIn => onChange({ cameIn })}
      />
      {(sources.length > 1 || filter.source !== ALL) && (
        <FilterPicker
          label="Source"
          value={filter.source}
          options={[
            { id: ALL, label: 'All sources', n: leads.length },
            ...sources.map(([source, n]) => ({ id: source, label: source, n })),
          ]}
          onChange={source => onChange({ source })}
        />
      )}
      {(phases.length > 1 || filter.phase !== ALL) && (
        <FilterPicker
          label="Phase"
          value={filter.phase}
          options={[
            { id: ALL, label: 'Every phase', n: leads.length },
            ...phases.map(({ id, t }) => ({ id, label: t, n: inPhase.get(id) ?? 0 })),
          ]}
          onChange={phase => onChange({ phase })}
        />
      )}
      <FilterButton count={activeFilters(filter)} onClear={onClear}>
        <OwnerFilter leads={leads} value={filter.owner} onChange={owner => onChange({ owner })} />
        <FilterGroup label="Priority">
          <ChoicePills
            label="Priority"
            items={PRIORITIES}
            value={filter.hot ? 'hot' : 'any'}
            onChange={priority => onChange({ hot: priority === 'hot' })}
          />
        </FilterGroup>
      </FilterButton>
    </ToolbarRow>
  )
}

/**
 * The first of each pair is the id that `ChoicePills` works with; it is turned into the boolean
 * `hot` and back where the pills are drawn.
 */
const PRIORITIES = [
  ['any', 'Any'],
  ['hot', 'Hot only'],
] as const

interface FilterButtonProps {
  /**
   * Counts the filters outside the popover too, so a chosen date range alone gives 1 and brings up
   * the button that clears them all.
   */
  count: number
  onClear(): void
  children: ReactNode
}

const FilterButton = ({ count, onClear, children }: FilterButtonProps) => (
  <Popover>
    <PopoverTrigger
      data-tour="leads-filter"
      className={mergeClasses(TOOLBAR_BUTTON, count > 0 && 'border-foreground')}
    >
      <SlidersHorizontal aria-hidden="true" />
      Filter
      {count > 0 && <span className="num font-medium">{count}</span>}
    </PopoverTrigger>
    <PopoverContent align="start" className="grid w-[300px] gap-4">
      {children}
      {count > 0 && (
        <Button variant="outline" onClick={onClear}>
          Clear filters
        </Button>
      )}
    </PopoverContent>
  </Popover>
)

const FilterGroup = ({ label, children }: { label: string; children: ReactNode }) => (
  <div>
    <p className="mb-1.5 text-compact text-muted">{label}</p>
    {children}
  </div>
)

interface OwnerFilterProps {
  leads: Lead[]
  value: string
  /**
   * Gets a person's id or one of the two values of `OWNERS`.
   */
  onChange(owner: string): void
}

/**
 * Renders nothing for somebody who is neither admin nor assigner, which leaves priority alone in
 * the popover.
 */
function OwnerFilter({ leads, value, onChange }: OwnerFilterProps) {
  const { me } = useLeads()
  if (!me.admin && !me.assigner) return null
  // A lead of nobody has an empty owner, so its count is under the empty key. With 10 leads, 3 of
  // them without an owner and 5 of one person, the notes read 10, 3 and 5.
  const counts = countBy(leads, ({ owner }) => owner)
  // An admin can pick anybody in the team; an assigner who isn't one finds only themselves here,
  // beside everyone and no owner.
  const people = me.team.filter(({ id }) => me.admin || id === me.id)
  return (
    <FilterGroup label="Whose leads">
      <ChoiceList
        label="Whose leads"
        className="-mx-2 w-auto"
        value={value}
        onChoose={onChange}
        choices={[
          { id: OWNERS.everyone, label: 'Everyone', note: leads.length },
          { id: OWNERS.nobody, label: 'No owner', note: counts.get('') ?? 0 },
          ...people.map(({ id, name }) => ({ id, label: name, note: counts.get(id) ?? 0 })),
        ]}
      />
    </FilterGroup>
  )
}
