import { TriangleAlert } from 'lucide-react'
import { letterDate } from '../../../model/letters/letter-texts'
import type { LetterDue } from '../../../model/letters/sending'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Card, Row } from '../../ui/layout'
import type { LetterPreset } from '../composer/letter-preset'

const MOST_SHOWN = 5

/** Who will soon need a letter: their probation ends, or they leave. */
export function LettersDuePanel({ onPrepare }: { onPrepare(preset: LetterPreset): void }) {
  const { data: letters = [] } = useLoaded(() => rpc('docs.suggest'))
  if (!letters.length) return null
  return (
    <Card className="mb-8">
      <h2 className="flex items-center gap-2 px-4 pt-4 pb-2 font-semibold text-base">
        <TriangleAlert aria-hidden="true" className="size-4 text-warn" />
        Letters due <span className="num font-normal text-muted">{letters.length}</span>
      </h2>
      {letters.slice(0, MOST_SHOWN).map(letter => {
        const { template, templateName, personId, person, kind, due } = letter
        return (
          <Row key={`${template} ${personId}`} className="max-sm:flex-wrap">
            <span className="min-w-0 grow max-sm:basis-full">
              <span className="block font-medium text-sm">
                {templateName} for {person}
              </span>
              <span className="block text-compact text-muted">{reasonOf(letter)}</span>
            </span>
            <Button
              variant="outline"
              size="sm"
              onClick={() =>
                onPrepare({
                  template,
                  personIds: [personId],
                  answers: { [kind === 'probation' ? 'effective' : 'lastDay']: due },
                })
              }
            >
              Prepare letter
            </Button>
          </Row>
        )
      })}
    </Card>
  )
}

const reasonOf = ({ kind, due }: LetterDue) =>
  kind === 'probation'
    ? `Probation ends ${letterDate(due)}. Without a letter, the job becomes permanent automatically.`
    : `Last working day ${letterDate(due)}.`
