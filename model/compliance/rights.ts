import { ALL_COMPLIANCE, type CompliancePermission } from '../people/access-levels'
import type { Right } from '../right'

/** Whoever may do one of these there; without any, whoever has Compliance at all. */
export const inCompliance = (...permission: CompliancePermission[]) =>
  ({
    area: 'compliance',
    role: 'member',
    module: 'compliance',
    permission: permission.length ? permission : ALL_COMPLIANCE,
  }) as const satisfies Right

export const HAS_COMPLIANCE = inCompliance()
export const HAS_TOOLS = inCompliance('payroll', 'see_all', 'company', 'rules', 'records')
