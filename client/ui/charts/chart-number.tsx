/*
 * Shows a value through `AnimatedNumber` with the `num` class.
 */
import { AnimatedNumber } from '../animated-number'

export const ChartNumber = ({ value }: { value: number | string }) => (
  <AnimatedNumber value={value} className="num" />
)
