import type { Boot } from '../../model/shell/boot'
import type { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'

/** The record with which the app starts, put together from what each module knows of the caller. */
export function bootRecord(call: ReadCall): Boot {
  const { name, tz, modules, state } = companyDetails(call)
  const parts = call.modules.list.map(module => module.boot?.(call))
  const company = {
    id: String(call.company.number),
    name,
    otherCompanies: Math.max(0, call.office.accounts.companiesOf(call.me.email).length - 1),
    plan: { modules, state },
  }
  const common = {
    company,
    server: { tz, now: call.now.toISOString() },
    operator: false,
    team: [],
    undo: { waiting: 0, mine: 0 },
  }
  return Object.assign(common, viewing(call), ...parts) as Boot
}

function viewing({ caller }: ReadCall): Pick<Boot, 'viewAs'> {
  if (caller.way !== 'member' || !caller.viewer) return {}
  const { name, role } = caller.person
  return { viewAs: { name, profile: '', role, by: caller.viewer.name } }
}
