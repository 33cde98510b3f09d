import { todayBd } from '../../../model/dates'
import type { MyWorkAnswer, MyWorkTask, WaitingCard } from '../../../model/projects/my-work'
import { STATE_LABELS } from '../../../model/projects/work'
import type { WaitingItem, WaitingSort } from '../../../model/waiting'
import type { ReadCall } from '../../kernel/call'
import { listWaiting } from '../../kernel/waits'
import { Items, OPEN } from '../items/items'
import { keyOf } from '../items/rows'

/** Everything that waits for the caller: what each module asks of them, and the decisions they can make on the spot. */
export function myWork(call: ReadCall): MyWorkAnswer {
  const pageOf = (sort: WaitingSort) => call.modules.waits.get(sort)?.badge
  const sorts = [...call.modules.waits.keys()]
  return {
    items: call.modules.list.flatMap(({ tasks }) => tasks?.(call) ?? []),
    // what is found here alone comes first, and no answer moves the others: the next press would approve the wrong one
    waiting: [...sorts.filter(sort => !pageOf(sort)), ...sorts.filter(pageOf)].flatMap(sort =>
      waitingCards(call, sort),
    ),
  }
}

/** The caller's own items, but for what they put off into the backlog. */
export function workTasks(call: ReadCall): MyWorkTask[] {
  return call
    .records(Items)
    .find({ assigneeId: call.me.id, closed: OPEN, archived: false, cat: { not: 'backlog' } }, { by: 'due' })
    .map(item => ({
      source: 'projects',
      id: item.id,
      key: keyOf(call, item),
      title: item.title,
      due: item.due,
      when: '',
      status: STATE_LABELS[item.cat],
      page: 'projects.issue',
      params: { id: item.id },
    }))
}

/** So many of a sort are shown where a page lists them all; what has none is found here alone. */
const SHOWN = 5

function waitingCards(call: ReadCall, sort: WaitingSort): WaitingCard[] {
  const page = call.modules.waits.get(sort)?.badge
  const { items, total = 0 } = listWaiting(call, sort, page ? { limit: SHOWN } : {})
  const cards = items.map(item => cardOf(item, todayBd(call.now)))
  const count = total - items.length
  if (!page || count <= 0) return cards
  const rest = {
    key: `${sort}:more`,
    icon: iconOf(sort),
    tone: '',
    text: `${count} more like these`,
    verb: 'See all',
    page,
    params: {},
    count,
  }
  return [...cards, rest]
}

function cardOf(
  { sort, id, title, due, urgent, page, params, act }: WaitingItem,
  today: string,
): WaitingCard {
  return {
    key: `${sort}:${id}`,
    icon: iconOf(sort),
    tone: urgent ? 'bad' : due && due <= today ? 'warn' : '',
    text: title,
    verb: act ? 'Look first' : 'Open',
    page,
    params,
    act,
    ...{ urgent, due },
  }
}

/** By the module that a sort begins with. */
const ICONS: Record<string, string> = {
  time: 'time',
  people: 'join',
  undo: 'review',
  document: 'doc',
  docs: 'doc',
  sign: 'doc',
}
const iconOf = (sort: WaitingSort) => ICONS[sort.split('.')[0] as string] ?? 'review'
