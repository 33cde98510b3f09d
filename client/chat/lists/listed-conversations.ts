import { type ChatBoot, type ChatChannel, notifyLevelOf } from '../../../model/chat/chat'

export const SECTIONS = {
  starred: 'Starred',
  channels: 'Channels',
  depts: 'Departments',
  dms: 'Direct messages',
} as const
export type SectionKey = keyof typeof SECTIONS

/** Where each conversation stands in the list of a wide screen. */
export function sectionsOf({ channels }: ChatBoot): Record<SectionKey, ChatChannel[]> {
  const own = channels.filter(({ member }) => member)
  const others = own.filter(({ starred }) => !starred)
  const isDepartment = ({ auto }: ChatChannel) => auto === 'dept'
  return {
    starred: own.filter(({ starred }) => starred),
    channels: others
      .filter(channel => channel.kind === 'channel' && !isDepartment(channel))
      .sort((one, other) => placeOf(one) - placeOf(other) || byName(one, other)),
    depts: others.filter(isDepartment).sort(byName),
    dms: others.filter(({ kind }) => kind === 'dm').sort((one, other) => other.lastId - one.lastId),
  }
}

const byName = (one: ChatChannel, other: ChatChannel) => one.name.localeCompare(other.name)

/** What concerns everybody stands first. */
const placeOf = ({ auto }: ChatChannel) => (auto === 'general' ? 0 : auto === 'announce' ? 1 : 2)

export const FILTERS = { all: 'All', unread: 'Unread', channels: 'Channels', dms: 'Direct' } as const
export type ListFilter = keyof typeof FILTERS

const FITS: Record<ListFilter, (channel: ChatChannel) => boolean> = {
  all: () => true,
  unread: hasNews,
  channels: ({ kind }) => kind === 'channel',
  dms: ({ kind }) => kind === 'dm',
}

/** One list for phones: what is starred, then what was written last. */
export const listedOnPhone = ({ channels }: ChatBoot, filter: ListFilter) =>
  channels
    .filter(channel => channel.member && FITS[filter](channel))
    .map(channel => ({ channel, latest: lastActivityKey(channel) }))
    .sort(
      (one, other) =>
        Number(other.channel.starred) - Number(one.channel.starred) ||
        other.latest - one.latest ||
        byName(one.channel, other.channel),
    )
    .map(({ channel }) => channel)

/** Numbers of messages are far below any time: what has no last message comes after all that have one. */
const lastActivityKey = ({ last, lastId }: ChatChannel) => (last && Date.parse(last.at)) || lastId

export function hasNews({ unread, mentions }: ChatChannel) {
  return unread > 0 || mentions > 0
}

export const isMuted = ({ notify }: ChatChannel) => notify === 'none'

/** Its reader wants to hear of every message. */
export const isLoud = (channel: ChatChannel) => notifyLevelOf(channel) === 'all'

/** Public channels that somebody could join. */
export const channelsToJoin = ({ channels }: ChatBoot) =>
  channels.filter(({ kind, member }) => kind === 'channel' && !member)
