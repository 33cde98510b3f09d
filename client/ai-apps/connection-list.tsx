/*
 * Lists connections to AI apps and lets each be ended after a question. The rows are drawn from
 * what the parent passes in, and a row that was ended goes away once the parent's onEnded has
 * brought a new list. The same row serves the reader's own connections and those of others, and
 * words its title and question accordingly.
 */
import { Unplug } from 'lucide-react'
import { toast } from 'sonner'
import { appInSentence, LOCAL_APP } from '../../model/ai-apps/ai-apps'
import type { AiAppConnection } from '../../model/ai-apps/methods'
import { plural, upperFirst } from '../../model/words'
import { rpc } from '../core/rpc'
import { ask } from '../ui/ask'
import { Badge } from '../ui/badge'
import { Button } from '../ui/button'
import { useStep } from '../ui/form/use-saving'
import { Card } from '../ui/layout'
import { AppIcon } from './app-icon'
import { sinceText } from './since-text'

interface ConnectionListProps {
  /**
   * May be empty, in which case the card says 'None yet.'
   */
  connections: readonly AiAppConnection[]
  onEnded(): Promise<void>
}

/** Connections of the reader, or of others with their names. */
export const ConnectionList = ({ connections, onEnded }: ConnectionListProps) => (
  <Card>
    {connections.length ? (
      <ul>
        {connections.map(connection => (
          <ConnectionRow key={connection.id} connection={connection} onEnded={onEnded} />
        ))}
      </ul>
    ) : (
      <p className="px-4 py-4 text-muted text-sm">None yet.</p>
    )}
  </Card>
)

function ConnectionRow({ connection, onEnded }: { connection: AiAppConnection; onEnded(): Promise<void> }) {
  const { id, app, person, access, connected, lastUsed, calls, mine } = connection
  const { busy, step } = useStep()
  async function end() {
    // Carries its own trailing space, so that the title reads well either way: 'End this Claude
    // connection?' or, for a local app, 'End this connection?'
    const name = app === LOCAL_APP ? '' : `${app} `
    const isSure = await ask({
      title: mine ? `End this ${name}connection?` : `End ${person}'s ${name}connection?`,
      body: `${upperFirst(appInSentence(app))} stops working with VexoKX at once.`,
      confirm: 'End connection',
      tone: 'danger',
    })
    // Nothing is sent without a yes. The message and the reload depend on the step's success, so a
    // failed call leaves the connection in the list.
    if (isSure && (await step('end', () => rpc('ai.revoke', id)))) {
      toast.success('Connection ended')
      await onEnded()
    }
  }
  // For others the row is headed by the person, so the app has to be named here. In an own row the
  // app is the heading, and the false in its place is filtered out.
  const facts = [
    !mine && app,
    `Connected ${sinceText(connected)}`,
    `last used ${sinceText(lastUsed)}`,
    plural(calls, 'action'),
  ]
  return (
    <li className="flex items-center gap-3 border-line border-t px-4 py-3 first:border-t-0">
      <AppIcon app={app} />
      <span className="min-w-0 grow">
        <span className="flex flex-wrap items-center gap-x-2 gap-y-1 font-medium text-sm">
          {mine ? app : person}
          <Badge tone={access === 'write' ? 'violet' : 'neutral'} className="h-5 px-1.5">
            {access === 'write' ? 'Read and change' : 'Read only'}
          </Badge>
        </span>
        <span className="mt-0.5 block text-compact text-muted">{facts.filter(Boolean).join(' · ')}</span>
      </span>
      <Button size="sm" variant="outline" disabled={Boolean(busy)} onClick={end}>
        <Unplug />
        End
      </Button>
    </li>
  )
}
