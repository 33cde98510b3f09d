import { addDays, laterOf } from '../../../../model/dates'
import type { SocialCampaign } from '../../../../model/social/methods'
import type { PostDraft } from '../../../../model/social/post'

/** A post that the assistant proposes, as the person has changed it. */
export interface CampaignPlanRow {
  /** where it stood in the answer */
  place: number
  date: string
  time: string
  text: string
  /** X's own version, or empty */
  x: string
  /** what its picture may show, or empty */
  idea: string
  keep: boolean
}

/** The days to plan for. A campaign that runs already, or is over, gets posts from tomorrow on. */
export function daysToPlan({ startsOn, endsOn }: Pick<SocialCampaign, 'startsOn' | 'endsOn'>, today: string) {
  const from = laterOf(startsOn, addDays(today, 1))
  return { from, to: endsOn >= from ? endsOn : addDays(from, 29) }
}

/** Reads the posts out of an answer, whatever stands around them; none where it holds no list. */
export function parseCampaignPlan(answer: string): CampaignPlanRow[] {
  const list = listIn(answer.slice(answer.indexOf('['), answer.lastIndexOf(']') + 1))
  return list.flatMap((row, place) => {
    const { date, time, text, x, idea } = Object(row) as Record<string, unknown>
    if (typeof text !== 'string' || !/^\d{4}-\d\d-\d\d$/.test(String(date))) return []
    return {
      ...{ place, date: String(date), text, x: String(x || ''), idea: String(idea || ''), keep: true },
      time: /^\d\d:\d\d$/.test(String(time)) ? String(time) : '10:00',
    }
  })
}

function listIn(text: string): unknown[] {
  try {
    const list = JSON.parse(text)
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

/** How many posts have come so far, of an answer that is still being written. */
export const postsIn = (answer: string) => answer.split('"text"').length - 1

export const draftOf = (
  { text, x }: CampaignPlanRow,
  { targets, isOnX, campaignId }: { targets: string[]; isOnX: boolean; campaignId: string },
): PostDraft => ({
  ...{ body: text, tweaks: x && isOnX ? { x: { text: x } } : {} },
  ...{ media: [], targets, campaignId },
})
