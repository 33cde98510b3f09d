import type { AccessPerson } from '../../../model/people/access-page'
import type { AccessBoard, SaveForPerson } from './use-access'

/** What each section of the sheet gets; each sets one thing for the person and saves it at once. */
export interface PersonSectionProps {
  person: AccessPerson
  board: AccessBoard
  busy: boolean
  /** not for the owner who looks to change, or not now */
  locked: boolean
  save: SaveForPerson
}
