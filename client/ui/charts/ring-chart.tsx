/*
 * Clamps a share to 0 to 1 and passes it on as a whole percentage: 0.756 becomes 76, and 1.2
 * becomes 100.
 */
import { ProgressRing } from '../progress'

interface RingChartProps {
  /** a share, from 0 to 1 */
  value: number
  size?: number
  stroke?: number
  label?: string
  color?: string
}

export function RingChart({ value, size = 64, stroke = 6, ...rest }: RingChartProps) {
  const share = Math.min(1, Math.max(0, value))
  return <ProgressRing value={Math.round(share * 100)} size={size} stroke={stroke} {...rest} />
}
