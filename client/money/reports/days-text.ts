/*
 * Words a report's period as a range, or as its last day when from is empty.
 */
import { shortDate } from '../../../model/dates'
import type { ReportDataset } from '../../../model/money/reports'

export const daysText = ({ from, to }: ReportDataset['params']) =>
  from ? `${shortDate(from)} to ${shortDate(to)}` : `As at ${shortDate(to)}`
