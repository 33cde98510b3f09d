import { periodText } from '../../dates'
import { FROM_THE_START } from '../scheme'

/** "Jan 2025"; "the start" for a scheme that always was */
export const monthText = (month: string) =>
  month && month !== FROM_THE_START ? periodText(month) : 'the start'
