import { weekStart } from '../../../../model/dates'
import type { Clock } from './named-days'

/** For days ahead in a text, wherever it makes no difference which days a company is closed. */
export const clockOn = (today: string): Clock => ({ today, weekStart, isOpen: () => true, tense: 'coming' })
