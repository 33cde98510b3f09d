import { FileText } from 'lucide-react'
import { lazy, Suspense, useState } from 'react'
import { useApp } from '../core/app-context'
import { useAuth } from '../core/auth'
import { Button } from '../ui/button'
import { canIssueDocuments } from './can-issue'
import type { LetterPreset } from './composer/letter-preset'

/** Fetched when somebody begins a letter: these buttons stand on pages that are about something else. */
const LetterComposer = lazy(() =>
  import('./composer/letter-composer').then(({ LetterComposer }) => ({ default: LetterComposer })),
)

interface LetterButtonsProps {
  personId: string
  /** without a template, whoever writes it chooses one */
  letters: { template?: string; label: string; title?: string }[]
  /** to what these letters ask, as far as the page knows */
  answers?: Record<string, string>
  onDone?(): void
}

/** Letters that somebody may need here and now, for those who issue them. */
export function LetterButtons({ personId, letters, answers, onDone = () => {} }: LetterButtonsProps) {
  const { user } = useApp()
  const boot = useAuth()?.boot
  const [preset, setPreset] = useState<LetterPreset>()
  const [isBegun, setBegun] = useState(false)
  if (!boot || !canIssueDocuments(user, boot)) return null
  return (
    <>
      <div className="flex flex-wrap gap-2">
        {letters.map(({ template, label, title }) => (
          <Button
            key={label}
            variant="outline"
            size="sm"
            title={title}
            onClick={() => {
              setBegun(true)
              setPreset({ ...(template && { template }), personIds: [personId], ...(answers && { answers }) })
            }}
          >
            <FileText />
            {label}
          </Button>
        ))}
      </div>
      {isBegun && (
        <Suspense>
          <LetterComposer preset={preset} onClose={() => setPreset(undefined)} onDone={onDone} />
        </Suspense>
      )}
    </>
  )
}
