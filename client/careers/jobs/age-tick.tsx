/**
 * Draws the age checkbox with an optional line of explanation; the tick itself is held by the
 * parent. A nudge turns the label red and the line into an alert, but with `quiet` there is no
 * line, so only the colour changes.
 */
interface AgeTickProps {
  age: number
  checked: boolean
  onChange(checked: boolean): void
  /** they tried to go on without it */
  nudge?: boolean
  /** says nothing about why */
  quiet?: boolean
}

/**
 * The ids are fixed, so a page can hold only one of these. `quiet` also drops `aria-describedby`,
 * which would otherwise point at a missing element.
 */
export const AgeTick = ({ age, checked, onChange, nudge = false, quiet = false }: AgeTickProps) => (
  <div>
    <label className={`flex min-h-11 cursor-pointer items-center gap-3 text-base ${nudge ? 'text-bad' : ''}`}>
      <input
        id="ap-age"
        type="checkbox"
        checked={checked}
        aria-describedby={quiet ? undefined : 'ap-age-h'}
        onChange={event => onChange(event.target.checked)}
        className="size-5 shrink-0 accent-violet"
      />
      I am {age} or older
    </label>
    {!quiet && (
      <p
        id="ap-age-h"
        role={nudge ? 'alert' : undefined}
        className={`pl-8 text-compact ${nudge ? 'text-bad' : 'text-faint'}`}
      >
        {nudge
          ? `Tick this first. You need to be ${age} or older to apply.`
          : `You need to be ${age} or older to apply. Nothing is saved before you sign in.`}
      </p>
    )}
  </div>
)
