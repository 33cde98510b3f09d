/*
 * Shows the teams as cards, the archived ones in a list below, and one dialog that edits a team or
 * creates one. What the dialog opens for is held in a single piece of state: a card puts its team
 * there, the heading's add button puts an empty object, and closing clears it. The editor doesn't
 * get that stored copy but the team looked up again in boot, so a reload behind the open dialog
 * reaches it. Restoring an archived team needs no dialog: it calls the server, then reloads.
 */
import { Eye, UsersRound } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { colorTile } from '../../../model/label-colors'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkTeam } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { errorOr } from '../../core/error-texts'
import { findById } from '../../core/find-by-id'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { Card, Row } from '../../ui/layout'
import { useProjects } from '../data/use-projects'
import { ColorSquare } from '../glyphs/color-square'
import { EmptyCard } from '../glyphs/empty-card'
import { PersonAvatar } from '../glyphs/person-avatar'
import { workTeams } from '../lib/work-teams'
import { SettingsHeading } from './settings-heading'
import { teamAudienceText } from './team-audience-text'
import { TeamEditor } from './team-editor'

export function TeamsSection({ boot }: { boot: ProjectsBoot }) {
  // Three cases: undefined means no dialog, {} means a new team, and a whole team means that one
  // is being edited. Only the id is read from it later, which is why a partial team is enough.
  const [edited, setEdited] = useState<Partial<WorkTeam>>()
  // The cards come from this list, while the editor looks its team up in boot.teams.
  const teams = workTeams(boot)
  return (
    <section>
      <SettingsHeading
        title="Teams"
        tour="pj-teams"
        add="New team"
        onAdd={boot.me.canCreateTeam ? () => setEdited({}) : undefined}
      >
        Any department can have one: Sales, HR, Operations, Finance, Tech. Items are numbered by the team's
        code (OPS-12).
      </SettingsHeading>
      {teams.length ? (
        <div className="grid gap-3">
          {teams.map(team => (
            <TeamCard key={team.id} boot={boot} team={team} onOpen={() => setEdited(team)} />
          ))}
        </div>
      ) : (
        <EmptyCard
          icon={UsersRound}
          title="No teams you can open"
          body="Ask an owner to add you to a team, or to open one to everyone."
        />
      )}
      {boot.archivedTeams.length > 0 && <ArchivedTeams teams={boot.archivedTeams} />}
      <DialogFor value={edited}>
        {({ id = '' }, open) => (
          <TeamEditor
            open={open}
            boot={boot}
            // as it is by now: its statuses and labels change while it's open
            team={findById(boot.teams, id)}
            onClose={() => setEdited(undefined)}
          />
        )}
      </DialogFor>
    </section>
  )
}

/**
 * Limits the avatars only. A team of 8 shows 5 faces, while the text beside them still counts all
 * 8.
 */
const SHOWN_FACES = 5

/**
 * The whole card is one button, so nothing inside it can be clicked separately. The line under the
 * name is built from parts, and the empty ones are filtered out before joining: a team without a
 * dept, or whose lead isn't found in boot.people, loses that part along with its separator dot.
 */
function TeamCard({ boot, team, onOpen }: { boot: ProjectsBoot; team: WorkTeam; onOpen(): void }) {
  const { name, key, color, dept, members, leadId, see } = team
  const lead = findById(boot.people, leadId)
  return (
    <button
      type="button"
      onClick={onOpen}
      className="vkx-lift flex w-full items-center gap-4 rounded-lg border border-line bg-card p-4 text-left"
    >
      <span
        aria-hidden="true"
        className="grid size-11 shrink-0 place-items-center rounded-md font-semibold text-white text-xs"
        style={{ background: colorTile(color) }}
      >
        {key.slice(0, 3)}
      </span>
      <span className="grid min-w-0 grow gap-0.5">
        <span className="truncate font-semibold text-sm">{name}</span>
        <span className="num text-compact text-muted">
          {[
            plural(members.length, 'person', 'people'),
            dept && `everyone in ${dept}`,
            lead && `led by ${lead.name}`,
          ]
            .filter(Boolean)
            .join(' · ')}
        </span>
        <span className="flex items-center gap-1.5 text-muted text-xs">
          <Eye className="size-3.5 shrink-0" aria-hidden="true" />
          <span className="min-w-0">{teamAudienceText(see)}</span>
        </span>
      </span>
      <span aria-hidden="true" className="-space-x-1.5 flex shrink-0 max-md:hidden">
        {members.slice(0, SHOWN_FACES).map(id => (
          <PersonAvatar key={id} person={findById(boot.people, id)} name="Somebody" />
        ))}
      </span>
    </button>
  )
}

/**
 * Rendered only when there is at least one archived team, so it has no text for an empty list.
 */
function ArchivedTeams({ teams }: { teams: ProjectsBoot['archivedTeams'] }) {
  const { reload } = useProjects()
  const restore = async (id: string, name: string) => {
    try {
      // The same method archives and restores; false as the last argument brings the team back.
      await rpc('projects.team.archive', id, false)
      // Awaited, so the toast says the team is back only after the reload has finished.
      await reload()
      toast.success(`${name} is back.`)
    } catch (error) {
      toast.error(errorOr(error, "Couldn't restore it."))
    }
  }
  return (
    <section className="mt-7">
      <h3 className="mb-2 font-semibold text-sm">Archived teams</h3>
      <Card>
        {teams.map(({ id, name, key, color }) => (
          <Row key={id} className="py-2">
            <ColorSquare color={color} />
            <span className="min-w-0 grow truncate text-sm">
              {name} <span className="text-muted">({key})</span>
            </span>
            <Button
              variant="ghost"
              size="sm"
              aria-label={`Restore ${name}`}
              onClick={() => restore(id, name)}
            >
              Restore
            </Button>
          </Row>
        ))}
      </Card>
    </section>
  )
}
