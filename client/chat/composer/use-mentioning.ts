import { type KeyboardEvent, type RefObject, useState } from 'react'
import type { ChatPerson } from '../../../model/chat/chat'
import { givenName } from '../../../model/names'
import { useOwnKeys } from '../../ui/form/use-own-keys'
import { typeInto } from '../../ui/type-into'

/**
 * Counts the entry for everyone too, which comes first and so is never cut off.
 */
const MOST = 7
/**
 * The empty id tells `pick` that this is no person: the name is written whole and onMention isn't
 * called.
 */
const EVERYONE = { id: '', name: 'everyone', title: 'Notify everyone here', away: false }

export type Mentionable = Pick<ChatPerson, 'id' | 'name' | 'title' | 'away'>

export interface MayMention {
  people: ChatPerson[]
  /** who is in the conversation; nothing where everybody is */
  members?: string[] | undefined
  canMentionAll?: boolean | undefined
}

/** Offers whom to name, while somebody types an @ and the beginning of a name. */
export function useMentioning(
  field: RefObject<HTMLTextAreaElement | null>,
  may: MayMention,
  onMention: (text: string, id: string, called: string) => void,
) {
  // Undefined means nobody is being named; an empty query means a bare @, which fits everybody who
  // may be named.
  const [query, setQuery] = useState<string>()
  const [marked, setMarked] = useState(0)
  const found = query === undefined ? [] : mentionable(query, may)
  const close = () => setQuery(undefined)

  const look = () => {
    const { value = '', selectionStart = 0 } = field.current ?? {}
    const next = mentionQuery(value.slice(0, selectionStart))
    // The same query keeps the marked row; a new one starts again at the top.
    if (next === query) return
    setQuery(next)
    setMarked(0)
  }
  const pick = (person = found[marked]) => {
    if (!person || !field.current || query === undefined) return
    const called = person.id ? givenName(person.name) : person.name
    typeInto(field.current, `@${called} `, query.length + 1)
    // Read after typing, so that the caller gets the text with the name in it.
    if (person.id) onMention(field.current.value, person.id, called)
    close()
  }
  useOwnKeys(found.length > 0, field, { Enter: () => pick(), Escape: close })
  /** Whether the key was meant for the list. */
  const press = (event: KeyboardEvent) => {
    // Shift+Tab still moves the focus back while the list is open.
    if (!found.length || event.shiftKey) return false
    // The arrows wrap around. With three rows, down from 2 gives 3 % 3 = 0, and up from 0 gives (0
    // || 3) - 1 = 2.
    if (event.key === 'Tab') pick()
    else if (event.key === 'ArrowDown') setMarked((marked + 1) % found.length)
    else if (event.key === 'ArrowUp') setMarked((marked || found.length) - 1)
    else return false
    event.preventDefault()
    return true
  }
  return { found, marked, mark: setMarked, look, close, pick, press }
}

/** What stands behind an @ at the end of a text; nothing where nobody is being named. */
const mentionQuery = (before: string) => /(?:^|\s)@([\p{L}\p{M}.]{0,24})$/u.exec(before)?.[1]

/**
 * The space put before both name and query makes a match start at a word: "an" finds "Mary Ann"
 * but not "Joan". Without `members`, nobody is left out.
 */
function mentionable(query: string, { people, members, canMentionAll }: MayMention): Mentionable[] {
  const typed = query.toLowerCase()
  const isHere = members && new Set(members)
  const called = people.filter(
    ({ id, name }) => (!isHere || isHere.has(id)) && ` ${name.toLowerCase()}`.includes(` ${typed}`),
  )
  const all = canMentionAll && EVERYONE.name.startsWith(typed) ? [EVERYONE] : []
  return [...all, ...called].slice(0, MOST)
}
