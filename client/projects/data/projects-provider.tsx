import { type ReactNode, useEffect, useMemo, useSyncExternalStore } from 'react'
import { useApp } from '../../core/app-context'
import { onIdentityChange } from '../../core/identity'
import { useAreaRefresh } from '../../core/page-areas'
import { type ProjectsStore, projectsStore } from './projects-store'
import { ProjectsContext } from './use-projects'

const RETURNED_AFTER = 60_000

/** One copy of the work for all pages of Projects, kept fresh while any of them is open. */
export function ProjectsProvider({ children }: { children: ReactNode }) {
  const { user, role } = useApp()
  const person = `${user.email}|${role}`
  const store = useMemo(() => storeOf(person), [person])
  const data = useSyncExternalStore(store.subscribe, store.data)
  const projects = useMemo(() => ({ ...store, ...data }), [store, data])

  useEffect(() => void store.reload(), [store])
  useAreaRefresh(store.reload)
  useReturn(store)

  return <ProjectsContext value={projects}>{children}</ProjectsContext>
}

/** Outlives the pages: whoever comes back sees at once what was there. */
let kept: { person: string; store: ProjectsStore } | undefined
onIdentityChange(() => {
  kept = undefined
})

function storeOf(person: string) {
  if (kept?.person !== person) kept = { person, store: projectsStore() }
  return kept.store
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
