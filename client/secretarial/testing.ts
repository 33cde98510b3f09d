/*
 * Builds a sample book, event and paper for tests, each complete by itself so that a test names
 * only what matters to it. The `changes` are spread last and win, but the merge is shallow: a
 * given `people`, `shares` or `data` replaces the whole default. The ids tie the defaults
 * together, so a test that changes one may have to change those that point to it: 'b1' is the
 * event behind both the first office and the paper.
 */
import type { BookPaper, BookPerson, CompanyBook, CosecEvent } from '../../model/secretarial/book'
import { testBook } from '../../model/secretarial/testing'

/** For tests: a company with two directors, who hold all shares. */
export const sampleBook = (changes: Partial<CompanyBook> = {}) =>
  testBook({
    people: [person('karim', 'Karim Uddin'), { ...person('nusrat', 'Nusrat Jahan'), email: '' }],
    offices: [
      { id: 'o1', holderId: 'karim', role: 'managing_director', from: '2024-03-10', to: '', fromEvent: 'b1' },
      { id: 'o2', holderId: 'karim', role: 'director', from: '2024-01-05', to: '' },
      { id: 'o3', holderId: 'nusrat', role: 'chairman', from: '2024-03-10', to: '' },
    ],
    shares: [holding('h1', 'karim', 1), holding('h2', 'nusrat', 2)],
    pictures: false,
    ...changes,
  })

const person = (id: string, name: string): BookPerson => ({ id, name, email: `${id}@padma.example` })

/**
 * The numbers follow from the certificate, at 500 shares each: certificate 1 covers 1 * 500 - 499
 * = 1 to 500, certificate 2 covers 501 to 1000, so different certificates never overlap.
 */
const holding = (id: string, holderId: string, certNo: number): CompanyBook['shares'][number] => ({
  id,
  holderId,
  certNo,
  shares: 500,
  from: certNo * 500 - 499,
  to: certNo * 500,
  certStatus: 'valid',
  kind: 'opening',
  date: '2024-01-05',
  paid: 10,
})

export const sampleEvent = (changes: Partial<CosecEvent>): CosecEvent => ({
  id: 'b1',
  kind: 'board',
  no: 1,
  title: '1st board meeting',
  date: '2026-06-01',
  status: 'signed',
  data: { items: [], meeting: {} },
  ...changes,
})

export const samplePaper = (changes: Partial<BookPaper>): BookPaper => ({
  id: 'p1',
  eventId: 'b1',
  kind: 'minutes',
  title: 'Minutes',
  ref: '',
  folder: '2026/Minute book',
  date: '2026-06-01',
  at: '2026-06-01T05:00:00Z',
  by: 'Karim Uddin',
  sentTo: '',
  void: false,
  ...changes,
})
