/*
 * Wraps the deletion form as a page of its own, registers its tour on import, and supplies the
 * back button, which is hidden on screens below the lg width.
 */
import './delete-account-tour'
import { ArrowLeft } from 'lucide-react'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { DeleteAccount } from './delete-account'

export function DeleteAccountPage() {
  const { go } = useApp()
  return (
    <DeleteAccount
      back={
        <Button
          variant="ghost"
          size="sm"
          className="mb-2 -ml-3 max-lg:hidden"
          onClick={() => go('settings.account')}
        >
          <ArrowLeft />
          My account
        </Button>
      }
    />
  )
}
