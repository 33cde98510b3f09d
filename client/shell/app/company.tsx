import { useEffect } from 'react'
import { useAuth } from '../../core/auth'
import { ConfirmHost } from '../../ui/confirm-host'
import { FileViewerHost } from '../../ui/files/file-viewer-host'
import { Toaster } from '../../ui/toaster'
import { type KeptField, restoreKeptFields } from '../entry/typed-fields'
import { ReviewWaitScreen } from './review-wait-screen'
import { Shell } from './shell'

/** All that only people who are signed in need. */
export function Company() {
  const isWaiting = useAuth()?.boot.company.plan.state === 'pending'
  useEffect(() => restoreKeptFields(showKept), [])
  return (
    <>
      {isWaiting ? <ReviewWaitScreen /> : <Shell />}
      <FileViewerHost />
      <ConfirmHost />
      <Toaster />
    </>
  )
}

const showKept = (left: KeptField[]) =>
  void import('../entry/kept-card').then(({ showKept }) => showKept(left)).catch(() => {})
