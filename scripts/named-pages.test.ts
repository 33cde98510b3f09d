import { afterAll, beforeAll, expect, test } from 'vitest'
import { modules } from '../client/modules'
import { allows } from '../client/shell/navigation/access'
import { assembleNavigation } from '../client/shell/navigation/navigation'
import { PAGES } from '../service/assistant/pages'
import { openStaffedCompany, type StaffedCompany, useSkill as trySkill } from '../service/testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const navigation = assembleNavigation(modules)

test.each(['ayesha', 'farhana', 'tanvir', 'rafi', 'adnan'])(
  'the assistant leads %s to those pages that the app opens for them',
  async who => {
    const boot = await company.as(who).rpc('boot')
    for (const page of Object.keys(PAGES)) {
      const { text } = (await trySkill(company, who, 'open_page', { page })) ?? {}
      expect([page, text?.startsWith('Here it is')]).toEqual([page, allows(navigation, boot, page)])
    }
  },
)
