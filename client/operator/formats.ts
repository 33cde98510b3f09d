import { parseIsoDate } from '../../model/dates'
import { errorOr } from '../core/error-texts'

/** "3 Mar, 14:05", as the reader's clock says it. */
export const opsDateTime = (moment?: string) =>
  moment
    ? new Date(moment).toLocaleString('en-GB', {
        ...{ day: 'numeric', month: 'short', hour: 'numeric', minute: '2-digit' },
      })
    : '–'

export const opsLastTime = (moment?: string) => (moment ? opsDateTime(moment) : 'never')

/** "3 Mar" */
export const opsDay = (day: string) => dated(day, {})

/** "3 Mar 2026" */
export const opsDate = (day?: string) => (day ? dated(day, { year: 'numeric' }) : '')

const dated = (text: string, more: Intl.DateTimeFormatOptions) =>
  (text.length === 10 ? parseIsoDate(text) : new Date(text)).toLocaleDateString('en-GB', {
    ...{ day: 'numeric', month: 'short', ...more },
    // a day is the same everywhere, a moment is the reader's
    ...(text.length === 10 && { timeZone: 'UTC' }),
  })

export const opsErrorText = (error: unknown) => errorOr(error, "Couldn't save.")
