/*
 * Finds the people whose name fits what stands behind an @, and puts the chosen one into the text.
 * The caller has to call look when the text or the caret changed; it sets the query, and found
 * follows from that at each render. Choosing ends the query, which empties the list.
 */
import { type KeyboardEvent, type RefObject, useState } from 'react'
import type { WorkPerson } from '../../../model/projects/work'
import { useOwnKeys } from '../../ui/form/use-own-keys'

const MOST = 6

/** People to mention, while somebody types an @ and the beginning of a name. */
export function useMentions(
  field: RefObject<HTMLTextAreaElement | null>,
  people: WorkPerson[],
  setText: (text: string) => void,
) {
  const [query, setQuery] = useState<string>()
  const [marked, setMarked] = useState(0)
  const found = query === undefined ? [] : peopleCalled(people, query)
  const typed = () => {
    const { value = '', selectionStart = 0 } = field.current ?? {}
    return [value.slice(0, selectionStart), value.slice(selectionStart)] as const
  }
  const look = () => {
    setQuery(mentionBefore(typed()[0]))
    setMarked(0)
  }
  const choose = ({ name }: WorkPerson) => {
    const [before, behind] = typed()
    const text = `${before.replace(MENTION, '')}@${name} `
    setText(text + behind)
    setQuery(undefined)
    // The caret can be put there only once the field has the new text, so this waits a frame.
    requestAnimationFrame(() => {
      field.current?.focus()
      field.current?.setSelectionRange(text.length, text.length)
    })
  }
  useOwnKeys(found.length > 0, field, {
    Enter: () => found[marked] && choose(found[marked]),
    Escape: () => setQuery(undefined),
  })
  const press = (event: KeyboardEvent) => {
    const person = found[marked]
    if (!person || event.shiftKey) return
    // With three found, down from place 2 goes to 0, and up from 0 goes to 2.
    if (event.key === 'Tab') choose(person)
    else if (event.key === 'ArrowDown') setMarked((marked + 1) % found.length)
    else if (event.key === 'ArrowUp') setMarked((marked || found.length) - 1)
    else return
    event.preventDefault()
  }
  return { found, marked, look, choose, press }
}

/**
 * An @ alone gives an empty query, which fits everybody; a space or digit behind it ends the
 * mention.
 */
const MENTION = /@([\p{L}\p{M}]*)$/u

/** The letters behind an @ at the end of a text; none where there is no @. */
const mentionBefore = (text: string) => MENTION.exec(text)?.[1]?.toLowerCase()

/**
 * The space in front of both lets a query fit only where a word begins: “li” finds Anna Lind, but
 * not Ali.
 */
const peopleCalled = (people: WorkPerson[], query: string) =>
  people.filter(({ name }) => ` ${name.toLowerCase()}`.includes(` ${query}`)).slice(0, MOST)
