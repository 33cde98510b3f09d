/*
 * Shows one campaign with its posts, and lets those who may write plan, add, edit and delete. The
 * campaign itself comes from the boot data, found by id, while its posts are loaded separately.
 * Because of that, a saved post makes both be read again. The chosen accounts are held here, so
 * the planner and a post added by hand start from the same choice.
 */
import { Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { SocialBoot, SocialCampaign } from '../../../model/social/methods'
import { SOCIAL_NETWORKS } from '../../../model/social/networks'
import type { PostStatus } from '../../../model/social/post'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import { OutsideText } from '../../ui/outside-text'
import { Page } from '../../ui/page'
import { BackButton, PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { PostDialog, type PostStart } from '../composer/post-dialog'
import { PostList } from '../kit/post-list'
import { campaignDays } from './campaign-days'
import { CampaignForm } from './campaign-form'
import { PlanPosts } from './plan/plan-posts'
import { PostShares } from './post-shares'

interface CampaignPageProps {
  id: string
  /** the assistant begins to plan its posts */
  draftsAtOnce: boolean
  boot: SocialBoot
  reloadBoot(): Promise<void>
}

/**
 * The lookup stands apart from the page proper, whose hooks need a campaign to work with. An id
 * that isn't in the boot data, such as that of a deleted campaign, leads to the empty page with a
 * way back.
 */
export function CampaignPage({ id, boot, ...rest }: CampaignPageProps) {
  const { go } = useApp()
  const campaign = boot.campaigns.find(one => one.id === id)
  if (campaign) return <FoundCampaign campaign={campaign} boot={boot} {...rest} />
  return (
    <Page>
      <PageHeader title="Campaign" back={<BackToCampaigns />} />
      <EmptyState
        title="That campaign is no longer here"
        action={<Button onClick={() => go('social.campaigns')}>All campaigns</Button>}
      />
    </Page>
  )
}

function BackToCampaigns() {
  const { back } = useApp()
  return <BackButton label="Campaigns" onClick={() => back('social.campaigns')} />
}

/** Its posts, those to come and those that are out. */
function FoundCampaign({
  campaign,
  draftsAtOnce,
  boot,
  reloadBoot,
}: Omit<CampaignPageProps, 'id'> & { campaign: SocialCampaign }) {
  const { id, name } = campaign
  // Loaded again when the id changes; the same result feeds the counts and the list below.
  const posts = useLoaded(() => rpc('social.posts.list', { campaignId: id }), [id])
  // Undefined keeps the post dialog closed. A draft opens it for a new post, a post opens that
  // one.
  const [start, setStart] = useState<PostStart>()
  // Worked out once, so reading the boot data again doesn't undo what the person has picked since.
  const [targets, setTargets] = useState(() => plannedAccounts(boot))
  // Gives 0 while the posts are still loading. Several statuses can share a number: posts being
  // published count as scheduled, and partly failed ones as failed.
  const count = (...statuses: PostStatus[]) =>
    posts.data?.filter(({ status }) => statuses.includes(status)).length ?? 0
  // The page doesn't wait for either: the list comes from the first, the campaign's own total from
  // the second.
  const readAgain = () => {
    void posts.reload()
    void reloadBoot()
  }
  return (
    <Page>
      <PageHeader
        title={<OutsideText>{name}</OutsideText>}
        back={<BackToCampaigns />}
        desc={aboutCampaign(campaign)}
        actions={boot.can.write && <CampaignSteps campaign={campaign} reloadBoot={reloadBoot} />}
        {...(boot.can.write && {
          primary: {
            ...{ icon: Plus, label: 'Add post' },
            // Fills in this campaign and the accounts chosen at the moment of the click.
            onClick: () => setStart({ draft: { campaignId: id, targets } }),
          },
        })}
      />
      {campaign.posts > 0 && (
        <PostShares
          className="mb-6"
          counts={{
            ...{ published: count('published'), scheduled: count('scheduled', 'publishing') },
            ...{ drafts: count('draft'), failed: count('failed', 'partial') },
          }}
        />
      )}
      {boot.can.write && (
        <PlanPosts
          {...{ campaign, boot, targets }}
          onTargets={setTargets}
          beginsAtOnce={draftsAtOnce}
          onSaved={readAgain}
        />
      )}
      <section>
        <h2 className="mb-2 font-semibold text-base">Posts</h2>
        {!posts.data ? (
          <NotLoaded rows={4} error={posts.error} retry={posts.reload} />
        ) : posts.data.length ? (
          <PostList posts={posts.data} boot={boot} onOpen={post => setStart({ post })} />
        ) : (
          <EmptyState
            compact
            title="No posts in this campaign yet"
            body="Draft them with Vexo above, or add one yourself."
          />
        )}
      </section>
      <PostDialog start={start} boot={boot} onClose={() => setStart(undefined)} onSaved={readAgain} />
    </Page>
  )
}

/** Where a campaign's posts go at first: networks that need a picture wait for somebody to add one. */
const plannedAccounts = ({ accounts }: SocialBoot) =>
  accounts
    .filter(
      ({ enabled, usable, network }) => enabled && usable && !('needsPicture' in SOCIAL_NETWORKS[network]),
    )
    .map(({ id }) => id)

/**
 * In characters, before the goal is cut for the header.
 */
const SHOWN_OF_GOAL = 140

function aboutCampaign(campaign: SocialCampaign) {
  const { goal } = campaign
  // A goal of exactly 140 characters is shown whole. One of 141 loses its last character, then any
  // space left at the cut, so the ellipsis sits right behind a word.
  const shown = goal.length > SHOWN_OF_GOAL ? `${goal.slice(0, SHOWN_OF_GOAL).trimEnd()}…` : goal
  // An empty goal is dropped, so no separator is left dangling after the days.
  return [campaignDays(campaign), shown].filter(Boolean).join(' · ')
}

/**
 * The edit form and the delete step live together here, each with its own state, so opening the
 * form doesn't depend on a delete being under way.
 */
function CampaignSteps({
  campaign,
  reloadBoot,
}: Pick<CampaignPageProps, 'reloadBoot'> & { campaign: SocialCampaign }) {
  const { id, name } = campaign
  const { back } = useApp()
  const { busy, step } = useStep()
  const [isEdited, setEdited] = useState(false)
  // Goes in a fixed order: ask, delete, say so, read the boot data again, leave. Reading it before
  // leaving means that the list no longer holds the deleted campaign when it appears.
  const remove = async () => {
    const isSure = await ask({
      title: `Delete ${name}?`,
      body: 'Its drafts are deleted too. Scheduled and posted ones stay.',
      ...{ confirm: 'Delete', tone: 'danger' },
    })
    // Stops on a "no" and also when the step gives back nothing truthy, so success isn't announced
    // for a delete that didn't go through.
    if (!isSure || !(await step('delete', () => rpc('social.campaign.delete', id, true)))) return
    toast.success('Campaign deleted.')
    await reloadBoot()
    back('social.campaigns')
  }
  return (
    <>
      <Button
        variant="outline"
        size="icon"
        aria-label="Delete campaign"
        title="Delete campaign"
        disabled={Boolean(busy)}
        onClick={remove}
      >
        <Trash2 />
      </Button>
      <Button variant="outline" onClick={() => setEdited(true)}>
        <Pencil />
        Edit
      </Button>
      <CampaignForm
        campaign={isEdited ? campaign : undefined}
        onClose={() => setEdited(false)}
        onSaved={() => {
          // Closes at once and lets the boot data follow; the page stays where it is, so there is
          // no need to wait.
          setEdited(false)
          void reloadBoot()
        }}
      />
    </>
  )
}
