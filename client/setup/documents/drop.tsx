/*
 * Takes files that are dropped on one big button or picked in the file dialog, and lists them with
 * how each one went. Both ways end in the same add from useDroppedFiles, which owns the list, so
 * this component keeps no file state of its own. The states in that list then steer the foot of
 * the question: whether it can be pressed, what it says and which answer it sends.
 */
import { Check, FileWarning, type LucideIcon, Upload } from 'lucide-react'
import { useRef } from 'react'
import { plural } from '../../../model/words'
import { FileInput } from '../../ui/form/file-input'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { useDropping } from '../../ui/use-dropping'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'
import { type DroppedFile, useDroppedFiles } from './use-dropped-files'

export function Drop({ busy, answer }: StepProps) {
  const { files, add } = useDroppedFiles()
  const { isOver, on } = useDropping(add)
  // The input stays hidden, so the button opens its dialog through this ref.
  const picker = useRef<HTMLInputElement>(null)
  const hasAdded = files.some(({ state }) => state === 'added')
  return (
    <>
      <button
        type="button"
        {...on}
        onClick={() => picker.current?.click()}
        className={mergeClasses(
          'flex w-full flex-col items-center rounded-lg border-2 border-line-strong border-dashed px-6 py-10 text-center transition-colors hover:bg-hover',
          isOver && 'border-violet bg-violet-soft',
        )}
      >
        <Upload className="size-6 text-muted" aria-hidden="true" />
        <span className="mt-3 font-medium text-sm">Drop everything you have</span>
        <span className="mt-1 max-w-[46ch] text-compact text-muted">
          Certificates, licences, returns, agreements, statements: any order. We sort each onto its shelf and
          tell you what's missing.
        </span>
      </button>
      <FileInput ref={picker} hidden multiple onPick={add} />
      {files.length > 0 && (
        <ul
          aria-label={plural(files.length, 'file')}
          className="divide-y divide-line rounded-lg border border-line"
        >
          {files.map(file => (
            <FileRow key={file.id} {...file} />
          ))}
        </ul>
      )}
      <AnswerButtons
        label={hasAdded ? 'Continue' : "I'll add as I go"}
        others={['later']}
        busy={busy || files.some(({ state }) => state === 'adding')}
        answer={answer}
        onAnswer={() => answer(hasAdded ? 'done' : 'later')}
      />
    </>
  )
}

/**
 * A state without an icon shows the spinner in FileRow, which is why 'adding' has words alone. The
 * Record type stops a new state from compiling until it has an entry here.
 */
const STATES: Record<DroppedFile['state'], { words: string; icon?: LucideIcon; tone?: string }> = {
  adding: { words: 'Adding' },
  added: { words: 'Added: sorting', icon: Check, tone: 'text-good' },
  double: { words: 'Already here', icon: FileWarning, tone: 'text-warn' },
  failed: { words: "Didn't add", icon: FileWarning, tone: 'text-warn' },
}

function FileRow({ name, state }: DroppedFile) {
  // Renamed with a capital because JSX takes a lower-case tag for an HTML element.
  const { words, icon: Icon, tone } = STATES[state]
  return (
    <li className="flex items-center gap-3 px-4 py-2.5 text-sm">
      {Icon ? (
        <Icon className={mergeClasses('size-4 shrink-0', tone)} aria-hidden="true" />
      ) : (
        <Spinner className="text-muted" />
      )}
      <span className="min-w-0 grow truncate">{name}</span>
      <span className="shrink-0 text-compact text-muted">{words}</span>
    </li>
  )
}
