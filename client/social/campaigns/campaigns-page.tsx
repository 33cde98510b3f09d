/*
 * Chooses by the id in the params between the list and one campaign, both fed by the same frame.
 */
import type { PageProps } from '../../core/client-module'
import { SocialFrame } from '../social-frame'
import { CampaignList } from './campaign-list'
import { CampaignPage } from './campaign-page'

/**
 * Keyed by id, so another campaign starts with fresh state.
 */
export const CampaignsPage = ({ params: { id, plan } }: PageProps) => (
  <SocialFrame title="Campaigns">
    {(boot, reloadBoot) =>
      id ? (
        <CampaignPage key={id} id={id} draftsAtOnce={plan === '1'} boot={boot} reloadBoot={reloadBoot} />
      ) : (
        <CampaignList boot={boot} reloadBoot={reloadBoot} />
      )
    }
  </SocialFrame>
)
