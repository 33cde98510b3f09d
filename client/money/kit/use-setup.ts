import type { SetupState } from '../../../model/money/setup'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** How the books are set up; what was seen last shows at once. */
export const useSetup = () =>
  useLoaded(() => rpc('acc.setup.get'), [], { seenAs: 'money:setup', freshFor: 3000 })

/** Whether there are days on which what the company sells has VAT in it. */
export const sellsWithVat = (setup: SetupState | undefined) =>
  setup?.usual_vat.some(({ vat_bp }) => vat_bp > 0) ?? false
