import type { RoleTarget } from '../../../model/journeys/journey'
import type { GuideMission } from '../../ui/workplace/guide/use-guide'

interface JourneyMission extends GuideMission {
  id: 'pick' | 'open' | 'drag' | 'stage' | 'metric' | 'preview' | 'save'
}

/** What to do once to know the builder. */
export const COACH_ITEMS: JourneyMission[] = [
  { id: 'pick', label: 'Pick a role', at: 'jb-tracks' },
  { id: 'open', label: 'Open a step to edit it', at: 'jb-step' },
  { id: 'drag', label: 'Drag a step to a new place', at: 'jb-step' },
  { id: 'stage', label: 'Add a stage', at: 'jb-add-stage' },
  { id: 'metric', label: 'Set a weekly target', at: 'jb-ramp' },
  { id: 'preview', label: 'See it as a joiner', at: 'jb-preview' },
  { id: 'save', label: 'Save the journey', at: 'jb-save' },
]

/** What counts calls means nothing to a company that works without leads. */
export const showsTarget = (target: RoleTarget | undefined, hasLeads: boolean): target is RoleTarget =>
  target !== undefined && (target.source !== 'leads' || hasLeads)
