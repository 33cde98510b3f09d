/*
 * Tells whether this phone can receive notifications and sends a real test to all of somebody's
 * devices. The phone's own state is loaded first and gives both the card at the top and the token
 * sent along with the test. The report that comes back is kept in state and drawn below the
 * button.
 */
import { CircleCheck, Send, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { SelfTestReport } from '../../../../model/notify/methods'
import { askPush } from '../../../core/phone/phone-push'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'
import { mergeClasses } from '../../../ui/merge-classes'
import { Spinner } from '../../../ui/spinner'
import { type LocalPushState, localPushState } from './local-push-state'
import { SelfTestResult } from './self-test-result'
import { SettingRow } from './setting-row'

/** Whether messages arrive, tried out for real. */
export function PushSelfTest() {
  // In a browser localPushState rejects, so local has no value there: the card is left out and the
  // result is told that it isn't on a phone.
  const { data: local, reload } = useLoaded(localPushState)
  const [report, setReport] = useState<SelfTestReport>()
  // Asking and testing share one step, so either keeps both buttons disabled. The key tells them
  // apart, and the spinner shows for "test" alone.
  const { busy, step } = useStep()
  const turnOn = () =>
    step('ask', async () => {
      if (await askPush()) toast.success('Notifications on')
      else toast.error("Notifications weren't allowed.")
      // Read again after a yes and a no alike, as both can change the card: a refusal may turn
      // "not allowed yet" into "off", which has no button.
      await reload()
    })
  // The phone's token goes along as mine, or an empty text when it isn't known. An earlier report
  // stays on screen until the new one is in.
  const test = () =>
    step('test', async () => setReport(await rpc('push.selftest', { mine: local?.mine ?? '' })))

  return (
    <div data-selftest="" className="border-line border-t">
      {local && <LocalState state={local} busy={Boolean(busy)} turnOn={turnOn} />}
      <SettingRow
        wide
        icon={Send}
        title="Send me a test notification"
        desc="To every phone and browser you're signed in on, now, even while paused. Each one's answer shows below."
      >
        <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={test}>
          {busy === 'test' ? <Spinner className="size-3.5" /> : <Send />}
          Send a test
        </Button>
      </SettingRow>
      <div aria-live="polite" className="text-compact">
        {report && <SelfTestResult report={report} onPhone={Boolean(local)} />}
      </div>
    </div>
  )
}

interface LocalStateProps {
  state: LocalPushState
  busy: boolean
  turnOn(): void
}

/**
 * Goes by ok for the look and by canTurnOn for the button, so a phone that needs fixing elsewhere
 * gets the warning and the advice without a button.
 */
function LocalState({ state: { ok, title, detail, canTurnOn }, busy, turnOn }: LocalStateProps) {
  const Icon = ok ? CircleCheck : TriangleAlert
  return (
    <div
      data-local={ok ? 'ok' : 'fix'}
      className={mergeClasses(
        'flex items-start gap-3 border-line border-b px-4 py-3 text-sm',
        ok ? 'bg-good-soft' : 'bg-warn-soft',
      )}
    >
      <Icon
        className={mergeClasses('mt-0.5 size-4 shrink-0', ok ? 'text-good' : 'text-warn')}
        aria-hidden="true"
      />
      <div className="min-w-0 grow">
        <p className="font-medium">{title}</p>
        <p className="mt-0.5 text-compact text-muted">{detail}</p>
      </div>
      {canTurnOn && (
        <Button size="sm" disabled={busy} onClick={turnOn}>
          Turn on
        </Button>
      )}
    </div>
  )
}
