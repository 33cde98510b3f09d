import type { AppGate } from '../../model/operator/methods'
import type { Accounts } from './accounts'
import type { Office } from './office'

const DAY = 86_400_000
/** Anybody can name any build: how many are listed, and how many of them one address may bring in a day. */
const MOST = { ofAll: 500, ofSender: 20 }

/** Counts the phones that were told to update, for a day. */
export function noteRefusedBuild(
  { accounts }: Office,
  { build: named, ip, now }: { build: string; ip: string; now: number },
) {
  const { db } = accounts
  const at = new Date(now).toISOString()
  const build = named.replace(/\/0+(?=\d)/, '/')
  db.run('DELETE FROM refused_build WHERE last < ?', new Date(now - DAY).toISOString())
  if (!db.get('SELECT 1 FROM refused_build WHERE build = ?', build) && !mayBegin(accounts, ip, now)) return
  db.run(
    `INSERT INTO refused_build (build, hour, count, last) VALUES (?, ?, 1, ?)
     ON CONFLICT DO UPDATE SET count = count + 1, last = excluded.last`,
    build,
    at.slice(0, 13),
    at,
  )
}

/** For a build that isn't listed yet. */
function mayBegin(accounts: Accounts, ip: string, now: number) {
  const { listed } = accounts.db.get<{ listed: number }>(
    'SELECT COUNT(DISTINCT build) AS listed FROM refused_build',
  ) ?? { listed: 0 }
  return (
    listed < MOST.ofAll &&
    accounts.allows(`refused builds ${ip}`, MOST.ofSender, { minutes: 1440 }, new Date(now))
  )
}

export const refusedBuilds = ({ accounts: { db } }: Office, now: Date): AppGate['refused'] =>
  db.all(
    `SELECT build AS client, SUM(count) AS n, MAX(last) AS last FROM refused_build
     WHERE last >= ? GROUP BY build ORDER BY last DESC`,
    new Date(now.getTime() - DAY).toISOString(),
  )
