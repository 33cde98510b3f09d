import type { NotifyItem, NotifyList } from '../../model/notify/methods'
import { notifyKindOf } from './notify-kinds'

/** What is held after an answer: a whole list takes its place, newer items go in front of it. */
export function mergeList(held: NotifyList | undefined, answer: NotifyList, most: number): NotifyList {
  const answered = new Set(answer.items.map(({ id }) => id))
  const older = answer.delta && held ? held.items.filter(({ id }) => !answered.has(id)) : []
  return { ...answer, items: [...answer.items, ...older].slice(0, most) }
}

/** The list as it will be once the service knows that an item was opened. */
export function withRead(list: NotifyList, id: string): NotifyList {
  if (!list.items.some(item => item.id === id && !item.read)) return list
  return {
    ...list,
    items: list.items.map(item => (item.id === id ? { ...item, read: true } : item)),
    unread: Math.max(0, list.unread - 1),
  }
}

export const isUnread = ({ read }: NotifyItem) => !read
export const kindLabel = ({ kind, link }: NotifyItem) => notifyKindOf(kind, link).label
