/*
 * Turns references to shared records into cards, and finds records that the caller could share.
 * Issues, documents and people go through the search sources of the modules, leave through its own
 * functions. A card is built for its reader each time, so the same reference can be a full card
 * for one and "Restricted item" for another.
 */
import type { CardRef, CardType, MessageCard } from '../../../model/chat/chat'
import type { SearchKind } from '../../../model/shell/search'
import type { ReadCall } from '../../kernel/call'
import type { SearchSource } from '../../kernel/module'
import { mayCall } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { leaveCard, shareableLeave } from './leave-cards'

type FoundType = Exclude<CardType, 'leave'>
/**
 * Maps card types to search keys; a new CardType doesn't compile until it has an entry here or is
 * excluded like leave.
 */
const SOURCES: Record<FoundType, SearchKind> = { issue: 'items', document: 'documents', person: 'people' }
const FOUND_OF_EACH = 4

/** Records that were shared, each as far as its reader may see it. */
export const seenCards = (call: ReadCall, cards: CardRef[]): MessageCard[] =>
  cards.map(
    ({ type, id }) =>
      (type === 'leave' ? leaveCard(call, id) : foundCard(call, type, id)) ?? {
        ...{ type, id, title: 'Restricted item', restricted: true },
      },
  )

/** What the caller may share, by every word of a text. */
export const shareable = (call: ReadCall, text: string): MessageCard[] => [
  ...(Object.keys(SOURCES) as FoundType[]).flatMap(type => {
    const source = sourceOf(call, type)
    if (!source) return []
    // Each type has its own limit, so many matching issues can't crowd out people: at most 4 of
    // each, 16 with leave.
    const { items } = call
      .seen(source.kind)
      .best(text, { among: source.among(call), last: source.last, limit: FOUND_OF_EACH })
    return items.map(record => cardOf(call, type, source, record))
  }),
  ...shareableLeave(call, text, FOUND_OF_EACH),
]

function foundCard(call: ReadCall, type: FoundType, id: string) {
  const source = sourceOf(call, type)
  const record = source && recordFor(call, source, id)
  return record && cardOf(call, type, source, record)
}

function sourceOf(call: ReadCall, type: FoundType) {
  // Without the right to list these records the source counts as absent: shareable skips the type,
  // and a shared card becomes restricted.
  const source = call.modules.search.find(({ key }) => key === SOURCES[type])
  return source && mayCall(call, call.me, source.listedBy) ? source : undefined
}

/** What somebody may find, they may also see here. */
const recordFor = (call: ReadCall, { among, kind }: SearchSource, id: string) =>
  among(call)
    .map(({ where = {} }) => call.seen(kind).first({ all: [where], id } as Where<unknown>))
    .find(Boolean)

function cardOf(call: ReadCall, type: CardType, source: SearchSource, record: Rec<unknown>): MessageCard {
  const { id, key, title, sub, page, params } = source.hit(call, record)
  return { type, id, key, title, sub, fields: source.fields?.(call, record), link: { page, params } }
}
