import type { ReactNode } from 'react'
import { Spinner } from '../spinner'
import { ViewerNote } from './viewer-note'

/** Says what is being done until a file's content is there. */
export const ViewerBusy = ({ children }: { children: ReactNode }) => (
  <ViewerNote role="status" icon={<Spinner />}>
    {children}
  </ViewerNote>
)
