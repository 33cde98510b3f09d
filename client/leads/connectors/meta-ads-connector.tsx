/*
 * Connects an ad account by its number and a token, then lets somebody test the connection or pull
 * the spend at once. The connector carries the status, the token and the running step; the number
 * typed here lies over the stored one. Saving, disconnecting and pulling put the answered status
 * in place, whereas the test answers with details of the account, so the status is read again
 * after it.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { dayMonthShort, dayOfMoment } from '../../../model/dates'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { ConnectorButton, ConnectorCard, ConnectorDetails, ConnectorForm } from './connector-card'
import { MetaTokenSteps } from './meta-token-steps'
import { useConnector } from './use-connector'

/**
 * In digits, counted after everything else is stripped.
 */
const LEAST_ACCOUNT = 5
/**
 * Asked of a first connection only, since a connected one may keep its token by leaving the field
 * empty.
 */
const LEAST_TOKEN = 50

/** Reads what was spent on ads every morning. */
export function MetaAdsConnector() {
  const connector = useConnector(() => rpc('connectors.meta.get'))
  const { status, error, reload, busy, step, showsForm, token } = connector
  // The last three have no default because only the details use them, and those are drawn only
  // once there is a status.
  const { connected = false, account = '', tokenEnd, lastSync, lastError } = status ?? {}
  const [typed, setTyped] = useState<string>()
  // Digits only, so a pasted "act_12345" becomes "12345". The stored account passes through here
  // too, which makes the number in the field the very one that is sent.
  const number = (typed ?? account).replaceAll(/\D/g, '')
  // With "1234" this is false whatever the token. With "12345" it is true at once when connected,
  // and otherwise from a token of 50 characters on.
  const canSave = number.length >= LEAST_ACCOUNT && (connected || token.length >= LEAST_TOKEN)

  // The reload is awaited inside the step, so it counts as part of the test.
  const test = () =>
    step('test', async () => {
      // Renamed so that it doesn't shadow the connection's own `status`.
      const { name, currency, status: standing } = await rpc('connectors.meta.test')
      toast.success(`Connected to ${name} (${currency}, ${standing}).`)
      await reload()
    })
  const disconnect = async () => {
    const isMeant = await ask({
      title: 'Disconnect Meta Ads?',
      body: 'The stored token is removed and ad spend stops coming in each morning. Spend already in Ad spend stays. You can connect again with a new token.',
      confirm: 'Disconnect',
      tone: 'danger',
    })
    // Nothing has been sent or cleared up to here, so saying no leaves everything as it was.
    if (!isMeant) return
    await connector.disconnect(
      () => rpc('connectors.meta.save', { disconnect: true }),
      'Meta Ads disconnected.',
    )
    // Back to untouched, so the field shows the account that the status holds instead of what was
    // typed before.
    setTyped(undefined)
  }
  return (
    <ConnectorCard
      name="Meta Ads"
      about="Pulls Facebook and Instagram ad spend by campaign every morning into Ad spend, so cost per lead and per customer fill in on their own."
      status={status}
      error={error}
    >
      {showsForm ? (
        <ConnectorForm
          connector={connector}
          tokenLabel="System user token"
          tokenHint={
            <>
              The token is stored on the server only and never shown again. Steps to create it:{' '}
              <MetaTokenSteps />.
            </>
          }
          tokenPlaceholder="Paste the token from Business Settings › System users"
          canSave={canSave}
          onSave={() =>
            void connector.save(
              () => rpc('connectors.meta.save', { account: number, ...(token && { token }) }),
              'Saved. Test the connection next.',
            )
          }
        >
          <Field label="Ad account ID">
            <FormInput
              inputMode="numeric"
              autoComplete="off"
              placeholder="The number in Ads Manager, e.g. 1234567890"
              value={number}
              onChange={text => setTyped(text.replaceAll(/\D/g, ''))}
            />
          </Field>
        </ConnectorForm>
      ) : (
        status && (
          <ConnectorDetails
            connector={connector}
            rows={[
              ['Ad account', account],
              ['Token', `•••• ${tokenEnd}`],
              ['Last pulled', lastSync ? dayMonthShort(dayOfMoment(lastSync)) : 'Not yet'],
              ...(lastError ? [['Problem', lastError] as [string, string]] : []),
            ]}
            onDisconnect={disconnect}
          >
            <ConnectorButton does="test" busy={busy} onClick={test}>
              Test
            </ConnectorButton>
            <ConnectorButton
              does="sync"
              busy={busy}
              variant="default"
              onClick={() => connector.sync(() => rpc('connectors.meta.sync'))}
            >
              Pull now
            </ConnectorButton>
          </ConnectorDetails>
        )
      )}
    </ConnectorCard>
  )
}
