import './tours'
import { type ReactNode, useMemo } from 'react'
import { hasMoneyAccess } from '../../core/access'
import { useApp } from '../../core/app-context'
import { SectionTabsContext } from '../../ui/page-header'

/** Pages that share a title and a row of tabs. */
const SECTIONS = [
  {
    id: 'inbox',
    title: 'Inbox',
    tabs: [
      { id: 'money.review', label: 'To review' },
      { id: 'money.import', label: 'Upload' },
      { id: 'money.done', label: 'Done by Vexo' },
      { id: 'money.rules', label: 'Rules' },
    ],
  },
  {
    id: 'accounts',
    title: 'Accounts',
    tabs: [
      { id: 'money.places', label: 'Cash & bank' },
      { id: 'money.owed', label: 'Owed and owing' },
    ],
  },
  {
    id: 'close',
    title: 'Month-end',
    tabs: [{ id: 'money.close', label: 'Close a month' }],
  },
  {
    id: 'reports',
    title: 'Reports',
    tabs: [
      { id: 'money.fs', label: 'Financial statements' },
      { id: 'money.reports', label: 'Management reports' },
      { id: 'money.packs', label: 'Report packs' },
    ],
  },
]

export function MoneySection({ page, children }: { page: string; children: ReactNode }) {
  const { go } = useApp()
  const section = SECTIONS.find(({ tabs }) => tabs.length > 1 && tabs.some(({ id }) => id === page))
  const tabs = useMemo(
    () => section && { ...section, value: page, onChange: (next: string) => go(next) },
    [section, page, go],
  )
  return <SectionTabsContext value={tabs}>{children}</SectionTabsContext>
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
