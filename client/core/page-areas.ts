import { createContext, use } from 'react'
import { pageKeyFromAddress } from './address'
import { useAppEvent } from './app-events'

/** The live areas of what is drawn here, as its module says; empty where somebody is at work and reads again themselves. */
export const LiveAreas = createContext<string[] | undefined>(undefined)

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

/** Lets a screen read again when something it shows changed elsewhere. */
export function useAreaRefresh(refresh: () => void) {
  const declared = use(LiveAreas)
  useAppEvent('vkx:changed', change => {
    const shown = declared ?? areasOfPage(pageKeyFromAddress())
    if (!shown.some(area => change.areas.includes(area))) return
    change.handled = true
    refresh()
  })
}
