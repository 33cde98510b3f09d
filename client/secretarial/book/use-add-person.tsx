import { useState } from 'react'
import type { BookPerson } from '../../../model/secretarial/book'
import { DialogFor } from '../../ui/dialog-for'
import { BookPersonSheet } from './book-person-sheet'

/** Opens the sheet for somebody who has to join the book first, and goes on with their id. */
export type AddPerson = (then: (id: string) => void, draft?: Partial<BookPerson>) => void

interface Adding {
  then(id: string): void
  draft: Partial<BookPerson>
}

/** `personSheet` has its place beside the form that asks for people. */
export function useAddPerson(onPerson: (person: BookPerson) => void) {
  const [adding, setAdding] = useState<Adding>()
  const addPerson: AddPerson = (then, draft = {}) => setAdding({ then, draft })
  return {
    addPerson,
    personSheet: (
      <DialogFor value={adding}>
        {({ then, draft }, open) => (
          <BookPersonSheet
            open={open}
            person={draft}
            onClose={() => setAdding(undefined)}
            onSaved={person => {
              onPerson(person)
              then(person.id)
            }}
          />
        )}
      </DialogFor>
    ),
  }
}
