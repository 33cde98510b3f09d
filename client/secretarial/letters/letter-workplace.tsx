/*
 * Holds the full-screen dialog in which a letter is written and then shown as issued. Until
 * useIssuing has a result, the caller's form stands beside a live preview, with the footer below;
 * after that the same dialog lists what was filed. The caller supplies the paper, its wording and
 * the request. The choices in look.chosen go into both the preview and the request, so the two
 * agree.
 */
import type { ReactNode } from 'react'
import type { BookPerson } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import type { WantedLetter } from '../../../model/secretarial/methods'
import type { WrittenLetter } from '../../../model/secretarial/official-letters/letter-paper'
import { renderPaper } from '../../../model/secretarial/render-paper'
import { Button } from '../../ui/button'
import { FullScreenDialog } from '../../ui/full-screen-dialog'
import { PaperPages } from '../../ui/paper/paper-pages'
import { PaperView } from '../issue/paper-view'
import { SIGNATURE_NEEDED } from '../issue/use-signing-plan'
import type { Wording } from '../issue/wording'
import type { EditorProps } from '../late-editors'
import { IssuedLetter } from './issued-letter'
import { LetterFooter } from './letter-footer'
import { useIssuing } from './use-issuing'
import type { Look } from './use-look'

interface LetterToIssue extends WrittenLetter {
  wording: Wording
  /**
   * What goes to the service, before the look and the edited text are added.
   */
  request: WantedLetter
}

/**
 * The form arrives ready-made as side, so the props that only a form needs are left out; the day
 * is read from view.today.
 */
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
  // The caller's onDone runs as soon as the letter is filed, while closing is left to onClose.
  const { busy, issued, issue } = useIssuing(onDone)
  const frame = { open: true, onClose, title, subtitle: view.legal }
  // Nothing here clears the result, so another letter needs this component mounted afresh.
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
  // In the request the later parts win: the look goes over the letter, and the body comes last so
  // that text edited by hand is what gets issued.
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
          <PaperPages paper={drawn(letter, view, look)} />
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

/**
 * Gives the one reason to show, or an empty string, which the footer takes as free to issue. Gaps
 * come first: Bank and Branch missing gives "Fill in: Bank, Branch." Signatures are looked at only
 * when nothing is missing or blocked.
 */
function obstacleOf({ paper, missing, blocked }: LetterToIssue, { signing }: Look) {
  if (missing.length) return `Fill in: ${missing.join(', ')}.`
  return blocked || (signing.lacksSignature([paper]) ? SIGNATURE_NEEDED : '')
}

/**
 * The body comes from the wording and not from the paper, so edits show at once. The number is
 * given only on issue, so the reference has gaps: "PADMA/BM/2026/14" is shown as "PADMA/…/2026/…".
 */
const drawn = ({ paper, wording }: LetterToIssue, view: BookView, { signing, chosen }: Look) =>
  signing.shown(
    renderPaper({
      ...chosen,
      paper,
      body: wording.body,
      view,
      ref: referenceToCome(view.b.refExample),
      date: view.today,
    }),
  )

/** "PADMA/…/2026/…" */
const referenceToCome = (example: string) => example.replace('/BM/', '/…/').replace(/\d+$/, '…')
