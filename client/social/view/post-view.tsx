/*
 * Shows a post that is past the draft stage: its status, a row per send, its text and pictures,
 * and the buttons for what can be done next. It starts with the post it was given and replaces it
 * with a freshly loaded one. Taking down and deleting ask first, then run as a `step`, which also
 * tells the buttons what is busy. Editing and copying leave this view through `onWrite`.
 */
import { Copy, Pencil, Trash2, Undo2 } from 'lucide-react'
import { toast } from 'sonner'
import type { SocialBoot } from '../../../model/social/methods'
import type { PostDraft, SocialPost } from '../../../model/social/post'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import type { PostStart } from '../composer/post-dialog'
import { PostDialogHeader } from '../composer/post-dialog-header'
import { NetworkMarks } from '../kit/network-mark'
import { networksOfPost } from '../kit/networks-of-post'
import { isLive, PostStatusBadge } from '../kit/post-status'
import { postTimeText } from '../kit/times'
import { PostPictures } from './post-pictures'
import { SendRow } from './send-row'
import { howItWent, takeDownQuestion } from './take-down'

interface PostViewProps {
  post: SocialPost
  boot: SocialBoot
  /** goes on in the composer */
  onWrite(start: PostStart): void
  onClose(): void
  onSaved(): void
}

/** What became of a post on each account, and what can still be done about it. */
export function PostView({ post: given, boot, onWrite, onClose, onSaved }: PostViewProps) {
  // `given` fills in until the request answers, so the view has something to draw at once.
  // Everything below reads `post`, which is the loaded one as soon as there is one.
  const { data: post = given, reload } = useLoaded(() => rpc('social.post.get', given.id), [given.id])
  // `busy` names the step under way. Any name disables both "Take down" and "Delete", while the
  // spinner waits for its own.
  const { busy, step } = useStep()
  const { write } = boot.can
  const { status, sends, publishAt, createdBy, body } = post
  // Decides between the last two buttons: with a live send the post can be taken down, and
  // deleting is offered when none is live and at least one was removed.
  const live = sends.filter(isLive)
  // Refreshes this view and tells the parent, whose list and counts may have changed too. The send
  // rows call it after their own steps.
  const show = () => {
    void reload()
    onSaved()
  }

  async function takeDown() {
    if (!(await ask(takeDownQuestion(live)))) return
    await step('take down', async () => {
      const { results } = await rpc('social.post.takedown', post.id)
      // A take-down can succeed on one network and fail on another. `isWhole` is false as soon as
      // one failed, and the message then comes as an error that names the networks.
      const { text, isWhole } = howItWent(results)
      if (isWhole) toast.success(text)
      else toast.error(text)
    })
    // Not tied to the outcome: after a partial take-down some sends have changed as well, and the
    // rows should show which.
    show()
  }

  // Works in two stages: a "no" to the question or a falsy answer from the step ends it before the
  // toast, so the view stays open with the post still in it.
  async function remove() {
    const isSure = await ask({
      title: 'Delete this post from VexoKX?',
      body: "It's already off the networks. Its text and pictures go from VexoKX too.",
      ...{ confirm: 'Delete', tone: 'danger' },
    })
    if (!isSure || !(await step('delete', () => rpc('social.post.delete', post.id)))) return
    toast.success('Post deleted')
    // There is no `reload` here as in `show`, since the post it would ask for has just been
    // deleted.
    onSaved()
    onClose()
  }

  return (
    <>
      <PostDialogHeader title="Post">
        <div className="flex flex-wrap gap-2 max-sm:w-full">
          {write && status === 'failed' && sends.some(send => send.status === 'failed') && (
            <Button variant="outline" onClick={() => onWrite({ post })}>
              <Pencil />
              Edit
            </Button>
          )}
          {write && (
            <Button variant="outline" onClick={() => onWrite({ draft: copyOf(post) })}>
              <Copy />
              Make a copy
            </Button>
          )}
          {write && live.length > 0 && (
            <Button variant="outline" className="text-bad" disabled={Boolean(busy)} onClick={takeDown}>
              {busy === 'take down' ? <Spinner /> : <Undo2 />}
              Take down
            </Button>
          )}
          {write && !live.length && sends.some(({ removedAt }) => removedAt) && (
            <Button variant="outline" className="text-bad" disabled={Boolean(busy)} onClick={remove}>
              <Trash2 />
              Delete
            </Button>
          )}
        </div>
      </PostDialogHeader>
      <div className="quiet-scroll min-h-0 grow overflow-y-auto overscroll-contain">
        <div className="mx-auto grid max-w-[720px] grid-cols-1 gap-5 px-4 py-5 md:px-6">
          <p className="flex flex-wrap items-center gap-x-3 gap-y-1 text-compact text-muted">
            <PostStatusBadge post={post} />
            <span>{[postTimeText(publishAt), `by ${createdBy}`].filter(Boolean).join(' · ')}</span>
          </p>
          {!sends.length && <NetworkMarks networks={networksOfPost(post, boot.accounts)} />}
          {sends.length > 0 && (
            <ul className="divide-y divide-line rounded-lg border border-line">
              {sends.map(send => (
                <SendRow key={send.id} send={send} boot={boot} onDone={show} />
              ))}
            </ul>
          )}
          {body && <p className="whitespace-pre-line break-words text-reading">{body}</p>}
          <PostPictures post={post} />
        </div>
      </div>
    </>
  )
}

/**
 * Takes over what was written and where it should go. The id, the status, the time and the sends
 * stay behind, so the copy starts as a new draft. Pictures that are gone are left out, as their
 * entries would point to files that no longer exist.
 */
const copyOf = ({ body, tweaks, targets, campaignId, media, mediaGone }: SocialPost): PostDraft => ({
  ...{ body, tweaks, targets, campaignId },
  media: mediaGone ? [] : media,
})
