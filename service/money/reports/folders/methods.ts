import { z } from 'zod'
import { AUDITOR_LINK_DAYS, type AuditFolderMethods } from '../../../../model/money/audit-folders'
import { as, id } from '../../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../../kernel/method'
import { withMoney } from '../../rights'
import { makeFolder, remakeFolder } from './make-folder'
import {
  AUDIT_LINK,
  folderFile,
  openShared,
  seenFolders,
  sharedFolder,
  shareFolder,
  stopSharing,
} from './share-folder'

const inMoney = { area: 'accounting', may: 'guest' } as const
const auditor = { may: { link: AUDIT_LINK } } as const

const LINK = z.object({
  label: z.string().trim().min(2, 'Say who it is for.').max(120),
  days: z.number().refine(days => AUDITOR_LINK_DAYS.some(offered => offered === days)),
})

export const folderMethods: MethodsOf<AuditFolderMethods> = {
  'acc.folders.list': read({
    title: 'See audit folders',
    ...inMoney,
    takes: [],
    run: withMoney('admin', call => ({ items: seenFolders(call) })),
  }),
  'acc.folder.make': change({
    title: 'Save an audit folder',
    ...inMoney,
    takes: [],
    run: withMoney('admin', call => makeFolder(call, 'hand')),
  }),
  'acc.folder.remake': change({
    title: 'Try again to put an audit folder together',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('admin', remakeFolder),
  }),
  'acc.folder.zip': read({
    title: 'Download an audit folder',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('admin', folderFile),
  }),
  'acc.folder.link': danger({
    title: 'Share an audit folder with an auditor',
    ...inMoney,
    takes: [id('id'), as('link', LINK)],
    run: withMoney('admin', shareFolder),
  }),
  'acc.folder.unlink': change({
    title: 'Stop an auditor’s link',
    ...inMoney,
    takes: [id('link')],
    run: withMoney('admin', stopSharing),
  }),
  'acc.audit.get': read({
    title: 'See a shared audit folder',
    ...auditor,
    takes: [id('token')],
    run: (call, _token) => sharedFolder(call),
  }),
  'acc.audit.open': change({
    title: 'Download a shared audit folder',
    ...auditor,
    takes: [id('token')],
    run: (call, _token) => openShared(call),
  }),
}
