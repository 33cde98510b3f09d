/*
 * Opens a closed lead again, for a stated reason. A request that names the lead is read by the
 * skill itself, while reopensIt reads one that only points at a lead told before. run looks the
 * name up, keeps those that are closed and never paid, and then explains, asks back or offers one
 * act. Nothing is offered until both the lead and the reason are known.
 */
import { writtenSo } from '../../assistant'
import { seenIn } from '../../kernel/as-seen'
import { act, needed, skill, someName, someText, Unclear } from '../../kernel/skill'
import { linkTo } from './find-lead'

/** "Reopen Abdul Karim, he wants to buy after all", "আব্দুল করিমকে আবার খুলে দাও" */
const REOPENS = [
  '^(?:please )?re-?open (?:the lead )?(?!(?:it|this|that|the|my|our|him|her|them)(?!\\p{L})|\\p{Lu}+-\\d)(?<lead>[^,;:–]{3,60}?)(?: (?:lead|again))*(?:[,;:–] ?(?:because |as )?(?<reason>.+?))?[\\s.!]*$',
  '^(?<lead>[^,;:।]{3,60}?) ?(?:er|r|ke|k|এর|ের|র|কে) (?:(?:lead|লিড) ?(?:ta|টা)? )?(?:abar|আবার) (?:khule|open|reopen|খুলে|ওপেন) (?:kore |করে )?(?:d|kor|দ|কর)[\\p{L}\\p{M}]*(?:[,;:–] ?(?<reason>.+?))?[\\s.!।]*$',
].map(form => writtenSo(form))

/** "Reopen it", "abar khule dao, dam e raji", right after a lead was told */
export function reopensIt(text: string) {
  // Undefined means that the text is no such request, and an empty object that it is one without a
  // reason. "Reopen it" gives the empty object, "abar khule dao, dam e raji" gives the reason "dam
  // e raji".
  const found = IT_AGAIN.exec(text)?.groups
  return found && (found.reason ? { reason: found.reason } : {})
}
const IT_AGAIN = writtenSo(
  '^(?:(?:no|wait|ok|so|then|please|and|na|না)[\\s,]+)*(?:re-?open (?:it|him|her|them|this|that|the lead)(?: again| then)?|open (?:it|the lead) again|(?:(?:[eo]i?ta|lead ?ta|ওটা|এটা|লিডটা) )?(?:abar |আবার )(?:khule|open|reopen|খুলে|ওপেন) (?:kore |করে )?(?:d|kor|দ|কর)[\\p{L}\\p{M}]*)(?:[,;:–] ?(?<reason>.+?))?[\\s.!।]*$',
)

export const reopenSkill = skill({
  name: 'lead_reopen',
  title: 'Reopen a lead',
  module: 'leads',
  by: 'leads.reopen',
  asked: ['Reopen the lead {lead}', 'Open the closed lead {lead} again', '{lead} লিডটা আবার খুলে দাও'],
  hears(text) {
    // "Reopen Abdul Karim, he wants to buy after all" gives the lead "Abdul Karim" and the rest as
    // reason. "Reopen it" fits neither form, as the first refuses a pronoun where the name should
    // be.
    const { lead, reason } = REOPENS.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
    return lead ? { lead, ...(reason && { reason }) } : undefined
  },
  takes: {
    lead: needed(someName('name, business or phone number of a closed lead', ['leads']), 'Which lead?'),
    reason: someText('why it is opened again'),
  },
  async run(work, { lead: typed, reason }) {
    const found = await work.ask('leads.find.list', typed)
    // Whoever has paid is left out even when closed, as customers aren't reopened.
    const closed = found.filter(({ closed, paidOn }) => closed && !paidOn)
    const [lead, ...others] = closed
    // This is the first match in whatever state, and serves only to explain why none can be
    // reopened. Below, cancelledOn is looked at before paidOn, so that somebody with both is told
    // as having left and not as a customer.
    const [open] = found
    if (!lead)
      return {
        text: open
          ? open.cancelledOn
            ? `${linkTo(work, open)} was a customer and left. Add them as a new lead if they buy again.`
            : `${linkTo(work, open)} is ${open.paidOn ? 'a customer' : 'open already'}, so I changed nothing.`
          : `I can't find “${typed}” among the leads that you see: look in ${work.link('All leads', 'leads.list')}.`,
        isWritten: true,
      }
    // At most eight are offered, each with the business as a hint, or the phone number where there
    // is none.
    if (others.length)
      throw new Unclear('lead', {
        question: 'Which of them do you mean?',
        options: closed.slice(0, 8).map(({ name, biz, phone }) => ({ label: name, hint: biz || phone })),
      })
    // The reason is asked for last, so nobody has to give one for a lead that turns out to be
    // open, unknown or one of several.
    if (!reason) throw new Unclear('reason', { question: 'Why is it opened again?', options: [] })
    return {
      acts: [
        act('leads.reopen', [lead.id, reason], {
          title: `Reopen ${lead.name}`,
          details: [
            { k: 'Lead', v: [lead.name, lead.biz].filter(Boolean).join(', ') },
            { k: 'Was closed', v: lead.lost },
            { k: 'Why', v: reason },
          ],
          show: { page: 'leads.lead', params: { id: lead.id } },
          seen: seenIn('leads.lead.get', [lead.id], { closed: true }),
        }),
      ],
      isWritten: true,
    }
  },
})
