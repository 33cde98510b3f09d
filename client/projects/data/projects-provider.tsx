import { type ReactNode, useEffect, useMemo, useSyncExternalStore } from 'react'
import { useApp } from '../../core/app-context'
import { useAreaRefresh } from '../../core/page-areas'
import { type ProjectsStore, projectsStore } from './projects-store'
import { ProjectsContext } from './use-projects'

const RETURNED_AFTER = 60_000

/** Outlives the pages: whoever comes back sees at once what was there. */
const store = projectsStore()

/** One copy of the work for all pages of Projects, kept fresh while any of them is open. */
export function ProjectsProvider({ children }: { children: ReactNode }) {
  const { role } = useApp()
  const data = useSyncExternalStore(store.subscribe, store.data)
  const projects = useMemo(() => ({ ...store, ...data }), [data])

  // biome-ignore lint/correctness/useExhaustiveDependencies: another role sees other work
  useEffect(() => void store.reload(), [role])
  useAreaRefresh(store.reload)
  useReturn(store)

  return <ProjectsContext value={projects}>{children}</ProjectsContext>
}

function useReturn({ reload }: ProjectsStore) {
  useEffect(() => {
    let last = Date.now()
    const returned = () => {
      if (document.hidden || Date.now() - last <= RETURNED_AFTER) return
      last = Date.now()
      void reload()
    }
    document.addEventListener('visibilitychange', returned)
    return () => document.removeEventListener('visibilitychange', returned)
  }, [reload])
}
