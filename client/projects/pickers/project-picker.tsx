/*
 * Lets an item be put into a project, or into none, from a searchable list that also shows how far
 * each project has come. What is offered is settled first, by state and team; the typed text then
 * narrows it by name or id. A pick reports the project's id, or an empty string for no project.
 */
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { ColorSquare } from '../glyphs/color-square'
import { PickerPopover } from '../glyphs/picker-popover'
import { matching } from './matching'
import { PickMenu, PickRow } from './pick-menu'
import type { MenuProps, PickerProps } from './picker-props'
import { thenClose } from './then-close'

interface ProjectMenuProps extends MenuProps<string> {
  boot: Pick<ProjectsBoot, 'projects'>
  /** offers only this team's, beside the one chosen now */
  teamId?: string | undefined
}

export function ProjectMenu({ boot, teamId, value, onPick }: ProjectMenuProps) {
  const [text, setText] = useState('')
  // The chosen project gets past the team check only: with `teamId` "a", a project of team "b"
  // shows if it's the current one, but an archived or canceled one is left out even then. Without
  // a team, projects of all teams are offered.
  const offered = boot.projects.filter(
    ({ id, archived, status, teamId: own }) =>
      !archived && status !== 'canceled' && (!teamId || own === teamId || id === value),
  )
  // "No project" is searched like the others, so it goes away when the text doesn't occur in its
  // words. It's marked for an empty value, but not for an undefined one.
  return (
    <PickMenu placeholder="Move to project…" empty="No project by that name." text={text} onText={setText}>
      {matching(['no project'], text, words => words).length > 0 && (
        <PickRow id="none" icon={<ColorSquare color="" />} isChosen={value === ''} onPick={() => onPick('')}>
          No project
        </PickRow>
      )}
      {matching(offered, text, ({ name, id }) => `${name} ${id}`).map(({ id, name, color, progress }) => (
        <PickRow
          key={id}
          id={id}
          icon={<ColorSquare color={color} />}
          isChosen={id === value}
          aside={`${Math.round(progress)}%`}
          onPick={() => onPick(id)}
        >
          {name}
        </PickRow>
      ))}
    </PickMenu>
  )
}

export const ProjectPicker = ({ trigger, disabled, onPick, ...menu }: ProjectMenuProps & PickerProps) => (
  <PickerPopover label="Project" width={260} trigger={trigger} disabled={disabled}>
    {close => <ProjectMenu {...menu} onPick={thenClose(onPick, close)} />}
  </PickerPopover>
)
