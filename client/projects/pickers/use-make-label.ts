import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { LABEL_COLORS } from '../../../model/label-colors'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { errorOr } from '../../core/error-texts'
import { findById } from '../../core/find-by-id'
import { rpc } from '../../core/rpc'
import { useProjects } from '../data/use-projects'
import { labelScope } from '../lib/rights'

/** Makes a label in passing, for everyone or for the team, as far as the person may. */
export function useMakeLabel(boot: ProjectsBoot, teamId: string, onMade: (id: string) => void) {
  const { reload } = useProjects()
  const [busy, setBusy] = useState(false)
  const scope = labelScope(boot, teamId)
  // other labels may be picked meanwhile
  const latest = useRef(onMade)
  useEffect(() => {
    latest.current = onMade
  })

  const make = async (name: string) => {
    if (busy) return
    setBusy(true)
    const team = scope === 'team' ? findById(boot.teams, teamId) : undefined
    try {
      const { id } = await rpc('projects.label.save', {
        name,
        color: nextColor(boot.labels.length),
        kind: 'issue',
        teamId: team?.id ?? '',
      })
      await reload()
      latest.current(id)
      toast.success(`Label “${name}” made${team ? ` for ${team.name}` : ''}.`)
    } catch (error) {
      toast.error(errorOr(error, "Couldn't make the label."))
    }
    setBusy(false)
  }
  return { scope, busy, make }
}

/** Labels made one after the other differ clearly. */
function nextColor(labels: number) {
  const colors = Object.keys(LABEL_COLORS)
  return colors[(labels * 5) % colors.length] as string
}
