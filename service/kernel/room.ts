import { statSync } from 'node:fs'
import { join } from 'node:path'
import { todayBd } from '../../model/dates'
import type { ChangeCall, ReadCall } from './call'
import type { Company } from './company'
import { refuse } from './refusal'

type Inside = Pick<ReadCall, 'company' | 'office'>

const GB = 1024 ** 3
/** Letters that a full company still takes at once, so that nobody is kept from checking in, deciding or deleting. */
const SMALL = 100_000
const FILE_BYTES = 'files:bytes'
/** What a full company's records still grow by in a day: 10,000 people write some 10 MB. */
const MOST_GROWN = GB / 2
/** Of that, for applicants, tools and others from outside: they never keep people at work from saving. */
const SHARE_OUTSIDE = 0.5
const GROWN = 'records on '

/** Refuses what would make a company larger than its operator lets it be, or take more than a share of that. */
export function checkRoom(inside: Inside, more: number, share = 1) {
  if (!hasRoom(inside, more, share))
    refuse(
      `Your company's ${inside.office.settings.roomForCompany} GB are full. Delete files that nobody needs, which makes room within two days, or ask whoever runs VexoKX for more.`,
    )
}

function hasRoom({ company, office }: Inside, more: number, share = 1) {
  const records = statSync(join(company.folder, 'company.db')).size
  return records + fileBytes(company) + more <= office.settings.roomForCompany * share * GB
}

export function checkRoomForChange(call: Inside, values: unknown[]) {
  if (JSON.stringify(values).length > SMALL) checkRoom(call, 0)
}

/**
 * What is sent may be small and copy something large, or come all day long: a full company would fill the disk that all share
 * before whoever runs it can look. While there is room, years of records may come in on one day.
 */
export function checkGrowth(call: ChangeCall) {
  if (hasRoom(call, 0)) return
  const { db } = call.company
  const day = GROWN + todayBd(call.now)
  const began = counted(call.company, day)
  const { bytes } = db.get<{ bytes: number }>(
    'SELECT page_count * page_size AS bytes FROM pragma_page_count, pragma_page_size',
  ) as { bytes: number }
  if (began === undefined) {
    forgetGrowth(db)
    db.run('INSERT INTO counter (name, value) VALUES (?, ?)', day, bytes)
    return
  }
  if (bytes - began > MOST_GROWN * (call.caller.way === 'member' ? 1 : SHARE_OUTSIDE))
    refuse(
      `Your company's ${call.office.settings.roomForCompany} GB are full, and it has saved as much today as it still can. Go on tomorrow, or ask whoever runs VexoKX for more room now.`,
      'wait',
    )
}

/** A newer version may need more room for the same records. */
export const forgetGrowth = (db: Company['db']) =>
  db.run('DELETE FROM counter WHERE name LIKE ?', `${GROWN}%`)

/** How much a company's files take: counted as they come, and anew with each sweep, which knows what went. */
export const fileBytes = (company: Company) => counted(company, FILE_BYTES) ?? 0

const counted = ({ db }: Company, name: string) =>
  db.get<{ value: number }>('SELECT value FROM counter WHERE name = ?', name)?.value

export const addFileBytes = ({ db }: Company, more: number) =>
  db.run(
    'INSERT INTO counter (name, value) VALUES (?, ?) ON CONFLICT DO UPDATE SET value = value + excluded.value',
    FILE_BYTES,
    more,
  )
