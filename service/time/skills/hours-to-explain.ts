import { pointsOf } from '../../kernel/points'
import type { Work } from '../../kernel/skill'

export const TO_EXPLAIN = 'Your manager is to hear from you what happened. Open it to answer:'

/** What somebody is asked about their own hours, and hasn't answered yet; with days, only what is about those. */
export async function hoursToExplain(work: Work, days?: { from: string; to: string }) {
  const { items, total } = await work.ask('waits.list', 'time.question', {})
  const asked = days
    ? items.filter(({ about }) => about && about.start <= days.to && about.end >= days.from)
    : items
  return pointsOf(
    asked,
    ({ title, sub, page, params }) => `${sub} ${work.link(title, page, params)}`,
    work.link('My work', 'projects.mywork'),
    days ? asked.length : total,
  )
}
