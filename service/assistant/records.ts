import type { Role } from '../../model/access'
import type { Seen } from '../../model/as-seen'
import type {
  ApprovalMode,
  ConfirmState,
  PageTarget,
  Pair,
  StoredMessage,
  VexoTask,
} from '../../model/assistant/conversation'
import type { VexoPage } from '../../model/assistant/page'
import type { KnownBy } from '../../model/erased'
import type { MethodName } from '../../model/rpc'
import type { UndoCall } from '../kernel/skill'
import { kind } from '../kernel/store/kind'
import type { Said, Use } from './engine/engine'

/** What somebody talked about with the assistant: theirs alone. */
interface Conversation {
  personId: string
  title: string
  /** when something was last said */
  at: string
}

export const Conversations = kind<Conversation>('vexo_thread', {
  area: null,
  about: 'personId',
  columns: ['personId', 'at'],
  indexes: [['personId', 'at'], ['at']],
  download: false,
})

type Kept<Message> = Message extends StoredMessage ? Omit<Message, 'id'> : never

/** What the engine goes on with later, beside what people see of a reply. */
interface Background {
  /** all that it said and learned */
  said?: Said[]
  /** what waits for the answers to its questions */
  pending?: PendingUse[]
  /** where they were and what they had taken along when that began */
  from?: { page: VexoPage; task?: VexoTask }
  /** it read what somebody else wrote */
  hasReadWritten?: boolean
}

export interface PendingUse {
  use: Use
  /** what the answer fills in */
  slot: string
  /** what they said of that already */
  begun?: string
  /** the place of its question; in older conversations each has its own */
  question?: number
}

export type KeptMessage = { personId: string; thread: string; at: string } & Background & Kept<StoredMessage>

export const Messages = kind<KeptMessage>('vexo_message', {
  area: null,
  about: 'personId',
  columns: ['personId', 'thread', 'at'],
  indexes: [['personId'], ['thread', 'at']],
  download: false,
})

/** A change that waits for its person's yes, with exactly what will be done. */
export interface Confirmation {
  personId: string
  thread: string
  at: string
  group: string
  /** the use of a skill that it came from */
  use: string
  /** the entry of the plan it belongs to */
  step?: number | undefined
  fn: MethodName
  args: unknown[]
  title: string
  why: string
  details: Pair[]
  kind: 'change' | 'danger'
  show: PageTarget
  seen?: Seen | undefined
  next?: string | undefined
  undo?: UndoCall | undefined
  /** the deed that this takes back */
  takesBack?: string | undefined
  /** the use without which this isn't wanted, such as an approval that somebody is told of */
  after?: string | undefined
  module: string
  state: ConfirmState
  error?: string
}

export const Confirmations = kind<Confirmation>('vexo_confirm', {
  area: null,
  about: 'personId',
  columns: ['personId', 'thread', 'at', 'state'],
  indexes: [['personId'], ['thread', 'at']],
  download: false,
})

/** What the assistant changed, for whom, and who said yes. */
interface VexoDeed {
  personId: string
  role: Role
  at: string
  day: string
  fn: MethodName
  kind: 'change' | 'danger'
  title: string
  ok: boolean
  error?: string
  /** approved on a card */
  confirmed: boolean
  /** ran at once, as the person had chosen */
  auto: boolean
  /** the use of a skill that it came from */
  use?: string
  /** what was made in one go, as with one yes, has the same */
  go?: string
  /** the card that it was approved on */
  card?: string
  show?: PageTarget
  undo?: UndoCall | undefined
  /** the deed that this takes back */
  takesBack?: string | undefined
}

export const Deeds = kind<VexoDeed>('vexo_deed', {
  area: null,
  about: 'personId',
  outlives: true,
  personal: ['title', 'error', 'show', 'undo'],
  columns: ['personId', 'role', 'at'],
  indexes: [['personId', 'at'], ['role', 'at'], ['at']],
})

/** Who was erased, until what was said of them is looked for. */
export const Erased = kind<KnownBy & { person?: string }>('vexo_erased', { area: null, download: false })

/** How far somebody lets it go, and whether what is theirs may go to AI providers; the record has their id. */
export const Choices = kind<{
  auto?: ApprovalMode
  consent?: { providers: string[]; at: string; platform: string; withdrawn?: string }
}>('vexo_choice', { area: null, about: 'id' })
