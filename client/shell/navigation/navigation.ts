import type { ClientModule, NavChild, NavEntry, Need, PageEntry, Subpage } from '../../core/client-module'
import { NAV_SECTIONS } from '../../core/client-module'
import { areasOf, byPlace } from '../../core/lazy-parts'
import { meets } from '../../core/needs'
import { translate } from '../../core/strings'

interface NavSection {
  label: string
  items: NavEntry[]
}

/** What all modules together say of the app's pages and of the way to them. */
export interface Navigation {
  sections: NavSection[]
  entries: NavEntry[]
  pages: Map<string, PageEntry & { areas: string[] }>
  subpages: Map<string, Subpage>
}

export function assembleNavigation(modules: ClientModule[]): Navigation {
  const brought = modules.flatMap(module => module.navigation ?? [])
  const entries = brought
    .filter((row): row is NavEntry => 'section' in row)
    .map(entry => ({ ...entry, ...(entry.children && { children: childrenOf(entry) }) }))

  return {
    entries: NAV_SECTIONS.flatMap(inSection),
    sections: NAV_SECTIONS.map(name => ({
      label: name === 'Money' ? translate('money.nav') : name,
      items: inSection(name),
    })).filter(({ items }) => items.length),
    pages: new Map(
      modules.flatMap(module =>
        Object.entries(module.pages).map(
          ([key, page]) => [key, { ...page, areas: page.keepsStill ? [] : areasOf(module) }] as const,
        ),
      ),
    ),
    subpages: new Map(modules.flatMap(module => Object.entries(module.subpages ?? {}))),
  }

  function inSection(name: string) {
    return entries.filter(entry => entry.section === name).sort(byPlace)
  }

  function childrenOf({ id, children = [] }: NavEntry): NavChild[] {
    const lent = brought.flatMap(row => ('into' in row && row.into === id ? row.children : []))
    return [...children, ...lent].sort(byPlace)
  }
}

/** What the modules say of a page: of its exact key first, else of its first word. */
export function pageFact<Name extends keyof PageEntry | 'areas'>(
  { pages }: Navigation,
  page: string,
  fact: Name,
) {
  return pages.get(page)?.[fact] ?? pages.get(moduleOf(page))?.[fact]
}

export const isRegistered = (navigation: Navigation, page: string) =>
  Boolean(pageFact(navigation, page, 'load'))

/** Whether a page keeps the row of another one marked. */
export const sameEntry = ({ subpages }: Navigation, entryPage: string, page: string) =>
  entryPage === page || subpages.get(page)?.under === entryPage

/** The entry that leads to a page, itself or by one of its children. */
export const entryTo = ({ entries }: Navigation, page: string) =>
  entries.find(({ page: own, children }) => own === page || children?.some(child => child.page === page))

/** The entry with children in whose part of the app a page lies. */
export function navEntryOf(navigation: Navigation, page: string): string | undefined {
  const withChildren = navigation.entries.filter(entry => entry.children)
  const holds = ({ children = [] }: NavEntry) =>
    children.some(child => sameEntry(navigation, child.page, page))
  const own = withChildren.find(holds)
  if (own) return own.id
  if (navigation.entries.some(entry => entry.page === page)) return undefined
  return withChildren.find(entry => page.startsWith(`${entry.id}.`))?.id
}

/** How Back, titles and the assistant call a page. */
export function pageLabel(navigation: Navigation, page: string): string {
  const noun = navigation.subpages.get(page)?.noun
  if (noun) return noun
  for (const entry of navigation.entries) {
    if (entry.page === page) return entry.label
    const child = entry.children?.find(child => child.page === page)
    if (child) return isGeneral(child.label) ? `${entry.label} ${child.label.toLowerCase()}` : child.label
  }
  const around = navigation.entries.find(entry => entry.id === navEntryOf(navigation, page))
  return around?.label ?? (moduleOf(page) === 'settings' ? 'Settings' : 'the last page')
}

/** The conditions under which a page opens, from the rows that lead to it; any one of them is enough. */
export function gatesOf({ entries, subpages }: Navigation, page: string): Need[] {
  const own = subpages.get(page)?.need
  if (own) return [own]
  const rows = entries.flatMap(entry =>
    (entry.children ?? [entry as NavEntry & { page: string }])
      .filter(row => row.page === page)
      .map(row => bothHold(entry.need, row.need)),
  )
  if (rows.length) return rows
  const around = entries.find(entry => entry.children?.some(child => moduleOf(child.page) === moduleOf(page)))
  return around?.need ? [around.need] : []
}

const bothHold =
  (one?: Need, other?: Need): Need =>
  (person, boot) =>
    meets(one, person, boot) && meets(other, person, boot)

const isGeneral = (label: string) => label === 'Overview' || label === 'Setup'
export const moduleOf = (page: string) => page.split('.')[0] as string
