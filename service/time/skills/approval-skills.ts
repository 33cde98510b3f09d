import { longDayText } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { WaitingAct, WaitingItem, WaitingSort } from '../../../model/waiting'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { type ProposedAct, skill, somebody, type Work } from '../../kernel/skill'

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
    'What do I have to approve?',
    'Are there any leave requests?',
    'Which leave requests are pending?',
    'What must I approve?',
    'Which approvals are pending?',
    'কয়টা ছুটির আবেদন বাকি আছে?',
    'Which letters wait for approval?',
    'Is anybody waiting for my decision?',
    'আমার অনুমোদনের জন্য কী কী অপেক্ষা করছে?',
  ],
  takes: {},
  async run(work) {
    const { items, total } = await waitingItems(work)
    const page = work.link('Approvals', 'time.approvals')
    if (!total) return { text: 'Nothing waits for your answer.' }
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

const approve = skill({
  name: 'approvals_approve',
  title: 'Approve what waits for you',
  module: 'time',
  by: 'waits.list',
  changes: true,
  asked: [
    'Approve everything that waits for me',
    "Approve {who}'s request",
    'Approve {who}',
    "Approve {who}'s certificate",
    'Say yes to what {who} asks for',
    'যা অপেক্ষা করছে সব অনুমোদন করো',
  ],
  takes: { who: somebody('whose requests; without it, those of everybody') },
  async run(work, { who }) {
    const waiting = await waitingItems(work)
    const items = who ? waiting.items.filter(({ from }) => from?.id === who.id) : waiting.items
    if (!items.length)
      return {
        text: who ? `Nothing of ${who.name} waits for your answer.` : 'Nothing waits for your answer.',
      }
    const acts = items.flatMap(item => (item.act ? [approvalOf(item, item.act)] : [])).slice(0, AT_ONCE)
    // what has to be looked into first isn't answered with one press
    const toOpen = items.filter(item => !item.act)
    const page = work.link('Approvals', 'time.approvals')
    const text = toOpen.length
      ? [
          'Look into these yourself:',
          ...pointsOf(toOpen, ({ title, page, params }) => work.link(title, page, params), page),
        ].join('\n')
      : ''
    return { acts, ...(text && { text }), isWritten: true }
  },
})

/** Somebody reads all of them before they say yes. */
const AT_ONCE = 20

const approvalOf = (
  { title, sub, from, due, page, params }: WaitingItem,
  { fn, args, label }: WaitingAct,
): ProposedAct => ({
  ...{ fn, args },
  title: `${label}: ${title}`,
  details: [
    ...(sub ? [{ k: 'Details', v: sub }] : []),
    ...(from ? [{ k: 'From', v: from.name }] : []),
    ...(due ? [{ k: 'Due', v: longDayText(due) }] : []),
  ],
  show: { page, params },
  // one of them may raise somebody's pay
  weight: 'danger',
})

async function waitingItems(work: Work) {
  const lists = await Promise.all(
    ASKED_BY_OTHERS.map(sort => work.ask('waits.list', sort, { limit: AT_ONCE })),
  )
  return {
    items: lists.flatMap(({ items }) => items),
    total: sumOf(lists, ({ total, items }) => total ?? items.length),
  }
}

export const approvalSkills = [waiting, approve]
