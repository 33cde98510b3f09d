/*
 * Offers the kinds of rule that a scheme can have and hands a ready-made rule of the chosen kind
 * to the parent. The menu is built from the table of kinds, with a second table for the icons, so
 * a new kind shows up by itself once both have it. Adding the rule to the scheme is left to
 * `onAdd`.
 */
import { Plus } from 'lucide-react'
import { newRulePart } from '../../../model/incentives/new-rule-part'
import { RULE_KINDS, type RuleKind, type RulePart } from '../../../model/incentives/rules'
import type { DesignerOptions } from '../../../model/incentives/scheme'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { RULE_ICONS } from '../rule-icons'

/**
 * Only changes the wording of the button; what can be added is the same either way.
 */
interface AddRuleMenuProps {
  /** the scheme has none yet */
  isFirst: boolean
  /**
   * Of these, just the current month and the prices are used, as input for the new rule.
   */
  options: DesignerOptions
  onAdd(rule: RulePart): void
}

export const AddRuleMenu = ({ isFirst, options: { thisMonth, prices }, onAdd }: AddRuleMenuProps) => (
  <DropdownMenu>
    <DropdownMenuTrigger
      data-tour="designer-add-rule"
      className="flex h-11 w-full items-center justify-center gap-2 rounded-lg border border-line-strong border-dashed font-medium text-muted text-sm transition-colors hover:bg-hover hover:text-foreground"
    >
      <Plus className="size-4" aria-hidden="true" />
      {isFirst ? 'Add a rule' : 'Add another rule'}
    </DropdownMenuTrigger>
    <DropdownMenuContent className="w-(--radix-dropdown-menu-trigger-width) max-w-96">
      {(Object.keys(RULE_KINDS) as RuleKind[]).map(kind => {
        const Icon = RULE_ICONS[kind]
        const { label, hint } = RULE_KINDS[kind]
        // The rule is made on selecting, not while the menu is drawn, so picking the same kind
        // twice calls `newRulePart` twice, each time with the month and prices of the latest
        // render.
        return (
          <DropdownMenuItem key={kind} onSelect={() => onAdd(newRulePart(kind, thisMonth, prices))}>
            <Icon aria-hidden="true" />
            <span>
              <span className="block font-medium">{label}</span>
              <span className="block text-compact text-muted">{hint}</span>
            </span>
          </DropdownMenuItem>
        )
      })}
    </DropdownMenuContent>
  </DropdownMenu>
)
