/*
 * Shows the outreach channels as connector cards beside the other connectors. The hook loads the
 * outreach accounts, keeps the channels that match the search and gives each a status; the cards
 * component draws that list, and a click on any card leads to the same setup page.
 */
import type { OutreachBoot } from '../../../model/outreach/methods'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ConnectorCard, ConnectorCards } from '../../ui/connector-card'
import { type ConnectorStatus, isFoundBy, NOT_CONNECTED } from '../connector'
import { ConnectorLogo } from '../kit/connector-logo'

const CHANNELS = [
  {
    id: 'voice',
    title: 'AI phone calls',
    blurb: 'ElevenLabs, Cartesia, Vapi, Retell, Bland or our own agent calls applicants and leads for you.',
  },
  {
    id: 'whatsapp',
    title: 'WhatsApp Business',
    blurb: 'Send approved template messages from your own WhatsApp Business number.',
  },
] as const
const KEYWORDS = 'outreach voice call whatsapp'

/** The accounts of Outreach that `typed` finds, for whoever may set them up; nothing while they are on their way. */
export function useOutreachChannels(typed: string) {
  const { allows } = useApp()
  const mayOpen = allows('outreach.setup')
  // Hooks have to run on every render, so the permission is checked inside the loader: without it,
  // no request is made.
  const { data: boot, failure } = useLoaded(async () => (mayOpen ? rpc('outreach.boot') : undefined), [], {
    live: false,
  })
  // Undefined means "still loading". Without permission or after a failure the list is empty
  // instead, so nobody waits for cards that won't come.
  if (!boot) return mayOpen && !failure ? undefined : []
  return CHANNELS.filter(channel => isFoundBy(typed, { ...channel, keywords: KEYWORDS })).map(channel => ({
    ...channel,
    status: statusOf(boot, channel.id),
  }))
}

type Channels = NonNullable<ReturnType<typeof useOutreachChannels>>

export function OutreachCards({ channels }: { channels: Channels }) {
  const { go } = useApp()
  if (!channels.length) return null
  return (
    <ConnectorCards title="Outreach">
      {channels.map(({ id, ...card }) => (
        <ConnectorCard
          key={id}
          {...card}
          icon={<ConnectorLogo id={id} />}
          onClick={() => go('outreach.setup')}
        />
      ))}
    </ConnectorCards>
  )
}

/**
 * Voice needs both the general switch and its own; WhatsApp needs only the general one. With voice
 * accounts "Desk" and "Night", settings.on true and voiceOn false, the text is "Desk, Night ·
 * switched off" in the warning tone. They still count as connected, since the accounts exist.
 */
function statusOf({ settings, channels }: OutreachBoot, kind: 'voice' | 'whatsapp'): ConnectorStatus {
  const names = channels.filter(channel => channel.kind === kind).map(({ name }) => name)
  if (!names.length) return NOT_CONNECTED
  const isLive = settings.on && (kind !== 'voice' || settings.voiceOn)
  return {
    tone: isLive ? 'good' : 'warn',
    text: names.join(', ') + (isLive ? '' : ' · switched off'),
    connected: true,
  }
}
