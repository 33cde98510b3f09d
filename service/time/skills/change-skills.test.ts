/*
 * Runs the leave skills against a company opened afresh for each test. trySkill gives back a text
 * and proposed acts; the tests call yes() where the change has to happen, and otherwise only read
 * the proposal, so the leave stays where it was for the next step. Approvals go through rpc as the
 * person who decides. Dates count from Tuesday 1 Dec 2026, in a company that is closed on Fridays.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

const days = (from: string, to = from) => ({ from, to, label: 'then' })
const rafi = () => ({ id: company.ids.rafi, name: 'Rafi Islam' })

test('leave moves to other days and waits for a yes anew, and what others took is added up', async () => {
  const when = days('2026-12-06', '2026-12-07')
  await (await trySkill(company, 'rafi', 'leave_request', { when, kind: 'casual' }))?.yes()
  // Only the new first day is given. The length comes from the leave itself, so two days from 8
  // Dec end on 9 Dec.
  const moved = await trySkill(company, 'rafi', 'leave_move', { to: days('2026-12-08') })
  expect(moved?.acts?.[0]?.details).toContainEqual({ k: 'Now', v: '6 Dec – 7 Dec (2 days)' })
  await moved?.yes()
  const [request] = (await company.as('tanvir').rpc('time.approvals')).leave
  expect(request).toMatchObject({ start: '2026-12-08', end: '2026-12-09', days: 2, typeName: 'Casual leave' })

  const total = async () =>
    (await trySkill(company, 'tanvir', 'leave_total', { when: days('2026-12-01', '2026-12-31') }))?.text
  // The moved request still waits for an answer, and the total counts approved leave only.
  expect(await total()).toMatch(/^No leave was taken/)
  // The revision comes from the list read after the move, so the decision is about the new days.
  await company
    .as('tanvir')
    .rpc('time.leave.decide', request?.id ?? '', 'approve', '', { seen: request?.rev })
  await company.pass({ minutes: 5 })
  expect(await total()).toMatch(
    /^\*\*2 days\*\* of approved leave then.*\n- Casual leave: 2 days\nStill to come of that: 2 days\.$/,
  )

  // This time the leave is already approved, so the card has to warn that approval starts over,
  // and its undo has to say that the leave stays approved. The first move was of a waiting request
  // and must mention neither. Nobody says yes here, so the leave remains on 8 and 9 Dec for the
  // check below.
  const again = await trySkill(company, 'rafi', 'leave_move', { to: days('2026-12-14') })
  const [act] = again?.acts ?? []
  expect(act?.details.at(-1)?.v).toMatch(/will wait for approval again/)
  expect(JSON.stringify(act?.undo)).toMatch(/stays approved/)
  expect(JSON.stringify(moved?.acts)).not.toContain('again')

  // Nine days on it is 10 Dec, so the whole range asked about is past, with Rafi's two days in it.
  await company.pass({ hours: 24 * 9 })
  const never = await trySkill(company, 'ayesha', 'leave_none', { when: days('2026-12-01', '2026-12-09') })
  expect(never?.text).toContain('Lipi')
  expect(never?.text).not.toContain('Rafi')
})

test('whoever is given leave on a day that they asked for has that approved, and no second one', async () => {
  const when = days('2026-12-06')
  await (await trySkill(company, 'rafi', 'leave_request', { when, kind: 'casual' }))?.yes()
  const given = await trySkill(company, 'tanvir', 'leave_record', { who: rafi(), when })
  // toMatchObject also compares the length of an array, so a second act that records another leave
  // would fail here.
  expect(given?.acts).toMatchObject([{ title: "Approve Rafi Islam's leave" }])
})

test('a longer leave moves as a whole, and says so where one of its days was named', async () => {
  // Thursday to Sunday is three days of leave, as the Friday between them doesn't count.
  const when = days('2026-12-03', '2026-12-06')
  await (await trySkill(company, 'rafi', 'leave_request', { when, kind: 'casual' }))?.yes()
  const move = (to: string, from?: string) =>
    trySkill(company, 'rafi', 'leave_move', { to: days(to), ...(from && { from: days(from) }) })
  // 3 Dec is the first day of the leave, so all of it moves: 10, 12 and 13 Dec, leaving out Friday
  // the 11th.
  const all = await move('2026-12-10', '2026-12-03')
  expect(all?.text).toMatch(/this moves all 3 days/)
  // over the weekend
  expect(all?.acts?.[0]?.details).toContainEqual({ k: 'Then', v: '10 Dec – 13 Dec' })
  // 6 Dec is the last day of the same leave. Naming it could mean that one day alone, which can't
  // be split off, so there is an explanation and no act to confirm.
  const one = await move('2026-12-10', '2026-12-06')
  expect(one?.text).toMatch(/only move all of it/)
  expect(one?.acts).toBeUndefined()
})

test('whoever has several leaves is asked which of them moves, and their own counts among all', async () => {
  for (const day of ['2026-12-06', '2026-12-09'])
    await (await trySkill(company, 'tanvir', 'leave_request', { when: days(day), kind: 'casual' }))?.yes()
  const to = days('2026-12-13')
  // Two leaves could be meant, so the skill rejects with the slot that it needs filled rather than
  // picking one.
  await expect(trySkill(company, 'tanvir', 'leave_move', { to })).rejects.toMatchObject({ slot: 'from' })
  const moved = await trySkill(company, 'tanvir', 'leave_move', { to, from: days('2026-12-09') })
  expect(moved?.acts?.[0]?.details).toContainEqual({ k: 'Now', v: 'Wed 9 Dec (1 day)' })

  // asked on a Tuesday, with leave on Sunday: not the day after tomorrow
  const thursday = { ...days('2026-12-03'), again: 'week' as const }
  // The day named is 3 Dec, but again: 'week' lets it recur weekly. It lies before the leave of 6
  // Dec, so the next one is taken: 3 + 7 = 10 Dec.
  const later = await trySkill(company, 'tanvir', 'leave_move', { to: thursday, from: days('2026-12-06') })
  expect(later?.acts?.[0]?.details).toContainEqual({ k: 'Then', v: 'Thu 10 Dec' })

  const own = { scope: 'mine', status: '', typeId: '' } as const
  // Neither move was confirmed, so the leaves are still those of 6 and 9 Dec. Once Ayesha approves
  // both, Tanvir's total has to include his own: 1 + 1 = 2 days.
  for (const { id, rev } of (await company.as('tanvir').rpc('time.leave.list', own)).items)
    await company.as('ayesha').rpc('time.leave.decide', id, 'approve', '', { seen: rev })
  await company.pass({ minutes: 5 })
  const total = await trySkill(company, 'tanvir', 'leave_total', { when: days('2026-12-01', '2026-12-31') })
  expect(total?.found).toBe('2 days')
})

test('so many days off are those from the day on that is named, and an afternoon is half a day', async () => {
  const leave = { kind: 'casual', count: '3 days' }
  // The count sets the length and the day named is only the start.
  const wedding = await trySkill(company, 'rafi', 'leave_request', { ...leave, when: days('2026-12-10') })
  // closed on Friday, so that it lasts until Sunday
  expect(wedding?.acts?.[0]?.details).toContainEqual({ k: 'Days', v: '10 Dec – 13 Dec' })
  // A week has more days than the three asked for, so no start can be derived from it, and the
  // skill asks for the days by the label of the range.
  const week = { from: '2026-12-05', to: '2026-12-11', label: 'next week' }
  await expect(trySkill(company, 'rafi', 'leave_request', { ...leave, when: week })).rejects.toMatchObject({
    slot: 'when',
    question: { question: 'Which 3 days next week?' },
  })
  const part = { kind: 'casual', part: 'afternoon', when: days('2026-12-10') }
  const half = await trySkill(company, 'rafi', 'leave_request', part)
  expect(half?.acts?.[0]?.details).toContainEqual({ k: 'Days', v: 'Thu 10 Dec, second half' })
})

test('a manager enters leave for their own people, and for nobody else', async () => {
  const values = { when: days('2026-12-09'), kind: 'sick leave' }
  // Lipi gets a refusal as text, not an error. Tanvir, with the same values, gets an act that he
  // can confirm.
  const told = await trySkill(company, 'lipi', 'leave_record', { ...values, who: rafi() })
  expect(told?.text).toContain("You don't answer for Rafi Islam's leave")
  await (await trySkill(company, 'tanvir', 'leave_record', { ...values, who: rafi() }))?.yes()
  const own = { id: company.ids.tanvir, name: 'Tanvir Ahmed' }
  // Recording leave for oneself turns into an ordinary request, so that a manager can't grant
  // their own.
  expect((await trySkill(company, 'tanvir', 'leave_record', { ...values, who: own }))?.acts).toMatchObject([
    { title: 'Ask for 1 day of sick leave' },
  ])
  // Rafi is the one person counted in Tanvir's team.
  const left = await trySkill(company, 'tanvir', 'leave_left_team')
  expect(left?.text).toMatch(/^Nobody has used up(?:.|\n)*\n\*\*23 days\*\* are left this year, of 1 person /)
  const most = await trySkill(company, 'ayesha', 'leave_left_team', { first: 'most' })
  expect(most?.text).toMatch(/the most first:\n(.*\n)+- .*Rafi Islam.*\n\*\*/)
  // What the manager entered shows up in Rafi's own balance as taken, with no approval in between.
  expect((await trySkill(company, 'rafi', 'leave_left'))?.text).toMatch(/Sick leave\*\*: .*1 day taken/)
})
