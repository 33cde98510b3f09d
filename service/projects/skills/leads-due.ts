import { meetingWords } from '../../../model/leads/journey'
import type { Lead } from '../../../model/leads/lead'
import type { MyWorkTask } from '../../../model/projects/my-work'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** Open leads of a seller, or of all with an empty one, as far as the caller sees them, with what the company calls a meeting with them. */
export async function leadsOf(work: Work, owner = work.me.id) {
  const found: (Lead & { W: string })[] = []
  let after: string | undefined
  do {
    const boot = await whereOpen(work.ask('legacy:apiBoot', { lean: true, after }))
    if (!boot || 'same' in boot) break
    const { W } = meetingWords(boot.sales)
    found.push(...boot.leads.filter(one => !owner || one.owner === owner).map(lead => ({ ...lead, W })))
    after = boot.next
  } while (after)
  return found
}

/** Whom a seller is to call or meet until a day, also where it is late. */
export const leadsDue = async (work: Work, owner: string, until: string) =>
  (await leadsOf(work, owner))
    .filter(({ doBy }) => doBy && doBy.slice(0, 10) <= until)
    .map(
      ({ id, name, biz, doBy, demoAt, callsMade, W }): MyWorkTask => ({
        ...{ source: 'leads', id, due: doBy.slice(0, 10), when: doBy, status: 'Follow-up' },
        title: `${demoAt === doBy ? `${W} with` : callsMade ? 'Follow up with' : 'Call'} ${[name, biz].filter(Boolean).join(', ')}`,
        ...{ page: 'leads.lead', params: { id } },
      }),
    )
