import { dayOfMoment } from '../../model/dates'
import { letterDate } from '../../model/letters/letter-texts'

/** "3 March 2026" of a moment, as papers write it. */
export const writtenDay = (moment: string) => letterDate(dayOfMoment(moment))
