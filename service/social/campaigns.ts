/*
 * Stores campaigns and shows them with numbers drawn from their posts. A campaign keeps no list of
 * posts: each post names its campaign, and the counts and the next time are read from there
 * whenever a view is made.
 */
import type { CampaignSave, SocialCampaign } from '../../model/social/methods'
import { IN_SOCIAL } from '../../model/social/rights'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { countByStatus } from '../kernel/count-by-status'
import { refuse } from '../kernel/refusal'
import { seenWith } from '../kernel/rights'
import { kind, type Rec } from '../kernel/store/kind'
import { Posts } from './posts/posts'

type StoredCampaign = Omit<CampaignSave, 'id'>

export const Campaigns = kind<StoredCampaign>('social_campaign', {
  area: 'social',
  seenBy: seenWith(IN_SOCIAL),
  history: true,
})

export function saveCampaign(call: ChangeCall, { id, ...campaign }: CampaignSave): SocialCampaign {
  const { startsOn, endsOn } = campaign
  // Either day may be empty, and then there is nothing to compare. Starting and ending on the same
  // day is allowed.
  if (startsOn && endsOn && endsOn < startsOn) refuse('A campaign can’t end before it starts.')
  const saved = id ? call.records(Campaigns).change(id, campaign) : call.records(Campaigns).add(campaign)
  return campaignView(call)(saved)
}

export const campaigns = (call: ReadCall) => call.seen(Campaigns).find().map(campaignView(call))

function campaignView(call: ReadCall) {
  // The totals are fetched once here, and the returned function uses them for each campaign, so a
  // list of fifty doesn't total the posts fifty times.
  const count = countByStatus(call.records(Posts).totals(['campaign', 'status']), 'campaign')
  return ({ id, name, goal, startsOn, endsOn }: Rec<StoredCampaign>): SocialCampaign => {
    // Looks at `scheduled` alone: a post already in `publishing` counts as scheduled below but no
    // longer sets `nextAt`.
    const next = call.records(Posts).first({ campaign: id, status: 'scheduled' }, { by: 'publishAt' })
    return {
      ...{ id, name, goal, startsOn, endsOn, nextAt: next?.publishAt ?? '', posts: count(id) },
      ...{ published: count(id, 'published'), scheduled: count(id, 'scheduled', 'publishing') },
      ...{ drafts: count(id, 'draft'), failed: count(id, 'failed', 'partial') },
    }
  }
}
