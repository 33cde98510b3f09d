import { Check } from 'lucide-react'
import { canEditTask, hasProof, mayIn, taskToDoFirst } from '../../../model/compliance/boot'
import type { ComplianceGuide, GuideStep } from '../../../model/compliance/guide'
import type { ComplianceRule } from '../../../model/compliance/rule'
import { type ComplianceTask, isTaskOpen, TASK_STATUS, taskStatus } from '../../../model/compliance/task'
import { safeHttpUrl } from '../../../model/web-address'
import { linkHost } from '../../core/links'
import { TaskSalaryPanel } from '../../payroll'
import { Button } from '../../ui/button'
import { CheckCircle } from '../../ui/check-circle'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { useCompliance } from '../data/use-compliance'
import { closeCaution, updateTask } from '../data/use-task-update'
import { FileChip } from '../files/file-chip'
import { UploadButton } from '../files/upload-button'
import { dueDateText } from '../kit/due-date-text'
import { ObligationLinks } from '../kit/obligation-links'
import { Hint, OfficialLink, PartHeading } from '../kit/part-heading'
import { STATUS_LOOKS } from '../kit/status-look'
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
  const unlocks = task.rid ? boot.rules.filter(({ needs }) => needs.includes(task.rid)) : []
  const text = (words: string) => <ObligationLinks text={words} onPick={openRule} />
  const needs = (guide?.needs ?? []).flatMap(id => boot.rules.find(rule => rule.id === id) ?? [])
  const isBare =
    !task.details && !guide?.summary && !guide?.before.length && !guide?.steps.length && !needs.length
  return (
    <div className="text-sm leading-6">
      {task.details && (
        <>
          <PartHeading>About this task</PartHeading>
          <p className="whitespace-pre-line break-words">{text(task.details)}</p>
        </>
      )}
      {guide?.summary && (
        <>
          <PartHeading>What this is</PartHeading>
          <p className="whitespace-pre-line break-words">{text(guide.summary)}</p>
        </>
      )}
      {needs.length > 0 && (
        <>
          <PartHeading tour="ts-first">Do these first</PartHeading>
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
          <PartHeading>Have these ready</PartHeading>
          <ul className="list-disc space-y-1 pl-5 marker:text-faint">
            {guide.before.map(item => (
              <li key={item}>{text(item)}</li>
            ))}
          </ul>
        </>
      )}
      {guide && guide.steps.length > 0 && <Steps task={task} guide={guide} />}
      {unlocks.length > 0 && (
        <>
          <PartHeading>This unlocks</PartHeading>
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
  const task = taskToDoFirst(boot, rule.id, before)
  const isDone = task?.st === 'Done'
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

function neededText(
  { on }: ComplianceRule,
  task: ComplianceTask | undefined,
  comesLater: boolean,
  today: string,
) {
  if (!task) return on ? 'Add a task for it when it happens' : 'Not tracked for this company'
  if (task.st === 'Done') return `Done ${dueDateText(task.doneOn, today)}`.trim()
  const due = `Due ${dueDateText(task.due, today)}`
  return comesLater
    ? `${due}, after this task. Do it first.`
    : `${due} · ${TASK_STATUS[taskStatus(task, today)].t}`
}

function Steps({ task, guide }: { task: ComplianceTask; guide: ComplianceGuide }) {
  const { boot } = useCompliance()
  const { steps } = guide
  const ticked = new Set(task.sd)
  const isAllTicked = steps.every((_step, place) => ticked.has(place))
  const mayEdit = canEditTask(boot, task)

  function tick(place: number) {
    const sd = ticked.has(place) ? task.sd.filter(one => one !== place) : [...task.sd, place]
    const isLast = steps.every((_step, other) => sd.includes(other))
    const said = ticked.has(place)
      ? 'Step reopened.'
      : isLast
        ? 'All steps ticked.'
        : `Step ${place + 1} done.`
    void updateTask(task, { sd }, said)
  }
  return (
    <>
      <PartHeading>Step by step</PartHeading>
      <ol>
        {steps.map((step, place) => (
          <Step
            key={place}
            step={step}
            place={place}
            task={task}
            isTicked={ticked.has(place)}
            isLast={place === steps.length - 1}
            onTick={mayEdit ? () => tick(place) : undefined}
          />
        ))}
      </ol>
      {isAllTicked && isTaskOpen(task) && mayEdit && (
        <div className="mt-2 flex flex-wrap items-center gap-3 rounded-lg bg-good-soft px-4 py-3">
          <p className="grow">
            Every step is ticked. Upload the proof, then mark the task <strong>Done</strong>.
          </p>
          <Button
            onClick={() =>
              updateTask(task, { st: 'Done' }, hasProof(boot, task) ? 'Status: Done.' : closeCaution('Done'))
            }
          >
            Mark done
          </Button>
        </div>
      )}
    </>
  )
}

interface StepProps {
  step: GuideStep
  place: number
  task: ComplianceTask
  isTicked: boolean
  isLast: boolean
  onTick: (() => void) | undefined
}

function Step({ step, place, task, isTicked, isLast, onTick }: StepProps) {
  const { boot } = useCompliance()
  const openRule = useRuleLink()
  const files = boot.files.filter(file => file.task === task.id && file.step === place)
  const link = safeHttpUrl(step.u)
  const mayUpload = step.doc !== '' && mayIn(boot, 'upload')
  return (
    <li data-tour={place ? undefined : 'ts-steps'} className="relative flex gap-3 pb-5 last:pb-3">
      {!isLast && (
        <span
          aria-hidden="true"
          className={mergeClasses(
            'absolute top-7 bottom-0 left-[13px] w-0.5',
            isTicked ? 'bg-good' : 'bg-line',
          )}
        />
      )}
      <button
        type="button"
        aria-pressed={isTicked}
        aria-label={`Mark step ${place + 1} ${isTicked ? 'not done' : 'done'}: ${step.t}`}
        disabled={!onTick}
        onClick={onTick}
        className={mergeClasses(
          'hit num z-1 grid size-7 shrink-0 place-items-center rounded-full border font-semibold text-xs transition-colors',
          isTicked
            ? 'border-transparent bg-good-fill text-white'
            : 'border-line-strong bg-card enabled:hover:border-good',
        )}
      >
        {isTicked ? <Check className="size-4" strokeWidth={3} aria-hidden="true" /> : place + 1}
      </button>
      <div className="min-w-0 grow pt-0.5">
        <p className={mergeClasses('font-medium', isTicked && 'text-muted')}>{step.t}</p>
        {step.d && (
          <p className="text-muted">
            <ObligationLinks text={step.d} onPick={openRule} />
          </p>
        )}
        {(link || files.length > 0 || mayUpload) && (
          <div className="mt-1.5 flex flex-wrap items-center gap-2">
            {link && <OfficialLink href={link}>{step.l || `Open ${linkHost(link)}`}</OfficialLink>}
            {files.map(file => (
              <FileChip key={file.id} file={file} />
            ))}
            {mayUpload && (
              <UploadButton
                label={files.length ? 'Add another' : `Upload: ${step.doc}`}
                to={{ task: task.id, doc: step.doc, step: place }}
              />
            )}
          </div>
        )}
      </div>
    </li>
  )
}
