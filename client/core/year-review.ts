import { todayBd } from '../../model/dates'
import { raise } from './app-events'

export const showYearReview = () => raise('vkx:year')

/** December, and the first week of the new year. */
export const isYearReviewSeason = (today = todayBd()) => today.slice(5, 7) === '12' || isNewYearWeek(today)

/** The year that is looked back on. */
export const reviewYear = (today = todayBd()) => Number(today.slice(0, 4)) - (isNewYearWeek(today) ? 1 : 0)

const isNewYearWeek = (today: string) => today.slice(5) >= '01-01' && today.slice(5) <= '01-07'
