/*
 * Lists the goals, active ones first and done or dropped ones below, and runs the dialog for
 * adding, editing and removing them. A single state says which goal the dialog is for, and the
 * cards and the button only set it. Saving reloads the shared data, while removing hides the goal
 * at once and leaves the deletion itself to the undo toast.
 */
import { Plus, Target } from 'lucide-react'
import { useState } from 'react'
import type { Goal } from '../../../model/projects/project'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import { useProjects } from '../data/use-projects'
import { EmptyCard } from '../glyphs/empty-card'
import { GoalCard } from './goal-card'
import { GoalEditor } from './goal-editor'

export function GoalsPage() {
  const { boot, reload } = useProjects()
  const { go } = useApp()
  // Undefined while nothing is edited, 'new' for a goal still to be made, otherwise the goal as it
  // was when its card was clicked.
  const [edited, setEdited] = useState<Goal | 'new'>()
  const { gone, hide, show } = useHiddenSet()
  // Has to stay below the hooks, which must run in the same order on each render.
  if (!boot) return null

  const canManage = boot.me.canManageGoals
  // Hidden goals drop out of both lists here. The empty card and the button go by boot.goals
  // instead, so hiding the last goal doesn't claim that there were none.
  const goals = boot.goals.filter(({ id }) => !gone.has(id))
  const active = goals.filter(({ status }) => status === 'active')
  const past = goals.filter(({ status }) => status !== 'active')
  // Closes the dialog before the goal is hidden, so the editor isn't left open on a goal that has
  // gone from the page.
  const remove = ({ id, name }: Goal) => {
    setEdited(undefined)
    undoToast({
      done: `Goal “${name}” removed. Its projects stay.`,
      // Hiding touches only the local set, which is why restoring needs no request: taking the id
      // out again brings the card back from the data still loaded.
      hide: () => hide(id),
      restore: () => show(id),
      run: () => rpc('projects.goal.delete', id),
      onDone: () => void reload(),
    })
  }
  // False for people who can't manage goals, which renders as nothing wherever it is placed.
  const newGoal = canManage && (
    <Button data-tour="pj-goal-new" onClick={() => setEdited('new')}>
      <Plus /> New goal
    </Button>
  )
  const card = (goal: Goal) => (
    <li key={goal.id} data-item="" className="grid min-w-0">
      <GoalCard
        boot={boot}
        goal={goal}
        onEdit={() => setEdited(goal)}
        onProject={id => go('projects.project', { id })}
      />
    </li>
  )
  return (
    <>
      {boot.goals.length > 0 && newGoal && <div className="mb-4 flex justify-end">{newGoal}</div>}
      {!boot.goals.length && (
        <EmptyCard
          icon={Target}
          title="No goals yet"
          body={
            canManage
              ? 'Set one with a number and a date, like “100 paying customers by 31 December”. Then link the projects that get you there.'
              : "Owners and managers set the company's goals. They'll show here."
          }
          action={newGoal}
        />
      )}
      {active.length > 0 && (
        <ul data-tour="pj-goals" className="grid gap-3 lg:grid-cols-2">
          {active.map(card)}
        </ul>
      )}
      {past.length > 0 && (
        <section aria-label="Done or dropped" className="mt-8">
          <h2 className="mb-3 font-semibold text-base">Done or dropped</h2>
          <ul className="grid gap-3 opacity-70 lg:grid-cols-2">{past.map(card)}</ul>
        </section>
      )}
      <DialogFor value={edited}>
        {(goal, open) => (
          <GoalEditor
            boot={boot}
            goal={goal === 'new' ? undefined : goal}
            open={open}
            onClose={() => setEdited(undefined)}
            onDone={() => void reload()}
            onRemove={goal !== 'new' && canManage ? () => remove(goal) : undefined}
          />
        )}
      </DialogFor>
    </>
  )
}
