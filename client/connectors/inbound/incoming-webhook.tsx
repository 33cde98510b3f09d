/*
 * Sets up the incoming webhook: its entry in the connector list, and a sheet to make, replace or
 * switch off the key and to see how to call each hook. The overview from the parent tells whether
 * a key is set and how it fares; every change answers with a new overview, handed up through
 * onOverview. The full key comes only in the answer to making one and is held in Inbound's own
 * state, from where it goes to the one-time card and the ready-made command.
 */
import { KeyRound, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { InboundWebhook } from '../../../model/connectors/inbound'
import { shortDay, todayBd } from '../../../model/dates'
import { SECRET_BEGINS, SECRET_HEADER, WORKSPACE_HEADER } from '../../../model/kernel/service-message'
import { plural } from '../../../model/words'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import { Tabs } from '../../ui/tabs'
import { type ConnectorEntry, type ConnectorSheetProps, connected, NOT_CONNECTED } from '../connector'
import { connectorsApi } from '../connectors-api'
import { CodeBlock } from '../kit/code-block'
import { ConnectorSheet } from '../kit/connector-sheet'
import { CopyBox } from '../kit/copy-box'
import { CopyTextButton } from '../kit/copy-text-button'
import { SecretOnceCard } from '../kit/secret-once-card'
import { SheetSection } from '../kit/sheet-section'
import { StepList } from '../kit/step-list'
import { agoText } from '../times'
import { INBOUND_SAMPLES } from './samples'

/**
 * Built as the module loads, before the lines below have run. Sheet can name IncomingWebhookSheet
 * already only because function declarations are hoisted; a const arrow there would throw.
 */
export const incomingWebhook: ConnectorEntry = {
  id: 'inbound',
  group: 'Get leads in',
  title: 'Incoming webhook',
  blurb: 'Let Zapier, Make, n8n or your website add people to VexoKX.',
  logo: 'inbound',
  module: 'people',
  keywords: 'api key zapier make n8n post curl integration import',
  // The first match wins, from worst to mildest. A stopped key outranks one with an end date, and
  // that outranks a refused call: with endsAt set and lastOk false, the text gives the end date.
  status({ overview }) {
    // Until the overview is there, the connector counts as not connected.
    const { set, stopped, lastOk, lastAt, endsAt } = overview?.inbound ?? { set: false }
    if (!set) return NOT_CONNECTED
    if (stopped) return { tone: 'warn', text: 'Needs attention: it needs a new key', connected: true }
    if (endsAt)
      return { tone: 'warn', text: `Needs attention: its key ends ${dayOf(endsAt)}`, connected: true }
    if (lastOk === false)
      return { tone: 'warn', text: 'Needs attention: last call was refused', connected: true }
    return connected(`Connected · ${lastAt ? `last activity ${agoText(lastAt)}` : 'not used yet'}`)
  },
  Sheet: IncomingWebhookSheet,
}

/**
 * The key lives in Inbound, inside the sheet, rather than here, so it's forgotten along with the
 * sheet's content on closing.
 */
function IncomingWebhookSheet({ open, onClose, ...sheet }: ConnectorSheetProps) {
  return (
    <ConnectorSheet
      open={open}
      onClose={onClose}
      title="Incoming webhook"
      desc="Let Zapier, Make, n8n or your website add people to VexoKX."
      logo="inbound"
      tour="connector.inbound"
    >
      <Inbound {...sheet} />
    </ConnectorSheet>
  )
}

function Inbound({
  overview: { inbound },
  onOverview,
}: Pick<ConnectorSheetProps, 'overview' | 'onOverview'>) {
  // The full key, just after it was made; empty otherwise. The overview has only its end, so once
  // this is gone the key can't be shown again.
  const [key, setKey] = useState('')
  const { busy, step } = useStep()
  // True as well for a key made a moment ago, whatever the overview says yet. It swaps the set-up
  // steps for HowToSend.
  const hasKey = inbound.set || key !== ''

  const makeKey = async () => {
    // Asks only when a working key would be lost. A first key replaces nothing, and a stopped one
    // is already of no use, so both go straight on.
    const isMeant =
      !inbound.set ||
      inbound.stopped ||
      (await ask({
        title: 'Make a new key?',
        body: 'Anything using the current key stops working until you paste the new one there.',
        confirm: 'Make a new key',
        tone: 'warn',
      }))
    if (!isMeant) return
    // The same step serves a first key and a replacement. The New key button checks for this name,
    // so switching off doesn't make it spin.
    await step('rotate', async () => {
      const made = await connectorsApi.inboundRotate()
      setKey(made.key)
      onOverview(made.overview)
    })
  }
  const switchOff = async () => {
    const isMeant = await ask({
      title: 'Switch the incoming webhook off?',
      body: 'Tools using the key are refused at once.',
      confirm: 'Switch off',
      tone: 'danger',
    })
    if (!isMeant) return
    await step('off', async () => {
      onOverview(await connectorsApi.inboundOff())
      // Without this, a key made in this same visit would stay on show, and hasKey would stay true
      // and keep the set-up steps hidden.
      setKey('')
      toast.success('Switched off.')
    })
  }
  return (
    <>
      {key && <SecretOnceCard title="Your inbound key" value={key} />}
      {!hasKey && (
        <SheetSection title="Set it up" tour="in-steps">
          <StepList
            items={[
              'Make a key below. It works only for your company.',
              <>
                In your tool, send a <b>POST</b> to the address below with the two headers shown.
              </>,
              'Send the fields as JSON. VexoKX answers with what it made.',
            ]}
          />
          <Button className="mt-4" disabled={Boolean(busy)} onClick={makeKey}>
            {busy ? <Spinner /> : <KeyRound />}
            Make a key
          </Button>
        </SheetSection>
      )}
      {inbound.set && (
        <SheetSection title="Key" tour="in-key">
          <div className="flex flex-wrap items-center gap-3 rounded-lg border border-line p-4">
            <div className="min-w-0 grow basis-56">
              <p className="font-mono text-sm">{masked(inbound)}</p>
              <p className="mt-1 text-compact text-muted">{usageText(inbound)}</p>
              {inbound.stopped && (
                <p className="mt-1 text-compact text-warn">
                  This key stopped working when VexoKX was restored from a copy. Make a new key and paste it
                  into your tools.
                </p>
              )}
              {inbound.endsAt && !inbound.stopped && (
                <p className="mt-1 text-compact text-warn">
                  {inbound.by} made this key and is no longer an owner here, so it ends{' '}
                  {dayOf(inbound.endsAt)}. Make a new key for your tools before then.
                </p>
              )}
              {!inbound.lastOk && (
                <p className="mt-1 text-compact text-warn">Last call was refused: {inbound.lastError}</p>
              )}
            </div>
            <Button variant="outline" disabled={Boolean(busy)} onClick={makeKey}>
              {busy === 'rotate' ? <Spinner /> : <RefreshCw />}
              New key
            </Button>
            <Button variant="ghost" className="text-bad" disabled={Boolean(busy)} onClick={switchOff}>
              Switch off
            </Button>
          </div>
        </SheetSection>
      )}
      {hasKey && <HowToSend inbound={inbound} secret={key} />}
    </>
  )
}

/**
 * Brings its own "on", so the text before it should stop at "ends".
 */
const dayOf = (moment: string) => `on ${shortDay(todayBd(new Date(moment)))}`

/**
 * Enough to recognise a key by: its fixed beginning, four dots and its last characters.
 */
const masked = ({ end }: InboundWebhook) => `${SECRET_BEGINS}••••${end}`

/**
 * Zero uses gives "not used yet" and skips the last call altogether. The hook's name goes in
 * brackets only when there is one, as in "(people-add)".
 */
function usageText({ by, createdAt, uses, lastAt, lastHook }: InboundWebhook) {
  const used = uses
    ? `${plural(uses, 'call')}, last ${agoText(lastAt)}${lastHook && ` (${lastHook})`}`
    : 'not used yet'
  return `Made by ${by || 'an owner'} ${agoText(createdAt)} · ${used}`
}

/** Address, headers and fields for whoever sets the other tool up; the secret only while it's on show. */
function HowToSend({ inbound, secret }: { inbound: InboundWebhook; secret: string }) {
  // Hooks that aren't ready get no tab and can't be the first choice.
  const ready = inbound.hooks.filter(hook => hook.ready)
  // Read on the first render only, so a later overview doesn't move the choice. With no hook ready
  // it falls back to people-add, which the section's fallback title, "Invite a person", goes with.
  const [chosen, choose] = useState(ready[0]?.name ?? 'people-add')
  // A hook without a sample still works here: its field list is left out and the command sends an
  // empty JSON object.
  const { fields = [], body = '{}' } = INBOUND_SAMPLES[chosen] ?? {}
  // Joined with nothing between, so inbound.url has to end right where the hook's name begins.
  const address = inbound.url + chosen
  // Each part but the last ends in a backslash and a line break, so a shell reads the lines as one
  // command. Without a key on show, YOUR_KEY holds its place.
  const command = [
    `curl -X POST "${address}"`,
    `-H "Content-Type: application/json"`,
    `-H "${WORKSPACE_HEADER}: ${inbound.workspace}"`,
    `-H "${SECRET_HEADER}: ${secret || 'YOUR_KEY'}"`,
    `-d '${body}'`,
  ].join(' \\\n  ')
  return (
    <>
      {ready.length > 1 && (
        <Tabs
          id="in-hooks"
          label="What to send"
          tabs={ready.map(({ name, label }) => ({ id: name, label }))}
          value={chosen}
          onChange={choose}
        />
      )}
      <SheetSection
        title={ready.find(({ name }) => name === chosen)?.label ?? 'Invite a person'}
        tour="in-address"
        info={
          chosen === 'people-add' &&
          "The same checks as the invite form, and the same joining email, sent in the name of the company's first owner. At most 30 an hour."
        }
      >
        <div className="grid grid-cols-1 gap-4">
          <CopyBox label="Address (POST)" value={address} />
          <CopyBox label={`Header ${WORKSPACE_HEADER}`} value={inbound.workspace} />
          {secret ? (
            <CopyBox label={`Header ${SECRET_HEADER}`} value={secret} />
          ) : (
            <div>
              <p className="font-medium text-compact">Header {SECRET_HEADER}</p>
              <p className="mt-1.5 rounded-md border border-line-strong border-dashed px-3 py-2 text-compact text-muted">
                Your key, <span className="font-mono">{masked(inbound)}</span>. It was shown once when it was
                made; lost it? Make a new key.
              </p>
            </div>
          )}
          {fields.length > 0 && (
            <dl className="divide-y divide-line rounded-md border border-line text-compact">
              {fields.map(([name, what]) => (
                <div key={name} className="flex gap-3 px-3 py-2">
                  <dt className="w-24 shrink-0 font-mono text-xs leading-5">{name}</dt>
                  <dd className="min-w-0 text-muted">{what}</dd>
                </div>
              ))}
            </dl>
          )}
        </div>
      </SheetSection>
      <SheetSection title="Try it" tour="in-try" aside={<CopyTextButton text={command} />}>
        <CodeBlock label="A command to try it with">{command}</CodeBlock>
      </SheetSection>
    </>
  )
}
