import { useEffect } from 'react'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'

/** Links to Settings name what they mean by its tab; each has a page of its own. */
export function SettingsTabs({ params: { tab = '' } }: PageProps) {
  const { go, allows } = useApp()
  const meant = ['ads', 'connectors'].includes(tab) ? `settings.${tab}` : 'settings.prices'
  const page = allows(meant) ? meant : 'settings.account'
  useEffect(() => go(page, {}, { replace: true }), [page, go])
  return null
}
