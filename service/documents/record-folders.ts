/*
 * Builds the folder tree of a person's record by laying a company's stored changes over a fixed
 * first set, and takes in new changes to it. A first folder needs no stored record until somebody
 * changes it; a record whose id is no first key is a subfolder of the company's own. The tree
 * stays two levels deep, so placing a paper or writing its path looks up a single parent. Both
 * work on the finished list, where other names and hidden marks are already applied.
 */
import { type FolderChange, OTHER_FOLDER, type RecordFolder } from '../../model/documents/records'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { kind } from '../kernel/store/kind'

type Folder = Omit<RecordFolder, 'count'>

/** What every company begins with; top folders with their subfolders after them. */
const FIRST_FOLDERS: Folder[] = [
  { key: 'employment', label: 'Employment', hint: 'Contracts, agreements and job letters' },
  {
    key: 'contracts',
    parent: 'employment',
    label: 'Contracts',
    hint: 'Offers, contracts and signed agreements',
  },
  {
    key: 'job_changes',
    parent: 'employment',
    label: 'Job changes',
    hint: 'Promotions, transfers and confirmations',
  },
  { key: 'identity', label: 'Identity', hint: 'ID scans, CVs and degrees' },
  { key: 'id_scans', parent: 'identity', label: 'ID scans', hint: 'NID and passport scans' },
  { key: 'background', parent: 'identity', label: 'Background', hint: 'CVs, degrees and references' },
  { key: 'pay', label: 'Pay', hint: 'Payslips, pay letters and tax papers' },
  { key: 'payslips', parent: 'pay', label: 'Payslips', hint: 'Slips of each month’s pay' },
  { key: 'pay_changes', parent: 'pay', label: 'Pay changes', hint: 'Letters about raises and bonuses' },
  { key: 'tax', parent: 'pay', label: 'Tax', hint: 'Tax certificates and returns' },
  { key: 'performance', label: 'Performance', hint: 'Reviews and warnings' },
  { key: 'reviews', parent: 'performance', label: 'Reviews', hint: 'Appraisals and reviews' },
  { key: 'warnings', parent: 'performance', label: 'Warnings', hint: 'Warnings and their answers' },
  { key: 'training', label: 'Training', hint: 'Certificates and course papers' },
  { key: 'certificates', parent: 'training', label: 'Certificates', hint: 'Certificates of courses' },
  { key: 'leave', label: 'Leave', hint: 'Medical certificates and leave papers' },
  { key: 'exit', label: 'Exit', hint: 'Resignations, clearances and experience letters' },
  { key: OTHER_FOLDER, label: 'Other', hint: 'Papers of every other kind' },
]

/** What a company made of them: by key other names, hidden ones, and subfolders of its own. */
export const FolderChanges = kind<Partial<Omit<Folder, 'key'>>>('record_folder', {
  area: 'people',
  history: true,
})

/** The folders that everybody's record has. */
export function recordFolders(call: ReadCall): Folder[] {
  const changes = call.records(FolderChanges).find()
  const isFirst = (key: string) => FIRST_FOLDERS.some(folder => folder.key === key)
  const first = FIRST_FOLDERS.map(folder => {
    // The first label gives way only to a stored one, so a change that merely hides a folder keeps
    // its name. A stored hidden: false leaves the key out altogether.
    const { label = folder.label, hidden } = changes.find(({ id }) => id === folder.key) ?? {}
    return { ...folder, label, ...(hidden && { hidden }) }
  })
  const own = changes
    .filter(({ id }) => !isFirst(id))
    .map(({ id, label = '', parent, hidden }) => ({ key: id, label, parent, ...(hidden && { hidden }) }))
  // Own subfolders come right after their parent and before its first ones: Training, Licences,
  // Certificates. One whose parent is not a first folder would be left out.
  return first.flatMap(folder => [folder, ...own.filter(({ parent }) => parent === folder.key)])
}

export function changeFolders(call: ChangeCall, change: FolderChange) {
  const folders = recordFolders(call)
  const changes = call.records(FolderChanges)
  const find = (key: string) =>
    folders.find(folder => folder.key === key) ?? refuse('There is no such folder.', 'notfound')
  if ('parent' in change) {
    // Keeps the tree at two levels: recordFolders hangs own folders under first ones only, so a
    // deeper one would not show.
    if (find(change.parent).parent) refuse('A subfolder has no folders of its own.')
    changes.add(change)
    return
  }
  const { key, ...fields } = change
  // Renaming Other passes, but a change that carries hidden, even as false, is refused, since
  // shownFolder falls back on this folder.
  if ('hidden' in fields && find(key).key === OTHER_FOLDER)
    refuse('This folder stays: papers of hidden folders show in it.')
  changes.put({ id: find(key).key, ...fields })
}

/** Where the papers of a folder show: those of a hidden one in the folder above, or in Other. */
export function shownFolder(folders: Folder[], key: string): Folder {
  const find = (key?: string) => folders.find(folder => folder.key === key)
  const folder = find(key)
  const above = find(folder?.parent)
  // With Certificates visible but Training hidden, a paper still goes to Other; with only
  // Certificates hidden it goes to Training. An unknown key finds neither folder nor parent and
  // ends in Other too.
  if (folder && !folder.hidden && !above?.hidden) return folder
  return above && !above.hidden ? above : (find(OTHER_FOLDER) as Folder)
}

/** The labels from the top folder down. */
export function pathOf(folders: Folder[], { label, parent }: Folder) {
  const above = folders.find(folder => folder.key === parent)
  return above ? [above.label, label] : [label]
}
