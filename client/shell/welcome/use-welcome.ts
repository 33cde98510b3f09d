import { useState } from 'react'
import { greetingName } from '../../../model/names'
import type { StartChange } from '../../../model/shell/methods'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { prefersReducedMotion } from '../../core/device'
import { personalTabStorage } from '../../core/personal-storage'
import { withStepTransition } from '../../ui/step-transition'
import { useStart } from '../start/start-context'
import { firstPage, focusChoices } from './focus'
import { slidesFor } from './slides'

type Stage = 'hello' | Choice | 'slides'
type Choice = 'industry' | 'focus' | 'invite'

/** `tour` and `start` are for those who saw it to its end. */
export type WayOut = 'skip' | 'start' | 'tour'

const FADE = 760

/** How far they were when the tab was loaded again: nobody answers the same twice. */
const KEPT = 'welcome'

/** The welcome, stage by stage: owners and People admins first set things up, everyone sees what VexoKX does for them. */
export function useWelcome() {
  const { go, allows, role, user, route } = useApp()
  const { state, welcome, save, isLeaving, leaveWelcome, welcomed } = useStart()
  const company = useAuth()?.boot.company
  const runsCompany = role === 'owner' || role === 'admin'
  const audience = runsCompany ? 'owner' : user.leads && allows('leads.today') ? 'caller' : 'member'
  const choices = focusChoices(allows)
  const setsUp = runsCompany && welcome === 'first' && !state?.focus
  const choicesToMake: Choice[] = [
    ...(allows('packs') ? ['industry' as const] : []),
    // with a single thing to begin with there is nothing to choose
    ...(choices.length > 1 ? ['focus' as const] : []),
    'invite',
  ]
  const stages: Stage[] = setsUp ? ['hello', ...choicesToMake, 'slides'] : ['slides']

  const [kept] = useState(() => personalTabStorage.get<{ stage: Stage; focus: string }>(KEPT))
  const [stage, setStage] = useState(stages.find(stage => stage === kept?.stage) ?? (stages[0] as Stage))
  const [focus, setFocus] = useState(state?.focus || kept?.focus || '')
  // a link that somebody followed here still leads where it says
  const staysHere = welcome === 'replay' || route.page !== 'home'

  const step = (by: number) => () => {
    const next = stages[stages.indexOf(stage) + by] ?? 'slides'
    personalTabStorage.set(KEPT, { stage: next, focus })
    withStepTransition(() => setStage(next))
  }

  async function leave(how: WayOut) {
    if (isLeaving) return
    personalTabStorage.set(KEPT, undefined)
    leaveWelcome()
    const page = how === 'tour' ? 'home' : staysHere ? undefined : firstPage(audience, focus)
    if (page) go(allows(page) ? page : 'home')
    const faded = new Promise(resolve => setTimeout(resolve, prefersReducedMotion() ? 0 : FADE))
    const seen: StartChange = how === 'skip' ? { welcome: true } : { welcome: true, finished: true }
    await Promise.all([faded, save({ ...seen, ...(runsCompany && focus && { focus }) })])
    welcomed(how === 'tour' ? 'tour' : 'page')
  }

  return {
    stage,
    stages,
    choicesToMake,
    next: step(1),
    back: step(-1),
    leaving: isLeaving,
    leave,
    staysHere,
    focus,
    setFocus,
    choices,
    slides: slidesFor(audience, company?.name ?? '').filter(({ page }) => !page || allows(page)),
    company: company?.name || 'Your company',
    firstName: greetingName(user.name),
  }
}

export type WelcomeFlow = ReturnType<typeof useWelcome>
