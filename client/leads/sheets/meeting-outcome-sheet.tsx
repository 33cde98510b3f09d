/*
 * Asks how a meeting went and saves the answer as soon as one is pressed, with no separate save
 * button. Each outcome carries its state, its label and the toast text, and some of the wording
 * depends on whether the journey has a trial. The sheet closes first, then the new fields and the
 * server call go to change.
 */
import { stageLabel } from '../../../model/leads/journey'
import type { MeetingState } from '../../../model/leads/lead'
import { rpc } from '../../core/rpc'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { BigChoice } from '../kit/big-choice'
import { LeadDrawer } from '../kit/lead-drawer'
import { leadKicker, stageWords } from './lead-kicker'
import type { LeadSheetProps } from './sheet-props'

/** What came of a meeting, saved at one press. */
export function MeetingOutcomeSheet({ lead, open, onClose }: LeadSheetProps) {
  const { journey } = useLeads()
  const { change } = useLeadActions()
  const { w, hasTrial, sales } = journey

  // The state is what gets saved and also serves as the React key, so it must differ between
  // entries. Only the label and the toast text may vary with the journey.
  const outcomes: [state: MeetingState, label: string, done: string][] = [
    hasTrial
      ? ['Attended', 'They joined', 'Logged: they joined. Next: create their account.']
      : ['Attended', 'It happened', 'Logged: it happened. Next: close the sale.'],
    [
      'No-show',
      hasTrial ? 'They didn’t join' : 'They didn’t come',
      'Logged as a no-show. Set a new time when they reply.',
    ],
    ['Rescheduled by them', 'They moved it', 'Logged. Set the new time when you have it.'],
    ['Cancelled', 'They cancelled', 'Logged as cancelled. Ask them to pick a new time.'],
  ]
  const save = (state: MeetingState, done: string) => {
    onClose()
    // Only 'Attended' moves the lead to another stage. A no-show, a move or a cancellation keeps
    // the stage it had, so the meeting can be set again from there.
    const stage = state === 'Attended' ? stageLabel(sales, 5) : lead.stage
    // The server is sent the state alone. The stage is worked out here just for the fields given
    // to change.
    void change(lead, { demoStatus: state, stage }, done, () => rpc('legacy:apiDemoStatus', lead.id, state))
  }

  return (
    <LeadDrawer
      open={open}
      onClose={onClose}
      kicker={leadKicker(lead, stageWords(lead))}
      title={`How did the ${w} go?`}
      label={`Log the ${w}`}
    >
      <div className="grid gap-2">
        {outcomes.map(([state, label, done]) => (
          <BigChoice key={state} title={label} onClick={() => save(state, done)} />
        ))}
      </div>
    </LeadDrawer>
  )
}
