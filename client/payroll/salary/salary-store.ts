import { useSyncExternalStore } from 'react'
import { toast } from 'sonner'
import { monthStart, monthYear, todayBd } from '../../../model/dates'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import type { SalaryMonth } from '../../../model/payroll/salary-month'
import { plural } from '../../../model/words'
import { errorOr } from '../../core/error-texts'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { watchAreas } from '../../core/live'
import { rpc, withIdem } from '../../core/rpc'
import { uuid } from '../../core/uuid'
import { isUnsettledSave } from '../../ui/use-idempotent-submit'
import { broughtUpToDate, lineDraft, type WorkingLine, workingLine } from './working-line'

/** The month that somebody works on; it outlives the page, with what they haven't saved. */
export interface Salary {
  month: string
  /** nothing until it has loaded */
  answer?: SalaryMonth
  lines: WorkingLine[]
  /** taken off the month here */
  off: { id: string; rev: number }[]
  /** somebody changed it here: a month that was only filled in can be left without asking */
  touched: boolean
  busy: '' | 'save' | 'make'
  error: string
}

const emptyMonth = (month: string): Salary => ({
  month,
  lines: [],
  off: [],
  touched: false,
  busy: '',
  error: '',
})

/** People are usually paid after their month. */
export const lastMonth = () => monthStart(todayBd(), -1).slice(0, 7)

let salary = emptyMonth(lastMonth())
const changes = listeners()

onIdentityChange(() => show(emptyMonth(lastMonth())))

export const useSalary = () => useSyncExternalStore(subscribe, () => salary)

/** The sheet differs from what is saved. */
export const isDirty = ({ answer, touched }: Salary) => touched || Boolean(answer?.from)

function subscribe(listener: () => void) {
  const stopListening = changes.add(listener)
  const stopWatching = watchAreas(['payroll'], () => void refresh())
  if (!salary.answer && !salary.error) void openMonth(salary.month)
  return () => {
    stopListening()
    stopWatching()
  }
}

function show(next: Salary) {
  salary = next
  changes.tell()
}

/** Leaves the month that was open, with whatever wasn't saved. */
export async function openMonth(month: string) {
  const opened = emptyMonth(month)
  show(opened)
  try {
    const answer = await rpc('legacy:apiPayLoad', month)
    if (salary === opened) take(answer)
  } catch (error) {
    if (salary === opened) show({ ...opened, error: errorOr(error, 'Something went wrong.') })
  }
}

/** Shows what others did, and what an approval or a change of profiles led to. */
export async function refresh() {
  const { month, busy, answer: before } = salary
  if (busy || !before) return
  const answer = await rpc('legacy:apiPayLoad', month).catch(() => undefined)
  if (answer && salary.month === month && !salary.busy) take(answer)
}

function take(answer: SalaryMonth) {
  // once others saved the month, their sheet stands
  const off = answer.saved ? salary.off.filter(({ rev }) => rev) : salary.off
  const gone = new Set(off.map(({ id }) => id))
  const lines = broughtUpToDate(salary.lines, answer.lines, gone, Boolean(answer.from))
  // lines that somebody works on are as old as they were
  const filledAt = lines.some(({ isChanged }) => isChanged) && salary.answer?.filledAt
  show({ ...salary, answer: { ...answer, ...(filledAt && { filledAt }) }, lines, off, error: '' })
}

export const changeLines = (change: (lines: WorkingLine[]) => WorkingLine[]) =>
  show({ ...salary, lines: change(salary.lines), touched: true })

export const changeLine = (key: string, change: (line: WorkingLine) => WorkingLine) =>
  changeLines(lines => lines.map(line => (line.key === key ? change(line) : line)))

/** Not paid this month; gives back what undoes it. */
export function takeOff(line: WorkingLine) {
  const place = salary.lines.indexOf(line)
  show({
    ...salary,
    lines: salary.lines.filter(one => one !== line),
    off: line.id ? [...salary.off, { id: line.id, rev: line.rev }] : salary.off,
    touched: true,
  })
  return () =>
    show({
      ...salary,
      lines: salary.lines.toSpliced(place, 0, line),
      off: salary.off.filter(({ id }) => id !== line.id),
      touched: true,
    })
}

export const keepProfiles = (emps: PayProfile[]) => {
  if (salary.answer) show({ ...salary, answer: { ...salary.answer, emps } })
}

/** A save of which nobody knows whether it went through: the same lines go again under its key, so that they can't be saved twice. */
let unsettled: { key: string; lines: WorkingLine[] } | undefined

export async function saveMonth(make = false) {
  const { month, answer, lines, off, busy } = salary
  if (busy || !answer) return
  const sent = answer.saved ? lines.filter(({ isChanged }) => isChanged) : lines
  show({ ...salary, busy: make ? 'make' : 'save' })
  const { key } = unsettled?.lines === lines ? unsettled : { key: uuid() }
  try {
    const next = await withIdem(key, () =>
      rpc('legacy:apiPaySave', month, {
        ...{ run: answer.run?.run ?? 0, lines: sent.map(lineDraft), off, make },
        ...(!answer.saved && { filledAt: answer.filledAt }),
      }),
    )
    if (salary.month !== month) return
    settle(next, lines, off)
    toast.success(next.made ? madeText(next.made) : `Saved ${monthYear(month)}.`)
  } catch (error) {
    unsettled = isUnsettledSave(error) ? { key, lines } : undefined
    if (salary.month === month) show({ ...salary, busy: '' })
    toast.error(`${make ? 'File not made' : 'Not saved'}: ${errorOr(error, 'Something went wrong.')}`)
  }
}

/** What was typed while the save was on its way isn't saved yet. */
function settle(answer: SalaryMonth, sent: WorkingLine[], off: Salary['off']) {
  const known = new Set(sent)
  const revs = new Map(answer.lines.map(({ id, rev }) => [id, rev]))
  const typedSince = new Map(
    salary.lines
      .filter(line => line.isChanged && !known.has(line) && line.id)
      .map(line => [line.id, { ...line, rev: revs.get(line.id) ?? 0 }]),
  )
  const offSince = salary.off.filter(one => !off.includes(one))
  const gone = new Set(offSince.map(({ id }) => id))
  show({
    ...salary,
    answer,
    lines: answer.lines
      .filter(({ id }) => !gone.has(id))
      .map(line => typedSince.get(line.id) ?? workingLine(line)),
    off: offSince,
    touched: typedSince.size > 0 || gone.size > 0,
    busy: '',
    error: '',
  })
}

const madeText = ({ n, zero }: { n: number; zero: number }) =>
  `Made ${plural(n, 'eTDS file')}, one per person${zero ? ` (${zero} at ৳0)` : ''}, kept in Documents. Download each one and upload it in eTDS › Salary TDS.`
