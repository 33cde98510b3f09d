/*
 * Lists the overview's recent hiring events in the order given, each with its job and age, and
 * opens the application behind one on a click.
 */
import type { HiringOverview } from '../../../model/hiring/overview'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { timeAgo } from '../../core/time-ago'
import { Card, Row, Section } from '../../ui/layout'

/** What happened last. */
export function RecentSection({ events }: { events: HiringOverview['recent'] }) {
  // One application can have several events, so its id alone won't do as a key; text and time are
  // joined to it. An empty job title is filtered out, which leaves no stray dot before the age.
  const { go } = useApp()
  return (
    <Section tour="hh-recent" title="Recent">
      {events.length === 0 && <p className="text-muted text-sm">Nothing yet.</p>}
      {events.length > 0 && (
        <Card>
          {events.map(({ appId: id, text, jobTitle, at }) => (
            <Row
              key={`${id} ${text} ${at}`}
              {...peekLink('hiring.candidate', { id })}
              onClick={() => go('hiring.candidate', { id })}
            >
              <span className="min-w-0">
                <span data-vexo-outside="" className="block truncate">
                  {text}
                </span>
                <span className="block truncate text-compact text-muted">
                  {[jobTitle, timeAgo(at)].filter(Boolean).join(' · ')}
                </span>
              </span>
            </Row>
          ))}
        </Card>
      )}
    </Section>
  )
}
