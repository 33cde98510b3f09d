/*
 * Joins the person sheet to the book: it hands over what `whyKept` answers for an entry that
 * already has an id, and refreshes the book after a save or a removal.
 */
import type { BookPerson } from '../../../model/secretarial/book'
import { whyKept } from '../../../model/secretarial/why-kept'
import { BookPersonSheet } from '../book/book-person-sheet'
import { useBook } from '../use-book'

interface BookEntrySheetProps {
  /** nobody's, to add someone */
  person: Partial<BookPerson>
  open: boolean
  onClose(): void
}

/** Somebody's entry in the book, also to take it out. */
export function BookEntrySheet({ person, open, onClose }: BookEntrySheetProps) {
  const { view, reload, putPerson } = useBook()
  return (
    <BookPersonSheet
      person={person}
      open={open}
      onClose={onClose}
      locked={person.id && whyKept(view.b, person.id)}
      onRemoved={reload}
      onSaved={saved => {
        // Goes in before the reload, which isn't awaited, so the saved entry needn't wait for it.
        putPerson(saved)
        void reload()
      }}
    />
  )
}
