/*
 * Draws one switch button for each entry of CHANNELS, with its name and icon taken from a shared
 * table. The buttons hold no state of their own: they show value and report the wished state
 * through onChange, so one changes only when the parent passes a new value back.
 */
import { Bell, Check, type LucideIcon, Mail, Smartphone } from 'lucide-react'
import { CHANNELS, type Channel, type Channels } from '../../../model/notify/kinds'
import { haptics } from '../../core/haptics'
import { mergeClasses } from '../../ui/merge-classes'

/**
 * The Record type makes a missing entry a type error when Channel gains a member.
 */
export const CHANNEL_LOOKS: Record<Channel, { name: string; icon: LucideIcon }> = {
  app: { name: 'In app', icon: Bell },
  email: { name: 'Email', icon: Mail },
  push: { name: 'Device', icon: Smartphone },
}

interface ChannelSwitchesProps {
  /** what they are for, such as the kind's name */
  of: string
  value: Channels
  onChange(channel: Channel, on: boolean): void
  disabled?: boolean
  /** small and round, under headings of their own */
  round?: boolean
}

export function ChannelSwitches({ of, value, onChange, disabled, round = false }: ChannelSwitchesProps) {
  return CHANNELS.map(channel => {
    const { name, icon } = CHANNEL_LOOKS[channel]
    const on = value[channel]
    // The check replaces the channel's icon while it is on. In the round form, which drops the
    // name, the aria-label still tells which channel it is.
    const Icon = on ? Check : icon
    return (
      <button
        key={channel}
        type="button"
        role="switch"
        aria-checked={on}
        aria-label={`${of}: ${name}`}
        data-ch={channel}
        disabled={disabled}
        onClick={() => {
          haptics.select()
          onChange(channel, !on)
        }}
        className={mergeClasses(
          'inline-flex items-center justify-center gap-1.5 rounded-full border font-medium text-xs transition-colors disabled:opacity-60',
          round ? 'size-7' : 'h-8 px-3 max-sm:h-9 max-sm:flex-1',
          on
            ? 'border-transparent bg-violet-soft text-violet-ink'
            : 'border-line-strong text-muted enabled:hover:bg-hover',
        )}
      >
        <Icon className="size-3.5" aria-hidden="true" />
        {!round && name}
      </button>
    )
  })
}
