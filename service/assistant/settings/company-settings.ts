import { ROLES } from '../../../model/access'
import type { VexoCompanySettings, VexoEngine } from '../../../model/assistant/settings'
import { clamp } from '../../../model/numbers'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'
import { enginesOf } from '../engine/model/models'
import { mostForCompany, vexoPlatform } from '../platform/platform'

type Kept = Omit<VexoCompanySettings, 'rev'>

export const CompanySettings = kind<Kept>('vexo_company', { area: 'settings', history: true })

const settings = single(CompanySettings, 'settings', {
  on: true,
  capUsd: 100,
  roles: {
    owner: { mode: 'act', capUsd: 20 },
    admin: { mode: 'act', capUsd: 20 },
    manager: { mode: 'act', capUsd: 10 },
    member: { mode: 'act', capUsd: 5 },
    guest: { mode: 'ask', capUsd: 1 },
  },
  engine: '',
} satisfies Kept as Kept)

/** The models as the company may choose among them: the main one alone where operators don't offer the others. */
export function offeredEngines({ office }: ReadCall): VexoEngine[] {
  const { offers } = vexoPlatform(office)
  return enginesOf(office).map(engine => ({
    ...engine,
    available: engine.available && (offers || engine.best),
  }))
}

/** What the company decided about its assistant; until it chose a model, that's the recommended one. */
export function vexoSettings(call: ReadCall): VexoCompanySettings {
  const { engine, ...kept } = settings.get(call)
  return { ...kept, engine: engine || (recommended(enginesOf(call.office))?.id ?? '') }
}

/** The model that answers the company now: another one while the chosen one isn't offered. */
export function engineInUse(call: ReadCall) {
  const { engine } = vexoSettings(call)
  const offered = offeredEngines(call).filter(({ available }) => available)
  return offered.find(({ id }) => id === engine) ?? recommended(offered)
}

const recommended = (engines: VexoEngine[]) => engines.find(({ best }) => best) ?? engines[0]

export function switchVexo(call: ChangeCall, on: boolean) {
  settings.save(call, { on })
  return vexoSettings(call)
}

/** Everything but whether it's on: who saves an allowance from an older copy mustn't switch it back on. */
export function saveVexoSettings(call: ChangeCall, { capUsd, roles, engine, rev }: VexoCompanySettings) {
  const before = vexoSettings(call)
  if (before.rev !== rev)
    refuse('Somebody else changed these settings meanwhile. Look at them again, then save.', 'stale')
  if (roles.owner.mode === 'off') refuse('Owners always keep Vexo.')
  if (engine !== before.engine && !offeredEngines(call).some(one => one.id === engine && one.available))
    refuse("This model isn't offered right now. Choose another one.")

  const most = mostForCompany(call.office)
  const allowed = (usd: number) => clamp(usd, 0, most)
  const levels = ROLES.map(role => {
    const { mode, capUsd } = roles[role]
    return [role, { mode, capUsd: allowed(capUsd) }]
  })
  settings.save(call, { capUsd: allowed(capUsd), roles: Object.fromEntries(levels), engine })
  return vexoSettings(call)
}
