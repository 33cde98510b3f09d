/*
 * Turns a fully signed paper into a filed document, in a job that the last signature queues. First
 * prepare makes the PDF, then run keeps it as a file, renews or adds the document, and moves the
 * request from 'signed' to 'done' before it announces signing.ended. While a request is still
 * 'signed', finishRequest can queue the same job again.
 */
import { todayBd } from '../../model/dates'
import { signsInInk } from '../../model/signing/signing'
import { Documents, fileDocument, linkDocument, renewDocument } from '../documents'
import type { ChangeCall } from '../kernel/call'
import { keepFile } from '../kernel/files/keep-file'
import { receiveFile } from '../kernel/files/receive-file'
import { nameOfPdf } from '../kernel/files/stored-file'
import { job } from '../kernel/job'
import { paperPdf } from '../kernel/pdf/paper-pdf'
import { refuse } from '../kernel/refusal'
import { notify } from '../notify'
import { partysRequest, SignRequests } from './sign-requests'
import { signedPaper } from './signed-paper'

/** Written here, from the paper that was kept for signing. */
export const fileSigned = job('signing.file', {
  async prepare(call, { request }: { request: string }) {
    const { title, filing } = call.records(SignRequests).need(request)
    // A PDF that replaces a document's file takes its name from that file, otherwise from the
    // title of the request.
    const replaced = filing.id && call.records(Documents).get(filing.id)?.file
    const name = replaced ? nameOfPdf(call, replaced) : title
    return receiveFile(call, await paperPdf(signedPaper(call, request), name, call.now))
  },
  run(call, { request: id }) {
    const { title, status, by, filing, link, isOneOfMany, inInk = [] } = call.records(SignRequests).need(id)
    // A second run for the same request finds it 'done' and stops here, so the paper isn't filed
    // twice.
    if (status !== 'signed') return
    const file = keepFile(call, call.prepared, { owner: `sign:${id}` }).id
    const replaced = filing.id && call.records(Documents).get(filing.id)
    // For a new document, filing is spread after title and issued, so values of its own win over
    // these two.
    const { id: document } = replaced
      ? renewDocument(call, replaced.id, file)
      : fileDocument(call, { title, issued: todayBd(call.now), ...filing, file })
    if (link) linkDocument(call, document, link)
    call.records(SignRequests).change(id, { status: 'done', file })
    call.tell('signing.ended', { request: id, link, status: 'done', document })
    if (isOneOfMany) return
    notify(call, {
      to: by,
      kind: 'documents',
      event: 'sign.answered',
      text: inInk.length
        ? `Signed here and filed: ${title}. ${signsInInk(inInk)}`
        : `Signed by everyone and filed: ${title}`,
      link: `sign?id=${id}`,
    })
  },
})

export function finishRequest(call: ChangeCall, id: string) {
  if (partysRequest(call, id).request.status !== 'signed') refuse('There is nothing left to file.', 'stale')
  call.later(fileSigned, { request: id }, { key: id })
}
