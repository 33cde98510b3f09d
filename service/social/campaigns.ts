import { sumOf } from '../../model/numbers'
import type { CampaignSave, SocialCampaign } from '../../model/social/methods'
import { IN_SOCIAL } from '../../model/social/rights'
import type { ChangeCall, ReadCall } from '../kernel/call'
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
  if (startsOn && endsOn && endsOn < startsOn) refuse('A campaign can’t end before it starts.')
  const saved = id ? call.records(Campaigns).change(id, campaign) : call.records(Campaigns).add(campaign)
  return campaignView(call)(saved)
}

export const campaigns = (call: ReadCall) => call.seen(Campaigns).find().map(campaignView(call))

function campaignView(call: ReadCall) {
  const counts = call.records(Posts).totals(['campaign', 'status'])
  return ({ id, name, goal, startsOn, endsOn }: Rec<StoredCampaign>): SocialCampaign => {
    const countOf = (...statuses: string[]) =>
      sumOf(
        counts.filter(
          row => row.campaign === id && (!statuses.length || statuses.includes(String(row.status))),
        ),
        ({ count }) => count,
      )
    const next = call.records(Posts).first({ campaign: id, status: 'scheduled' }, { by: 'publishAt' })
    return {
      ...{ id, name, goal, startsOn, endsOn, nextAt: next?.publishAt ?? '', posts: countOf() },
      ...{ published: countOf('published'), scheduled: countOf('scheduled', 'publishing') },
      ...{ drafts: countOf('draft'), failed: countOf('failed', 'partial') },
    }
  }
}
