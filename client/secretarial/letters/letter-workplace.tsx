import type { ReactNode } from 'react'
import type { BookPerson } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import type { LetterRequest, WantedLetter } from '../../../model/secretarial/methods'
import type { WrittenLetter } from '../../../model/secretarial/official-letters/letter-paper'
import { renderPaper } from '../../../model/secretarial/render-paper'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FullScreenDialog } from '../../ui/full-screen-dialog'
import { PaperPages } from '../../ui/paper/paper-pages'
import { PaperView } from '../issue/paper-view'
import { referenceToCome } from '../issue/reference-to-come'
import { useIssuing } from '../issue/use-issuing'
import { SIGNATURE_NEEDED } from '../issue/use-signing-plan'
import type { Wording } from '../issue/wording'
import type { EditorProps } from '../late-editors'
import { IssuedLetter } from './issued-letter'
import { LetterFooter } from './letter-footer'
import type { Look } from './use-look'

interface LetterToIssue extends WrittenLetter {
  wording: Wording
  request: WantedLetter
}

interface LetterWorkplaceProps extends Omit<EditorProps<unknown>, 'start' | 'today' | 'onPerson'> {
  title: string
  view: BookView
  look: Look
  /** none until one is chosen */
  letter: LetterToIssue | undefined
  /** who usually gets it by e-mail */
  recipients?: BookPerson[]
  /** the form */
  side: ReactNode
}

/** A form at the left, and the letter that comes of it; then what was issued. */
export function LetterWorkplace(props: LetterWorkplaceProps) {
  const { title, view, look, letter, recipients = [], side, onClose, onDone } = props
  const { busy, issued, issue } = useIssuing({
    send: (request: LetterRequest) => rpc('cosec.letter.issue', request),
    sentForSigning: () => "Sent for signing. It's ready once everyone has signed; you'll be told.",
    onIssued: onDone,
  })
  const frame = { open: true, onClose, title, subtitle: view.legal }
  if (issued)
    return (
      <FullScreenDialog
        {...frame}
        footer={
          <Button className="ml-auto" onClick={onClose}>
            Done
          </Button>
        }
      >
        <IssuedLetter issued={issued} recipients={recipients} />
      </FullScreenDialog>
    )
  return (
    <FullScreenDialog
      {...frame}
      side={side}
      footer={
        letter && (
          <LetterFooter
            {...props}
            letter={letter}
            obstacle={obstacleOf(letter, look)}
            busy={busy}
            onIssue={() => issue({ ...letter.request, ...look.chosen, body: letter.wording.body })}
          />
        )
      }
    >
      {letter ? (
        <PaperView title={letter.paper.title} wording={letter.wording}>
          <LetterPages letter={letter} view={view} look={look} />
        </PaperView>
      ) : (
        <p className="px-4 py-24 text-center text-muted text-sm">
          Pick a letter <span className="max-lg:hidden">on the left</span>
          <span className="lg:hidden">above</span>.
        </p>
      )}
    </FullScreenDialog>
  )
}

function obstacleOf({ paper, missing, blocked }: LetterToIssue, { signing }: Look) {
  if (missing.length) return `Fill in: ${missing.join(', ')}.`
  return blocked || (signing.lacksSignature([paper]) ? SIGNATURE_NEEDED : '')
}

interface LetterPagesProps {
  letter: LetterToIssue
  view: BookView
  look: Look
}

function LetterPages({ letter: { paper, wording }, view, look: { signing, chosen } }: LetterPagesProps) {
  const ref = referenceToCome(view.b.refExample)
  const page = renderPaper({ ...chosen, paper, body: wording.body, view, ref, date: view.today })
  return <PaperPages paper={signing.shown(page)} />
}
