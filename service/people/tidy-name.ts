import { inOneLine, leadsAway, withoutLinks } from '../../model/words'
import { refuse } from '../kernel/refusal'

export const LONGEST_NAME = 120

/** The name of a person or a department as it is kept. Lists put commas between names, so it has none itself. */
export function tidyName(typed: string, longest: number) {
  const name = inOneLine(typed)
  if (!name) refuse('Add a name.')
  // names stand in mails to people outside
  if (leadsAway(name))
    refuse('Leave web addresses and phone numbers out of the name, and put a space after each full stop.')
  if (name.length > longest) refuse(`Names can be up to ${longest} characters; shorten it a little.`)
  return name.includes(',') ? refuse('Leave commas out of the name.') : name
}

/** For a name that nobody is there to write anew, such as that of somebody who applied: "Karim Uddin, MBA" */
export const tidiedName = (written: string) => inOneLine(withoutLinks(written).replaceAll(/[\s,]+/g, ' '))
