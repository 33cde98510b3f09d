/*
 * Offers the button that connects Google Calendar, below either the steps for a first connection
 * or a warning that an earlier one broke. Pressing it asks the server for an address and sends the
 * whole browser tab there, so nothing is returned to this component. The way back leads through
 * the connectors page, which takes up the result.
 */
import { CalendarPlus, TriangleAlert } from 'lucide-react'
import type { GcalState } from '../../../model/connectors/google-calendar'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { NoteBox } from '../../ui/note-box'
import { Spinner } from '../../ui/spinner'
import { SheetSection } from '../kit/sheet-section'
import { StepList } from '../kit/step-list'
import { agoText } from '../times'

/**
 * `broken` decides between warning and steps, and between "Reconnect" and "Connect". Account and
 * time may be empty: the warning then says "the account" and leaves the time out. Without `ready`
 * the button stays disabled and a note tells why.
 */
export function ConnectAccount({ state: { ready, broken, brokenAt, account } }: { state: GcalState }) {
  const { busy, step } = useStep()
  const connect = () =>
    step('connect', async () => {
      const { url } = await rpc('connectors.gcal.startUrl')
      // `assign` returns while the browser is still on its way, so the step has to go on waiting;
      // if it ended here, the button could be pressed a second time before the page is left.
      location.assign(url)
      // whoever comes back by the browser's Back can press again
      await new Promise(back => addEventListener('pageshow', back, { once: true }))
    })
  return (
    <>
      {broken ? (
        <div
          role="alert"
          data-tour="gc-broken"
          className="flex gap-3 rounded-lg border border-warn/40 bg-warn-soft p-4"
        >
          <TriangleAlert aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-warn" />
          <div className="min-w-0">
            <p className="break-words font-medium text-sm">Google disconnected {account || 'the account'}</p>
            <p className="mt-1 text-compact text-muted">
              {brokenAt && `${agoText(brokenAt)} · `}
              Interview emails still go out. Reconnect to add them to the calendar again.
            </p>
          </div>
        </div>
      ) : (
        <SheetSection title="How it works" tour="gc-steps">
          <StepList
            items={[
              'Sign in with the Google account whose calendar should hold interviews.',
              'Allow calendar access when Google asks.',
              'Each interview appears there with a Meet link. Moves and cancellations follow.',
            ]}
          />
        </SheetSection>
      )}
      <div className="grid gap-3">
        <div data-tour="gc-connect" className="flex items-center gap-2 justify-self-start">
          <Button disabled={!ready || Boolean(busy)} onClick={connect}>
            {busy ? <Spinner /> : <CalendarPlus />}
            {broken ? 'Reconnect' : 'Connect'} Google Calendar
          </Button>
          <InfoTip label="Which account?">
            Best a shared one, such as your HR mailbox: it stays when somebody leaves. Google may say the app
            is unverified while Google reviews it.
          </InfoTip>
        </div>
        {!ready && (
          <NoteBox tone="violet">Google sign-in isn't set up on this server yet. Ask Belvane.</NoteBox>
        )}
      </div>
    </>
  )
}
