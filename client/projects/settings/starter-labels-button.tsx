/*
 * Offers a team the usual labels it lacks and saves them on one click. The list is worked out from
 * boot on each render, so after the reload the labels just saved drop out of it, and once none are
 * left a plain line takes the place of the button.
 */
import { Sparkles } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkTeam } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { useProjects } from '../data/use-projects'
import { LabelChip } from '../glyphs/label-chip'
import { missingStarterLabels } from './starter-labels'

/** Gives a team the usual labels of its kind of work. */
export function StarterLabels({ boot, team }: { boot: ProjectsBoot; team: WorkTeam }) {
  const { reload } = useProjects()
  const [busy, setBusy] = useState(false)
  const missing = missingStarterLabels(boot, team)

  const add = async () => {
    setBusy(true)
    let added = 0
    // One after the other, and a refused label does not stop the rest. Only successes are counted:
    // four labels with one refusal give a count of 3.
    for (const label of missing)
      await rpc('projects.label.save', label).then(
        () => added++,
        // the others still help
        () => {},
      )
    // Busy lasts until the reload has ended, so the button can't send the same list twice
    // meanwhile.
    await reload()
    setBusy(false)
    toast.success(`${plural(added, 'label')} added to ${team.name}.`)
  }

  // While saving, an empty list still keeps the popover, so it doesn't vanish before the work is
  // done.
  if (!missing.length && !busy)
    return <p className="text-compact text-muted">This team has the usual labels for its kind of work.</p>
  return (
    <Popover>
      <PopoverTrigger asChild>
        <Button variant="outline" size="sm" className="justify-self-start">
          <Sparkles />
          Starter labels
        </Button>
      </PopoverTrigger>
      <PopoverContent align="start" className="grid w-80 gap-3">
        <div>
          <p className="font-medium text-sm">The usual labels for {team.dept || team.name}</p>
          <p className="text-compact text-muted">
            Only the ones it doesn't have yet. You can rename or remove them later.
          </p>
        </div>
        <div className="flex flex-wrap gap-1.5">
          {missing.map(label => (
            <LabelChip key={label.name} small label={{ ...label, id: label.name, about: '' }} />
          ))}
        </div>
        <Button className="w-full" disabled={busy} onClick={add}>
          Add {plural(missing.length, 'label')}
        </Button>
      </PopoverContent>
    </Popover>
  )
}
