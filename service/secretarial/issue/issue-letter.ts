/*
 * Issues official letters and certified copies in two steps, as decisions are. The reading step
 * checks the request and has one paper written, and the changing step enters it in the book as an
 * event of kind 'letter' and files it. The version of the book travels between them, and the
 * second step throws Outdated if it has changed.
 */
import { todayBd } from '../../../model/dates'
import { bookView } from '../../../model/secretarial/book-view'
import type { IssueResult, LetterRequest } from '../../../model/secretarial/methods'
import {
  certifiedCopyPaper,
  officialLetterPaper,
} from '../../../model/secretarial/official-letters/letter-paper'
import { findLetter } from '../../../model/secretarial/official-letters/official-letters'
import { renderPaper } from '../../../model/secretarial/render-paper'
import { inkSignersOf } from '../../../model/secretarial/sign-blocks'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Outdated, refuse } from '../../kernel/refusal'
import { illustratedBook } from '../book/company-book'
import { Events } from '../book/records'
import { CODES, nextReferences } from '../papers/references'
import { fileWritten } from './file-papers'
import { bookVersion, type Written, writePapers } from './write-papers'

/**
 * copyOf is the id of the event that a certified copy was taken from, and is left out for a
 * letter.
 */
interface WrittenLetter {
  papers: Written[]
  version: number
  copyOf?: string
}

/** Writes an official letter, a notice or a certified copy, as the screen showed it. */
export async function writeLetter(call: ReadCall, request: LetterRequest): Promise<WrittenLetter> {
  // A certified copy has no template, so only a letter is looked up.
  if ('template' in request && !findLetter(request.template)) refuse('There is no such letter.', 'notfound')
  const version = bookVersion(call)
  const today = todayBd(call.now)
  const view = bookView(illustratedBook(call), today)
  const { paper, missing, blocked } =
    'copyOf' in request ? certifiedCopyPaper(request.copyOf, view) : officialLetterPaper(request, view, today)
  // What is still to fill in is told before what blocks the paper, so a request with both faults
  // hears of the first.
  if (missing.length) refuse(`Fill in: ${missing.join(', ')}.`)
  if (blocked) refuse(blocked)

  const { seal, letterhead, body } = request
  const [{ ref = '' } = {}] = nextReferences(call, [CODES.letter])
  const { key, kind, title, category } = paper
  const draw = () => renderPaper({ paper, view, ref, date: today, seal, letterhead, body })
  const inInk = inkSignersOf(paper.layout.sign)
  const toWrite = { key, kind, title, category, ref, date: today, inInk, draw }
  const papers = await writePapers(call, [toWrite], request)
  return { papers, version, ...('copyOf' in request && { copyOf: request.copyOf.event }) }
}

export function issueLetter(call: ChangeCall, { papers, version, copyOf }: WrittenLetter): IssueResult {
  if (version !== bookVersion(call)) throw new Outdated()
  const [{ title = '' } = {}] = papers
  // One more than the letter events found: with two in the book the next is 3. Numbers stay
  // distinct only while a withdrawn letter keeps its event.
  const no =
    call
      .records(Events)
      .find()
      .filter(({ kind }) => kind === 'letter').length + 1
  // It counts as issued at once, with no items or filings, because a letter decides nothing.
  const event = call.records(Events).add({
    kind: 'letter',
    no,
    title,
    date: todayBd(call.now),
    status: 'issued',
    data: { items: [], meeting: {} },
    at: call.now.toISOString(),
    by: call.me.id,
    filings: [],
    changes: [],
    ...(copyOf && { copyOf }),
  })
  return { eventId: event.id, no, filings: [], signed: false, ...fileWritten(call, event, papers) }
}
