/*
 * Draws one labelled figure as a card, with a bar at its foot for a percentage. A click handler
 * turns the card into a toggle button; without one it is a plain box that takes no focus. The info
 * tip sits beside the pressable element rather than inside it, so pressing the tip doesn't press
 * the card.
 */
import { InfoTip } from './info-tip'
import { mergeClasses } from './merge-classes'

interface FigureTileProps {
  label: string
  line: string
  value: string
  detail?: string | undefined
  /** fills the bar at its foot */
  pct?: number | undefined
  /**
   * Colours both the value and the bar.
   */
  warn?: boolean | undefined
  info?: string | undefined
  onClick?(): void
  /** chosen */
  on?: boolean
}

/** One large figure with the line that explains it. Pressed, it filters the list below. */
export function FigureTile({ label, line, value, detail, pct, warn, info, onClick, on }: FigureTileProps) {
  // The button-only attributes are spread in under the same condition, so a div never gets a type
  // or a pressed state.
  const Pressable = onClick ? 'button' : 'div'
  // The bar's width is held between 0 and 100: a pct of 130 fills it and -5 leaves it empty. An
  // undefined pct differs from 0: the track loses its colour and goes away on small screens, while
  // on larger ones it still takes up its height.
  return (
    <div className="relative">
      <Pressable
        {...(onClick && { type: 'button', onClick, 'aria-pressed': Boolean(on) })}
        className={mergeClasses(
          'no-hit flex h-full w-full flex-col rounded-lg border border-line bg-card p-4 text-left max-sm:p-3 transition-colors',
          onClick && 'hover:border-line-strong',
          on && 'border-violet ring-1 ring-violet',
        )}
      >
        <span className="text-compact text-muted">{label}</span>
        <span className={mergeClasses('num mt-1 font-semibold text-2xl max-sm:text-xl', warn && 'text-warn')}>
          {value}
          {detail && <span className="ml-1.5 font-normal text-muted text-sm">{detail}</span>}
        </span>
        <span className="num mt-1 grow text-compact text-muted">{line}</span>
        <span
          aria-hidden="true"
          className={mergeClasses(
            'mt-3 h-1 overflow-hidden max-sm:mt-2 rounded-full',
            pct !== undefined && 'bg-surface',
            pct === undefined && 'max-sm:hidden',
          )}
        >
          <span
            className={mergeClasses('block h-full rounded-full', warn ? 'bg-warn' : 'bg-violet')}
            style={{ width: `${Math.min(100, Math.max(0, pct ?? 0))}%` }}
          />
        </span>
      </Pressable>
      {info && (
        <InfoTip size={14} label={`About ${label.toLowerCase()}`} className="absolute top-2.5 right-2.5">
          {info}
        </InfoTip>
      )}
    </div>
  )
}
