import './track.css'
import { useHasRoom } from '../../ui/page-room'
import { DesktopTrack } from './desktop-track'
import { PhoneTrack } from './phone-track'
import type { TrackProps } from './track-node'

/** A journey as a road: its stages, their stops, and how far somebody is. */
export function JourneyTrack({ stages, ...rest }: TrackProps) {
  const Track = useHasRoom('lg') ? DesktopTrack : PhoneTrack
  // where nobody walks it, a stage without a stop says nothing
  const shown = rest.preview
    ? stages.filter(({ id }) => rest.nodes.some(({ stage }) => stage === id))
    : stages
  return <Track stages={shown} {...rest} />
}
