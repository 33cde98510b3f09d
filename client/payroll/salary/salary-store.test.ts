/*
 * Tests the store of the month against a fake service, mostly by playing a second person: a test
 * opens a month, changes lines through the store, swaps `service.month` for what others saved, and
 * reads again. The store is one variable of its module and outlives a test, so opening a month is
 * what clears away the one before. Long sheets have a fake of their own, `answerInParts`, which
 * replaces the usual one and notes what was asked for.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { SalaryMonth, SheetLine } from '../../../model/payroll/salary-month'
import { monthAsSent, type SentSheet } from '../../../model/payroll/short-names'
import { setToken } from '../../core/identity'
import { clearReadCache } from '../../core/read-cache'
import { fakeService } from '../../core/testing'
import {
  allLines,
  changeLine,
  changeLines,
  isTouched,
  lastMonth,
  openMonth,
  putBack,
  refresh,
  saveMonth,
  sheetTotals,
  takeOff,
  useSalaryPage,
  useWholeSalary,
} from './salary-store'
import { blankSalaryLine, typedInto } from './working-line'

/**
 * `vi.mock` is lifted above the imports, so what its factory uses is made by `vi.hoisted`, which
 * runs as early.
 */
const said = vi.hoisted(() => ({ warnings: [] as string[] }))
vi.mock('sonner', () => ({
  toast: Object.assign(() => {}, {
    success() {},
    error() {},
    warning: (text: string) => said.warnings.push(text),
  }),
}))

/**
 * A line as the service holds it, so without the fields that only a line being worked on has. Name
 * and id are the same word, which the tests also hand to `changeLine` as the key. Tests of a month
 * that was only filled in pass 0 for `rev`.
 */
const line = (id: string, basic: number, rev = 1): SheetLine => {
  const { key: _key, auto: _auto, isChanged: _changed, ...empty } = blankSalaryLine()
  return { ...empty, id, name: id, tin: '•••• 9012', amounts: { ...empty.amounts, basic }, rev }
}
const sheet = (lines: SheetLine[], more: Partial<SalaryMonth> = {}) =>
  ({ fy: '2026-07', hist: {}, lines, emps: [], files: [], saved: true, depts: [], ...more }) as SalaryMonth

/** What the service holds, what it was sent, and what happens before a save is answered. */
const service = { month: sheet([]), saves: [] as SentSheet[], meanwhile: () => {}, loses: false }

beforeEach(() => {
  // Refills the same object instead of making a new one, because the fake below reads it at each
  // call.
  Object.assign(service, { month: sheet([]), saves: [], meanwhile: () => {}, loses: false })
  said.warnings = []
  // The arguments are the name, the month and, for a save, the sheet. `meanwhile` runs once the
  // sheet has been sent and before the answer, the gap in which `settle` has to tell sent lines
  // from newer ones.
  fakeService(({ args: [name, , sent] }) => {
    if (name !== 'apiPaySave') return { ok: true, data: monthAsSent(service.month) }
    service.saves.push(sent as SentSheet)
    service.meanwhile()
    return service.loses ? new Error('the line dropped') : { ok: true, data: monthAsSent(service.month) }
  })
})

/**
 * The cache of reads is emptied first, since each test opens the same month and would otherwise
 * risk an earlier test's answer. Read `result.current` afresh after each `act`: the store replaces
 * its object with each change.
 */
async function open(month: SalaryMonth) {
  service.month = month
  clearReadCache()
  const { result } = renderHook(useSalaryPage)
  await act(() => openMonth('2026-11'))
  await waitFor(() => expect(result.current.answer).toBeDefined())
  return result
}
/**
 * Does by hand what the store's watch on payroll does when others change something.
 */
const hearOfChanges = () => {
  clearReadCache()
  return refresh()
}
const type = (key: string, basic: string) => changeLine(key, now => typedInto(now, 'basic', basic, () => 0))
/**
 * Typed amounts are text and those of the service numbers; `Number` makes them comparable, as long
 * as no comma was typed.
 */
const pays = (lines: SheetLine[]) => lines.map(({ name, amounts }) => [name, Number(amounts.basic)])

test('who was taken off a month stays off it, whatever others do, until somebody saves their line', async () => {
  const salary = await open(sheet([line('Rafi', 100, 0), line('Lipi', 200, 0)], { saved: false, from: true }))
  act(() => void takeOff(salary.current.lines[0] as never))
  await act(hearOfChanges)
  expect(pays(salary.current.lines)).toEqual([['Lipi', 200]])

  // Rafi now has rev 1, while the line taken off had 0. `isStillOff` keeps somebody off only at
  // the same rev, so he returns, with one warning.
  service.month = sheet([line('Rafi', 100), line('Lipi', 200)])
  await act(hearOfChanges)
  expect(pays(salary.current.lines)).toEqual([
    ['Rafi', 100],
    ['Lipi', 200],
  ])
  expect(said.warnings).toEqual([expect.stringContaining('Rafi is on the sheet again')])
})

test('who is taken off a month and added again before it is saved stands there as before', async () => {
  const salary = await open(sheet([line('Rafi', 100), line('Lipi', 200)]))
  act(() => void takeOff(salary.current.lines[0] as never))
  expect(isTouched(salary.current)).toBe(true)
  // The line comes back unchanged and leaves `off`, so nothing is left to save. It goes to the
  // end, hence Lipi before Rafi.
  act(() => void putBack(service.month.lines[0] as SheetLine))
  expect(isTouched(salary.current)).toBe(false)
  expect(pays(salary.current.lines)).toEqual([
    ['Lipi', 200],
    ['Rafi', 100],
  ])
})

test('lines that somebody works on are as old as they were when others change something', async () => {
  const unsaved = { saved: false, from: true } as const
  const filled = [line('Rafi', 100, 0), line('Lipi', 200, 0)]
  await open(sheet(filled, { ...unsaved, filledAt: '2026-12-01T04:00:00.000Z' }))
  // One changed line is enough for `take` to keep the earlier `filledAt` for the whole sheet.
  act(() => void type('Lipi', '210'))
  service.month = sheet(filled, { ...unsaved, filledAt: '2026-12-02T04:00:00.000Z' })
  await act(hearOfChanges)
  await act(() => saveMonth())
  // so that a raise of the days between isn't taken for known
  expect(service.saves.at(-1)?.filledAt).toBe('2026-12-01T04:00:00.000Z')
})

test('what is typed, added or taken off while a save is on its way waits for the next one', async () => {
  const salary = await open(sheet([line('Rafi', 100), line('Lipi', 200), line('Mina', 300)]))
  act(() => {
    type('Rafi', '110')
    type('Mina', '310')
  })
  // Rafi and Mina are on their way with 110 and 310 when this runs, and the service ends up with
  // those at rev 2. Rafi's 120 is newer than what was sent, Lipi was not sent at all, and Nadia
  // has no id yet.
  service.meanwhile = () => {
    type('Rafi', '120')
    type('Lipi', '220')
    takeOff(salary.current.lines[2] as never)
    changeLines(all => [...all, { ...blankSalaryLine(), name: 'Nadia' }])
    // Lipi's line was changed by somebody else as well
    service.month = sheet([line('Rafi', 110, 2), line('Lipi', 250, 2), line('Mina', 310, 2)])
  }
  await act(() => saveMonth())
  expect(pays(salary.current.lines)).toEqual([
    ['Rafi', 120],
    ['Lipi', 220],
    ['Nadia', 0],
  ])
  // Lipi's 220 stays, with the 250 of somebody else kept beside it instead of replacing it.
  expect(salary.current.lines[1]?.theirs?.amounts.basic).toBe(250)

  service.meanwhile = () => {}
  await act(() => saveMonth())
  const [, next] = service.saves
  // Rafi goes out at rev 2, since that is this person's own first save. Lipi keeps 1, the line
  // that 220 was typed over, so the service can see that it has changed since.
  expect(next?.lines.map(({ id, rev }) => [id, rev])).toEqual([
    ['Rafi', 2],
    ['Lipi', 1],
    ['', 0],
  ])
  // Mina was taken off at rev 1, but the first save had made it 2. `settle` raises it; otherwise
  // she would count as saved by somebody else and return.
  expect(next?.off).toEqual([{ id: 'Mina', rev: 2 }])
})

test('a save whose answer was lost is no change by somebody else', async () => {
  const salary = await open(sheet([line('Rafi', 100)]))
  act(() => {
    // Typed with a comma, while the service answers 1100: the two must count as the same amount.
    type('Rafi', '1,100')
    changeLine('Rafi', now => typedInto(now, 'tax', '50', () => 0))
    changeLines(all => [...all, { ...blankSalaryLine(), name: 'Nadia', tin: '1234 5678 9012', comment: '' }])
  })
  service.loses = true
  await act(() => saveMonth())
  expect(isTouched(salary.current)).toBe(true)
  // Nadia was sent without an id and with a full TIN; she returns as EMP-2 with just its last four
  // digits. Both have to be seen as one person, or she would stand there twice.
  service.month = sheet([
    { ...line('Rafi', 1100, 2), tax: 50 },
    { ...line('EMP-2', 0), name: 'Nadia' },
  ])
  await act(hearOfChanges)
  expect(salary.current.lines.map(({ id, theirs }) => [id, theirs])).toEqual([
    ['Rafi', undefined],
    ['EMP-2', undefined],
  ])
  expect(isTouched(salary.current)).toBe(false)
})

test('a month that was approved meanwhile shows what was approved, and says so', async () => {
  const salary = await open(sheet([line('Rafi', 100)]))
  act(() => type('Rafi', '900'))
  // Approval makes `take` drop lines and `off` before it merges, so 900 can't survive. The warning
  // comes because there was a change to lose.
  service.month = sheet([line('Rafi', 100)], { run: { status: 'approved' } as SalaryMonth['run'] })
  await act(hearOfChanges)
  expect(pays(salary.current.lines)).toEqual([['Rafi', 100]])
  expect(said.warnings).toEqual([expect.stringContaining('approved meanwhile')])
})

test('a line that somebody works on knows no raise since, however often the rest is filled in again', async () => {
  const filled = (filledAt: string) => sheet([line('Rafi', 100, 0)], { saved: false, from: true, filledAt })
  const salary = await open(filled('2026-12-01T04:00:00.000Z'))
  act(() => type('Rafi', '110'))
  service.month = filled('2026-12-02T04:00:00.000Z')
  await act(hearOfChanges)
  expect(pays(salary.current.lines)).toEqual([['Rafi', 110]])
  await act(() => saveMonth())
  expect(service.saves[0]?.filledAt).toBe('2026-12-01T04:00:00.000Z')
})

/** Three people in as many parts; others change something before the second is read for the first time. */
function answerInParts(more: Partial<SalaryMonth>) {
  const names = ['Lipi', 'Mina', 'Rafi']
  const asked: string[] = []
  const waits = { for: '' }
  fakeService(({ fn, args: [name, after] }) => {
    // A first part is noted by its name, a later one by the place it starts from, so `asked` shows
    // the order of all requests.
    asked.push(fn === 'legacy' ? String(name) : String(after))
    const at = fn === 'legacy' ? 0 : Number(after)
    // The second request of a test answers with another mark than the first part had, which tells
    // that the sheet changed in between and has to be read from the start.
    const mark = at > 0 && asked.length === 2 ? 'changed' : 'known'
    const part = {
      ...sheet([line(names[at] ?? '', 100, 0)], more),
      mark,
      ...(!at && { rest: ['1', '2'] }),
    }
    // Tried while lines are still to come. If the store let it through, 'apiPaySave' would turn up
    // in `asked`.
    if (at) void saveMonth()
    if (waits.for === String(after)) return 'silence'
    return { ok: true, data: monthAsSent(part) }
  })
  clearReadCache()
  return { asked, waits }
}

test('a long sheet comes in parts, and isn’t saved without those still to come', async () => {
  const { asked } = answerInParts({ saved: false, from: true })
  const { result } = renderHook(useSalaryPage)
  await act(() => openMonth('2026-10'))
  expect(result.current.lines.map(({ name }) => name)).toEqual(['Lipi', 'Mina', 'Rafi'])
  // Twice the same three: the first round was given up over the changed mark.
  expect(asked).toEqual(['apiPayLoad', '1', '2', 'apiPayLoad', '1', '2'])
})

// The first month's part never answers. `readRest` must not join that hanging read, which it knows
// by `rest.of` no longer being `opening`.
test('whoever goes on to another long month sees all of that', async () => {
  const { asked, waits } = answerInParts({ saved: false, from: true })
  const { result } = renderHook(useSalaryPage)
  waits.for = '1'
  act(() => void openMonth('2026-08'))
  await waitFor(() => expect(asked).toContain('1'))
  waits.for = ''
  await act(() => openMonth('2026-07'))
  expect(result.current.lines).toHaveLength(3)
})

test('what was asked for in another company is no answer in this one', async () => {
  setToken('one company')
  answerInParts({})
  const { result } = renderHook(useSalaryPage)
  // The month that a change of identity opens too, so the month alone can't tell the old answer
  // from a new one.
  await act(() => openMonth(lastMonth()))
  await act(async () => {
    const reading = allLines()
    setToken('another company')
    await expect(reading).rejects.toThrow()
  })
  expect(result.current.answer).toBeUndefined()
})

test('only who looks at its people reads all of a long sheet', async () => {
  const { asked } = answerInParts({ run: { totals: { people: 3, gross: 300 } } as SalaryMonth['run'] })
  const { result } = renderHook(useSalaryPage)
  await act(() => openMonth('2026-09'))
  // One request, and the totals are those of the run, as a saved sheet without readers is left at
  // its first part.
  expect([asked, sheetTotals(result.current)]).toEqual([['apiPayLoad'], { people: 3, gross: 300 }])
  const month = renderHook(useWholeSalary)
  await waitFor(() => expect(month.result.current.lines).toHaveLength(3))
  // Now added up from the lines, 3 × 100, which has to agree with the run. `toMatchObject` allows
  // for the further sums that `totalsOf` gives.
  expect(sheetTotals(month.result.current)).toMatchObject({ people: 3, gross: 300 })
})
