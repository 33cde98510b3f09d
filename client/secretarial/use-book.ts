import { createContext, useContext } from 'react'
import type { BookPerson, BookSettings } from '../../model/secretarial/book'
import type { BookView } from '../../model/secretarial/book-view'
import type { DecisionStart, LetterStart } from './late-editors'

/** The open book and what can be begun from it, for the tabs of its page. */
interface OpenBook {
  view: BookView
  /** after every change */
  reload(): Promise<void>
  /** after the letterhead, the seal or the logo changed */
  reloadPictures(): Promise<void>
  /** somebody joined the book, or was changed */
  putPerson(person: BookPerson): void
  /** shows settings that are on their way */
  putSettings(change: Partial<BookSettings>): void
  decide(start: DecisionStart): void
  writeLetter(start: LetterStart): void
}

export const BookContext = createContext<OpenBook | undefined>(undefined)

export function useBook() {
  const book = useContext(BookContext)
  if (!book) throw new Error('This belongs on the page of the company book')
  return book
}
