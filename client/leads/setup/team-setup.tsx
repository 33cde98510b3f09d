/*
 * Lists who works with leads and lets an owner open one of them, or an empty editor, in place of
 * the list. One piece of state decides which of the two screens shows. People are saved inside the
 * editor, one at a time, and the new setup reaches this list through onSaved and the setup prop;
 * the list's own save only records that the team was reviewed.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { LeadsTeamMember } from '../../../model/leads/setup'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { useSaving } from '../../ui/form/use-saving'
import { MetaLine, Row } from '../../ui/layout'
import type { Tone } from '../../ui/tones'
import type { PartProps } from './part-props'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'
import { TeamPersonEditor } from './team-person-editor'

/**
 * The Record type makes the compiler ask for a tone here whenever an access level is added to the
 * model.
 */
const TONES: Record<LeadsTeamMember['access'], Tone> = {
  ...{ Manager: 'violet', Assigner: 'info', Caller: 'good', Off: 'neutral' },
}

/** Who works with leads. Owners change it here; what somebody else may do stands in Roles and access. */
export function TeamSetup({ setup, head, onSaved }: PartProps) {
  const { user, role } = useApp()
  const isOwner = role === 'owner'
  const { busy, error, save } = useSaving()
  // Undefined shows the list, an empty string the editor for somebody new, and an id the editor
  // for that person.
  const [opened, setOpened] = useState<string>()
  const add = () => setOpened('')
  // Compared with undefined, because the empty string is falsy too and must still open the editor;
  // no id equals it, so member is undefined there. The return stands below the hooks, which have
  // to run in the same order on every render. The key changes from empty to the new id after an
  // add, which mounts the editor afresh with that person's saved fields.
  if (opened !== undefined)
    return (
      <TeamPersonEditor
        // whoever was added just now opens as they are
        key={opened}
        setup={setup}
        member={setup.team.find(({ id }) => id === opened)}
        backTo={head.title}
        onSaved={onSaved}
        onOpen={setOpened}
        onClose={() => setOpened(undefined)}
      />
    )
  // The save sends an empty object for the team part, as there are no fields on this screen to
  // send.
  return (
    <SetupScreen {...head}>
      <SetupForm
        busy={busy}
        error={error}
        label="The team looks right"
        onSave={() =>
          save(
            () => rpc('legacy:apiSetupSave', 'team', {}),
            saved => onSaved(saved, 'Team reviewed.'),
          )
        }
      >
        <div data-tour="setup-form" className="overflow-clip rounded-lg border border-line bg-card">
          {setup.team.map(member => {
            const { id, name, role: job, email, access, hasKey } = member
            // Without a key the badge says Off whatever the level is: a Manager whose sign-in is
            // switched off shows as a neutral Off, not as a violet Manager.
            const shown = hasKey ? access : 'Off'
            return (
              <Row key={id} {...(isOwner && { onClick: () => setOpened(id) })}>
                <Avatar id={id} name={name} size={36} />
                <span className="min-w-0 grow">
                  <span className="block break-words font-medium text-sm">
                    {name}
                    {id === user.id && ' (you)'}
                  </span>
                  <MetaLine items={[job, email || 'No email']} className="break-words" />
                </span>
                <Badge tone={TONES[shown]}>{shown}</Badge>
              </Row>
            )
          })}
          {!setup.team.length && <p className="px-4 py-3 text-muted text-sm">Nobody works with leads yet.</p>}
        </div>
        {isOwner ? (
          <div>
            <Button variant="outline" onClick={add}>
              <Plus /> Add a person
            </Button>
          </div>
        ) : (
          <p className="text-compact text-muted">
            Only an owner adds people, changes their Leads access or turns off their sign-in. Ask an owner if
            someone is missing or needs different access.
          </p>
        )}
      </SetupForm>
    </SetupScreen>
  )
}
