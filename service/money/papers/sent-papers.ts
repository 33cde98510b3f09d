import type { Events } from '../../../model/events'
import type { RecordLink } from '../../../model/money/papers'
import { Documents } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { linkPaper } from './record-papers'

/** A paper that Money asked somebody for is the company's, and goes straight to what needs it. */
export function takeSentPaper(call: ChangeCall, { document, need }: Events['document.sent']) {
  if (!need.startsWith('acc_')) return
  call
    .records(Documents)
    .change(document, { personId: '', module: 'accounting', access: 'owners', status: 'filed' })
  linkPaper(call, need as RecordLink, { doc_id: document }, undefined)
}
