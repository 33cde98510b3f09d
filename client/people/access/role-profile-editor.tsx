import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { ROLE_LABELS } from '../../../model/access'
import {
  type ExtraAbility,
  PROFILE_COLORS,
  type RoleProfile,
  type RoleProfileDraft,
} from '../../../model/people/access-page'
import { labelColor } from '../../core/palette'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { DialogFor } from '../../ui/dialog-for'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { RadioCard } from '../../ui/form/radio-card'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { useStep } from '../../ui/form/use-saving'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { NO_RULES, rulesSummary } from './rules'
import { RulesEditor } from './rules-editor'
import { RulesButton } from './rules-section'
import { useAccessActions } from './use-access-actions'

const BASES: [RoleProfile['baseRole'], string][] = [
  ['admin', 'Runs people: records, joining, hiring, training, incentives.'],
  ['manager', 'Runs a team: approves their time off, sees their progress.'],
  ['member', 'Their own work, time and onboarding.'],
  ['guest', "Outside helpers: only what they're asked to do."],
]

const NEW_ROLE: RoleProfileDraft = {
  name: '',
  about: '',
  color: 'blue',
  baseRole: 'member',
  leads: 'Off',
  compliance: 'off',
  caps: [],
  rules: NO_RULES,
}

interface RoleProfileEditorProps {
  open: boolean
  /** none makes a new one */
  profile?: RoleProfile
  abilities: ExtraAbility[]
  onClose(): void
  onSaved(): Promise<void>
}

/** A role of the company's own: where it starts from, and what it opens on top. */
export function RoleProfileEditor({ open, profile, abilities, onClose, onSaved }: RoleProfileEditorProps) {
  const [draft, setDraft] = useState(() => draftOf(profile))
  const set = (change: Partial<RoleProfileDraft>) => setDraft(before => ({ ...before, ...change }))
  const { busy, step } = useStep()
  const { name, about, color, baseRole, caps } = draft

  const change = async (what: 'save' | 'remove', done: string, work: () => Promise<unknown>) => {
    const isDone = await step(what, async () => {
      await work()
      await onSaved()
      toast.success(done)
    })
    if (isDone) onClose()
  }
  const save = () =>
    change('save', profile ? `${name} saved.` : `${name} is ready. Give it to people from People.`, () =>
      rpc('people.profile.save', draft),
    )

  return (
    <FormModal
      open={open}
      onClose={() => busy || onClose()}
      size="md"
      title={profile ? `Change ${profile.name}` : 'A role of your own'}
      desc="Name it after the job (Engineer, Sales, Finance). It starts from one of the base levels; you pick what it opens on top. Anyone on it can still be adjusted one by one."
    >
      <Field label="Name">
        <FormInput
          autoFocus
          maxLength={40}
          placeholder="Engineer"
          value={name}
          onChange={text => set({ name: text })}
        />
      </Field>
      <ColorChoice color={color} onChange={chosen => set({ color: chosen })} />
      <Field
        label={
          <>
            What it's for <span className="font-normal text-muted">(optional)</span>
          </>
        }
      >
        <FormInput
          maxLength={300}
          placeholder="Builds and runs the product."
          value={about}
          onChange={text => set({ about: text })}
        />
      </Field>
      <fieldset>
        <legend className="mb-1.5 font-medium text-compact">Starts from</legend>
        <div role="radiogroup" aria-label="Base level" className="grid gap-2 sm:grid-cols-2">
          {BASES.map(([role, line]) => (
            <RadioCard
              key={role}
              on={role === baseRole}
              onClick={() => set({ baseRole: role })}
              title={ROLE_LABELS[role]}
              desc={line}
            />
          ))}
        </div>
      </fieldset>
      <Abilities
        abilities={abilities}
        chosen={caps}
        isAdmin={baseRole === 'admin'}
        onChange={chosen => set({ caps: chosen })}
      />
      <SectionsAndActions draft={draft} onChange={rules => set({ rules })} />
      <DialogFooter>
        {profile && (
          <RemoveRole
            profile={profile}
            disabled={Boolean(busy)}
            onRemove={() =>
              change('remove', `${profile.name} removed. Its people keep their access.`, () =>
                rpc('people.profile.delete', profile.id),
              )
            }
          />
        )}
        <Button variant="outline" disabled={Boolean(busy)} onClick={onClose}>
          Cancel
        </Button>
        <Button disabled={Boolean(busy) || name.trim().length < 2} onClick={save}>
          {busy === 'save' && <Spinner />}
          {profile ? 'Save' : 'Make the role'}
        </Button>
      </DialogFooter>
    </FormModal>
  )
}

function draftOf(profile?: RoleProfile): RoleProfileDraft {
  if (!profile) return NEW_ROLE
  const { people: _people, ...draft } = profile
  return draft
}

interface ColorChoiceProps {
  color: RoleProfile['color']
  onChange(color: RoleProfile['color']): void
}

function ColorChoice({ color, onChange }: ColorChoiceProps) {
  return (
    <fieldset>
      <legend className="mb-1.5 font-medium text-compact">Colour</legend>
      <div className="flex flex-wrap gap-1.5">
        {PROFILE_COLORS.map(one => (
          <button
            key={one}
            type="button"
            aria-label={one}
            aria-pressed={one === color}
            title={one}
            onClick={() => onChange(one)}
            className={mergeClasses(
              'no-hit grid size-9 place-items-center rounded-full',
              one === color && 'ring-2 ring-foreground ring-inset',
            )}
          >
            <span className="size-6 rounded-full" style={{ background: labelColor(one) }} />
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
  isAdmin: boolean
  onChange(chosen: string[]): void
}

function Abilities({ abilities, chosen, isAdmin, onChange }: AbilitiesProps) {
  if (!abilities.length) return null
  return (
    <div>
      <p className="mb-1.5 font-medium text-compact">Extra abilities</p>
      <Card className="divide-y divide-line">
        {abilities.map(({ key, label, about }) => {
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
  onChange(rules: RoleProfileDraft['rules']): void
}

/** Kept with the role, once that is saved. */
function SectionsAndActions({ draft: { name, baseRole, rules }, onChange }: SectionsAndActionsProps) {
  const summary = rulesSummary(rules, useAccessActions())
  const [editing, setEditing] = useState<true>()
  const base = baseRole === 'admin' ? 'People admin' : baseRole
  return (
    <div>
      <p className="mb-1.5 font-medium text-compact">Sections and actions</p>
      <RulesButton
        title={summary ? 'Customised' : `Everything the ${base} level opens`}
        summary={
          summary || 'Switch sections off, make them view only, raise one, or switch single actions off'
        }
        onClick={() => setEditing(true)}
      />
      <DialogFor value={editing}>
        {(_, open) => (
          <RulesEditor
            open={open}
            title={`Sections and actions: ${name.trim() || 'this role'}`}
            desc="For everyone on this role. Anyone can still be adjusted one by one."
            value={rules}
            onClose={() => setEditing(undefined)}
            onSave={async changed => {
              onChange(changed)
              return true
            }}
          />
        )}
      </DialogFor>
    </div>
  )
}

interface RemoveRoleProps {
  profile: RoleProfile
  disabled: boolean
  onRemove(): void
}

/** Asks in its place. */
function RemoveRole({ profile: { name, people }, disabled, onRemove }: RemoveRoleProps) {
  const [asking, setAsking] = useState(false)
  if (!asking)
    return (
      <Button
        variant="ghost"
        className="text-bad sm:mr-auto"
        disabled={disabled}
        onClick={() => setAsking(true)}
      >
        <Trash2 />
        Remove
      </Button>
    )
  return (
    <div className="flex flex-wrap items-center gap-2 text-sm sm:mr-auto">
      <span>
        Remove {name}? {people > 0 && `${people} keep their access.`}
      </span>
      <Button variant="ghost" size="sm" disabled={disabled} onClick={() => setAsking(false)}>
        No
      </Button>
      <Button variant="destructive" size="sm" autoFocus disabled={disabled} onClick={onRemove}>
        Remove
      </Button>
    </div>
  )
}
