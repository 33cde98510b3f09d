/*
 * Holds the screen on which a decision is edited, previewed and issued. The editing hook yields
 * the draft and the pack of papers that belongs to it; the choice of papers, the letterhead and
 * the signing plan are kept beside it, and the form and the preview read these same objects. One
 * obstacle, derived from them, decides whether the footer's button issues or explains. Once there
 * is an issued result, a view of that result takes the place of the form.
 */
import { useMemo, useRef, useState } from 'react'
import { bookView } from '../../../model/secretarial/book-view'
import type { PaperSpec } from '../../../model/secretarial/event-paper'
import { isGeneral } from '../../../model/secretarial/issue/draft'
import { END_NEEDED } from '../../../model/secretarial/issue/obstacle'
import type { IssueRequest } from '../../../model/secretarial/methods'
import { ordinal } from '../../../model/secretarial/phrases'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FullScreenDialog } from '../../ui/full-screen-dialog'
import { useAddPerson } from '../book/use-add-person'
import type { DecisionStart, EditorProps } from '../late-editors'
import { type DecisionDraft, isRecording } from './decision-draft'
import { DecisionForm } from './decision-form'
import { IssueFooter } from './issue-footer'
import { IssuedView } from './issued-view'
import { obstacleOf } from './obstacle-of'
import { PackView } from './pack/pack-view'
import { useChosenPapers } from './pack/use-chosen-papers'
import { useDecisionEditor } from './use-decision-editor'
import { useIssuing } from './use-issuing'
import { useLetterheadChoice } from './use-letterhead-choice'
import { useSigningPlan } from './use-signing-plan'

/** Where every decision of the directors or the members is prepared, and its papers are issued. */
export function DecisionEditor(props: EditorProps<DecisionStart>) {
  const { book, today, onClose, onDone, picsFailed, onRetryPictures } = props
  const { busy, issued, issue, isOut } = useIssuing({
    send: (request: IssueRequest) => rpc('cosec.issue', request),
    sentForSigning: count =>
      count === 1
        ? "Sent for signing. The document is ready once everyone has signed; you'll be told."
        : `Sent for signing. ${count} documents are ready once everyone has signed; you'll be told.`,
    onIssued: onDone,
  })
  // The second argument turns true as soon as the request is out or a result is there, so
  // useIssuing has to run first.
  const editing = useDecisionEditor(props, isOut || Boolean(issued))
  const { draft, pack, seal } = editing
  // Rebuilt only when the book or the day changes, not with each edit of the draft.
  const now = useMemo(() => bookView(book, today), [book, today])
  const papers = useChosenPapers(pack.papers)
  const letterhead = useLetterheadChoice()
  const signing = useSigningPlan(now)
  // A count and not a flag: a second press while the end is still missing gives the meeting step a
  // new value again, where a flag would stay true and change nothing.
  const [endAsked, setEndAsked] = useState(0)
  const pages = useRef<HTMLDivElement>(null)

  const { addPerson, personSheet } = useAddPerson(editing.onPerson)
  const show = ({ key }: PaperSpec) => {
    papers.show(key)
    // on narrow screens they stand below the form
    pages.current?.scrollIntoView({ block: 'start' })
  }
  // Worked out anew in every render, so it can't lag behind an edit. When it is undefined, the
  // footer's button calls issueAll.
  const obstacle = obstacleOf({ pack, papers, signing, today, addPerson, onShow: show })
  const issueAll = () => {
    editing.holdBook()
    // The draft is spread first, so the fields named after it win over any of the same name. Only
    // chosen papers are sent: of four in the pack with one left out, three go, each with its key
    // and its current wording.
    return issue({
      ...pack.draft,
      no: pack.context.no,
      certs: pack.context.certs,
      meeting: pack.context.m,
      papers: papers.chosen.map(paper => ({ key: paper.key, body: papers.wordingFor(paper).body })),
      seal,
      letterhead: letterhead.choice,
      asks: signing.asks,
    })
  }

  // Both returns use it, so the dialog keeps its heading when the result replaces the form. The
  // number from the result wins over the one in the pack: had the pack said 7 and the result 8, a
  // new circular's title would change to No. 8.
  const frame = {
    open: true,
    onClose,
    title: titleOf(draft, issued?.no ?? pack.context.no),
    subtitle: now.legal,
  }
  // This return must stay below all hooks, because React needs them to run in the same order in
  // every render.
  if (issued)
    return (
      <FullScreenDialog
        {...frame}
        footer={
          <Button className="ml-auto max-sm:w-full" onClick={onClose}>
            Done
          </Button>
        }
      >
        <IssuedView issued={issued} general={isGeneral(draft.kind)} view={editing.view} onClose={onClose} />
      </FullScreenDialog>
    )
  return (
    <FullScreenDialog
      {...frame}
      side={
        <DecisionForm
          editing={editing}
          papers={papers}
          letterhead={letterhead}
          signing={signing}
          endAsked={endAsked}
          onShow={show}
          onPictures={onRetryPictures}
        />
      }
      footer={
        <IssueFooter
          count={papers.chosen.length}
          isPaperless={!pack.papers.length}
          obstacle={obstacle}
          example={book.refExample}
          pictures={{ loaded: book.pictures, failed: picsFailed, onRetry: onRetryPictures }}
          busy={busy}
          onClose={onClose}
          onIssue={issueAll}
          onBlocked={() => obstacle?.text === END_NEEDED && setEndAsked(endAsked + 1)}
        />
      }
    >
      <div ref={pages}>
        <PackView
          pack={pack}
          papers={papers}
          letterhead={letterhead.choice}
          signing={signing}
          today={today}
        />
      </div>
      {personSheet}
    </FullScreenDialog>
  )
}

/**
 * An event that is already there is named by its own title, and its number isn't used. Without one
 * the kind and the number make the title: a circular with 12 reads "Resolution by circulation No.
 * 12", while a meeting shows its number as an ordinal in brackets.
 */
function titleOf(draft: DecisionDraft, no: number) {
  const { kind, event } = draft
  if (event) return `${isRecording(draft) ? 'Record' : 'Fix and record again'}: ${event.title}`
  return kind === 'circular' ? `${KINDS[kind]} No. ${no}` : `${KINDS[kind]} (${ordinal(no)})`
}

const KINDS = {
  board: 'Board meeting',
  circular: 'Resolution by circulation',
  agm: 'Annual General Meeting',
  egm: 'Extraordinary General Meeting',
}
