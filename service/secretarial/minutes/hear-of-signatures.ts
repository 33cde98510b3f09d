import type { Events as News } from '../../../model/events'
import { ownerOf, renewDocument } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { keepFile } from '../../kernel/files/keep-file'
import { receiveFile } from '../../kernel/files/receive-file'
import { job } from '../../kernel/job'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { signedPaper } from '../../signing'
import { BookPeople, Events } from '../book/records'
import { Papers } from '../papers/papers'

/** A paper that was out for signature came back, or nobody is asked any more. */
export function hearOfSignatures(call: ChangeCall, { request, status }: News['signing.ended']) {
  const paper = call.records(Papers).first({ request })
  // one that somebody declined to sign shows it
  if (!paper || status === 'declined') return
  call.records(Papers).change(paper.id, { request: undefined })
  // withdrawn ones may have been recorded anew since
  if (status === 'done' && paper.kind === 'minutes' && !paper.void) markSigned(call, paper.eventId)
  if (status === 'cancelled' && !paper.void)
    call.later(signInInk, { paper: paper.id, request }, { key: paper.id })
}

function markSigned(call: ChangeCall, id: string) {
  const { status, data } = call.records(Events).need(id)
  if (status !== 'held') return
  const chair = call.records(BookPeople).get(data.meeting.chairId ?? '')
  call.records(Events).change(id, { status: 'signed', signedBy: chair?.name ?? '' })
}

/** Writes it anew with blank places in place of those that awaited somebody. */
export const signInInk = job('cosec.ink', {
  async prepare(call, { paper, request }: { paper: string; request: string }) {
    const { title } = call.records(Papers).need(paper)
    return receiveFile(call, await paperPdf(signedPaper(call, request), title, call.now))
  },
  run(call, { paper }) {
    if (call.records(Papers).need(paper).void) return
    const { id: file } = keepFile(call, call.prepared, { owner: ownerOf(paper) })
    renewDocument(call, paper, file)
  },
})
