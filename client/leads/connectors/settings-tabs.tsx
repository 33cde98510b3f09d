import { useEffect } from 'react'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'

const TABS = ['prices', 'ads', 'connectors']

/** Links to Settings name what they mean by its tab; each has a page of its own. */
export function SettingsTabs({ params: { tab = 'prices' } }: PageProps) {
  const { go, allows } = useApp()
  const meant = `settings.${tab}`
  const page = TABS.includes(tab) && allows(meant) ? meant : 'settings.account'
  useEffect(() => go(page, {}, { replace: true }), [page, go])
  return null
}
