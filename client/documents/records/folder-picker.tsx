/*
 * Offers a record's folders as a scrolling list of radio buttons, each top folder followed by its
 * subfolders. The choice is held by the caller: a click reports a key through onChange, and the
 * new value comes back to check its entry. After each change of value an effect brings that entry
 * into sight.
 */
import { useEffect, useRef } from 'react'
import { folderIndex, type PersonRecords } from '../../../model/documents/records'
import { mergeClasses } from '../../ui/merge-classes'
import { FolderIcon } from './folder-icon'

interface FolderPickerProps {
  records: PersonRecords
  value: string
  onChange(key: string): void
  /** how high the list may grow */
  className: string
}

/** One of the folders that are shown; the list scrolls to the chosen one. */
export function FolderPicker({ records, value, onChange, className }: FolderPickerProps) {
  const list = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each choice may lie outside the list
  useEffect(() => {
    // Effects run after React has updated the inputs, so this finds the new choice. With an empty
    // value nothing is checked and the list stays put. The label is measured because it is the
    // whole visible row.
    const entry = list.current?.querySelector(':checked')?.closest('label')
    if (list.current && entry) scrollIntoMiddle(list.current, entry)
  }, [value])

  const { tops, subs } = folderIndex(records.folders)
  return (
    <div
      ref={list}
      role="radiogroup"
      aria-label="Folder"
      className={mergeClasses(
        'quiet-scroll relative overflow-y-auto overscroll-contain rounded-md border border-line p-1',
        className,
      )}
    >
      {tops
        .flatMap(top => [top, ...subs(top.key)])
        .map(folder => (
          <label
            key={folder.key}
            className={mergeClasses(
              'relative flex min-h-10 items-center gap-2.5 rounded-sm px-2.5 text-sm transition-colors hover:bg-hover',
              'has-checked:bg-violet-soft has-checked:text-violet-ink has-focus-visible:outline-2 has-focus-visible:outline-violet has-focus-visible:-outline-offset-2',
              folder.parent ? 'pl-9' : 'font-medium',
            )}
          >
            <input
              type="radio"
              name="folder"
              className="absolute inset-0 cursor-pointer opacity-0"
              checked={folder.key === value}
              onChange={() => onChange(folder.key)}
            />
            {!folder.parent && <FolderIcon folder={folder} />}
            {folder.label}
          </label>
        ))}
    </div>
  )
}

function scrollIntoMiddle(list: HTMLElement, entry: HTMLElement) {
  const [around, inside] = [list.getBoundingClientRect(), entry.getBoundingClientRect()]
  // An entry in full view doesn't move the list, so clicking a visible folder causes no jump.
  if (inside.top >= around.top && inside.bottom <= around.bottom) return
  // Centres the entry. With the list at 100 and 200 high, and an entry at 400 and 40 high, it
  // scrolls by 300 - 80 = 220. The entry then starts at 180, and both middles are at 200. The
  // browser limits this at either end.
  list.scrollTop += inside.top - around.top - (around.height - inside.height) / 2
}
