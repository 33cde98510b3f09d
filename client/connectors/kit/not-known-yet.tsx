import { BlockedNote } from '../../ui/blocked-note'
import { Skeleton } from '../../ui/skeletons'
import type { ConnectionPart, Connections } from '../connector'

/** In a sheet whose connection is still being read, or couldn't be. */
export const NotKnownYet = ({
  known: { unread = [] },
  part,
}: {
  known: Connections
  part: ConnectionPart
}) =>
  unread.includes(part) ? (
    <BlockedNote text="We couldn't check this just now. Close this, then open it again." />
  ) : (
    <div role="status" aria-busy="true" aria-label="Checking">
      <Skeleton className="h-44 rounded-lg" />
    </div>
  )
