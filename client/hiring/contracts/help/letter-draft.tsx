/*
 * Has a letter written from the picked kind and notes, then shows it on paper with a summary
 * above. The job hook starts on mount, and the view moves from progress to the draft once both the
 * text and its report have arrived. The contract is untouched until the button passes the text and
 * its kind to onUse.
 */
import type { AssistReport } from '../../../../model/hiring/contract-help'
import type { ContractDraft, ContractLibraryData } from '../../../../model/hiring/contracts'
import { plural } from '../../../../model/words'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { NoteBox } from '../../../ui/note-box'
import { AssistFailure, AssistFooter, AssistProgress } from './assist-frame'
import { DraftPaper } from './draft-paper'
import type { UseText } from './improve-flow'
import type { AskedLetter } from './letter-picker'
import { useAssistJob } from './use-assist-job'

interface LetterDraftProps {
  asked: AskedLetter
  contract: ContractDraft
  library: ContractLibraryData
  onUse: UseText
  onBack(): void
}

export function LetterDraft({ asked, contract, library, onUse, onBack }: LetterDraftProps) {
  // Mounting is what starts the writing. Going back unmounts this view, so a later visit starts a
  // new job with whatever is asked then.
  const { job, error } = useAssistJob({ write: asked })
  const { result, report } = job
  // Comes before the wait below; otherwise a failed job without a result would go on looking like
  // one in progress.
  if (error) return <AssistFailure message={error} onBack={onBack} />
  // The job starts out with only its progress numbers, so both parts are missing at first. This
  // check also narrows their types for the code below.
  if (!result || !report)
    return (
      <AssistProgress
        title="Vexo is writing your letter"
        note="With fields for the person's, the job's and the company's details, and everything the law asks of it."
        job={job}
      />
    )
  return (
    <div className="flex min-h-full flex-col">
      <div className="mx-auto grid w-full max-w-[780px] grow grid-cols-1 content-start gap-4 px-4 py-5">
        <About report={report} />
        <DraftPaper doc={result} contract={contract} library={library} />
      </div>
      <AssistFooter note="It goes into the editor as a draft. Undo brings back what was there.">
        <Button variant="outline" onClick={onBack}>
          Pick another
        </Button>
        <Button onClick={() => onUse({ doc: result, kind: report.kind ?? '' })}>Put it in the editor</Button>
      </AssistFooter>
    </div>
  )
}

function About({ report }: { report: AssistReport }) {
  // The lists are optional in the report. Empty defaults let the length checks below hide a part
  // without testing for undefined first, so a report with no fields, additions or placeholders
  // shows just its label, and its limits if it has them.
  const { label, fields = [], added = [], placeholders = [], limits } = report
  return (
    <div className="flex flex-wrap items-center gap-2 text-compact">
      <Badge tone="violet">{label}</Badge>
      {fields.length > 0 && (
        <Badge>
          {plural(fields.length, 'field')} {fields.length === 1 ? 'fills' : 'fill'} in for each person
        </Badge>
      )}
      {added.length > 0 && (
        <p className="basis-full text-muted">Added so nothing the law asks is missing: {added.join(', ')}</p>
      )}
      {placeholders.length > 0 && (
        <p className="basis-full text-warn">Fill in before sending: {placeholders.join(', ')}</p>
      )}
      {limits && (
        <NoteBox tone="violet" className="basis-full">
          {limits}
        </NoteBox>
      )}
    </div>
  )
}
