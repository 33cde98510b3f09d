import { dayMonthShort } from '../../../model/dates'
import type { SocialCampaign } from '../../../model/social/methods'

/** "3 Mar – 2 Apr" */
export const campaignDays = ({ startsOn, endsOn }: Pick<SocialCampaign, 'startsOn' | 'endsOn'>) =>
  startsOn ? `${dayMonthShort(startsOn)} – ${endsOn ? dayMonthShort(endsOn) : 'open'}` : 'No dates yet'
