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
/** Ten years of 10,000 people are less. */
const RECORDS_A_DAY = 5 * GB
/** Of that, once the company is full: still a hundred times what so many people write in a day. */
const SHARE_OF_FULL = 0.1
/** And of either for applicants, tools and others from outside: they never keep people at work from saving. */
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
 * What is sent may be small and copy something large, or come all day long: no company fills the disk that all share before
 * whoever runs it can look.
 */
export function checkGrowth(call: ChangeCall) {
  const { db } = call.company
  const day = GROWN + todayBd(call.now)
  const began = counted(call.company, day)
  const { bytes } = db.get<{ bytes: number }>(
    'SELECT page_count * page_size AS bytes FROM pragma_page_count, pragma_page_size',
  ) as { bytes: number }
  if (began === undefined) {
    db.run('DELETE FROM counter WHERE name LIKE ?', `${GROWN}%`)
    db.run('INSERT INTO counter (name, value) VALUES (?, ?)', day, bytes)
    return
  }
  const grown = (bytes - began) / (call.caller.way === 'member' ? 1 : SHARE_OUTSIDE)
  if (grown > RECORDS_A_DAY || (grown > RECORDS_A_DAY * SHARE_OF_FULL && !hasRoom(call, 0)))
    refuse('Your company has saved as much today as it can in a day. Go on tomorrow.', 'wait')
}

/** How much a company's files take: counted as they come, and anew with each sweep, which knows what went. */
const fileBytes = (company: Company) => counted(company, FILE_BYTES) ?? 0

const counted = ({ db }: Company, name: string) =>
  db.get<{ value: number }>('SELECT value FROM counter WHERE name = ?', name)?.value

export const addFileBytes = ({ db }: Company, more: number) =>
  db.run(
    'INSERT INTO counter (name, value) VALUES (?, ?) ON CONFLICT DO UPDATE SET value = value + excluded.value',
    FILE_BYTES,
    more,
  )

export const setFileBytes = ({ db }: Company, bytes: number) =>
  db.run('INSERT OR REPLACE INTO counter (name, value) VALUES (?, ?)', FILE_BYTES, bytes)
