import type { VexoPlatform } from '../../../model/operator/vexo'
import type { ReadCall } from '../../kernel/call'
import type { Office } from '../../kernel/office'
import { operatorSettings, saveOperatorSettings } from '../../kernel/operator-settings'
import { refuse } from '../../kernel/refusal'

type Served = Pick<Office, 'accounts' | 'settings'>

/** Until those who run VexoKX say otherwise, a company alone may reach the ceiling of all. */
const FIRST = {
  ...{ on: true, model: '', fallback: '', quick: '', smart: true, monthCapUsd: 500, companyCapUsd: 500 },
  ...{ research: { monthly: 5000, perPersonDay: 20 }, offers: true, openTo: 'everyone', allow: [], rev: 0 },
} satisfies Omit<VexoPlatform, 'prices'>

/** What holds for the assistant in every company. A chosen model that isn't connected any more gives way to the next one. */
export function vexoPlatform(office: Served): VexoPlatform {
  const kept = { ...FIRST, ...operatorSettings(office).vexo }
  const { models } = office.settings
  const known = (id: string) => models.find(model => model.id === id)?.id
  const model = known(kept.model) ?? models[0]?.id ?? ''
  const others = models.filter(({ id }) => id !== model)
  return {
    ...kept,
    model,
    fallback: others.find(({ id }) => id === kept.fallback)?.id ?? others[0]?.id ?? '',
    quick: known(kept.quick) ?? '',
    prices: Object.fromEntries(models.map(({ id, price }) => [id, price])),
  }
}

export function saveVexoPlatform(office: Served, { prices: _prices, ...platform }: VexoPlatform) {
  const now = vexoPlatform(office)
  if (platform.rev !== now.rev)
    refuse('Somebody else changed these settings meanwhile. Look at them again, then save.', 'stale')
  const chosen = [platform.model, platform.fallback, platform.quick].filter(Boolean)
  if (chosen.some(id => !now.prices[id])) refuse('This model isn’t connected. Choose another one.')
  if (platform.model && platform.model === platform.fallback)
    refuse('The backup has to be another model than the main one.')
  saveOperatorSettings(office, { vexo: { ...platform, rev: now.rev + 1 } })
  return vexoPlatform(office)
}

/** Why the assistant is closed to a company, whatever that decided itself; empty where it isn't. */
export function closedByOperators({ office, company }: ReadCall) {
  const { on, openTo, allow } = vexoPlatform(office)
  if (!on) return 'Vexo is switched off for everybody at the moment. Try again later.'
  return openTo === 'everyone' || allow.includes(String(company.number))
    ? ''
    : 'Vexo isn’t open to your company yet.'
}

/** The most that a company may allow itself in a month, in US dollars. */
export function mostForCompany(office: Served) {
  const { companyCapUsd, monthCapUsd } = vexoPlatform(office)
  return companyCapUsd || monthCapUsd || FIRST.companyCapUsd
}

/** What all companies together may spend this month, and what they did as far as it is noted. */
export function ceilingOfAll(office: Served, month: string) {
  const { usd } = office.accounts.db.get<{ usd: number }>(
    'SELECT usd FROM vexo_total WHERE period = ?',
    month,
  ) ?? { usd: 0 }
  return { cap: vexoPlatform(office).monthCapUsd, spent: usd }
}
