import type { Lead } from '../../../model/leads/lead'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { seenIn } from '../../kernel/as-seen'
import { handedOver } from '../../kernel/handed-over'
import {
  act,
  needed,
  notInPart,
  oneOf,
  skill,
  somebody,
  somePart,
  Unclear,
  undoBy,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { openLeads } from './find-lead'
import { givenOnTo } from './given-on-to'
import { nameOf } from './lead-skills'

const leadsHandedOver = handedOver('(?:open )?(?:(?<part>\\p{L}{3,15}) )?leads', '(?:leads?|লিড)')

const OF_NOBODY_SAID = [
  ...['new', 'unassigned', 'untaken', 'unowned', 'nobody', 'no one', 'without an owner'],
  ...['notun', 'keu ney nai', 'karo na', 'karo kache nai', 'নতুন', 'কেউ নেয়নি', 'কারো না'],
]
const OF_NOBODY =
  '(?:(?:that |which )?(?:nobody|no ?one) (?:has|took|owns)(?: taken)?(?: yet)?|without (?:an? |any)?(?:owner|seller|body|one)(?: yet)?)'
const NOBODYS = writtenSo(
  wordOf(
    OF_NOBODY,
    'new|un(?:assigned|taken|owned)|notun|keu n[ei]y?e? ?n(?:ai|i)|karo (?:na|kach?h?e n[ae]i)|নতুন|কেউ নেয়নি|কারো না',
  ),
)
/** "Give the two leads nobody has yet to Fahim" */
const GIVES_FREE = writtenSo(
  `^(?:please |pls )?(?:give|assign|hand|pass) (?:(?:the|all|both|two|2|of) )*leads? (?<free>${OF_NOBODY}) (?:over )?to (?<who>[\\p{L}.]+(?: [\\p{L}.]+)?)[\\s.!]*$`,
)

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
    const { free, who } = GIVES_FREE.exec(text)?.groups ?? {}
    if (free && who) return { which: free, who }
    const { part, ...said } = leadsHandedOver(text)
    return said.who ? { ...said, ...(part && { part }) } : undefined
  },
  takes: {
    from: somebody('whose leads they are now'),
    which: {
      ...oneOf('those that nobody has yet', {
        free: OF_NOBODY_SAID,
      }),
      form: NOBODYS,
    },
    who: needed(somebody('who takes them'), 'Who takes them?'),
    part: somePart,
  },
  next(text, { from, which }) {
    const who = givenOnTo(text)
    return who ? { skill: 'leads_hand_over', values: { from, which, who } } : undefined
  },
  async run(work, { from: seller, which, who, part }) {
    const from = seller ?? (which ? { id: '', name: 'nobody' } : undefined)
    if (!from) throw new Unclear('from', { question: 'Whose leads?', options: [] })
    const { me, leads, next } = await openLeads(work)
    if (!me.admin) return { text: 'Leads are handed over by those who run sales. Ask them to give these on.' }
    if (!me.team.some(({ id }) => id === who.id))
      return { text: `${who.name} has no access to Leads: an owner gives it in Roles and access.` }
    const page = work.link('All leads', 'leads.list')
    const free = leads.filter(({ owner }) => owner === from.id).length
    // "the two leads nobody has yet", where there are two
    const isAll = part && [NUMBERS[free - 1], String(free), free === 2 ? 'both' : undefined].includes(part)
    const some = (isAll ? undefined : part) ?? (seller && which && 'new')
    if (some)
      return notInPart(
        some,
        `I hand over one lead that you name, or all of a seller. Choose others in ${page}, and hand them out there.`,
      )
    const own = leads.filter(({ owner }) => owner === from.id)
    const given = own.length ? [] : await justGiven(work, from.id, leads)
    const isBack = from.id === who.id
    const theirs = own.length ? own : given.filter(({ owner }) => owner !== who.id)
    if (isBack ? own.length : given.length && !theirs.length)
      return { text: `Those are with ${who.name} already: see ${page}.` }
    if (next || theirs.length > AT_ONCE)
      return {
        text: `These are too many to give on from here. Choose them in ${page}, and hand them out there.`,
      }
    if (!theirs.length)
      return { text: seller ? `${seller.name} has no open lead.` : 'Every open lead has somebody.' }
    const seenWith = (ownerOf: (lead: Lead) => string) =>
      seenIn('legacy:apiBoot', [{ lean: true }], {
        leads: theirs.map(lead => ({ id: lead.id, owner: ownerOf(lead) })),
      })
    const whose = seller
      ? `${plural(theirs.length, 'lead')}${isBack ? ' back' : ` of ${seller.name}`}`
      : plural(theirs.length, 'new lead')
    const [holder = ''] = isBack ? [] : given.map(({ owner }) => owner)
    return {
      acts: [
        act('legacy:apiAssign', [Object.fromEntries(theirs.map(({ id }) => [id, who.id])), ''], {
          title: `Give ${whose} to ${who.name}${holder && ` instead of ${nameOf(me, holder)}`}`,
          details: theirs.map(({ name, biz }) => ({ k: 'Lead', v: [name, biz].filter(Boolean).join(', ') })),
          show: { page: 'leads.list', params: {} },
          seen: seenWith(({ owner }) => owner),
          undo: {
            ...undoBy('legacy:apiAssign', [
              Object.fromEntries(theirs.map(({ id, owner }) => [id, isBack ? owner : from.id])),
              '',
            ]),
            seen: seenWith(() => who.id),
          },
          // who gets them is told, and sees them from then on
          weight: 'access',
        }),
      ],
      isWritten: true,
    }
  },
})

/** "Give Fahim's leads to Tasnim", "no, Mahmud", "give them to Fahim", once that is done: those that Tasnim was given. */
async function justGiven(work: Work, from: string, leads: Lead[]) {
  const [{ fn, undo } = {}] = await work.ask('vexo.done', work.thread)
  const before = ((fn === 'legacy:apiAssign' && undo?.args[0]) || {}) as Record<string, string>
  const given = leads.filter(({ id }) => before[id] === from)
  return new Set(given.map(({ owner }) => owner)).size === 1 ? given : []
}

const NUMBERS = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten']

/** Whoever says yes sees each of them. */
const AT_ONCE = 20
