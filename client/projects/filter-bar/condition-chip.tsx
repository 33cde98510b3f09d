/*
 * Shows one filter condition as a row of small buttons: how it matches, its values, and a cross
 * that removes it. A flag has no values, so a single button states it and flips it. Pressing
 * anything but the values builds a new view from the current one and passes it to `onView`; the
 * values open a picker that gets the same callback. The chip keeps no copy of the condition, so it
 * changes only when its owner passes in a new one.
 */
import { X } from 'lucide-react'
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, ViewState } from '../../../model/projects/view'
import type { WorkItem } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import { OutsideText } from '../../ui/outside-text'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { FIELD_ICONS } from '../glyphs/field-icons'
import { LabelChip } from '../glyphs/label-chip'
import { flagWords, nextOp, opWords, valueLabel } from '../lib/chip-words'
import { FILTER_FIELDS } from '../lib/filter-fields'
import { withCond, withoutCond } from './conditions'
import { FilterValuePicker } from './filter-value-picker'

interface ConditionChipProps {
  boot: ProjectsBoot
  issues: WorkItem[]
  /**
   * The condition on this chip; the picker and the removal find it by its field, `f`.
   */
  cond: FilterCond
  view: ViewState
  fixed: FilterCond[]
  onView(view: ViewState): void
}

const PART = 'h-full px-1.5 hover:bg-hover'

/** A condition in words; pressing a word changes it. */
export function ConditionChip({ boot, issues, cond, view, fixed, onView }: ConditionChipProps) {
  // The only state kept here. The picker gets no `onClose`, so picking a value doesn't close the
  // popover from this side and several can be chosen in a row.
  const [open, setOpen] = useState(false)
  const { name, kind } = FILTER_FIELDS[cond.f]
  // Fields without an icon are allowed for, hence the check before it is drawn.
  const Icon = FIELD_ICONS[cond.f]
  // Only `op` is replaced; the values stay, so changing how a condition matches doesn't lose what
  // was chosen.
  const flip = () => onView(withCond(view, { ...cond, op: nextOp(cond) }))
  return (
    <span className="inline-flex h-7 max-w-full items-center overflow-hidden rounded-md border border-line bg-card text-xs max-sm:h-9">
      {Icon && <Icon className="ml-2 size-3.5 shrink-0 text-muted" aria-hidden="true" />}
      {kind === 'flag' ? (
        <button type="button" title="Click to flip" onClick={flip} className={`${PART} pl-2`}>
          {flagWords(cond)}
        </button>
      ) : (
        <>
          <span className="pr-0.5 pl-2 font-medium">{name}</span>
          <button
            type="button"
            title="Change how it matches"
            onClick={flip}
            className={`${PART} whitespace-nowrap text-muted`}
          >
            {opWords(cond)}
          </button>
          <Popover open={open} onOpenChange={setOpen}>
            <PopoverTrigger className={`${PART} min-w-0 truncate`}>
              <Values boot={boot} cond={cond} />
            </PopoverTrigger>
            <PopoverContent align="start" aria-label={name} className="w-[280px] p-0">
              <FilterValuePicker
                boot={boot}
                issues={issues}
                field={cond.f}
                view={view}
                fixed={fixed}
                onView={onView}
              />
            </PopoverContent>
          </Popover>
        </>
      )}
      <button
        type="button"
        aria-label={`Remove the ${name} filter`}
        onClick={() => onView(withoutCond(view, cond.f))}
        className="grid h-full w-6 shrink-0 place-items-center border-line border-l text-muted hover:bg-hover max-sm:w-9"
      >
        <X className="size-3.5" aria-hidden="true" />
      </button>
    </span>
  )
}

function Values({ boot, cond: { f, v } }: Pick<ConditionChipProps, 'boot' | 'cond'>) {
  // One label alone is drawn as a chip. With several, or when the label isn't found among the boot
  // record's, the words below are used.
  const label = f === 'labels' && v.length === 1 ? findById(boot.labels, v[0] as string) : undefined
  if (label) return <LabelChip label={label} small />
  const names = v.map(value => valueLabel(boot, f, value))
  // Two names are written out and the rest counted: five values give two names and +3. With two or
  // fewer this is zero or negative and no number shows; with no values there is only an ellipsis,
  // which leaves something to press.
  const others = names.length - 2
  return (
    <OutsideText>
      {names.length ? names.slice(0, 2).join(', ') + (others > 0 ? ` +${others}` : '') : '…'}
    </OutsideText>
  )
}
