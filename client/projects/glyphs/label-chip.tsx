/*
 * Shows one label as a round chip: a small dot in the label's colour on a soft shade of the same,
 * then its group, if it has one, and its name. Long text is cut at the chip's greatest width.
 */
import { colorDot, colorSoft } from '../../../model/label-colors'
import type { WorkLabel } from '../../../model/projects/work'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { labelWords } from '../lib/chip-words'

export function LabelChip({ label, small = false }: { label: WorkLabel; small?: boolean }) {
  // An empty about falls through to labelWords, so the tooltip still has something to say.
  const { name, group, about, color } = label
  return (
    <span
      title={about || labelWords(label)}
      className={mergeClasses(
        'inline-flex min-w-0 max-w-[180px] items-center gap-1.5 rounded-full px-2 text-xs',
        small ? 'h-5' : 'h-6',
      )}
      style={{ background: colorSoft(color) }}
    >
      <span className="size-2 shrink-0 rounded-full" style={{ background: colorDot(color) }} />
      <OutsideText className="truncate">
        {group && <span className="text-muted">{group} › </span>}
        {name}
      </OutsideText>
    </span>
  )
}
