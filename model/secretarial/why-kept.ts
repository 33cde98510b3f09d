import type { CompanyBook } from './book'

/** Why somebody can't be taken out of the book, if so: its registers name them. */
export function whyKept(
  { shares, offices, interests }: Pick<CompanyBook, 'shares' | 'offices' | 'interests'>,
  person: string,
) {
  const isTheirs = ({ holderId }: { holderId: string }) => holderId === person
  if (shares.some(isTheirs)) return 'In the register of members, so they stay in the book.'
  if (offices.some(office => isTheirs(office) && office.fromEvent))
    return 'Holds an office given by a decision, so they stay. End it with a decision.'
  if (interests.some(isTheirs)) return 'In the register of interests, so they stay in the book.'
  return undefined
}
