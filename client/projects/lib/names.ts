/*
 * Pairs each health, and the lack of one, with a name and a tone; the type demands them all.
 */
import { HEALTH_LABELS, type Health, NO_UPDATE } from '../../../model/projects/project'
import type { Tone } from '../../ui/tones'

export const HEALTH: Record<Health | '', { name: string; tone: Tone }> = {
  on_track: { name: HEALTH_LABELS.on_track, tone: 'good' },
  at_risk: { name: HEALTH_LABELS.at_risk, tone: 'warn' },
  off_track: { name: HEALTH_LABELS.off_track, tone: 'bad' },
  '': { name: NO_UPDATE, tone: 'neutral' },
}
