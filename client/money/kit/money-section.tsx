/*
 * Finds the section that a page belongs to, drops the tabs that the user has no access to, and
 * passes the rest down through a context together with the waiting counts as badges. It also turns
 * the user's access into the three rights that other money components ask for. The tours are
 * imported for their side effect alone: loading this module registers them.
 */
import './tours'
import type { ReactNode } from 'react'
import { hasMoneyAccess } from '../../core/access'
import { useApp } from '../../core/app-context'
import { useBadgeCounts } from '../../core/badge-counts'
import { translate } from '../../core/strings'
import { SectionTabsContext } from '../../ui/page-header'

interface MoneyTab {
  id: string
  label: string
  /** for whoever records money, or for Finance alone */
  need?: 'lead' | 'admin'
}

/** Pages that share a title and a row of tabs. */
const SECTIONS: { id: string; title: string; tabs: MoneyTab[] }[] = [
  {
    id: 'inbox',
    title: translate('money.inbox'),
    tabs: [
      { id: 'money.review', label: translate('money.review'), need: 'lead' },
      { id: 'money.import', label: 'Upload', need: 'lead' },
      { id: 'money.done', label: translate('money.bank.done') },
    ],
  },
  {
    id: 'accounts',
    title: translate('money.accounts'),
    tabs: [
      { id: 'money.places', label: translate('money.places') },
      { id: 'money.owed', label: 'Owed and owing' },
    ],
  },
  {
    id: 'close',
    title: translate('money.close'),
    tabs: [
      { id: 'money.close', label: 'Close a month' },
      { id: 'money.tax', label: translate('money.tax'), need: 'admin' },
    ],
  },
  {
    id: 'reports',
    title: translate('money.reports'),
    tabs: [
      { id: 'money.fs', label: 'Financial statements' },
      { id: 'money.reports', label: 'Management reports' },
      { id: 'money.packs', label: translate('money.packs') },
    ],
  },
  {
    id: 'settings',
    title: 'Money settings',
    tabs: [
      { id: 'money.settings', label: translate('money.settings'), need: 'admin' },
      { id: 'money.rules', label: translate('money.bank.rules') },
    ],
  },
]

export function MoneySection({ page, children }: { page: string; children: ReactNode }) {
  const { go, user } = useApp()
  const { pages: waiting } = useBadgeCounts(true)
  // Each page id stands in one section only, so the first match is the right one.
  const section = SECTIONS.find(({ tabs }) => tabs.some(({ id }) => id === page))
  const tabs = (section?.tabs ?? [])
    .filter(({ need }) => !need || hasMoneyAccess(user, need))
    .map(({ id, label }) => ({ id, label, badge: waiting[id] ?? 0 }))
  // A single tab is no choice, so no row is passed then, nor for a page outside the sections. On
  // money.close, somebody without admin access loses the tax tab; one tab is left, and the row
  // goes.
  const shown = section && tabs.length > 1 ? { ...section, tabs, value: page, onChange: go } : undefined
  return <SectionTabsContext value={shown}>{children}</SectionTabsContext>
}

/** Recording needs a lead's level, Finance an admin's. */
export function useMoneyRights() {
  const { user } = useApp()
  return {
    records: hasMoneyAccess(user, 'lead'),
    finance: hasMoneyAccess(user, 'admin'),
    owner: hasMoneyAccess(user, 'owner'),
  }
}
