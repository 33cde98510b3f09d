/*
 * Files minutes that were signed on paper, in two steps. receiveScan checks the file before
 * anything is recorded; fileSignedMinutes then checks the meeting and the person, files the scan
 * as a paper of its own, ends the request for signatures and marks the meeting signed. The checks
 * come first, so a refusal leaves the records as they were.
 */
import { todayBd } from '../../../model/dates'
import type { FileData } from '../../../model/kernel/files'
import { bookView } from '../../../model/secretarial/book-view'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { contentOf, type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { stopSigning } from '../../signing'
import { companyBook } from '../book/company-book'
import { Events } from '../book/records'
import { filePaper } from '../papers/file-paper'
import { Papers } from '../papers/papers'
import { showsWholePage } from './whole-page'

export async function receiveScan(call: ReadCall, scan: FileData) {
  const received = await receiveFile(call, scan, { types: ['application/pdf', 'image/png', 'image/jpeg'] })
  // A PDF passes without this check. A picture of 1000 by 600 pixels is refused: its short side is
  // just enough, but it is wider than 1.6 times its height.
  if (received.mime.startsWith('image/') && !(await showsWholePage(await contentOf(call.company, received))))
    refuse(
      "This doesn't show a whole page of minutes. File a scan of every page, or a clear photo of one-page minutes.",
    )
  return received
}

/** The chair signed them in ink. */
export function fileSignedMinutes(call: ChangeCall, id: string, scan: ReceivedFile) {
  const event = call.records(Events).need(id)
  if (event.status !== 'held') refuse('There are no minutes of it that wait for a signature.', 'stale')
  const { byId, secretary } = bookView(companyBook(call), todayBd(call.now))
  const chair = byId.get(event.data.meeting.chairId ?? '')
  // With no chair or secretary in the book the comparison is with undefined and fails, which
  // leaves an owner to file them.
  const isTheirs = [chair, secretary].some(person => person?.personId === call.me.id)
  if (!isTheirs && call.me.role !== 'owner')
    refuse(
      'Only the chair of the meeting, the company secretary or an owner can file the signed minutes.',
      'forbidden',
    )
  const title = `Signed minutes of the ${event.title}`
  filePaper(call, { event, kind: 'signed', title, ref: '', section: 'Signed copies', date: event.date }, scan)
  // nobody is asked any more to sign what is signed
  const minutes = call
    .records(Papers)
    .find({ eventId: id })
    .find(paper => paper.kind === 'minutes' && !paper.void)
  // Clearing the request also means that hearOfSignatures finds no paper by it, should news of its
  // end come later.
  if (minutes?.request) {
    stopSigning(call, minutes.request)
    call.records(Papers).change(minutes.id, { request: undefined })
  }
  // Once the status has left 'held', a second scan is refused above and closeEvent no longer
  // cancels the meeting. Without a chair in the book, signedBy stays empty.
  call.records(Events).change(id, { status: 'signed', signedBy: chair?.name ?? '' })
}
