/*
 * Lists the saved audit folders, saves a new one, downloads or shares a ready one and makes a
 * failed one again. AuditFoldersSection holds the loaded list, the id of the folder being shared
 * and the step that its calls run through. FolderRow draws a folder by its standing and reports
 * clicks back through callbacks.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../../model/dates'
import { type AuditFolder, MOST_SAVED } from '../../../../model/money/audit-folders'
import { plural } from '../../../../model/words'
import { downloadFile } from '../../../core/open-file'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'
import { NotLoaded } from '../../../ui/not-loaded'
import { TitledCard } from '../../../ui/titled-card'
import { ShareFolderDialog } from './share-folder-dialog'

/** Everything an auditor asks for, kept as the books stood on a day. */
export function AuditFoldersSection() {
  const { data, error, reload } = useLoaded(() => rpc('acc.folders.list'), [])
  // Keeps the id rather than the folder, so the dialog gets the folder from the newest list at
  // each render. If there is no id, or it's no longer listed, find gives undefined and the dialog
  // has nothing to show.
  const [shared, setShared] = useState<string>()
  // One step serves the whole section, so while one call runs, the buttons for saving, downloading
  // and trying again are all disabled. busy holds the running step's name: "make" or a folder's
  // id.
  const { busy, step } = useStep()
  const save = () =>
    step('make', async () => {
      // The message waits for the call, so a failed call never announces a folder.
      await rpc('acc.folder.make')
      toast.success('The folder is being put together.')
    })
  // The call comes first because its answer is what downloadFile needs.
  const download = (id: string) => step(id, async () => downloadFile(await rpc('acc.folder.zip', id)))
  const remake = (id: string) =>
    step(id, async () => {
      await rpc('acc.folder.remake', id)
      // Has to follow the call: loaded any earlier, the list could still show the folder as
      // failed.
      reload()
    })
  return (
    <div data-tour="pack-audit" className="mb-6">
      <TitledCard
        title="Audit folders"
        action={
          <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={save}>
            <Plus />
            {busy === 'make' ? 'Saving…' : 'Save one now'}
          </Button>
        }
      >
        <p className="mb-3 text-muted text-sm">
          Everything an auditor asks for, filed the way audit firms keep it. One is saved each time a month
          closes; of those you save, the newest {MOST_SAVED} are kept.
        </p>
        {!data && <NotLoaded error={error} retry={reload} rows={2} compact />}
        {data?.items.length === 0 && (
          <p className="text-sm">None yet. The first is saved when a month closes, or save one now.</p>
        )}
        <ul className="divide-y divide-line">
          {data?.items.map(folder => (
            <FolderRow
              key={folder.id}
              folder={folder}
              isBusy={Boolean(busy)}
              onDownload={() => download(folder.id)}
              onShare={() => setShared(folder.id)}
              onRemake={() => remake(folder.id)}
            />
          ))}
        </ul>
      </TitledCard>
      <ShareFolderDialog
        folder={data?.items.find(({ id }) => id === shared)}
        onClose={() => setShared(undefined)}
      />
    </div>
  )
}

interface FolderRowProps {
  folder: AuditFolder
  isBusy: boolean
  onDownload(): void
  onShare(): void
  onRemake(): void
}

/**
 * A failed folder can only be tried again, a ready one can be downloaded or shared, and one still
 * being made has no buttons. Share ignores isBusy, since it opens a dialog and starts no call.
 */
function FolderRow({ folder, isBusy, onDownload, onShare, onRemake }: FolderRowProps) {
  const { as_of, standing } = folder
  return (
    <li className="flex flex-wrap items-center gap-x-3 gap-y-2 py-3 text-sm">
      <div className="min-w-0 grow basis-56">
        <p className="font-medium">Books up to {shortDate(as_of)}</p>
        <p className="text-compact text-muted">
          {standing === 'ready' ? aboutFolder(folder) : UNREADY[standing]}
        </p>
      </div>
      {standing === 'failed' && (
        <Button variant="outline" size="sm" disabled={isBusy} onClick={onRemake}>
          Try again
        </Button>
      )}
      {standing === 'ready' && (
        <div className="flex gap-2">
          <Button variant="ghost" size="sm" disabled={isBusy} onClick={onDownload}>
            Download
          </Button>
          <Button variant="outline" size="sm" onClick={onShare}>
            Share
          </Button>
        </div>
      )}
    </li>
  )
}

/**
 * Words for each standing but ready. FolderRow looks up any other standing here, so a new one
 * needs an entry.
 */
const UNREADY = {
  making: 'Being put together. You can go on working.',
  failed: 'This one couldn’t be put together.',
}

/**
 * The part about links is false when there are none, and the filter drops it before joining. With
 * 2 missing, a reason of close and no links, the text ends in "2 without evidence · saved at
 * close".
 */
const aboutFolder = ({ files, missing, reason, by_name, links }: AuditFolder) =>
  [
    plural(files, 'file'),
    missing ? `${missing} without evidence` : 'all evidenced',
    reason === 'close' ? 'saved at close' : `saved by ${by_name}`,
    links.length > 0 && `shared with ${links.map(({ label }) => label).join(', ')}`,
  ]
    .filter(Boolean)
    .join(' · ')
