/*
 * Has the assistant draft a campaign's posts and lets people sort them before saving. The hook
 * holds the proposals and does the writing and saving; the parts here set the accounts and the
 * pace, show progress, and pass changes back to it by each post's place. Drafting needs a goal and
 * an assistant that is ready, whether it begins by a click or by itself.
 */
import { Check } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import type { SocialBoot, SocialCampaign } from '../../../../model/social/methods'
import { SOCIAL_NETWORKS } from '../../../../model/social/networks'
import { plural } from '../../../../model/words'
import { useApp } from '../../../core/app-context'
import { toggled } from '../../../core/toggled'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FilterChip } from '../../../ui/form/filter-chip'
import { NativeSelect } from '../../../ui/form/native-select'
import { useLeaveGuard } from '../../../ui/leave-guard'
import { Spinner } from '../../../ui/spinner'
import { VexoMark } from '../../../ui/vexo-mark'
import { AccountAvatar } from '../../kit/account-avatar'
import { PlannedPostBox } from './planned-post-box'
import { useCampaignPlan } from './use-campaign-plan'

/**
 * The choices for posts a week; the one selected at first has to be among them.
 */
const PER_WEEK = [1, 2, 3, 4, 5, 7, 10, 14]

interface PlanPostsProps {
  campaign: SocialCampaign
  boot: SocialBoot
  /** ids of the accounts that the posts are for */
  targets: string[]
  /**
   * Gets the whole new list, as the page above holds the choice.
   */
  onTargets(targets: string[]): void
  /** begins to write as soon as the assistant can */
  beginsAtOnce: boolean
  onSaved(): void
}

/** The assistant proposes a campaign's posts; people choose among them, change them, and save or schedule them all. */
export function PlanPosts({ campaign, boot, targets, onTargets, beginsAtOnce, onSaved }: PlanPostsProps) {
  const plan = useCampaignPlan({ campaign, accounts: boot.accounts, targets, onSaved })
  const [perWeek, setPerWeek] = useState(3)
  // A goal of nothing but spaces counts as none, which locks the button and shows the hint.
  const hasGoal = Boolean(campaign.goal.trim())
  // Compared with undefined because 0 is a real value: writing has begun and no post has come yet.
  const isWriting = plan.written !== undefined
  const draft = () => plan.draft(perWeek)
  // Waits until it is known whether the assistant can write. If it can't, or there is no goal, the
  // moment is still used up and nothing is drafted.
  useDraftAtOnce(beginsAtOnce && plan.isKnown, () => plan.isReady && hasGoal && draft())
  // Guards from the first proposal on, since leaving would lose posts that aren't saved yet.
  useLeaveGuard(plan.posts.length > 0)
  // Has to stay below the hooks, which must run on each render. While readiness is unknown the
  // section shows with its button locked; it goes away once the answer is no.
  if (plan.isKnown && !plan.isReady) return null
  return (
    <section className="mb-6 rounded-lg border border-line bg-card p-4 md:p-5">
      <h2 className="mb-3 font-semibold text-base">Plan the posts with Vexo</h2>
      <div className="flex flex-wrap items-end gap-x-6 gap-y-4">
        <AccountChoice boot={boot} targets={targets} onTargets={onTargets} />
        <Field label="Posts a week">
          <NativeSelect value={perWeek} onChange={value => setPerWeek(Number(value))} className="h-9">
            {PER_WEEK.map(count => (
              <option key={count}>{count}</option>
            ))}
          </NativeSelect>
        </Field>
        <Button
          disabled={isWriting || Boolean(plan.busy) || !hasGoal || !plan.isReady}
          title={hasGoal ? undefined : 'Say what the campaign is for first (Edit)'}
          onClick={draft}
        >
          {isWriting ? <Spinner /> : <VexoMark size={16} />}
          {plan.posts.length ? 'Draft again' : 'Draft the posts'}
        </Button>
      </div>
      {!hasGoal && (
        <p className="mt-3 text-compact text-muted">
          Add what the campaign is for (Edit): Vexo writes the posts from it.
        </p>
      )}
      <p aria-live="polite" className="text-muted text-sm">
        {isWriting && (
          <span className="mt-4 flex items-center gap-2">
            <VexoMark size={20} state="think" />
            Writing {plural(plan.written ?? 0, 'post')} so far…
          </span>
        )}
      </p>
      {plan.posts.length > 0 && <Plan plan={plan} boot={boot} targets={targets} />}
    </section>
  )
}

/** Once, for whoever comes from “Plan a campaign”: reloading the page doesn't write it all again. */
function useDraftAtOnce(isTime: boolean, draft: () => unknown) {
  // The address is replaced first, with the id and without the mark that asks for a draft. The
  // page is keyed by id, so it stays mounted and the draft carries on in it.
  const { go, route } = useApp()
  const begin = useEffectEvent(() => {
    go('social.campaigns', { id: route.params.id }, { replace: true })
    draft()
  })
  useEffect(() => {
    if (!isTime) return
    // in daily work effects run twice, and the first time would be stopped
    const start = setTimeout(begin)
    // Once the timer has fired this does nothing, so the change of address that turns isTime off
    // doesn't stop the draft.
    return () => clearTimeout(start)
  }, [isTime])
}

/**
 * Offers each account that is enabled and usable, also those that need a picture, which the page
 * leaves unselected at first. With none to offer it says that the posts become drafts.
 */
function AccountChoice({ boot, targets, onTargets }: Pick<PlanPostsProps, 'boot' | 'targets' | 'onTargets'>) {
  const accounts = boot.accounts.filter(({ enabled, usable }) => enabled && usable)
  return (
    <fieldset className="min-w-0 max-w-full">
      <legend className="mb-1.5 font-medium text-compact">Post to</legend>
      {accounts.length ? (
        <div className="flex flex-wrap gap-2">
          {accounts.map(account => (
            <FilterChip
              key={account.id}
              on={targets.includes(account.id)}
              onClick={() => onTargets(toggled(targets, account.id))}
              className="h-9 pl-1.5"
            >
              <AccountAvatar account={account} size={24} />
              <span className="max-w-48 truncate">{account.name}</span>
              {targets.includes(account.id) && <Check aria-hidden="true" className="size-3.5" />}
            </FilterChip>
          ))}
        </div>
      ) : (
        <p className="text-muted text-sm">
          No accounts connected: the posts are saved as drafts to schedule later.
        </p>
      )}
    </fieldset>
  )
}

/**
 * Takes the hook's own return type, so the two can't drift apart.
 */
interface PlanProps extends Pick<PlanPostsProps, 'boot' | 'targets'> {
  plan: ReturnType<typeof useCampaignPlan>
}

/**
 * Lists the proposals with the two ways to finish. With 9 of 12 kept, both buttons work on 9
 * posts; with none kept both are locked. Scheduling also needs at least one chosen account, while
 * drafts can be saved without.
 */
function Plan({ plan: { posts, busy, change, save }, boot, targets }: PlanProps) {
  const kept = posts.filter(({ keep }) => keep).length
  // Looked up among the accounts, so an id that no longer has one doesn't count as chosen.
  const chosen = boot.accounts.filter(({ id }) => targets.includes(id))
  // Adds the advice about pictures to the line below; it doesn't lock the schedule button.
  const needsPicture = chosen.some(({ network }) => 'needsPicture' in SOCIAL_NETWORKS[network])
  return (
    <>
      <fieldset disabled={Boolean(busy)} className="mt-4 grid min-w-0 grid-cols-1 gap-3">
        {posts.map(post => (
          <PlannedPostBox
            key={post.place}
            post={post}
            isOnX={chosen.some(({ network }) => network === 'x')}
            onChange={part => change(post.place, part)}
          />
        ))}
      </fieldset>
      <div className="mt-4 flex flex-wrap items-center gap-2">
        <p className="min-w-0 flex-1 basis-72 text-compact text-muted">
          {kept} of {posts.length} kept. Pictures are added per post afterwards
          {needsPicture && '; Instagram and Pinterest need one, so save as drafts first'}.
        </p>
        <Button variant="outline" disabled={Boolean(busy) || !kept} onClick={() => save('save')}>
          {busy === 'save' && <Spinner />}
          Save as drafts
        </Button>
        <Button disabled={Boolean(busy) || !kept || !chosen.length} onClick={() => save('schedule')}>
          {busy === 'schedule' && <Spinner />}
          Schedule {plural(kept, 'post')}
        </Button>
      </div>
    </>
  )
}
