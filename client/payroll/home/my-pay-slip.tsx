/*
 * Shows a strip with the newest pay slip, a button that opens its file and a link to all slips.
 * The slip that came with the boot data stands in until the read has answered. Opening fetches the
 * file by the slip's id, and the button is disabled meanwhile.
 */
import { Banknote } from 'lucide-react'
import { monthYear } from '../../../model/dates'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import { TopStrip } from '../../ui/top-strip'

/** On top of Home: the newest pay slip, one tap away. Who never got one sees nothing. */
export function MyPaySlip() {
  const { go } = useApp()
  const boot = useAuth()?.boot
  const { busy, step } = useStep()
  // The default takes the place of undefined only: an answer of null stays null, so it hides the
  // strip even where the boot data held a slip.
  const { data: slip = boot?.paySlip } = useLoaded(() => rpc('payroll.slip.mine'), [], {
    seenAs: 'my-pay-slip',
  })
  if (!slip) return null
  const open = () => step('open', async () => openFileData(await rpc('documents.open', slip.id)))
  return (
    <TopStrip
      label="My pay slip"
      icon={Banknote}
      title="My pay slip"
      about={
        <>
          {monthYear(slip.month)} · <LinkButton onClick={() => go('people.payslips')}>All of them</LinkButton>
        </>
      }
    >
      <Button
        variant="outline"
        aria-label={busy ? 'Opening…' : undefined}
        disabled={Boolean(busy)}
        onClick={open}
        className="min-w-17"
      >
        {busy ? <Spinner /> : 'Open'}
      </Button>
    </TopStrip>
  )
}
