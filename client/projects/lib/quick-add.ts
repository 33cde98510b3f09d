import type { ProjectsBoot } from '../../../model/projects/boot'
import { PRIORITIES, type Priority } from '../../../model/projects/work'
import { findDatePhrase } from './date-phrase'

export interface QuickAddResult {
  title: string
  /** in the order typed */
  labelIds: string[]
  assigneeId?: string
  priority?: Priority
  projectId?: string
  due?: string
}

/** Reads a line such as "Call the bank @tanvir friday #finance !high"; what names nothing known stays in the title. */
export function parseQuickAdd(line: string, boot: ProjectsBoot, today: string): QuickAddResult {
  const result: QuickAddResult = { title: '', labelIds: [] }
  /** takes out each word that the reader knew */
  const take = (text: string, token: RegExp, read: (word: string) => boolean) =>
    text.replace(token, (typed, word: string) => (read(word.toLowerCase()) ? ' ' : typed))

  let rest = ` ${line} `
  rest = take(rest, /\s+@([\p{L}\p{M}.'-]+)/gu, word => {
    const person = personCalled(word, boot)
    if (person) result.assigneeId = person.id
    return !!person
  })
  rest = take(rest, /\s+#([\p{L}\p{M}\d_/-]+)/gu, word => {
    // the group may stand before the name
    const name = word.slice(word.lastIndexOf('/') + 1)
    const label = boot.labels.find(one => one.kind === 'issue' && squeezed(one.name) === name)
    if (label) result.labelIds.push(label.id)
    return !!label
  })
  rest = take(rest, /\s+!(urgent|high|normal|low|[1-4])(?=\s)/i, word => {
    result.priority = PRIORITIES.find(
      ({ value, name }) => word === `${value}` || word === name.toLowerCase(),
    )?.value
    return true
  })
  rest = take(rest, /\s+\+([\p{L}\p{M}\d_-]+)/gu, word => {
    const project = boot.projects.find(one => !one.archived && squeezed(one.name).startsWith(word))
    if (project) result.projectId = project.id
    return !!project
  })
  const { date, match, at } = findDatePhrase(rest, today)
  if (date) {
    result.due = date
    rest = `${rest.slice(0, at)} ${rest.slice(at + match.length)}`
  }
  return { ...result, title: rest.replace(/\s+/g, ' ').trim() }
}

/** By their first name, else by how their whole name begins. */
function personCalled(word: string, { people }: ProjectsBoot) {
  const typed = latinLetters(word)
  if (!typed) return
  return (
    people.find(({ name }) => name.toLowerCase().split(' ', 1)[0] === typed) ??
    people.find(({ name }) => latinLetters(name.toLowerCase()).startsWith(typed))
  )
}

const latinLetters = (text: string) => text.replace(/[^a-z]/g, '')
const squeezed = (name: string) => name.toLowerCase().replace(/\s/g, '')
