import type { Skill } from '../../kernel/skill'
import { colleagueByJob } from '../../people'

/** To whoever sees no lead, that none of theirs waits would be wrong. */
export const forSellers = (one: Skill): Skill => ({
  ...one,
  run: async (work, values) => {
    if ((await work.ask('boot')).me.leads) return one.run(work, values)
    const knows = await colleagueByJob(work, /sales manager|head of sales/i)
    return {
      text: `You don't work with leads${knows ? `: ask ${knows}` : ', and an owner can change that'}.`,
    }
  },
})
