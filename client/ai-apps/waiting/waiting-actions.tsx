/*
 * Lists the actions that wait for a person's approval and renews the caller's data after each
 * answer. The overview decides both what is listed and whether approving is open: without
 * `writes`, rows get a text that says why not, worded for owners or for everybody else.
 */
import type { AiOverview } from '../../../model/ai-apps/methods'
import { Card, Section } from '../../ui/layout'
import { useDeciding } from './use-deciding'
import { WaitingAction } from './waiting-action'

interface WaitingActionsProps {
  overview: AiOverview
  onAnswered(): Promise<void>
}

/** What apps asked for and may not do by themselves; nothing while nothing waits. */
export function WaitingActions({ overview, onAnswered }: WaitingActionsProps) {
  const { waiting, writes, owner } = overview
  // One `useDeciding` serves all rows, so an answer under way in one disables the buttons in the
  // others. It has to stay above the early return, since React needs the same hooks on every
  // render.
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
          <WaitingAction
            key={action.id}
            action={action}
            deciding={deciding}
            closed={writes ? '' : CLOSED[owner ? 'owner' : 'others']}
          />
        ))}
      </Card>
    </Section>
  )
}

/**
 * Read only when a row renders, so it may stand below the component. With `writes` false and
 * `owner` true, the row gets the `owner` text.
 */
const CLOSED = {
  owner:
    'Your company lets AI apps only read now. To approve this, switch on “Allow changes” under Company limits.',
  others:
    'Your company lets AI apps only read now, so this can’t be approved. An owner can allow changes again, on this page.',
}
