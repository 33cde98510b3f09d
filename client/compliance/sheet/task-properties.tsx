/*
 * Shows how far a task is and who has it, and turns every change into an updateTask call with the
 * sentence that confirms it. A status change goes straight out unless it opens a closed task
 * again; then TaskProperties holds the chosen state back until ReopenBox has a reason for it.
 * Ownership runs beside this with its own permission, so a reader who may not edit the status is
 * still offered an open task that nobody owns.
 */
import { useState } from 'react'
import { canEditTask, hasProof, mayIn } from '../../../model/compliance/boot'
import type { ComplianceGuide } from '../../../model/compliance/guide'
import { type ComplianceTask, isTaskOpen, TASK_STATES, type TaskState } from '../../../model/compliance/task'
import { firstName } from '../../../model/names'
import { isReason, plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { InfoPopover } from '../../ui/form/info-popover'
import { LinkButton } from '../../ui/form/link-button'
import { useCompliance } from '../data/use-compliance'
import { closeCaution, updateTask } from '../data/use-task-update'

/** How far a task is and whose it is, and how both are changed. */
export function TaskProperties({
  task,
  guide,
}: {
  task: ComplianceTask
  guide: ComplianceGuide | undefined
}) {
  const { boot } = useCompliance()
  const mayEdit = canEditTask(boot, task)
  // The state waiting for a reason; undefined keeps ReopenBox away. The select goes on showing
  // task.st meanwhile, because nothing has been saved yet.
  const [reopensAs, setReopensAs] = useState<TaskState>()
  const files = boot.files.filter(file => file.task === task.id).length

  function setStatus(st: TaskState) {
    if (st === task.st) return
    // the history says why something that was filed is open again
    if (!isTaskOpen(task) && isTaskOpen({ st })) return setReopensAs(st)
    // Closing without proof is allowed, but the confirmation then carries a caution. An open task
    // with no proof set to Done gets closeCaution('Done'); with proof it gets "Status: Done." A
    // move from one closed state to another also ends up here, since it reopens nothing.
    const isBare = !isTaskOpen({ st }) && !hasProof(boot, task)
    void updateTask(task, { st }, isBare ? closeCaution(st) : `Status: ${st}.`)
  }
  return (
    <div data-tour="ts-props" className="grid gap-3">
      <dl className="grid grid-cols-[88px_minmax(0,1fr)] items-center gap-x-4 gap-y-2 text-sm">
        <dt className="text-muted">Status</dt>
        <dd className="max-w-60">
          {mayEdit ? (
            <FormSelect
              aria-label="Status"
              options={TASK_STATES}
              value={task.st}
              onChange={st => st && setStatus(st as TaskState)}
            />
          ) : (
            task.st
          )}
        </dd>
        <dt className="text-muted">Owner</dt>
        <dd className="max-w-60">
          <Owner task={task} />
        </dd>
        {guide && guide.steps.length > 0 && (
          <>
            <dt className="text-muted">Progress</dt>
            <dd>
              {task.sd.length} of {guide.steps.length} steps · {plural(files, 'file')}
            </dd>
          </>
        )}
      </dl>
      {!mayEdit && <ReadOnlyNote task={task} />}
      <StaffNote />
      {reopensAs && <ReopenBox task={task} as={reopensAs} onClose={() => setReopensAs(undefined)} />}
    </div>
  )
}

/**
 * Three outcomes, tried in order: a select for those who may assign, plain text when the task has
 * an owner or is closed, and otherwise the offer to take it. The order matters, as the last case
 * relies on the task being open and unowned.
 */
function Owner({ task }: { task: ComplianceTask }) {
  const { boot, nameOf } = useCompliance()
  const { me, team } = boot
  // Serves both the select and "Take it". An empty owner removes the present one, and the wording
  // in `said` is then passed over.
  const give = (owner: string) => {
    const said = owner === me.id ? "It's yours." : `Given to ${firstName(nameOf(owner))}. They've been told.`
    void updateTask(task, { owner }, owner ? said : 'Owner removed.')
  }
  if (mayIn(boot, 'assign'))
    return (
      <FormSelect
        aria-label="Owner"
        placeholder="No owner"
        options={ownersFor(team, task.owner, nameOf)}
        value={task.owner}
        onChange={give}
      />
    )
  // A closed task without an owner reads "Nobody" instead of offering itself to the reader.
  if (task.owner || !isTaskOpen(task)) return nameOf(task.owner) || 'Nobody'
  return (
    <>
      Not assigned yet · <LinkButton onClick={() => give(me.id)}>Take it</LinkButton>
    </>
  )
}

/** Whoever has it stays among the choices, also after they lost their access. */
function ownersFor(team: { id: string; name: string }[], owner: string, nameOf: (id: string) => string) {
  const choices = team.map(({ id, name }) => [id, name] as const)
  // The select needs an option for its current value. With a and b in the team and c as owner, the
  // choices are a, b, c; with no owner they stay a, b.
  return owner && !team.some(({ id }) => id === owner)
    ? [...choices, [owner, nameOf(owner)] as const]
    : choices
}

function StaffNote() {
  const { boot } = useCompliance()
  const { go } = useApp()
  // A hint for whoever assigns while there is no one else to choose: a team of one shows it, a
  // team of two no longer does.
  if (!mayIn(boot, 'assign') || boot.team.length > 1) return null
  return (
    <p className="text-compact text-muted">
      Only people with Compliance switched on can own a task.{' '}
      {boot.me.admin ? (
        <LinkButton onClick={() => go('access')}>Switch it on in Roles and access.</LinkButton>
      ) : (
        'Ask an owner to switch it on.'
      )}
    </p>
  )
}

function ReadOnlyNote({ task }: { task: ComplianceTask }) {
  const { nameOf } = useCompliance()
  return (
    <p className="flex items-center gap-1 text-compact text-muted">
      Read only for you: follow, upload and post updates.
      <InfoPopover label="Who can change this task">
        Only {nameOf(task.owner) || 'its owner'} or someone with "Update any task" can change its status.
      </InfoPopover>
    </p>
  )
}

/**
 * Rendered only for a closed task, with `as` being the open state picked in the select. The button
 * stays disabled until isReason accepts the text, and the reason travels in the same update as the
 * new state.
 */
function ReopenBox({ task, as, onClose }: { task: ComplianceTask; as: TaskState; onClose(): void }) {
  const [why, setWhy] = useState('')
  // Any closed state other than Done counts as not needed here.
  const was = task.st === 'Done' ? 'filed as done' : 'closed as not needed'
  const reopen = async () => {
    // The box closes only when the update reports success, so after a failure the typed reason is
    // still there to send again.
    if (await updateTask(task, { st: as, why: why.trim() }, `Reopened: ${as}.`)) onClose()
  }
  return (
    <div className="grid gap-3 rounded-lg border border-line bg-card p-4 text-sm">
      <p className="font-medium">Reopen a closed task?</p>
      <p className="text-muted">
        It was {was}. Say why it's open again; the history keeps it with your name.
      </p>
      <FormInput
        aria-label="Why"
        autoFocus
        placeholder="The return was rejected; filing it again"
        value={why}
        onChange={setWhy}
      />
      <div className="flex flex-wrap gap-2">
        <Button disabled={!isReason(why)} onClick={reopen}>
          Reopen as {as}
        </Button>
        <Button variant="outline" onClick={onClose}>
          Keep it closed
        </Button>
      </div>
    </div>
  )
}
