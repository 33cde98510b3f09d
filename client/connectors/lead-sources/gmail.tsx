/*
 * Describes the Gmail forwarder as a connector: its card, its status and its sheet. Everything
 * follows from one moment, the forwarder's last run, which is missing, recent or stale. The card's
 * status and the sheet each sort it into these three cases with the same test, so they have to
 * change together. Only a forwarder that never ran gets the script to paste, built from the
 * workspace's inbound webhook.
 */
import type { ReactNode } from 'react'
import { Badge } from '../../ui/badge'
import { StatusDot } from '../../ui/status-dot'
import {
  type ConnectorEntry,
  type ConnectorSheetProps,
  connected,
  NOT_CONNECTED,
  unknownStatus,
} from '../connector'
import { CodeBlock } from '../kit/code-block'
import { ConnectorSheet } from '../kit/connector-sheet'
import { CopyTextButton } from '../kit/copy-text-button'
import { NotKnownYet } from '../kit/not-known-yet'
import { SheetSection } from '../kit/sheet-section'
import { agoText } from '../times'
import { gmailScript } from './gmail-script'

const TITLE = 'Website and email leads'
/**
 * Two hours in milliseconds. The forwarder runs every 5 minutes, so about 24 runs in a row have to
 * be missing before it counts as stopped.
 */
const STALE_MS = 7_200_000
/**
 * An empty moment parses to NaN and would come out as not stale, so callers rule out "never"
 * first.
 */
const isStale = (moment: string) => Date.parse(moment) < Date.now() - STALE_MS

export const gmail: ConnectorEntry = {
  id: 'gmail',
  group: 'Get leads in',
  title: TITLE,
  blurb: 'New lead emails in Gmail become leads, without duplicates.',
  logo: 'gmail',
  module: 'leads',
  keywords: 'gmail email website form',
  // The order matters: intake that isn't read yet is unknown, not "not connected". A stopped
  // forwarder still answers connected, as it was set up once; only its tone and text ask for
  // attention.
  status(known) {
    if (!known.intake) return unknownStatus(known, 'intake')
    const { lastRun } = known.intake.gmail
    if (!lastRun) return NOT_CONNECTED
    if (!isStale(lastRun)) return connected(`Connected · checked ${agoText(lastRun)}`)
    return { tone: 'warn', text: `Stopped · last checked ${agoText(lastRun)}`, connected: true }
  },
  Sheet: props =>
    props.known.intake ? (
      <GmailSheet {...props} lastRun={props.known.intake.gmail.lastRun} />
    ) : (
      <ConnectorSheet open={props.open} onClose={props.onClose} title={TITLE} logo="gmail">
        <NotKnownYet known={props.known} part="intake" />
      </ConnectorSheet>
    ),
}

interface GmailSheetProps extends Pick<ConnectorSheetProps, 'open' | 'onClose' | 'overview'> {
  /** empty for never */
  lastRun: string
}

function GmailSheet({ open, onClose, overview, lastRun }: GmailSheetProps) {
  // For a last run 3 hours ago, 10,800,000 ms is more than STALE_MS, so the state is 'quiet'; 10
  // minutes ago gives 'ok'.
  const state = !lastRun ? 'never' : isStale(lastRun) ? 'quiet' : 'ok'
  const { desc, tone, headline, runs } = STATES[state]
  return (
    <ConnectorSheet open={open} onClose={onClose} title={TITLE} desc={desc} logo="gmail">
      <div className="rounded-lg border border-line p-4">
        <p className="flex flex-wrap items-center gap-2 font-medium text-sm">
          <StatusDot tone={tone} />
          {headline}
          {runs && <Badge>Every 5 min</Badge>}
        </p>
        <p className="mt-2 text-compact text-muted">
          Every 5 minutes the Gmail forwarder sends new lead emails from your inbox to Leads. Duplicates are
          merged by phone and email, never doubled.
          {state === 'ok' && ` Last checked ${agoText(lastRun)}.`}
        </p>
      </div>
      {runs ? (
        <Note>Nothing to switch on. New leads show in Leads within minutes.</Note>
      ) : (
        <div className="grid gap-3">
          <p className="text-sm">
            {state === 'never'
              ? 'Website lead emails are not reaching Leads yet.'
              : `The forwarder last checked in ${agoText(lastRun)}. New website leads are staying in the inbox.`}
          </p>
          <Note>
            {state === 'never'
              ? 'Set up the Gmail forwarder once in Google Apps Script, on the account that gets your lead emails. Use your Incoming webhook key (on this page) as its secret.'
              : "Open its Google Apps Script project and check the forwarder's trigger and its last run."}
          </Note>
          <Note>
            Once it runs, the last 14 days of lead emails come in too. Leads already in Leads are merged,
            never doubled.
          </Note>
        </div>
      )}
      {state === 'never' && <Script inbound={overview.inbound} />}
    </ConnectorSheet>
  )
}

/**
 * What differs between the three states. Where runs is false, the sheet explains what to do
 * instead of saying that all is well. It is read only on rendering, so it may stand below the
 * component that uses it.
 */
const STATES = {
  ok: { desc: 'Always on', tone: 'good', headline: 'Runs on its own', runs: true },
  never: { desc: 'Needs setting up once', tone: 'muted', headline: 'Not set up yet', runs: false },
  quiet: { desc: 'Needs attention', tone: 'warn', headline: 'Stopped', runs: false },
} as const

const Note = ({ children }: { children: ReactNode }) => <p className="text-compact text-muted">{children}</p>

/**
 * The script holds a placeholder where the key goes, and the owner fills it in after pasting, so
 * the key itself is never shown or copied here. One string feeds both the button and the block:
 * what is copied is what is seen.
 */
function Script({ inbound }: Pick<ConnectorSheetProps['overview'], 'inbound'>) {
  const script = gmailScript(inbound)
  return (
    <SheetSection title="The forwarder" aside={<CopyTextButton text={script} />}>
      <p className="mb-3 text-compact text-muted">
        Paste it into a new project at script.google.com, write your key into its first line, then run{' '}
        <b>start</b> once.
      </p>
      <CodeBlock label="The script for Google Apps Script">{script}</CodeBlock>
    </SheetSection>
  )
}
