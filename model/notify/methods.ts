import type { PushButton } from '../push'
import type { Traits } from '../traits'
import type { Channels, NotifyKind } from './kinds'

export interface NotifyMethods {
  /** `since` is the time of the newest item already held */
  'notify.list'(limit?: number, since?: string): NotifyList
  /** answers the list again after "all" */
  'notify.read'(which: string[] | 'all'): NotifyList | null
  'notify.prefs.get'(): NotifyPrefs
  'notify.prefs.save'(choices: NotifyChoices, watch: string[]): void
  'notify.phone'(change: QuietChange): DeviceQuiet
  'notify.watch'(person: string, on: boolean): void

  'push.register'(device: PushRegistration): { ok: boolean }
  'push.unregister'(tokenOrEndpoint: string): void
  /** empty while the service can't reach browsers */
  'push.webKey'(): { key: string }
  'push.ack'(key: string): void
  'push.act'(key: string, button: PushButton): { text: string }
  'push.selftest'(asking: { mine: string }): SelfTestReport
}

export const notifyTraits = {
  'notify.list': 'read apart',
  'notify.prefs.get': 'read apart',
  'push.webKey': 'read',
} as const satisfies Traits<NotifyMethods>

export interface NotifyItem {
  id: string
  kind: NotifyKind
  text: string
  /** the name of who caused it */
  by: string
  at: string
  read: boolean
  /** a page with its parameters: `leads.lead?id=7` */
  link: string
}

export interface NotifyList {
  /** newest first */
  items: NotifyItem[]
  unread: number
  /** only what is newer than the cursor, to be merged with the items held */
  delta: boolean
}

/** Watched in place of a person: everyone who is onboarding. */
export const EVERYONE = '*'

export interface NotifyPrefs extends DeviceQuiet {
  prefs: Partial<Record<NotifyKind, KindPref>>
  /** ids of people, or `EVERYONE` */
  watch: string[]
  canWatch: boolean
  people: FollowedPerson[]
}

export interface KindPref extends Channels {
  label: string
  /** why it can't be switched off */
  locked?: string
  events: Record<string, Channels & { label: string }>
}

/** What somebody chose, without the words. */
export type NotifyChoices = Partial<
  Record<NotifyKind, Channels & { events?: Record<string, Channels> | undefined }>
>

export interface FollowedPerson {
  pid: string
  name: string
  title: string
}

/** When a person's devices stay silent, and how many there are. */
export interface DeviceQuiet {
  phone: Quiet
  phones: number
  webs: number
}

export interface Quiet {
  off: boolean
  /** empty when not paused */
  until: string
  /** on approved days of leave */
  leave: boolean
}

export type QuietChange = Partial<Quiet> & { minutes?: number | undefined }

export type PushRegistration =
  | { platform: 'android' | 'ios'; token: string; app: string; rich: true }
  | {
      platform: 'web'
      endpoint: string
      keys: { p256dh: string; auth: string }
      /** whether the browser draws buttons */
      actions: boolean
      app: string
    }

export interface SelfTestReport {
  server: { phones: boolean; browsers: boolean }
  quiet: { off: boolean; until: string }
  devices: TestedDevice[]
}

export interface TestedDevice {
  id: string
  platform: PushRegistration['platform']
  label: string
  version: string
  /** the device that asks */
  current: boolean
  seen: string
  /** the last delivery; empty when there was none */
  okAt: string
  result: { ok: boolean; why: string; fix: string; forgotten: boolean }
}
