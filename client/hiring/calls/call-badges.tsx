/*
 * Turns a call's reply, mode and group name into small visual marks. Replies and modes are looked
 * up in tables here, so a new one needs an entry, while group names are free text and get their
 * colours from groupLook.
 */
import { MapPin, Phone, Video } from 'lucide-react'
import type { Rsvp } from '../../../model/hiring/calls'
import { CALL_MODES, type CallMode } from '../../../model/hiring/steps'
import { Badge } from '../../ui/badge'
import type { Tone } from '../../ui/tones'
import { groupLook } from './group-colours'

const RSVP_LOOK: Record<Rsvp, { label: string; tone: Tone }> = {
  yes: { label: 'Coming', tone: 'good' },
  pending: { label: 'Waiting', tone: 'neutral' },
  reschedule: { label: 'Asked to move', tone: 'warn' },
  no: { label: "Can't come", tone: 'bad' },
}

export const RsvpBadge = ({ rsvp }: { rsvp: Rsvp }) => (
  <Badge tone={RSVP_LOOK[rsvp].tone}>{RSVP_LOOK[rsvp].label}</Badge>
)

const MODE_ICONS = { video: Video, phone: Phone, 'in-person': MapPin }

export function ModeIcon({ mode }: { mode: CallMode }) {
  const Icon = MODE_ICONS[mode]
  // No text stands beside the icon, so the label is what tells a screen reader the mode.
  return <Icon aria-label={CALL_MODES[mode]} className="size-4 shrink-0 text-muted" />
}

export const GroupChip = ({ name }: { name: string }) => (
  <span className="rounded-sm px-2 py-0.5 font-medium text-xs" style={groupLook(name)}>
    {name}
  </span>
)
