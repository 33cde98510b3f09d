/*
 * Works out from the items who joins the board, who leaves it and from which day. Each item is
 * read by its key, gives no, one or several changes, and is then dated and matched to a person in
 * the book. An item counts unless `passed` is exactly false, so an unset value is included. The
 * document set and Form XII both build on this list.
 */
import { answerList, answerText } from '../answers'
import type { BookPerson } from '../book'
import { holder } from '../decisions/wording'
import type { DecidedItem, PaperContext } from '../event-paper'
import { effectiveDay } from './signers'

interface DirectorChange {
  person: BookPerson
  /** as the Registrar is told */
  change: string
  comes: boolean
  day: string
}

/** Who becomes a director, or stops being one, by what passed. */
export const directorChanges = ({ C, date, items }: Pick<PaperContext, 'C' | 'date' | 'items'>) =>
  items
    .filter(({ passed }) => passed !== false)
    .flatMap(item => changesOf(item).map(change => ({ ...change, day: effectiveDay(item, date) })))
    .flatMap(({ id, ...change }): DirectorChange[] => {
      // An id that the book doesn't know drops out here, so each change in the result has a
      // person.
      const person = C.byId.get(id)
      return person ? [{ ...change, person }] : []
    })

const APPOINTED = { change: 'Appointed Director', comes: true }
const CEASED = { change: 'Ceased to be a Director', comes: false }

function changesOf({ key, answers }: DecidedItem) {
  // The holder matters for the three keys that concern one person. A general meeting's item reads
  // two lists instead: two appointed and one retiring give three changes.
  const id = holder(answers)
  if (key === 'director-appoint') return [{ id, ...APPOINTED }]
  if (key === 'md-appoint') return [{ id, change: 'Appointed Managing Director', comes: true }]
  if (key === 'director-leave') return [{ id, change: leaving(answerText(answers, 'how')), comes: false }]
  if (key !== 'gm-directors') return []
  return [
    ...answerList(answers, 'appoint').map(one => ({ id: one, ...APPOINTED })),
    ...answerList(answers, 'retire').map(one => ({ id: one, ...CEASED })),
  ]
}

/**
 * Compares exact answers; anything else, an empty one included, is worded as a resignation.
 */
function leaving(how: string) {
  if (how === 'died') return 'Ceased to be a Director (death)'
  return how === 'vacated office' ? 'Vacated office as Director' : 'Resigned as Director'
}
