import { addDays, dayOfMoment, weekStart } from '../../../model/dates'
import type { BurnupPoint } from '../../../model/projects/project'
import type { Item } from '../items/items'

const MONDAY = 1

/** Week by week, how many items a project had and how many of them were done. What was cancelled counts until then. */
export function burnUp(items: Worked[], from: string, today: string): BurnupPoint[] {
  const made = counting(items, 'createdAt')
  const done = counting(items, 'doneAt')
  const canceled = counting(items, 'canceledAt')
  const points: BurnupPoint[] = []
  for (let week = weekStart(from, MONDAY); week <= today; week = addDays(week, 7)) {
    const end = addDays(week, 6)
    points.push({ week, scope: made(end) - canceled(end), done: done(end) })
  }
  return points
}

type Worked = Pick<Item, 'createdAt' | 'doneAt' | 'canceledAt'>

/** How many items had come so far by a day; each day it is asked for is later than the one before. */
function counting(items: Worked[], moment: keyof Worked) {
  const days = items.map(item => dayOfMoment(item[moment]) || NEVER).sort()
  let count = 0
  return (end: string) => {
    while ((days[count] ?? NEVER) <= end) count++
    return count
  }
}

const NEVER = '9999'
