/*
 * Fills in Form XII: the company's particulars, a table for each change and the board as it stands
 * afterwards. The changes come from `directorChanges`, and `boardAfter` sets them against the
 * directors in the book, whether or not the book already has the newcomers. Tables are written as
 * text with bars, so `rows` replaces a bar inside a cell with a slash and lets the "---" cells
 * through untouched, since they mark the line under a header.
 */
import { pluralWord } from '../../words'
import type { BookPerson } from '../book'
import { paragraphs } from '../decisions/wording'
import type { PaperContext } from '../event-paper'
import { escapePaper } from '../paper-text'
import { onOneLine, paperDate } from '../phrases'
import { circularTitle } from './circular'
import { directorChanges } from './director-changes'
import { meetingName } from './meeting'
import { isChairman } from './signers'

/** Tells the Registrar who came and who left. */
export function formXiiText(context: PaperContext) {
  const { C, kind, date, items } = context
  const changes = directorChanges(context)
  const decidedAt = kind === 'circular' ? circularTitle(context) : meetingName(context)
  // Counts every resolution that wasn't deferred, not just those that change directors; it serves
  // to choose between singular and plural in the last sentence.
  const passed = items.filter(item => item.passed !== false).length
  return paragraphs(
    ':: **FORM XII**',
    ':: *The Companies Act, 1994, section 115: particulars of directors, managers and managing agents, and of changes in them*',
    rows([
      ['Name of the company', C.legal],
      ['Registration no.', C.co.reg],
      ['Registered office', onOneLine(C.co.address)],
      ['Changes decided at', `${decidedAt}, ${paperDate(date)}`],
    ]),
    '**Changes**',
    ...changes.flatMap(({ person, change, day }, index) => [
      `*${index + 1}. ${escapePaper(person.name)}*`,
      rows([
        ['Change', `${change}, with effect from ${paperDate(day)}`],
        ["Father's or husband's name", person.father],
        ['Nationality', person.nationality || 'Bangladeshi'],
        ['Usual residential address', onOneLine(person.address ?? '')],
        ['Occupation', person.occupation],
        ['Other directorships', person.otherDirs || 'None'],
      ]),
    ]),
    '**Directors after these changes**',
    rows([['Name', 'Designation'], ['---', '---'], ...boardAfter(context)]),
    `Filed under section 115(2) of the Companies Act, 1994 within fourteen days of the changes, as authorised by the ${pluralWord(passed, 'resolution')} of the ${kind === 'board' || kind === 'circular' ? 'Board' : 'members'}.`,
  )
}

/** Those who sit on the board once all of it has taken effect. */
function boardAfter(context: PaperContext) {
  const { C } = context
  const changes = directorChanges(context)
  const left = new Set(changes.filter(({ comes }) => !comes).map(({ person }) => person.id))
  // Recognises the new managing director by the wording of the change, so this text has to stay
  // the same as the one in `changesOf`. If they differ, nobody gets the title and the earlier
  // holder keeps it.
  const managing = new Set(
    changes.filter(({ change }) => change === 'Appointed Managing Director').map(({ person }) => person.id),
  )
  const isDirector = new Set(C.directors.map(({ id }) => id))
  const staying = C.directors.filter(({ id }) => !left.has(id))
  // Someone already on the board who becomes managing director is among `staying` and must not be
  // added again; only their designation changes.
  const coming = changes.flatMap(({ comes, person }) => (comes && !isDirector.has(person.id) ? person : []))
  // The set removes a newcomer who has two changes, such as being appointed director and managing
  // director at one meeting. It compares objects, which works because both changes take the person
  // from the same map.
  return [...new Set([...staying, ...coming])].map(person => [person.name, designationAfter(person)])

  function designationAfter(person: BookPerson) {
    // The order of the tests matters. A new managing director comes first, so that a person
    // reappointed to the office isn't caught by the next test, which takes the title from the
    // earlier holder.
    if (managing.has(person.id)) return 'Managing Director'
    // whoever managed until then hands over
    if (managing.size && person.id === C.md?.id) return isChairman(C, person) ? 'Chairman' : 'Director'
    // The book's designation is used only for those who are directors in it already. A newcomer is
    // entered as Director, even if the book has another title for them.
    return (isDirector.has(person.id) && C.designation(person.id)) || 'Director'
  }
}

/** In a form a bar would end the cell. */
const rows = (table: (string | undefined)[][]) =>
  table
    .map(
      cells =>
        `| ${cells.map(cell => (cell === '---' ? cell : escapePaper(cell?.replaceAll('|', '/')))).join(' | ')} |`,
    )
    .join('\n')
