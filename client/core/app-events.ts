import { useEffect, useEffectEvent } from 'react'
import type { VexoConsent } from '../../model/assistant/consent'
import type { PageTarget } from '../../model/assistant/conversation'
import type { PresencePerson } from '../../model/kernel/live'
import type { LiveEvent } from '../../model/live-events'
import type { MoneyDraft } from '../../model/money/draft'
import type { EntryCard } from '../../model/money/entry'
import type { IntentId } from '../../model/money/intents'
import type { ProofKind } from '../../model/money/proof'
import type { SortRequest } from '../../model/money/sorting'
import type { Poisha } from '../../model/poisha'

/** What parts of the app tell each other without knowing each other, as events of the window. */
interface AppEvents {
  /** data areas changed; a page that reads again marks it handled */
  'vkx:changed': ChangeEvent
  /** there is something new in the notification list */
  'vkx:bell': undefined
  'vkx:presence': { key: string; people: PresencePerson[] }
  /** what the service told this page, for events that a module declared */
  'vkx:live': LiveEvent
  /** draws the open page anew */
  'vkx:refresh': undefined
  /** somebody's name, gender or picture changed */
  'vkx:faces': undefined
  'vkx:celebrate': Celebration
  /** this device's tabs at the bottom were chosen anew */
  'vkx:tabs-changed': undefined
  /** opens the form that records money, wherever somebody is */
  'vkx:money': MoneyEntryStart
  /** opens what is proposed for the books */
  'vkx:money-sort': SortRequest
  /** a message box wants the assistant's help: `where` are words that name the place */
  'vkx:chat-vexo': { target: string; where: string; draft?: string }
  /** a text for a message box; the one that takes it says so */
  'vkx:chat-insert': { target: string; text: string; taken: boolean }
  /** something was taken along to the assistant: its message box wants the focus */
  'vkx:vexo-focus': undefined
  /** opens the year in review */
  'vkx:year': undefined
  /** consent to AI providers was given or withdrawn */
  'vkx:vexo-consent': VexoConsent
  /** opens the page where something of the assistant can be seen */
  'vexo:show': VexoTarget
}

/** A page, or something the assistant did: its result may be on another page than its own. */
export interface VexoTarget extends PageTarget {
  show?: PageTarget
}

export interface MoneyEntryStart {
  mode: 'menu' | 'in' | 'out' | 'move' | 'snap' | 'vexo' | 'founder'
  place_id?: string
  to_place_id?: string
  amount_p?: Poisha
  date?: string
  party_id?: string
  /** within the amount */
  vat_p?: Poisha
  /** a document that proves it */
  paper?: { id: string; title: string; kind: ProofKind }
  /** what a sentence told of it */
  draft?: MoneyDraft
  /** the entry that is being corrected */
  amend?: { id: string; no: string; intent: IntentId; card: EntryCard; date: string; ref: string }
}

/** Something to be happy about, and the page whose picture goes with it. */
export interface Celebration {
  title: string
  sub?: string
  page?: string
}

export interface ChangeEvent {
  areas: string[]
  handled: boolean
  /** all that is read again because of it; each ends with what went wrong, if something did */
  reads: Promise<unknown>[]
}

export function raise<Name extends keyof AppEvents>(
  name: Name,
  ...[detail]: AppEvents[Name] extends undefined ? [] : [AppEvents[Name]]
) {
  dispatchEvent(new CustomEvent(name, { detail }))
}

export function useAppEvent<Name extends keyof AppEvents>(
  name: Name,
  hear: (detail: AppEvents[Name]) => void,
) {
  const onEvent = useEffectEvent(hear)
  useEffect(() => {
    const listener = (event: Event) => onEvent((event as CustomEvent<AppEvents[Name]>).detail)
    addEventListener(name, listener)
    return () => removeEventListener(name, listener)
  }, [name])
}
