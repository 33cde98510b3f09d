/*
 * Paints the road as a stack of lines through the same points, each over the one before: a wide
 * edge, a narrower surface, dashes, then the finished stretches. The caller supplies pointsOf, so
 * the same drawing serves a road that lies and one that runs down.
 */
import { useId } from 'react'
import { BRAND_GRADIENT } from '../../ui/brand/brand-shapes'
import type { finishedStretches } from './track-layout'

interface RoadProps {
  width: number
  height: number
  /** its points between two places */
  pointsOf(from: number, to: number): string
  /**
   * Where the road stops, measured as pointsOf measures: x on the wide track, y on the phone.
   */
  end: number
  stretches: ReturnType<typeof finishedStretches>
  /**
   * Edge and surface are widths of lines on the same path, so 26 and 22 leave a rim of 2px on each
   * side. The gap is the space between dashes.
   */
  bands: { edge: number; surface: number; gap: number }
  /** seconds that drawing it takes, and from when the finished stretches follow */
  time: { road: number; stretch: number; from: number; each: number }
  /** a faint line in the brand's colours runs along it */
  isPreview?: boolean
}

/** The road with its dashed middle, and over it what lies behind somebody. */
export function Road({ width, height, pointsOf, end, stretches, bands, time, isPreview = false }: RoadProps) {
  // An SVG id counts for the whole page, so two roads need different ones. The gradient spans the
  // drawing and not each line, so separate stretches show one continuous run of colour.
  const gradient = useId()
  // With pathLength 1 a single animation fits a road of any length. The dashed line takes just the
  // points, because its dashes are in px and would be measured against that 1.
  const whole = { points: pointsOf(0, end), pathLength: 1, style: drawn(time.road, 0) }
  return (
    <svg
      aria-hidden="true"
      width={width}
      height={height}
      fill="none"
      strokeLinecap="round"
      strokeLinejoin="round"
      className="pointer-events-none absolute top-0 left-0"
    >
      <linearGradient id={gradient} gradientUnits="userSpaceOnUse" x1="0" y1="0" x2={width} y2={height}>
        <stop stopColor={BRAND_GRADIENT[0]} />
        <stop offset="1" stopColor={BRAND_GRADIENT[1]} />
      </linearGradient>
      <polyline {...whole} strokeWidth={bands.edge} className="stroke-line" />
      <polyline {...whole} strokeWidth={bands.surface} className="stroke-surface" />
      <polyline
        points={whole.points}
        strokeWidth={1.5}
        strokeDasharray={`2 ${bands.gap}`}
        className="stroke-line-strong"
        style={{ animation: `fade-in 0.4s ${time.road / 2}s backwards` }}
      />
      {isPreview && <polyline {...whole} strokeWidth={4} stroke={`url(#${gradient})`} strokeOpacity={0.35} />}
      {stretches.map(({ from, to }, index) => (
        <polyline
          key={from}
          points={pointsOf(from, to)}
          pathLength={1}
          strokeWidth={bands.surface}
          stroke={`url(#${gradient})`}
          style={drawn(time.stretch, time.from + index * time.each)}
        />
      ))}
    </svg>
  )
}

/**
 * "backwards" applies the first frame during the delay too, so a line does not show before its
 * turn. On the wide track the third stretch waits 0.85 + 2 * 0.08 = 1.01s.
 */
const drawn = (seconds: number, delay: number) => ({
  animation: `track-draw ${seconds}s ${delay}s var(--ease-out) backwards`,
})
