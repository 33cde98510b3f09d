import type { NoticeAudience } from '../../model/notices/audience'
import type { NoticeKind, NoticeText, ReadingMarks } from '../../model/notices/notice'
import type { RecipientState } from '../../model/notices/report'
import type { ReadCall } from '../kernel/call'
import { kind } from '../kernel/store/kind'
import type { Where } from '../kernel/store/where'
import { reachOf } from '../people'

export interface StoredNotice extends NoticeText {
  audience: NoticeAudience
  audienceText: string
  /** its sender wrote to those whom they lead, and it stays theirs whatever role the sender has later */
  toTeam?: boolean
  /** id of the stored file */
  file: string
  fileName: string
  by: string
  at: string
  state: 'draft' | 'pending' | 'declined' | 'posted' | 'withdrawn'
  /** how many people it reaches; counted anew when it goes out */
  total: number
  sentAt: string
  /** the moment since which it waits for an owner, or empty */
  waitsSince: string
  /** a later end that waits for an owner */
  pendingEnd: string
  answeredBy: string
  answeredAt: string
  declineReason: string
  remindedAt: string
  /** the holiday that it added in Time, as it was then; or the notice that it corrects, which told people of it */
  dayOff?: { day: string; holiday: string; rev: number; toldBy?: string } | undefined
}

/** By whom they were posted, and by owners, who don't know others' drafts. Whoever got one has a copy of their own. */
const seenSent = ({ me: { id, role } }: ReadCall): Where<StoredNotice> =>
  role === 'owner' ? { any: [{ by: id }, { state: { not: 'draft' } }] } : { by: id }

export const Notices = kind<StoredNotice>('notice', {
  area: 'notices',
  seenBy: seenSent,
  history: true,
  columns: ['by', 'at', 'state', 'sentAt', 'endsAt', 'waitsSince'],
  indexes: [['by', 'at'], ['state', 'endsAt'], ['state', 'at'], ['waitsSince'], ['sentAt']],
})

export interface Recipient extends ReadingMarks {
  notice: string
  personId: string
  name: string
  /** as it was when the notice went out */
  team: string
  kind: NoticeKind
  /** when they got it */
  sentAt: string
  /** `acked` still has to sign */
  state: Exclude<RecipientState, 'gone'> | 'acked'
  /** in the list of those it reached: whoever is furthest behind comes first, then by name */
  place: string
  /** the day until which it is off their Home */
  hiddenOn: string
}

export const Recipients = kind<Recipient>('notice_recipient', {
  area: 'notices',
  seenBy: call => ({ personId: reachOf(call) }),
  about: 'personId',
  scoped: true,
  columns: ['notice', 'personId', 'team', 'kind', 'sentAt', 'state', 'place', 'signId'],
  indexes: [
    ['signId'],
    ['notice', 'place'],
    ['notice', 'state', 'place'],
    ['personId', 'notice'],
    ['personId', 'sentAt'],
  ],
})
