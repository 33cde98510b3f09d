import type { VexoPage } from '../../../model/assistant/page'
import { recordOnPage } from '../../../model/assistant/record-on-page'
import type { Skill, Slot } from '../../kernel/skill'

const MOST = 3

interface Wanted {
  page?: VexoPage | undefined
  /** those that may have been meant */
  near?: Skill[]
  most?: number
}

/** A few things that this person can ask for where they are, as a list. */
export function examplesFor(all: Skill[], { page, near = [], most = MOST }: Wanted) {
  // "Help me with this" says nothing where nothing is open
  const skills = page && recordOnPage(page) ? all : all.filter(skill => !isAboutRecord(skill))
  const section = sectionOf(page?.page ?? 'home')
  const here = skills.filter(({ by, module }) => [sectionOf(by), module].includes(section))
  const examples = new Set(
    [...near, ...here, ...oneOfEach(skills), ...skills].flatMap(skill => exampleOf(skill) ?? []),
  )
  return [...examples]
    .slice(0, most)
    .map(example => `- ${example}`)
    .join('\n')
}

const isAboutRecord = ({ takes }: Skill) => Object.values<Slot>(takes).some(({ kind }) => kind === 'record')

const sectionOf = (key: string) => key.split('.')[0] as string

const oneOfEach = (skills: Skill[]) =>
  skills.filter(({ module }, place) => skills.findIndex(other => other.module === module) === place)

const SAID: Partial<Record<Slot['kind'], string>> = {
  days: 'this week',
  day: 'tomorrow',
  month: 'this month',
}

/** "Who didn't check out {day}?" */
const IS_OVER = /\b(?:did(?:n['’]?t)?|was|were)\b/i

/** As somebody would ask for it; nothing where every way names something of their own. */
function exampleOf({ asked, takes }: Skill) {
  for (const phrase of asked) {
    const text = phrase.replaceAll(/(?:\b(?:in|on|for) )?\{(\w+)\}/g, (slot, name) => {
      const kind = (takes[name] as Slot | undefined)?.kind ?? 'text'
      return kind === 'day' && IS_OVER.test(phrase) ? 'yesterday' : (SAID[kind] ?? slot)
    })
    if (!text.includes('{')) return text
  }
  return undefined
}
