/*
 * Draws the maker's name, alone or beside the mark, in the colour of the surrounding text. Both
 * take a height and work out the width from their view box.
 */
import { MAKER_LETTERS, MARK_PIECES } from './brand-shapes'

interface MakerMarkProps {
  height?: number
  className?: string
}

/** The maker's name alone. */
export function MakerWordmark({ height = 15, className }: MakerMarkProps) {
  return (
    <svg
      viewBox="0 0 676 116"
      height={height}
      width={(height * 676) / 116}
      className={className}
      role="img"
      aria-label="Belvane"
    >
      <Letters />
    </svg>
  )
}

/** The mark and the maker's name. */
export function MakerLogo({ height = 18, className }: MakerMarkProps) {
  // The mark, 1000 units high, shrinks to 202. The letters start at 216 and end at 892; 43 above
  // and below centres their 116.
  return (
    <svg
      viewBox="0 0 892 202"
      height={height}
      width={(height * 892) / 202}
      className={className}
      role="img"
      aria-label="Belvane"
    >
      <path transform="scale(0.202)" d={MARK_PIECES.join('')} fill="currentColor" />
      <g transform="translate(216 43)">
        <Letters />
      </g>
    </svg>
  )
}

/**
 * Has no `svg` of its own, so it fits in either drawing.
 */
function Letters() {
  return (
    <>
      <path d={MAKER_LETTERS.line} fill="none" stroke="currentColor" strokeWidth="20" />
      <path d={MAKER_LETTERS.v} fill="currentColor" />
    </>
  )
}
