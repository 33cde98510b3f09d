/**
 * Draws a progress ring as two SVG circles, the upper one dashed to the share done. Its path
 * length is set to 1, so a share of 0.25 gives an offset of 0.75 at any size.
 */
interface ChecksRingProps {
  /** from 0 to 1 */
  share: number
  isComplete: boolean
  size?: number
}

export function ChecksRing({ share, isComplete, size = 24 }: ChecksRingProps) {
  // At size 24 the radius is 9; half the stroke adds 1.5, so the ring stays inside the box.
  const circle = { cx: size / 2, cy: size / 2, r: size / 2 - 3, fill: 'none', strokeWidth: 3 }
  return (
    <svg aria-hidden="true" width={size} height={size} className="-rotate-90 shrink-0">
      <circle {...circle} className="stroke-line" />
      <circle
        {...circle}
        pathLength={1}
        strokeDasharray="1 1"
        strokeDashoffset={1 - share}
        strokeLinecap="round"
        className={`transition-[stroke-dashoffset,stroke] duration-500 ease-out ${isComplete ? 'stroke-good' : 'stroke-violet'}`}
        // a round end would show as a dot where nothing is done
        opacity={share ? 1 : 0}
      />
    </svg>
  )
}
