import type { AiWaitingAction } from '../../../model/ai-apps/methods'
import { Card, Section } from '../../ui/layout'
import { useDeciding } from './use-deciding'
import { WaitingAction } from './waiting-action'

interface WaitingActionsProps {
  waiting: AiWaitingAction[]
  onAnswered(): Promise<void>
}

/** What apps asked for and may not do by themselves; nothing while nothing waits. */
export function WaitingActions({ waiting, onAnswered }: WaitingActionsProps) {
  const deciding = useDeciding(onAnswered)
  if (!waiting.length) return null
  return (
    <Section title="Waiting for your yes" tour="ai-waiting">
      <p className="-mt-2 mb-3 text-compact text-muted">
        An AI app you connected asked to do this. Nothing runs until you approve it here or on your phone's
        notification.
      </p>
      <Card className="divide-y divide-line">
        {waiting.map(action => (
          <WaitingAction key={action.id} action={action} deciding={deciding} />
        ))}
      </Card>
    </Section>
  )
}
