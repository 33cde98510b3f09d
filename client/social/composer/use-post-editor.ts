import { useRef, useState } from 'react'
import { toast } from 'sonner'
import type { SocialBoot } from '../../../model/social/methods'
import { SOCIAL_NETWORKS, type SocialNetwork } from '../../../model/social/networks'
import type { NetworkTweak, PostDraft } from '../../../model/social/post'
import { networksOfTargets } from '../../../model/social/post-rules'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { useDirty } from '../../ui/back-layer'
import { useStep } from '../../ui/form/use-saving'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'
import { localDateTimeValue, momentOfLocal, postTimeText } from '../kit/times'
import type { PostStart } from './post-dialog'

export interface PostEditing {
  start: PostStart
  boot: SocialBoot
  onClose(): void
  onSaved(): void
}

/** A post as it is written, when it goes out, and what becomes of it. */
export function usePostEditor({ start: { post, draft: given, at }, boot, onClose, onSaved }: PostEditing) {
  const [draft, setDraft] = useState(() => beginningOf({ post, draft: given }, boot))
  const [isChanged, setChanged] = useState(false)
  const { busy, step } = useStep()
  const saving = useIdempotentSubmit()
  useDirty(isChanged && hasContent(draft))

  // uploads and the assistant go on while somebody writes: each change builds on the last one, drawn or not
  const latest = useRef(draft)
  const change = (part: Partial<PostDraft>) => {
    latest.current = { ...latest.current, ...part }
    setDraft(latest.current)
    setChanged(true)
  }
  const tweak = (network: SocialNetwork, part: NetworkTweak) => {
    const { tweaks } = latest.current
    change({ tweaks: { ...tweaks, [network]: { ...tweaks[network], ...part } } })
  }

  // the time of one that didn't go out is over
  const meantFor = (post?.status !== 'failed' && post?.publishAt) || at
  const [isLater, setLater] = useState(Boolean(meantFor))
  const [time, setTime] = useState(() => localDateTimeValue(meantFor || inAnHour()))
  const goesAt = !isLater ? 'now' : WHOLE_TIME.test(time) ? momentOfLocal(time) : ''
  const hasPassed = () => isLater && Date.parse(goesAt) < Date.now() - SLACK

  async function keep() {
    const saved = await saving.run(() => rpc('social.post.save', latest.current))
    change({ id: saved.id, rev: saved.rev })
    setChanged(false)
    return saved
  }

  function leave(told: string) {
    toast.success(told)
    onSaved()
    onClose()
  }

  const send = () => {
    if (hasPassed()) return toast.error(TIME_PASSED)
    return step('send', async () => {
      const { id } = await keep()
      await rpc('social.post.schedule', id, goesAt)
      const labels = reached.map(network => SOCIAL_NETWORKS[network].label)
      leave(isLater ? `Scheduled for ${postTimeText(goesAt)}.` : `Posting to ${labels.join(', ')}.`)
    })
  }

  const reached = networksOfTargets(draft.targets, boot.accounts)
  const isMoved =
    isLater && goesAt && post?.status === 'scheduled' && time !== localDateTimeValue(post.publishAt)
  return {
    draft,
    now: () => latest.current,
    /** somebody began with it: until then nothing about it is a mistake */
    isTouched: isChanged || Boolean(draft.id),
    change,
    tweak,
    /** the networks it goes to */
    reached,
    when: { isLater, setLater, time, setTime, goesAt, hasPassed: hasPassed() },
    /** what is being done with it */
    busy,

    /** a new time of a scheduled post is one of its changes */
    save: () =>
      isMoved
        ? send()
        : step('save', async () => {
            const { status, publishAt } = await keep()
            leave(
              status === 'scheduled'
                ? `Saved. It still goes out ${postTimeText(publishAt)}.`
                : 'Draft saved.',
            )
          }),

    send,

    unschedule: (id: string) =>
      step('unschedule', async () => {
        await rpc('social.post.unschedule', id)
        leave("Back to drafts. It won't go out.")
      }),

    remove: async (id: string) => {
      const isSure = await ask({
        title: 'Delete this post?',
        body: "It's removed from VexoKX with its pictures.",
        ...{ confirm: 'Delete', tone: 'danger' },
      })
      if (!isSure) return
      await step('delete', async () => {
        await rpc('social.post.delete', id)
        leave('Deleted.')
      })
    },
  }
}

export type PostEditor = ReturnType<typeof usePostEditor>

export const TIME_PASSED = 'That time has passed. Pick a later one, or Post now.'
const WHOLE_TIME = /^\d{4}-\d\d-\d\dT\d\d:\d\d$/
/** Whoever picked this very minute may take a moment to press the button. */
const SLACK = 60_000
const inAnHour = () => new Date(Date.now() + 3_600_000)

function beginningOf(
  { post, draft }: Pick<PostStart, 'post' | 'draft'>,
  { accounts }: SocialBoot,
): PostDraft {
  if (post) {
    const { id, rev, body, tweaks, media, targets, campaignId } = post
    return { id, rev, body, tweaks, media, targets, campaignId }
  }
  const open = accounts.filter(({ enabled, usable }) => enabled && usable)
  return { body: '', tweaks: {}, media: [], targets: open.map(({ id }) => id), campaignId: null, ...draft }
}

/** Something that somebody would have to write or add again. */
const hasContent = ({ body, media, tweaks }: PostDraft) =>
  Boolean(body.trim() || media.length || Object.values(tweaks).some(({ text }) => text?.trim()))
