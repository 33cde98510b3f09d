import { type RefObject, useState } from 'react'
import type { WorkPerson } from '../../../model/projects/work'

const MOST = 6

/** People to mention, while somebody types an @ and the beginning of a name. */
export function useMentions(
  field: RefObject<HTMLTextAreaElement | null>,
  people: WorkPerson[],
  setText: (text: string) => void,
) {
  const [query, setQuery] = useState<string>()
  const typed = () => {
    const { value = '', selectionStart = 0 } = field.current ?? {}
    return [value.slice(0, selectionStart), value.slice(selectionStart)] as const
  }
  return {
    found: query === undefined ? [] : peopleCalled(people, query),
    look: () => setQuery(mentionBefore(typed()[0])),
    close: () => setQuery(undefined),
    choose({ name }: WorkPerson) {
      const [before, behind] = typed()
      const text = `${before.replace(MENTION, '')}@${name} `
      setText(text + behind)
      setQuery(undefined)
      requestAnimationFrame(() => {
        field.current?.focus()
        field.current?.setSelectionRange(text.length, text.length)
      })
    },
  }
}

const MENTION = /@([\p{L}\p{M}]*)$/u

/** The letters behind an @ at the end of a text; none where there is no @. */
export const mentionBefore = (text: string) => MENTION.exec(text)?.[1]?.toLowerCase()

export const peopleCalled = (people: WorkPerson[], query: string) =>
  people.filter(({ name }) => ` ${name.toLowerCase()}`.includes(` ${query}`)).slice(0, MOST)
