/*
 * Runs leave from request to answer through the same calls that the app makes, each test in a
 * fresh company whose clock stands at 1 December 2026. Requests are sent and answered as different
 * people, time is moved on by hand, and then statuses, balances and bell messages are compared.
 * Where no call leads to the state that a test needs, it reads or writes the records directly. The
 * weekday matters in many of the numbers: Friday is the closed day unless a test changes that.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { LeaveType } from '../../../model/time/leave'
import type { LeaveListQuery, LeaveRequestInput } from '../../../model/time/leave-request'
import type { WorkPattern } from '../../../model/time/work-pattern'
import { DETAILS_ID, Details } from '../../kernel/company-details'
import { isOnLeave } from '../../notify'
import { People } from '../../people'
import { openTestCompany, type TestCompany } from '../../testing'
import { PatternRules } from '../patterns/pattern-records'
import { closeRequestsOf } from './decide-leave'
import { lengthenMaternityLeave } from './first-kinds'
import { Leaves, LeaveTypes } from './leave-records'
import { leaveTaken } from './leave-taken'
import { awayForLong, tellOfEarlierLeave } from './new-approvers'

let company: TestCompany
/**
 * Ids by the code of the kind, such as CL. They differ from company to company, so they are read
 * anew before each test and are empty while the tests are being declared.
 */
let typeIds: Record<string, string>

// One manager with two workers, one of whom joined two months ago, and one member without a
// manager or a start date. The owner is there from the start and isn't added. Several tests rest
// on just these differences, so a change here moves their results.
beforeEach(async () => {
  company = openTestCompany({ now: '2026-12-01T04:00:00Z' })
  const { id: managerId } = company.add({ name: 'Nusrat Jahan', role: 'manager', startDate: '2020-01-05' })
  const worker = { role: 'member', managerId, startDate: '2020-01-05' } as const
  company.add({ name: 'Rafi Ahmed', ...worker })
  company.add({ name: 'Mita Das', ...worker, startDate: '2026-10-04' })
  company.add({ name: 'Omar Faruk', role: 'member' })
  const { types } = await company.as('ayesha').rpc('time.boot')
  typeIds = Object.fromEntries(types.map(({ code, id }) => [code, id]))
})
afterEach(() => company.close())

/**
 * A single whole day unless told otherwise. What is in `more` comes last and wins, so a test can
 * put in another kind, half or person. An unknown code gives an empty id instead of failing here.
 */
const ask = (code: string, start: string, end = start, more: Partial<LeaveRequestInput> = {}) => ({
  typeId: typeIds[code] ?? '',
  start,
  end,
  half: 'none' as const,
  reason: '',
  ...more,
})
/**
 * The newest message is first, which is why many tests look at the first one alone.
 */
const bellOf = async (who: string) =>
  (await company.as(who).rpc('notify.list', 9)).items.map(({ text }) => text)
/** Answers a request as it stands. */
async function decide(
  who: string,
  id: string,
  verdict: 'approve' | 'reject' = 'approve',
  note = '',
  undo = false,
) {
  // The revision is read just before the answer, so this can't fail for being out of date; tests
  // of that send `seen` themselves. The reading is done as the same person, so whoever may not see
  // the request fails there already.
  const { rpc } = company.as(who)
  return rpc('time.leave.decide', id, verdict, note, { undo, seen: (await rpc('time.leave.get', id)).rev })
}
const statusOf = async (who: string, id: string) => (await company.as(who).rpc('time.leave.get', id)).status
/**
 * Read anew through the person's own start data, so it is what they would see on the day the clock
 * shows. A kind they have no balance of gives undefined.
 */
const leftOf = async (who: string, code: string) =>
  (await company.as(who).rpc('time.boot')).me.balances.find(({ typeId }) => typeId === typeIds[code])?.left

test('a request goes to the manager, is approved with Undo, and told only after the window', async () => {
  // Tuesday to Saturday with the closed Friday in it: five dates, four days. Of ten days of casual
  // leave that leaves the six that the last line expects.
  const request = await company.as('rafi').rpc('time.leave.request', ask('CL', '2026-12-08', '2026-12-12'))
  expect(request).toMatchObject({ status: 'pending', days: 4, canCancel: true, canDecide: false })
  expect(await bellOf('nusrat')).toEqual(['Rafi Ahmed asks for casual leave, 8 Dec – 12 Dec.'])
  expect(await bellOf('ayesha')).toEqual([])
  expect((await company.as('nusrat').rpc('time.boot')).pending).toBe(1)

  const approve = (who: string) => decide(who, request.id, 'approve', '', true)
  await expect(approve('mita')).rejects.toMatchObject({ code: 'notfound' })
  expect(await approve('nusrat')).toEqual({ undoSeconds: 10 })
  // The same record is read twice, and the two answers must differ: the manager sees the approval
  // at once, while whoever asked still sees a waiting request until the window has passed.
  expect(await statusOf('nusrat', request.id)).toBe('approved')
  expect(await statusOf('rafi', request.id)).toBe('pending')

  // Eleven seconds is one more than the window of ten. Waiting that long after the undo shows that
  // the message of the first approval was dropped and not just late.
  await company.as('nusrat').rpc('time.leave.undo', request.id)
  await company.pass({ seconds: 11 })
  expect(await bellOf('rafi')).toEqual([])
  expect(await statusOf('nusrat', request.id)).toBe('pending')

  // The second approval is left alone, so now the message goes out. From then on it can be neither
  // undone nor given again, because the person has been told.
  await approve('nusrat')
  await company.pass({ seconds: 11 })
  expect(await bellOf('rafi')).toEqual(['Your casual leave, 8 Dec – 12 Dec, is approved.'])
  expect(await statusOf('rafi', request.id)).toBe('approved')
  await expect(company.as('nusrat').rpc('time.leave.undo', request.id)).rejects.toThrow(
    'has been told already',
  )
  await expect(approve('nusrat')).rejects.toThrow('decided this already')
  expect(await leftOf('rafi', 'CL')).toBe(6)
})

test('what was cancelled within the window stays so when the approver presses Undo', async () => {
  const { id } = await company.as('rafi').rpc('time.leave.request', ask('CL', '2026-12-08'))
  await decide('nusrat', id, 'approve', '', true)
  // The worker still sees the request as waiting, so cancelling it is open to them. Undo must look
  // at what the request has become: putting it back to waiting would bring to life what its owner
  // has withdrawn.
  await company.as('rafi').rpc('time.leave.cancel', id, '')
  await expect(company.as('nusrat').rpc('time.leave.undo', id)).rejects.toThrow('isn’t approved any more')
  expect(await statusOf('nusrat', id)).toBe('cancelled')
})

test('a decline says why, and the days are there again', async () => {
  const { id } = await company.as('rafi').rpc('time.leave.request', ask('CL', '2026-12-08'))
  // A waiting request holds its day already, ten less one, so that the same day can't be asked for
  // twice. The decline gives it back at the end.
  expect(await leftOf('rafi', 'CL')).toBe(9)
  // A reason made of a space alone counts as none.
  await expect(decide('nusrat', id, 'reject', ' ')).rejects.toThrow('Say why')
  await decide('nusrat', id, 'reject', 'The shipment leaves that day')
  expect(await bellOf('rafi')).toEqual([
    'Your casual leave, Tue 8 Dec, is declined: The shipment leaves that day',
  ])
  expect(await leftOf('rafi', 'CL')).toBe(10)
})

// Each row ends with a part of the message, and both ways must give the same one: the preview as
// its first warning, the request as its refusal. 4 December is a Friday. The row for January shows
// that days are counted against the year in which they fall, not the one in which they are asked
// for.
test.each([
  ['a closed day', ask2('CL', '2026-12-04'), 'None of these days are working days.'],
  ['more than is left', ask2('CL', '2026-12-05', '2026-12-20'), 'You have 10 days of casual leave left.'],
  ['more than next year gives', ask2('CL', '2027-01-03', '2027-01-20'), 'casual leave left in 2027.'],
  ['too early after joining', ask2('ML', '2026-12-05', '2026-12-20'), 'Maternity leave can be taken from'],
])('%s is refused, in the preview and when sent', async (_what, [code, start, end], reason) => {
  // Maternity leave is asked for by the worker who joined on 4 October, since it is the short time
  // in the company that has to be refused. The other has been there since 2020 and would pass that
  // rule.
  const mita = company.as(code === 'ML' ? 'mita' : 'rafi')
  const preview = await mita.rpc('time.leave.preview', ask(code, start, end))
  expect(preview.ok).toBe(false)
  expect(preview.warnings[0]).toContain(reason)
  await expect(mita.rpc('time.leave.request', ask(code, start, end))).rejects.toThrow(reason)
})

/**
 * The table above is built while the tests are being declared, when there are no ids of kinds yet.
 * So it holds codes, which become a request inside the test. It has to stay a function
 * declaration: a constant defined down here couldn't be used up there.
 */
function ask2(code: string, start: string, end = start): [string, string, string] {
  return [code, start, end]
}

test('whoever asks for more than is left is offered that much, and the rest without pay', async () => {
  const rafi = company.as('rafi')
  const wish = ask('CL', '2026-12-05', '2026-12-20')
  // The length is taken from the preview, so the unpaid part can be checked as whatever goes
  // beyond the ten days that are left.
  const days = (await rafi.rpc('time.leave.preview', wish)).days
  const { split } = await rafi.rpc('time.leave.preview', wish)
  expect(split).toMatchObject({ covered: { days: 10 }, unpaid: { days: days - 10, typeId: typeIds.UL } })
  // The offered end must be one that can be sent as it is: asked for alone, it uses the ten days
  // exactly and leaves none.
  const shorter = { ...wish, end: split?.covered?.end ?? '' }
  expect(await rafi.rpc('time.leave.preview', shorter)).toMatchObject({ ok: true, days: 10, after: 0 })

  // One call with this flag becomes two requests, casual leave up to the last day that is covered
  // and unpaid leave after it. The manager gets a message for each. They are sorted because their
  // order doesn't matter here.
  const both = { ...wish, restUnpaid: true }
  expect(await rafi.rpc('time.leave.preview', both)).toMatchObject({ ok: true, days, after: 0 })
  await rafi.rpc('time.leave.request', both)
  expect((await bellOf('nusrat')).sort()).toEqual([
    expect.stringContaining('asks for casual leave, 5 Dec'),
    expect.stringMatching(/asks for unpaid leave, .* 20 Dec/),
  ])
  expect(await leftOf('rafi', 'CL')).toBe(0)
  // nothing is left: the whole of it can be unpaid
  const next = await rafi.rpc('time.leave.preview', ask('CL', '2026-12-22', '2026-12-23'))
  // There is no covered part at all now, and the comparison would fail if one were offered.
  expect(next.split).toEqual({ unpaid: expect.objectContaining({ start: '2026-12-22', days: 2 }) })
})

test('nobody is offered unpaid leave for days that the next year pays', async () => {
  const rafi = company.as('rafi')
  // This uses up the casual leave of 2026, so that what follows has nothing left before the new
  // year and a full amount after it.
  await rafi.rpc('time.leave.request', { ...ask('CL', '2026-12-05', '2026-12-20'), restUnpaid: true })
  // The span crosses into 2027. Offering all of it as unpaid would cost the worker pay for January
  // days that the new year covers, so there is a hint in place of the offer.
  const over = ask('CL', '2026-12-28', '2027-01-05')
  const { ok, split, warnings } = await rafi.rpc('time.leave.preview', over)
  expect({ ok, unpaid: split?.unpaid }).toEqual({ ok: false, unpaid: undefined })
  expect(warnings).toContain('The new year has days of its own: ask for those from 1 January separately.')
  // Asking for the rest unpaid all the same doesn't get round it. From 1 January on its own, the
  // same leave is fine.
  await expect(rafi.rpc('time.leave.request', { ...over, restUnpaid: true })).rejects.toThrow('left')
  const separately = { ...over, start: '2027-01-01' }
  expect(await rafi.rpc('time.leave.preview', separately)).toMatchObject({ ok: true })
})

test('a morning and an afternoon fit into one day, a whole day does not', async () => {
  const rafi = company.as('rafi')
  // Requests of the same date clash by their half: the morning stands in the way of a whole day
  // but not of an afternoon. The second is of another kind, so the clash doesn't hang on the kind,
  // and it costs 0.5.
  await rafi.rpc('time.leave.request', ask('CL', '2026-12-08', '2026-12-08', { half: 'first' }))
  await expect(rafi.rpc('time.leave.request', ask('CL', '2026-12-08'))).rejects.toThrow(
    'You have a waiting request then',
  )
  const afternoon = ask('SL', '2026-12-08', '2026-12-08', { half: 'second' })
  expect(await rafi.rpc('time.leave.request', afternoon)).toMatchObject({ days: 0.5 })
})

test('where a change of approved leave is declined, what was approved stays', async () => {
  const rafi = company.as('rafi')
  const { id } = await rafi.rpc('time.leave.request', ask('CL', '2026-12-08'))
  await decide('nusrat', id)
  // It is changed twice on purpose. What has to be kept is the approved 8 December; if the second
  // change kept what it found in the request, that would be the first change, which nobody
  // approved.
  const askForMore = async () => {
    for (const end of ['2026-12-13', '2026-12-14'])
      await rafi.rpc('time.leave.amend', id, ask('CL', '2026-12-09', end))
  }
  await askForMore()
  // Approving and undoing in between must bring back the waiting change together with what was
  // approved before it. If the undo lost the latter, the decline that follows would have nothing
  // to return to.
  await decide('nusrat', id, 'approve', '', true)
  await company.as('nusrat').rpc('time.leave.undo', id)
  await decide('nusrat', id, 'reject', 'We ship that week')
  const before = { status: 'approved', start: '2026-12-08', end: '2026-12-08' }
  expect(await rafi.rpc('time.leave.get', id)).toMatchObject(before)
  expect((await bellOf('rafi'))[0]).toContain('stays as it was approved. Your change is declined: We ship')

  await askForMore()
  // The waiting change covers 9 to 14 December, so the 8th is free by the request's own dates. It
  // is still refused, because the approved day holds until the change is answered.
  await expect(rafi.rpc('time.leave.request', ask('SL', '2026-12-08'))).rejects.toThrow('approved leave then')
})

test('approved leave counts as it was until its change is answered, also for whoever leaves', async () => {
  const [rafi, nusrat] = [company.as('rafi'), company.as('nusrat')]
  const rafiId = (await rafi.rpc('time.boot')).me.personId
  // Sun 13 – Thu 17 Dec: five of ten days
  const { id } = await rafi.rpc('time.leave.request', ask('CL', '2026-12-13', '2026-12-17'))
  await decide('nusrat', id)
  // Reads the days of leave in two ways, from `leaveTaken` and from the manager's calendar, and
  // expects them to agree before it returns them. The numbers are days of the month.
  const away = async () => {
    const taken = company.inside(call => leaveTaken(call, '2026-12-01', '2026-12-31', rafiId))
    const shown = await nusrat.rpc('time.leave.calendar', '2026-12-01', '2026-12-31')
    const days = taken.map(({ day }) => Number(day.slice(8)))
    // closed days within it are on the calendar alone
    expect(shown.filter(({ people }) => people.length).map(({ day }) => Number(day.slice(8)))).toEqual(days)
    return days
  }
  const whole = [13, 14, 15, 16, 17]
  // While a change waits, the balance is charged with the larger of the two. Four days asked for
  // against five approved leave 5 of 10; seven, with Friday the 25th closed, leave 3. The days
  // away stay those that were approved in both rounds.
  for (const [start, end, left] of [
    ['2026-12-13', '2026-12-16', 5],
    // two days more than were approved
    ['2026-12-20', '2026-12-27', 3],
  ] as const) {
    await rafi.rpc('time.leave.amend', id, ask('CL', start, end))
    expect([await statusOf('rafi', id), await leftOf('rafi', 'CL')]).toEqual(['pending', left])
    expect(await away()).toEqual(whole)
  }
  // Changing it back to just what was approved needs no new answer. The approval is there again
  // with the name of who gave it.
  const asItWas = await rafi.rpc('time.leave.amend', id, ask('CL', '2026-12-13', '2026-12-17'))
  expect(asItWas).toMatchObject({ status: 'approved', decidedBy: 'Nusrat Jahan' })

  const giveOneBack = () => rafi.rpc('time.leave.amend', id, ask('CL', '2026-12-13', '2026-12-16'))
  await giveOneBack()
  // This is what happens to the requests of somebody who leaves. The open change goes, but the
  // approved leave behind it must stay, or they would lose days they were promised.
  company.inside(call => closeRequestsOf(call, rafiId))
  expect([await statusOf('rafi', id), await away()]).toEqual(['approved', whole])

  await giveOneBack()
  // It is 14 December now, the second day of the leave. The stored status is "pending" because of
  // the change, so anything that looked at the status alone would take the worker to be at work.
  await company.pass({ days: 13 })
  expect(company.inside(call => isOnLeave(call, rafiId))).toBe(true)
  // what has begun isn't cancelled any more, only its change is
  await rafi.rpc('time.leave.cancel', id, '')
  expect([await statusOf('rafi', id), await away()]).toEqual(['approved', whole])
})

test('what is approved is on all lists while a change of it waits', async () => {
  const [rafi, nusrat] = [company.as('rafi'), company.as('nusrat')]
  const { id } = await rafi.rpc('time.leave.request', ask('CL', '2026-12-08', '2026-12-17'))
  await decide('nusrat', id)
  await rafi.rpc('time.leave.amend', id, ask('CL', '2026-12-08', '2026-12-10'))
  // This is the 15th, within the approved leave but after the shorter one that is asked for. The
  // change has no day in the range below, so the lists can find this leave by its approved dates
  // alone.
  await company.pass({ days: 14 })
  const query = { status: 'approved', typeId: '', from: '2026-12-15', to: '2026-12-31' } as const
  // The worker's list and the manager's must both show the dates as approved. Of 8 to 17 December
  // three days fall within the range, the 15th to the 17th, and neither of the two may cancel from
  // here.
  for (const list of [
    (await rafi.rpc('time.leave.list', { ...query, scope: 'mine' })).items,
    (await nusrat.rpc('time.leave.list', { ...query, scope: 'team' })).items,
  ])
    expect(list).toMatchObject([
      { id, start: '2026-12-08', end: '2026-12-17', daysWithin: 3, canCancel: false },
    ])
  // Without a status to look for, the same leave is there once, as the waiting request it is, with
  // the approved end beside it. Showing it in both forms would count it double.
  for (const [{ rpc }, scope] of [
    [rafi, 'mine'],
    [nusrat, 'team'],
  ] as const)
    expect((await rpc('time.leave.list', { ...query, status: '', scope })).items).toMatchObject([
      { id, status: 'pending', wasApproved: { end: '2026-12-17' } },
    ])
  expect((await rafi.rpc('time.boot')).me.upcoming).toMatchObject([{ end: '2026-12-17', status: 'approved' }])
})

test('whoever withdraws a change keeps what was approved, and cancels that by a step of its own', async () => {
  const rafi = company.as('rafi')
  const { id } = await rafi.rpc('time.leave.request', ask('CL', '2026-12-13', '2026-12-17'))
  await decide('nusrat', id)
  await rafi.rpc('time.leave.amend', id, ask('CL', '2026-12-20', '2026-12-21'))
  // The first cancel takes back the change alone, and the manager is told that the leave stays.
  // The same call once more cancels the leave itself, which is still allowed because it hasn't
  // begun, and all ten days are back.
  await rafi.rpc('time.leave.cancel', id, '')
  expect(await rafi.rpc('time.leave.get', id)).toMatchObject({ status: 'approved', start: '2026-12-13' })
  expect((await bellOf('nusrat'))[0]).toBe('Rafi Ahmed keeps casual leave, 13 Dec – 17 Dec.')
  await rafi.rpc('time.leave.cancel', id, '')
  expect([await statusOf('rafi', id), await leftOf('rafi', 'CL')]).toEqual(['cancelled', 10])
})

// The change is approved after the leave it replaces is over. Days away from work under the old
// approval can't be undone by moving them, so they stay leave beside the new ones. The last column
// lists the days of December that must count in the end. In the last row two of the old days were
// worked and drop out.
test.each([
  ['moved', ['2026-12-20', '2026-12-22'], '13 Dec – 17 Dec were', [13, 14, 15, 16, 17, 20, 21, 22]],
  ['shortened', ['2026-12-13', '2026-12-15'], '16 Dec – 17 Dec were', [13, 14, 15, 16, 17]],
  [
    'moved, but worked on two of the days',
    ['2026-12-20', '2026-12-21'],
    '15 Dec – 17 Dec were',
    [15, 16, 17, 20, 21],
  ],
])(
  'leave that was taken as approved stays leave when its change is approved late: %s',
  async (_, [start = '', end], were, days) => {
    const [rafi, nusrat, owner] = [company.as('rafi'), company.as('nusrat'), company.as('ayesha')]
    // Needed for the import below: with attendance recorded, the company knows on which of the
    // approved days the worker came after all.
    await owner.rpc('time.settings.save', { attendanceOn: true, setupDone: true })
    const rafiId = (await rafi.rpc('time.boot')).me.personId
    const { id } = await rafi.rpc('time.leave.request', ask('CL', '2026-12-13', '2026-12-17'))
    await decide('nusrat', id)
    await rafi.rpc('time.leave.amend', id, ask('CL', start, end))
    // 18 December, one day after the end of the approved leave.
    await company.pass({ days: 17 })
    // Only the row with days worked begins its result on the 15th. There the 13th and 14th are
    // recorded as worked, which leaves 15 to 17 December as taken.
    if (days[0] === 15)
      await owner.rpc(
        'time.attendance.import',
        ['2026-12-13', '2026-12-14'].map(day => ({
          who: 'rafi@meghna.test',
          day,
          in: '09:00',
          out: '18:00',
        })),
      )
    // The manager is told beforehand which days stay leave as well. An approval that doesn't
    // confirm this is refused with the same text, so nobody charges the extra days without having
    // read it.
    const { rev, taken } = await nusrat.rpc('time.leave.get', id)
    expect(taken).toBe(`${were} taken as approved, and stay leave as well.`)
    // the bell's button was made before
    await expect(nusrat.rpc('time.leave.decide', id, 'approve', '', { seen: rev })).rejects.toThrow(taken)
    const approve = () =>
      nusrat.rpc('time.leave.decide', id, 'approve', '', { seen: rev, taken: true, undo: true })
    await approve()
    await company.pass({ seconds: 11 })
    // The days come from the old leave and the new one, so they are put in order before they are
    // compared.
    const away = company.inside(call => leaveTaken(call, '2026-12-01', '2026-12-31', rafiId))
    expect(away.map(({ day }) => Number(day.slice(8))).sort((one, other) => one - other)).toEqual(days)
  },
)

test('leave that is lengthened while its approval can be undone was never approved', async () => {
  const rafi = company.as('rafi')
  const { id } = await rafi.rpc('time.leave.request', ask('CL', '2026-12-08'))
  await decide('nusrat', id, 'approve', '', true)
  // The change comes within the undo window, before the worker was told of any approval. So there
  // is no approved leave to fall back on, and the decline ends the whole request, unlike a decline
  // after the window, which keeps the earlier day.
  await rafi.rpc('time.leave.amend', id, ask('CL', '2026-12-08', '2026-12-14'))
  await decide('nusrat', id, 'reject', 'We ship that week')
  expect(await statusOf('rafi', id)).toBe('rejected')
})

test('changing approved leave sends it back for approval; a manager changes it at once', async () => {
  const [rafi, nusrat] = [company.as('rafi'), company.as('nusrat')]
  const { id } = await rafi.rpc('time.leave.request', ask('CL', '2026-12-08'))
  await decide('nusrat', id)
  // Whoever asked needs a new answer for another day. The manager's own change counts as the
  // answer, so it is approved straight away.
  expect(await rafi.rpc('time.leave.amend', id, ask('CL', '2026-12-09'))).toMatchObject({ status: 'pending' })
  expect((await bellOf('nusrat'))[0]).toContain('changed their request to casual leave')
  await decide('nusrat', id)
  expect(await nusrat.rpc('time.leave.amend', id, ask('CL', '2026-12-10'))).toMatchObject({
    status: 'approved',
  })

  // It is the 11th now, and the leave was on the 10th. Past leave can't be moved by either of
  // them, as the balance and the record of that day hang on it.
  await company.pass({ days: 10 })
  for (const who of [rafi, nusrat])
    await expect(who.rpc('time.leave.amend', id, ask('CL', '2026-12-20'))).rejects.toThrow('has started')
  // What has begun is no longer the worker's to cancel. The manager can, but with a real reason:
  // "no" is too short to be one. The day then goes back to the balance.
  await expect(rafi.rpc('time.leave.cancel', id, '')).rejects.toMatchObject({ code: 'forbidden' })
  await expect(nusrat.rpc('time.leave.cancel', id, 'no')).rejects.toThrow('Say in a few words why')
  await nusrat.rpc('time.leave.cancel', id, 'Came to work after all')
  expect(await leftOf('rafi', 'CL')).toBe(10)
})

test('whoever is back early keeps what they took as leave, and gets the rest back', async () => {
  const [rafi, nusrat] = [company.as('rafi'), company.as('nusrat')]
  const { id } = await rafi.rpc('time.leave.request', ask('CL', '2026-12-13', '2026-12-17'))
  await decide('nusrat', id)
  const end = (who: typeof rafi, back: string) => who.rpc('time.leave.end', id, back)
  // Before the leave begins, not even the manager can end it early; it would have to be changed or
  // cancelled. After it has begun it is still not for the worker to do.
  await expect(end(nusrat, '2026-12-15')).rejects.toMatchObject({ code: 'forbidden' })
  await company.pass({ days: 14 })
  await expect(end(rafi, '2026-12-15')).rejects.toMatchObject({ code: 'forbidden' })
  // The date is the first day back at work. Coming back on the 13th would leave no day of leave,
  // and coming back on the 18th would give none back, so the choice runs from the 14th to the
  // 17th.
  for (const day of ['2026-12-13', '2026-12-18'])
    await expect(end(nusrat, day)).rejects.toThrow('Choose a day from 14 Dec to 17 Dec')
  // Back on the 15th means that the 14th is the last day of leave: two days taken, and 8 of 10
  // left.
  expect(await end(nusrat, '2026-12-15')).toMatchObject({ status: 'approved', end: '2026-12-14', days: 2 })
  expect(await leftOf('rafi', 'CL')).toBe(8)
  expect((await bellOf('rafi'))[0]).toBe(
    'Your casual leave, 13 Dec – 14 Dec, ends early: you are back at work from Tue 15 Dec.',
  )
})

test("one day on an old screen isn't approved as the twelve it became", async () => {
  const [rafi, nusrat] = [company.as('rafi'), company.as('nusrat')]
  const { id, rev } = await rafi.rpc('time.leave.request', ask('CL', '2026-12-08'))
  await rafi.rpc('time.leave.amend', id, ask('CL', '2026-12-08', '2026-12-15'))
  // The change gave the request a new revision. An answer must name the one it was given for; the
  // old one and none at all are both refused, so nobody approves dates they haven't seen.
  for (const seen of [rev, undefined])
    await expect(nusrat.rpc('time.leave.decide', id, 'approve', '', { seen })).rejects.toMatchObject({
      code: 'stale',
    })
  const paper = { ...(await company.as('ayesha').rpc('time.boot')).types.find(({ code }) => code === 'SL') }
  // The sick leave kind asks for a document from now on. A change has to meet the rules of the
  // kind it goes to, as a new request would, and this request has no document.
  await company.as('ayesha').rpc('time.types.save', { ...paper, needsDoc: true } as never)
  await expect(rafi.rpc('time.leave.amend', id, ask('SL', '2026-12-08'))).rejects.toThrow('needs a document')
})

test('leave is recorded for somebody by who answers for them, and by nobody else', async () => {
  const rafiId = (await company.as('rafi').rpc('time.boot')).me.personId
  // Naming a person turns the request into a record for somebody else. From their manager it needs
  // no further answer and is approved at once; from a colleague it is forbidden.
  const record = ['time.leave.request', ask('SL', '2026-12-08', '2026-12-08', { personId: rafiId })] as const
  await expect(company.as('mita').rpc(...record)).rejects.toMatchObject({ code: 'forbidden' })
  expect(await company.as('nusrat').rpc(...record)).toMatchObject({ status: 'approved', mine: false })
  expect(await bellOf('rafi')).toEqual(['Your sick leave, Tue 8 Dec, is recorded and approved.'])
  await expect(company.as('mita').rpc('time.balances', rafiId, 0)).rejects.toMatchObject({
    code: 'forbidden',
  })
  // Asking for a team without having one gives an empty list and no error.
  expect(await company.as('mita').rpc('time.leave.list', { scope: 'team', status: '', typeId: '' })).toEqual({
    items: [],
  })
})

test("a manager's pages hold what waits, the soonest first, then the newest, and nobody else's", async () => {
  // Looked up by mail address, because the records name people by id.
  const person = (who: string) =>
    company.inside(call => call.records(People).first({ email: `${who}@meghna.test` })?.id ?? '')
  const leave = { typeId: typeIds.SL ?? '', half: 'none', paid: true, reason: '', file: '' } as const
  const answer = { createdAt: '', decidedBy: '', note: '', cancelReason: '', quietUntil: '' }
  // These are written straight to the records, which gives past and declined leave without going
  // through requests and answers. Each day gets one for four people. Two of them must not show up
  // in the manager's team list: the member without a manager, and the manager herself.
  company.inside(call => {
    for (const [status, days] of [
      ['pending', ['2026-12-09', '2026-12-08']],
      ['approved', ['2026-11-02', '2026-12-13']],
      ['rejected', ['2026-12-10']],
    ] as const)
      for (const day of days)
        for (const personId of ['rafi', 'mita', 'omar', 'nusrat'].map(person))
          call.records(Leaves).add({ ...leave, ...answer, personId, start: day, end: day, status })
  })
  // Goes through the list three at a time until there is no next page. The groups don't divide
  // evenly by three, so a page that repeats or skips a row where waiting turns into answered would
  // show.
  const list = async (more: Partial<LeaveListQuery>) => {
    const query = { scope: 'team', status: '', typeId: '', limit: 3, ...more } as const
    const found: string[] = []
    let after: string | undefined
    do {
      const { items, next } = await company.as('nusrat').rpc('time.leave.list', { ...query, after })
      found.push(...items.map(({ name, start }) => `${name[0]} ${start.slice(5)}`))
      after = next
    } while (after)
    return found
  }
  // Waiting requests run from the soonest, answered ones from the latest. Within one day the order
  // is turned round as well, so the first worker comes first here and second below.
  const waiting = ['R 12-08', 'M 12-08', 'R 12-09', 'M 12-09']
  const answered = ['M 12-13', 'R 12-13', 'M 12-10', 'R 12-10', 'M 11-02', 'R 11-02']
  expect(await list({})).toEqual([...waiting, ...answered])
  expect(await list({ status: 'pending' })).toEqual(waiting)
  expect(await list({ status: 'rejected' })).toEqual(['M 12-10', 'R 12-10'])
  // Only what touches the 9th or 10th is left: the later two that wait and the two that were
  // declined. The order across the groups stays the same.
  expect(await list({ from: '2026-12-09', to: '2026-12-10' })).toEqual([
    ...waiting.slice(2),
    ...answered.slice(2, 4),
  ])
  // Asking by name for somebody outside the team finds nothing, although there are requests of
  // theirs.
  expect(await list({ personId: person('omar') })).toEqual([])
})

test('who has no manager asks the People team; a company of one answers itself', async () => {
  // Without a manager to go to, the request reaches the owner.
  await company.as('omar').rpc('time.leave.request', ask('SL', '2026-12-08'))
  expect(await bellOf('ayesha')).toEqual(['Omar Faruk asks for sick leave, Tue 8 Dec.'])
  // The owner's own request waits like any other, but they may decide it themselves, because there
  // is nobody else who could.
  const own = await company.as('ayesha').rpc('time.leave.request', ask('SL', '2026-12-09'))
  expect(own).toMatchObject({ status: 'pending', canDecide: true })
  await decide('ayesha', own.id, 'approve', '')
  expect(await statusOf('ayesha', own.id)).toBe('approved')
})

test('while a manager is on leave for long, whoever answers for them answers their people as well', async () => {
  const [rafi, nusrat, ayesha] = [company.as('rafi'), company.as('nusrat'), company.as('ayesha')]
  const { personId } = (await nusrat.rpc('time.boot')).me
  const away = (start: string, end: string) =>
    ayesha.rpc('time.leave.request', ask('CL', start, end, { personId }))
  const waitsFor = async (who: typeof rafi) => (await who.rpc('time.approvals')).leave.length
  // Three days away are too short for somebody else to step in, so the worker's request waits for
  // the manager alone.
  await away('2026-12-01', '2026-12-03')
  await rafi.rpc('time.leave.request', ask('CL', '2026-12-20'))
  expect([await waitsFor(nusrat), await waitsFor(ayesha)]).toEqual([1, 0])

  // Eight days are long enough. Nothing is said when they are recorded, though: the owner hears of
  // the waiting request once the leave has begun, which it has on the 7th.
  await away('2026-12-06', '2026-12-13')
  expect(await bellOf('ayesha')).toEqual([])
  await company.pass({ days: 6 })
  expect([await waitsFor(company.as('nusrat')), await waitsFor(company.as('ayesha'))]).toEqual([1, 1])
  expect(await bellOf('ayesha')).toEqual(['1 request from Rafi Ahmed waits for you now.'])
  // A request made during the long leave reaches both at once, and either of them can answer it.
  const { id } = await company.as('rafi').rpc('time.leave.request', ask('SL', '2026-12-21'))
  for (const who of ['nusrat', 'ayesha'])
    expect((await bellOf(who))[0]).toContain('Rafi Ahmed asks for sick leave')
  await company.as('ayesha').rpc('time.leave.decide', id, 'approve', '', { seen: 1 })
  // It is the 12th, and the leave runs to the 13th. So close to its end the remaining request is
  // the manager's alone again, though the owner had been told of it.
  await company.pass({ days: 5 })
  expect([await waitsFor(company.as('nusrat')), await waitsFor(company.as('ayesha'))]).toEqual([1, 0])
})

test('whoever answers for managers on long leave hears once of each request, also from a team that came or a change that was asked for meanwhile', async () => {
  const ayesha = company.as('ayesha')
  const { personId: nusrat } = (await company.as('nusrat').rpc('time.boot')).me
  const { id: karim } = company.add({ name: 'Karim Uddin', role: 'manager' })
  const away = (personId: string, start: string, end: string) =>
    ayesha.rpc('time.leave.request', ask('CL', start, end, { personId }))
  const told = async (who: string) =>
    (await bellOf(who)).filter(text => text.endsWith('waits for you now.')).sort()
  await company.as('rafi').rpc('time.leave.request', ask('CL', '2026-12-20'))
  await away(karim, '2026-12-07', '2026-12-14')
  // Now there are two managers in a row above the worker, and both will be away. What waits has to
  // climb from the first to the second and from there to the owner.
  await ayesha.rpc('people.update', nusrat, { reportsTo: karim })
  // Leave that was recorded by mistake and cancelled must leave no message behind: the same dates
  // are recorded again right after, and the request would be announced twice.
  await ayesha.rpc('time.leave.cancel', (await away(nusrat, '2026-12-06', '2026-12-13')).id, 'Mistyped')
  const { id } = await away(nusrat, '2026-12-06', '2026-12-13')
  await company.as('nusrat').rpc('time.leave.amend', id, ask('CL', '2026-12-06', '2026-12-14'))

  // This is the evening of the 6th. The first manager's leave has begun and the second's starts on
  // the 7th, so the second hears of the request and the owner doesn't yet.
  await company.pass({ days: 5, hours: 12 })
  const ofRafi = '1 request from Rafi Ahmed waits for you now.'
  expect([await told('karim'), await told('ayesha')]).toEqual([[ofRafi], []])
  // A day later both are away. The owner gets one message for the worker's request and one for the
  // change that the first manager asked for, each of them once.
  await company.pass({ days: 1 })
  expect(await told('ayesha')).toEqual(['1 request from Nusrat Jahan waits for you now.', ofRafi])
})

test('others hear as well of what waits for a manager whose long leave an earlier version approved', async () => {
  const { personId } = (await company.as('nusrat').rpc('time.boot')).me
  await company.as('rafi').rpc('time.leave.request', ask('CL', '2026-12-20'))
  const leave = ask('CL', '2026-12-03', '2026-12-10', { personId })
  const { id } = await company.as('ayesha').rpc('time.leave.request', leave)
  // Dropping what was planned for this leave gives the state of leave that was approved without
  // such a plan. `tellOfEarlierLeave` has to find it and plan the message, which is due when the
  // leave begins on the 3rd.
  company.inside(call => {
    call.forget(awayForLong, id)
    tellOfEarlierLeave(call)
  })
  await company.pass({ days: 3 })
  expect(await bellOf('ayesha')).toEqual(['1 request from Rafi Ahmed waits for you now.'])
})

test('whoever gets a team hears of the requests that wait in it, when its manager leaves and when somebody moves', async () => {
  const admin = company.as('ayesha')
  const { id: karim } = company.add({ name: 'Karim Uddin', role: 'manager' })
  const idOf = (who: string) =>
    company.inside(call => call.records(People).first({ email: `${who}@meghna.test` })?.id ?? '')
  await company.as('rafi').rpc('time.leave.request', ask('CL', '2026-12-08'))
  // A correction of working hours waits beside the leave. Whoever takes over the team gets one
  // message for both, which is why it speaks of 2 requests.
  await company.as('rafi').rpc('time.fix.request', '2026-11-30', '09:00', '18:00', 'Forgot')
  await admin.rpc('people.offboard.start', idOf('nusrat'), '2026-12-31', '')
  await admin.rpc('people.offboard.pass', idOf('nusrat'), 'team', karim)
  expect(await bellOf('karim')).toEqual(['2 requests from Rafi Ahmed wait for you now.'])

  await company.as('omar').rpc('time.leave.request', ask('SL', '2026-12-08'))
  await admin.rpc('people.update', idOf('omar'), { reportsTo: karim })
  // The manager stays the same in the second update, and only the job title is new. That must not
  // announce the request again, so the list below has it once.
  await admin.rpc('people.update', idOf('omar'), { reportsTo: karim, jobTitle: 'Driver' })
  expect(await bellOf('karim')).toEqual([
    '1 request from Omar Faruk waits for you now.',
    '2 requests from Rafi Ahmed wait for you now.',
  ])

  // their manager turns out to be a duplicate of somebody
  const { id: mina } = company.add({ name: 'Mina Akter', role: 'manager', managerId: idOf('ayesha') })
  // When the duplicate is removed, the people under it need somebody to answer for them. The
  // manager above is given one here, so it can be seen where the requests go.
  await admin.rpc('people.update', karim, { reportsTo: mina })
  company.inside(call => call.records(People).change(karim, { signIn: false }))
  await admin.rpc('people.remove', karim, { notReal: true })
  expect((await bellOf('mina')).sort()).toEqual([
    '1 request from Omar Faruk waits for you now.',
    '2 requests from Rafi Ahmed wait for you now.',
  ])
})

test('nobody approves their own leave by how they set up its kind', async () => {
  company.add({ name: 'Farhana Akter', role: 'admin', startDate: '2020-01-05' })
  const [owner, admin] = [company.as('ayesha'), company.as('farhana')]
  const { types } = await admin.rpc('time.boot')
  // The code is left out because saving works it out from the name.
  const { code: _code, ...casual } = types.find(({ code }) => code === 'CL') as (typeof types)[number]
  await admin.rpc('time.types.save', { ...casual, autoApprove: true })
  // The admin who turned approval off for the kind still has to wait for somebody else, and the
  // preview says so beforehand. Changing the request afterwards is no way round it either.
  expect(await admin.rpc('time.leave.preview', ask('CL', '2026-12-08'))).toMatchObject({ waits: true })
  const { id } = await admin.rpc('time.leave.request', ask('CL', '2026-12-08'))
  expect((await owner.rpc('time.leave.get', id)).status).toBe('pending')
  await admin.rpc('time.leave.amend', id, ask('CL', '2026-12-09'))
  expect((await owner.rpc('time.leave.get', id)).status).toBe('pending')
  // it does for everybody else, and for them once an owner saved it so
  expect((await company.as('omar').rpc('time.leave.request', ask('CL', '2026-12-08'))).status).toBe(
    'approved',
  )
  // The amount goes up by one, so that the owner's save differs from what the admin stored. After
  // it, the kind approves the admin's leave as well.
  await owner.rpc('time.types.save', { ...casual, amount: casual.amount + 1, autoApprove: true })
  expect((await admin.rpc('time.leave.request', ask('CL', '2026-12-10'))).status).toBe('approved')
})

test('maternity leave grows to 120 days, unless a company edited it; whoever is on it asks for the rest', async () => {
  const begunWith = (name: string) =>
    company.inside(call => {
      // The copy is a new record, so it must not bring along the id, revision and sequence of the
      // one it was made from. It gets the 112 days that maternity leave had before it was
      // lengthened.
      const { rev: _rev, seq: _seq, id: _id, ...type } = call.records(LeaveTypes).need(typeIds.ML ?? '')
      return call.records(LeaveTypes).add({ ...type, name, amount: 112 }).id
    })
  const [untouched, edited] = [begunWith('Maternity'), begunWith('Parents')]
  // Another colour is enough for the kind to count as edited by the company, and its days are then
  // left alone.
  company.inside(call => call.records(LeaveTypes).change(edited, { color: 'sky' }))
  const rafi = company.as('rafi')
  const leave = (typeId: string, start: string, end: string) =>
    rafi.rpc('time.leave.request', ask('ML', start, end, { typeId }))
  // 2 December to 23 March is 30, 31, 28 and 23 days: all of the 112.
  const { id } = await leave(untouched, '2026-12-02', '2027-03-23')

  company.inside(lengthenMaternityLeave)
  // The eight days from 24 to 31 March bring it to 120. They are a request of their own, as the
  // leave that had begun keeps its end and its 112 days.
  await leave(untouched, '2027-03-24', '2027-03-31')
  expect(await rafi.rpc('time.leave.get', id)).toMatchObject({ days: 112, end: '2027-03-23' })
  // A new leave can take the full 120 days, 1 June to 28 September. The edited kind refuses the
  // same length, since it still ends at 112.
  await leave(untouched, '2027-06-01', '2027-09-28')
  await expect(leave(edited, '2027-10-01', '2028-01-28')).rejects.toThrow('At most 112 days')
})

test('leave that is limited each time is known as one where it goes on from another', async () => {
  const [rafi, nusrat] = [company.as('rafi'), company.as('nusrat')]
  // 2 December to 31 March is 120 days, the most that the kind allows each time. A second request
  // of the same length keeps within that limit by itself, so the two have to be seen together.
  const { id } = await rafi.rpc('time.leave.request', ask('ML', '2026-12-02', '2027-03-31'))
  await decide('nusrat', id)
  // he works on 1 April, between the two
  const { id: short } = await rafi.rpc('time.leave.request', ask('ML', '2027-04-02', '2027-07-30'))
  const known =
    'With the maternity leave beside it, 240 days in a row: 2 Dec – 29 Jul 2027. It is at most 120 days each time.'
  expect(await nusrat.rpc('time.leave.get', short)).not.toHaveProperty('longInARow')
  // Cancelled first, because the next request covers almost the same dates and would clash with
  // it.
  await rafi.rpc('time.leave.cancel', short, '')

  // One day earlier there is no working day left between the two, and 120 and 120 make 240 in a
  // row. It can still be asked for: the worker is warned, and the manager reads the same sentence
  // in the message and in the request.
  const more = ask('ML', '2027-04-01', '2027-07-29')
  expect((await rafi.rpc('time.leave.preview', more)).warnings).toContain(known)
  const { id: next } = await rafi.rpc('time.leave.request', more)
  expect(await nusrat.rpc('time.leave.get', next)).toMatchObject({ days: 120, longInARow: known })
  expect((await bellOf('nusrat'))[0]).toContain(known)
})

test('a document is what it says, and only those concerned open it', async () => {
  const [rafi, mita] = [company.as('rafi'), company.as('mita')]
  const { id } = await rafi.rpc('time.leave.request', ask('SL', '2026-12-08'))
  // Named and declared as a PDF, but the content is HTML. It is the content that decides, so it is
  // refused.
  const b64 = Buffer.from('<script>alert(1)</script>').toString('base64')
  await expect(
    rafi.rpc('time.leave.attach', id, { name: 'note.pdf', mime: 'application/pdf', b64 }),
  ).rejects.toThrow("can't be used here")
  const pdf = Buffer.from('%PDF-1.4\n%%EOF').toString('base64')
  // The content may come with the prefix of a data URL in front. It is stored without it, as the
  // manager gets back the bare base64 below.
  const note = { name: 'note.pdf', mime: 'application/pdf', b64: `data:application/pdf;base64,${pdf}` }
  expect(await rafi.rpc('time.leave.attach', id, note)).toMatchObject({ hasFile: true })
  expect(await company.as('nusrat').rpc('time.leave.file', id)).toMatchObject({ name: 'note.pdf', b64: pdf })
  // The note is listed among the documents under the id of the leave and leads back to it from
  // there.
  expect(await rafi.rpc('documents.get', `leave.${id}`)).toMatchObject({
    opens: { page: 'time.leave', params: { id } },
  })
  // A colleague is told that there is nothing, not that it is forbidden, which would give away
  // that somebody handed in a sick note.
  await expect(mita.rpc('time.leave.file', id)).rejects.toMatchObject({ code: 'notfound' })

  const newer = Buffer.from('%PDF-1.4\nnewer\n%%EOF').toString('base64')
  await rafi.rpc('time.leave.attach', id, { ...note, b64: newer })
  // The older note stays in the table, marked with why it was withdrawn. SQLite sorts null first,
  // so the current one leads the result.
  const replaced = company.inside(call =>
    call.company.db.all("SELECT json_extract(doc, '$.withdrawn.why') AS why FROM rec_document ORDER BY why"),
  )
  expect(replaced).toEqual([{ why: null }, { why: 'Replaced by a newer one' }])
})

test('a founder without a start date earns leave from the day the company began', async () => {
  expect(await leftOf('ayesha', 'EL')).toBe(0)
  // By the 28th there are enough working days for one day of earned leave, which takes 18.
  // Counting needs a first day, and with no start date that is the day on which the company began.
  await company.pass({ days: 27 })
  expect(await leftOf('ayesha', 'EL')).toBe(1)
})

test('leave costs the days on which somebody would have worked, also where their hours change within it', async () => {
  const [ayesha, rafi] = [company.as('ayesha'), company.as('rafi')]
  const { templates } = await ayesha.rpc('time.patterns.list')
  const fiveDays = templates.find(({ key }) => key === 'office')
  const body = { ...(fiveDays?.body as WorkPattern), name: 'Five days' }
  const { pattern } = await ayesha.rpc('time.patterns.save', body, '')
  const keys = [(await rafi.rpc('time.boot')).me.personId]
  // The five-day week holds from Friday the 11th on, for this worker alone. Before that date they
  // go by the week of the company, so one preview may have to use both.
  const assigned = { patternId: pattern.id, scope: 'person' as const, keys, from: '2026-12-11', consent: [] }
  await ayesha.rpc('time.patterns.assign', assigned)
  const cost = async (start: string, end: string) =>
    (await rafi.rpc('time.leave.preview', ask('CL', start, end))).days
  // Saturday the 5th is worked, Saturday the 12th isn't any more
  expect(await cost('2026-12-03', '2026-12-06')).toBe(3)
  // Thursday and Sunday count. Friday is closed in both weeks, and Saturday the 12th falls under
  // the new hours.
  expect(await cost('2026-12-10', '2026-12-13')).toBe(2)
  expect(await cost('2026-12-12', '2026-12-12')).toBe(0)
  await ayesha.rpc('time.settings.save', { setupDone: true })
  // The days are numbered from Sunday as 0, so the company now closes on Friday and Sunday.
  await ayesha.rpc('time.settings.save', { weeklyOff: [5, 0] })
  // whoever still works on Sundays takes leave for one; once their hours end it costs nothing
  expect(await cost('2026-12-03', '2026-12-06')).toBe(3)
  const all = (await ayesha.rpc('time.patterns.list')).patterns.map(({ id }) => id)
  // With the hours stopped, the worker follows the company's week: of the 3rd to the 6th Thursday
  // and Saturday remain, 2 days.
  await ayesha.rpc('time.patterns.stop', 0, all, '2026-12-01')
  expect(await cost('2026-12-03', '2026-12-06')).toBe(2)
})

test('leave that was taken costs what it did, whatever week the company works or team somebody is in since', async () => {
  const [ayesha, nusrat] = [company.as('ayesha'), company.as('nusrat')]
  const { personId } = (await company.as('rafi').rpc('time.boot')).me
  await ayesha.rpc('time.settings.save', { setupDone: true })
  // Tuesday to Saturday
  const taken = await nusrat.rpc('time.leave.request', { ...ask('CL', '2026-11-17', '2026-11-21'), personId })
  const { templates } = await ayesha.rpc('time.patterns.list')
  const office = templates.find(({ key }) => key === 'office')?.body as WorkPattern
  const { pattern } = await ayesha.rpc('time.patterns.save', { ...office, name: 'Five days' }, '')
  const group = { patternId: pattern.id, scope: 'team' as const, keys: ['Sewing'], from: '2026-11-01' }
  // Hours can't be given from a date that far back, since that would alter weeks that are over.
  await expect(ayesha.rpc('time.patterns.assign', { ...group, consent: [] })).rejects.toThrow(
    '1st of this month',
  )
  // So the rule is put into the records directly. It reaches back over the leave, and once the
  // worker joins that team a count by today's team would drop the Saturday and come to 3 days in
  // place of 4.
  company.inside(call =>
    call.records(PatternRules).add({ ...group, key: 'Sewing', sort: 0, by: '', temporary: false }),
  )
  const daysNow = async () => (await nusrat.rpc('time.leave.get', taken.id)).days
  expect(await daysNow()).toBe(4)
  await ayesha.rpc('people.update', personId, { team: 'Sewing' })
  await ayesha.rpc('time.settings.save', { weeklyOff: [5, 6, 0] })
  expect(await daysNow()).toBe(4)
  // whoever recorded it can take it back, and says why
  await expect(nusrat.rpc('time.leave.cancel', taken.id, '')).rejects.toThrow('why')
  await nusrat.rpc('time.leave.cancel', taken.id, 'He was at work')
  expect((await nusrat.rpc('time.leave.get', taken.id)).status).toBe('cancelled')
})

test('where check-ins are recorded, leave is earned only by coming', async () => {
  const [nusrat, rafi] = [company.as('nusrat'), company.as('rafi')]
  const { personId } = (await rafi.rpc('time.boot')).me
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, attendanceFrom: '2026-01-01' })
  // Attendance is on since January and nobody has recorded any, so nothing is earned, however long
  // the worker has been there.
  expect(await leftOf('rafi', 'EL')).toBe(0)
  // Eighteen recorded days earn exactly one day of leave.
  for (let day = 1; day <= 18; day++) {
    const date = `2026-11-${String(day).padStart(2, '0')}`
    await nusrat.rpc('time.attendance.edit', personId, date, '09:00', '18:00', 'Kept on paper')
  }
  expect(await leftOf('rafi', 'EL')).toBe(1)
})

test('who couldn’t come while the company was paused earns leave as if nobody recorded it', async () => {
  const { now } = company.clock
  const { personId } = (await company.as('rafi').rpc('time.boot')).me
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, attendanceFrom: '2026-01-01' })
  // The clock is set before the state is changed, because the history of the record has to show
  // the pause at that time. It is put back further down, before any balance is read.
  const turn = (state: 'active' | 'suspended', at: string) => {
    company.clock.now = new Date(`${at}:00+06:00`)
    company.inside(call => call.records(Details).change(DETAILS_ID, { state }))
  }
  const came = (day: string) =>
    company.as('nusrat').rpc('time.attendance.edit', personId, day, '09:00', '13:00', 'Kept on paper')
  // 17 of the 18 working days that earn a day
  turn('suspended', '2026-11-01T14:00')
  turn('active', '2026-11-21T08:00')
  company.clock.now = now
  // The whole days of the pause, 2 to 20 November, hold 16 working days and count as worked. With
  // the 1st, on which the worker came, that is 17, and 17 of 18 is rounded down to half a day.
  await came('2026-11-01')
  expect(await leftOf('rafi', 'EL')).toBe(0.5)
  // The company was open again on the 21st, so that day counts only with a record of it. It is the
  // eighteenth and makes the day whole.
  await came('2026-11-21')
  expect(await leftOf('rafi', 'EL')).toBe(1)
})

test('days that are carried over and booked in January are not taken in December as well', async () => {
  const rafi = company.as('rafi')
  const { personId } = (await rafi.rpc('time.boot')).me
  // The balance is brought to exactly 4 whatever was earned so far, so the numbers below don't
  // hang on that.
  const left = (await leftOf('rafi', 'EL')) as number
  await company
    .as('ayesha')
    .rpc('time.balance.adjust', personId, typeIds.EL as string, 4 - left, 'Old register')
  // Three days in January, taken from what is carried over. Of the 4 days that leaves one free in
  // December: two are refused, while a single one is fine and shows 3 after it, since the balance
  // of this year alone is 4 less 1.
  await rafi.rpc('time.leave.request', ask('EL', '2027-01-03', '2027-01-05'))
  const preview = await rafi.rpc('time.leave.preview', ask('EL', '2026-12-06', '2026-12-07'))
  expect(preview).toMatchObject({
    ok: false,
    warnings: ['The earned leave left is booked for 2027 already.'],
  })
  expect(await rafi.rpc('time.leave.preview', ask('EL', '2026-12-06'))).toMatchObject({ ok: true, after: 3 })
})

test('a kind of leave that was removed comes back with its name, and everybody’s days with it', async () => {
  const [owner, rafi] = [company.as('ayesha'), company.as('rafi')]
  const { personId } = (await rafi.rpc('time.boot')).me
  await owner.rpc('time.balance.adjust', personId, typeIds.CL as string, 12, 'Old register')
  await rafi.rpc('time.leave.request', ask('CL', '2026-12-08', '2026-12-10'))
  // The id is taken out, so the kind is saved further down as if it were new. That it gets the old
  // id back can then only come from its name, which is written with other capitals to show that
  // these don't matter.
  const { id, ...casual } = (await owner.rpc('time.boot')).types.find(
    ({ code }) => code === 'CL',
  ) as LeaveType
  await owner.rpc('time.types.remove', id)
  await owner.rpc('time.types.save', { ...casual, name: 'casual Leave', amount: 11 })
  expect((await owner.rpc('time.boot')).types).toContainEqual({
    ...casual,
    ...{ id, name: 'casual Leave', amount: 11 },
  })
  // The new amount of 11, the 12 that were added by hand and the 3 days that wait: all of it hangs
  // on the id and would be lost with a new one.
  expect(await leftOf('rafi', 'CL')).toBe(11 + 12 - 3)
})

test('who sets balances leaves their own to somebody else', async () => {
  company.add({ name: 'Farhana Akter', role: 'admin', startDate: '2020-01-05' })
  const farhana = company.as('farhana')
  const { me, types } = await farhana.rpc('time.boot')
  const casual = types.find(({ code }) => code === 'CL')?.id ?? ''
  // The same call with the same person and amount both times, so who makes it is the only
  // difference. The admin is refused for their own balance, and from the owner it goes through: 10
  // and 5 make 15.
  const more = (who: typeof farhana) => who.rpc('time.balance.adjust', me.personId, casual, 5, 'Old register')
  await expect(more(farhana)).rejects.toMatchObject({ code: 'forbidden' })
  await more(company.as('ayesha'))
  expect(await leftOf('farhana', 'CL')).toBe(15)
})

test('a request that nobody answers takes no days from what a leaver has left', async () => {
  // The clock is moved before anything is asked for, so the request and the last day of work fall
  // in the same year and are counted against the same balance.
  company.clock.now = new Date('2027-02-04T04:00:00Z')
  const request = await company.as('rafi').rpc('time.leave.request', ask('EL', '2027-02-14', '2027-02-18'))
  const { rpc } = company.as('ayesha')
  await rpc('people.offboard.start', request.personId, '2027-02-28', 'Resigned')
  // The number is read from the start of the sentence that the leaving page shows. Without such a
  // sentence it is not a number, and the comparison fails.
  const unused = async () => {
    const { items } = await rpc('people.offboard', request.personId)
    return Number.parseFloat(items.flatMap(({ dues = [] }) => dues)[0] ?? '')
  }
  // The request waits already when this is read, and its days are still among those to be paid.
  // Once it is approved, the sum goes down by just its length.
  const before = await unused()
  await decide('nusrat', request.id)
  expect(await unused()).toBe(before - request.days)
})
