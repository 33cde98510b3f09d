/*
 * Lists the versions of a contract with who saved them and when, and marks the current one.
 * Opening an older version calls `restore` from the contract editor, which puts it into the draft
 * and leaves the saved contract as it is until the next save.
 */
import type { ContractVersionEntry } from '../../../model/hiring/contracts'
import { ownDateTime } from '../../core/device-dates'
import { Badge } from '../../ui/badge'
import { LinkButton } from '../../ui/form/link-button'
import type { ToolProps } from './tool-props'

export function VersionTimeline({ editing }: ToolProps) {
  // `restore` runs under the key `version N`, and the button compares `busy` with that same text
  // to show "Opening…" on its own row. Any other running step merely disables it.
  const { saved, canChange, busy, restore } = editing
  return (
    <>
      <p className="text-compact text-muted">
        Every save is a version. Contracts already sent keep the version they were sent with, and an accepted
        one never changes.
      </p>
      <ol className="grid gap-4 border-line border-l pl-4">
        {saved.versions.map(entry => (
          <li key={entry.version} className="text-compact">
            <p className="flex items-center gap-2 font-medium text-sm">
              Version {entry.version}
              {entry.version === saved.version && <Badge tone="violet">Current</Badge>}
            </p>
            <p className="text-muted">{savedText(entry)}</p>
            {entry.note && <p>{entry.note}</p>}
            {entry.version !== saved.version && canChange && (
              <LinkButton disabled={Boolean(busy)} onClick={() => restore(entry.version)}>
                {busy === `version ${entry.version}` ? 'Opening…' : 'Open in the editor'}
              </LinkButton>
            )}
          </li>
        ))}
      </ol>
    </>
  )
}

/**
 * Drops whichever part is empty, so an entry without a name shows the date alone, with no stray
 * dot before it.
 */
const savedText = ({ savedBy, savedAt }: ContractVersionEntry) =>
  [savedBy, ownDateTime(savedAt)].filter(Boolean).join(' · ')
