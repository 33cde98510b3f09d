import type { ClientErrorGroup } from '../../model/operator/methods'
import type { Office } from '../kernel/office'

const WEEK = 7 * 86_400_000

/** Faults of the app in the last 30 days, one row for each: the latest first. */
export function clientErrors({ accounts }: Office, now: Date) {
  const { total7 } = accounts.db.get<{ total7: number | null }>(
    'SELECT SUM(count) AS total7 FROM client_error WHERE last >= ?',
    new Date(now.getTime() - WEEK).toISOString(),
  ) ?? { total7: 0 }
  // Beside one MAX, SQLite takes all other columns from the row that has it. Strangers and each company take turns, the latest
  // of each first: whoever invents faults fills the list with them for nobody else.
  const rows = accounts.db.all<Omit<ClientErrorGroup, 'company'> & { number: number }>(`
    WITH found AS (SELECT fault, SUM(count) AS n, COUNT(DISTINCT NULLIF(company || ' ' || person, '0 ')) AS people,
      rowid AS latest,
      -- strangers may have reported it since
      IFNULL((SELECT company FROM client_error AS one WHERE one.fault = all_of.fault AND company ORDER BY last DESC LIMIT 1), 0)
        AS number,
      (SELECT MIN(first) FROM client_error AS one WHERE one.fault = all_of.fault) AS first, MAX(last) AS last
    FROM client_error AS all_of GROUP BY fault),
    placed AS (SELECT *, ROW_NUMBER() OVER (PARTITION BY number ORDER BY last DESC) AS place FROM found),
    shown AS (SELECT * FROM placed ORDER BY place, last DESC LIMIT 200)
    SELECT shown.fault AS id, msg, n, people, number, page, platform, build, shown.first, shown.last, stack, ua
    FROM shown JOIN client_error ON client_error.rowid = latest ORDER BY shown.last DESC
  `)
  return {
    total7: total7 ?? 0,
    items: rows.map(({ number, ...row }): ClientErrorGroup => {
      const company = number ? accounts.outline(number)?.name : undefined
      return { ...row, ...(company && { company }) }
    }),
  }
}
