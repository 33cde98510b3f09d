import { sumOf } from '../../../model/numbers'
import type { WaitingSort } from '../../../model/waiting'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill } from '../../kernel/skill'

/** What others wait for; what somebody is to read, sign or send themselves isn't an approval. */
const ASKED_BY_OTHERS: WaitingSort[] = [
  ...(['time.leave', 'time.fix', 'time.place', 'time.review', 'time.deduction'] as const),
  ...(['people.joiner', 'people.payout.check', 'people.payout.approval'] as const),
  ...(['grades.proposal', 'docs.request', 'notices.approval'] as const),
  ...(['payroll.approval', 'money.approval', 'undo.request'] as const),
]

const waiting = skill({
  name: 'approvals_waiting',
  title: 'Look up what waits for your answer',
  module: 'time',
  by: 'waits.list',
  asked: [
    'What waits for my approval?',
    'Which requests do I have to answer?',
    'Is anybody waiting for my decision?',
    'আমার অনুমোদনের জন্য কী কী অপেক্ষা করছে?',
  ],
  takes: {},
  async run(work) {
    const lists = await Promise.all(ASKED_BY_OTHERS.map(sort => work.ask('waits.list', sort, { limit: 20 })))
    const total = sumOf(lists, list => list.total ?? list.items.length)
    const page = work.link('Approvals', 'time.approvals')
    if (!total) return { text: 'Nothing waits for your answer.' }
    const items = lists.flatMap(list => list.items)
    const found = plural(total, 'thing')
    return {
      text: [
        `${found} ${total === 1 ? 'waits' : 'wait'} for your answer:`,
        ...pointsOf(items, ({ title, page, params }) => work.link(title, page, params), page, total),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

export const approvalSkills = [waiting]
