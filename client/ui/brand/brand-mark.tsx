/*
 * Draws the mark as an SVG, in the colour of the surrounding text or in the brand's gradient.
 */
import { useId } from 'react'
import { BRAND_GRADIENT, MARK_PIECES } from './brand-shapes'

interface BrandMarkProps {
  size?: number
  gradient?: boolean
  className?: string
}

/**
 * `size` is the height; the width follows the 860 by 1000 drawing, so 50 gives 43.
 */
export function BrandMark({ size = 22, gradient = false, className }: BrandMarkProps) {
  // Each mark refers to its own gradient, as several on a page would otherwise share one id.
  const id = useId()
  return (
    <svg
      viewBox="0 0 860 1000"
      width={size * 0.86}
      height={size}
      fill={gradient ? `url(#${id})` : 'currentColor'}
      className={className}
      aria-hidden="true"
    >
      {gradient && (
        <linearGradient id={id} gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="860" y2="1000">
          <stop stopColor={BRAND_GRADIENT[0]} />
          <stop offset="1" stopColor={BRAND_GRADIENT[1]} />
        </linearGradient>
      )}
      {MARK_PIECES.map(piece => (
        <path key={piece} d={piece} />
      ))}
    </svg>
  )
}
