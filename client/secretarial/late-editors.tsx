import { lazy } from 'react'
import type { BookPerson, CompanyBook, CosecEvent, NumberedKind } from '../../model/secretarial/book'

/** What a decision begins with. */
export interface DecisionStart {
  kind: NumberedKind
  /** keys of the catalogue */
  items?: string[]
  /** called and now to be recorded, or undone and to be put right */
  event?: CosecEvent
}

/** What a letter begins with; without anything, whoever writes it chooses one. */
export type LetterStart =
  | { template?: string; copyOf?: undefined }
  | { template?: undefined; copyOf: { event: CosecEvent; item: number } }

export interface EditorProps<Start> {
  book: CompanyBook
  start: Start
  /** in Dhaka */
  today: string
  onClose(): void
  /** something was issued */
  onDone(): void
  /** somebody joined the book, or was changed */
  onPerson(person: BookPerson): void
  picsFailed: boolean
  /** reads the letterhead, the seal and the logo again */
  onRetryPictures(): Promise<void>
}

/** Fetched once somebody writes: they bring the catalogue's texts and the editor of letters. */
export const DecisionEditor = lazy(() =>
  import('./issue/decision-editor').then(({ DecisionEditor }) => ({ default: DecisionEditor })),
)
export const LetterWriter = lazy(() =>
  import('./letters/letter-writer').then(({ LetterWriter }) => ({ default: LetterWriter })),
)
