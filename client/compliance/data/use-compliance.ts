import { createContext, useContext, useSyncExternalStore } from 'react'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import type { ComplianceOverlay } from '../overlays/overlay'
import { complianceStore } from './compliance-store'

export const useComplianceData = () => useSyncExternalStore(complianceStore.subscribe, complianceStore.data)

/** Of an open task; addresses name them. */
export const TASK_SHEET_TABS = { steps: 'Roadmap', ups: 'Updates', docs: 'Documents', info: 'Details' }
export type TaskTab = keyof typeof TASK_SHEET_TABS

/** What every screen of the module shares. */
interface Compliance {
  boot: ComplianceBoot
  nameOf(person: string): string
  /** the task that lies open over the page */
  openTask(id: string, tab?: TaskTab): void
  /** a form over the page, and over an open task; none closes it */
  setOverlay(overlay?: ComplianceOverlay): void
}

export const ComplianceContext = createContext<Compliance | undefined>(undefined)

export function useCompliance() {
  const compliance = useContext(ComplianceContext)
  if (!compliance) throw new Error('This belongs inside Compliance')
  return compliance
}

/** "Me" for whoever is reading. */
export const nameIn = ({ names, team }: Pick<ComplianceBoot, 'names' | 'team'>) => {
  const known = new Map(team.map(({ id, name }) => [id, name]))
  return (person: string) => known.get(person) ?? names[person] ?? ''
}
