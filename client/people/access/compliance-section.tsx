/*
 * Shows one person's Compliance access as a row of levels and, for custom, as single switches by
 * group. Both save through the save handed in, with the line to show when done, and draw what is
 * saved from person. Only the choice of custom is kept here, since picking it need not change
 * anything on the service.
 */
import { useState } from 'react'
import { groupBy } from '../../../model/group-by'
import { firstName } from '../../../model/names'
import { COMPLIANCE_PERMISSIONS, type ComplianceLevel } from '../../../model/people/access-levels'
import { rpc } from '../../core/rpc'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { Card } from '../../ui/layout'
import {
  COMPLIANCE_ABOUT,
  COMPLIANCE_CHOICES,
  COMPLIANCE_LABELS,
  setComplianceLevel,
} from './compliance-levels'
import { LevelSegments } from './level-segments'
import type { PersonSectionProps } from './person-section-props'
import { SheetSection } from './sheet-section'

const TITLE = 'Compliance and salary'
const CHOICES = [...COMPLIANCE_CHOICES, ['custom', COMPLIANCE_LABELS.custom]] as const

/** How far the person gets in Compliance, salaries and the company's book: a level, or single switches. */
export function ComplianceSection({ person, busy, save }: PersonSectionProps) {
  const { name, compliance } = person
  // stays while switches make a level of it
  const [isCustom, setIsCustom] = useState(compliance === 'custom')
  // Owners have nothing to choose. This has to come after useState, as hooks must run alike on
  // each render.
  if (compliance === 'all') return <SheetSection title={TITLE} help={COMPLIANCE_LABELS.all} />

  const first = firstName(name)
  // With custom picked, a person on L2 still shows as custom, and the switches stay open.
  const shown = isCustom ? 'custom' : compliance
  function choose(level: Exclude<ComplianceLevel, 'all'>) {
    setIsCustom(level === 'custom')
    // Somebody with access keeps the switches they have: custom just opens them and saves nothing.
    if (level === 'custom' && compliance !== 'off') return
    // Reached with custom only from off. It then gives L1, so for Rafi the line reads "Rafi:
    // Compliance own tasks."
    const given = level === 'custom' ? 'L1' : level
    const done =
      given === 'off'
        ? `Compliance off for ${first}.`
        : `${first}: Compliance ${COMPLIANCE_LABELS[given].toLowerCase()}.`
    void save(person, done, () => setComplianceLevel(person.id, given))
  }
  return (
    <SheetSection title={TITLE}>
      <LevelSegments
        label="Compliance access"
        value={shown}
        options={CHOICES}
        disabled={busy}
        onChange={choose}
      />
      <p className="text-compact text-muted">{COMPLIANCE_ABOUT[shown]}</p>
      {shown === 'custom' && <Switches person={person} busy={busy} save={save} />}
    </SheetSection>
  )
}

/**
 * Each switch saves at once and by itself, naming its key and the new state, so the others aren't
 * touched.
 */
function Switches({ person, busy, save }: Pick<PersonSectionProps, 'person' | 'busy' | 'save'>) {
  const { id, name, perms } = person
  const toggle = ({ key, label }: (typeof COMPLIANCE_PERMISSIONS)[number]) => {
    // The new state is the opposite of what person holds. The switches are disabled while busy, so
    // a second click doesn't work from perms about to change.
    const on = !perms.includes(key)
    return save(person, `${label} ${on ? 'on' : 'off'} for ${firstName(name)}.`, () =>
      rpc('legacy:apiKxPermsSet', id, { perm: key, on }),
    )
  }
  // One card for each group, with the group's name as the label of its section for screen readers.
  return [...groupBy(COMPLIANCE_PERMISSIONS, ({ group }) => group)].map(([group, permissions]) => (
    <section key={group} aria-label={group}>
      <h4 className="mt-2 mb-1.5 text-compact text-muted">{group}</h4>
      <Card className="divide-y divide-line">
        {permissions.map(permission => (
          <div key={permission.key} className="flex items-center gap-4 px-3 py-2.5">
            <span className="min-w-0 grow">
              <span className="block text-sm">{permission.label}</span>
              <span className="block text-compact text-muted">{permission.does}</span>
            </span>
            <ToggleSwitch
              label={`${permission.label} for ${name}`}
              on={perms.includes(permission.key)}
              disabled={busy}
              onChange={() => toggle(permission)}
            />
          </div>
        ))}
      </Card>
    </section>
  ))
}
