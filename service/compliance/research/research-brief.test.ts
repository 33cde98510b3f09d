/*
 * Checks that the brief keeps the company's description but neither of its numbers.
 */
import { expect, test } from 'vitest'
import { openFilingCompany } from '../testing'

test('the brief for an outside assistant holds no registration number', async () => {
  const company = await openFilingCompany()
  await company.owner.rpc('legacy:apiKxCompanySave', { tin: '123456789012', reg: 'C-48213' })
  // Both numbers stand in the free text too, so leaving the company's own fields out of the brief
  // wouldn't be enough.
  const profile = 'We sell shirts. Our e-TIN is 123456789012, RJSC no. C-48213.'
  await company.owner.rpc('legacy:apiKxAiSettings', { profile, autoNote: '' })
  const { claudePrompt, claudeUrl } = await company.owner.rpc('legacy:apiKxAiClaude', 'all')
  expect(claudePrompt).toContain('We sell shirts')
  expect(claudePrompt + claudeUrl).not.toMatch(/123456789012|C-48213/)
  company.close()
})
