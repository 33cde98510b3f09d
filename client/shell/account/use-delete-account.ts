import { useEffect, useRef, useState } from 'react'
import type { DeletionRequest } from '../../../model/people/account-deletion'
import { holdExpiry, rpc } from '../../core/rpc'
import { useSaving } from '../../ui/form/use-saving'

/** The request ends the session it comes from: until the page is closed, that sends nobody to the sign-in. */
export function useDeleteAccount() {
  const { busy, error, save } = useSaving()
  const [due, setDue] = useState('')
  const release = useRef<() => void>(undefined)
  useEffect(() => () => release.current?.(), [])

  function send(request: DeletionRequest) {
    release.current ??= holdExpiry()
    void save(
      () => rpc('account.delete.request', request),
      answer => setDue(answer.due),
    )
  }
  return { due, busy, error, send }
}
