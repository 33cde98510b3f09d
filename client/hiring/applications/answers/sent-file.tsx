import { FileText } from 'lucide-react'
import type { AnswerFile } from '../../../../model/hiring/application'
import { openFile } from '../../../core/open-file'

/** A file that an applicant sent; it opens over the page. */
export const SentFile = ({ file }: { file: AnswerFile }) => (
  <button
    type="button"
    onClick={() => openFile(file)}
    className="hit inline-flex max-w-full items-center gap-2 rounded-md border border-line-strong px-3 py-1.5 text-left transition-colors hover:bg-hover"
  >
    <FileText className="size-4 shrink-0 text-muted" aria-hidden="true" />
    <span className="truncate">{file.name}</span>
    <span className="num shrink-0 text-compact text-muted">
      {Math.max(1, Math.round(file.size / 1024))} KB
    </span>
  </button>
)
