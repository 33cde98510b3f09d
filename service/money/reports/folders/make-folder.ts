import { todayBd } from '../../../../model/dates'
import { MOST_SAVED } from '../../../../model/money/audit-folders'
import type { ChangeCall } from '../../../kernel/call'
import { dropFile } from '../../../kernel/files/keep-file'
import { refuse } from '../../../kernel/refusal'
import { needBooks } from '../../books'
import { AuditFolders } from './folder-records'
import { liveLinks, standingOf } from './folder-standing'
import { packFolder } from './pack-folder'

/** Files the books as they stand today; the archive follows on a thread where nobody waits for it. */
export function makeFolder(call: ChangeCall, reason: 'close' | 'hand', asOf = todayBd(call.now)) {
  needBooks(call)
  if (reason === 'hand') makeRoom(call)
  const { id } = call.records(AuditFolders).add({
    ...{ asOf, reason, file: '', files: 0, missing: 0 },
    ...{ by: call.caller.way === 'member' ? call.me.id : '', at: call.now.toISOString() },
  })
  pack(call, id)
}

const pack = (call: ChangeCall, folder: string) =>
  call.inSteps(packFolder, [{ folder }], {
    key: folder,
    tell: call.caller.way === 'member' ? call.me.id : '',
  })

/** Each holds a year's papers once more: those of a close stay, what people save between them makes room. */
function makeRoom(call: ChangeCall) {
  const saved = call
    .records(AuditFolders)
    .find({}, { by: 'at' })
    .filter(({ reason }) => reason === 'hand')
  if (saved.some(folder => standingOf(call, folder) === 'making'))
    refuse('A folder is being put together already. Save the next one once it is there.')
  if (saved.length < MOST_SAVED) return
  const oldest =
    saved.find(({ id }) => !liveLinks(call, { folder: id }).length) ??
    refuse(`All ${MOST_SAVED} saved folders are shared. Stop the links of one to make room.`)
  if (oldest.file) dropFile(call, oldest.file)
  call.records(AuditFolders).remove(oldest.id)
}

/** One that couldn't be put together is tried anew. */
export function remakeFolder(call: ChangeCall, id: string) {
  if (standingOf(call, call.records(AuditFolders).need(id)) === 'failed') pack(call, id)
}
