/*
 * Turns an id into a name that opens the person's entry, or renders nothing when the book has
 * nobody with that id.
 */
import { useState } from 'react'
import { DialogFor } from '../../ui/dialog-for'
import { useBook } from '../use-book'
import { BookEntrySheet } from './book-entry-sheet'

/** The name of somebody in the book; opens their entry. */
export function PersonLink({ id }: { id: string }) {
  const person = useBook().view.byId.get(id)
  // Keeps whether the sheet is open, not whom it shows, so the entry is taken from the current
  // view after a reload.
  const [isOpen, setOpen] = useState(false)
  if (!person) return null
  return (
    <>
      <button
        type="button"
        onClick={() => setOpen(true)}
        className="hit max-w-full truncate rounded-sm text-left font-medium text-sm underline-offset-4 hover:underline"
      >
        {person.name}
      </button>
      <DialogFor value={isOpen ? person : undefined}>
        {(shown, open) => <BookEntrySheet person={shown} open={open} onClose={() => setOpen(false)} />}
      </DialogFor>
    </>
  )
}
