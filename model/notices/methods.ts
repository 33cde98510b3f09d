import type { FileData } from '../kernel/files'
import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { AudiencePerson, NoticeAudience } from './audience'
import type { MyNoticeState, Notice, NoticeKind, NoticeText, ReadNotice, SentNotice } from './notice'
import type { NoticeRecipient, NoticeReport, RecipientState } from './report'

export interface NoticeMethods {
  'notices.options'(): NoticeOptions
  'notices.save'(notice: NoticeSave): { id: string; state: SavedState; people: number }
  /** posts a draft as it is */
  'notices.publish'(id: string): { state: SavedState }

  /** what Home shows, or what waits for whoever asks; never many */
  'notices.mine'(view: 'home' | 'open'): ReadNotice[]
  /** everything else that whoever asks was sent, newest first */
  'notices.list'(asked: PageAsked & { kind?: NoticeKind | undefined }): Page<ReadNotice>
  /** how many of each kind they were sent in all */
  'notices.kinds'(): Partial<Record<NoticeKind, number>>
  /** `report` for those who see its progress, `mine` for those who were sent it */
  'notices.get'(id: string): { notice: Notice; report?: NoticeReport; mine?: MyNoticeState }
  'notices.ack'(id: string): MyNoticeState
  /** off their Home until the next day */
  'notices.hide'(id: string): void
  'notices.file'(id: string): FileData

  'notices.sent'(asked: PageAsked & { show: SentFilter }): Page<SentNotice>
  'notices.summary'(): SentSummary
  'notices.people'(
    id: string,
    asked: PageAsked & { state?: RecipientState | undefined },
  ): Page<NoticeRecipient>
  /** everybody who hasn't done what it asks, at most once a day */
  'notices.remind'(id: string): void
  'notices.end'(id: string): void
  'notices.extend'(id: string, end: string): { state: SavedState }
  'notices.withdraw'(id: string, dayOff?: Withdrawal): void

  'notices.approve'(id: string, seen: { seen: number }): void
  'notices.decline'(id: string, reason: string, seen: { seen: number }): void
}

export const noticeTraits = {
  'notices.file': 'read apart',
  'notices.kinds': 'read',
  'notices.sent': 'read',
  'notices.people': 'read',
} as const satisfies Traits<NoticeMethods>

/** The day off that a notice gave goes with it, unless it is to stay. */
export interface Withdrawal {
  keepsDayOff?: boolean | undefined
  /** the copy that takes its place: the day off stands until that is posted */
  correctedBy?: string | undefined
}

export type SavedState = 'draft' | 'pending' | 'scheduled' | 'live'

/** Whom somebody may write to, and how. */
export interface NoticeOptions {
  canUrgent: boolean
  /** the whole company, or only whom they lead */
  scope: 'company' | 'team'
  people: AudiencePerson[]
  departments: AudienceGroup[]
  teams: AudienceGroup[]
  /** whom they wrote to before */
  recent: { text: string; n: number; audience: NoticeAudience }[]
}

export interface AudienceGroup {
  id: string
  name: string
  n: number
}

export interface NoticeSave extends Omit<NoticeText, 'startsAt'> {
  /** when changing one */
  id?: string | undefined
  /** empty for now */
  startsAt: string
  audience: NoticeAudience
  /** a new one; the one it had stays without it */
  file?: FileData | undefined
  removeFile?: boolean | undefined
  draft?: boolean | undefined
}

export const SENT_FILTERS = ['all', 'live', 'planned', 'closed'] as const
export type SentFilter = (typeof SENT_FILTERS)[number]

export interface SentSummary {
  counts: Record<SentFilter, number>
  /** whom the live ones reach, and how much they still wait for */
  reached: number
  toAct: number
  /** per cent of those they reached who opened them, over the latest */
  opened: { average: number; of: number }
}
