import { pageKeyFromAddress } from './address'
import { useAppEvent } from './app-events'

/** Somebody is at work on these pages: reading again would take it from under their hands. */
const BUILDER_PAGES = [
  'training.builder',
  'training.templates',
  'incentives.scheme',
  'hiring.job',
  'hiring.careers',
  'outreach.setup',
]

const AREAS_OF_SECTIONS: Record<string, string[]> = {
  docs: ['docs', 'documents'],
  home: ['dashboard', 'projects', 'time', 'compliance', 'leads'],
  access: ['people'],
}

const AREAS_OF_MODULES: Record<string, string> = {
  core: 'people',
  payroll: 'compliance',
  connectors: 'settings',
}

/** The data areas that a page shows. */
export function areasOfPage(page: string) {
  const section = page.split('.')[0] as string
  return AREAS_OF_SECTIONS[section] ?? [section]
}

/** The data area of a module that the assistant changed something in. */
export const areaOfModule = (module: string) => AREAS_OF_MODULES[module] ?? module

/** Lets a page read again when something it shows changed elsewhere. */
export function useAreaRefresh(refresh: () => void) {
  useAppEvent('vkx:changed', change => {
    const page = pageKeyFromAddress()
    if (BUILDER_PAGES.includes(page) || !areasOfPage(page).some(area => change.areas.includes(area))) return
    change.handled = true
    refresh()
  })
}
