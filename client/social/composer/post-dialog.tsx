import { useState } from 'react'
import type { SocialBoot } from '../../../model/social/methods'
import type { PostDraft, SocialPost } from '../../../model/social/post'
import { Dialog, DialogContent } from '../../ui/dialog'
import { DialogFor } from '../../ui/dialog-for'
import { focusPanel } from '../../ui/panel-parts'
import { PostView } from '../view/post-view'
import { PostComposer } from './post-composer'

/** What it opens with: a post that is there, or what a new one begins with; `at` is the moment it's meant for. */
export interface PostStart {
  post?: SocialPost | undefined
  draft?: Partial<PostDraft> | undefined
  at?: string | undefined
}

interface PostDialogProps {
  /** none closes it */
  start: PostStart | undefined
  boot: SocialBoot
  onClose(): void
  /** something was saved, sent or deleted */
  onSaved(): void
}

/** A post over the whole window: to write, or once it's out, to see what became of it. */
export const PostDialog = ({ start, onClose, ...rest }: PostDialogProps) => (
  <DialogFor value={start}>
    {(opened, open) => (
      <Dialog open={open} onOpenChange={shown => !shown && onClose()}>
        <DialogContent
          asks
          guard={false}
          halo={false}
          aria-describedby={undefined}
          onOpenAutoFocus={focusPanel}
          className="gap-0 overflow-clip p-0 max-sm:bottom-[var(--kb,0px)] max-sm:h-[calc(var(--vvh,100dvh)-16px-var(--sa-top))] max-sm:px-0 max-sm:pt-3 sm:h-[calc(100dvh-32px)] sm:max-w-[min(1200px,calc(100vw-32px))]"
        >
          <OpenedPost start={opened} onClose={onClose} {...rest} />
        </DialogContent>
      </Dialog>
    )}
  </DialogFor>
)

function OpenedPost({ start, ...rest }: PostDialogProps & { start: PostStart }) {
  const [written, setWritten] = useState(() => (isWritten(start, rest.boot) ? start : undefined))
  if (!written && start.post) return <PostView post={start.post} onWrite={setWritten} {...rest} />
  return <PostComposer start={written ?? start} {...rest} />
}

/** What is out is only looked at, and so is everything by those who don't write. */
const isWritten = ({ post }: PostStart, { can }: SocialBoot) =>
  can.write && (!post || post.status === 'draft' || post.status === 'scheduled')
