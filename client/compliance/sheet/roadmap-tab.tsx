/*
 * Explains a task and leads through doing it: what it is, which rules come first, what to have
 * ready, the steps, and what it opens up afterwards. The salary panel is drawn on its own, so it
 * doesn't wait for the guide, while the rest holds back until the guide has settled. Rules named
 * by the guide are looked up in boot and paired with a task, so each can show whether it is done,
 * due or due too late. Rule names and obligation mentions in the text all lead through the same
 * openRule.
 */
import { mayIn, taskToDoFirst } from '../../../model/compliance/boot'
import type { ComplianceRule } from '../../../model/compliance/rule'
import { type ComplianceTask, isTaskOpen, TASK_STATUS, taskStatus } from '../../../model/compliance/task'
import { dueDateText } from '../../../model/due-date-text'
import { TaskSalaryPanel } from '../../payroll'
import { Button } from '../../ui/button'
import { CheckCircle } from '../../ui/check-circle'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { useCompliance } from '../data/use-compliance'
import { updateTask } from '../data/use-task-update'
import { ObligationLinks } from '../kit/obligation-links'
import { Hint, SectionLabel } from '../kit/section-label'
import { STATUS_LOOKS } from '../kit/status-look'
import { GuideSteps } from './guide-steps'
import { useRuleLink } from './use-rule-link'
import type { OpenedTask } from './use-task-detail'

/** What the filing is, and how it's done. */
export function RoadmapTab(props: { task: ComplianceTask; detail: OpenedTask }) {
  const { boot } = useCompliance()
  return (
    <>
      {mayIn(boot, 'payroll') && <Salaries task={props.task} />}
      <Roadmap {...props} />
    </>
  )
}

/**
 * Links the payroll panel to this task: an amount from the salary sheet is saved at once through
 * updateTask, and a request begun there opens the ask overlay with its text and people filled in.
 * Without the right to ask, onAsk is undefined.
 */
function Salaries({ task }: { task: ComplianceTask }) {
  const { boot, setOverlay } = useCompliance()
  return (
    <TaskSalaryPanel
      task={task}
      today={boot.today}
      onAmount={amt => void updateTask(task, { amt }, 'Amount paid set from the salary sheet.')}
      onAsk={
        mayIn(boot, 'ask')
          ? (ask, detail, people) =>
              setOverlay({ kind: 'ask', task: task.id, begins: { ask, detail, people } })
          : undefined
      }
    />
  )
}

function Roadmap({ task, detail }: { task: ComplianceTask; detail: OpenedTask }) {
  const { boot } = useCompliance()
  const openRule = useRuleLink()
  // Must come before the sections below: an unfinished guide would look the same as none, and the
  // "no guide" hint would show while loading. It must also stay after the hooks, which React needs
  // to run in the same order on every render.
  if (detail.awaitsGuide)
    return (
      <NotLoaded
        error={detail.guideError}
        retry={detail.reloadGuide}
        label="Loading the guide"
        rows={5}
        compact
      />
    )
  const { guide } = detail
  // The needs relation read backwards: rules that list this task's rule among their own needs. A
  // task without a rule unlocks nothing.
  const unlocks = task.rid ? boot.rules.filter(({ needs }) => needs.includes(task.rid)) : []
  const text = (words: string) => <ObligationLinks text={words} onPick={openRule} />
  // Keeps the guide's order and drops ids that match no rule, since the empty array adds nothing
  // to the flattened list.
  const needs = (guide?.needs ?? []).flatMap(id => boot.rules.find(rule => rule.id === id) ?? [])
  // True when none of the sections above "This unlocks" has anything to show. A missing guide
  // passes each guide test, so a task with its own details still isn't bare. The hint also checks
  // unlocks, which are worked out from the rules and can exist without a guide.
  const isBare =
    !task.details && !guide?.summary && !guide?.before.length && !guide?.steps.length && !needs.length
  return (
    <div className="text-sm leading-6">
      {task.details && (
        <>
          <SectionLabel>About this task</SectionLabel>
          <p className="whitespace-pre-line break-words">{text(task.details)}</p>
        </>
      )}
      {guide?.summary && (
        <>
          <SectionLabel>What this is</SectionLabel>
          <p className="whitespace-pre-line break-words">{text(guide.summary)}</p>
        </>
      )}
      {needs.length > 0 && (
        <>
          <SectionLabel tour="ts-first">Do these first</SectionLabel>
          <ul className="divide-y divide-line overflow-clip rounded-lg border border-line">
            {needs.map(rule => (
              <li key={rule.id}>
                <NeededRule rule={rule} before={task} onClick={() => openRule(rule.id)} />
              </li>
            ))}
          </ul>
        </>
      )}
      {guide && guide.before.length > 0 && (
        <>
          <SectionLabel>Have these ready</SectionLabel>
          <ul className="list-disc space-y-1 pl-5 marker:text-faint">
            {guide.before.map(item => (
              <li key={item}>{text(item)}</li>
            ))}
          </ul>
        </>
      )}
      {guide && guide.steps.length > 0 && <GuideSteps task={task} guide={guide} />}
      {unlocks.length > 0 && (
        <>
          <SectionLabel>This unlocks</SectionLabel>
          <div className="flex flex-wrap gap-2">
            {unlocks.map(rule => (
              <Button key={rule.id} size="sm" variant="outline" onClick={() => openRule(rule.id)}>
                {rule.t}
              </Button>
            ))}
          </div>
        </>
      )}
      {isBare && !unlocks.length && (
        <Hint>
          There is no guide for this task.{' '}
          {mayIn(boot, 'rules')
            ? 'Add one in Tools › Filing rules, or use Updates to record what was done.'
            : 'Use Updates to record what was done.'}
        </Hint>
      )}
    </div>
  )
}

/**
 * One row of "Do these first": the rule, and how its matching task stands against the opened one.
 * A click opens the rule whether or not a task was found.
 */
function NeededRule({
  rule,
  before,
  onClick,
}: {
  rule: ComplianceRule
  before: ComplianceTask
  onClick(): void
}) {
  const { boot } = useCompliance()
  const { today } = boot
  // May be undefined when the rule has no fitting task; the row then gets a plain dot and wording
  // that depends on whether the rule is on.
  const task = taskToDoFirst(boot, rule.id, before)
  const isDone = task?.st === 'Done'
  // Warns when the needed task falls due after the one that depends on it, and stops once either
  // is settled. The dates are compared as text, which relies on a year-first form: a needed task
  // due 2025-03-15 comes later than an opened one due 2025-02-28, while equal dates raise no
  // warning.
  const comesLater = task && !isDone && isTaskOpen(before) && task.due > before.due
  return (
    <button
      type="button"
      onClick={onClick}
      className="no-hit flex w-full items-center gap-3 px-3 py-2.5 text-left hover:bg-hover"
    >
      {isDone ? (
        <CheckCircle checked tone="good" />
      ) : (
        <span
          aria-hidden="true"
          className={mergeClasses(
            'mx-1.5 size-2 shrink-0 rounded-full',
            task ? STATUS_LOOKS[taskStatus(task, today)].dot : 'bg-line-strong',
          )}
        />
      )}
      <span className="min-w-0">
        <span className="block font-medium">{rule.t}</span>
        <span className={mergeClasses('block text-compact', comesLater ? 'text-bad' : 'text-muted')}>
          {neededText(rule, task, Boolean(comesLater), today)}
        </span>
      </span>
    </button>
  )
}

/**
 * The order of the checks matters: no task is handled first, then done, so a finished task never
 * gets a due date or a warning.
 */
function neededText(
  { on }: ComplianceRule,
  task: ComplianceTask | undefined,
  comesLater: boolean,
  today: string,
) {
  if (!task) return on ? 'Add a task for it when it happens' : 'Not tracked for this company'
  // The trim leaves a bare "Done" when the date comes out as empty text.
  if (task.st === 'Done') return `Done ${dueDateText(task.doneOn, today)}`.trim()
  const due = `Due ${dueDateText(task.due, today)}`
  // A late prerequisite gets the warning in place of its status; otherwise the due date is
  // followed by the status label as it stands today.
  return comesLater
    ? `${due}, after this task. Do it first.`
    : `${due} · ${TASK_STATUS[taskStatus(task, today)].t}`
}
