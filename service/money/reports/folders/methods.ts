/*
 * Declares the calls on audit folders: for each its title, who may make it, how its arguments are
 * checked and what runs. Members with the finance right list, make, download and share folders,
 * while the holder of an auditor's link reaches just the last two calls.
 */
import { z } from 'zod'
import { AUDITOR_LINK_DAYS, type AuditFolderMethods } from '../../../../model/money/audit-folders'
import { FINANCE } from '../../../../model/money/rights'
import { as, id } from '../../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../../kernel/method'
import { makeFolder, remakeFolder } from './make-folder'
import { folderFile, openShared, seenFolders, sharedFolder, shareFolder, stopSharing } from './share-folder'

/**
 * Lets in callers by a link of this kind; it has to be the same word that sharing makes the link
 * with.
 */
const auditor = { link: 'audit-folder' } as const

/**
 * The label is trimmed before it is measured, so spaces alone don't pass. The days must be among
 * those on offer.
 */
const LINK = z.object({
  label: z.string().trim().min(2, 'Say who it is for.').max(120),
  days: z.number().refine(days => AUDITOR_LINK_DAYS.some(offered => offered === days)),
})

export const folderMethods: MethodsOf<AuditFolderMethods> = {
  'acc.folders.list': read({
    title: 'See audit folders',
    may: FINANCE,
    takes: [],
    run: call => ({ items: seenFolders(call) }),
  }),
  'acc.folder.make': change({
    title: 'Save an audit folder',
    may: FINANCE,
    takes: [],
    // The reason is fixed here, so folders made by this call fall under the limit on saved ones.
    run: call => makeFolder(call, 'hand'),
  }),
  'acc.folder.remake': change({
    title: 'Try again to put an audit folder together',
    may: FINANCE,
    takes: [id('id')],
    run: remakeFolder,
  }),
  'acc.folder.zip': read({
    title: 'Download an audit folder',
    may: FINANCE,
    takes: [id('id')],
    run: folderFile,
  }),
  'acc.folder.link': danger({
    title: 'Share an audit folder with an auditor',
    may: FINANCE,
    takes: [id('id'), as('link', LINK)],
    run: shareFolder,
  }),
  'acc.folder.unlink': change({
    title: 'Stop an auditor’s link',
    may: FINANCE,
    takes: [id('link')],
    run: stopSharing,
  }),
  'acc.audit.get': read({
    title: 'See a shared audit folder',
    may: auditor,
    takes: [id('token')],
    // The folder is found by the caller's own link, so the token isn't needed again.
    run: (call, _token) => sharedFolder(call),
  }),
  'acc.audit.open': change({
    title: 'Download a shared audit folder',
    may: auditor,
    takes: [id('token')],
    run: (call, _token) => openShared(call),
  }),
}
