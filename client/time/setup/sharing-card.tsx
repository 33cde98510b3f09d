/*
 * Renders two switches that decide how much of the schedule colleagues see of each other. Their
 * positions come from the shared Time boot record, and a flip goes through the hook that writes
 * the new value into that same record before the server answers. The switch therefore moves at
 * once and returns by itself when the save is refused.
 */
import { useApp } from '../../core/app-context'
import { SettingSwitchRow } from '../../ui/form/setting-row'
import { useTime } from '../use-time-boot'
import { SetupCard } from './pieces'
import { useSaveTimeSettings } from './use-save-time-settings'

/** What colleagues see of each other's schedule. */
export function SharingCard() {
  const { scheduleAll, schedulePendingToPeers } = useTime().boot.settings
  // Anybody who is not an owner still sees both switches in their real position, but disabled, and
  // the card's description gains a sentence saying why.
  const isOwner = useApp().role === 'owner'
  const save = useSaveTimeSettings()
  return (
    <SetupCard
      title="Schedule sharing"
      desc={`Managers and admins always see their people in full. Colleagues see working hours and "Away", never the kind of leave, attendance or flags.${isOwner ? '' : ' Only an owner can change these.'}`}
    >
      <SettingSwitchRow
        label="Everyone sees the whole company"
        desc="Off: people see their own team (their manager and teammates)."
        disabled={!isOwner}
        on={scheduleAll}
        onChange={on => save({ scheduleAll: on })}
      />
      <SettingSwitchRow
        label="Show waiting requests to colleagues"
        desc='As "Away, not confirmed", so the team can plan around them.'
        disabled={!isOwner}
        on={schedulePendingToPeers}
        onChange={on => save({ schedulePendingToPeers: on })}
      />
    </SetupCard>
  )
}
