/*
 * Lists the parts of the setup with a line on how each stands, and lets the user finish the setup.
 * The reviewed marks and the finished state come from the setup that is passed in, so a row
 * changes only when the caller hands down a newer one. Opening a part is left to onOpen; finishing
 * is the one call to the server made here, and it goes through useSaving for its busy and error
 * states.
 */
import { Check, ChevronRight } from 'lucide-react'
import { type LeadsSetup, SETUP_PARTS, type SetupPart } from '../../../model/leads/setup'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FormError } from '../../ui/form/form-error'
import { useSaving } from '../../ui/form/use-saving'
import { Card, Row } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { SUMMARIES } from './setup-words'

/**
 * The key order of SETUP_PARTS is the order of the rows and gives them their numbers.
 */
const PARTS = Object.keys(SETUP_PARTS) as SetupPart[]

interface SetupSummaryProps {
  setup: LeadsSetup
  onOpen(part: SetupPart): void
  onFinished(setup: LeadsSetup): void
}

export function SetupSummary({ setup, onOpen, onFinished }: SetupSummaryProps) {
  const { sections, done } = setup.setup
  // Serves the finish button only; the parts are saved on their own screens.
  const { busy, error, save } = useSaving()
  // A reviewed part swaps its number for a check, which is hidden from screen readers, so the same
  // state is also put in words before the title. Only the row at place 0 carries the tour mark.
  // The finish button shows until the setup is done and doesn't wait for all the parts to be
  // reviewed.
  return (
    <>
      <p data-tour="setup-list" className="mb-3 text-muted text-sm">
        {done
          ? 'Setup finished. Change anything, any time.'
          : `${PARTS.filter(part => sections[part]).length} of ${PARTS.length} parts reviewed.`}
      </p>
      <Card>
        {PARTS.map((part, place) => (
          <Row key={part} data-tour={place ? undefined : 'setup-row'} onClick={() => onOpen(part)}>
            <span
              aria-hidden="true"
              className={mergeClasses(
                'num grid size-7 shrink-0 place-items-center rounded-full bg-surface font-medium text-compact text-muted',
                sections[part] && 'bg-good-soft text-good',
              )}
            >
              {sections[part] ? <Check className="size-4" /> : place + 1}
            </span>
            <span className="min-w-0 grow">
              <span className="block font-medium text-sm">
                <span className="sr-only">{sections[part] ? 'Reviewed: ' : 'Not reviewed yet: '}</span>
                {SETUP_PARTS[part].title}
              </span>
              <span className="block truncate text-compact text-muted">{SUMMARIES[part](setup)}</span>
            </span>
            <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
          </Row>
        ))}
      </Card>
      {!done && (
        <div data-tour="setup-finish" className="mt-6 grid justify-items-start gap-2">
          <FormError error={error} />
          <Button disabled={busy} onClick={() => save(() => rpc('legacy:apiSetupDone'), onFinished)}>
            {busy && <Spinner />}
            {busy ? 'Saving…' : 'Finish setup'}
          </Button>
        </div>
      )}
    </>
  )
}
