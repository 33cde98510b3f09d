import { lastAnswers, lastTold, pointsTold } from '../after-answer/points-told'
import type { Turn } from '../engine'
import type { Thing } from '../reading/read-request'
import { CODE } from '../reading/record-codes'
import { writtenSo } from '../reading/written-so'
import { questionBefore } from '../tasks/title-as-told'

/** The one project or work item that the last answer is about: what it begins with, the only one in its list, or where all of those are. */
export const workTold = (messages: Turn['messages']) => workIn(lastTold(messages))

/** Each item that was told at once; of projects, the last is meant */
export function worksTold(messages: Turn['messages']) {
  const all = lastAnswers(messages).flatMap(told => workIn(told) ?? [])
  return all.every(({ kind }) => kind === 'items') ? all : [workTold(messages) ?? []].flat()
}

function workIn(told: string): Thing | undefined {
  const [only = '', ...others] = pointsTold(told)
  const [, name] = FIRST.exec(told) ?? FIRST.exec(others.length ? '' : only) ?? PLACE.exec(told) ?? []
  const [key] = (name && KEY_FIRST.exec(name)) || []
  return name ? { kind: key ? 'items' : 'projects', text: key ?? name, typed: key ?? name } : undefined
}

/** "When is the next milestone for Nordhem?", "tell Nadia it moved", "push it by two days": not the order */
export const milestoneTold = (messages: Turn['messages'], told = lastTold(messages)) =>
  ASKS_MILESTONE.test(questionBefore({ messages })) || TELLS_MILESTONE.test(told)
    ? MILESTONE.exec(told)?.[1]
    : undefined
const TELLS_MILESTONE = /^\[[^\]]+\]\([^)]*\) has this milestone:/
const ASKS_MILESTONE = writtenSo('(?<![\\p{L}\\p{M}])(?:milestone|মাইলস্টোন)')
const MILESTONE = /^- (?:Next milestone: )?(\p{Lu}[^:,“\n]{3,80}), \p{L}{3} \d{1,2} \p{L}{3}/mu

const LINKED = '\\[([^\\]]+)\\]\\(projects:\\d+\\)'
/** "Planned to be finished by then.", and then how it goes */
const FIRST_SAID = '^(?:[^[\\n]+\\.\\n)?'
/** "[Open the sixth floor] is at risk", but not "[Open the sixth floor] and [Pass the social audit] are" */
const FIRST = new RegExp(`${FIRST_SAID}${LINKED}(?!(?:,| and) \\[)`)
/** "**6 open items** in [Open the sixth floor]" */
const PLACE = new RegExp(`^(?!.* as far as you can see in )[^\\n[]* in ${LINKED}`)
const KEY_FIRST = new RegExp(`^${CODE}(?= )`, 'i')
