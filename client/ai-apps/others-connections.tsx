/*
 * Lists one app's connections page by page, with a retry while there are no items to show. The
 * list's own `reload` and the caller's `onEnded` meet when a connection is ended.
 */
import type { AiAppId } from '../../model/ai-apps/ai-apps'
import { rpc } from '../core/rpc'
import { usePages } from '../core/use-pages'
import { Section } from '../ui/layout'
import { MoreRows } from '../ui/more-rows'
import { NotLoaded } from '../ui/not-loaded'
import { ConnectionList } from './connection-list'

/** For owners: what everybody else connected. */
export function OthersConnections({ app, onEnded }: { app: AiAppId; onEnded(): Promise<void> }) {
  const { items, next, more, error, reload } = usePages(asked => rpc('ai.connections', app, asked), app)
  const ended = async () => {
    // Both run side by side, and `ended` settles only once this list and the caller's data are
    // renewed.
    await Promise.all([reload(), onEnded()])
  }
  return (
    <Section title="Others' connections">
      {items ? (
        <ConnectionList connections={items} onEnded={ended} />
      ) : (
        <NotLoaded rows={2} error={error} retry={reload} />
      )}
      <MoreRows next={next} more={more} ask="Show more connections" />
    </Section>
  )
}
