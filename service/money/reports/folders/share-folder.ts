/*
 * Lists folders for members, hands out their archives and manages the links by which an auditor
 * gets at one. A link is a record and a private key made for its id: the record holds the label,
 * the end, the stop and the downloads, the key lets the caller in. Calls by link start from the
 * caller's own record and go from there to the folder, so they take no folder id.
 */
import type { AuditFolder, SharedFolder } from '../../../../model/money/audit-folders'
import type { ChangeCall, ReadCall } from '../../../kernel/call'
import { companyDetails } from '../../../kernel/company-details'
import { linkTo } from '../../../kernel/files/file-links'
import { Files } from '../../../kernel/files/stored-file'
import { endPrivateKeysOf, makeOutsideLink } from '../../../kernel/private-keys'
import { refuse, refuseEndedLink } from '../../../kernel/refusal'
import { everyone, whoMay } from '../../../people'
import { AuditFolders, AuditLinks } from './folder-records'
import { liveLinks, standingOf } from './folder-standing'

const DAY = 86_400_000
/** A close for each month of fifteen years, and what people saved. */
const MOST_SHOWN = 200

/**
 * Newest first, each with its live links alone; those stopped or run out are left out.
 */
export function seenFolders(call: ReadCall): AuditFolder[] {
  const { nameOf } = everyone(call)
  return call
    .records(AuditFolders)
    .find({}, { by: 'at', down: true, limit: MOST_SHOWN })
    .map(({ id, asOf, file, files, missing, reason, by }) => ({
      ...{ id, as_of: asOf, standing: standingOf(call, { id, file }), files, missing, reason },
      by_name: nameOf(by),
      links: liveLinks(call, { folder: id }).map(({ id, label, by, expiresAt, downloads }) => ({
        ...{ id, label, by_name: nameOf(by), expires_at: expiresAt, downloads },
      })),
    }))
}

export function folderFile(call: ReadCall, id: string) {
  // The file is empty until the job has stored the archive, and that is refused here.
  const { file } = call.records(AuditFolders).need(id)
  return file
    ? linkTo(call, call.records(Files).need(file))
    : refuse('This folder is still being put together.')
}

export function shareFolder(
  call: ChangeCall,
  folder: string,
  { label, days }: { label: string; days: number },
) {
  // Called just for its refusal: a folder without an archive can't be shared.
  folderFile(call, folder)
  const expiresAt = new Date(call.now.getTime() + days * DAY).toISOString()
  const { id } = call
    .records(AuditLinks)
    .add({ folder, label, expiresAt, stopped: false, downloads: 0, by: call.me.id })
  // The key lasts as long as the record says: 7 days are 168 hours.
  return { url: makeOutsideLink(call, 'audit-folder', id, { hours: days * 24 }) }
}

export function stopSharing(call: ChangeCall, id: string) {
  // Ends the key and marks the record too, as the list of live links goes by the record.
  endPrivateKeysOf(call, 'audit-folder', id)
  call.records(AuditLinks).change(id, { stopped: true })
}

/** An auditor needs theirs longer than its maker may stay: somebody else answers for it, or stops it. */
export const linksToHandOver = {
  key: 'money.links',
  label: 'Auditors’ links to the books that they made',
  count: (call: ReadCall, by: string) => liveLinks(call, { by }).length,
  takers: (call: ReadCall) => whoMay(call, 'acc.folder.unlink'),
  pass(call: ChangeCall, from: string, to: string) {
    // Only live links change hands; ended ones keep the name they had.
    for (const { id } of liveLinks(call, { by: from })) call.records(AuditLinks).change(id, { by: to })
  },
}

/** The one folder that the caller's link is for. */
function ownLink(call: ReadCall) {
  const { caller } = call
  // The subject is the id of the link's record, which the key was made for. Members and unknown
  // records end in the same refusal as a stopped link.
  const link = caller.way === 'link' ? call.records(AuditLinks).get(caller.subject) : undefined
  return link && !link.stopped ? link : refuseEndedLink()
}

export function sharedFolder(call: ReadCall): SharedFolder {
  const { folder, expiresAt } = ownLink(call)
  const { asOf, files, file } = call.records(AuditFolders).need(folder)
  const { size } = call.records(Files).need(file)
  return { company: companyDetails(call).name, as_of: asOf, files, size, expires_at: expiresAt }
}

export function openShared(call: ChangeCall) {
  const { id, folder, downloads } = ownLink(call)
  // Counts each time an address is given out, whether or not the download is finished.
  call.records(AuditLinks).change(id, { downloads: downloads + 1 })
  return folderFile(call, folder)
}
