import { useEffect } from 'react'
import { useApp } from '../../core/app-context'

let last = ''

/** The page of Leads from which somebody came to log a call. */
export const lastLeadsPage = () => last

export function useRememberedPage() {
  const { page } = useApp().route
  useEffect(() => {
    if (page !== 'leads.log') last = page
  }, [page])
}
