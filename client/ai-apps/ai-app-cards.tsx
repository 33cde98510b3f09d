/*
 * Draws a card for each AI app that matches the typed text and tells the parent how many are left.
 * Whoever may neither connect nor manage gets no cards, and the parent hears zero. Otherwise one
 * 'ai.overview' call feeds the status line of all cards that are ready. The count travels through
 * a shared effect, on both paths, so the parent can rely on it.
 */
import { useEffect, useEffectEvent } from 'react'
import { AI_APPS, pageOfApp } from '../../model/ai-apps/ai-apps'
import type { AiOverview } from '../../model/ai-apps/methods'
import { pluralWord } from '../../model/words'
import { useApp } from '../core/app-context'
import { useAuth } from '../core/auth'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { ConnectorCard, ConnectorCards } from '../ui/connector-card'
import type { StatusTone } from '../ui/status-dot'
import { AppIcon } from './app-icon'

interface AiAppCardsProps {
  /** what was typed to find a card */
  typed: string
  /** hears how many cards that leaves */
  onShown(count: number): void
}

/** The outside AI apps on the page of all connectors; each opens its own page. */
export function AiAppCards(props: AiAppCardsProps) {
  const ai = useAuth()?.boot.ai
  // A session without AI details hides nothing: isHidden is then undefined and the cards show.
  const isHidden = ai && !ai.canConnect && !ai.manage
  return isHidden ? <NoCards {...props} /> : <Cards {...props} />
}

/**
 * A component of its own, so that hidden cards cause no 'ai.overview' call.
 */
function NoCards({ onShown }: AiAppCardsProps) {
  useShown(0, onShown)
  return null
}

function Cards({ typed, onShown }: AiAppCardsProps) {
  const { go } = useApp()
  const { data: overview, error } = useLoaded(() => rpc('ai.overview'), [], { live: false })
  // Empty text is contained in every string, so all cards show until something is typed. The extra
  // words in the filter let 'mcp' or 'assistant' find all apps too.
  const wanted = typed.trim().toLowerCase()
  const found = AI_APPS.filter(({ id, name }) =>
    `${name} ${id} ai assistant mcp llm`.toLowerCase().includes(wanted),
  )
  // Must stay above the early return: hooks have to run in the same order on each render, and a
  // count of zero has to be reported as well.
  useShown(found.length, onShown)
  if (!found.length) return null
  return (
    <ConnectorCards title="AI apps">
      {found.map(app => (
        <ConnectorCard
          key={app.id}
          icon={<AppIcon app={app.name} size="tile" />}
          title={app.name}
          blurb={app.blurb}
          status={app.ready ? statusOf(app.id, overview, error) : { tone: 'muted', text: 'Coming soon' }}
          disabled={!app.ready}
          onClick={() => go('ai', { app: app.id })}
        />
      ))}
    </ConnectorCards>
  )
}

function useShown(count: number, onShown: AiAppCardsProps['onShown']) {
  // The effect event calls the newest onShown without being a dependency, so a parent that passes
  // a new function on each render doesn't set the effect off again; a changed count does.
  const tell = useEffectEvent(onShown)
  useEffect(() => tell(count), [count])
}

function statusOf(
  id: (typeof AI_APPS)[number]['id'],
  overview: AiOverview | undefined,
  error: unknown,
): { tone: StatusTone; text: string } {
  // An overview that is there wins over an error; the error only changes the words while there is
  // nothing to show.
  if (!overview) return { tone: 'muted', text: error ? "Couldn't be checked just now" : 'Checking…' }
  if (overview.access === 'off') return { tone: 'muted', text: 'Switched off for your company' }
  // Connections carry an app's name, not the id of its card, so pageOfApp translates before
  // comparing.
  const isMine = overview.connections.some(({ app }) => pageOfApp(app) === id)
  const others = overview.others[id] ?? 0
  // Own connection and two others give "You're connected · 2 others"; parts that are false drop
  // out, and no parts at all means 'Not connected'.
  const parts = [isMine && "You're connected", others > 0 && `${others} ${pluralWord(others, 'other')}`]
  const text = parts.filter(Boolean).join(' · ')
  return text ? { tone: 'good', text } : { tone: 'muted', text: 'Not connected' }
}
