import type { ReactNode } from 'react'
import { Spinner } from '../spinner'
import { FileNote } from './file-note'

/** Says what is being done until a file's content is there. */
export const FileLoading = ({ children }: { children: ReactNode }) => (
  <FileNote role="status" icon={<Spinner />}>
    {children}
  </FileNote>
)
