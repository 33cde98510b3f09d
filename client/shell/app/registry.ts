import { upperFirst } from '../../../model/words'
import { allModules } from '../../core/registered-modules'
import type { Route } from '../../core/routes'
import { setPreviewMap } from '../../ui/preview-map'
import { lazyPages } from '../navigation/lazy-pages'
import { assembleNavigation, pageLabel } from '../navigation/navigation'

/** All modules' pages and the ways to them, put together once. */
export const navigation = assembleNavigation(allModules())
export const pages = lazyPages(navigation, allModules().find(({ gate }) => gate)?.gate)
export const labelOf = (page: string) => pageLabel(navigation, page)
/** The same, as a title: "Profile" for "the profile". */
export const titleOf = (page: string) => upperFirst(labelOf(page).replace(/^the /, ''))
/** A page of its own for one record starts afresh with the next one: what was typed for one is never saved to another. */
export const recordOf = ({ page, params }: Route) =>
  navigation.pages.has(page) && navigation.subpages.get(page)?.noun ? (params.id ?? params.pid) : undefined
export const isPhoneDetail = (page: string) => Boolean(navigation.subpages.get(page)?.detail)

setPreviewMap(
  Object.fromEntries(
    navigation.entries.flatMap(entry =>
      entry.children ? entry.children.map(child => [child.page, child.id]) : [[entry.page, entry.id]],
    ),
  ),
)
