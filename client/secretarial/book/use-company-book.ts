import { useMemo } from 'react'
import type { BookPerson, BookSettings, CompanyBook } from '../../../model/secretarial/book'
import type { BookPictures } from '../../../model/secretarial/methods'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** The company book, with the pictures on its papers for those who may issue them. */
export function useCompanyBook() {
  const { data, setData, error, reload } = useLoaded(() => rpc('cosec.boot'))
  const mayIssue = Boolean(data?.can.edit)
  // much larger than the book, and seldom another
  const pictures = useLoaded(async () => (mayIssue ? rpc('cosec.pictures') : undefined), [mayIssue], {
    live: false,
  })
  const book = useMemo(() => data && withPictures(data, pictures.data), [data, pictures.data])
  return {
    book,
    error,
    reload,
    /** shows somebody who was just saved, before the book is read again */
    putPerson: (person: BookPerson) => setData(was => was && withPerson(was, person)),
    putSettings: (change: Partial<BookSettings>) =>
      setData(was => was && { ...was, settings: { ...was.settings, ...change } }),
    picsFailed: Boolean(pictures.error && !pictures.data),
    reloadPictures: pictures.reload,
  }
}

const withPictures = (book: CompanyBook, pictures: BookPictures | undefined): CompanyBook =>
  pictures && book.can.edit
    ? {
        ...book,
        pictures: true,
        letterhead: pictures.letterhead,
        seal: pictures.seal,
        company: { ...book.company, logo: pictures.logo },
      }
    : book

const withPerson = (book: CompanyBook, person: BookPerson): CompanyBook => ({
  ...book,
  people: [...book.people.filter(({ id }) => id !== person.id), person].sort((one, other) =>
    one.name.localeCompare(other.name),
  ),
})
