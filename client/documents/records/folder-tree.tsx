/*
 * Shows a record's folders as a side navigation, with "All documents" on top. The open folder
 * comes from useRecords and a click changes it there, so the tree holds no state of its own. From
 * that folder it works out which top folder is unfolded, and so one at most shows its subfolders.
 */
import { ChevronRight, Files } from 'lucide-react'
import type { ReactNode } from 'react'
import { folderIndex, type RecordFolder } from '../../../model/documents/records'
import { mergeClasses } from '../../ui/merge-classes'
import { FolderIcon } from './folder-icon'
import { useRecords } from './use-records'

/** All folders at the side; one of them is open. */
export function FolderTree() {
  const { records, folder, select } = useRecords()
  const { tops, subs } = folderIndex(records.folders)
  // A subfolder unfolds its parent and a top folder itself: with "payslips" under "pay" open, this
  // is "pay", and so it is with "pay" open. With no folder open it is undefined and everything
  // stays folded.
  const openTop = folder?.parent ?? folder?.key
  return (
    <nav aria-label="Folders">
      <ul className="grid gap-0.5">
        <li>
          <TreeRow
            icon={<Files aria-hidden="true" className="size-4 shrink-0 text-muted" />}
            folder={{ label: 'All documents', count: records.total }}
            current={!folder}
            onSelect={() => select()}
          />
        </li>
        {tops.map(top => {
          // A top folder without subfolders gets open as undefined rather than false, which spares
          // it the arrow and the expanded state. Current is compared by object, so the folder from
          // useRecords must be the same object that folderIndex hands out.
          const inside = subs(top.key)
          const isOpen = top.key === openTop
          return (
            <li key={top.key}>
              <TreeRow
                icon={<FolderIcon folder={top} />}
                folder={top}
                current={top === folder}
                onSelect={() => select(top.key)}
                open={inside.length ? isOpen : undefined}
              />
              {isOpen && inside.length > 0 && (
                <ul className="my-0.5 grid gap-0.5">
                  {inside.map(sub => (
                    <li key={sub.key}>
                      <TreeRow
                        folder={sub}
                        current={sub === folder}
                        onSelect={() => select(sub.key)}
                        className="pl-9"
                      />
                    </li>
                  ))}
                </ul>
              )}
            </li>
          )
        })}
      </ul>
    </nav>
  )
}

interface TreeRowProps {
  icon?: ReactNode
  /**
   * Just label and count, so that "All documents", which is no folder, can use the same row.
   */
  folder: Pick<RecordFolder, 'label' | 'count'>
  current: boolean
  /** of a folder that has others in it */
  open?: boolean
  className?: string
  onSelect(): void
}

/**
 * One button of the tree. Undefined attributes are left out by React, so rows that aren't current
 * carry no aria-current, and rows that can't unfold no aria-expanded. An empty folder is muted
 * unless it is the current one, and its count stays blank instead of showing 0.
 */
function TreeRow({ icon, folder: { label, count }, current, open, className, onSelect }: TreeRowProps) {
  return (
    <button
      type="button"
      aria-current={current || undefined}
      aria-expanded={open}
      onClick={onSelect}
      className={mergeClasses(
        'no-hit flex h-9 w-full items-center gap-2.5 rounded-md px-2.5 text-left text-sm transition-colors hover:bg-hover',
        !count && !current && 'text-muted',
        current && 'bg-surface font-medium',
        className,
      )}
    >
      {icon}
      <span className="min-w-0 grow truncate">{label}</span>
      <span className="num text-compact text-muted">{count || ''}</span>
      {open !== undefined && (
        <ChevronRight
          aria-hidden="true"
          className={mergeClasses('size-3.5 shrink-0 text-faint transition-transform', open && 'rotate-90')}
        />
      )}
    </button>
  )
}
