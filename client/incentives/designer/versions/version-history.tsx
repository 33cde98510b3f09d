/*
 * Lists the versions of a scheme, each with its start, publisher, note and differences from the
 * one before. VersionHistory walks the list and pairs each version with its predecessor, and
 * Version draws the entry and leaves the comparison to ChangeList. The pairing takes the next item
 * in the list, so the versions must arrive newest first.
 */
import { Info } from 'lucide-react'
import type { IncentiveScheme, SchemeVersion } from '../../../../model/incentives/scheme'
import { monthText } from '../../../../model/incentives/words/month-text'
import { Badge } from '../../../ui/badge'
import { mergeClasses } from '../../../ui/merge-classes'
import type { SchemeDesign } from '../use-scheme'
import { ChangeList } from './change-list'

interface VersionHistoryProps {
  scheme: IncentiveScheme
  design: SchemeDesign
}

/** Every version of a scheme, newest first, with what it changed. */
export const VersionHistory = ({ scheme, design }: VersionHistoryProps) => (
  <section>
    <h2 className="font-semibold text-base">Version history</h2>
    <p className="mt-0.5 text-muted text-sm">
      Each month is worked out with the version in force then. Old versions never change.
    </p>
    <ol className="mt-5 border-line border-l pl-5">
      {scheme.versions.map((version, place) => (
        <Version
          key={version.version}
          version={version}
          before={scheme.versions[place + 1]}
          scheme={scheme}
          design={design}
        />
      ))}
    </ol>
    <p className="flex items-center gap-2 text-compact text-muted">
      <Info className="size-4 shrink-0" aria-hidden="true" />
      Switch back to Rules to make a change.
    </p>
  </section>
)

interface VersionProps extends VersionHistoryProps {
  version: SchemeVersion
  /**
   * The next older version, whose data is the basis of the comparison. Undefined for the oldest,
   * because the index then runs past the end of the list.
   */
  before: SchemeVersion | undefined
}

/**
 * The version number inside the record is also called version, so after this destructuring the
 * name means the number and not the whole record.
 */
function Version({ version: { version, from, by, note, data }, before, scheme, design }: VersionProps) {
  // Matched by number, not by object identity, so it doesn't matter whether live is the same
  // object as the list entry. With nothing in force, live is absent and this is false.
  const isLive = scheme.live?.version === version
  // Several versions can be waiting to start, so the whole upcoming list is searched. A version
  // that is neither live nor upcoming gets the faint dot and no badge.
  const isUpcoming = scheme.upcoming.some(next => next.version === version)
  return (
    <li className="relative pb-6">
      <span
        aria-hidden="true"
        className={mergeClasses(
          '-left-[25px] absolute top-1.5 size-2.5 rounded-full bg-faint ring-4 ring-background',
          isLive && 'bg-violet',
          isUpcoming && 'bg-info',
        )}
      />
      <h3 className="flex flex-wrap items-center gap-2 font-semibold">
        Version {version}
        {isLive && <Badge tone="violet">In force now</Badge>}
        {isUpcoming && <Badge tone="info">Starts {monthText(from)}</Badge>}
      </h3>
      <p className="mb-2 text-compact text-muted">
        From {monthText(from)} · published by {by}
        {note && ` · “${note}”`}
      </p>
      <ChangeList before={before?.data} after={data} design={design} />
    </li>
  )
}
