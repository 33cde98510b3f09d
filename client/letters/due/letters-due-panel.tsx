/*
 * Loads two lists, letters that are due and batches still being written, and shows a progress card
 * for each batch above one card of due letters. Due letters with the same template and day are
 * gathered into one row, whose button hands a filled-in preset to onPrepare. Nothing is sent from
 * here: the panel only reads, and the preset carries the people, the day and the answer that the
 * day belongs to.
 */
import { TriangleAlert } from 'lucide-react'
import { todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { letterDate } from '../../../model/letters/letter-texts'
import { type LetterDue, type LettersInWork, MOST_DUE_LETTERS } from '../../../model/letters/sending'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Card, Row } from '../../ui/layout'
import { passFocusOn } from '../../ui/pass-focus-on'
import { StepsDone } from '../../ui/steps-done'
import { useArrival } from '../../ui/together'
import type { LetterPreset } from '../composer/letter-preset'

/**
 * Limits rows, not letters: one row may stand for many people.
 */
const MOST_SHOWN = 5

/** Who needs a letter soon: they start, their probation ends, or they leave. Those who began together are written to together. */
export function LettersDuePanel({ onPrepare }: { onPrepare(preset: LetterPreset): void }) {
  const due = useLoaded(() => rpc('docs.suggest'))
  const writing = useLoaded(() => rpc('docs.writing'))
  // A load counts as settled once it has data or an error. An empty list is truthy, so having
  // nothing due settles it as well, and a failed load doesn't hold the other one up.
  useArrival([due, writing].every(({ data, error }) => data || error))
  // A list that is loading or has failed is treated as empty, so its part of the panel stays away
  // while the other still shows.
  const [letters, inWork] = [due.data ?? [], writing.data ?? []]
  return (
    <>
      {inWork.map(letters => (
        <InWork key={letters.template} letters={letters} />
      ))}
      {letters.length > 0 && <Due letters={letters} onPrepare={onPrepare} />}
    </>
  )
}

const InWork = ({ letters: { templateName, done, total } }: { letters: LettersInWork }) => (
  <Card className="mb-8 p-4">
    <h2 className="mb-3 font-semibold text-base">{templateName}: on their way</h2>
    <StepsDone done={done} total={total} unit="letters" refusal="" />
  </Card>
)

/**
 * The heading counts letters before grouping and before the cut: seven letters in three groups
 * show a 7 above three rows.
 */
function Due({ letters, onPrepare }: DueRowProps) {
  // Two people who start on the same day with the same template share a key and so a row; a
  // different day gives a row of its own.
  const together = groupBy(letters, ({ template, due }) => `${template} ${due}`)
  return (
    <Card className="mb-8">
      <h2 className="flex items-center gap-2 px-4 pt-4 pb-2 font-semibold text-base">
        <TriangleAlert aria-hidden="true" className="size-4 text-warn" />
        Letters due <span className="num font-normal text-muted">{letters.length}</span>
      </h2>
      {[...together].slice(0, MOST_SHOWN).map(([key, letters]) => (
        <DueRow key={key} letters={letters} onPrepare={onPrepare} />
      ))}
    </Card>
  )
}

interface DueRowProps {
  /** the same one, due on the same day */
  letters: LetterDue[]
  onPrepare(preset: LetterPreset): void
}

/**
 * The first letter speaks for the whole row, which works for template and day because the rows
 * were grouped by them. The day goes into the preset twice: as due, and as the answer its kind
 * maps to, so a leaving letter gets it as lastDay. A letter that is kept back shows the reason in
 * place of the button.
 */
function DueRow({ letters, onPrepare }: DueRowProps) {
  const [first] = letters
  if (!first) return null
  const { template, templateName, person, kind, due, keptBack } = first
  // One press prepares no more than this many. In a larger group the title still counts everybody,
  // while the button names the smaller number.
  const next = letters.slice(0, MOST_DUE_LETTERS)
  return (
    <Row ref={passFocusOn} className="max-sm:flex-wrap">
      <span className="min-w-0 grow max-sm:basis-full">
        <span className="block font-medium text-sm">
          {templateName} for {letters.length > 1 ? plural(letters.length, 'person', 'people') : person}
        </span>
        <span className="block text-compact text-muted">{reasonOf(first)}</span>
        {keptBack && (
          <span className="block text-compact text-warn">{keptBack} An owner can give you that.</span>
        )}
      </span>
      {!keptBack && (
        <Button
          variant="outline"
          size="sm"
          onClick={() =>
            onPrepare({
              template,
              personIds: next.map(({ personId }) => personId),
              answers: { [ASKED_AS[kind]]: due },
              due,
            })
          }
        >
          {next.length === 1 ? 'Prepare letter' : `Prepare ${next.length} letters`}
        </Button>
      )}
    </Row>
  )
}

/** What the letters call the day. */
const ASKED_AS = { joining: 'startDate', probation: 'effective', leaving: 'lastDay' }

function reasonOf({ kind, due }: LetterDue) {
  const day = letterDate(due)
  if (kind === 'joining') return `First working day ${day}. The terms of a job belong in writing.`
  if (kind === 'leaving') return `Last working day ${day}.`
  // Only a day before today counts as past, so a probation that ends today still reads "ends".
  return due < todayBd()
    ? `Probation ended ${day}. Without a letter, the job became permanent automatically.`
    : `Probation ends ${day}. Without a letter, the job becomes permanent automatically.`
}
