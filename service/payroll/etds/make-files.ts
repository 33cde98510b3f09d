import { zipSync } from 'fflate'
import { monthYear } from '../../../model/dates'
import type { FileData } from '../../../model/kernel/files'
import { checkSalaryLine, incomeIn } from '../../../model/payroll/salary-line'
import { attachEtdsFiles } from '../../compliance'
import { Documents, fileDocument, ownFile } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { MB, type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { XLSX } from '../../kernel/workbook'
import { logDisclosure, logFileDisclosure } from '../../people'
import { Runs, type StoredLine, type StoredRun } from '../months/month-records'
import { countedLines, currentRun, linesOf, runsOf } from '../months/runs'
import { allProfiles } from '../profiles/all-profiles'
import { wholeNumbers } from '../profiles/numbers'
import { Profiles } from '../profiles/profile-records'
import { etdsFile } from './etds-file'

/** One person's file, made anew: it says what is saved now. */
export function oneEtdsFile(call: ReadCall, profile: string, month: string): FileData {
  const line = countedLines(call).first({ profile, month })
  if (!line) return refuse('No salary is saved for them in this month.')
  checkCanBeDeclared(call, [line])
  const { name, bytes } = fileOf(call, line)
  return { name, mime: XLSX, b64: Buffer.from(bytes).toString('base64') }
}

const fileOf = (call: ReadCall, line: StoredLine) => etdsFile(line, tinOf(call, line))

/** Whoever gets their TIN only after a month was approved is declared with it all the same. */
const tinOf = (call: ReadCall, { tin, profile }: StoredLine) =>
  tin ? call.unseal(tin) : wholeNumbers(call, call.records(Profiles).need(profile)).tin

/** How many files a month makes, and how many of them declare no tax; refused where one can't be declared. */
export function filesToMake(call: ReadCall, { id, changedIn }: Rec<StoredRun>) {
  const lines = declaredLines(call, id)
  checkCanBeDeclared(call, lines)
  return { of: changedIn, made: { n: lines.length, zero: lines.filter(({ tax }) => !tax).length } }
}

/** Whoever got nothing but an advance has no income yet. */
const declaredLines = (call: ReadCall, run: string) =>
  linesOf(call, run).filter(line => !line.total || incomeIn(line) > 0)

/** What the tax office's website would turn away, or take for somebody else's. */
function checkCanBeDeclared(call: ReadCall, lines: StoredLine[]) {
  if (!lines.length) refuse('Nobody is on this month’s sheet.')
  const taken = new Set<string>()
  for (const line of lines) {
    const tin = tinOf(call, line)
    const problem = checkSalaryLine({ ...line, tin }, { strict: true })
    if (problem) refuse(`${line.name}: ${problem}`)
    if (taken.has(tin)) refuse(`${line.name}: same TIN as another row.`)
    taken.add(tin)
  }
}

/** Whoever opens somebody's slip has seen their numbers, and who opens a month's files everybody's TIN. */
export function noteFilesOpened(call: ChangeCall, document: string) {
  const { personId, title } = call.records(Documents).need(document)
  if (personId && personId !== call.actor?.id) logDisclosure(call, personId, 'TIN and account number', title)
  const run = call
    .records(Runs)
    .find()
    .find(({ files }) => files?.document === document)
  if (!run) return
  const profiles = allProfiles(call)
  const people = linesOf(call, run.id).map(({ profile }) => profiles.get(profile)?.person || profile)
  logFileDisclosure(call, people, 'TIN', `eTDS files, ${monthYear(run.month)}`)
}

/** All files of a month go into Documents together; thousands would hide what else lies there. */
export const makeEtdsFiles = job<{ month: string }, ReceivedFile | undefined>('payroll.etds', {
  async prepare(call, { month }) {
    const run = currentRun(call, month)
    if (!run) return undefined
    const files = declaredLines(call, run.id).map(line => fileOf(call, line))
    const taken = new Map<string, number>()
    const named = files.map(({ name, bytes }) => {
      const count = (taken.get(name) ?? 0) + 1
      taken.set(name, count)
      return [count > 1 ? name.replace('.xlsx', ` ${count}.xlsx`) : name, bytes] as const
    })
    const zip = zipSync(Object.fromEntries(named), { level: 0 })
    const b64 = Buffer.from(zip).toString('base64')
    return receiveFile(
      call,
      { name: `eTDS files ${month}.zip`, mime: 'application/zip', b64 },
      { most: 500 * MB },
    )
  },
  run(call, { month }) {
    const run = currentRun(call, month)
    if (!run || !call.prepared) return
    const earlier = runsOf(call, month).findLast(({ files }) => files)
    const document = fileDocument(call, {
      ...ownFile(call, call.prepared, earlier?.files?.document),
      title: `eTDS files, ${monthYear(month)}`,
      type: 'salary',
      personId: '',
      access: 'owners',
      module: 'payroll',
    })
    attachEtdsFiles(call, month, document.id, call.prepared)
    // the month was voided and begun anew: its files tell of this run now
    if (earlier && earlier.id !== run.id) call.records(Runs).change(earlier.id, { files: undefined })
    call.records(Runs).change(run.id, { files: { document: document.id, at: call.now.toISOString() } })
  },
})
