import { afterEach, beforeEach, expect, test } from 'vitest'
import { NO_GUIDE } from '../../../model/compliance/guide'
import type { RuleDraft } from '../../../model/compliance/rule'
import { type FilingCompany, openFilingCompany } from '../testing'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
})
afterEach(() => company.close())

const RENT: RuleDraft = {
  t: 'Office rent',
  cat: 'Other',
  auth: '',
  rep: 'Monthly',
  rule: 'M+1 D14',
  opens: '',
  shift: 'Next working day',
  remind: '3, 0',
  owner: '',
  law: '',
  miss: '',
  on: true,
  guide: NO_GUIDE,
}
const save = (rule: Partial<RuleDraft>) =>
  company.owner.rpc('legacy:apiKxRuleSave', structuredClone({ ...RENT, ...rule }))

test.each([
  { rule: 'M+1 D0' },
  { rule: 'M+3000000 D14' },
  { rep: 'Yearly', rule: 'Y 13-01' },
  { opens: 'Y 99-99' },
  { opens: 'soon' },
] as Partial<RuleDraft>[])('no obligation falls due on a day that never comes: %o', async rule => {
  await expect(save(rule)).rejects.toThrow(/^(Say when it is due|Write the day from)/)
})
