import { lastUses } from '../after-answer/how-it-stands'
import type { Turn, Use } from '../engine'
import { slotsOf } from '../reading/slots-of'
import { isOfSomebody } from './of-somebody'

/** "I called Azad Rahman", "who has Tania Sultana?": the only lead or applicant of that, also once `reader` was written to. */
export function strangerHandled({ messages, skills }: Turn, reader: unknown) {
  const isOfReader = ({ values }: Use) => values.what !== undefined && values.who === reader
  const before = messages.filter(said => said.who !== 'vexo' || !said.uses?.every(isOfReader))
  const [use, ...others] = lastUses(before)
  if (!use || others.length) return undefined
  const skill = skills.find(({ name }) => name === use.skill)
  const slot = slotsOf(skill).find(([name, { names }]) => names?.some(isOfSomebody) && use.values[name])?.[0]
  if (!slot) return undefined
  const called = String(use.values[slot])
  const told = messages.findLast(said => said.who === 'skill' && said.use === use.id)
  const linked = new Set(Array.from(told?.text.matchAll(LINK_TO_THEM) ?? [], ([, name = '']) => name))
  if (linked.size) return linked.size === 1 ? [...linked][0] : undefined
  const lines = told?.who === 'skill' ? (told.details?.split('\n') ?? []) : []
  const whole = lines.find(line => line.toLowerCase().includes(called.toLowerCase()))
  return whole?.split(',')[0] ?? called
}

const LINK_TO_THEM = /\[([^[\]]{1,120})\]\((?:leads|hiring):\d+\)/g
