/*
 * Shows one connected account as a row that opens it, with its state, what it runs on, its key
 * hint and, while it is off, what is still to fill in.
 */
import { ChevronRight } from 'lucide-react'
import type { OutreachChannel, VoiceAgentProvider } from '../../../model/outreach/channel'
import { Badge } from '../../ui/badge'
import { MetaLine, Row } from '../../ui/layout'

interface OutreachChannelRowProps {
  channel: OutreachChannel
  provider: VoiceAgentProvider | undefined
  onOpen(): void
}

export function OutreachChannelRow({ channel, provider, onOpen }: OutreachChannelRowProps) {
  const { kind, name, enabled, config, keySet, missing } = channel
  // WhatsApp has no provider, so its template is named instead. An account whose provider isn't
  // passed in falls back to the stored provider id.
  const about =
    kind === 'whatsapp' ? `Template ${config.template || 'not set'}` : (provider?.label ?? channel.provider)
  return (
    <Row onClick={onOpen}>
      <span className="min-w-0 grow">
        <span className="flex items-center gap-2 font-medium text-sm">
          <span className="truncate">{name}</span>
          <Badge tone={enabled ? 'good' : 'neutral'} className="h-5">
            {enabled ? 'On' : 'Off'}
          </Badge>
        </span>
        <MetaLine
          className="mt-0.5"
          items={[about, keySet && `key ${keySet}`, !enabled && `still to fill in: ${missing.join(', ')}`]}
        />
      </span>
      <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-faint" />
    </Row>
  )
}
