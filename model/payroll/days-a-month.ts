/** A day's pay is a thirtieth of the month's basic, however long the month is. */
export const DAYS_A_MONTH = 30
