import { CopyField } from '../../ui/copy-field'
import { Skeleton } from '../../ui/skeletons'

/** What people paste into their app. */
export function ServerAddress({ url }: { url: string }) {
  return (
    <>
      <h3 className="mb-1.5 font-medium text-compact text-muted">Server address</h3>
      {url ? (
        <CopyField value={url} label="Server address" what="Address" mono />
      ) : (
        <Skeleton className="h-9" />
      )}
    </>
  )
}
