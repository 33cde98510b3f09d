/*
 * Shows one rule as a card: an editable name, the main fields of its kind, the rare ones folded
 * away with a count, and a sentence saying what the rule does. The card keeps no copy of the rule.
 * An edit goes up through change as a partial rule, and the count and the sentence are worked out
 * again from the rule that comes back down. Removal goes up through remove, once the user has
 * confirmed it.
 */
import { X } from 'lucide-react'
import { RULE_KINDS, type RulePart } from '../../../../model/incentives/rules'
import type { DesignerOptions } from '../../../../model/incentives/scheme'
import { ruleSentence } from '../../../../model/incentives/words/rule-sentence'
import { ask } from '../../../ui/ask'
import { focusAfterRemove } from '../../../ui/focus-restore'
import { FormInput } from '../../../ui/form/form-entries'
import { MoreOptions } from '../../../ui/form/more-options'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { RULE_ICONS } from '../../rule-icons'
import { countSet } from './count-set'
import { MainFields, MoreFields } from './rule-fields'

interface RuleCardProps {
  rule: RulePart
  /**
   * Only the first card carries the 'designer-rule' tour mark, so the mark points to one card
   * however many rules there are.
   */
  isFirst: boolean
  options: DesignerOptions
  /**
   * Gets only the fields that differ, so the owner of the rule has to merge them into it.
   */
  change(part: Partial<RulePart>): void
  remove(): void
}

/** A rule with the fields that every scheme needs, the rare ones folded away, and what it says in plain words. */
export function RuleCard({ rule, isFirst, options, change, remove }: RuleCardProps) {
  const Icon = RULE_ICONS[rule.kind]
  // Doubles as the placeholder of an unnamed rule. It also stands beside the name on wider
  // screens, so the kind can still be seen after a rename.
  const { label } = RULE_KINDS[rule.kind]
  const askToRemove = async () => {
    const isSure = await ask({
      title: 'Remove this rule?',
      body: 'It comes out of the scheme when you save.',
      confirm: 'Remove rule',
      tone: 'danger',
    })
    // Backing out leaves both the rule and the focus alone.
    if (!isSure) return
    // Goes before remove, while the name input marked with this id is still on the page. Once the
    // card is gone, nothing in it can be found by that id.
    focusAfterRemove(rule.id)
    remove()
  }
  return (
    <div
      data-item=""
      data-tour={isFirst ? 'designer-rule' : undefined}
      className="overflow-clip rounded-lg border border-line bg-card"
    >
      <header className="flex items-center gap-2.5 px-4 pt-3">
        <Icon className="size-5 shrink-0 text-violet-ink" aria-hidden="true" />
        <FormInput
          aria-label="Rule name"
          data-focus={rule.id}
          className="-ml-1 border-transparent px-2 font-semibold hover:border-line-strong"
          maxLength={120}
          placeholder={label}
          value={rule.label}
          onChange={typed => change({ label: typed })}
        />
        <span className="shrink-0 text-compact text-muted max-sm:hidden">{label}</span>
        <button type="button" aria-label="Remove rule" className={ICON_BUTTON} onClick={askToRemove}>
          <X />
        </button>
      </header>
      <div className="grid gap-4 px-4 pt-3">
        <MainFields rule={rule} options={options} change={change} />
        <MoreOptions count={countSet(rule)}>
          <div className="grid gap-4 pb-2">
            <MoreFields rule={rule} options={options} change={change} />
          </div>
        </MoreOptions>
      </div>
      <p className="border-line border-t bg-surface px-4 py-3 text-compact">
        <span className="text-muted">Reads as: </span>
        {ruleSentence(rule, options.prices)}
      </p>
    </div>
  )
}
