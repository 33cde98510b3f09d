import { ChevronRight, Info } from 'lucide-react'
import { useState } from 'react'
import type { AccessRules } from '../../../model/access'
import type { AccessSection } from '../../../model/people/access-page'
import { normText, plural } from '../../../model/words'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormModal } from '../../ui/form/form-modal'
import { LoadingBlock } from '../../ui/form/loading-block'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { useHeldFocus } from '../../ui/use-held-focus'
import { useIsPhone } from '../../ui/use-media'
import { actionState, levelChoices, NO_RULES, rulesSummary, sameRules, withAction, withLevel } from './rules'
import { useAccessActions } from './use-access-actions'

interface RulesEditorProps {
  open: boolean
  title: string
  desc: string
  value?: AccessRules
  /** of the person's role: shown underneath, never changed */
  base?: AccessRules
  onClose(): void
  /** answers whether it was kept; the editor closes then */
  onSave(rules: AccessRules): Promise<boolean>
}

/** Sets section by section, and action by action, what a person or everyone on a role may do. */
export function RulesEditor({
  open,
  title,
  desc,
  value = NO_RULES,
  base = NO_RULES,
  onClose,
  onSave,
}: RulesEditorProps) {
  const sections = useAccessActions()
  const [rules, setRules] = useState(value)
  const [search, setSearch] = useState('')
  const [unfolded, setUnfolded] = useState('')
  const [saving, setSaving] = useState(false)
  const query = normText(search)
  useHeldFocus(saving)

  const save = async () => {
    setSaving(true)
    const isKept = await onSave(rules)
    setSaving(false)
    if (isKept) onClose()
  }

  return (
    <FormModal open={open} onClose={() => saving || onClose()} size="lg" title={title} desc={desc}>
      <FormInput
        type="search"
        aria-label="Find an action"
        placeholder="Find an action: delete lead, approve leave, send letter…"
        value={search}
        onChange={setSearch}
      />
      {!sections && <LoadingBlock />}
      {sections?.length === 0 && (
        <FormError error="The sections didn't load. Close this and open it again." />
      )}
      <div className="grid gap-2">
        {sections?.map(section => {
          const found = section.actions.filter(({ title, fn }) => normText(`${title}\n${fn}`).includes(query))
          if (!found.length && !normText(section.label).includes(query)) return null
          return (
            <SectionCard
              key={section.key}
              section={section}
              found={found}
              isOpen={Boolean(query) || unfolded === section.key}
              onToggle={() => setUnfolded(unfolded === section.key && !query ? '' : section.key)}
              rules={rules}
              base={base}
              onChange={setRules}
            />
          )
        })}
      </div>
      <p className="flex gap-2 text-compact text-muted">
        <Info className="mt-px size-4 shrink-0" aria-hidden="true" />
        The server checks this on every action. Switching things off never shows anyone more; raising a
        section lets them act as a Manager or People admin in that section only.
      </p>
      <DialogFooter>
        {rulesSummary(rules) && (
          <Button variant="ghost" className="sm:mr-auto" disabled={saving} onClick={() => setRules(NO_RULES)}>
            Back to their role
          </Button>
        )}
        <Button variant="outline" disabled={saving} onClick={onClose}>
          Cancel
        </Button>
        <Button disabled={saving || sameRules(rules, value)} onClick={save}>
          {saving && <Spinner />}
          Save
        </Button>
      </DialogFooter>
    </FormModal>
  )
}

interface SectionCardProps {
  section: AccessSection
  /** the actions to show */
  found: AccessSection['actions']
  isOpen: boolean
  onToggle(): void
  rules: AccessRules
  base: AccessRules
  onChange(rules: AccessRules): void
}

function SectionCard({ section, found, isOpen, onToggle, rules, base, onChange }: SectionCardProps) {
  const { key, label, actions } = section
  const isPhone = useIsPhone()
  const level = rules.areas[key] ?? base.areas[key] ?? ''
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

const KINDS = {
  read: { line: 'Only looks', tag: 'Look', tone: 'good' },
  change: { line: 'Changes something', tag: 'Change', tone: 'neutral' },
  danger: { line: "Can't be undone, or tells or pays someone", tag: 'High impact', tone: 'bad' },
} as const

interface ActionRowProps {
  action: AccessSection['actions'][number]
  on: boolean
  /** what holds it back, so that it can't be switched here */
  why: string
  onChange(on: boolean): void
}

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
