import type { JourneyData } from '../../../model/journeys/journey'
import { BUILDS_JOURNEYS } from '../../../model/journeys/rights'
import { seenWith } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'

/** What designers write. Whoever follows one has a plan of their own, which copied its steps. */
export interface StoredJourney {
  name: string
  archived: boolean
  data: JourneyData
  by: string
  at: string
}

export const Journeys = kind<StoredJourney>('journey', {
  area: 'training',
  seenBy: seenWith(BUILDS_JOURNEYS),
  history: true,
  columns: ['name', 'archived'],
  indexes: [['name'], ['archived', 'name']],
})

export const JourneySettings = kind<{ defaultId: string }>('journey_settings', {
  area: 'training',
  seenBy: seenWith(BUILDS_JOURNEYS),
})
/** Which journey is for those whose job gives none; no company has one unasked. */
export const journeySettings = single(JourneySettings, 'settings', { defaultId: '' })
