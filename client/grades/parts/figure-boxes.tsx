/*
 * Lays out labelled figures as a description list in a grid.
 */
import { mergeClasses } from '../../ui/merge-classes'

interface FigureBoxesProps {
  /**
   * The value comes already written as text, and an empty note is left out. The label is also the
   * React key, so it must not occur twice.
   */
  figures: [label: string, value: string, note?: string][]
  className?: string
}

/** Amounts that follow from a basic, side by side. */
export const FigureBoxes = ({ figures, className }: FigureBoxesProps) => (
  <dl className={mergeClasses('grid grid-cols-2 gap-2', className)}>
    {figures.map(([label, value, note]) => (
      <div key={label} className="rounded-md border border-line px-3 py-2">
        <dt className="text-muted text-xs">{label}</dt>
        <dd className="num mt-0.5 font-semibold text-sm">{value}</dd>
        {note && <dd className="mt-0.5 text-faint text-xs">{note}</dd>}
      </div>
    ))}
  </dl>
)
