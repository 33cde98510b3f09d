import type { CalendarFeed } from '../../../model/connectors/calendar-feeds'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

/** A link in use. Each person has one for each scope: that is its id. */
export interface StoredFeed extends Omit<CalendarFeed, 'id' | 'by' | 'own' | 'stopped'> {
  /** a person's id */
  by: string
}

export const Feeds = kind<StoredFeed>('calendar_feed', {
  area: 'settings',
  seenBy: seenWith('owner'),
  download: false,
  columns: ['by'],
  indexes: [['by']],
  about: 'by',
})
