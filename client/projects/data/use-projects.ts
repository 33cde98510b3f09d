import { createContext, use } from 'react'
import type { ProjectsData, ProjectsStore } from './projects-store'

type ProjectsContext = ProjectsData & Omit<ProjectsStore, 'subscribe' | 'data'>

export const ProjectsContext = createContext<ProjectsContext | undefined>(undefined)

/** The work that this person may see, and what changes it. */
export function useProjects() {
  const projects = use(ProjectsContext)
  if (!projects) throw new Error('ProjectsProvider missing')
  return projects
}
