/*
 * Shows the campaigns as cards and lets those who may write start a new one. Campaigns and their
 * counts come with the boot data, so nothing is loaded here for a card. Opening a card leads to
 * that campaign's page; so does saving a new one, after the boot data has been read again.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { SocialBoot, SocialCampaign } from '../../../model/social/methods'
import { pluralWord } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { useGrowingList } from '../../ui/use-growing-list'
import { ConnectBanner } from '../kit/connect-banner'
import { postTimeText } from '../kit/times'
import { campaignDays } from './campaign-days'
import { CampaignForm } from './campaign-form'
import { PostShares } from './post-shares'

export function CampaignList({ boot, reloadBoot }: { boot: SocialBoot; reloadBoot(): Promise<void> }) {
  const { go } = useApp()
  // Without this right both buttons that open the form are left out, and the cards can still be
  // opened.
  const { write } = boot.can
  const [isNew, setNew] = useState(false)
  // The list may show a part of the campaigns at a time; what the hook returns as its end is
  // placed below them.
  const { shown, end } = useGrowingList(boot.campaigns)
  const begin = () => setNew(true)
  return (
    <Page>
      <PageHeader
        title="Campaigns"
        desc="Plan weeks of posts at once. Vexo drafts them from your brief; you check, add pictures and schedule them all."
        {...(write && { primary: { icon: Plus, label: 'New campaign', onClick: begin } })}
      />
      <ConnectBanner boot={boot} />
      {shown.length ? (
        <ul className="grid grid-cols-1 gap-4 lg:grid-cols-2">
          {shown.map(campaign => (
            <CampaignCard
              key={campaign.id}
              campaign={campaign}
              onClick={() => go('social.campaigns', { id: campaign.id })}
            />
          ))}
        </ul>
      ) : (
        <EmptyState
          title="No campaigns yet"
          body="A campaign is a month (or more) of posts with one goal, scheduled together."
          action={write && <Button onClick={begin}>Plan one with Vexo</Button>}
        />
      )}
      {end}
      <CampaignForm
        campaign={isNew ? 'new' : undefined}
        onClose={() => setNew(false)}
        onSaved={async ({ id }) => {
          // Must come before the move: the campaign's page looks its id up in the boot data and
          // would say that the campaign is no longer here. The form waits for this promise as
          // well.
          await reloadBoot()
          go('social.campaigns', { id })
        }}
      />
    </Page>
  )
}

/**
 * The title is the one real button, and its ::after layer is stretched over the card, which is the
 * nearest positioned parent. A click anywhere on that layer opens the campaign, while a screen
 * reader meets a single button with the name as its label. Giving an element in between a position
 * would shrink the area.
 */
function CampaignCard({ campaign, onClick }: { campaign: SocialCampaign; onClick(): void }) {
  // These numbers are the boot data's own; the campaign's page counts from its loaded posts
  // instead.
  const { name, goal, nextAt, posts, published, scheduled, drafts, failed } = campaign
  return (
    <li className="vkx-lift relative rounded-lg border border-line bg-card p-4 md:p-5">
      <div className="flex items-start gap-4">
        <div className="min-w-0 grow">
          <h2 className="break-words font-semibold text-base">
            <button
              type="button"
              data-vexo-outside=""
              onClick={onClick}
              className="text-left after:absolute after:inset-0 after:rounded-lg"
            >
              {name}
            </button>
          </h2>
          <p className="mt-0.5 text-compact text-muted">
            {campaignDays(campaign)}
            {nextAt && ` · next ${postTimeText(nextAt)}`}
          </p>
        </div>
        <p className="shrink-0 text-right">
          <span className="num block font-semibold text-2xl leading-7">{posts}</span>
          <span className="text-compact text-muted">{pluralWord(posts, 'post')}</span>
        </p>
      </div>
      {goal && (
        <p data-vexo-outside="" className="mt-2 line-clamp-2 text-sm">
          {goal}
        </p>
      )}
      <PostShares size="sm" counts={{ published, scheduled, drafts, failed }} className="mt-4" />
    </li>
  )
}
