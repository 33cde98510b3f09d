import { addDays, dayOfMoment, weekStart } from '../../../model/dates'
import type { BurnupPoint } from '../../../model/projects/project'
import type { Item } from '../items/items'

const MONDAY = 1

/** Week by week, how many items a project had and how many of them were done. What was cancelled counts until then. */
export function burnUp(items: Worked[], from: string, today: string): BurnupPoint[] {
  const days = items.map(({ createdAt, doneAt, canceledAt }) => ({
    made: dayOfMoment(createdAt),
    done: dayOfMoment(doneAt) || NEVER,
    canceled: dayOfMoment(canceledAt) || NEVER,
  }))
  const points: BurnupPoint[] = []
  for (let week = weekStart(from, MONDAY); week <= today; week = addDays(week, 7)) {
    const end = addDays(week, 6)
    const there = days.filter(({ made, canceled }) => made <= end && canceled > end)
    points.push({ week, scope: there.length, done: there.filter(({ done }) => done <= end).length })
  }
  return points
}

type Worked = Pick<Item, 'createdAt' | 'doneAt' | 'canceledAt'>

const NEVER = '9999'
