/*
 * Opens a company for tests of grades, with a framework adopted and saved and four people recorded
 * on it. The helpers added to the staffed company share one variable that holds the framework as
 * last saved, so each save builds on the one before.
 */
import type { GradeFramework } from '../../model/grades/framework'
import type { GradeRecording } from '../../model/grades/person-grade'
import { People } from '../people'
import { openStaffedCompany } from '../testing'

/** A staffed company with a ladder: each level's band is 10,000 above the one below, and a year brings 5 percent. */
export async function openGradedCompany() {
  const company = openStaffedCompany()
  const { ids } = company
  company.inside(call => {
    for (const id of Object.values(ids))
      call.records(People).change(id, { jobTitle: 'Officer', startDate: '2020-01-05' })
  })
  const ayesha = company.as('ayesha')
  const adopted = await ayesha.rpc('grades.preset.adopt', 'company')
  // Places count from 0 within each track, so the third level of a track is paid 40,000 to 60,000.
  for (const { levels } of adopted.data.tracks)
    for (const [place, { pay }] of levels.entries())
      Object.assign(pay, { min: 20_000 + place * 10_000, max: 40_000 + place * 10_000 })
  let framework = await ayesha.rpc('grades.framework.save', {
    ...adopted,
    data: { ...adopted.data, incrementPct: 5 },
  })
  const record = (person: string, entry: Partial<GradeRecording> = {}) =>
    ayesha.rpc('grades.person.set', person, {
      level: 'S2',
      reason: 'hire',
      effective: '2024-01-01',
      gross: 42_000,
      note: '',
      ...entry,
    })
  for (const id of [ids.rafi, ids.lipi, ids.farhana, ids.tanvir]) await record(id)
  return Object.assign(company, {
    record,
    /** Changes a copy of the framework and saves it. */
    async save(edit: (framework: GradeFramework) => void, renames?: Record<string, string>) {
      // The edit works on a copy, so a save that fails leaves the held framework as it was.
      const copy = structuredClone(framework)
      edit(copy)
      framework = await ayesha.rpc('grades.framework.save', { ...copy, ...(renames && { renames }) })
      return framework
    },
    // A function, as a plain property would still show the first framework after a save.
    framework: () => framework,
  })
}

export type GradedCompany = Awaited<ReturnType<typeof openGradedCompany>>
