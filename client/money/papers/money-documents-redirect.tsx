import { useEffect } from 'react'
import { useApp } from '../../core/app-context'

/** The papers of the books lie in Documents. */
export function MoneyDocumentsRedirect() {
  const { go } = useApp()
  useEffect(() => go('documents.hub', { module: 'accounting' }, { replace: true }), [go])
  return null
}
