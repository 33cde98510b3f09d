import type { NoticeAudience } from '../../../model/notices/audience'

type List = 'departments' | 'teams' | 'people' | 'except'

/** With one more of a list, or one less; naming some ends naming everybody. */
export function toggleInAudience(audience: NoticeAudience, list: List, id: string): NoticeAudience {
  const before = audience[list] ?? []
  const after = before.includes(id) ? before.filter(one => one !== id) : [...before, id]
  return { ...audience, ...(list !== 'except' && { everyone: false }), [list]: after }
}
