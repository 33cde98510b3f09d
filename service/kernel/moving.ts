import {
  appendFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'
import type { Accounts } from './accounts'
import { companyFolder, hasMoved, movedFrom, moveNoteOf } from './company-folder'
import { keyMark } from './company-key'
import { ERASED_ELSEWHERE, packErased } from './deletions'
import { publicNumber } from './ids'
import type { Office } from './office'
import { refuse } from './refusal'
import type { Settings } from './settings'

type Place = Pick<Settings, 'data' | 'masterKey'>

/** Lies in a company's folder, and so in its copies: a line for each cell that it moved to. */
export const MOVES = 'moves'

/** How often it moved; of the first time, older versions left no more than what they packed. */
export function movesOf(folder: string) {
  const [moves, packed] = [MOVES, ERASED_ELSEWHERE].map(name => join(folder, name)) as [string, string]
  const lines = existsSync(moves) ? readFileSync(moves, 'utf8').split('\n').length - 1 : 0
  return lines + Number(existsSync(packed))
}

/** Lets a company go to another cell; answers where its folder waits to be taken there, and how HAProxy finds it then. */
export async function moveAway(
  { settings, accounts }: Pick<Office, 'settings' | 'accounts'>,
  company: number,
  cell: string,
) {
  const { data, masterKey, cells } = settings
  const folder = companyFolder(data, company)
  const waiting = join(movedFrom(data), String(company))
  // asked once more, such as by somebody who lost its line
  const isWaiting = !existsSync(folder) && existsSync(waiting)
  const mark =
    keyMark(isWaiting ? waiting : folder, masterKey) ||
    refuse(
      `There is no company ${company} in ${data}. If it moved before this machine was set up, give its line in cells.map instead: npm run move -- '<line>'.`,
    )
  if (!cells.has(cell))
    refuse(
      `Say to which cell: npm run move -- ${company} <cell>. VKX_CELLS has ${[...cells.keys()].join(', ') || 'none'}.`,
    )
  const line = `^(${waysTo(accounts, company).join('|')})$ ${cell}`
  if (isWaiting) return { waiting, line }
  if (existsSync(waiting)) refuse(`${waiting} is there already. Take it away first.`)
  mkdirSync(movedFrom(data), { recursive: true, mode: 0o700 })
  // before the note, by which a later restore leaves the company out
  await packErased(settings, company)
  writeFileSync(moveNoteOf(data, company), mark, { mode: 0o600, flush: true })
  // first, as a company that accounts list and whose folder isn't here counts as missing
  accounts.forgetMoved(company)
  appendFileSync(join(folder, MOVES), `${cell}\n`, { mode: 0o600, flush: true })
  renameSync(folder, waiting)
  return { waiting, line }
}

/**
 * Keeps the number and the careers addresses of a company that moved before this machine was set up, and that no copy here
 * tells of; by the line that `moveAway` printed then. Answers its number, and nothing where this is no such line.
 */
export function noteMoved(
  { settings: { data, cells }, accounts }: Pick<Office, 'settings' | 'accounts'>,
  line: string,
) {
  const [, digits, sites, cell = ''] =
    /^\^\(([0-9a-z]+)\|id:[0-9a-f]{8}((?:\|site:[a-z0-9-]+)*)\)\$\s+(\S+)$/.exec(line.trim()) ?? []
  if (!digits) return undefined
  const company = Number.parseInt(digits, 36)
  if (!cells.has(cell)) refuse(`This line leads to ${cell}, which isn't among the other cells in VKX_CELLS.`)
  if (existsSync(companyFolder(data, company)))
    refuse(`Company ${company} is in ${data}: npm run move -- ${company} <cell> lets it go.`)
  mkdirSync(movedFrom(data), { recursive: true, mode: 0o700 })
  if (!hasMoved(data, company)) writeFileSync(moveNoteOf(data, company), '', { mode: 0o600, flush: true })
  accounts.forgetMoved(company)
  for (const site of sites?.split('|site:').slice(1) ?? []) accounts.claimSite(site, company)
  return company
}

/** By its links, by its applicants' pages and receipts, and by each address that its careers page ever had. */
const waysTo = (accounts: Accounts, company: number) => [
  company.toString(36),
  `id:${publicNumber(company)}`,
  ...accounts.sitesOf(company).map(slug => `site:${slug}`),
]

/** Those in a copy that work elsewhere since; one whose folder is here again isn't among them. */
export function movedSince({ data, masterKey }: Place, copy: string) {
  if (!existsSync(movedFrom(data))) return []
  return readdirSync(movedFrom(data))
    .filter(name => name.endsWith('.key'))
    .map(name => Number.parseInt(name, 10))
    .filter(company => !existsSync(companyFolder(data, company)) && existsSync(companyFolder(copy, company)))
    .filter(company => {
      const mark = readFileSync(moveNoteOf(data, company), 'utf8')
      // none where only its line was known: from then on, nobody else gets its number
      return !mark || mark === keyMark(companyFolder(copy, company), masterKey)
    })
}

/** From now on copies bring it back again. */
export const noteArrived = ({ data }: Place, company: number) =>
  rmSync(moveNoteOf(data, company), { force: true })
