import { useEffect, useSyncExternalStore } from 'react'
import { toast } from 'sonner'
import { monthLater, monthYear, todayBd } from '../../../model/dates'
import type { SalaryMonth, SheetLine } from '../../../model/payroll/salary-month'
import { asSent, monthInWords, partInWords } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { errorOr } from '../../core/error-texts'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { watchAreas } from '../../core/live'
import { mergeRows } from '../../core/merge-rows'
import { rpc, withIdem } from '../../core/rpc'
import { uuid } from '../../core/uuid'
import { isUnsettledSave } from '../../ui/use-idempotent-submit'
import { partsBehind } from '../parts-behind'
import { totalsOf } from './sheet-figures'
import { broughtUpToDate, lineDraft, savedAs, type WorkingLine, workingLine } from './working-line'

/** The month that somebody works on; it outlives the page, with what they haven't saved. */
export interface Salary {
  month: string
  /** nothing until it has loaded */
  answer?: Sheet
  /** of a long sheet, no more than the first ones until somebody needs all */
  lines: WorkingLine[]
  /** taken off the month here, as they stood then */
  off: { id: string; rev: number; hasLeft?: boolean }[]
  busy: '' | 'save' | 'make'
  error: string
}

type Sheet = Omit<SalaryMonth, 'emps'>

const emptyMonth = (month: string): Salary => ({
  month,
  lines: [],
  off: [],
  busy: '',
  error: '',
})

/** People are usually paid after their month. */
export const lastMonth = () => monthLater(todayBd(), -1)

let salary = emptyMonth(lastMonth())
/** as it was when it was opened last: what was asked for before that, perhaps in another company, is no answer any more */
let opening: Salary | undefined
const changes = listeners()

onIdentityChange(() => {
  opening = undefined
  show(emptyMonth(lastMonth()))
})

export const useSalaryPage = () => useSyncExternalStore(subscribe, () => salary)

/** For what shows everybody's line: Home does with what they come to. */
export function useWholeSalary() {
  useEffect(() => {
    readers++
    void readRest()
    return () => void readers--
  }, [])
  return useSalaryPage()
}
let readers = 0

/** Nobody's line is missing. */
export const isWhole = ({ answer }: Salary) => answer !== undefined && !answer.rest

/** What it comes to; the service knows that of a saved one before all lines are here. */
export function sheetTotals(salary: Salary) {
  const { answer, lines } = salary
  if (isWhole(salary)) return { people: lines.length, ...totalsOf(lines) }
  return answer?.saved ? answer.run?.totals : undefined
}

/** Somebody changed it here: a month that was only filled in can be left without asking. */
export const isTouched = ({ lines, off }: Salary) =>
  off.length > 0 || lines.some(({ isChanged }) => isChanged)

/** The sheet differs from what is saved. */
export const isDirty = (salary: Salary) => isTouched(salary) || Boolean(salary.answer?.from)

let listening = 0
let stopWatching = () => {}

/** Many parts of the page show the month; one read of it is enough for all of them. */
function subscribe(listener: () => void) {
  const stopListening = changes.add(listener)
  if (!listening++) stopWatching = watchAreas(['payroll'], () => void refresh())
  if (!salary.answer && !salary.error && salary !== opening) void openMonth(salary.month)
  return () => {
    stopListening()
    if (!--listening) stopWatching()
  }
}

function show(next: Salary) {
  salary = next
  changes.tell()
}

/** Leaves the month that was open, with whatever wasn't saved. */
export async function openMonth(month: string) {
  const opened = emptyMonth(month)
  opening = opened
  show(opened)
  try {
    const answer = await readSheet(month)
    if (salary === opened) take(answer)
    await readRest()
  } catch (error) {
    if (opening === opened) show({ ...salary, error: errorOr(error, 'Something went wrong.') })
  }
}

/** The lines that didn't come with the first ones, where somebody needs them. */
export function readRest() {
  if (!rest || rest.of !== opening) {
    const reading = { of: opening, done: showRest() }
    rest = reading
    void reading.done.finally(() => {
      if (rest === reading) rest = undefined
    })
  }
  return rest.done
}
let rest: { of: typeof opening; done: Promise<void> } | undefined

async function showRest() {
  const { month, answer } = salary
  const opened = opening
  if (!answer?.rest || !needsAll(answer)) return
  if (salary.error) show({ ...salary, error: '' })
  try {
    const whole = await withRest(month, answer)
    if (opening === opened) take(whole)
  } catch (error) {
    if (opening === opened) show({ ...salary, error: errorOr(error, 'Something went wrong.') })
  }
}

/** For what is done with all of them at once, wherever that is. */
export async function allLines() {
  readers++
  try {
    await readRest()
  } finally {
    readers--
  }
  // some of them alone would pass for everybody
  if (!isWhole(salary)) throw new Error(salary.error)
  return salary.lines
}

/** Of a month that nobody saved, nobody else knows what its lines come to. */
const needsAll = ({ saved }: Sheet) => readers > 0 || !saved || isTouched(salary)

/** Goes to another month; what isn't saved is only left behind when somebody says so. */
export function moveToMonth(month: string) {
  if (salary.busy || month === salary.month) return
  if (!isTouched(salary)) return void openMonth(month)
  toast(`Changes to ${monthYear(salary.month)} are not saved.`, {
    action: { label: 'Discard', onClick: () => void openMonth(month) },
  })
}

/** Shows what others did, and what an approval or a change of profiles led to. */
export async function refresh() {
  await rest?.done
  const { month, busy, answer: before } = salary
  const opened = opening
  if (busy || !before) return
  const answer = await read(month, before).catch(() => undefined)
  if (answer && opening === opened && !salary.busy) take(answer)
}

/** As much of a month as is needed; of one that is known, only what changed is asked for. */
async function read(month: string, before: Sheet) {
  const sheet = await readSheet(month, before)
  return needsAll(sheet) ? withRest(month, sheet) : sheet
}

async function readSheet(month: string, before?: Sheet): Promise<Sheet> {
  const known = before?.rest ? '' : (before?.mark ?? '')
  const { isPart, emps: _emps, ...sheet } = monthInWords(await rpc('legacy:apiPayLoad', month, known, true))
  if (!isPart || !before) return sheet
  const { known: lines, added } = mergeRows(before.lines, sheet.lines)
  return {
    ...{ missing: before.missing ?? [], ...sheet },
    ...{ hist: { ...before.hist, ...sheet.hist }, lines: [...lines, ...added] },
  }
}

async function withRest(month: string, { rest, ...first }: Sheet): Promise<Sheet> {
  if (!rest) return first
  const parts = await partsBehind(first, rest, async after =>
    partInWords(await rpc('payroll.lines.page', month, after)),
  )
  if (!parts) return withRest(month, await readSheet(month))
  const all = [first, ...parts]
  const [gap] = all.flatMap(part => part.gap ?? []).sort()
  return {
    ...first,
    lines: all.flatMap(({ lines }) => lines),
    missing: all.flatMap(({ missing = [] }) => missing),
    hist: Object.assign({}, ...all.map(({ hist }) => hist)),
    ...(gap && { gap }),
  }
}

function take(answer: Sheet) {
  if (answer.run?.status === 'approved') leaveChanges()
  const off = salary.off.filter(one => isStillOff(one, answer.lines))
  const gone = new Set(off.map(({ id }) => id))
  const now = broughtUpToDate(salary.lines, answer.lines, gone, Boolean(answer.from))
  // the very same list where nothing changed: what thousands of lines come to isn't worked out again
  const isSame = now.length === salary.lines.length && now.every((line, at) => line === salary.lines[at])
  const lines = isSame ? salary.lines : now
  // lines that somebody works on are as old as they were
  const { filledAt, daysKnownIn } = (lines.some(({ isChanged }) => isChanged) && salary.answer) || answer
  show({
    ...salary,
    answer: { ...answer, ...(filledAt && { filledAt }), ...(daysKnownIn !== undefined && { daysKnownIn }) },
    ...{ lines, off, error: '' },
  })
}

/** A locked month shows what was approved, and nothing else. */
function leaveChanges() {
  if (isTouched(salary))
    toast.warning(`${monthYear(salary.month)} was approved meanwhile, without your unsaved changes.`, LONG)
  salary = { ...salary, lines: [], off: [] }
}

/** Whoever takes somebody off a month decided on the line that they saw. */
function isStillOff({ id, rev }: Salary['off'][number], lines: SheetLine[]) {
  const line = lines.find(one => one.id === id)
  if (line && line.rev !== rev)
    toast.warning(
      `${line.name} is on the sheet again: somebody else saved their line meanwhile. Look at it once more.`,
      LONG,
    )
  return line?.rev === rev
}

const LONG = { duration: 10_000 }

export function changeLines(change: (lines: WorkingLine[]) => WorkingLine[]) {
  const lines = change(salary.lines)
  // whoever is on it again isn't taken off any more
  const off = salary.off.filter(({ id }) => !lines.some(line => line.id === id))
  show({ ...salary, lines, off })
}

export const changeLine = (key: string, change: (line: WorkingLine) => WorkingLine) =>
  changeLines(lines => lines.map(line => (line.key === key ? change(line) : line)))

/** Not paid this month; gives back what undoes it. */
export function takeOff(line: WorkingLine, { hasLeft = false } = {}) {
  const place = salary.lines.indexOf(line)
  const known = salary.answer?.lines.find(({ id }) => line.id && id === line.id)
  show({
    ...salary,
    lines: salary.lines.filter(one => one !== line),
    off: known ? [...salary.off, { id: line.id, rev: known.rev, hasLeft }] : salary.off,
  })
  return () =>
    show({
      ...salary,
      // they may have been added again since
      lines: salary.lines.filter(one => !line.id || one.id !== line.id).toSpliced(place, 0, line),
      off: salary.off.filter(({ id }) => id !== line.id),
    })
}

/** Those with a profile who aren't paid this month; whoever was only taken off here as their line stood. */
export function notPaid({ answer, lines, off }: Salary): SheetLine[] {
  const paid = new Set([...lines, ...off.filter(({ hasLeft }) => hasLeft)].map(({ id }) => id))
  // whoever was added and saved since stands among the lines as well
  const known = new Map([...(answer?.missing ?? []), ...(answer?.lines ?? [])].map(line => [line.id, line]))
  return [...known.values()].filter(({ id }) => !paid.has(id))
}

/** Pays somebody after all who was taken off here, as their line stood; gives back what names it on the screen. */
export function putBack(known: SheetLine) {
  const line = workingLine(known, Boolean(salary.answer?.from))
  const off = salary.off.filter(({ id }) => id !== known.id)
  show({ ...salary, lines: [...salary.lines, line], off })
  return line.key
}

/** A save of which nobody knows whether it went through: the same lines go again under its key, so that they can't be saved twice. */
let unsettled: { key: string; lines: WorkingLine[]; make: boolean } | undefined

export async function saveMonth(make = false) {
  const { month, answer, lines, off, busy } = salary
  const opened = opening
  // who isn't there yet would be paid nothing
  if (busy || !answer || answer.rest) return
  const sent = answer.saved ? lines.filter(({ isChanged }) => isChanged) : lines
  show({ ...salary, busy: make ? 'make' : 'save' })
  const isSameAgain = unsettled?.lines === lines && unsettled.make === make
  const key = (isSameAgain && unsettled?.key) || uuid()
  try {
    const { made } = await withIdem(key, () =>
      rpc(
        'legacy:apiPaySave',
        month,
        {
          ...{ run: answer.run?.run ?? 0, lines: sent.map(line => asSent(lineDraft(line))), make },
          off: off.map(({ id, rev }) => ({ id, rev })),
          ...(!answer.saved && { filledAt: answer.filledAt, daysKnownIn: answer.daysKnownIn }),
        },
        true,
      ),
    )
    const next = await read(month, answer).catch(() => undefined)
    if (opening !== opened) return
    if (next) settle(next, sent, off)
    else show({ ...salary, busy: '' })
    toast.success(made ? madeText(made) : `Saved ${monthYear(month)}.`)
  } catch (error) {
    unsettled = isUnsettledSave(error) ? { key, lines, make } : undefined
    if (opening === opened) show({ ...salary, busy: '' })
    toast.error(`${make ? 'File not made' : 'Not saved'}: ${errorOr(error, 'Something went wrong.')}`)
    // where somebody else was first, it shows what they did
    if (!unsettled) void refresh()
  }
}

/** What was typed while the save was on its way isn't saved yet. */
function settle(answer: Sheet, sent: WorkingLine[], off: Salary['off']) {
  const before = new Map(sent.map(line => [line.key, line]))
  const unsent = salary.lines
    .filter(line => line.isChanged && before.get(line.key) !== line)
    .map(line => {
      const saved = savedAs(before.get(line.key), answer.lines)
      return saved ? { ...line, id: saved.id, rev: saved.rev } : line
    })
  const gone = salary.off
    .filter(one => !off.includes(one))
    .map(one => ({ ...one, rev: savedAs(before.get(one.id), answer.lines)?.rev ?? one.rev }))
  salary = { ...salary, lines: unsent, off: gone, busy: '' }
  take(answer)
}

const madeText = ({ n, zero }: { n: number; zero: number }) =>
  `Made ${plural(n, 'eTDS file')}, one per person${zero ? ` (${zero} at ৳0)` : ''}, kept in Documents. Download each one and upload it in eTDS › Salary TDS.`
