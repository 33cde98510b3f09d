/*
 * Connects lead forms by their IDs and a token, and tells how the checks went. `useConnector`
 * holds the status and the token, while the form IDs are kept here, as typed over the stored ones.
 * Without a connection, or while somebody edits, the card shows the form; otherwise `detailsOf`
 * turns the status into rows, with the recent runs among them.
 */
import { useState } from 'react'
import { dayText, wallTimeOf } from '../../../model/dates'
import type { FormConnection, LeadFormsRun } from '../../../model/leads/connections'
import { timeOfDay } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import type { DetailRow } from '../../ui/form/detail-list'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { ConnectorButton, ConnectorCard, ConnectorDetails, ConnectorForm } from './connector-card'
import { useConnector } from './use-connector'

const RUNS_SHOWN = 6
/**
 * In characters, for the list of runs only; the Problem row shows its error whole.
 */
const LONGEST_ERROR = 140

/** Takes in what people send through the forms of ads. */
export function LeadFormsConnector() {
  const connector = useConnector(() => rpc('connectors.metaLeads.get'))
  const { status, error, busy, showsForm, token } = connector
  // The defaults stand in until the status is read, because the text on the card names both
  // numbers from the start.
  const { connected = false, lookbackHours = 72, sweepDays = 14 } = status ?? {}
  // Undefined means untouched, so the stored IDs show. A field that somebody emptied is '' and
  // stays empty instead of jumping back to them.
  const [typed, setTyped] = useState<string>()
  const formIds = typed ?? status?.formIds ?? ''
  // The IDs are needed each time, the token only for a first connection: '123' without a token can
  // be saved when connected, and not otherwise.
  const canSave = formIds.trim() !== '' && (connected || token !== '')

  const disconnect = async () => {
    const isMeant = await ask({
      title: 'Disconnect Facebook lead forms?',
      body: 'The stored Page token is removed and new form leads stop coming in. Leads already in VexoKX stay.',
      confirm: 'Disconnect',
      tone: 'danger',
    })
    if (!isMeant) return
    // Keeps the IDs in the form that opens after disconnecting, even if the new status no longer
    // has them, so that connecting again takes only a token.
    setTyped(formIds)
    await connector.disconnect(
      () => rpc('connectors.metaLeads.save', { disconnect: true }),
      'Facebook lead forms disconnected.',
    )
  }
  return (
    <ConnectorCard
      name="Facebook lead forms"
      about={`Every 5 minutes VexoKX reads the last ${lookbackHours} hours of leads from these forms (and every hour the last ${sweepDays} days), so a lead Meta shows late still comes in. Leads already pulled are skipped; one that matches a lead already in Leads by phone or email is added to it, with its answers.`}
      status={status}
      error={error}
    >
      {showsForm ? (
        <ConnectorForm
          connector={connector}
          tokenLabel="Access token"
          tokenHint="Best: a system user token (Meta Business settings › System users) with the Page assigned and leads_retrieval. It never expires, and VexoKX makes the Page's token from it. A Page token also works but can expire. Stored on the server only and never shown again."
          tokenPlaceholder="A system user token from Meta Business settings"
          canSave={canSave}
          onSave={() =>
            void connector.save(async () => {
              // An empty token is left out of the request, not sent as ''.
              const saved = await rpc('connectors.metaLeads.save', { formIds, ...(token && { token }) })
              // Comes after the answer: when the call throws, this is skipped and the typed IDs
              // stay in the form.
              setTyped(undefined)
              return saved
            }, 'Saved. New form leads come in within 5 minutes.')
          }
          onCancel={() => {
            // The typed IDs live outside the connector, so closing its form alone would bring them
            // back the next time it opens.
            setTyped(undefined)
            connector.closeForm()
          }}
        >
          <Field label="Form IDs">
            <FormInput
              autoComplete="off"
              placeholder="From Meta Lead Center, separated by commas"
              value={formIds}
              onChange={setTyped}
            />
          </Field>
        </ConnectorForm>
      ) : (
        status && (
          <ConnectorDetails connector={connector} rows={detailsOf(status)} onDisconnect={disconnect}>
            <ConnectorButton
              does="sync"
              busy={busy}
              variant="default"
              onClick={() => connector.sync(() => rpc('connectors.metaLeads.sync'))}
            >
              Check now
            </ConnectorButton>
          </ConnectorDetails>
        )
      )}
    </ConnectorCard>
  )
}

/**
 * A row that depends on something is either a pair or false, and the last line drops the false
 * ones. Form IDs and the last check are listed even before anything was checked.
 */
function detailsOf(status: FormConnection): DetailRow[] {
  const { page, formIds, renews, lastRun, lastError, failingSince, lastOk, runs } = status
  // Goes behind the error in the Problem row, such as "(since 24 Dec, 3:05 pm; last worked
  // never)", and is empty without a `failingSince`.
  const since = failingSince
    ? ` (since ${dhakaDateTime(failingSince)}; last worked ${lastOk ? dhakaDateTime(lastOk) : 'never'})`
    : ''
  const rows: (DetailRow | false)[] = [
    page !== '' && ['Page', page],
    ['Form IDs', formIds],
    // only a check tells what sort of token it is
    lastRun !== '' && ['Token', renews ? 'Renews itself' : <CanExpire key="token" />],
    ['Last checked', lastRun ? dhakaDateTime(lastRun) : 'Not yet'],
    lastError !== '' && ['Problem', lastError + since],
    runs.length > 0 && ['Recent', <Runs key="runs" runs={runs} />],
  ]
  return rows.filter(row => row !== false)
}

const CanExpire = () => (
  <span className="text-warn">Can expire. Paste a system user token to keep it working.</span>
)

/**
 * Takes the first ones in the order given, without sorting them. React tells the rows apart by
 * `at`.
 */
const Runs = ({ runs }: Pick<FormConnection, 'runs'>) => (
  <ul className="grid gap-1 text-compact">
    {runs.slice(0, RUNS_SHOWN).map(run => (
      <li key={run.at} className={run.ok ? '' : 'text-warn'}>
        {dhakaDateTime(run.at)} · {runText(run)}
        {run.sweep && ' (2-week check)'}
      </li>
    ))}
  </ul>
)

/**
 * A failed run tells its error and no counts. A good one names the counts that aren't 0: added 2,
 * merged 0 and late 1 give "2 new, 1 shown late by Meta", and three zeros give "checked".
 */
function runText({ ok, added, merged, late, error = '' }: LeadFormsRun) {
  if (!ok) return error.slice(0, LONGEST_ERROR)
  const parts = [
    added && `${added} new`,
    merged && `${merged} matched a lead in Leads`,
    late && `${late} shown late by Meta`,
  ]
  return parts.filter(Boolean).join(', ') || 'checked'
}

/** "24 Dec, 3:05 pm" */
function dhakaDateTime(moment: string) {
  // Day and time are both read from this one wall time, so they can't disagree around midnight.
  const time = wallTimeOf(new Date(moment))
  return `${dayText(time)}, ${timeOfDay(time)}`
}
