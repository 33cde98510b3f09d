import { mergeClasses } from '../merge-classes'

/** The colour by which a legend or a tip points at something drawn. */
export function Swatch({
  color,
  kind = 'rect',
  small = false,
}: {
  color: string
  kind?: SwatchKind
  small?: boolean
}) {
  return (
    <span
      aria-hidden="true"
      className={mergeClasses('shrink-0', SWATCHES[kind], small && kind === 'rect' && 'size-2 rounded-xs')}
      style={{ background: color }}
    />
  )
}

const SWATCHES = {
  rect: 'size-2.5 rounded-[3px]',
  line: 'h-0.5 w-3 rounded-full',
  dot: 'size-2 rounded-full',
}
export type SwatchKind = keyof typeof SWATCHES
