/*
 * Words the audience of a team as a sentence, counting the people of its department and those who
 * joined it otherwise.
 */
import type { TeamVisibility, WorkVisibility } from '../../../../model/projects/visibility'
import { normText, plural } from '../../../../model/words'

/**
 * Looks at the last letter only, in either case.
 */
export const possessive = (name: string) => `${name}${/s$/i.test(name) ? "'" : "'s"}`

/** Whom the choice for a team lets in, with how many there are. */
export function whoSeesText({ dept, members, see }: TeamVisibility, people: WorkVisibility['people']) {
  if (see.mode === 'everyone') return "Everyone on staff can open it (guests only see what's given to them)."
  return `${ownPeople()}${see.mode === 'custom' ? ', and those below' : ''}.`

  // Somebody with a list of departments is matched by that list; the single dept counts only when
  // the list is empty.
  function ownPeople() {
    if (!dept)
      return members.length
        ? `The ${members.length} added to the team or leading it`
        : 'Nobody yet: give it a department'
    // guests of the department aren't in its team
    const ofDept = people.filter(
      ({ role, dept: first, depts }) =>
        role !== 'guest' && (depts.length ? depts : [first]).some(own => normText(own) === normText(dept)),
    ).length
    // The difference of two counts: four members with three in the department give "plus 1". At
    // zero or below the addition is left out.
    const added = members.length - ofDept
    return `The ${plural(ofDept, 'person', 'people')} in ${dept}${added > 0 ? `, plus ${added} added to the team or leading it` : ''}`
  }
}
