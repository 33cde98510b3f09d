/*
 * Keeps the state behind a connector's card: the status as read, the typed token and whether the
 * form is open. Saving, disconnecting and syncing run as named steps, and `busy` is what the
 * buttons compare their own names with. Each of the three puts the status that the service answers
 * in place of the old one, without another read.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { ConnectorSyncAnswer } from '../../../model/leads/connections'
import { useLoaded } from '../../core/use-loaded'
import { useStep } from '../../ui/form/use-saving'

/** A connection, what somebody types to change it, and the one thing that is done with it at a time. */
export function useConnector<Status extends { connected: boolean }>(read: () => Promise<Status>) {
  const { data: status, setData, error, reload } = useLoaded(read, [], { live: false })
  const [isEditing, setEditing] = useState(false)
  const [token, setToken] = useState('')
  const { busy, step } = useStep()
  const closeForm = () => {
    setEditing(false)
    setToken('')
  }
  // Runs only after the service has answered: if the call throws, the form stays open with its
  // token.
  const take = (now: Status, told: string) => {
    setData(now)
    closeForm()
    toast.success(told)
  }
  return {
    ...{ status, error, reload, busy, step, isEditing, closeForm, token },
    showsForm: status !== undefined && (isEditing || !status.connected),
    edit: () => setEditing(true),
    // Trimmed at once, so a field with nothing but spaces counts as an empty token in the callers'
    // checks.
    type: (typed: string) => setToken(typed.trim()),
    save: (save: () => Promise<Status>, told: string) => step('save', async () => take(await save(), told)),
    disconnect: (save: () => Promise<Status>, told: string) =>
      step('disconnect', async () => take(await save(), told)),
    sync: (sync: () => Promise<ConnectorSyncAnswer<Status>>) =>
      step('sync', async () => {
        const { status: now, message } = await sync()
        setData(now)
        // what it tells may be why it failed
        if ('lastError' in now && now.lastError) toast.error(message)
        else toast.success(message)
      }),
  }
}
