/*
 * Lists the work teams as cards and saves what is changed on them. Every change takes the same
 * path: a call to the service, a fresh read through onChanged, and then a message. One useStep
 * serves the whole tab, and its busy key tells which card, or the button for new teams, is at
 * work. Nothing read from the service is kept here, so the cards show whatever the parent passes
 * next.
 */
import { toast } from 'sonner'
import type { RoleProfile } from '../../../../model/people/access-page'
import type { TeamSave } from '../../../../model/projects/methods'
import type { TeamVisibility, WorkVisibility } from '../../../../model/projects/visibility'
import { pluralWord } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'
import { Spinner } from '../../../ui/spinner'
import { EmptyState } from '../../../ui/states'
import { TabIntro } from '../tab-intro'
import { TeamVisibilityCard } from './team-visibility-card'

interface WorkVisibilityTabProps {
  visibility: WorkVisibility
  profiles: RoleProfile[]
  /** reads everything again that a changed department touches */
  onChanged(): Promise<unknown>
}

/** Who can open which team's work. */
export function WorkVisibilityTab({ visibility, profiles, onChanged }: WorkVisibilityTabProps) {
  const { busy, step } = useStep()
  const { teams, depts } = visibility
  // Names of the departments without a team. They feed the notice and decide whether the button is
  // there at all.
  const without = depts.filter(({ team }) => !team).map(({ name }) => name)

  // The team's id is the key of the step, which is how its card knows that it is the busy one.
  const save = ({ id }: TeamVisibility, changes: Pick<TeamSave, 'dept' | 'see'>, done: string) =>
    step(id, async () => {
      await rpc('projects.team.save', { id, ...changes })
      // Waiting for the fresh data before the message means that the card already shows the change
      // when the message appears. If the call fails, neither of the two follows.
      await onChanged()
      toast.success(done)
    })
  const makeTeams = () =>
    step(NEW_TEAMS, async () => {
      // The service answers with what it made; an empty list means that there was nothing left to
      // make.
      const { made } = await rpc('projects.visibility.deptTeams')
      await onChanged()
      toast.success(made.length ? `Made: ${made.join(', ')}.` : 'Every department has a team.')
    })

  // The button waits for any running step, while a card is held back only by its own.
  return (
    <>
      <TabIntro
        text={
          <>
            Who can open each team's work in Projects. Owners see everything; anyone sees what they wrote,
            were given or follow.
            {without.length > 0 && (
              <span className="mt-1 block">
                {without.length} {pluralWord(without.length, 'department has', 'departments have')} no work
                team yet: {without.join(', ')}.
              </span>
            )}
          </>
        }
      >
        {without.length > 0 && (
          <Button variant="outline" disabled={busy !== ''} onClick={makeTeams}>
            {busy === NEW_TEAMS && <Spinner />}
            Give each its own team
          </Button>
        )}
      </TabIntro>
      {teams.length ? (
        <div className="grid items-start gap-4 *:min-w-0 xl:grid-cols-2">
          {teams.map(team => (
            <TeamVisibilityCard
              key={team.id}
              team={team}
              visibility={visibility}
              profiles={profiles}
              busy={busy === team.id}
              save={(changes, done) => void save(team, changes, done)}
            />
          ))}
        </div>
      ) : (
        <EmptyState
          compact
          title="No work teams yet"
          body={`They appear when someone opens Projects${without.length ? ', or give each department its own team above' : ''}.`}
        />
      )}
    </>
  )
}

/**
 * Shares the busy key with the team ids, so it must not equal one of them; otherwise that team's
 * card would show as busy too.
 */
const NEW_TEAMS = 'new teams'
