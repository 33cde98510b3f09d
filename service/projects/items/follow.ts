import type { ChangeCall } from '../../kernel/call'
import { needItem } from '../sight'
import { Follows, Items } from './items'

export function followItem(call: ChangeCall, id: string, yes: boolean) {
  const { id: item, watchers } = needItem(call, id)
  const { id: me } = call.me
  setFollowers(call, item, yes ? withFollower(watchers, me) : watchers.filter(id => id !== me))
}

export function setFollowers(call: ChangeCall, item: string, after: string[]) {
  const { watchers: before } = call.records(Items).need(item)
  if (before.length === after.length && before.every(id => after.includes(id))) return
  call.records(Items).change(item, { watchers: after })
  noteFollowers(call, item, { before, after })
}

export const withFollower = (watchers: string[], person: string) =>
  person && !watchers.includes(person) ? [...watchers, person] : watchers

/** Items name their followers; these records find the items that somebody follows. */
export function noteFollowers(
  call: ChangeCall,
  item: string,
  { before, after }: { before: string[]; after: string[] },
) {
  const follows = call.records(Follows)
  for (const person of after)
    if (!before.includes(person)) follows.put({ id: `${item}.${person}`, item, person })
  for (const person of before) {
    const id = `${item}.${person}`
    // those of somebody who was erased went with them
    if (!after.includes(person) && follows.get(id)) follows.remove(id)
  }
}
