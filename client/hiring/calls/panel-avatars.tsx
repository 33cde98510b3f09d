/*
 * Draws a call's panel as a row of overlapping avatars that assistive technology meets as one
 * image, labelled with everybody's names, including those past the limit.
 */
import type { InterviewCall } from '../../../model/hiring/calls'
import { Avatar } from '../../ui/avatar'

interface PanelAvatarsProps {
  panel: InterviewCall['panel']
  /**
   * With 5 and a panel of 7, five faces show and then +2.
   */
  most?: number
  /**
   * Also sets the overlap: at 24, each face after the first moves 5.28 px left.
   */
  size?: number
}

/** The faces of whoever holds a call. */
export const PanelAvatars = ({ panel, most = 5, size = 24 }: PanelAvatarsProps) => (
  <span
    role="img"
    aria-label={panel.map(({ name }) => name).join(', ') || 'No panel'}
    className="flex shrink-0 items-center"
  >
    {panel.slice(0, most).map(({ id, name }, at) => (
      <span key={id} title={name} style={{ marginLeft: at && -size * 0.22 }}>
        <Avatar id={id} name={name} size={size} className="ring-2 ring-card" />
      </span>
    ))}
    {panel.length > most && <span className="ml-1 text-compact text-muted">+{panel.length - most}</span>}
  </span>
)
