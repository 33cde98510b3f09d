/*
 * Puts into words what happened in an activity item and where. Direct messages have phrases of
 * their own; the other kinds take a verb from VERBS and add the place.
 */
import type { ChatActivityItem, ChatBoot } from '../../../model/chat/chat'
import { channelTitle, placeText } from '../data/titles'

/** "mentioned you in #general", "sent you a direct message" */
export function activityText({ kind, channel }: ChatActivityItem, boot: ChatBoot) {
  const known = boot.channels.find(({ id }) => id === channel?.id)
  if (kind === 'dm')
    return known && known.others.length > 1
      ? `wrote in your group with ${channelTitle(known, boot.people)}`
      : 'sent you a direct message'
  // A channel is named from the item itself, so it needn't be in the boot. Other conversations do
  // need to be, and read 'direct message' otherwise.
  const place = channel?.kind === 'channel' ? `#${channel.name}` : known && placeText(known, boot)
  return `${VERBS[kind]} ${place ?? (channel ? 'direct message' : '')}`.trim()
}

const VERBS = { mention: 'mentioned you in', reply: 'replied in a thread in' }
