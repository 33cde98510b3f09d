/*
 * Lists a framework's notes and then its sources in one card, each source as a link where it has
 * an address.
 */
import { ArrowUpRight } from 'lucide-react'
import type { GradeFrameworkData } from '../../../model/grades/framework'
import { Card, Section } from '../../ui/layout'

/** What the framework's preset has to say, and where that stands. */
export function NotesAndSources({ data: { notes, sources } }: { data: GradeFrameworkData }) {
  // Keeps a heading over an empty card off the page. Past this point each list tests its own
  // length, and the line above the sources goes when they come first.
  if (!notes.length && !sources.length) return null
  return (
    <Section title="Notes and sources">
      <Card className="grid gap-3 p-4 text-sm">
        {notes.length > 0 && (
          <ul className="grid gap-2 text-muted">
            {notes.map(note => (
              <li key={note}>{note}</li>
            ))}
          </ul>
        )}
        {sources.length > 0 && (
          <ul className="grid gap-1.5 border-line border-t pt-3 first:border-t-0 first:pt-0">
            {sources.map(source => (
              <li key={source.title}>
                <SourceLink source={source} />
              </li>
            ))}
          </ul>
        )}
      </Card>
    </Section>
  )
}

/**
 * Without a `url` the title is given as plain text. The icon's label tells screen readers about
 * the new tab, and `noreferrer` also cuts the opened page off from `window.opener`.
 */
export const SourceLink = ({ source: { title, url } }: { source: GradeFrameworkData['sources'][number] }) =>
  url ? (
    <a
      href={url}
      target="_blank"
      rel="noreferrer"
      className="inline-flex items-center gap-1 underline underline-offset-4"
    >
      {title}
      <ArrowUpRight aria-label="(opens in a new tab)" className="size-3.5 shrink-0 text-faint" />
    </a>
  ) : (
    title
  )
