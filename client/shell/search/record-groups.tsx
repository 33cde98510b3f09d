/*
 * Turns the service's answer and the remembered picks into groups that rankGroups can score and
 * the palette can draw. Found rows share one fixed score, so they keep the service's order among
 * themselves, while recent rows carry their text or title to be compared.
 */
import { Clock3, Search } from 'lucide-react'
import { type SearchGroup, type SearchHit, totalText } from '../../../model/shell/search'
import { PaletteLine } from './palette-line'
import { FOUND, LEAST, type PaletteGroup } from './rank-groups'
import { SearchHitRow } from './search-hit-row'

/** What the service found, as far as this person may open it. */
export function foundGroups(
  groups: SearchGroup[],
  allows: (page: string) => boolean,
  pick: (hit: SearchHit) => void,
): PaletteGroup[] {
  return groups.map(({ label, total, items }) => {
    // Filtered before the heading is made, so the heading counts the rows that are drawn. Of 5
    // items with 3 allowed and a larger total, it says top 3.
    const hits = items.filter(({ page }) => allows(page))
    return {
      heading: total > hits.length ? `${label} · top ${hits.length} of ${totalText(total)}` : label,
      rows: hits.map(hit => ({
        id: `${hit.page} ${hit.id}`,
        match: FOUND,
        select: () => pick(hit),
        draw: () => <SearchHitRow hit={hit} />,
      })),
    }
  })
}

/**
 * LEAST is just enough to pass the filter in rankGroups, so this line sinks below any group that
 * matches better.
 */
export const SEARCHING: PaletteGroup = {
  heading: 'Searching',
  rows: [
    {
      id: 'searching',
      match: LEAST,
      draw: () => <PaletteLine icon={<Search />}>Looking in leads, items, documents and people…</PaletteLine>,
    },
  ],
}

interface Recent {
  texts: string[]
  hits: SearchHit[]
  search(text: string): void
  pick(hit: SearchHit): void
  remove(hit: SearchHit): void
}

/**
 * The ids begin with recent to keep them apart from those of foundGroups, which are made of the
 * same page and id.
 */
export const recentGroup = ({ texts, hits, search, pick, remove }: Recent): PaletteGroup => ({
  heading: 'Recent',
  rows: [
    ...texts.map(text => ({
      id: `recent ${text}`,
      match: text,
      select: () => search(text),
      draw: () => <PaletteLine icon={<Clock3 />}>{text}</PaletteLine>,
    })),
    ...hits.map(hit => ({
      id: `recent ${hit.page} ${hit.id}`,
      match: hit.title,
      select: () => pick(hit),
      draw: () => <SearchHitRow hit={hit} onRemove={() => remove(hit)} />,
    })),
  ],
})
