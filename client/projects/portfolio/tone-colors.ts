import type { RatingTone } from '../../../model/projects/rate-project'
import { statusColor } from '../../ui/charts/colors'

/** Of bars, dots and marks. */
export const TONE_COLORS: Record<RatingTone, string> = {
  good: statusColor('good'),
  warn: statusColor('warn'),
  bad: statusColor('critical'),
  neutral: statusColor('neutral'),
}
