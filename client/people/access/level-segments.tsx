import { mergeClasses } from '../../ui/merge-classes'

interface LevelSegmentsProps<Level extends string> {
  label: string
  value: Level
  /** each with its text, and a longer one for who points at it */
  options: readonly (readonly [Level, string, string?])[]
  disabled?: boolean
  onChange(level: Level): void
}

/** Reached by Tab and chosen by pressing one: arrow keys would save every level on the way. */
export const LevelSegments = <Level extends string>({
  label,
  value,
  options,
  disabled,
  onChange,
}: LevelSegmentsProps<Level>) => (
  <div
    role="radiogroup"
    aria-label={label}
    className="flex w-fit max-w-full flex-wrap rounded-[10px] bg-surface p-0.5"
  >
    {options.map(([level, text, title = text]) => {
      const chosen = level === value
      return (
        <button
          key={level}
          type="button"
          role="radio"
          aria-checked={chosen}
          disabled={disabled}
          title={title}
          onClick={() => chosen || onChange(level)}
          className={mergeClasses(
            'no-hit h-8 rounded-md px-3 font-medium text-compact text-muted transition-colors enabled:hover:text-foreground disabled:cursor-not-allowed disabled:opacity-55 max-sm:h-11',
            chosen && 'bg-card text-foreground shadow-raised ring-1 ring-line',
          )}
        >
          {text}
        </button>
      )
    })}
  </div>
)
