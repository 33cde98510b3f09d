/*
 * Shows a connected Google account and lets people choose its calendar, flip options, send a test
 * event and disconnect. The state comes in from the parent and isn't copied here: a change goes
 * through step to the server, and the state it answers with is handed up through onState, which is
 * how the new value reaches the controls. A test's result is kept here, as it isn't part of that
 * state. While any step is busy, the controls that would start another are disabled.
 */
import { ExternalLink, Send } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { GcalOptions, GcalState, GcalTest } from '../../../model/connectors/google-calendar'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Collapse } from '../../ui/motion'
import { NoteBox } from '../../ui/note-box'
import { SelectField } from '../../ui/select-field'
import { Spinner } from '../../ui/spinner'
import { StatusDot } from '../../ui/status-dot'
import { CopyBox } from '../kit/copy-box'
import { SheetSection } from '../kit/sheet-section'
import { agoText } from '../times'
import { OptionSwitch } from './option-switch'

interface ConnectedAccountProps {
  state: GcalState
  /**
   * Gets the whole state as the server answers it, not just the option that changed.
   */
  onState(state: GcalState): void
}

export function ConnectedAccount({ state, onState }: ConnectedAccountProps) {
  const { busy, step } = useStep()
  // Undefined until a test has answered. The status region around the result is on the page from
  // the start and only its content comes later, so screen readers can announce it.
  const [tried, setTried] = useState<GcalTest>()
  const isBusy = Boolean(busy)

  // Takes only what changed: a calendar sends calendarId alone, a switch its own name, such as {
  // meet: false }. The toast waits for the answer, so a failed call never says it was saved.
  const save = (options: Partial<GcalOptions>) =>
    step('save', async () => {
      onState(await rpc('connectors.gcal.save', options))
      toast.success('Saved.')
    })
  const test = () =>
    step('test', async () => {
      // The answer holds both the test's outcome, for TestResult, and a fresh state under status,
      // which goes up like that of a save.
      const result = await rpc('connectors.gcal.test')
      setTried(result)
      onState(result.status)
    })
  const disconnect = async () => {
    // Asked before step begins, so nothing counts as busy while the question is open, and a no
    // leaves without calling the server.
    const isMeant = await ask({
      title: `Disconnect ${state.account || 'Google Calendar'}?`,
      body: "New interviews won't be added to Google Calendar. Events already there stay.",
      confirm: 'Disconnect',
      tone: 'danger',
    })
    if (!isMeant) return
    await step('off', async () => {
      onState(await rpc('connectors.gcal.disconnect'))
      toast.success('Disconnected.')
    })
  }

  return (
    <>
      <SheetSection title="Connected" tour="gc-account">
        <div className="flex items-center gap-3 rounded-lg border border-line p-4">
          <StatusDot tone="good" />
          <div className="min-w-0 grow">
            <p className="break-words font-medium text-sm">{state.account || 'Google account'}</p>
            <p className="mt-0.5 text-compact text-muted">{usageText(state)}</p>
          </div>
          <span data-tour="gc-off">
            <Button variant="ghost" className="text-bad" disabled={isBusy} onClick={disconnect}>
              Disconnect
            </Button>
          </span>
        </div>
        {state.lastError && (
          <NoteBox className="mt-3">
            {state.lastError}
            {state.lastErrorAt && ` · ${agoText(state.lastErrorAt)}`}
          </NoteBox>
        )}
      </SheetSection>
      <SheetSection title="Interviews go to" tour="gc-calendar">
        <CalendarChoice state={state} disabled={isBusy} onChoose={calendarId => save({ calendarId })} />
      </SheetSection>
      <SheetSection title="Options" tour="gc-options">
        <div className="grid gap-2">
          {OPTIONS.map(({ name, ...texts }) => (
            <OptionSwitch
              key={name}
              {...texts}
              checked={state[name]}
              disabled={isBusy}
              onChange={isOn => save({ [name]: isOn })}
            />
          ))}
        </div>
      </SheetSection>
      <SheetSection
        title="Try it"
        tour="gc-test"
        info="Makes an event 15 minutes from now, reads its Meet link, and deletes it. Nobody is invited."
      >
        <Button variant="outline" disabled={isBusy} onClick={test}>
          {busy === 'test' ? <Spinner /> : <Send />}
          Send a test event
        </Button>
        <div role="status">
          <Collapse open={Boolean(tried)}>{tried && <TestResult result={tried} />}</Collapse>
        </div>
      </SheetSection>
    </>
  )
}

/**
 * With connectedBy empty the line starts at the time; without lastUsedAt it ends in "not used
 * yet".
 */
function usageText({ connectedBy, connectedAt, lastUsedAt }: GcalState) {
  const by = connectedBy && `By ${firstName(connectedBy)} `
  return `${by}${agoText(connectedAt)} · ${lastUsedAt ? `last used ${agoText(lastUsedAt)}` : 'not used yet'}`
}

/**
 * Each name is at once the React key, the field read from the state and the field sent to save, so
 * it must be a GcalOptions name. "as const" keeps the names as literals, which lets state[name]
 * type-check.
 */
const OPTIONS = [
  { name: 'meet', label: 'Create a Google Meet link for each interview', info: '' },
  {
    name: 'notifyGuests',
    label: 'Google also emails the invite to guests',
    info: "Off: guests get VexoKX's email only. Moves and cancellations follow the same rule.",
  },
  {
    name: 'inviteCandidate',
    label: 'Invite the candidate from Google too',
    info: "VexoKX's own email already reaches them. With blind review this is skipped.",
  },
] as const

interface CalendarChoiceProps {
  state: GcalState
  disabled: boolean
  onChoose(calendar: string): void
}

/**
 * Stands for the account's main calendar, whatever its real id is.
 */
const MAIN = 'primary'

function CalendarChoice({ state: { account, calendarId }, disabled, onChoose }: CalendarChoiceProps) {
  const { data, failure } = useLoaded(() => rpc('connectors.gcal.calendars'), [], { live: false })
  // A failed or empty load still leaves one choice, the main calendar. With no account known
  // either, it reads "Main calendar (primary)".
  const calendars = data?.length ? data : [{ id: MAIN, name: '', primary: true }]
  // Disabled until the list has loaded or failed. The main calendar's option has MAIN as its value
  // instead of its id, so it matches both a saved "primary" and an empty calendarId.
  return (
    <SelectField
      aria-label="Calendar"
      value={calendarId || MAIN}
      disabled={disabled || !(data || failure)}
      onChange={event => onChoose(event.target.value)}
    >
      {calendars.map(({ id, name, primary }) => (
        <option key={id} value={primary ? MAIN : id}>
          {primary ? `Main calendar (${account || id})` : name}
        </option>
      ))}
    </SelectField>
  )
}

/**
 * Rounds the time to a tenth of a second: 2340 ms shows as 2.3 s. Without a link, meet tells apart
 * a link that hasn't come yet from links being switched off.
 */
const TestResult = ({ result: { ms, deleted, meet, meetLink, htmlLink } }: { result: GcalTest }) => (
  <div className="mt-3 grid grid-cols-1 gap-3 rounded-lg border border-good/40 bg-good-soft p-4">
    <p className="font-medium text-sm">
      It works · {(ms / 1000).toFixed(1)} s{deleted && ' · test event deleted'}
    </p>
    {meetLink ? (
      <CopyBox label="Meet link" value={meetLink} />
    ) : (
      <p className="text-compact text-muted">
        {meet ? 'Google made the event but no Meet link yet.' : 'Meet links are off.'}
      </p>
    )}
    {htmlLink && (
      <a
        href={htmlLink}
        target="_blank"
        rel="noopener noreferrer"
        className="inline-flex items-center gap-1.5 justify-self-start text-compact text-violet-ink hover:underline"
      >
        Open in Google Calendar
        <ExternalLink aria-hidden="true" className="size-3.5" />
      </a>
    )}
  </div>
)
