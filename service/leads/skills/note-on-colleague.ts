import type { Skill, Work } from '../../kernel/skill'
import { colleagueCalled } from './colleague-called'

/** "Note for Sumi: good work on the collar order": whoever works here is no lead, and only those have notes. */
export const notOnColleagues = (one: Skill): Skill => ({
  ...one,
  run: async (work, values) =>
    (await noneOnColleague(work, String(values.lead ?? ''))) ?? one.run(work, values),
})

async function noneOnColleague(work: Work, typed: string) {
  const colleague = await colleagueCalled(work, typed)
  if (!colleague) return undefined
  const isLead = (await work.ask('boot')).me.leads && (await work.ask('leads.find.list', typed)).length > 0
  if (isLead) return undefined
  return {
    text: `I wrote nothing down: ${colleague} is a colleague, and I keep notes on leads alone. If it is for them to read, tell me to write it to them.`,
  }
}
