import type { Skill } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** There are no figures before the books begin: then the answer is how they do. */
export const withBooks = (skill: Skill): Skill => ({
  ...skill,
  async run(work, values) {
    const setup = await whereOpen(work.ask('acc.setup.get'))
    // whoever may not see the books has answers of their own
    if (!setup || setup.on) return skill.run(work, values)
    const page = work.link('Money', 'money.home')
    return { text: `${page} isn’t set up yet. An owner answers a few questions there, and the books begin.` }
  },
})
