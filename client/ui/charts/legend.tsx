/*
 * Lists what the colours of a chart stand for, each with a swatch and perhaps a value. With onPick
 * the entries turn into toggle buttons. The component keeps no state, so a click shows no effect
 * until the owner passes a new `active`.
 */
import { mergeClasses } from '../merge-classes'
import { Swatch, type SwatchKind } from './swatch'

export interface LegendItem {
  /**
   * Has to be unique in the list, being the React key, the argument of onPick and what `active` is
   * compared with.
   */
  name: string
  color: string
  /**
   * Left out only when undefined, so a 0 is shown.
   */
  value?: string | number
}

interface LegendProps {
  items: LegendItem[]
  kind?: SwatchKind
  className?: string
  onPick?(name: string): void
  /** the one that stands out */
  active?: string
}

export function Legend({ items, kind, className, onPick, active }: LegendProps) {
  return (
    <ul className={mergeClasses('flex flex-wrap gap-x-4 gap-y-1.5 text-compact text-muted', className)}>
      {items.map(({ name, color, value }) => {
        const content = (
          <>
            <Swatch color={color} kind={kind} />
            {name}
            {value !== undefined && <b className="num font-semibold text-foreground">{value}</b>}
          </>
        )
        // Nothing fades while `active` is undefined, but a name that matches no entry fades them
        // all.
        const look = mergeClasses(
          'flex items-center gap-1.5 transition-opacity',
          active !== undefined && active !== name && 'opacity-45',
        )
        return (
          <li key={name}>
            {onPick ? (
              <button
                type="button"
                aria-pressed={active === name}
                className={look}
                onClick={() => onPick(name)}
              >
                {content}
              </button>
            ) : (
              <span className={look}>{content}</span>
            )}
          </li>
        )
      })}
    </ul>
  )
}
