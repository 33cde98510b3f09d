import type { JourneyRole } from '../../../model/journeys/journey'
import type { Person } from '../../../model/people/person'

/** Words of a job title say more than the function that somebody works in. */
export const roleFor = (
  roles: JourneyRole[],
  { jobTitle, function: work }: Pick<Person, 'jobTitle' | 'function'>,
) => roles.find(role => isTitled(role, jobTitle)) ?? roles.find(({ functions }) => functions.includes(work))

export function isTitled({ titles }: Pick<JourneyRole, 'titles'>, jobTitle: string) {
  const title = asWords(jobTitle)
  return titles.some(word => asWords(word).trim() !== '' && title.includes(asWords(word)))
}

/** With a space on either side of each word, so that "rider" isn't found in "outrider". */
const asWords = (text: string) =>
  ` ${
    text
      .toLowerCase()
      .match(/[\p{L}\p{M}\p{N}]+/gu)
      ?.join(' ') ?? ''
  } `
