import { sumOf } from '../../../model/numbers'
import { userForArea } from '../../core/access'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { useBadgeCounts } from '../../core/badge-counts'
import type { NavEntry } from '../../core/client-module'
import { meets } from '../../core/needs'
import { navigation } from '../app/registry'
import { pageFact, sameEntry } from './navigation'

interface ShownPage {
  id: string
  label: string
  page: string
  badge: number
  /** somebody is on it, or on a page that belongs to it */
  active: boolean
}

export interface ShownEntry extends Omit<ShownPage, 'page'>, Pick<NavEntry, 'icon' | 'desc'> {
  /** an entry with one page leads there; several open under it */
  pages: ShownPage[]
}

/** The navigation as this person sees it, with what waits on each page. */
export function useNav() {
  const { role, route } = useApp()
  const isOffered = useIsOffered()
  const counts = useBadgeCounts(role !== 'guest').pages

  const shown = (entry: NavEntry): ShownEntry[] => {
    const { id, label, icon, desc, page: own, children = own ? [{ id, label, page: own }] : [] } = entry
    const pages = children.filter(isOffered).map(({ id, label, page }) => ({
      id,
      label,
      page,
      badge: counts[page] ?? 0,
      active: sameEntry(navigation, page, route.page),
    }))
    if (!isOffered(entry) || !pages.length) return []
    const badge = sumOf(pages, page => page.badge)
    return [{ id, label, icon, desc, pages, badge, active: pages.some(page => page.active) }]
  }
  return navigation.sections
    .map(({ label, items }) => ({ label, items: items.flatMap(shown) }))
    .filter(({ items }) => items.length)
}

/** Whether a way to a page is for this person, as its area sees them. */
export function useIsOffered() {
  const { user, allows } = useApp()
  const boot = useAuth()?.boot
  return ({ page, need }: Pick<NavEntry, 'page' | 'need'>) => {
    const person = userForArea(user, pageFact(navigation, page ?? '', 'may')?.area)
    return Boolean(boot && person && meets(need, person, boot) && (!page || allows(page)))
  }
}
