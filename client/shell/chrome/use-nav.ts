import { userForArea } from '../../core/access'
import { useAuth } from '../../core/auth'
import type { NavChild, NavEntry } from '../../core/client-module'
import { useApp } from '../app/app-context'
import { navigation } from '../app/registry'
import { needOf, pageFact, sameEntry } from '../navigation/navigation'
import { useBadgeCounts } from './badges'

export interface ShownEntry {
  entry: NavEntry
  /** the pages under it that this person may open */
  children: NavChild[]
  badge: number
}

/** The navigation as this person sees it, with what waits on each page. */
export function useNav() {
  const { role, route } = useApp()
  const isShown = useIsOffered()
  const { pages } = useBadgeCounts(role !== 'guest')

  const badgeOf = (page?: string) => (page && pages[page]) || 0
  const shown = (entry: NavEntry): ShownEntry[] => {
    const children = (entry.children ?? []).filter(isShown)
    if (!isShown(entry) || (entry.children && !children.length)) return []
    const badge = entry.children
      ? children.reduce((sum, child) => sum + badgeOf(child.page), 0)
      : badgeOf(entry.page)
    return [{ entry, children, badge }]
  }

  return {
    sections: navigation.sections
      .map(({ label, items }) => ({ label, items: items.flatMap(shown) }))
      .filter(({ items }) => items.length),
    badgeOf,
    isCurrent: (page: string) => sameEntry(navigation, page, route.page),
  }
}

/** Whether a way to a page is for this person, as its area sees them. */
export function useIsOffered() {
  const { user, allows } = useApp()
  const boot = useAuth()?.boot
  return ({ page, ...row }: Pick<NavEntry, 'page' | 'need' | 'roles'>) => {
    const person = userForArea(user, pageFact(navigation, page ?? '', 'area'))
    return Boolean(boot && person && needOf(row)(person, boot) && (!page || allows(page)))
  }
}
