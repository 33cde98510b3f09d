import { colorDot } from '../../../model/label-colors'
import { mergeClasses } from '../../ui/merge-classes'

/** The mark of a project or a team; an outline where there is none. */
export const ColorSquare = ({ color = '', className }: { color?: string; className?: string }) => (
  <span
    aria-hidden="true"
    className={mergeClasses(
      'inline-block size-3 shrink-0 rounded-[4px]',
      !color && 'border border-line-strong border-dashed',
      className,
    )}
    style={color ? { background: colorDot(color) } : undefined}
  />
)
