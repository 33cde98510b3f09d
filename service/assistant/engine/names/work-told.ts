import { lastAnswers, lastTold, pointsTold } from '../after-answer/points-told'
import type { Turn } from '../engine'
import type { Thing } from '../reading/read-request'
import { CODE } from '../reading/record-codes'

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

const LINKED = '\\[([^\\]]+)\\]\\(projects:\\d+\\)'
/** "[Open the sixth floor] is at risk", but not "[Open the sixth floor] and [Pass the social audit] are" */
const FIRST = new RegExp(`^${LINKED}(?!(?:,| and) \\[)`)
/** "**6 open items** in [Open the sixth floor]" */
const PLACE = new RegExp(`^[^\\n[]* in ${LINKED}`)
const KEY_FIRST = new RegExp(`^${CODE}(?= )`, 'i')
