/*
 * Draws a post as a small button for a calendar: its time, the marks of its networks and the first
 * line of its text. The border tells its state, dashed for a draft and coloured when some or all
 * of it failed.
 */
import type { SocialBoot } from '../../../model/social/methods'
import type { SocialPost } from '../../../model/social/post'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { NetworkMarks } from '../kit/network-mark'
import { networksOfPost } from '../kit/networks-of-post'
import { localTime } from '../kit/times'

/**
 * The most marks in a chip. Narrow screens hide those from the third on by CSS, so a post for five
 * networks shows three, or two there.
 */
const MARKS = 3

interface CalendarPostChipProps {
  post: SocialPost
  boot: SocialBoot
  onClick(): void
}

/** A post on its day; on narrow screens only its time and where it goes. */
export function CalendarPostChip({ post, boot, onClick }: CalendarPostChipProps) {
  const { body, status, publishAt } = post
  // Trimmed before it is split, or a blank line at the start would count as the first. A post
  // without text gets the word instead.
  const text = body.trim().split('\n')[0] || 'Pictures'
  return (
    <button
      type="button"
      title={text}
      onClick={onClick}
      className={mergeClasses(
        'no-hit grid w-full min-w-0 gap-0.5 rounded-sm border border-line-strong bg-background px-1 py-0.5 text-left text-2xs leading-tight transition-colors hover:bg-hover md:px-1.5 md:py-1',
        ['failed', 'partial'].includes(status) && 'border-bad',
        status === 'draft' && 'border-dashed',
      )}
    >
      <span className="flex min-w-0 flex-wrap items-center justify-between gap-0.5">
        {publishAt && <span className="num font-medium">{localTime(publishAt)}</span>}
        <NetworkMarks
          className="max-md:[&>:nth-child(n+3)]:hidden"
          networks={networksOfPost(post, boot.accounts).slice(0, MARKS)}
          size={14}
        />
      </span>
      <OutsideText className="truncate text-muted max-md:sr-only">{text}</OutsideText>
    </button>
  )
}
