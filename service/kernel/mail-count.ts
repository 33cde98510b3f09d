/*
 * Keeps one row of counts for each UTC day and turns the latest rows into what operators see.
 * After each attempt `deliver` adds one, as sent or as failed; the meter then reads 14 days back
 * and puts zeros where no row exists.
 */
import type { MailMeter } from '../../model/operator/methods'
import type { Office } from './office'
import { operatorSettings } from './operator-settings'

const DAY = 86_400_000
const SHOWN_DAYS = 14
/** Of mail plans that cost nothing. */
const USUAL_LIMIT = 100

/** Counts every mail that the service sends, as its mail plan does: by days in UTC. */
export function countMail({ accounts }: Pick<Office, 'accounts'>, isSent: boolean, now: Date) {
  accounts.db.run(
    `INSERT INTO mail_day (day, sent, failed) VALUES (?, ?, ?)
     ON CONFLICT DO UPDATE SET sent = sent + excluded.sent, failed = failed + excluded.failed`,
    now.toISOString().slice(0, 10),
    Number(isSent),
    Number(!isSent),
  )
}

export function mailMeter(office: Pick<Office, 'accounts'>, now: Date): MailMeter {
  const { limit, pauseAt } = operatorSettings(office).mail ?? { limit: USUAL_LIMIT, pauseAt: 0 }
  // Today is `dayAt(0)`, the oldest day shown `dayAt(13)`; written as YYYY-MM-DD, days compare
  // rightly as text in SQL.
  const dayAt = (back: number) => new Date(now.getTime() - back * DAY).toISOString().slice(0, 10)
  const known = new Map(
    office.accounts.db
      .all<{ day: string; sent: number; failed: number }>(
        'SELECT day, sent, failed FROM mail_day WHERE day >= ?',
        dayAt(SHOWN_DAYS - 1),
      )
      .map(row => [row.day, row]),
  )
  const days = Array.from({ length: SHOWN_DAYS }, (_, index) => dayAt(SHOWN_DAYS - 1 - index)).map(
    day => known.get(day) ?? { day, sent: 0, failed: 0 },
  )
  // The list runs from oldest to newest, so its last entry is today.
  const { sent = 0, failed = 0 } = days.at(-1) ?? {}
  return { sent, limit, failed, paused: pauseAt > 0 && sent >= pauseAt, pauseAt, days }
}
