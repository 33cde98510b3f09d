/*
 * Holds the state of the form that edits or creates a team, and saves it. The values at opening
 * are kept beside the current ones, so that saving an existing team sends just the differences,
 * while a new team is sent whole.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { freeTeamCode } from '../../../model/projects/team-code'
import type { WorkTeam } from '../../../model/projects/work'
import { rpc } from '../../core/rpc'
import { useSaving } from '../../ui/form/use-saving'
import { useProjects } from '../data/use-projects'
import { changedFields } from '../lib/changed-fields'

export type TeamForm = ReturnType<typeof useTeamForm>

/** What is being changed of a team, or filled in for a new one, by whoever may. */
export function useTeamForm(boot: ProjectsBoot, team: WorkTeam | undefined, onClose: () => void) {
  const { me } = boot
  const { reload } = useProjects()
  const { busy, error, save } = useSaving()
  // Has no setter, so it stays as it was at the first render even when a reload passes in a newer
  // team. Comparing with that newer team would make untouched fields look changed.
  const [opened] = useState(() => {
    const {
      name = '',
      key = '',
      color = 'blue',
      about = '',
      dept = '',
      extra = [],
      leadId = me.id,
    } = team ?? {}
    return { name, key, color, about, dept, extra, leadId }
  })
  const [values, setValues] = useState(opened)
  const change = (next: Partial<typeof values>) => setValues(now => ({ ...now, ...next }))
  // Archived teams count too, so a new team can't be offered the code of one that may be restored.
  const taken = new Set([...boot.teams, ...boot.archivedTeams].map(({ key }) => key))
  const mayEdit = team ? team.canManage : me.canCreateTeam
  const mayChoosePeople = team ? me.owner : mayEdit
  return {
    values,
    change,
    mayEdit,
    mayChoosePeople,
    busy,
    error,
    // Only a new team's code follows its name, and each rename replaces it; an existing team keeps
    // its code.
    rename: (name: string) =>
      change({ name, ...(!team && { key: freeTeamCode(name, code => taken.has(code)) }) }),
    save() {
      const name = values.name.trim()
      void save(
        () =>
          rpc(
            'projects.team.save',
            team ? { id: team.id, ...changedFields(opened, { ...values, name }) } : { ...values, name },
          ),
        () => {
          toast.success(team ? 'Saved.' : `The ${name} team is ready.`)
          onClose()
          void reload()
        },
      )
    },
  }
}

/** Of what is typed, what a code can have. */
export const teamCode = (typed: string) =>
  typed
    .toUpperCase()
    .replaceAll(/[^A-Z\d]/g, '')
    .slice(0, 6)
