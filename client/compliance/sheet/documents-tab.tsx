/*
 * Gathers the files that belong to a task and offers the ways to add more, by upload or by asking
 * someone. Files are picked out of the shared boot data by task id, so nothing is fetched here.
 * The guide's list of papers is then matched by name against the task's own files to show what is
 * still wanting. Files of other tasks under the same rule are listed last, and each action appears
 * only with the matching right.
 */
import { type ComplianceFile, mayIn } from '../../../model/compliance/boot'
import type { ComplianceTask } from '../../../model/compliance/task'
import { normText } from '../../../model/words'
import { SalaryTdsFileNote } from '../../payroll'
import { CheckCircle } from '../../ui/check-circle'
import { ActionButton } from '../../ui/form/action-button'
import { InfoPopover } from '../../ui/form/info-popover'
import { useCompliance } from '../data/use-compliance'
import { FileChip } from '../files/file-chip'
import { dropZone } from '../files/file-drops'
import { FileRows } from '../files/file-row'
import { UploadButton } from '../files/upload-button'
import { Hint, SectionLabel } from '../kit/section-label'
import type { OpenedTask } from './use-task-detail'

/** What shows that a filing was made. */
export function DocumentsTab({ task, detail }: { task: ComplianceTask; detail: OpenedTask }) {
  const { boot, setOverlay } = useCompliance()
  const { files, tasks, maxMb } = boot
  const own = files.filter(file => file.task === task.id)
  // Tasks that share this task's rid, itself left out. The check that rid is filled matters:
  // without it, tasks with no rule would all count as siblings of one another. With tasks A and B
  // under one rule and C under none, opening A gives only B, and opening C gives an empty set.
  const siblings = new Set(
    tasks.flatMap(({ id, rid }) => (rid && rid === task.rid && id !== task.id ? id : [])),
  )
  const earlier = files.filter(file => siblings.has(file.task))
  // Decides both the button and the drop handlers: spreading false adds no props, so without the
  // right the box takes no dropped file. The general upload goes out with an empty doc and step
  // -1, a number that can't equal a step's place in GuideSteps.
  const mayUpload = mayIn(boot, 'upload')
  return (
    <>
      {mayIn(boot, 'payroll') && <SalaryTdsFileNote task={task} />}
      {(mayUpload || mayIn(boot, 'ask')) && (
        <div
          {...(mayUpload && dropZone)}
          data-tour="ts-upload"
          className="flex flex-wrap items-center gap-3 rounded-lg border border-line-strong border-dashed p-4"
        >
          {mayUpload && (
            <>
              <UploadButton
                size="default"
                label="Upload a document"
                to={{ task: task.id, doc: '', step: -1 }}
              />
              <span className="flex items-center gap-1 text-compact text-muted">
                Up to {maxMb} MB
                <InfoPopover label="About uploads">
                  PDF, photo or office file, up to {maxMb} MB. It's kept with the task and in Documents. On a
                  computer, you can also drag a file here.
                </InfoPopover>
              </span>
            </>
          )}
          {mayIn(boot, 'ask') && (
            <ActionButton className="ml-auto" onClick={() => setOverlay({ kind: 'ask', task: task.id })}>
              Ask someone
            </ActionButton>
          )}
        </div>
      )}
      <PapersToKeep task={task} papers={detail.guide?.docs ?? []} own={own} />
      <SectionLabel>Files on this task</SectionLabel>
      {own.length ? (
        <FileRows files={own} />
      ) : (
        <Hint>
          Nothing uploaded yet. Challans, acknowledgements, signed letters and certificates belong here.
        </Hint>
      )}
      {earlier.length > 0 && (
        <>
          <SectionLabel>From earlier periods</SectionLabel>
          <FileRows files={earlier} withTask />
        </>
      )}
    </>
  )
}

/**
 * The checklist of papers named by the guide. It draws nothing when the guide names none or isn't
 * there, as the caller then passes an empty list.
 */
function PapersToKeep({
  task,
  papers,
  own,
}: {
  task: ComplianceTask
  papers: string[]
  own: ComplianceFile[]
}) {
  const { boot } = useCompliance()
  if (!papers.length) return null
  // Compares names after normText on both sides, so a paper can have several files. The heading
  // counts papers, not files: three papers with two files on the first and none on the others
  // reads "1 of 3".
  const kept = (paper: string) => own.filter(({ doc }) => normText(doc) === normText(paper))
  return (
    <>
      <SectionLabel aside={`${papers.filter(paper => kept(paper).length).length} of ${papers.length}`}>
        Keep these for this task
      </SectionLabel>
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {papers.map((paper, place) => {
          const files = kept(paper)
          // The paper's name is the row key, so names must differ within a guide. The upload
          // button passes that same name as doc, which is what kept looks for, and it goes away
          // once one file matches.
          return (
            <li
              key={paper}
              {...dropZone}
              data-tour={place ? undefined : 'ts-keep'}
              className="flex flex-wrap items-center gap-x-3 gap-y-1.5 px-3 py-2.5 text-sm"
            >
              <CheckCircle checked={files.length > 0} tone="good" outline />
              <span className="min-w-32 grow basis-0">{paper}</span>
              {files.map(file => (
                <FileChip key={file.id} file={file} />
              ))}
              {!files.length && mayIn(boot, 'upload') && (
                <UploadButton quiet label="Upload" to={{ task: task.id, doc: paper, step: -1 }} />
              )}
            </li>
          )
        })}
      </ul>
    </>
  )
}
