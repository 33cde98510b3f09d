import { CopyField } from '../../ui/copy-field'

/** What people paste into their app. */
export const ServerAddress = ({ url }: { url: string }) => (
  <>
    <h3 className="mb-1.5 font-medium text-compact text-muted">Server address</h3>
    <CopyField value={url} label="Server address" what="Address" mono />
  </>
)
