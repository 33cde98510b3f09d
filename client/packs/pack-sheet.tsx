import { useState } from 'react'
import type { IndustryPackDetail } from '../../model/packs/pack'
import { errorOr } from '../core/error-texts'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { PanelSheet } from '../ui/form/panel-sheet'
import { Skeleton } from '../ui/skeletons'
import { ErrorState } from '../ui/states'
import { Tabs } from '../ui/tabs'
import { useLingering } from '../ui/use-lingering'
import { PackActions } from './pack-actions'
import { PackFilings } from './pack-filings'
import { PackJoining } from './pack-joining'
import { PackSelling } from './pack-selling'
import { PackTile } from './pack-tile'

interface PackSheetProps {
  /** none while no pack is open */
  id: string | undefined
  isAdded: boolean
  /** after it was added or removed */
  onChanged(): Promise<void>
  onClose(): void
}

/** One pack with all that it brings, to be added or taken back. */
export function PackSheet({ id, ...props }: PackSheetProps) {
  const shown = useLingering(id)
  return shown ? <OpenPack key={shown} id={shown} isOpen={Boolean(id)} {...props} /> : null
}

function OpenPack({
  id,
  isOpen,
  isAdded,
  onChanged,
  onClose,
}: PackSheetProps & { id: string; isOpen: boolean }) {
  const { data: pack, failure, reload } = useLoaded(() => rpc('packs.get', id), [], { live: false })
  return (
    <PanelSheet
      open={isOpen}
      onClose={onClose}
      detail
      width="sm:w-[560px]"
      title={pack?.name ?? <span className="sr-only">Industry pack</span>}
      desc={pack?.blurb}
      head={
        pack && (
          <div className="mb-3">
            <PackTile large icon={pack.icon} isAdded={isAdded} />
          </div>
        )
      }
    >
      {!pack && failure === undefined && <LoadingPack />}
      {!pack && failure !== undefined && (
        <ErrorState
          title="Couldn't open this pack"
          error={errorOr(failure, "Couldn't open this pack.")}
          retry={reload}
        />
      )}
      {pack && (
        <>
          {pack.segments.length > 0 && (
            <p className="mt-4 text-compact text-muted">For: {pack.segments.join(' · ')}</p>
          )}
          <PackActions pack={pack} isAdded={isAdded} onChanged={onChanged} onClose={onClose} />
          <PackParts pack={pack} />
        </>
      )}
    </PanelSheet>
  )
}

const LoadingPack = () => (
  <div role="status" aria-busy="true" aria-label="Loading" className="space-y-3 pt-5">
    <Skeleton className="size-12 rounded-lg" />
    <Skeleton className="h-5 w-1/2" />
    <Skeleton className="h-3 w-4/5" />
  </div>
)

type Part = 'filings' | 'selling' | 'joining'

function PackParts({ pack }: { pack: IndustryPackDetail }) {
  const [part, setPart] = useState<Part>('filings')
  return (
    <>
      <Tabs
        id="pack-tabs"
        variant="underline"
        label="What the pack adds"
        className="mt-6"
        value={part}
        onChange={id => setPart(id as Part)}
        tabs={[
          { id: 'filings', label: 'Filings and licences', count: pack.obligations.length },
          { id: 'selling', label: 'How it sells' },
          { id: 'joining', label: 'Joining' },
        ]}
      />
      <div key={part} className="vkx-fade-in pt-4 text-sm">
        {part === 'filings' && <PackFilings filings={pack.obligations} />}
        {part === 'selling' && <PackSelling pipeline={pack.pipeline} />}
        {part === 'joining' && <PackJoining name={pack.name} people={pack.people} />}
      </div>
    </>
  )
}
