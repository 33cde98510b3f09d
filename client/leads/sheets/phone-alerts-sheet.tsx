/*
 * Walks somebody through letting Gmail ping their phone for new leads: get the app, turn on its
 * notifications, send a test. The person's address is loaded from the server first, and until it
 * is there the drawer shows a spinner or an error. With an address come the steps and the finish
 * button; without one there is only a note to ask the manager. Finishing and sending the test are
 * independent of each other.
 */
import type { ReactNode } from 'react'
import { useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { errorMessage } from '../../ui/form/error-message'
import { FormError } from '../../ui/form/form-error'
import { Spinner } from '../../ui/spinner'
import { hasPhoneAlerts, rememberPhoneAlerts } from '../data/phone-alerts'
import { LeadDrawer } from '../kit/lead-drawer'
import type { SheetProps } from './sheet-props'

/**
 * The keys are the words shown on the links of the first step, in this order.
 */
const GMAIL = {
  'Android (Google Play)': 'https://play.google.com/store/apps/details?id=com.google.android.gm',
  'iPhone (App Store)': 'https://apps.apple.com/app/gmail-email-by-google/id422689480',
}

/** Shows how a phone tells of new leads: they come by mail. */
export function PhoneAlertsSheet({ open, onClose }: SheetProps) {
  const { data, error } = useLoaded(() => rpc('legacy:apiAlertInfo'), [], { live: false })
  // Rests on the person's own word: pressing the button is enough, whether or not a test was sent
  // before.
  const finish = () => {
    rememberPhoneAlerts()
    onClose()
    toast.success('Phone alerts are on.')
  }
  return (
    <LeadDrawer
      open={open}
      onClose={onClose}
      kicker="Phone alerts"
      title="Know the second a lead is yours"
      desc="New leads come to you by email. Let Gmail ping your phone. Set it up once."
      label="Phone alerts"
      footer={
        data?.email && <Button onClick={finish}>{hasPhoneAlerts() ? 'Done' : 'It worked, I’m set up'}</Button>
      }
    >
      {error && <FormError error={`Could not load your alert settings: ${error}`} />}
      {!data && !error && (
        <p role="status" className="flex items-center gap-2 text-muted text-sm">
          <Spinner />
          Getting your alert settings…
        </p>
      )}
      {data &&
        (data.email ? (
          <Steps email={data.email} />
        ) : (
          <p className="text-sm">
            There is no email for you in the Team tab yet. Ask your manager to add it, then come back here.
          </p>
        ))}
    </LeadDrawer>
  )
}

/**
 * Rendered only when the loaded data has an address, so `email` is never empty here. It appears in
 * the instructions and is passed on to the test.
 */
const Steps = ({ email }: { email: string }) => (
  <ol className="grid grid-cols-1 gap-5">
    <Step n={1} title="Get the Gmail app">
      <p className="flex flex-wrap gap-x-4 gap-y-1">
        {Object.entries(GMAIL).map(([label, link]) => (
          <a key={label} href={link} target="_blank" rel="noreferrer" className="text-violet-ink underline">
            {label}
          </a>
        ))}
      </p>
      <p>Sign in with {email}.</p>
    </Step>
    <Step n={2} title="Turn on notifications">
      <p>
        In Gmail, open <b>Settings</b>, tap <b>{email}</b> and set notifications to <b>All</b> (Android) or{' '}
        <b>All new mail</b> (iPhone). Allow Gmail notifications if your phone asks.
      </p>
    </Step>
    <Step n={3} title="Send yourself a test">
      <TestMail email={email} />
    </Step>
  </ol>
)

/**
 * The number in the circle comes from `n` and isn't counted by the list, so a step put in between
 * means renumbering those after it.
 */
const Step = ({ n, title, children }: { n: number; title: string; children: ReactNode }) => (
  <li className="flex gap-3 text-sm">
    <span className="num grid size-6 shrink-0 place-items-center rounded-full bg-violet-soft font-semibold text-violet-ink text-xs">
      {n}
    </span>
    <div className="grid min-w-0 gap-1.5 break-words">
      <p className="font-medium">{title}</p>
      {children}
    </div>
  </li>
)

/**
 * Goes from '' to 'sending' to 'sent', and back to '' with a toast when the call fails. The call
 * carries no address; `email` only serves the text shown afterwards.
 */
function TestMail({ email }: { email: string }) {
  const [state, setState] = useState<'' | 'sending' | 'sent'>('')
  const send = async () => {
    setState('sending')
    try {
      await rpc('legacy:apiAlertTest')
      setState('sent')
    } catch (error) {
      setState('')
      toast.error(`Test not sent: ${errorMessage(error)}`)
    }
  }
  // The button is disabled only while a test is on its way, which stops a double press but allows
  // another test later. The line below it shows in the state 'sent' alone, so it disappears as
  // soon as a new test starts.
  return (
    <>
      <Button
        variant="outline"
        className="justify-self-start"
        disabled={state === 'sending'}
        onClick={() => void send()}
      >
        {{ '': 'Send me a test email', sending: 'Sending…', sent: 'Send another test' }[state]}
      </Button>
      {state === 'sent' && (
        <p role="status">
          Sent to {email}. Your phone should ping within a minute. Tap the button in the email to check it
          opens VexoKX.
        </p>
      )}
    </>
  )
}
