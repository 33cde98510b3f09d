/*
 * Carries the letter in hand, the means to change it and the book behind it, as one set of props
 * that the form can spread to its parts.
 */
import type { BookPerson } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import type { LetterInHand, LetterWriting } from './use-letter'
import type { Look } from './use-look'

export interface LetterFormProps {
  inHand: LetterInHand
  writing: LetterWriting
  view: BookView
  look: Look
  onPerson(person: BookPerson): void
  /** reads the book again */
  onBook(): void
  /** reads the letterhead again */
  onPictures(): Promise<void>
}
