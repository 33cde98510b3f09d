import { useProjects } from '../data/use-projects'
import { LabelsSection } from './labels-section'
import { TeamsSection } from './teams-section'

/** What shapes all work: who is in which team, its statuses, and the labels. */
export function TeamsAndLabelsPage() {
  const { boot } = useProjects()
  if (!boot) return null
  return (
    <div className="grid gap-x-12 gap-y-10 *:min-w-0 2xl:grid-cols-2">
      <TeamsSection boot={boot} />
      <LabelsSection boot={boot} />
    </div>
  )
}
