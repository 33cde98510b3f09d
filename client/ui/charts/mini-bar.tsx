import { mergeClasses } from '../merge-classes'

interface MiniBarProps {
  value: number
  max?: number
  color?: string
  className?: string
}

/** How much of the most there is, for a cell of a table. */
export function MiniBar({ value, max, color = 'var(--c1)', className }: MiniBarProps) {
  const share = max && value ? Math.min(1, Math.max(0.04, value / max)) : 0
  return (
    <span
      aria-hidden="true"
      className={mergeClasses('viz-track block h-1.5 overflow-clip rounded-full', className)}
    >
      <span
        className="vkx-grow-x block h-full rounded-full"
        style={{ width: `${share * 100}%`, background: color }}
      />
    </span>
  )
}
