/*
 * Puts a summary of a person's record on their profile: the top folders with their counts, each
 * leading to that folder on the records page. The card loads the record itself from the person's
 * id and shows placeholder rows until the answer arrives.
 */
import { ChevronRight } from 'lucide-react'
import { type RecordFolder, topFolders } from '../../../model/documents/records'
import { firstName } from '../../../model/names'
import { useApp } from '../../core/app-context'
import type { ProfilePartProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { LinkButton } from '../../ui/form/link-button'
import { mergeClasses } from '../../ui/merge-classes'
import { Skeleton } from '../../ui/skeletons'
import { TitledCard } from '../../ui/titled-card'
import { FolderIcon } from './folder-icon'

/** Somebody's record on their profile: its folders, each a way in. */
export function RecordsCard({ personId: id, name, isOwn }: ProfilePartProps) {
  const { go } = useApp()
  // The id is a dependency, so the record is loaded anew when the card turns to another person.
  const { data, error } = useLoaded(() => rpc('records.boot', id), [id])
  // On failure the card leaves the profile altogether instead of showing an error there.
  if (error) return null
  // The button reads `Open all 12` for a total of 12, but plain `Open` while loading and at 0. The
  // note for an empty record checks for exactly 0, so it doesn't flash up before the data is
  // there.
  return (
    <TitledCard
      title="Records"
      action={
        <LinkButton onClick={() => go('people.records', { id })}>
          {data?.total ? `Open all ${data.total}` : 'Open'}
          <span className="sr-only"> records</span>
        </LinkButton>
      }
    >
      <ul className="-mx-2">
        {data
          ? topFolders(data.folders).map(folder => (
              <li key={folder.key}>
                <FolderRow folder={folder} onOpen={() => go('people.records', { id, folder: folder.key })} />
              </li>
            ))
          : [1, 2, 3, 4].map(row => (
              <li key={row} className="flex h-10 items-center px-2">
                <Skeleton className="h-3.5 w-2/5" />
              </li>
            ))}
      </ul>
      {data?.total === 0 && (
        <p className="mt-2 text-compact text-muted">
          {isOwn ? 'Your' : `${firstName(name)}'s`} documents land here by themselves as they're issued,
          signed or uploaded.
        </p>
      )}
    </TitledCard>
  )
}

/**
 * A folder without papers is greyed, yet it can still be opened.
 */
function FolderRow({ folder, onOpen }: { folder: RecordFolder; onOpen(): void }) {
  return (
    <button
      type="button"
      onClick={onOpen}
      className="no-hit flex min-h-10 w-full items-center gap-3 rounded-md px-2 text-left text-sm transition-colors hover:bg-hover max-sm:min-h-11"
    >
      <FolderIcon folder={folder} />
      <span className={mergeClasses('min-w-0 grow truncate', !folder.count && 'text-muted')}>
        {folder.label}
      </span>
      <span className="num text-compact text-muted">{folder.count}</span>
      <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
    </button>
  )
}
