/*
 * Lets someone pick the values of one filter field. The choices come from filterValues, are
 * narrowed by the typed text and show as checkboxes, where several can be on, or as single choices
 * for fields of kind days. The due field gets a row for a date before or after at the foot. Picks
 * go through withValues to onView, so the marks are read from the view and not from local state,
 * and taking off the last value removes the condition.
 */
import { ArrowLeft, Check } from 'lucide-react'
import { useMemo, useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, FilterField, ViewState } from '../../../model/projects/view'
import type { WorkItem } from '../../../model/projects/work'
import { Button } from '../../ui/button'
import { Input } from '../../ui/input'
import { mergeClasses } from '../../ui/merge-classes'
import { FILTER_FIELDS } from '../lib/filter-fields'
import { countByValue } from '../lib/filter-items'
import { matching } from '../pickers/matching'
import { PickMenu, PickRow } from '../pickers/pick-menu'
import { withValues } from './conditions'
import { type FilterValue, filterValues } from './filter-values'

interface FilterValuePickerProps {
  boot: ProjectsBoot
  issues: WorkItem[]
  field: FilterField
  view: ViewState
  fixed: FilterCond[]
  onView(view: ViewState): void
  /**
   * Given when there is a list of fields to return to; it brings the back arrow and is passed on
   * to the menu.
   */
  onBack?(): void
}

/** The values of one field; each pick shows in the list at once. */
export function FilterValuePicker(props: FilterValuePickerProps) {
  const { boot, field, view, fixed, onBack } = props
  const [text, setText] = useState('')
  const { name, kind } = FILTER_FIELDS[field]
  // Typing in the search doesn't rebuild the choices. This holds as long as the parent passes the
  // same fixed array on each render.
  const values = useMemo(() => filterValues(boot, field, view, fixed), [boot, field, view, fixed])
  // Hint and value are searched along with the name; the default for hint keeps the word
  // "undefined" out of the searched text.
  const shown = matching(values, text, ({ name, hint = '', value }) => `${name} ${hint} ${value}`)
  return (
    <>
      <div className="flex h-9 items-center gap-1.5 px-2 font-medium text-compact">
        {onBack && (
          <button
            type="button"
            aria-label="Back to fields"
            onClick={onBack}
            className="grid size-6 place-items-center rounded-sm text-muted hover:bg-hover"
          >
            <ArrowLeft className="size-4" aria-hidden="true" />
          </button>
        )}
        <span className={onBack ? '' : 'pl-1'}>{name}</span>
      </div>
      <PickMenu
        placeholder={kind === 'days' ? 'Days, or pick…' : 'Find…'}
        empty="Nothing by that name."
        text={text}
        onText={setText}
        {...(onBack && { onBack })}
        foot={field === 'due' && <BeforeOrAfter {...props} />}
      >
        {kind === 'days' ? (
          <DayRows {...props} values={shown} typed={text.trim()} />
        ) : (
          <ValueRows {...props} values={shown} />
        )}
      </PickMenu>
    </>
  )
}

/**
 * An empty array where the field has no condition, so callers can filter and spread it without a
 * check.
 */
const chosenIn = (view: ViewState, field: FilterField) => view.conds.find(({ f }) => f === field)?.v ?? []

function ValueRows({
  boot,
  issues,
  field,
  view,
  fixed,
  values,
  onView,
}: FilterValuePickerProps & { values: FilterValue[] }) {
  // Joined into one string so that the memo compares the values by content: an array built anew
  // with the same values doesn't count all items again. It relies on values having no line break.
  const ids = values.map(({ value }) => value).join('\n')
  const counts = useMemo(
    () => countByValue(boot, issues, field, view, fixed, ids.split('\n')),
    [boot, issues, field, view, fixed, ids],
  )
  const chosen = chosenIn(view, field)
  return values.map(({ value, name, hint, icon }) => {
    const isChosen = chosen.includes(value)
    // Toggles one value: with a and b chosen, picking b leaves a, and picking c gives a, b, c. It
    // starts from the view's values and not from the rows, so values that the search hides stay
    // chosen.
    const next = isChosen ? chosen.filter(other => other !== value) : [...chosen, value]
    return (
      <PickRow
        key={value}
        id={value}
        icon={
          <>
            <CheckBoxMark on={isChosen} />
            {icon}
          </>
        }
        aside={counts.get(value)}
        onPick={() => onView(withValues(view, field, next))}
      >
        {name}
        {isChosen && <span className="sr-only"> (chosen)</span>}
        {hint && <span className="ml-1.5 text-muted text-xs">{hint}</span>}
      </PickRow>
    )
  })
}

/**
 * Hidden from screen readers, for which the row adds "(chosen)" in words.
 */
const CheckBoxMark = ({ on }: { on: boolean }) => (
  <span
    aria-hidden="true"
    className={mergeClasses(
      'grid size-4 shrink-0 place-items-center rounded-[4px] border border-line-strong',
      on && 'border-primary bg-primary',
    )}
  >
    {on && <Check className="size-3! text-on-primary!" strokeWidth={3} />}
  </span>
)

/** One number of days; any can be typed. */
function DayRows({
  field,
  view,
  values,
  typed,
  onView,
}: FilterValuePickerProps & { values: FilterValue[]; typed: string }) {
  // A days condition is written with a single value, so only the first is read.
  const [chosen] = chosenIn(view, field)
  // Replaces the earlier number instead of adding to it. Typed text counts from 1 to 9999 and
  // passes through Number first, so 007 is stored as 7, while 0 and 12345 offer no row.
  const pick = (days: string) => onView(withValues(view, field, [days]))
  return (
    <>
      {/^\d{1,4}$/.test(typed) && Number(typed) > 0 && (
        <PickRow id="typed" onPick={() => pick(String(Number(typed)))}>
          In the last {Number(typed)} days
        </PickRow>
      )}
      {values.map(({ value, name }) => (
        <PickRow key={value} id={value} isChosen={value === chosen} onPick={() => pick(value)}>
          {name}
        </PickRow>
      ))}
    </>
  )
}

/**
 * Keeps the buttons disabled until the date is complete and its year lies from 2000 to 2100. While
 * a year is being typed, a date input can already report one like 0002, and it reports an empty
 * string for an incomplete date.
 */
const DAY = /^(20\d\d|2100)-\d\d-\d\d$/

/**
 * Key presses in the date input stop there and don't bubble up to the menu around it.
 */
function BeforeOrAfter({ view, onView }: FilterValuePickerProps) {
  const [day, setDay] = useState('')
  const add = (side: 'before' | 'after') => {
    // Each side has one date at most: a new before replaces the old before, while an after and any
    // chosen presets stay. Both sides together make a range.
    const others = chosenIn(view, 'due').filter(value => !value.startsWith(`${side}:`))
    // Passing the op overrides the one an existing condition has, which withValues would otherwise
    // keep.
    onView(withValues(view, 'due', [...others, `${side}:${day}`], 'is'))
  }
  return (
    <div className="flex items-center gap-1.5 border-line border-t p-2">
      <Input
        type="date"
        aria-label="A date"
        min="2000-01-01"
        max="2100-12-31"
        value={day}
        onChange={event => setDay(event.target.value)}
        onKeyDown={event => event.stopPropagation()}
        className="h-8 min-w-0 grow"
      />
      {(['before', 'after'] as const).map(side => (
        <Button key={side} size="sm" variant="outline" disabled={!DAY.test(day)} onClick={() => add(side)}>
          {side === 'before' ? 'Before' : 'After'}
        </Button>
      ))}
    </div>
  )
}
