import { Badge } from '../../ui/badge'
import type { Tone } from '../../ui/tones'

/** How sure it is that two things belong together, in percent. */
export const PercentBadge = ({ confidence }: { confidence: number }) => (
  <Badge tone={confidenceTone(confidence)}>{confidence}%</Badge>
)

function confidenceTone(confidence: number): Tone {
  if (confidence >= 80) return 'good'
  return confidence >= 60 ? 'violet' : 'warn'
}
