/*
 * Gives a plan's header a button to follow the joiner or stop following, and a menu to end the
 * plan early. Both send their request first and touch the page's shared data through `setData`
 * only after it succeeds. Following patches one flag of that data, while ending replaces the whole
 * with the server's answer.
 */
import { Bell, BellOff, Ellipsis } from 'lucide-react'
import { toast } from 'sonner'
import { outranks } from '../../../model/access'
import type { JoinerPlan, OnboardingPlan } from '../../../model/journeys/plan'
import { firstName } from '../../../model/names'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useStep } from '../../ui/form/use-saving'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useConfirmWithReason } from '../../ui/use-confirm-step'
import type { JoinerPlanStore } from './use-joiner-plan'

interface PlanActionsProps extends Pick<JoinerPlanStore, 'setData'> {
  pid: string
  joiner: JoinerPlan
  plan: OnboardingPlan
}

/** Hearing how a joiner gets on, and ending their plan before its end. */
export function PlanActions({ pid, joiner: { watching }, plan, setData }: PlanActionsProps) {
  const { role } = useApp()
  const { busy, step } = useStep()
  const ending = useConfirmWithReason()
  // This return has to stay below the hooks, since React needs the same hooks called in the same
  // order on each render. The conditions further down narrow it more: the watch button goes once
  // the plan has ended, and the menu takes the admin scope and an active plan.
  if (!outranks(role, 'manager')) return null
  const first = firstName(plan.name)
  const watch = () =>
    step('watch', async () => {
      await rpc('notify.watch', pid, !watching)
      // The answer to `notify.watch` isn't used, so the flag is flipped here by hand. The updater
      // works on the newest data, and its `&&` leaves that empty if there is none.
      setData(joiner => joiner && { ...joiner, watching: !watching })
      // `watching` is still the value from the render that was clicked, so true means they have
      // just stopped.
      toast.success(watching ? 'Stopped watching' : `You'll get a notification as ${first} moves on`)
    })
  const end = () =>
    ending.ask({
      title: `End ${first}'s plan early?`,
      body: "Use this when they left, didn't join, or the plan was started on the wrong journey. It stops: no more steps, reminders or reviews.",
      kept: 'Everything done on it stays readable here until you start them on a journey again. What that one asks as well counts there too.',
      placeholder: "For example: they didn't join",
      action: 'End plan',
      async run(reason) {
        // The answer becomes the page's data; once its status reads Ended, the watch button and
        // the menu both disappear.
        setData(await rpc('onb.plan.end', plan.id, reason))
        toast.success('Plan ended')
      },
    })
  return (
    <>
      {plan.status !== 'Ended' && (
        <Button variant="outline" disabled={Boolean(busy)} onClick={watch}>
          {watching ? <BellOff aria-hidden="true" /> : <Bell aria-hidden="true" />}
          {watching ? 'Stop watching' : 'Watch progress'}
        </Button>
      )}
      {plan.scope === 'admin' && plan.status === 'Active' && (
        <DropdownMenu>
          <DropdownMenuTrigger aria-label="More for this plan" className={ICON_BUTTON}>
            <Ellipsis aria-hidden="true" />
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem className="text-bad" onSelect={end}>
              End plan early…
            </DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
      )}
      {ending.dialog}
    </>
  )
}
