/*
 * Puts the caller among an item's watchers or takes them off. Both ways end in setFollowers, which
 * writes only when the people differ.
 */
import type { ChangeCall } from '../../kernel/call'
import { Items } from './items'
import { needItem } from './seen-item'

export function followItem(call: ChangeCall, id: string, yes: boolean) {
  const { id: item, watchers } = needItem(call, id)
  const { id: me } = call.me
  setFollowers(call, item, yes ? withFollower(watchers, me) : watchers.filter(id => id !== me))
}

export function setFollowers(call: ChangeCall, item: string, after: string[]) {
  const { watchers: before } = call.records(Items).need(item)
  // Order doesn't count: [a, b] over [b, a] is no change and writes nothing.
  if (before.length === after.length && before.every(id => after.includes(id))) return
  call.records(Items).change(item, { watchers: after })
}

export const withFollower = (watchers: string[], person: string) =>
  person && !watchers.includes(person) ? [...watchers, person] : watchers
