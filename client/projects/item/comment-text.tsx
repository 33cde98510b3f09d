import { Fragment } from 'react'
import type { WorkPerson } from '../../../model/projects/work'
import { literally } from '../../../model/words'

/** As it was written; who is mentioned stands out. */
export const CommentText = ({ text, people }: { text: string; people: WorkPerson[] }) => (
  <p data-vexo-outside="" className="whitespace-pre-wrap break-words text-sm">
    {cutAtMentions(text, people).map((part, place) =>
      place % 2 ? (
        <mark key={place} className="rounded-sm bg-violet-soft px-0.5 font-medium text-inherit">
          {part}
        </mark>
      ) : (
        <Fragment key={place}>{part}</Fragment>
      ),
    )}
  </p>
)

/** Every other part is a mention: somebody's whole name, else the word behind the @. */
function cutAtMentions(text: string, people: Pick<WorkPerson, 'name'>[]) {
  const named = people.filter(({ name }) => text.includes(`@${name}`)).map(({ name }) => name)
  const longestFirst = named.toSorted((one, other) => other.length - one.length).map(literally)
  return text.split(new RegExp(`(@(?:${[...longestFirst, '[\\p{L}\\p{M}]+'].join('|')}))`, 'u'))
}
