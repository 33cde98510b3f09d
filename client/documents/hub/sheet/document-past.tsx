/*
 * Renders up to two lists below an open document: its versions and its activity. A section with
 * nothing to tell is left out, so a document with a single version and no activity yields an empty
 * fragment. Picking a version only reports its id through the callback; the parent decides what to
 * load and passes the resulting document back in, which moves the highlight.
 */
import { shortDate } from '../../../../model/dates'
import type { DocumentDetail } from '../../../../model/documents/hub'
import { Card, MetaLine, Row } from '../../../ui/layout'

/**
 * Upper bound on activity lines. The slice keeps the first 20 in the order they arrive, without
 * sorting here, so of 35 entries the last 15 are not rendered.
 */
const RECENT = 20

interface DocumentPastProps {
  document: DocumentDetail
  onVersion(id: string): void
}

/** The versions of a document, and what happened to this one. */
export const DocumentPast = ({ document: { id, versions, activity }, onVersion }: DocumentPastProps) => (
  <>
    {versions.length > 1 && (
      <section>
        <h3 className="mb-2 font-medium text-sm">Versions</h3>
        <Card>
          {versions.map(version => (
            <Row
              key={version.id}
              active={version.id === id}
              aria-current={version.id === id ? 'true' : undefined}
              onClick={() => onVersion(version.id)}
            >
              <span className="num text-muted text-sm">v{version.version}</span>
              <span className="min-w-0 grow truncate text-sm">{version.name}</span>
              <MetaLine items={[shortDate(version.at), version.by]} className="shrink-0" />
            </Row>
          ))}
        </Card>
      </section>
    )}
    {activity.length > 0 && (
      <section>
        <h3 className="mb-2 font-medium text-sm">Activity</h3>
        <ul className="grid gap-1.5 text-sm">
          {activity.slice(0, RECENT).map(({ at, by, text }) => (
            <li key={at + text} className="flex gap-3">
              <span className="num w-24 shrink-0 text-muted">{shortDate(at)}</span>
              <span>
                {by && `${by}: `}
                {text}
              </span>
            </li>
          ))}
        </ul>
      </section>
    )}
  </>
)
