/*
 * The form fields for a company role: name, colour, purpose, base level, the two access levels,
 * extra abilities and section rules. It keeps no copy of the draft. Each control sends up just the
 * part it changed, and the parent merges that in and passes the new draft back down. Nothing here
 * talks to the server, not even the rules editor, whose save ends in the draft.
 */
import { Info } from 'lucide-react'
import { ROLE_LABELS } from '../../../model/access'
import { colorDot, LABEL_COLORS } from '../../../model/label-colors'
import {
  type ExtraAbility,
  PROFILE_COLORS,
  type RoleProfile,
  type RoleProfileDraft,
} from '../../../model/people/access-page'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { RadioCard } from '../../ui/form/radio-card'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { COMPLIANCE_ABOUT, COMPLIANCE_CHOICES } from './compliance-levels'
import { LEADS_ABOUT, LEADS_SEGMENTS } from './leads-levels'
import { LevelSegments } from './level-segments'
import { rulesSummary } from './rules'
import { RulesButton } from './rules-button'
import { useAccessActions } from './use-access-actions'

/**
 * The base levels on offer, in the order shown. Owner isn't among them, so a role made here can't
 * start from it. The names come from ROLE_LABELS, and the text here is the line below.
 */
const BASES: [RoleProfile['baseRole'], string][] = [
  ['admin', 'Runs people: records, joining, hiring, training, incentives.'],
  ['manager', 'Runs a team: approves their time off, sees their progress.'],
  ['member', 'Their own work, time and onboarding.'],
  ['guest', "Outside helpers: only what they're asked to do."],
]

interface RoleProfileFieldsProps {
  draft: RoleProfileDraft
  abilities: ExtraAbility[]
  /**
   * Takes only the fields that changed, so the receiver has to merge them and not replace the
   * draft.
   */
  onChange(change: Partial<RoleProfileDraft>): void
}

/** Where a role starts from, and what it opens on top. */
export function RoleProfileFields({ draft, abilities, onChange }: RoleProfileFieldsProps) {
  // A base of guest switches off the Leads and Compliance pickers. Choosing it sends baseRole
  // alone, so the levels picked before stay in the draft and show again, still set, when another
  // base is chosen.
  const { name, about, color, baseRole, leads, compliance, caps } = draft
  return (
    <>
      <Field label="Name">
        <FormInput
          autoFocus
          maxLength={40}
          placeholder="Engineer"
          value={name}
          onChange={text => onChange({ name: text })}
        />
      </Field>
      <ColorChoice color={color} onChange={chosen => onChange({ color: chosen })} />
      <Field label="What it's for" optional>
        <FormInput
          maxLength={300}
          placeholder="Builds and runs the product."
          value={about}
          onChange={text => onChange({ about: text })}
        />
      </Field>
      <fieldset>
        <legend className="mb-1.5 font-medium text-compact">Starts from</legend>
        <div role="radiogroup" aria-label="Base level" className="grid gap-2 sm:grid-cols-2">
          {BASES.map(([role, line]) => (
            <RadioCard
              key={role}
              on={role === baseRole}
              onClick={() => onChange({ baseRole: role })}
              title={ROLE_LABELS[role]}
              desc={line}
            />
          ))}
        </div>
      </fieldset>
      <div>
        <p className="mb-1.5 font-medium text-compact">Leads</p>
        <LevelSegments
          label="Leads"
          value={leads}
          options={LEADS_SEGMENTS}
          disabled={baseRole === 'guest'}
          onChange={level => onChange({ leads: level })}
        />
        <p className="mt-1.5 text-compact text-muted">{LEADS_ABOUT[leads]}</p>
      </div>
      <div>
        <p className="mb-1.5 font-medium text-compact">Compliance and salary</p>
        <LevelSegments
          label="Compliance and salary"
          value={compliance}
          options={COMPLIANCE_CHOICES}
          disabled={baseRole === 'guest'}
          onChange={level => onChange({ compliance: level })}
        />
        <p className="mt-1.5 text-compact text-muted">{COMPLIANCE_ABOUT[compliance]}</p>
      </div>
      <Abilities
        abilities={abilities}
        chosen={caps}
        isAdmin={baseRole === 'admin'}
        onChange={chosen => onChange({ caps: chosen })}
      />
      <SectionsAndActions draft={draft} onChange={rules => onChange({ rules })} />
      <p className="flex gap-2 text-compact text-muted">
        <Info className="mt-px size-4 shrink-0" aria-hidden="true" />
        Whose work they see is set per team under Work visibility: pick this role there, or their department.
      </p>
    </>
  )
}

interface ColorChoiceProps {
  color: RoleProfile['color']
  onChange(color: RoleProfile['color']): void
}

/**
 * Ordinary buttons that report their state through aria-pressed. The chosen one also gets a ring,
 * so the choice doesn't rest on colour alone, and each is named in words for screen readers.
 */
function ColorChoice({ color, onChange }: ColorChoiceProps) {
  return (
    <fieldset>
      <legend className="mb-1.5 font-medium text-compact">Colour</legend>
      <div className="flex flex-wrap gap-1.5">
        {PROFILE_COLORS.map(one => (
          <button
            key={one}
            type="button"
            aria-label={LABEL_COLORS[one].name}
            aria-pressed={one === color}
            title={LABEL_COLORS[one].name}
            onClick={() => onChange(one)}
            className={mergeClasses(
              'no-hit grid size-9 place-items-center rounded-full',
              one === color && 'ring-2 ring-foreground ring-inset',
            )}
          >
            <span className="size-6 rounded-full" style={{ background: colorDot(one) }} />
          </button>
        ))}
      </div>
    </fieldset>
  )
}

interface AbilitiesProps {
  abilities: ExtraAbility[]
  /** keys */
  chosen: string[]
  /**
   * Adds a note under the list and nothing more: the switches still work, and what was chosen
   * stays in the draft.
   */
  isAdmin: boolean
  onChange(chosen: string[]): void
}

function Abilities({ abilities, chosen, isAdmin, onChange }: AbilitiesProps) {
  // Leaves out the heading too when there is nothing to offer.
  if (!abilities.length) return null
  return (
    <div>
      <p className="mb-1.5 font-medium text-compact">Extra abilities</p>
      <Card className="divide-y divide-line">
        {abilities.map(({ key, label, about }) => {
          // The switch hands back a new array each time and leaves the old one as it was. With 'a'
          // chosen, switching on 'b' sends ['a', 'b'], and switching off 'a' then sends ['b'].
          // Chosen keys that have no ability in the list aren't touched, so they stay with the
          // role.
          const on = chosen.includes(key)
          return (
            <div key={key} className="flex items-center gap-4 px-4 py-2.5">
              <span className="min-w-0 grow">
                <span className="block text-sm">{label}</span>
                <span className="block text-compact text-muted">{about}</span>
              </span>
              <ToggleSwitch
                label={label}
                on={on}
                onChange={() => onChange(on ? chosen.filter(one => one !== key) : [...chosen, key])}
              />
            </div>
          )
        })}
      </Card>
      {isAdmin && <p className="mt-1.5 text-compact text-muted">People admins have these already.</p>}
    </div>
  )
}

interface SectionsAndActionsProps {
  draft: RoleProfileDraft
  /**
   * Gets the full set of rules, not a part, as it takes the place of the draft's rules.
   */
  onChange(rules: RoleProfileDraft['rules']): void
}

/** Kept with the role, once that is saved. */
function SectionsAndActions({ draft: { name, baseRole, rules }, onChange }: SectionsAndActionsProps) {
  // An empty summary stands for no rules of its own. It picks both the title and the line below:
  // 'Customised' with the summary, or else the base level's name and a hint.
  const summary = rulesSummary(rules, useAccessActions())
  // Admin gets its fuller name and the others go by their key, so a member base reads 'Everything
  // the member level opens'.
  const base = baseRole === 'admin' ? 'People admin' : baseRole
  return (
    <div>
      <p className="mb-1.5 font-medium text-compact">Sections and actions</p>
      <RulesButton
        title={summary ? 'Customised' : `Everything the ${base} level opens`}
        summary={
          summary || 'Switch sections off, make them view only, raise one, or switch single actions off'
        }
        editor={{
          title: `Sections and actions: ${name.trim() || 'this role'}`,
          desc: 'For everyone on this role. Anyone can still be adjusted one by one.',
          value: rules,
          // Async to fit the editor, though there is nothing to wait for. The rules go into the
          // draft and it answers true at once. They reach the server when the role itself is
          // saved, and are lost if the role's dialog is closed before that.
          async onSave(changed) {
            onChange(changed)
            return true
          },
        }}
      />
    </div>
  )
}
