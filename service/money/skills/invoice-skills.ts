import { shortDate } from '../../../model/dates'
import { plural, pluralWord } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill } from '../../kernel/skill'
import { taka } from './taka'

const unpaid = skill({
  name: 'money_invoices_unpaid',
  title: 'Look which invoices are unpaid',
  module: 'money',
  by: 'acc.invoices.list',
  asked: [
    'Which invoices are unpaid?',
    'Are any invoices overdue?',
    'Unpaid invoices',
    'কোন ইনভয়েসের টাকা এখনও পাইনি?',
  ],
  takes: {},
  async run(work) {
    const [{ items, total = items.length }, { any, owed_p, overdue_p }] = await Promise.all([
      work.ask('acc.invoices.list', { filter: 'owed' }),
      work.ask('acc.invoices.overview'),
    ])
    const page = work.link('Invoices', 'money.invoices')
    if (!any) return { text: `No invoice is recorded yet: see ${page}.` }
    if (!items.length) return { text: `No invoice is unpaid: see ${page}.` }
    const late = overdue_p ? `, **${taka(overdue_p)}** of it late` : ', none of it late'
    return {
      text: [
        `${plural(total, 'invoice')} ${pluralWord(total, 'is', 'are')} unpaid: ${taka(owed_p)}${late}.`,
        ...pointsOf(
          items,
          ({ mushak_no, party_name, issued_on, owed_p, overdue }) =>
            `${mushak_no}, ${party_name}: ${taka(owed_p)}, of ${shortDate(issued_on)}${overdue ? ' (late)' : ''}`,
          page,
          total,
        ),
      ].join('\n'),
      found: plural(total, 'invoice'),
      isWritten: true,
    }
  },
})

export const invoiceSkills = [unpaid]
