import type { AppGate } from '../../model/operator/methods'
import type { Office } from './office'

const DAY = 86_400_000
/** Anybody can name any build: a list that no honest phones fill. */
const MOST = 500

/** Counts the phones that were told to update, for a day. */
export function noteRefusedBuild(
  { accounts: { db } }: Office,
  { build, now }: { build: string; now: number },
) {
  const at = new Date(now).toISOString()
  db.run('DELETE FROM refused_build WHERE last < ?', new Date(now - DAY).toISOString())
  db.run(
    `INSERT INTO refused_build (build, hour, count, last)
     SELECT @build, @hour, 1, @at WHERE (SELECT COUNT(*) FROM refused_build) < @most
     ON CONFLICT DO UPDATE SET count = count + 1, last = excluded.last`,
    { build, hour: at.slice(0, 13), at, most: MOST },
  )
}

export const refusedBuilds = ({ accounts: { db } }: Office, now: Date): AppGate['refused'] =>
  db.all(
    `SELECT build AS client, SUM(count) AS n, MAX(last) AS last FROM refused_build
     WHERE last >= ? GROUP BY build ORDER BY last DESC`,
    new Date(now.getTime() - DAY).toISOString(),
  )
