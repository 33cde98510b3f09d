import type { AppGate } from '../../model/operator/methods'
import type { Accounts } from './accounts'
import { report } from './log'
import type { Office } from './office'

const DAY = 86_400_000
/** Anybody can name any build: how many are listed, and how many of them one address may bring in a day. */
const MOST = { ofAll: 500, ofSender: 20 }

interface Refused {
  build: string
  ip: string
}

const EVERY = 10_000
/** More than are listed. */
const MOST_WAITING = 1000

/** Gathers them, and has them written once in a while: anybody can call with an old build as often as they like. */
export class RefusedBuilds {
  private waiting = new Map<string, Refused & { times: number }>()
  private readonly timer = setInterval(() => this.write(), EVERY).unref()

  constructor(private readonly note: (refused: (Refused & { times: number })[]) => Promise<unknown>) {}

  add(refused: Refused) {
    const key = `${refused.build} ${refused.ip}`
    const known = this.waiting.get(key)
    if (known) known.times++
    else if (this.waiting.size < MOST_WAITING) this.waiting.set(key, { ...refused, times: 1 })
  }

  /** With what waits still. */
  stop() {
    clearInterval(this.timer)
    return this.write()
  }

  private async write() {
    const refused = [...this.waiting.values()]
    this.waiting.clear()
    if (refused.length)
      await this.note(refused).catch(error => report('phones that were told to update', error))
  }
}

export const noteRefusedBuilds = (
  office: Office,
  { refused, now }: { refused: (Refused & { times: number })[]; now: number },
) =>
  office.accounts.db.transaction(() => {
    for (const one of refused) noteRefusedBuild(office, { ...one, now })
  })

/** Counts the phones that were told to update, for a day. */
export function noteRefusedBuild(
  { accounts }: Office,
  { build: named, ip, times = 1, now }: Refused & { times?: number; now: number },
) {
  const { db } = accounts
  const at = new Date(now).toISOString()
  const build = named.replace(/\/0+(?=\d)/, '/')
  db.run('DELETE FROM refused_build WHERE last < ?', new Date(now - DAY).toISOString())
  if (!db.get('SELECT 1 FROM refused_build WHERE build = ?', build) && !mayBegin(accounts, ip, now)) return
  db.run(
    `INSERT INTO refused_build (build, hour, count, last) VALUES (?, ?, ?, ?)
     ON CONFLICT DO UPDATE SET count = count + excluded.count, last = excluded.last`,
    build,
    at.slice(0, 13),
    times,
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
