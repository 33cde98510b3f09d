/*
 * Lays out the whole page of questions: a header to close it, the lead, the answers so far with
 * the open question under them, and a bar to save. The parts share one form that is handed down;
 * each reports a changed copy through onChange, and the next render works out the step from it.
 * The extras and the note join in only at the last step. Saving is left to the caller, which is
 * told whether the message should go along.
 */
import { X } from 'lucide-react'
import { parseBdDateTime } from '../../../model/dates'
import { triesMade } from '../../../model/leads/lead'
import { useApp } from '../../core/app-context'
import { timeOfDay } from '../../core/own-clock'
import { Button } from '../../ui/button'
import { MetaLine } from '../../ui/layout'
import { ICON_BUTTON } from '../../ui/toolbar'
import { TourButton } from '../../ui/tour-button'
import { useIsDesktop } from '../../ui/use-media'
import { useLeads } from '../data/leads-data'
import { LeadLogo } from '../kit/lead-logo'
import { AnswersSoFar } from './answers-so-far'
import { type CallLogForm, stepOfForm } from './call-log-form'
import { CallLogLeadFacts } from './call-log-lead-facts'
import { CallNote } from './call-note'
import { CurrentQuestion } from './current-question'
import type { FormProps } from './form-props'
import { missingIn, saveLabel } from './save-check'
import { ToldQuestions } from './told-questions'
import { unsavedCalls } from './unsaved-calls'
import { WhatsAppToo } from './whatsapp-too'

interface CallQuestionsProps extends FormProps {
  /**
   * `sends` is false for "Save only", which records the call and leaves the message for later.
   */
  onSave(how: { sends: boolean }): void
}

/** One question at a time, with the answers so far above it. */
export function CallQuestions({ onSave, ...props }: CallQuestionsProps) {
  // Changing an earlier answer moves the step back, so the extras disappear for that while. What
  // was typed in the note is not lost, because it lives in the form.
  const isLast = stepOfForm(props.form) === 'final'
  return (
    <div className="flex h-full flex-col">
      <Header lead={props.lead.id} />
      <div className="quiet-scroll min-h-0 grow overflow-y-auto overscroll-contain">
        <div className="mx-auto grid max-w-[1080px] gap-x-10 gap-y-5 px-4 pt-2 pb-8 md:px-8 lg:grid-cols-[320px_minmax(0,1fr)] lg:pt-6">
          <WhoWasCalled {...props} />
          <div className="grid min-w-0 content-start gap-5">
            <AnswersSoFar {...props} />
            <CurrentQuestion {...props} />
            {isLast && (
              <>
                <WhatsAppToo {...props} />
                <ToldQuestions {...props} />
                <CallNote {...props} />
              </>
            )}
          </div>
        </div>
      </div>
      <SaveBar {...props} onSave={onSave} />
    </div>
  )
}

function Header({ lead }: { lead: string }) {
  const { back } = useApp()
  // Notes the lead as unsaved business first, with its id and no form, and only then leaves the
  // page.
  const close = () => {
    unsavedCalls.set(lead)
    back('leads.today')
  }
  return (
    <header className="flex shrink-0 items-center gap-3 px-4 pt-3 pb-3 md:px-6">
      <button
        type="button"
        aria-label="Close without saving"
        title="Close without saving"
        onClick={close}
        className={ICON_BUTTON}
      >
        <X aria-hidden="true" />
      </button>
      <h1 className="min-w-0 grow truncate font-semibold text-reading">After the call</h1>
      <TourButton compact />
    </header>
  )
}

function WhoWasCalled({ lead, form }: FormProps) {
  const { maxTries } = useLeads().journey
  // The facts that hold the phone number are hidden on narrow screens, so there it goes in the
  // line under the name.
  const hasColumns = useIsDesktop()
  // Counts the call being logged too. The total never falls below it: with 5 tries allowed and 6
  // made, this reads "Call 7 of 7" and not "Call 7 of 5".
  const nth = triesMade(lead) + 1
  const started = parseBdDateTime(form.startedAt)
  return (
    <div data-tour="log-lead" className="min-w-0 self-start lg:sticky lg:top-6">
      <div className="flex items-center gap-3">
        <LeadLogo lead={lead} size={44} />
        <div className="min-w-0">
          <p data-vexo-outside="" className="break-words font-semibold text-lg leading-tight">
            {lead.name}
          </p>
          <MetaLine
            items={[
              `Call ${nth} of ${Math.max(maxTries, nth)}`,
              started && `Started ${timeOfDay(started)}`,
              !hasColumns && lead.phone,
            ]}
          />
        </div>
      </div>
      <CallLogLeadFacts lead={lead} />
    </div>
  )
}

/**
 * Shows one button or two. The second, "Save only", appears when nothing is missing and the
 * answers lead to a message, which is the case for "demo" and "info" after interest.
 */
function SaveBar({ lead, form, onSave }: CallQuestionsProps) {
  const { journey } = useLeads()
  // Does two jobs: any text here disables saving, and the same text becomes the button's label, so
  // the button itself says what is still to be answered.
  const missing = missingIn(form, lead, journey)
  return (
    <footer
      data-tour="log-save"
      className="flex shrink-0 flex-wrap justify-end gap-2 border-line border-t bg-card px-4 pt-3 pb-[max(12px,var(--sa-bottom))] md:px-6"
    >
      {!missing && sendsNext(form) && (
        <Button variant="outline" className="h-12 lg:h-10" onClick={() => onSave({ sends: false })}>
          Save only
        </Button>
      )}
      <Button
        disabled={Boolean(missing)}
        className="h-12 min-w-0 whitespace-normal max-lg:grow lg:h-10"
        onClick={() => onSave({ sends: true })}
      >
        {missing || saveLabel(form, lead, journey)}
      </Button>
    </footer>
  )
}

/** A message to them follows, which can also wait. */
const sendsNext = ({ outcome, next }: CallLogForm) =>
  outcome === 'int' && (next === 'demo' || next === 'info')
