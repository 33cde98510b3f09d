/*
 * Shows the labels in cards by owner, with project labels in a card of their own, and opens the
 * editor on the one that is clicked. The edited state drives the dialog: an empty object starts a
 * new label, a label edits that one, and closing sets it back to undefined. LabelGroups splits a
 * card by group and calls back through draw, so the rights check and the click handler stay in
 * LabelsSection.
 */
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkLabel } from '../../../model/projects/work'
import { DialogFor } from '../../ui/dialog-for'
import { LabelChip } from '../glyphs/label-chip'
import { workTeams } from '../lib/work-teams'
import { groupsOf } from '../pickers/label-choice'
import { LabelEditor } from './label-editor'
import { SettingsHeading } from './settings-heading'

/** Everyone's labels and those of single teams. */
export function LabelsSection({ boot }: { boot: ProjectsBoot }) {
  const [edited, setEdited] = useState<Partial<WorkLabel>>()
  const { labels, me } = boot
  const teams = workTeams(boot)
  const managed = new Set(teams.filter(({ canManage }) => canManage).map(({ id }) => id))
  // A label without a team belongs to everyone and takes an admin; a team's label takes someone
  // who can manage that team. An admin who can't manage the team gets its labels disabled too.
  const mayChange = ({ teamId }: WorkLabel) => (teamId ? managed.has(teamId) : me.admin)
  const forItems = labels.filter(({ kind }) => kind === 'issue')
  const forProjects = labels.filter(({ kind }) => kind === 'project')
  // Project labels pass false here, since no caption above them names the group and the chip has
  // to.
  const chips = (shown: WorkLabel[], isGrouped = true) => (
    <LabelButtons labels={shown} isGrouped={isGrouped} mayChange={mayChange} onEdit={setEdited} />
  )
  // The first card has the empty id, which matches labels without a team, and is there even when
  // it has no labels. A team gets a card only when some label is its own.
  const owners = [
    { id: '', title: "Everyone's labels" },
    ...teams
      .filter(({ id }) => labels.some(({ teamId }) => teamId === id))
      .map(({ id, name }) => ({ id, title: `${name}'s labels` })),
  ]
  return (
    <section>
      <SettingsHeading
        title="Labels"
        tour="pj-labels"
        add="New label"
        onAdd={me.admin || managed.size ? () => setEdited({}) : undefined}
      >
        Keep labels few. Use red only for broken or late work.
      </SettingsHeading>
      <div className="grid gap-3">
        {owners.map(({ id, title }) => (
          <LabelsCard key={id} title={title}>
            <LabelGroups labels={forItems.filter(({ teamId }) => teamId === id)} draw={chips} />
          </LabelsCard>
        ))}
        {forProjects.length > 0 && (
          <LabelsCard title="Project labels">{chips(forProjects, false)}</LabelsCard>
        )}
      </div>
      <DialogFor value={edited}>
        {(label, open) => (
          <LabelEditor open={open} boot={boot} label={label} onClose={() => setEdited(undefined)} />
        )}
      </DialogFor>
    </section>
  )
}

const LabelsCard = ({ title, children }: { title: string; children: React.ReactNode }) => (
  <section className="rounded-lg border border-line bg-card p-4">
    <h3 className="mb-3 font-semibold text-sm">{title}</h3>
    {children}
  </section>
)

function LabelGroups({ labels, draw }: { labels: WorkLabel[]; draw(labels: WorkLabel[]): React.ReactNode }) {
  if (!labels.length)
    return <p className="text-muted text-sm">No labels yet. Add one, like “Bug” or “Customer request”.</p>
  // Labels without a group can be combined freely, so they come last under “Any number”. With Bug
  // and Feature in Type plus a loose Security, the captions are “Type, one per item” and “Any
  // number”.
  const ungrouped = labels.filter(({ group }) => !group)
  const groups = groupsOf(labels).map(({ name, labels: ofGroup }) => ({
    caption: `${name}, one per item`,
    labels: ofGroup,
  }))
  return (
    <div className="grid gap-4">
      {[...groups, ...(ungrouped.length ? [{ caption: 'Any number', labels: ungrouped }] : [])].map(
        ({ caption, labels: ofGroup }) => (
          <div key={caption}>
            <p className="mb-1.5 text-muted text-xs">{caption}</p>
            {draw(ofGroup)}
          </div>
        ),
      )}
    </div>
  )
}

interface LabelButtonsProps {
  labels: WorkLabel[]
  /** their group is said above them */
  isGrouped: boolean
  mayChange(label: WorkLabel): boolean
  onEdit(label: WorkLabel): void
}

/**
 * The empty group goes into a copy for the chip only; onEdit still gets the label with its group,
 * or the editor would save it without one.
 */
const LabelButtons = ({ labels, isGrouped, mayChange, onEdit }: LabelButtonsProps) => (
  <div className="flex flex-wrap gap-2">
    {labels.map(label => (
      <button
        key={label.id}
        type="button"
        title={label.about || label.name}
        disabled={!mayChange(label)}
        onClick={() => onEdit(label)}
        className="hit inline-flex max-w-full rounded-full transition-shadow enabled:hover:ring-2 enabled:hover:ring-line-strong"
      >
        <LabelChip label={isGrouped ? { ...label, group: '' } : label} />
      </button>
    ))}
  </div>
)
