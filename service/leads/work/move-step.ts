import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { salesSetup } from '../setup/sales-setup'
import { changeLead, openLead } from './change-lead'

/** Into one of the company's own steps, or back to where its calls and meetings put it. */
export function moveToStep(call: ChangeCall, id: string, cstep: string) {
  const lead = openLead(call, id)
  if (lead.cstep === cstep) return
  const steps = salesSetup.get(call).journey?.custom ?? []
  const nameOf = (step: string) => steps.find(one => one.id === step)?.t
  if (cstep && !nameOf(cstep)) refuse('This step was removed. Choose another one.', 'stale')
  changeLead(call, lead, { cstep }, [
    { what: 'Moved', detail: cstep ? `To “${nameOf(cstep)}”` : 'Back to the automatic journey' },
  ])
}
