import type { Priority } from '../../../model/projects/work'

const HOW: [RegExp, Priority][] = [
  [/urgent|asap|jo?r[uo]+ri|জরুর|top|highest/iu, 1],
  [/high/i, 2],
  [/low/i, 4],
  [/./, 3],
]

const SAID =
  '(?<![\\p{L}\\p{M}]|not |non-)(?:urgent(?:ly)?|(?<=[,;.] )important(?=[^\\p{L}]*$)|asap|jo?r[uo]+ri|জরুর[িী]|(?:top|highest|high|medium|normal|low|lowest)[- ]prio(?:rity)?|priority(?: is| to|:)? (?:urgent|highest|high|medium|normal|low))(?![\\p{L}\\p{M}])'

/** Said so, and not what sounds alike: a buyer may be called Zara. */
export const PRIORITY_SAID = new RegExp(SAID, 'iu')

export function priorityCalled(text: string): Priority | undefined {
  const [said] = PRIORITY_SAID.exec(text) ?? []
  return said ? HOW.find(([words]) => words.test(said))?.[1] : undefined
}

/** "Call the buyer, high priority", "high priority: call the buyer": it is no part of what is to be done. */
export const withoutPriority = (title: string) =>
  title.replace(BESIDE, '').replace(WITH_IT, '').replace(BEFORE, '') || title

/** "Rubel ke ekta joruri kaj den: …", "make her an urgent task to …": a task all the same */
export function withUrgencyApart(text: string) {
  const [said = ''] = URGENT_TASK.exec(text) ?? []
  const typed = text.replace(said, '')
  return {
    typed: said ? typed.replace(/(?<!\p{L})an(?= (?:task|item))/iu, 'a') : text,
    priority: said.trim(),
  }
}
const URGENT_TASK = new RegExp(
  `${SAID} (?=(?:task|to-?do|item|kaj|টাস্ক|কাজ)(?![\\p{L}\\p{M}]))`.normalize('NFKC'),
  'iu',
)

const BESIDE = new RegExp(
  `[,;(–-]\\s*(?:(?:it['’]?s|with|as|very|khub|eta|এটা|খুব) )*${SAID}\\)?[\\s,.!।]*$`,
  'iu',
)
const WITH_IT = new RegExp(`\\s(?:(?:with|as) )?(?=\\S+[- ]prio)${SAID}[\\s.!]*$`, 'iu')
const BEFORE = new RegExp(`^${SAID}\\s*[:,–-]\\s*`, 'iu')
