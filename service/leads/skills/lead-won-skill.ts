import { pointsOf } from '../../kernel/points'
import { skill, someName } from '../../kernel/skill'
import { withFirm } from './find-lead'

/** Which plan they bought and when they paid is asked for there. */
export const leadWon = skill({
  name: 'lead_won',
  title: 'Find where a lead is marked as won',
  module: 'leads',
  by: 'legacy:apiFunnel',
  guides: true,
  changes: false,
  asked: [
    'Mark the lead {lead} as won',
    'Move the lead {lead} to won',
    'Where do I mark a lead as won?',
    '{lead} লিডকে জেতা হিসেবে দেখাও',
  ],
  takes: { lead: someName('name, business or phone number of a lead', ['leads']) },
  async run(work, { lead: typed }) {
    const found = typed ? (await work.ask('leads.find.list', typed)).filter(({ closed }) => !closed) : []
    const page = work.link('All leads', 'leads.list')
    return {
      text: [
        `A lead is won with the first payment. You mark that on the lead’s own page, with “Mark as paid”, which comes after the steps before it, such as the meeting${found.length ? ':' : `. Open the lead from ${page}.`}`,
        ...pointsOf(found, lead => withFirm(work, lead), page),
      ].join('\n'),
      isWritten: true,
    }
  },
})
