/*
 * Renders the line that tells a designer who gets the steps on the board. For a role it adds a
 * switch that mixes in the shared steps. What it shows comes from the builder object, and the
 * switch writes back through `show`, so it changes the view and leaves the draft alone.
 */
import { useId } from 'react'
import { EVERYONE_TRACK } from '../../../model/journeys/journey'
import { plural } from '../../../model/words'
import { InfoTip } from '../../ui/info-tip'
import { Switch } from '../../ui/switch'
import { ofTrack } from './draft'
import type { JourneyBuilder } from './use-journey-builder'

/** Whose steps these are. */
export function TrackLine({ builder }: { builder: JourneyBuilder }) {
  // `role` is undefined on the track for everyone, which picks the shorter text below.
  // `shownTarget` is missing both for a role without a metric and for one whose target can't be
  // shown; the hint tests `role.metric` too, to tell these apart.
  const { role, draft, view, show, shownTarget } = builder
  const switchId = useId()
  // Counted from the draft, so unsaved additions and deletions show here at once.
  const own = plural(ofTrack(draft.tasks, view.track).length, 'step')
  const shared = ofTrack(draft.tasks, EVERYONE_TRACK).length
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1 px-4 py-3 text-compact text-muted md:px-8">
      {role ? (
        <>
          <span>
            {role.t} joiners get these {own} plus the {shared} for everyone.
          </span>
          <label htmlFor={switchId} className="flex items-center gap-2">
            <Switch
              id={switchId}
              aria-label="Show the steps for everyone too"
              checked={view.showsShared}
              onCheckedChange={showsShared => show({ showsShared })}
            />
            Show shared steps
          </label>
          {role.metric && !shownTarget && (
            <span>
              Its {role.metric.name.toLowerCase().replace(/ ?target$/, '')} target shows when Leads is on.
            </span>
          )}
        </>
      ) : (
        <span>Steps every joiner gets, whatever their role.</span>
      )}
      <InfoTip label="Who gets a role">
        Who gets a role: People's Function or job title (role settings). Everyone else gets only the shared
        steps.
      </InfoTip>
    </div>
  )
}
