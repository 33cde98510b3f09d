/*
 * Turns a campaign's four counts into the segments of one bar, in a fixed order from posted to
 * failed.
 */
import { ShareBar } from '../../ui/charts/share-bar'

interface PostSharesProps {
  counts: { published: number; scheduled: number; drafts: number; failed: number }
  /**
   * Passed on to the bar untouched, as is `className`; the counts alone are taken apart here.
   */
  size?: 'sm'
  className?: string
}

/** How far a campaign's posts have come. */
export const PostShares = ({
  counts: { published, scheduled, drafts, failed },
  ...rest
}: PostSharesProps) => (
  <ShareBar
    {...rest}
    showShare={false}
    segs={[
      { key: 'published', label: 'Posted', count: published, status: 'good' },
      { key: 'scheduled', label: 'Scheduled', count: scheduled, color: 'var(--violet)' },
      { key: 'drafts', label: 'Drafts', count: drafts, status: 'neutral' },
      { key: 'failed', label: "Didn't post", count: failed, status: 'critical' },
    ]}
  />
)
