/** Ids of the people whose full name stands behind an @; only the longest where one name begins another. */
export function mentionedIn(text: string, people: { id: string; name: string }[]) {
  // most comments name few of thousands: who isn't in the text at all is left out first
  const named = people.filter(({ name }) => name && text.includes(`@${name}`))
  const found: string[] = []
  let rest = text
  for (const { id, name } of named.sort((one, other) => other.name.length - one.name.length)) {
    const without = rest.replaceAll(`@${name}`, ' ')
    if (without !== rest) found.push(id)
    rest = without
  }
  return found
}
