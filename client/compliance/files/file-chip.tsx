/*
 * Shows a file's name as a button that opens it, with a second button to remove it where
 * canDeleteFile allows that and the file is not marked priv. Removal goes through useRemoveFile,
 * whose dialog is rendered inside the chip, since without it the question for a file of a closed
 * task would never appear.
 */
import { X } from 'lucide-react'
import { type ComplianceFile, canDeleteFile } from '../../../model/compliance/boot'
import { sizeText } from '../../core/sizes'
import { useCompliance } from '../data/use-compliance'
import { momentDay } from '../kit/moment-day'
import { openProof } from './open-proof'
import { useRemoveFile } from './use-remove-file'

/** A file in the middle of a text: opens it, or takes it away. */
export function FileChip({ file }: { file: ComplianceFile }) {
  const { boot, nameOf } = useCompliance()
  const { remove, dialog } = useRemoveFile()
  // Parts that come out empty are filtered out before the join, so no dot stands beside nothing.
  const known = [`${file.name} ${sizeText(file.size)}`, nameOf(file.by), momentDay(file.at)]
  return (
    <span className="inline-flex max-w-full items-center rounded-md border border-line bg-card text-compact text-foreground">
      <button
        type="button"
        title={known.filter(Boolean).join(' · ')}
        onClick={() => openProof(file)}
        className="hit min-w-0 truncate px-2 py-1 hover:underline"
      >
        {file.name}
      </button>
      {canDeleteFile(boot, file) && !file.priv && (
        <button
          type="button"
          aria-label={`Remove ${file.name}`}
          onClick={() => remove(file)}
          className="hit grid size-6 shrink-0 place-items-center text-muted hover:text-foreground"
        >
          <X className="size-3.5" aria-hidden="true" />
        </button>
      )}
      {dialog}
    </span>
  )
}
