/*
 * Draws a round badge with a white tick, from its props alone. The tick is in the markup whether
 * checked or not, so styles that go by data-checked can animate it.
 */
import { mergeClasses } from './merge-classes'

interface CheckCircleProps {
  checked: boolean
  /**
   * In px for the circle; the tick's box takes 60 percent of it, so 20 gives 12.
   */
  size?: number
  /**
   * Has an effect only while unchecked, as tone has only while checked.
   */
  outline?: boolean
  tone?: 'violet' | 'good'
  className?: string
}

/** A round mark whose tick draws itself. */
export function CheckCircle({
  checked,
  size = 20,
  outline = false,
  tone = 'violet',
  className,
}: CheckCircleProps) {
  return (
    <span
      className={mergeClasses(
        'vkx-check inline-grid shrink-0 place-items-center rounded-full transition-[background-color,box-shadow] duration-[360ms] ease-out',
        checked && (tone === 'good' ? 'bg-good-fill' : 'bg-violet'),
        !checked && outline && 'shadow-[inset_0_0_0_1.5px_color-mix(in_srgb,var(--ink)_28%,transparent)]',
        className,
      )}
      data-checked={checked || undefined}
      style={{ width: size, height: size }}
    >
      <svg viewBox="0 0 24 24" width={size * 0.6} height={size * 0.6} aria-hidden="true">
        <path
          d="M5 12.5 9.2 16.7 19 7"
          pathLength={1}
          fill="none"
          stroke="#fff"
          strokeWidth={3.2}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </svg>
    </span>
  )
}
