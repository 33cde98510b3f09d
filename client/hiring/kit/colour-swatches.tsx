/*
 * Offers a set of colours as round buttons that act as one radio group. It keeps no state: the
 * caller holds the chosen colour and gets a new one on each click.
 */
import { mergeClasses } from '../../ui/merge-classes'

interface ColourSwatchesProps {
  /** by their names */
  colours: Record<string, string>
  /**
   * The colour itself, not its name; the names serve as keys, tooltips and labels for screen
   * readers.
   */
  value: string
  onChange(colour: string): void
}

export const ColourSwatches = ({ colours, value, onChange }: ColourSwatchesProps) => (
  <div role="radiogroup" aria-label="Colour">
    <p className="mb-2 font-medium text-compact">Colour</p>
    <div className="flex gap-3">
      {Object.entries(colours).map(([name, colour]) => {
        // Case doesn't count, so `#FFAA00` matches `#ffaa00`. A value outside the set leaves no
        // button chosen.
        const isChosen = colour.toLowerCase() === value.toLowerCase()
        return (
          <button
            key={name}
            type="button"
            role="radio"
            aria-checked={isChosen}
            aria-label={name}
            title={name}
            onClick={() => onChange(colour)}
            style={{ background: colour }}
            className={mergeClasses(
              'hit size-7 rounded-full border border-line-strong transition-transform',
              isChosen && 'scale-110 ring-2 ring-foreground ring-offset-2 ring-offset-background',
            )}
          />
        )
      })}
    </div>
  </div>
)
