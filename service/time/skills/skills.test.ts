import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../../testing'
import { LeaveTypes } from '../leave/leave-records'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const days = (from: string, to = from) => ({ from, to, label: 'then' })

test('leave is asked for as it would be on its page, and seen by whoever may see it', async () => {
  const when = days('2026-12-06', '2026-12-07')
  await expect(trySkill(company, 'rafi', 'leave_request', { when })).rejects.toMatchObject({ slot: 'kind' })
  const asked = await trySkill(company, 'rafi', 'leave_request', { when, kind: 'casual', reason: 'Wedding' })
  expect(asked).toMatchObject({ acts: [{ title: 'Ask for 2 days of casual leave' }] })
  await asked?.yes()

  expect(await trySkill(company, 'rafi', 'leave_left')).toMatchObject({
    text: expect.stringContaining('2 days asked for'),
  })

  const tanvir = company.as('tanvir')
  const [request] = (await tanvir.rpc('time.approvals')).leave
  expect(await trySkill(company, 'lipi', 'leave_off', { when })).not.toHaveProperty('found')
  await tanvir.rpc('time.leave.decide', request?.id ?? '', 'approve', '', { seen: request?.rev })
  expect(await trySkill(company, 'tanvir', 'leave_off', { when })).toMatchObject({ found: '1 person' })
  const sick = await trySkill(company, 'tanvir', 'leave_off', { when, kind: 'sick leave' })
  expect(sick?.text).toMatch(/^Nobody is on sick leave then/)
  const rafi = { id: company.ids.rafi, name: 'Rafi Islam' }
  const taken = (who: string, values = {}) => trySkill(company, who, 'leave_taken', values)
  expect((await taken('tanvir', { who: rafi, when }))?.text).toMatch(
    /Rafi Islam.*\n- 6 Dec – 7 Dec: casual leave/,
  )
  expect((await taken('tanvir'))?.text).toMatch(/^No approved leave of yours/)
  expect((await taken('lipi', { who: rafi }))?.text).toMatch(/^No approved leave of .*as far as you can see/)
  await expect(
    trySkill(company, 'lipi', 'leave_left', { who: { id: company.ids.rafi, name: 'Rafi Islam' } }),
  ).rejects.toMatchObject({ code: expect.any(String) })
})

test('what kinds of leave give and carry over is read from how they are set up', async () => {
  const carried = async () => (await trySkill(company, 'rafi', 'leave_carried'))?.text
  const birth = async () => (await trySkill(company, 'rafi', 'leave_maternity'))?.text
  expect(await carried()).toMatch(/Casual leave\*\*: is lost\n(.+\n)*- \*\*Earned leave\*\*: up to 40 days/)
  expect(await birth()).toMatch(/up to \*\*120 days\*\* .*, paid, for whoever has worked here for 180 days/)
  company.inside(call => {
    for (const { id, code } of call.records(LeaveTypes).find())
      call.records(LeaveTypes).change(id, code === 'ML' ? { active: false } : { carryMax: 5 })
  })
  expect(await carried()).toMatch(/Casual leave\*\*: up to 5 days/)
  expect(await birth()).toMatch(/^I can’t find maternity leave among/)
})
