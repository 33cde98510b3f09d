/*
 * Works out the tabs of the bar from a fixed list of candidates, the person's rights and a choice
 * kept on the device. Candidates are cut to the pages that the navigation has and the person may
 * open, then to the chosen ones, and at last to `MOST_TABS`. `save` writes the choice and raises
 * an event, on which each mounted `useTabs` reads it again.
 */
import type { LucideIcon } from 'lucide-react'
import { useState } from 'react'
import { RECORDS_MONEY } from '../../../model/money/rights'
import { useApp } from '../../core/app-context'
import { raise, useAppEvent } from '../../core/app-events'
import { useAuth } from '../../core/auth'
import type { Need } from '../../core/client-module'
import { deviceStorage, readKept } from '../../core/device-storage'
import { meets } from '../../core/needs'
import { translate } from '../../core/strings'
import { navigation } from '../app/registry'
import { entryTo } from '../navigation/navigation'

export interface Tab {
  page: string
  label: string
  icon: LucideIcon
}

export const MOST_TABS = 5
/** What most people use most, in the order of the bar. */
const CANDIDATES: [page: string, label: string, need?: Need][] = [
  ['home', 'Home'],
  ['money.home', translate('money.nav'), RECORDS_MONEY],
  ['projects.mywork', 'My work'],
  ['chat', 'Chat'],
  ['time.home', 'Time'],
  ['leads.today', 'Leads'],
  ['compliance.overview', 'Compliance'],
  ['training.home', 'Onboarding'],
  ['people.directory', 'People'],
]
export const MOST_USED = CANDIDATES.map(([page]) => page)

/** The tabs this person chose on this device, or else the usual ones, and all they could choose. */
export function useTabs() {
  const { user, allows } = useApp()
  const boot = useAuth()?.boot
  const key = `vkx.tabs.${user.email.toLowerCase()}`
  const [chosen, setChosen] = useState(() => readChoice(key))
  useAppEvent('vkx:tabs-changed', () => setChosen(readChoice(key)))

  const enabled = CANDIDATES.flatMap(([page, label, need]): Tab[] => {
    const entry = entryTo(navigation, page)
    // Needs can't be judged without `boot`, so no tab is enabled until it is there.
    const isFor = allows(page) && boot && meets(need, user, boot)
    return entry && isFor ? [{ page, label, icon: entry.icon }] : []
  })
  // Home stays in whatever was chosen, and the order is that of the candidates, not of the choice.
  // With `['chat']` kept, Home and Chat result; if Chat is no longer allowed, Home alone is left
  // and the usual tabs return.
  const picked = enabled.filter(({ page }) => page === 'home' || chosen?.includes(page))
  return {
    tabs: (chosen && picked.length > 1 ? picked : enabled).slice(0, MOST_TABS),
    enabled,
    save(choice?: string[]) {
      deviceStorage.set(key, choice ? JSON.stringify(choice) : '')
      raise('vkx:tabs-changed')
    },
  }
}

/**
 * Anything kept that isn't a list of texts counts as no choice. An empty list does pass, and leads
 * to the usual tabs because only Home is picked.
 */
function readChoice(key: string) {
  const choice = readKept<string[]>(key)
  return Array.isArray(choice) && choice.every(page => typeof page === 'string') ? choice : undefined
}
