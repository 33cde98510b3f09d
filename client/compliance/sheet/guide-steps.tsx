/*
 * Draws a guide's steps as a numbered list that can be ticked off, with links, files and uploads
 * beside each step. Ticks live on the task as a list of step places counted from 0, and files
 * carry the same kind of number. A click goes from the step back up to the list, which works out
 * the new set of places and saves it through updateTask. When the whole list is ticked and the
 * task is still open, a panel offers to close it.
 */
import { Check } from 'lucide-react'
import { canEditTask, hasProof, mayIn } from '../../../model/compliance/boot'
import type { ComplianceGuide, GuideStep } from '../../../model/compliance/guide'
import { type ComplianceTask, isTaskOpen } from '../../../model/compliance/task'
import { safeHttpUrl } from '../../../model/web-address'
import { linkHost } from '../../core/links'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { useCompliance } from '../data/use-compliance'
import { closeCaution, updateTask } from '../data/use-task-update'
import { FileChip } from '../files/file-chip'
import { dropZone } from '../files/file-drops'
import { UploadButton } from '../files/upload-button'
import { ObligationLinks } from '../kit/obligation-links'
import { OfficialLink, SectionLabel } from '../kit/section-label'
import { useRuleLink } from './use-rule-link'

/**
 * Ticks and files are tied to a step by its place and not by its wording, so reordering or
 * inserting steps in a guide moves existing ticks and files onto other steps.
 */
export function GuideSteps({ task, guide }: { task: ComplianceTask; guide: ComplianceGuide }) {
  const { boot } = useCompliance()
  const { steps } = guide
  const ticked = new Set(task.sd)
  // Asks about each step rather than comparing counts, since sd could hold a place the guide no
  // longer has. An empty guide would pass as fully ticked; Roadmap avoids that by rendering this
  // only when there are steps.
  const isAllTicked = steps.every((_step, place) => ticked.has(place))
  const mayEdit = canEditTask(boot, task)

  // Toggles one place and picks the message to go with it. In a three-step guide with sd [0],
  // tick(1) saves [0, 1] and says "Step 2 done."; tick(2) after that says "All steps ticked."; a
  // second tick(0) takes 0 out and says "Step reopened."
  function tick(place: number) {
    const sd = ticked.has(place) ? task.sd.filter(one => one !== place) : [...task.sd, place]
    // Means the last one missing, not the bottom one: with 1 and 2 ticked out of three, ticking 0
    // counts as last. It must look at the new sd, as ticked still holds the state before the
    // click.
    const isLast = steps.every((_step, other) => sd.includes(other))
    const said = ticked.has(place)
      ? 'Step reopened.'
      : isLast
        ? 'All steps ticked.'
        : `Step ${place + 1} done.`
    // Sends the full list of places, which replaces the one on the task, not just the place that
    // changed.
    void updateTask(task, { sd }, said)
  }
  // Marking done isn't blocked by missing proof; the status is set either way, and only the
  // message changes to closeCaution's.
  return (
    <>
      <SectionLabel>Step by step</SectionLabel>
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
  /**
   * Undefined for those who may not edit the task, which also disables the tick button.
   */
  onTick: (() => void) | undefined
}

function Step({ step, place, task, isTicked, isLast, onTick }: StepProps) {
  const { boot } = useCompliance()
  const openRule = useRuleLink()
  // Matches on both task and place, so files uploaded for the task as a whole, with step -1, don't
  // show under a step.
  const files = boot.files.filter(file => file.task === task.id && file.step === place)
  // The checked result is used as the address, so a link that safeHttpUrl refuses isn't shown at
  // all.
  const link = safeHttpUrl(step.u)
  // An empty doc means the step asks for no paper. That hides only the upload button; files
  // already on the step are still listed.
  const mayUpload = step.doc !== '' && mayIn(boot, 'upload')
  return (
    <li
      {...dropZone}
      data-tour={place ? undefined : 'ts-steps'}
      className="relative flex gap-3 pb-5 last:pb-3"
    >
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
        aria-label={`Mark ${isTicked ? 'not done' : 'done'}: ${step.t}`}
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
