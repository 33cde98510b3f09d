import { toast } from 'sonner'
import type { ProjectSave } from '../../../model/projects/project'
import { errorOr } from '../../core/error-texts'
import { isUnanswered, rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useProjects } from '../data/use-projects'

/** One project with all there is to it, read again whenever any work changed, and what changes it. */
export function useProject(id: string) {
  const { reload: reloadAll } = useProjects()
  const { data, failure, reload } = useLoaded(() => rpc('projects.project', id), [id], {
    seenAs: `pj.project.${id}`,
  })

  /** after a change: here first, then in the lists */
  async function refresh() {
    await reload()
    void reloadAll()
  }

  async function save(changes: Omit<ProjectSave, 'id'>) {
    try {
      await rpc('projects.project.save', { id, ...changes })
    } catch (error) {
      toast.error(errorOr(error, 'Not saved.'))
      return false
    }
    await refresh()
    return true
  }

  // a line that dropped for a moment takes nobody's half-written update away
  const isLost = failure !== undefined && !(data && isUnanswered(failure))
  return { project: data, error: isLost ? errorOr(failure, "Couldn't open it.") : '', reload, refresh, save }
}
