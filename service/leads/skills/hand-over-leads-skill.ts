import { plural } from '../../../model/words'
import { seenIn } from '../../kernel/as-seen'
import { handedOver } from '../../kernel/handed-over'
import { act, needed, notInPart, oneOf, skill, somebody, somePart, Unclear } from '../../kernel/skill'
import { openLeads } from './find-lead'

const leadsHandedOver = handedOver('(?:open )?(?:(?<part>\\p{L}{3,15}) )?leads', '(?:leads?|লিড)')

export const handOverLeads = skill({
  name: 'leads_hand_over',
  title: 'Give all leads of a seller to another',
  module: 'leads',
  by: 'legacy:apiAssign',
  asked: [
    "Give {from}'s leads to {who}",
    'Move all open leads of {from} to {who}',
    "Pass {from}'s leads on to {who}",
    '{from} এর লিডগুলো {who} কে দিয়ে দাও',
    '{from} এর সব লিড {who} কে দাও',
    "Give all of {from}'s leads to {who}",
    'Give all {which} leads to {who}',
    '{which} লিডগুলো {who} কে দাও',
  ],
  hears(text) {
    const { part, ...said } = leadsHandedOver(text)
    return said.who ? { ...said, ...(part && { part }) } : undefined
  },
  takes: {
    from: somebody('whose leads they are now'),
    which: oneOf('those that nobody has yet', {
      free: ['new', 'unassigned', 'untaken', 'notun', 'keu ney nai', 'নতুন', 'কেউ নেয়নি'],
    }),
    who: needed(somebody('who takes them'), 'Who takes them?'),
    part: somePart,
  },
  async run(work, { from: seller, which, who, part }) {
    const from = seller ?? (which ? { id: '', name: 'nobody' } : undefined)
    if (!from) throw new Unclear('from', { question: 'Whose leads?', options: [] })
    const { me, leads, next } = await openLeads(work)
    if (!me.admin) return { text: 'Leads are handed over by those who run sales. Ask them to give these on.' }
    if (!me.team.some(({ id }) => id === who.id))
      return { text: `${who.name} has no access to Leads: an owner gives it in Roles and access.` }
    const page = work.link('All leads', 'leads.list')
    if (from.id === who.id) return { text: `Those are with ${who.name} already: see ${page}.` }
    const some = part ?? (seller && which && 'new')
    if (some)
      return notInPart(
        some,
        `I hand over one lead that you name, or all of a seller. Choose others in ${page}, and hand them out there.`,
      )
    // whoever says yes sees each of them
    const theirs = leads.filter(({ owner }) => owner === from.id)
    if (next || theirs.length > AT_ONCE)
      return {
        text: `These are too many to give on from here. Choose them in ${page}, and hand them out there.`,
      }
    if (!theirs.length)
      return { text: seller ? `${seller.name} has no open lead.` : 'Every open lead has somebody.' }
    return {
      acts: [
        act('legacy:apiAssign', [Object.fromEntries(theirs.map(({ id }) => [id, who.id])), ''], {
          title: `Give ${plural(theirs.length, seller ? 'lead' : 'new lead')}${seller ? ` of ${seller.name}` : ''} to ${who.name}`,
          details: theirs.map(({ name, biz }) => ({ k: 'Lead', v: [name, biz].filter(Boolean).join(', ') })),
          show: { page: 'leads.list', params: {} },
          seen: seenIn('legacy:apiBoot', [{ lean: true }], {
            leads: theirs.map(({ id, owner }) => ({ id, owner })),
          }),
          // who gets them is told, and sees them from then on
          weight: 'access',
        }),
      ],
      isWritten: true,
    }
  },
})

const AT_ONCE = 20
