import type { KnownBy } from '../../../model/erased'
import type { Events } from '../../../model/events'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { type Job, job } from '../../kernel/job'
import type { Kind, Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Erased } from '../records'
import { type Tells, tellsOf } from './tells-of'

/** Notes whom to look for: a morning may erase thousands of applicants, who are looked for together. */
export function forgetErased(call: ChangeCall, { traces, since }: KnownBy, person?: string) {
  // what a colleague is called as well tells nothing of whoever is gone
  const isColleagues = (trace: string) =>
    everyone(call).list.some(one => one.id !== person && [one.name, one.phone, one.email].includes(trace))
  const telling = traces.filter(trace => trace && !isColleagues(trace))
  if (!telling.length) return
  call.records(Erased).add({ traces: telling, since, ...(person && { person }) })
  call.later(lookForErased, null, { at: new Date(call.now.getTime() + MINUTE), key: 'all' })
}

const MINUTE = 60_000

export const lookForErased = job<null>('assistant.erased', {
  always: true,
  run(call) {
    const erased = call.records(Erased).find()
    for (const { id } of erased) call.records(Erased).erase(id)
    call.tell('erased.together', {
      traces: erased.flatMap(({ traces }) => traces),
      since: erased.map(({ since }) => since).sort()[0] ?? '',
      people: erased.flatMap(({ person }) => person ?? []),
    })
  },
})

type Search = Events['erased.together']

/** Nothing finds what was said by whom it was about: a job looks through all since then, some at a time. */
export function forgetsErased<One extends { personId: string; at: string }>(
  name: string,
  kind: Kind<One>,
  forget: (call: ChangeCall, record: Rec<One>, tells: Tells, people: string[]) => void,
) {
  const search: Job<Search & { key: string; after?: string }> = job(name, {
    always: true,
    run(call, { after, ...asked }) {
      const { items, next } = call
        .records(kind)
        .page({ where: { at: { from: asked.since } } as object, by: 'at' as never, limit: AT_ONCE, after })
      const tells = tellsOf(asked.traces)
      for (const record of items) forget(call, record, tells, asked.people)
      if (next) call.later(search, { ...asked, after: next }, { key: asked.key })
    },
  })
  return {
    search,
    begin(call: ChangeCall, asked: Search) {
      const key = randomText(10)
      call.later(search, { ...asked, key }, { key })
    },
  }
}

const AT_ONCE = 20
