/*
 * Draws a draft roughly as one network shows it. PostPreview works out the text, title and
 * pictures for that network, puts them in its order and ends with a character count against its
 * limit. FoldedText shortens long text until somebody opens it, and Pictures chooses between a
 * single frame and a grid. Nothing here changes the draft; the only state is whether the text is
 * opened.
 */
import { type ReactNode, useState } from 'react'
import type { SocialAccount } from '../../../model/social/methods'
import { SOCIAL_NETWORKS, type SocialNetwork } from '../../../model/social/networks'
import type { PostDraft, SocialPicture } from '../../../model/social/post'
import { postLength, versionText } from '../../../model/social/post-rules'
import { thumbnailUrl } from '../../core/thumbnail-url'
import { mergeClasses } from '../../ui/merge-classes'
import { AccountAvatar } from '../kit/account-avatar'
import { NetworkMark } from '../kit/network-mark'
import { foldedText } from './folded-text'

interface PostPreviewProps {
  network: SocialNetwork
  draft: PostDraft
  /**
   * Without one, the header falls back to the network's mark and label.
   */
  account: SocialAccount | undefined
}

/** A post about as a network shows it. */
export function PostPreview({ network, draft, account }: PostPreviewProps) {
  const { label, max, fold, pictures } = SOCIAL_NETWORKS[network]
  const text = versionText(network, draft)
  // Counted by the network's rule, so it can differ from text.length: on X a link counts as 23. A
  // text of exactly max characters is still within the limit, and one more turns the count red.
  const count = postLength(network, text)
  // A network without tweaks gets an empty title, which shows as a muted placeholder on Reddit and
  // as nothing on Pinterest.
  const { title = '', subreddit } = draft.tweaks[network] ?? {}
  // Cut before Pictures sees it, so its 1/n and +n count only what the network takes: with a limit
  // of 4 and 6 pictures in the draft, the grid gets 4 and shows no +n.
  const media = draft.media.slice(0, pictures)

  // The parts are placed in arrays below, so React needs a key on each.
  const words = <FoldedText key="text" text={text} fold={fold} />
  const shown = media.length > 0 && <Pictures key="pictures" network={network} media={media} />
  // The order of the parts for each network; only the entry for the current one is drawn. The
  // Record type makes a newly added network fail to compile until it has an entry. Reddit's has no
  // pictures in it.
  const parts: Record<SocialNetwork, ReactNode[]> = {
    ...{ linkedin: [words, shown], facebook: [words, shown], x: [words, shown] },
    instagram: [shown, words],
    pinterest: [shown, title && <Title key="title">{title}</Title>, words],
    reddit: [<Title key="title">{title || <span className="text-muted">Title</span>}</Title>, words],
  }
  return (
    <article className="grid gap-3 rounded-lg border border-line bg-card py-3.5 text-sm shadow-raised">
      <header className="flex items-center gap-2.5 px-4">
        {account ? (
          <AccountAvatar account={account} size={36} />
        ) : (
          <span className="grid size-9 shrink-0 place-items-center rounded-full bg-surface">
            <NetworkMark network={network} />
          </span>
        )}
        <div className="min-w-0">
          <p className="truncate font-semibold">
            {network === 'reddit' ? `r/${subreddit || 'subreddit'}` : account?.name || label}
          </p>
          <p className="truncate text-muted text-xs">
            {account?.handle && `@${account.handle} · `}
            {label}
          </p>
        </div>
      </header>
      {parts[network]}
      <footer className="num flex flex-wrap justify-between gap-x-4 border-line border-t px-4 pt-3 text-muted text-xs">
        <span className={mergeClasses(count > max && 'text-bad')}>
          {count.toLocaleString()} / {max.toLocaleString()} characters
          {network === 'x' && ' (a link counts as 23)'}
        </span>
        {fold < max && <span>folds after {fold}</span>}
      </footer>
    </article>
  )
}

const Title = ({ children }: { children: ReactNode }) => (
  <p className="break-words px-4 font-semibold text-base">{children}</p>
)

/**
 * Once opened, the text stays open through further edits, until the component is mounted anew.
 */
function FoldedText({ text, fold }: { text: string; fold: number }) {
  const [isOpen, setOpen] = useState(false)
  // Undefined stands for nothing to fold: the whole text is drawn then, without the button.
  const folded = isOpen ? undefined : foldedText(text, fold)
  // Stays below useState, because hooks have to run in the same order on every render.
  if (!text) return <p className="px-4 text-muted">Your post shows here.</p>
  return (
    <p className="whitespace-pre-line break-words px-4">
      {folded ?? text}
      {folded !== undefined && (
        <>
          {' … '}
          <button type="button" onClick={() => setOpen(true)} className="text-muted hover:underline">
            more
          </button>
        </>
      )}
    </p>
  )
}

/** Instagram shows one after the other, the others several at once. */
function Pictures({ network, media }: { network: SocialNetwork; media: SocialPicture[] }) {
  const [first] = media
  // Only the first picture is drawn, in a 4:5 frame, with 1/n on it when there are more.
  if (network === 'instagram')
    return (
      first && (
        <div className="relative aspect-[4/5]">
          <Picture picture={first} />
          {media.length > 1 && (
            <span className="num absolute top-3 right-3 rounded-full bg-black/65 px-2 py-0.5 text-white text-xs">
              1/{media.length}
            </span>
          )}
        </div>
      )
    )
  const shown = media.slice(0, MOST_AT_ONCE)
  // With 6 pictures, 4 are shown and 2 are left, so the fourth tile is covered with +2. With 4 or
  // fewer this is 0 and no tile is covered.
  const more = media.length - shown.length
  const frame = network === 'x' && 'mx-4 rounded-2xl'
  // A single picture is fitted whole into at most 360px of height, while the grid crops its tiles.
  if (shown.length === 1)
    return (
      <div className={mergeClasses('grid max-h-[360px] overflow-clip bg-surface', frame)}>
        {first && <Picture picture={first} className="max-h-[360px] object-contain" />}
      </div>
    )
  // Of three pictures, the first spans both rows beside two squares. It takes its height from
  // them, since its own picture is placed absolutely and adds none. Two or four are all squares.
  return (
    <div className={mergeClasses('grid grid-cols-2 gap-0.5 overflow-clip', frame)}>
      {shown.map((picture, place) => (
        <div
          key={picture.file}
          className={mergeClasses(
            'relative',
            shown.length === 3 && place === 0 ? 'row-span-2' : 'aspect-square',
          )}
        >
          <Picture picture={picture} className="absolute inset-0" />
          {more > 0 && place === MOST_AT_ONCE - 1 && (
            <span className="num absolute inset-0 grid place-items-center bg-black/50 font-semibold text-2xl text-white">
              +{more}
            </span>
          )}
        </div>
      ))}
    </div>
  )
}

/**
 * Also decides which tile carries the +n: the last one, at place 3.
 */
const MOST_AT_ONCE = 4

const Picture = ({ picture: { url, alt }, className }: { picture: SocialPicture; className?: string }) => (
  <img src={thumbnailUrl(url, 960)} alt={alt} className={mergeClasses('size-full object-cover', className)} />
)
