import type { Found, Skill, Slot, Work } from '../../kernel/skill'
import { peopleStaff } from '../../people'

/** Most people see no applicant, and some only whom they are to meet: to them, that nobody applied would be wrong. */
export const forHiringTeam = (one: Skill): Skill => ({
  ...one,
  run: async (work, values) => (await hiddenApplicants(work, isOfOne(one))) ?? one.run(work, values),
})

const isOfOne = ({ takes }: Skill) =>
  Object.values<Slot>(takes).some(({ names }) => names?.includes('candidates'))

export async function hiddenApplicants(work: Work, isOfOne = false): Promise<Found | undefined> {
  const { hiring } = await work.ask('boot')
  if (hiring?.canManage || (hiring && isOfOne)) return undefined
  const seen = hiring ? 'You see only the applicants whom you are to meet' : "You don't see applicants"
  return {
    text: `${seen}. Whoever hires for the job sees all of them, and so do People admins: ask ${await peopleStaff(work)}.`,
  }
}
