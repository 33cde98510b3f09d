import { memo, useId } from 'react'
import type { FigureChoice } from '../../../model/people/face'
import type { FigureMaker } from '../../ui/figures'
import { mergeClasses } from '../../ui/merge-classes'

interface FigureTilesProps {
  title: string
  /** says its title to screen readers alone */
  bare?: boolean
  /** what each is called, and the figure it makes */
  choices: { label: string; figure: FigureChoice; chosen: boolean }[]
  seed: string
  maker?: FigureMaker
  small?: boolean
  onChoose(figure: FigureChoice): void
}

/** One part of a figure to choose, each choice drawn on the figure as it is. */
export function FigureTiles({
  title,
  bare = false,
  choices,
  seed,
  maker,
  small = false,
  onChoose,
}: FigureTilesProps) {
  const group = useId()
  return (
    <fieldset>
      <legend className={bare ? 'sr-only' : 'mb-2 font-medium text-compact'}>{title}</legend>
      <div
        className={mergeClasses(
          'grid gap-2',
          small
            ? 'grid-cols-[repeat(auto-fill,minmax(48px,1fr))]'
            : 'grid-cols-[repeat(auto-fill,minmax(64px,1fr))]',
        )}
      >
        {choices.map(({ label, figure, chosen }) => (
          <label key={label} className={mergeClasses('relative', small && 'max-w-14')} title={label}>
            <input
              type="radio"
              name={group}
              aria-label={label}
              checked={chosen}
              onChange={() => onChoose(figure)}
              className="peer absolute inset-0 size-full cursor-pointer appearance-none rounded-full"
            />
            <FigureDrawing seed={seed} maker={maker} json={JSON.stringify({ ...figure, use: 'figure' })} />
          </label>
        ))}
      </div>
    </fieldset>
  )
}

/** Drawn anew only when its figure changes: there are many of them. */
const FigureDrawing = memo(({ seed, maker, json }: { seed: string; maker?: FigureMaker; json: string }) => {
  const look =
    'pointer-events-none relative block aspect-square w-full rounded-full ring-violet ring-offset-2 ring-offset-card peer-checked:ring-2 peer-focus-visible:ring-4'
  if (!maker) return <span className={mergeClasses(look, 'bg-surface')} />
  return <img src={maker(seed, '', JSON.parse(json))} alt="" className={look} />
})
