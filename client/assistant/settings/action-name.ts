import type { AccessSection } from '../../../model/people/access-page'
import { upperFirst } from '../../../model/words'

/** What a method does, as the access page calls it; one that it doesn't list is put into words. */
export const actionName = (fn: string, sections: AccessSection[] = []) =>
  sections.flatMap(({ actions }) => actions).find(action => action.fn === fn)?.title ?? inWords(fn)

/** "people.setRole" reads "People: set role". */
const inWords = (fn: string) =>
  upperFirst(
    fn
      .split('.')
      .map(part => part.replace(/([a-z])([A-Z])/g, '$1 $2').toLowerCase())
      .join(': '),
  )
