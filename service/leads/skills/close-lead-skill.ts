/*
 * Turns a wish to close a lead into an act with its reason, its details and a way to undo it. The
 * lead is looked up first, then closing matches what was said with the company's own reasons, and
 * run adds a remark if that reason claims more calls than are noted.
 */
import type { Lead } from '../../../model/leads/lead'
import { plural, pluralWord } from '../../../model/words'
import { seenIn } from '../../kernel/as-seen'
import { act, needed, skill, someForm, someName, someText, type Work } from '../../kernel/skill'
import { closedLeadIn, TOLD_BEFORE_CLOSING } from './closed-lead'
import { reasonToClose } from './closing-reason'
import { oneLead, openLeads } from './find-lead'
import { undoOfLead } from './undo-of-lead'

export const closeLeadSkill = skill({
  name: 'lead_close',
  title: 'Close a lead',
  module: 'leads',
  by: 'legacy:apiFunnel',
  asked: ['Close the lead {lead}', 'Mark the lead {lead} as lost: {reason}', '{lead} লিডটা বন্ধ করে দাও'],
  hears: closedLeadIn,
  hearsFirst: true,
  readsAll: closedLeadIn,
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    reason: someText('why there is nothing more to do with them'),
    told: someForm('only where they tell why before they ask for it, in their words', TOLD_BEFORE_CLOSING),
  },
  // What was told before the wish to close serves as the reason only where none was given.
  async run(work, { lead: typed, told, reason = told }) {
    const lead = await oneLead(work, typed)
    const closed = await closing(work, lead, reason)
    const why = closed.details.find(({ k }) => k === 'Why')?.v ?? ''
    // A reason without such a number gives NaN, and no count is below that, so the remark stays
    // away. “No contact after 3 tries” with 1 call noted brings it.
    const tries = Number(/^No contact after (\d+)/.exec(why)?.[1])
    return {
      ...(lead.callsMade < tries && {
        text: `Your list of reasons has only “${why}” for that. **${plural(lead.callsMade, 'call')}** ${pluralWord(lead.callsMade, 'is', 'are')} noted.`,
      }),
      acts: [closed],
      isWritten: true,
    }
  },
})

export async function closing(work: Work, { id, name, biz }: Lead, said?: string) {
  const { lists } = await openLeads(work)
  // Throws Unclear where no single reason fits, so no act is made before that is answered.
  const reason = reasonToClose(lists.lost, said)
  return act('legacy:apiFunnel', [id, 'close', { reason }], {
    title: `Close the lead ${name}`,
    details: [
      { k: 'Lead', v: [name, biz].filter(Boolean).join(', ') },
      { k: 'Why', v: reason },
    ],
    show: { page: 'leads.lead', params: { id } },
    seen: seenIn('leads.lead.get', [id], { closed: false }),
    undo: undoOfLead(id, ['lost']),
    // nobody calls them any more
    weight: 'danger',
  })
}
