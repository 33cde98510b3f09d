/*
 * Turns a saved letter, or a reference to a passed resolution, into a paper together with what
 * still stands in its way. For a letter, the template is found by its key, the signer among the
 * people now in office, and the layout is built from the template with the writer's own changes on
 * top. Gaps are reported beside the paper and don't prevent it, so an unfinished letter can still
 * be shown.
 */
import { answerText } from '../answers'
import type { BookPerson, DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import { decidedEvents } from '../decided-events'
import type { DecisionQuestion } from '../decision'
import type { PaperLayout, PaperSpec } from '../event-paper'
import type { OfficialLetter } from '../methods'
import { unescapePaper } from '../paper-doc'
import { escapedLines } from '../paper-text'
import { certifiedCopy } from '../papers/certified-copy'
import { directorSigner } from '../papers/signers'
import { TO_ANYBODY } from '../phrases'
import type { LetterSpec } from './official-letter'
import { findLetter } from './official-letters'

export interface WrittenLetter {
  paper: PaperSpec
  /** labels of the questions that still want an answer */
  missing: string[]
  /** what else keeps it from being issued, or empty */
  blocked: string
}

/** A letter as it would go out now, and whether it may. */
export function officialLetterPaper(letter: OfficialLetter, view: BookView, today: string): WrittenLetter {
  const { template, answers, signerId } = letter
  const spec = findLetter(template)
  // A saved letter holds only the template's key, so renaming a key in a `LetterSpec` would make
  // its earlier letters end here.
  if (!spec) throw new Error(`No letter is called "${template}"`)
  const signer = letterSigners(view).find(({ id }) => id === signerId)
  const layout: PaperLayout = spec.notice
    ? { sign: { kind: 'none' } }
    : letterLayout(spec, letter, signer, view)
  // The title falls back to the template's subject for a public notice, whose layout has no
  // subject, and for a letter whose own subject is blank. `blocked` gives only the first reason
  // found: signer, then the template's check, then the address.
  return {
    paper: {
      ...DOCUMENT,
      kind: spec.kind,
      category: spec.group === 'notices' ? '' : spec.group,
      title: layout.subject || spec.subject(answers, view),
      text: spec.body(answers, view),
      layout,
    },
    missing: spec.asks.filter(ask => isOpen(ask, answers, view)).map(({ label }) => label),
    blocked:
      (spec.notice || signer ? '' : 'Choose who signs it.') ||
      spec.check?.(answers, view, today) ||
      openAddress(layout),
  }
}

/** Directors, and the secretary, who may be none. */
export const letterSigners = ({ directors, secretary }: BookView): BookPerson[] => [
  ...new Set([...directors, ...(secretary ? [secretary] : [])]),
]

const DOCUMENT = { key: 'doc', on: true, why: '' }

function letterLayout(
  spec: LetterSpec,
  { answers, ...own }: OfficialLetter,
  signer: BookPerson | undefined,
  view: BookView,
): PaperLayout {
  // Only undefined falls back to the template; a typed address replaces all its lines.
  const to = own.to === undefined ? spec.to(answers, view) : escapedLines(own.to)
  const others = (own.otherEnclosures ?? '').split('\n').map(line => line.trim())
  // `??` respects an emptied subject or list of enclosures as the writer's choice. Without a
  // signer the signature block is blank, so that the draft can still be laid out.
  return {
    to,
    subject: (own.subject ?? spec.subject(answers, view)).trim(),
    ...(to[0] !== TO_ANYBODY && { salutation: 'Dear Sir/Madam,' }),
    closing: 'Yours faithfully,',
    enclosures: [...(own.enclosures ?? spec.enclosures?.(answers, view) ?? []), ...others.filter(Boolean)],
    sign: { kind: 'letter', ...(signer ? directorSigner(view, signer) : { pid: '', name: '', title: '' }) },
  }
}

function isOpen({ key, kind, optional, show }: DecisionQuestion, answers: DecisionAnswers, view: BookView) {
  // A question that is hidden by `show` can't hold up the letter. An answer of "0" counts as
  // given, which is why amounts need `checkAmount` as well.
  if (optional || show?.(answers) === false) return false
  const answer = answerText(answers, key)
  // whoever was picked may have left the book since
  return kind === 'person' || kind === 'member' ? !view.byId.has(answer) : !answer
}

/** The book doesn't know all of every addressee: a line such as "[Taxes Zone]" is left for the writer. */
function openAddress({ to = [] }: PaperLayout) {
  // The whole line must be one bracket: "[Circle]" is open, "Circle-12" is not. A public notice
  // has no `to`, so nothing is found in it.
  const open = to.map(unescapePaper).find(line => /^\[[^\]]+\]$/.test(line))
  return open ? `Complete the address: ${open} is still open.` : ''
}

/** The copy of a resolution that was passed, whenever that was. */
export function certifiedCopyPaper(copyOf: { event: string; item: number }, view: BookView): WrittenLetter {
  const event = decidedEvents(view).find(({ id }) => id === copyOf.event)
  const item = event?.data.items[copyOf.item]
  // `passed` counts as yes unless it is false. An event that was undone isn't among the decided
  // ones, so it ends here too, with an empty paper instead of an error.
  if (!event || event.kind === 'letter' || !item || item.passed === false)
    return {
      paper: {
        ...DOCUMENT,
        kind: 'extract',
        title: 'Certified copy',
        text: '',
        layout: { sign: { kind: 'none' } },
      },
      missing: [],
      blocked: 'This resolution is no longer in force, so there is nothing to certify.',
    }
  const { kind, no, date, data } = event
  return {
    paper: {
      ...DOCUMENT,
      ...certifiedCopy({ C: view, kind, no, date, m: data.meeting }, item, item.no ?? ''),
    },
    missing: [],
    blocked: view.directors.length
      ? ''
      : 'Add the directors to the company book first: two of them sign a certified copy.',
  }
}
