import { expect, test } from 'vitest'
import { useSkill } from '../testing'
import { openGradedCompany } from './testing'

test("a grade is told to its person and their manager, without what they earn, and a colleague's isn't", async () => {
  const company = await openGradedCompany()
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  expect((await useSkill(company, 'rafi', 'person_grade'))?.text).toMatch(
    /^You are on \*\*S2\*\*.*since 1 Jan 2024\.$/,
  )
  const when = { from: '2023-01-01', to: '2023-12-31', label: 'in 2023' }
  expect((await useSkill(company, 'rafi', 'person_grade', { when }))?.text).toContain('No grade of yours')
  const told = (await useSkill(company, 'tanvir', 'person_grade', { who }))?.text
  expect(told).toContain('is on **S2**')
  expect(told).not.toContain('42')
  expect((await useSkill(company, 'lipi', 'person_grade', { who }))?.text).toMatch(
    /^Rafi Islam's grade is for/,
  )
  expect((await useSkill(company, 'nila', 'person_grade'))?.text).toContain('have no grade yet')

  const level = async (viewer: string) =>
    (await useSkill(company, viewer, 'grade_level', { level: 's2' }))?.text
  expect(await level('ayesha')).toMatch(/^\*\*S2\*\*.* gross a month\.\n(.*\n)*.*Rafi Islam/)
  expect(await level('tanvir')).not.toContain('৳')
  company.close()
})
