/*
 * Draws one section of the rules editor: a header that folds, a choice of level, and a switch for
 * each action. It keeps no draft of its own; every change builds a new set from `rules` and passes
 * it to onChange. `base` is only read, to show what the role already sets and to lock actions the
 * role has off. The level worked out here also feeds actionState, so changing it can lock or free
 * the switches below.
 */
import { ChevronRight } from 'lucide-react'
import type { AccessRules } from '../../../model/access'
import type { AccessSection } from '../../../model/people/access-page'
import { plural } from '../../../model/words'
import { Badge } from '../../ui/badge'
import { ChoicePills } from '../../ui/form/choice-pills'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { useIsPhone } from '../../ui/use-media'
import { actionState, levelChoices, withAction, withLevel } from './rules'

interface SectionRulesProps {
  section: AccessSection
  /** the actions to show */
  found: AccessSection['actions']
  /**
   * Decided by the parent, which also opens sections during a search.
   */
  isOpen: boolean
  onToggle(): void
  /**
   * The layer being edited. What comes from the role is never copied into it.
   */
  rules: AccessRules
  base: AccessRules
  onChange(rules: AccessRules): void
}

/** A section with its level, and under it every action to switch off. */
export function SectionRules({ section, found, isOpen, onToggle, rules, base, onChange }: SectionRulesProps) {
  const { key, label, actions } = section
  const isPhone = useIsPhone()
  // The own level wins, then the role's, then the empty one. With no own level and 'view' from the
  // role, the pills show "View only"; choosing "As their role" removes the own entry and so lands
  // on 'view' again.
  const level = rules.areas[key] ?? base.areas[key] ?? ''
  // Counts over all actions of the section, not just those found by a search. An action denied in
  // both sets counts once: own ['a'] and role ['a', 'b'] give 2. Actions held back by the level
  // alone aren't included.
  const off = actions.filter(({ fn }) => rules.deny.includes(fn) || base.deny.includes(fn)).length
  return (
    <Card className={mergeClasses(level === 'off' && 'bg-surface')}>
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2 p-2">
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={onToggle}
          className="no-hit flex min-h-10 min-w-0 grow basis-32 items-center gap-2 rounded-md px-1.5 text-left transition-colors hover:bg-hover"
        >
          <ChevronRight
            className={mergeClasses('size-4 shrink-0 text-faint transition-transform', isOpen && 'rotate-90')}
            aria-hidden="true"
          />
          <span className="min-w-0">
            <span className="block truncate font-medium text-sm">{label}</span>
            <span className="num block text-compact text-muted">
              {!rules.areas[key] && base.areas[key] && 'Set by their role · '}
              {plural(actions.length, 'action')}
              {off > 0 && ` · ${off} off`}
            </span>
          </span>
        </button>
        <ChoicePills
          label={`${label} level`}
          size={isPhone ? 'md' : 'sm'}
          dropdown={isPhone}
          items={levelChoices(section)}
          value={level}
          onChange={chosen => onChange(withLevel(rules, key, chosen))}
        />
      </div>
      {key === 'accounting' && (
        <p className="px-4 pb-3 text-compact text-muted">
          Only owners have Money until you open it here. As manager, somebody records money. As People admin,
          they have Finance: they approve, close months and export.
        </p>
      )}
      {isOpen && (
        <ul className="border-line border-t">
          {found.map(action => (
            <ActionRow
              key={action.fn}
              action={action}
              {...actionState(action, level, rules, base)}
              onChange={on => onChange(withAction(rules, action.fn, on))}
            />
          ))}
        </ul>
      )}
    </Card>
  )
}

/**
 * Wording and colour for each kind of action. The kind also matters in actionState, where the
 * 'view' level leaves just 'read' actions usable. `as const` keeps each tone a literal type for
 * Badge.
 */
const KINDS = {
  read: { line: 'Only looks', tag: 'Look', tone: 'good' },
  change: { line: 'Changes something', tag: 'Change', tone: 'neutral' },
  danger: { line: "Can't be undone, or tells or pays someone", tag: 'High impact', tone: 'bad' },
} as const

interface ActionRowProps {
  action: AccessSection['actions'][number]
  /**
   * False whenever `why` has text, because actionState lets an action be on only when nothing
   * holds it back.
   */
  on: boolean
  /** what holds it back, so that it can't be switched here */
  why: string
  /**
   * Receives the new position, not the current one.
   */
  onChange(on: boolean): void
}

/**
 * A reason in `why` fades the text, is added to the line and disables the switch. An action denied
 * in the set being edited gives no reason, so its switch stays usable and can turn it back on.
 */
function ActionRow({ action: { title, kind }, on, why, onChange }: ActionRowProps) {
  const { line, tag, tone } = KINDS[kind]
  return (
    <li className="flex items-center gap-3 border-line border-t px-4 py-2 first:border-t-0">
      <span className={mergeClasses('min-w-0 grow', why && 'opacity-55')}>
        <span className="block text-sm">{title}</span>
        <span className="block text-compact text-muted">
          {line}
          {why && ` · ${why}`}
        </span>
      </span>
      <Badge tone={tone} className="max-sm:hidden">
        {tag}
      </Badge>
      <ToggleSwitch label={title} on={on} disabled={Boolean(why)} onChange={() => onChange(!on)} />
    </li>
  )
}
