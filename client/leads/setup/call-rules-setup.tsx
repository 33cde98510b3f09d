/*
 * Edits how often a lead is tried and when each try falls due. The saved rules are turned into
 * hours, minutes, days and clock times by `typedRules`, edited in that form, and turned back by
 * `rulesOf` only on saving. One `Try` row is drawn for each try up to the chosen maximum, and all
 * rows change the same shared value.
 */
import type { ReactNode } from 'react'
import { ChoicePills } from '../../ui/form/choice-pills'
import { TimeInput } from '../../ui/inputs/time-input'
import { type CallRules, rulesOf, typedRules } from './call-rules'
import { NumberSelect } from './number-select'
import type { PartProps } from './part-props'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'
import { usePart } from './use-part'

/**
 * Pairs of value and label for the pills; `as const` keeps them as tuples instead of loose arrays.
 */
const TRIES = [1, 2, 3, 4, 5].map(tries => [tries, String(tries)] as const)
const HOURS = Array.from({ length: 24 }, (_, hour) => hour)
/**
 * Steps of five minutes, from 0 to 55.
 */
const MINUTES = Array.from({ length: 12 }, (_, at) => at * 5)
/**
 * Days 0 to 14, where 0 is the day on which the lead comes in.
 */
const DAYS = Array.from({ length: 15 }, (_, day) => day)

/**
 * Lowering the maximum only hides rows. With 3 chosen, tries 4 and 5 keep their times in `value`
 * and are still saved, so raising it again brings them back.
 */
export function CallRulesSetup({ setup, head, onSaved }: PartProps) {
  const { value, change, form, save } = usePart('rules', () => typedRules(setup.rules), { onSaved })
  return (
    <SetupScreen {...head}>
      <SetupForm
        {...form}
        label="Save the call rules"
        onSave={() => save(rulesOf(value), 'Call attempts saved.')}
      >
        <SetupCard title="Tries before the lead closes">
          <ChoicePills
            label="Tries"
            dropdown={false}
            items={TRIES}
            value={value.maxTries}
            onChange={maxTries => change({ maxTries })}
          />
          <p className="text-muted text-sm">
            After the last try with no answer, the lead closes as “No contact”. 5 is the most.
          </p>
        </SetupCard>
        <SetupCard
          title="When each try is due"
          tip="A time outside calling hours moves to the next start. A call back the lead asks for always comes first."
        >
          {TRIES.slice(0, value.maxTries).map(([nth]) => (
            <Try key={nth} nth={nth} rules={value} onChange={change} />
          ))}
        </SetupCard>
      </SetupForm>
    </SetupScreen>
  )
}

interface TryProps {
  nth: number
  rules: CallRules
  onChange(rules: Partial<CallRules>): void
}

/**
 * Draws one of two kinds of row. Tries 1 and 2 are a delay after the lead arrives; tries 3 to 5
 * are a day with a clock time.
 */
function Try({ nth, rules, onChange }: TryProps) {
  // `nth` counts from 1, and `early` holds two entries, so from try 3 on this is undefined and the
  // code falls through to `late`.
  const early = rules.early[nth - 1]
  if (early) {
    // `with` returns a copy of the array, so the current value isn't changed in place. Changing
    // only the minutes of try 2 keeps its hours and leaves try 1 alone.
    const set = (fields: Partial<typeof early>) =>
      onChange({ early: rules.early.with(nth - 1, { ...early, ...fields }) })
    return (
      <TryRow nth={nth} caption="after the lead comes in">
        <NumberSelect
          aria-label={`Try ${nth} hours`}
          options={HOURS}
          text={hours => `${hours} h`}
          value={early.hours}
          onChange={hours => set({ hours })}
        />
        <NumberSelect
          aria-label={`Try ${nth} minutes`}
          options={MINUTES}
          text={minutes => `${minutes} min`}
          value={early.minutes}
          onChange={minutes => set({ minutes })}
        />
      </TryRow>
    )
  }
  // The late list starts at try 3, so try 3 reads index 0 and try 5 index 2.
  const late = rules.late[nth - 3]
  if (!late) return null
  // The same index must be used for reading and writing, or an edit would land on another try.
  const set = (fields: Partial<typeof late>) =>
    onChange({ late: rules.late.with(nth - 3, { ...late, ...fields }) })
  // Day 0 is falsy and gets the "on the day" caption. In the list, 0 reads "Same day", 1 "Next
  // day" and 2 "Day 2".
  return (
    <TryRow nth={nth} caption={late.day ? 'counted from the day it comes in' : 'on the day it comes in'}>
      <NumberSelect
        aria-label={`Try ${nth} day`}
        options={DAYS}
        text={day => ['Same day', 'Next day'][day] ?? `Day ${day}`}
        value={late.day}
        onChange={day => set({ day })}
      />
      <TimeInput aria-label={`Try ${nth} time`} value={late.time} onChange={time => set({ time })} />
    </TryRow>
  )
}

/**
 * Shared frame for both kinds of row: the number, two inputs side by side and a caption that says
 * what they're counted from.
 */
const TryRow = ({ nth, caption, children }: { nth: number; caption: string; children: ReactNode }) => (
  <div className="flex items-start gap-3">
    <span className="num mt-2 grid size-7 shrink-0 place-items-center rounded-full bg-surface font-medium text-compact">
      {nth}
    </span>
    <div className="min-w-0 max-w-sm grow">
      <div className="grid grid-cols-2 gap-2">{children}</div>
      <p className="mt-1 text-compact text-muted">{caption}</p>
    </div>
  </div>
)
