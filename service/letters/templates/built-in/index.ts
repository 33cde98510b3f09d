import type { LetterGroup } from '../../../../model/letters/letter'
import type { BuiltInLetter } from './built-in'
import { certificates } from './certificates'
import { changes } from './changes'
import { conduct } from './conduct'
import { joining } from './joining'
import { leaving } from './leaving'
import { other } from './other'

interface Shelf extends LetterGroup {
  letters: BuiltInLetter[]
  /** these bind the company: managers leave them to owners and People admins */
  byAdmins?: true
}

/** In the order of lists. */
export const SHELVES: Shelf[] = [
  { id: 'certificates', label: 'Certificates and NOCs', letters: certificates },
  { id: 'joining', label: 'Joining', letters: joining, byAdmins: true },
  { id: 'changes', label: 'Changes at work', letters: changes, byAdmins: true },
  { id: 'conduct', label: 'Conduct', letters: conduct },
  { id: 'leaving', label: 'Leaving', letters: leaving, byAdmins: true },
  { id: 'other', label: 'Your own', letters: other },
]

/** As every company gets it. */
export const builtInLetter = (key: string) =>
  SHELVES.flatMap(({ letters }) => letters).find(letter => letter.key === key)
