import {
  BadgePercent,
  Banknote,
  Coins,
  Flag,
  Gift,
  type LucideIcon,
  Star,
  Target,
  TrendingUp,
  Trophy,
  UserPlus,
} from 'lucide-react'
import type { RuleKind } from '../../model/incentives/rules'
import { SCHEME_TEMPLATES } from '../../model/incentives/scheme-templates'

export const RULE_ICONS: Record<RuleKind, LucideIcon> = {
  plan_rate: BadgePercent,
  flat_deal: Banknote,
  tiered: TrendingUp,
  target_bonus: Target,
  spif: Trophy,
  kpi: Star,
  per_event: Flag,
  pool: Coins,
  one_off: Gift,
}

/** Of the template that a scheme began with; those that began blank have the first one's. */
export function templateIcon(id: string) {
  if (id === 'referral') return UserPlus
  return RULE_ICONS[SCHEME_TEMPLATES.find(template => template.id === id)?.rule ?? 'plan_rate']
}
