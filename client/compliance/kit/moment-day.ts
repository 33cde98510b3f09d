import { dayOfMoment, weekdayDate } from '../../../model/dates'

/** "Thu 24 Dec", as the day was in Dhaka. */
export const momentDay = (moment: string) => weekdayDate(dayOfMoment(moment))
