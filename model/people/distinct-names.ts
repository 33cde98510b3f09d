import { normText } from '../words'

interface Named {
  id: string
  name: string
  jobTitle: string
}

/** What to call each person where a name has to tell who is meant: two of one name also get their job title. */
export function distinctNames(people: Named[]) {
  const counts = new Map<string, number>()
  const countOf = (text: string) => {
    const count = (counts.get(normText(text)) ?? 0) + 1
    counts.set(normText(text), count)
    return count
  }
  for (const { name } of people) countOf(name)
  return new Map(
    people.map(({ id, name, jobTitle }) => {
      if (counts.get(normText(name)) === 1) return [id, name]
      const title = jobTitle.replaceAll(',', ' ')
      const count = countOf(`${name} (${title}`)
      return [id, `${name} (${[title, (count > 1 || !title) && count].filter(Boolean).join(' ')})`]
    }),
  )
}
