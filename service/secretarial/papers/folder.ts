/*
 * Adds, changes and withdraws papers that stand in the folder on their own. Changes and
 * withdrawals pass openPaper first, which refuses before anything is written.
 */
import { todayBd } from '../../../model/dates'
import { Documents } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { filePaper, withdrawPaper } from './file-paper'
import { Papers } from './papers'

export function uploadPaper(
  call: ChangeCall,
  { section, title, date }: { section: string; title: string; date: string },
  file: ReceivedFile,
) {
  // Without a title the file's name serves, less its last ending: "deed.v2.pdf" becomes "deed.v2".
  filePaper(
    call,
    {
      kind: 'upload',
      title: title || file.name.replace(/\.[^.]+$/, ''),
      ref: '',
      section,
      date: date || todayBd(call.now),
    },
    file,
  )
}

export function changePaper(
  call: ChangeCall,
  id: string,
  change: { title: string; section: string; date: string },
) {
  openPaper(call, id, ['upload'])
  call.records(Papers).change(id, change)
  // Title and date are kept in both records and must change together. The bare title will do, as
  // uploads have no reference for documentTitle to append.
  call.records(Documents).change(id, { title: change.title, issued: change.date })
}

export function takeOutPaper(call: ChangeCall, id: string, reason: string) {
  // A register can be withdrawn but not renamed or moved.
  openPaper(call, id, ['upload', 'register'])
  withdrawPaper(call, id, reason)
}

/** The others go with the meeting, resolution or letter that they belong to. */
function openPaper(call: ChangeCall, id: string, kinds: string[]) {
  const paper = call.records(Papers).need(id)
  if (paper.void) refuse('This paper has been withdrawn.', 'stale')
  if (!kinds.includes(paper.kind))
    refuse(
      'This paper belongs to a decision or a letter. Undo or withdraw that in the minute book.',
      'blocked',
    )
}
