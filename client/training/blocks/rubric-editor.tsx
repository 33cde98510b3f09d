/*
 * Edits the lines a reviewer scores: their text, and whether a line must get the highest score for
 * the try to pass. The parent holds the list, and each edit sends it a new array through
 * `onChange`. A line is either plain text or an object with more said of it, so reading goes
 * through isGateLine and rubricLineText, and rubricLine writes the shorter form that fits.
 */
import { Plus, X } from 'lucide-react'
import { isGateLine, type RubricLine, rubricLineText } from '../../../model/training/blocks'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { mergeClasses } from '../../ui/merge-classes'
import { ICON_BUTTON, TOOLBAR_BUTTON } from '../../ui/toolbar'

interface RubricEditorProps {
  items: RubricLine[]
  /** the highest score of a line */
  max: number
  /**
   * Gets the whole new list; the one passed in stays unchanged.
   */
  onChange(items: RubricLine[]): void
}

/**
 * Just stops the add button: lines beyond it are still drawn and can be edited.
 */
const MOST_LINES = 20

/** What a reviewer scores, line by line. */
export const RubricEditor = ({ items, max, onChange }: RubricEditorProps) => (
  <LabelledField label="What the reviewer scores" hint={`each from 1 to ${max}`} isSmall>
    <ol className="grid gap-2">
      {items.map((line, at) => {
        // A gate line fails the try when scored under `max`. The button flips this and leaves the
        // text alone.
        const isGate = isGateLine(line)
        return (
          <li key={at} className="flex items-center gap-2">
            <span aria-hidden="true" className="num w-5 shrink-0 text-right text-compact text-faint">
              {at + 1}
            </span>
            <FormInput
              value={rubricLineText(line)}
              aria-label={`Line ${at + 1}`}
              onChange={name => onChange(items.with(at, rubricLine(line, { name })))}
            />
            <button
              type="button"
              aria-pressed={isGate}
              title={`Scored under ${max}, the try fails whatever the average`}
              onClick={() => onChange(items.with(at, rubricLine(line, { gate: !isGate })))}
              className={mergeClasses(
                TOOLBAR_BUTTON,
                'whitespace-nowrap',
                isGate && 'border-violet bg-violet-soft text-violet-ink',
              )}
            >
              Must be {max}
            </button>
            {items.length > 1 && (
              <button
                type="button"
                aria-label="Remove"
                className={ICON_BUTTON}
                onClick={() => onChange(items.toSpliced(at, 1))}
              >
                <X />
              </button>
            )}
          </li>
        )
      })}
    </ol>
    {items.length < MOST_LINES && (
      <Button variant="ghost" size="sm" className="mt-2" onClick={() => onChange([...items, ''])}>
        <Plus />
        Add a line to score
      </Button>
    )}
  </LabelledField>
)

/** A plain text again, once nothing more is said of it. */
function rubricLine(line: RubricLine, change: { name?: string; gate?: boolean }): RubricLine {
  // Brings both forms to one object first, then lays the change over it, so renaming a line keeps
  // its gate and its levels.
  const { name, gate, levels = [] } = { ...(typeof line === 'string' ? { name: line } : line), ...change }
  // Turning the gate on for "Greets" gives an object with that name and `gate: true`; turning it
  // off gives plain "Greets" again. A line with levels stays an object either way, since plain
  // text would lose them.
  return gate || levels.length ? { name, ...(gate && { gate }), ...(levels.length > 0 && { levels }) } : name
}
