import type { ReactNode } from 'react'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { FormError } from '../../ui/form/form-error'
import { Spinner } from '../../ui/spinner'

interface ConnectorCardProps {
  name: string
  about: string
  status: { connected: boolean; lastError: string } | undefined
  error: string | undefined
  children: ReactNode
}

export function ConnectorCard({ name, about, status, error, children }: ConnectorCardProps) {
  return (
    <section aria-label={name} className="min-h-104 rounded-lg border border-line bg-card p-4 md:p-5">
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

interface ConnectorButtonProps {
  /** what it does, as `busy` names it */
  does: string
  busy: string
  variant?: 'default' | 'outline' | 'ghost'
  disabled?: boolean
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
