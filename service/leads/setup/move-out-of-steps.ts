import type { OwnStep } from '../../../model/leads/setup'
import type { ChangeCall } from '../../kernel/call'
import { Leads } from '../leads'

/** Leads of steps that are gone go where somebody chose, else back to the automatic journey. */
export function moveOutOfSteps(call: ChangeCall, steps: OwnStep[], moves: Record<string, string>) {
  const stays = (id?: string) => steps.some(step => step.id === id)
  const held = call.records(Leads).totals(['cstep'], { where: { closed: false } })
  for (const cstep of held.map(one => String(one.cstep ?? ''))) {
    if (!cstep || stays(cstep)) continue
    const target = moves[cstep] ?? ''
    for (const { id } of call.records(Leads).find({ cstep, closed: false }))
      call.records(Leads).change(id, { cstep: stays(target) ? target : '' })
  }
}
