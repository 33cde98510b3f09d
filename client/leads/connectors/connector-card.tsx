/*
 * Draws the parts a connector is put together from: a card with a badge, a form for the token, and
 * the details of a live connection with its buttons. None of them holds state; the connector that
 * is passed in carries the typed token, the running step and the way in and out of the form. The
 * card takes the form or the details as its children.
 */
import type { ReactNode } from 'react'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DetailList, type DetailRow } from '../../ui/form/detail-list'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { Spinner } from '../../ui/spinner'
import type { useConnector } from './use-connector'

interface ConnectorCardProps {
  name: string
  about: string
  /**
   * Undefined until a read succeeds. Only then does `error` show; once there is a status, its own
   * `lastError` turns the badge into a warning instead.
   */
  status: { connected: boolean; lastError: string } | undefined
  error: string | undefined
  children: ReactNode
}

export function ConnectorCard({ name, about, status, error, children }: ConnectorCardProps) {
  return (
    <section aria-label={name}>
      <header className="flex flex-wrap items-center gap-2">
        <h2 className="font-semibold text-base">{name}</h2>
        {status?.connected ? (
          status.lastError ? (
            <Badge tone="warn">Needs attention</Badge>
          ) : (
            <Badge tone="good">Connected</Badge>
          )
        ) : (
          <Badge>Not connected</Badge>
        )}
      </header>
      <p className="mt-1 text-muted text-sm">{about}</p>
      {!status && error && (
        <div className="mt-3">
          <FormError error={error} />
        </div>
      )}
      {children}
    </section>
  )
}

type Connector = Pick<
  ReturnType<typeof useConnector>,
  'status' | 'busy' | 'isEditing' | 'closeForm' | 'token' | 'type' | 'edit'
>

interface ConnectorFormProps {
  connector: Connector
  tokenLabel: string
  tokenHint: ReactNode
  tokenPlaceholder: string
  /**
   * Decided by the caller, since what has to be filled in differs from one service to the other.
   */
  canSave: boolean
  onSave(): void
  /**
   * Falls back to the connector's `closeForm`, which clears the token but knows nothing of fields
   * that the caller keeps itself.
   */
  onCancel?(): void
  children: ReactNode
}

/** What the service outside is asked for, and the token that opens it. */
export function ConnectorForm({
  connector: { status, busy, isEditing, closeForm, token, type },
  canSave,
  onSave,
  onCancel = closeForm,
  children,
  ...words
}: ConnectorFormProps) {
  // A connection that exists has a token stored, so an empty field may mean that it stays; the
  // label says so, and the button reads Save instead of Connect.
  const isConnected = Boolean(status?.connected)
  return (
    <form
      noValidate
      className="mt-4 grid grid-cols-1 gap-4"
      onSubmit={event => {
        // Without this the browser would send the form itself and load the page anew.
        event.preventDefault()
        // The same conditions that enable the Save button, so a submit that comes about in another
        // way can't start a second save.
        if (canSave && !busy) onSave()
      }}
    >
      {children}
      <Field
        label={`${words.tokenLabel}${isConnected ? ' (leave empty to keep the current one)' : ''}`}
        hint={words.tokenHint}
      >
        <FormInput
          type="password"
          autoComplete="off"
          placeholder={words.tokenPlaceholder}
          value={token}
          onChange={type}
        />
      </Field>
      <div className="flex flex-wrap justify-end gap-2">
        {isEditing && (
          <ConnectorButton does="cancel" busy={busy} onClick={onCancel}>
            Cancel
          </ConnectorButton>
        )}
        <ConnectorButton does="save" busy={busy} variant="default" disabled={!canSave}>
          {isConnected ? 'Save' : 'Connect'}
        </ConnectorButton>
      </div>
    </form>
  )
}

interface ConnectorDetailsProps {
  connector: Connector
  rows: DetailRow[]
  onDisconnect(): void
  /** what else can be done with it */
  children: ReactNode
}

/**
 * For a connection that exists. Change opens the form through the connector itself, while
 * disconnecting is left to the caller, which asks before it does so.
 */
export const ConnectorDetails = ({ connector, rows, onDisconnect, children }: ConnectorDetailsProps) => (
  <>
    <div className="mt-3">
      <DetailList rows={rows} />
    </div>
    <div className="mt-3 flex flex-wrap gap-2">
      <ConnectorButton
        does="disconnect"
        busy={connector.busy}
        variant="ghost"
        onClick={onDisconnect}
        className="mr-auto text-bad"
      >
        Disconnect
      </ConnectorButton>
      <ConnectorButton does="edit" busy={connector.busy} onClick={connector.edit}>
        Change
      </ConnectorButton>
      {children}
    </div>
  </>
)

interface ConnectorButtonProps {
  /** what it does, as `busy` names it */
  does: string
  /**
   * Empty while nothing runs. With 'sync' in it, the button that does 'sync' spins and the others
   * are disabled along with it.
   */
  busy: string
  variant?: 'default' | 'outline' | 'ghost'
  disabled?: boolean
  /**
   * Left out, the button becomes a submit button, which is how Save reaches the form's `onSubmit`.
   * With it, a press runs only this and submits nothing.
   */
  onClick?: () => void
  className?: string
  children: ReactNode
}

/** All of a card wait while one of them works. */
export const ConnectorButton = ({
  does,
  busy,
  variant = 'outline',
  disabled = false,
  onClick,
  className,
  children,
}: ConnectorButtonProps) => (
  <Button
    type={onClick ? 'button' : 'submit'}
    variant={variant}
    disabled={disabled || Boolean(busy)}
    onClick={onClick}
    className={className}
  >
    {busy === does && <Spinner />}
    {children}
  </Button>
)
