import { statusColor } from '../../ui/charts/colors'
import type { RatingTone } from './rate-project'

/** Of bars, dots and marks. */
export const TONE_COLORS: Record<RatingTone, string> = {
  good: statusColor('good'),
  warn: statusColor('warn'),
  bad: statusColor('critical'),
  neutral: statusColor('neutral'),
}
