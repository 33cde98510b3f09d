import { shortDate } from '../../../model/dates'

/** "1 Nov 2026 to 30 Nov 2026" */
export const periodText = (from: string, to: string) =>
  from && to ? (from === to ? shortDate(from) : `${shortDate(from)} to ${shortDate(to)}`) : ''
