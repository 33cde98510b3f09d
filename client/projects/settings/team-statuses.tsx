/*
 * Lists a team's statuses in position order, where whoever may edit renames them in place, removes
 * them after a confirmation and adds new ones at the bottom. Each change goes to the server at
 * once through rpc, and the projects data is then reloaded; the list itself is never edited
 * locally, so new rows and names arrive through the team prop. Renaming and adding share the call
 * projects.state.save and differ in whether an id is sent. Without editable, the name fields are
 * disabled, and the remove buttons and the row for a new status are left out.
 */
import { Trash2 } from 'lucide-react'
import { type KeyboardEvent, useState } from 'react'
import { toast } from 'sonner'
import {
  STATE_CATEGORIES,
  STATE_LABELS,
  type StateCategory,
  type WorkState,
  type WorkTeam,
} from '../../../model/projects/work'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { NativeSelect } from '../../ui/form/native-select'
import { useStep } from '../../ui/form/use-saving'
import { Input } from '../../ui/input'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { useProjects } from '../data/use-projects'
import { StatusIcon } from '../glyphs/status-icon'
import { SettingsBox } from './settings-box'

/** A team's statuses, each saved as it's changed. */
export function TeamStatuses({ team, editable }: { team: WorkTeam; editable: boolean }) {
  const { reload } = useProjects()
  const { ask, dialog } = useConfirmDelete()
  // Clicking the bin only asks; the deletion waits in run. If the rpc rejects there, the await
  // throws and neither the toast nor the reload follows.
  const remove = ({ id, name }: WorkState) =>
    ask({
      title: `Remove the “${name}” status?`,
      body: "Its items move to another status in the same category. This can't be undone.",
      action: 'Remove status',
      async run() {
        const { movedTo } = await rpc('projects.state.delete', id)
        toast.success(`Removed. Its items moved to ${movedTo}.`)
        void reload()
      },
    })
  return (
    <SettingsBox
      title="Statuses"
      about="Name them in your team's words. Each sits in one category, so charts across teams agree."
    >
      <ul className="-my-1">
        {team.states
          .toSorted((one, other) => one.position - other.position)
          .map(state => (
            <li key={state.id} className="flex min-h-9 items-center gap-2.5 text-sm">
              <StatusIcon cat={state.cat} />
              <StatusNameField key={state.name} teamId={team.id} state={state} editable={editable} />
              <span className="shrink-0 text-muted text-xs">{STATE_LABELS[state.cat]}</span>
              {editable && (
                <button
                  type="button"
                  aria-label={`Remove ${state.name}`}
                  title={`Remove ${state.name}`}
                  onClick={() => remove(state)}
                  className={ICON_BUTTON}
                >
                  <Trash2 aria-hidden="true" />
                </button>
              )}
            </li>
          ))}
      </ul>
      {editable && <NewStatus teamId={team.id} />}
      {dialog}
    </SettingsBox>
  )
}

interface StatusNameFieldProps {
  teamId: string
  state: WorkState
  editable: boolean
}

function StatusNameField({ teamId, state: { id, name, cat }, editable }: StatusNameFieldProps) {
  const { reload } = useProjects()
  // State takes name only when the field mounts. The list therefore keys the field by state.name:
  // once a reload brings another name, a fresh field mounts with it instead of showing the old
  // text.
  const [text, setText] = useState(name)
  const rename = async () => {
    const typed = text.trim()
    // Too short or unchanged text sends nothing and goes back to the saved name. With the name
    // “Done”, typing “ Done ” trims to the same word, so only the stray spaces disappear; “D” is
    // dropped for its length.
    if (typed.length < 2 || typed === name) return setText(name)
    // a refused name gives way to the one that stands
    await rpc('projects.state.save', { id, teamId, name: typed, cat }).catch(() => setText(name))
    // Reached after a refusal as well, because the catch above has already handled the rejection.
    void reload()
  }
  return (
    <input
      aria-label="Status name"
      maxLength={80}
      disabled={!editable}
      value={text}
      onChange={event => setText(event.target.value)}
      onKeyDown={leaveOnEnter}
      onBlur={rename}
      className="-ml-1.5 h-8 w-0 grow rounded-sm px-1.5 text-base hover:bg-hover focus-visible:bg-transparent disabled:bg-transparent md:text-sm"
    />
  )
}

/** Enter is for this field, not for the form around it. */
function leaveOnEnter(event: KeyboardEvent<HTMLInputElement>) {
  if (event.key !== 'Enter') return
  event.preventDefault()
  // Leaving the field fires onBlur, so Enter and clicking elsewhere save through the same rename,
  // and it runs once.
  event.currentTarget.blur()
}

function NewStatus({ teamId }: { teamId: string }) {
  const { reload } = useProjects()
  const { busy, step } = useStep()
  const [name, setName] = useState('')
  const [cat, setCat] = useState<StateCategory>('doing')
  // Counted after trimming, so “ A ” is one character and can't be added. The button and the Enter
  // key both obey this check.
  const canAdd = name.trim().length >= 2 && !busy
  const add = () =>
    step('add', async () => {
      await rpc('projects.state.save', { teamId, name: name.trim(), cat })
      // Comes after the save, so a refused name stays in the box to be corrected.
      setName('')
      await reload()
    })
  return (
    <div className="flex flex-wrap gap-2">
      <Input
        aria-label="New status name"
        placeholder="New status, like “Sent to client”"
        maxLength={80}
        value={name}
        onChange={event => setName(event.target.value)}
        onKeyDown={event => {
          if (event.key !== 'Enter') return
          event.preventDefault()
          if (canAdd) void add()
        }}
        className="min-w-44 flex-1"
      />
      <NativeSelect
        aria-label="Category"
        value={cat}
        onChange={value => setCat(value as StateCategory)}
        className="h-9"
      >
        {STATE_CATEGORIES.map(option => (
          <option key={option} value={option}>
            {STATE_LABELS[option]}
          </option>
        ))}
      </NativeSelect>
      <Button variant="outline" disabled={!canAdd} onClick={add}>
        Add
      </Button>
    </div>
  )
}
