import { expect, test } from 'vitest'
import { openStaffedCompany, runVexo } from '../../testing'

test('nobody is asked to a meeting at a time that is over', async () => {
  const company = openStaffedCompany()
  const late = await runVexo(company, 'ayesha', 'meet rafi today 12:01 am')
  expect(late.reply.ask?.questions[0]?.question).toBe('That time has passed. At what time?')
  const ahead = await runVexo(company, 'ayesha', 'meet rafi tomorrow at 10am')
  expect(ahead.events.filter(({ t }) => t === 'confirm')).toHaveLength(1)
  company.close()
})
