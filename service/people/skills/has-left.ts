import { longDayText } from '../../../model/dates'
import type { Work } from '../../kernel/skill'
import { hasGone } from './staff'

/** Everybody may know who has left, and only People admins since when. */
export async function hasLeft(work: Work, id: string) {
  const person = (await work.ask('people.dir')).find(one => one.id === id)
  if (!person || !hasGone(person)) return undefined
  const { name, lastDay = '' } = person
  const since = lastDay && `: their last day was **${longDayText(lastDay)}**`
  return { lastDay, text: `${work.person(id, name)} no longer works here${since}.` }
}
