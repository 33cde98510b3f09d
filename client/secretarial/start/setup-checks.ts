import type { BookView } from '../../../model/secretarial/book-view'

/** What the book has to know before papers can fill themselves in. */
export const setupChecks = ({ directors, members, s }: BookView) => [
  {
    title: 'Directors',
    text: 'Who is on the board, and the managing director.',
    isDone: directors.length > 0,
  },
  {
    title: 'Shareholders',
    text: 'Who holds the shares now, with their certificates.',
    isDone: members.length > 0,
  },
  {
    title: 'Capital',
    text: 'Authorised capital and the value of a share.',
    isDone: s.authorised > 0,
  },
  {
    title: 'What your Articles allow',
    text: 'Resolutions by circulation, quorum, the seal.',
    isDone: s.circulation === 'yes' || s.circulation === 'no',
  },
]
