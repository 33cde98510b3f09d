import type { Work } from '../../kernel/skill'
import { colleagueByJob } from '../../people'

/** Whom a seller asks for what only all leads together tell */
export const whoRunsSales = async (work: Work) =>
  (await colleagueByJob(work, /sales manager|head of sales/i)) ?? 'whoever runs sales'
