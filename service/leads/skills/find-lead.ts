import type { Lead } from '../../../model/leads/lead'
import type { LeadsBoot } from '../../../model/leads/methods'
import { oneOf, Unclear, type Work } from '../../kernel/skill'

/** The open one that somebody means by its name, business or number. */
export async function oneLead(work: Work, typed: string) {
  const found = (await work.ask('leads.find.list', typed)).filter(({ closed }) => !closed)
  const [only, ...others] = found
  if (only && !others.length) return only
  throw new Unclear('lead', {
    question: only
      ? 'Which of them do you mean?'
      : `I can't find “${typed}” among the open leads that you see. Which one is it?`,
    options: found.slice(0, 8).map(({ name, biz, phone }) => ({ label: name, hint: biz || phone })),
  })
}

export const someHeat = oneOf('how close they are to buying', {
  Hot: ['hot', 'hottest', 'warmest', 'promising', 'interested', 'about to buy', 'হট', 'আগ্রহী'],
  Warm: ['warm'],
  Cold: ['cold', 'coldest', 'ঠান্ডা'],
})

export async function openLeads(work: Work): Promise<LeadsBoot> {
  const boot = await work.ask('legacy:apiBoot', { lean: true })
  if ('same' in boot) throw new Error('Leads were not read anew')
  return boot
}

export const linkTo = (work: Work, { id, name }: Lead) => work.link(name, 'leads.lead', { id })

/** "Rokhsana Parvin (Parvin Boutique)" */
export const withFirm = (work: Work, lead: Lead) => `${linkTo(work, lead)}${lead.biz && ` (${lead.biz})`}`

/** Who has it, in a list of leads. */
export const ownerOf = ({ team }: LeadsBoot['me'], { owner }: Lead) =>
  owner ? (team.find(({ id }) => id === owner)?.name ?? 'with somebody else') : 'nobody has it yet'
