/*
 * Gives the incentives home its heading in two forms: one for those who run the schemes, with a
 * button to create one, and one for earners, with a way to their own statement. Both pass on the
 * month they are given, so the statements open on the month being viewed.
 */
import { Plus } from 'lucide-react'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { PageHeader } from '../../ui/page-header'

export function RunnerHeader({ month }: { month: string }) {
  const { go } = useApp()
  return (
    <PageHeader
      title="Incentives"
      desc="Commission, bonuses and contests, worked out every month."
      actions={
        <Button variant="outline" onClick={() => go('incentives.statements', { month })}>
          Statements
        </Button>
      }
      primary={{
        ...{ icon: Plus, label: 'New scheme', tour: 'inc-new' },
        // The word "new" goes where a scheme's id would.
        onClick: () => go('incentives.scheme', { id: 'new' }),
      }}
    />
  )
}

export function EarnerHeader({ month }: { month: string }) {
  // The statement's `name` parameter takes the user's id, not a display name.
  const { go, user } = useApp()
  return (
    <PageHeader
      title="My incentives"
      desc="What you earn and how it's worked out."
      actions={
        <Button
          variant="outline"
          data-tour="my-statement"
          onClick={() => go('incentives.statement', { month, name: user.id })}
        >
          My statement
        </Button>
      }
    />
  )
}
