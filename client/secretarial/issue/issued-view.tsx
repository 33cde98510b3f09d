/*
 * Shows the outcome of an issue: the folders, the papers with a button to open each, the notices
 * to email, the filings added and how the minutes get signed. Nearly all of it is read from the
 * result; the people to email come from the view of the book before the issue. Sections with
 * nothing to tell are left out, and a result without papers is headed as recorded instead of
 * issued.
 */
import { CircleCheck } from 'lucide-react'
import { byPaperKind } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import type { IssuedPaper, IssueResult } from '../../../model/secretarial/methods'
import { paperDate } from '../../../model/secretarial/phrases'
import { Button } from '../../ui/button'
import { Card, Row } from '../../ui/layout'
import { NoteBox } from '../../ui/note-box'
import { usePaperFile } from '../use-paper-file'
import { EmailNotices } from './email-notices'
import { useWorkToKeep } from './use-work-to-keep'

interface IssuedViewProps {
  issued: IssueResult
  /** who gets its notices */
  general: boolean
  /** the book as it was before this */
  view: BookView
  onClose(): void
}

/** What was filed, and what comes next. */
export function IssuedView({ issued, general, view, onClose }: IssuedViewProps) {
  // Sorting makes a new array, so the result that the editor holds keeps its own order.
  const papers = issued.docs.toSorted(byPaperKind)
  const minutes = papers.find(({ kind }) => kind === 'minutes')
  // Names each folder once, however many papers went into it: "A/B", "A/B" and "A/C" become "A ›
  // B" and "A › C", joined by a semicolon above the list.
  const folders = [...new Set(papers.map(({ folder }) => folder.replaceAll('/', ' › ')))]
  // The form with its own call of this hook is no longer rendered, and what was entered has been
  // issued.
  useWorkToKeep(false)
  return (
    <div className="mx-auto grid max-w-2xl gap-6 px-4 py-8 md:px-8">
      <div role="status">
        <h2 className="flex items-center gap-2 font-semibold text-lg">
          <CircleCheck aria-hidden="true" className="size-5 text-good" />
          {papers.length ? 'Issued and filed' : 'Recorded'}
        </h2>
        <p className="mt-1 text-muted text-sm">
          {papers.length
            ? `Filed in the company folder: ${folders.join('; ')}.`
            : 'It stands in the minute book.'}
        </p>
      </div>
      {papers.length > 0 && (
        <Card>
          {papers.map(paper => (
            <PaperRow key={paper.id} paper={paper} />
          ))}
        </Card>
      )}
      <EmailNotices papers={papers} general={general} view={view} />
      {issued.filings.length > 0 && (
        <section className="text-sm">
          <h3 className="mb-1.5 font-medium">Filings added to Compliance tasks</h3>
          <ul className="grid list-disc gap-1 pl-5 text-muted">
            {issued.filings.map(({ t, due }, place) => (
              <li key={`${place} ${t}`}>
                {t.replace(/^File /, '')} by {paperDate(due)}
              </li>
            ))}
          </ul>
        </section>
      )}
      {minutes && <NoteBox tone="violet">{howSigned(minutes, issued)}</NoteBox>}
      <Button variant="outline" className="justify-self-start" onClick={onClose}>
        Back to the book
      </Button>
    </div>
  )
}

/**
 * A component of its own because usePaperFile is a hook and can't be called inside the loop over
 * the papers. Each row so has its own busy state, and opening one paper doesn't disable the
 * buttons of the others.
 */
function PaperRow({ paper: { id, title } }: { paper: IssuedPaper }) {
  const { busy, open } = usePaperFile(id)
  return (
    <Row>
      <span className="min-w-0 grow text-sm">{title}</span>
      <Button variant="outline" size="sm" disabled={busy} onClick={open}>
        Open<span className="sr-only"> {title}</span>
      </Button>
    </Row>
  )
}

function howSigned(minutes: IssuedPaper, { signed }: IssueResult) {
  // Comes first, since minutes that are signed already need no further step, whatever isOut says.
  // Of the rest, those that are out wait for the chair's signature in the app, and the others are
  // signed on paper.
  if (signed) return "You chaired and signed the minutes as you issued them: they're signed and filed."
  return minutes.isOut
    ? "The chair is asked to sign the minutes in VexoKX (it's in their My work). They show as signed once they do; you'll be told."
    : 'The chair signs the printed minutes in ink (initials on every page). Then file the scan with “Signed on paper” in the minute book.'
}
