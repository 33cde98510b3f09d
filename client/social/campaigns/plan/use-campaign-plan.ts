/*
 * Drafts a campaign's posts with the assistant and saves those that are kept. `draft` empties the
 * list, counts the posts while the answer streams in, and parses the whole once it has ended. From
 * then on the rows live in state: `change` edits them by `place`, and `save` sends them one by one
 * and puts back those that couldn't be saved.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../../model/dates'
import type { SocialAccount, SocialCampaign } from '../../../../model/social/methods'
import { networksOfTargets } from '../../../../model/social/post-rules'
import { plural } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import { errorMessage } from '../../../ui/form/error-message'
import { localDay, momentOfLocal } from '../../kit/times'
import { useSocialWriter } from '../../writing/use-social-writer'
import { type CampaignPlanRow, daysToPlan, draftOf, parseCampaignPlan, postsIn } from './campaign-plan'

interface Planning {
  campaign: SocialCampaign
  accounts: SocialAccount[]
  /** ids of the accounts that the posts are for */
  targets: string[]
  onSaved(): void
}

/** A campaign's posts as the assistant proposes them, until they are saved. */
export function useCampaignPlan({ campaign, accounts, targets, onSaved }: Planning) {
  const { id: campaignId, name, goal } = campaign
  const writer = useSocialWriter()
  const [posts, setPosts] = useState<CampaignPlanRow[]>([])
  /** how many have come; nothing while none are written */
  const [written, setWritten] = useState<number>()
  // Names the run in progress, so that the caller can tell the two apart; undefined while idle.
  const [busy, setBusy] = useState<'save' | 'schedule'>()
  const networks = networksOfTargets(targets, accounts)

  async function draft(perWeek: number) {
    setPosts([])
    setWritten(0)
    const answer = await writer.run(
      {
        ...{ action: 'campaign', brief: `${name}\n${goal}`, perWeek, networks },
        ...daysToPlan(campaign, localDay(new Date())),
      },
      text => setWritten(postsIn(text)),
    )
    const plan = parseCampaignPlan(answer)
    // No answer at all gives no message here; this one is for a text in which no post was found.
    if (answer && !plan.length) toast.error("Vexo's plan didn't come through. Try again.")
    setWritten(undefined)
    setPosts(plan)
  }

  /** One after the other, whatever becomes of the one before. What wasn't saved stays here, with all that was changed in it. */
  async function save(how: 'save' | 'schedule') {
    // Unticked rows aren't sent, and they leave the list too, as `setPosts(unsaved)` replaces it.
    const kept = posts.filter(({ keep }) => keep)
    const unsaved: CampaignPlanRow[] = []
    const failures: string[] = []
    setBusy(how)
    for (const post of kept) {
      // Tells a failed save from a failed scheduling. In the second case the post is on the server
      // already, so the row is reported but not kept: sending it again would save it twice.
      let isSaved = false
      try {
        // Worked out before the save, so that a missing day or time stops the post before anything
        // is stored. A plain save skips this, and needs neither.
        const at = how === 'schedule' && momentOf(post)
        const draft = draftOf(post, { targets, campaignId, isOnX: networks.includes('x') })
        const { id } = await rpc('social.post.save', draft)
        isSaved = true
        if (at) await rpc('social.post.schedule', id, at)
      } catch (error) {
        failures.push(`${shortDay(post.date) || 'No day'}: ${errorMessage(error)}`)
        if (!isSaved) unsaved.push(post)
      }
    }
    setBusy(undefined)
    setPosts(unsaved)
    tell(how, kept.length, failures)
    // Runs after failures too, since other posts may have been saved.
    onSaved()
  }

  return {
    posts,
    written,
    busy,
    isReady: writer.ready,
    isKnown: writer.known,
    draft,
    save,
    change: (place: number, part: Partial<CampaignPlanRow>) =>
      setPosts(posts.map(post => (post.place === place ? { ...post, ...part } : post))),
  }
}

/**
 * Throws instead of returning nothing, so that the loop in `save` counts it among the failures.
 */
function momentOf({ date, time }: CampaignPlanRow) {
  if (!date || !time) throw new Error('Pick a date and time.')
  return momentOfLocal(`${date}T${time}`)
}

function tell(how: 'save' | 'schedule', count: number, failures: string[]) {
  if (failures.length) toast.error(`${failures.length} didn't ${how}. ${failures[0]}`)
  else if (how === 'schedule') toast.success(`${plural(count, 'post')} scheduled.`)
  else toast.success(`${plural(count, 'draft')} saved. Add pictures, then schedule them.`)
}
