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
  if (use.skill === 'find') return onlyFound(messages)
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

/** "Sumaiya Haque looks good, move her on" (nothing but her application is found), "tell Farhana why: she knows knitwear" */
function onlyFound(messages: Turn['messages']) {
  const place = messages.findLastIndex(({ who }) => who === 'skill')
  const found = messages[place]?.text ?? ''
  const asked =
    messages
      .slice(0, place)
      .findLast(({ who }) => who === 'person')
      ?.text.toLowerCase() ?? ''
  const [[, name = ''] = [], ...others] = found.matchAll(LINK_TO_THEM)
  const isOnly = name && !others.length && found.split('](').length === 2
  return isOnly && asked.includes(name.toLowerCase()) ? name : undefined
}

const LINK_TO_THEM = /\[([^[\]]{1,120})\]\((?:leads|hiring):\d+\)/g
