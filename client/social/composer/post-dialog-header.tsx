import type { ReactNode } from 'react'
import { DialogHeader, DialogTitle } from '../../ui/dialog'

/** Its title and what can be done with the post; the dialog brings the way out. */
export const PostDialogHeader = ({ title, children }: { title: string; children?: ReactNode }) => (
  <DialogHeader className="flex-row flex-wrap items-center gap-2 border-line border-b py-3 pr-14 pl-4 md:pl-6">
    <DialogTitle className="mr-auto min-h-9 content-center">{title}</DialogTitle>
    <div className="flex flex-wrap items-center gap-2 empty:hidden">{children}</div>
  </DialogHeader>
)
