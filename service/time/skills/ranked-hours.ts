import { LONGEST_PAGE, type Page, type PageAsked } from '../../../model/page'
import type { HoursPerson, HoursQuery } from '../../../model/time/hours'
import type { HoursOrder } from '../../../model/time/hours-order'
import type { Group, Work } from '../../kernel/skill'

/**
 * Those with the most or least of something, first of all. Of a group it finds everybody: in a large company they may all stand behind
 * thousands of others.
 */
export async function rankedHours(
  work: Work,
  query: HoursQuery,
  {
    by,
    down = true,
    group,
    limit,
  }: { by: HoursOrder['by']; down?: boolean; group: Group | undefined; limit?: number },
): Promise<Pick<Page<HoursPerson>, 'items' | 'total'>> {
  const read = (asked: PageAsked) => work.ask('time.hours.people', query, { by, down }, asked)
  if (!group) return read({ limit })
  const found: HoursPerson[] = []
  let after: string | undefined
  do {
    const page = await read({ limit: LONGEST_PAGE, after })
    found.push(...page.items.filter(({ id }) => group.has(id)))
    after = page.next
  } while (after)
  return { items: found, total: found.length }
}
