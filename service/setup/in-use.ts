import type { SetupModule } from '../../model/setup/setup'
import { setupAnswers } from '../compliance'
import { Documents } from '../documents'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { booksSoFar } from '../money'
import { holdsSalaries } from '../payroll'
import { holdsShares } from '../secretarial'
import { openModule } from './answer-step'

const IN_USE: Record<SetupModule, (call: ReadCall) => boolean> = {
  money: call => booksSoFar(call).isOn,
  // Salary and the company book are pages of it
  compliance: call => Boolean(setupAnswers(call)) || holdsSalaries(call) || holdsShares(call),
  documents: call => Boolean(call.records(Documents).first({})),
}

/** Who worked with them before there were questions goes on without any. */
export function openWhatIsUsed(call: ChangeCall) {
  for (const [module, isUsed] of Object.entries(IN_USE))
    if (isUsed(call)) openModule(call, module as SetupModule, 'in_use')
}
