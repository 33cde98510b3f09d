import { addDays, todayBd } from '../../../model/dates'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { nextMorning } from '../../kernel/next-morning'
import { notifyAfter } from '../../notify'
import { Items, OPEN } from './items'
import { byPerson, linkTo, namesOf } from './tell'

/** Each morning people hear of their work that is due tomorrow, and of what is late since yesterday: once each. */
export const remindOfWork = job<null>('projects.remind', {
  run(call) {
    remindLater(call)
    const today = todayBd(call.now)
    tellOfDay(call, addDays(today, 1), 'due', count => `${count === 1 ? 'is' : 'are'} due tomorrow`)
    tellOfDay(call, addDays(today, -1), 'overdue', count => `${count === 1 ? 'was' : 'were'} due yesterday`)
  },
})

export const remindLater = (call: ChangeCall) =>
  call.later(remindOfWork, null, { at: nextMorning(call.now), key: 'daily' })

/** What somebody put off into the backlog has time. */
function tellOfDay(
  call: ChangeCall,
  due: string,
  kind: 'due' | 'overdue',
  standing: (count: number) => string,
) {
  const items = call.records(Items).find({ due, closed: OPEN, archived: false, cat: { not: 'backlog' } })
  if (kind === 'overdue' && items.length)
    call.tell('channels.told', {
      ...{
        kind,
        text: `${plural(items.length, 'work item')} ${standing(items.length)}.`,
        link: 'projects.mywork',
      },
    })
  for (const [to, theirs] of byPerson(items, ({ assigneeId }) => [assigneeId].filter(Boolean))) {
    const text = `${namesOf(call, theirs)} ${standing(theirs.length)}`
    const notice = { to, kind, event: `work.${kind}`, text, link: linkTo(theirs) }
    // each by itself: a large company has hundreds of these
    notifyAfter(call, { seconds: 0, key: `${notice.event}.${to}` }, notice)
  }
}
