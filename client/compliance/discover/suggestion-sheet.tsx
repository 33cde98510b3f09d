/*
 * Shows one suggestion in full, with the reasons above and the possible decisions in the footer.
 * Blocks without content are left out, so a short suggestion gives a short sheet. Later, dismiss
 * and restore go straight to the service, while approving closes the sheet and passes the
 * suggestion to a form that opens as an overlay. What the footer offers depends on the state, on
 * canApprove and on the reader's rights.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { mayIn } from '../../../model/compliance/boot'
import { isLawChange, type Suggestion } from '../../../model/compliance/suggestion'
import { longDayText, weekdayDate } from '../../../model/dates'
import { linkHost } from '../../core/links'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { useLingering } from '../../ui/use-lingering'
import { saveOr } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { momentDay } from '../kit/moment-day'
import { OfficialLink, SectionLabel } from '../kit/section-label'
import { SUGGESTION_TOUR } from '../panel-tours'

interface SuggestionSheetProps {
  suggestion: Suggestion | undefined
  canApprove: boolean
  onClose(): void
}

/** One suggestion with its reasons, to be taken up or not. */
export function SuggestionSheet({ suggestion, canApprove, onClose }: SuggestionSheetProps) {
  // The panel's open flag follows suggestion, but its contents follow shown, so the text needn't
  // vanish the moment the caller clears its choice.
  const shown = useLingering(suggestion)
  return (
    <PanelSheet
      open={Boolean(suggestion)}
      onClose={onClose}
      wide
      title={shown?.title}
      tour={SUGGESTION_TOUR}
      head={shown && <Tags suggestion={shown} />}
      footer={shown && <Steps suggestion={shown} canApprove={canApprove} onClose={onClose} />}
    >
      {shown && <Reasons suggestion={shown} />}
    </PanelSheet>
  )
}

const Tags = ({ suggestion }: { suggestion: Suggestion }) => (
  <div data-tour="sg-tags" className="mb-2.5 flex flex-wrap gap-2">
    <Badge tone={isLawChange(suggestion) ? 'info' : 'violet'}>{suggestion.kind}</Badge>
    <Badge>{suggestion.category}</Badge>
    <Badge>Impact {suggestion.impact}/5</Badge>
    <Badge>Confidence {suggestion.confidence}/5</Badge>
  </div>
)

function Reasons({ suggestion }: { suggestion: Suggestion }) {
  const { rules } = useCompliance().boot
  const { effective, affects, deadline, deadline_why, sources, steps, docs } = suggestion
  // Names the affected rules by title; an id that the boot doesn't know is shown as it is.
  const titles = affects.map(id => rules.find(rule => rule.id === id)?.t ?? id)
  // Empty fields drop out through the filter, and with none left the list isn't drawn. A deadline
  // with a reason reads as the day followed by the reason in brackets.
  const facts = [
    suggestion.cost && `Cost: ${suggestion.cost}`,
    suggestion.effort && `Effort: ${suggestion.effort}`,
    deadline && `Deadline: ${longDayText(deadline)}${deadline_why && ` (${deadline_why})`}`,
    suggestion.authority,
  ].filter(Boolean)
  // The effective day and the affected rules hang on what_changed: without that text they aren't
  // shown, even if they're filled in.
  return (
    <div className="pt-3 text-sm leading-6">
      <p data-tour="sg-why">{suggestion.why}</p>
      <Part title="What changed">
        {suggestion.what_changed && (
          <>
            {suggestion.what_changed}
            {effective && ` Effective ${longDayText(effective)}.`}
            {titles.length > 0 && ` Affects: ${titles.join(', ')}.`}
          </>
        )}
      </Part>
      <Part title="What you gain">{suggestion.gain}</Part>
      <Part title="If you skip it">{suggestion.if_ignored}</Part>
      {facts.length > 0 && (
        <ul className="mt-4 text-muted">
          {facts.map(fact => (
            <li key={fact}>{fact}</li>
          ))}
        </ul>
      )}
      <p className="mt-3 text-warn">{suggestion.verifier}</p>
      {sources.length > 0 && (
        <>
          <SectionLabel tour="sg-sources">Sources</SectionLabel>
          <ul className="space-y-1">
            {sources.map(({ url, title }) => (
              <li key={url}>
                <OfficialLink href={url}>{title || linkHost(url)}</OfficialLink>{' '}
                <span className="text-compact text-muted">{linkHost(url)}</span>
              </li>
            ))}
          </ul>
        </>
      )}
      <Part title="Do we qualify?">{suggestion.eligibility}</Part>
      {steps.length > 0 && (
        <>
          <SectionLabel tour="sg-steps" aside={steps.length}>
            Steps
          </SectionLabel>
          <ol className="list-decimal space-y-2 pl-5">
            {steps.map(({ t, d, u }, place) => (
              <li key={place}>
                <span className="font-medium">{t}</span>
                {d && <span className="block text-muted">{d}</span>}
                {u && <OfficialLink href={u}>Open {linkHost(u)}</OfficialLink>}
              </li>
            ))}
          </ol>
        </>
      )}
      <Part title="Documents to keep">{docs.join(', ')}</Part>
      <Part title="Check with your adviser">{suggestion.caveats}</Part>
      <Decided suggestion={suggestion} />
    </div>
  )
}

/**
 * Leaves out the heading along with the text when there's nothing to say. An empty list of
 * documents joins to an empty text and so disappears as well.
 */
const Part = ({ title, children }: { title: string; children: ReactNode }) =>
  children ? (
    <>
      <SectionLabel>{title}</SectionLabel>
      <p className="whitespace-pre-line break-words">{children}</p>
    </>
  ) : null

/**
 * Says who decided, when, and until when it's parked. A missing name becomes a dash, while a
 * missing day or note is dropped with its separator.
 */
function Decided({ suggestion: { st, by, at, snooze, note } }: { suggestion: Suggestion }) {
  if (st === 'Pending') return null
  const parts = [
    `${st} by ${by || '—'}`,
    momentDay(at),
    snooze && `back on ${weekdayDate(snooze)}`,
    note && `“${note}”`,
  ]
  return <p className="mt-5 text-compact text-muted">{parts.filter(Boolean).join(' · ')}</p>
}

/**
 * The keys are also the actions sent to the service, and they limit what decide accepts. The 30
 * days are just wording here; no date is sent along.
 */
const SAID = { later: 'Parked for 30 days.', dismiss: 'Dismissed.', restore: 'Moved back.' }

function Steps({ suggestion, canApprove, onClose }: SuggestionSheetProps & { suggestion: Suggestion }) {
  const { boot, setOverlay, openTask } = useCompliance()
  // Dismissing takes two presses: the first swaps the buttons for the question, the second sends.
  // Cancel keeps what was typed.
  const [asksWhy, setAsksWhy] = useState(false)
  const [why, setWhy] = useState('')
  const { id, st, task } = suggestion
  // A law change needs the right to add, other suggestions the one for rules. This hides just the
  // approve button; Later and Dismiss depend on canApprove alone.
  const canAdd = mayIn(boot, isLawChange(suggestion) ? 'add' : 'rules')

  async function decide(action: keyof typeof SAID, note = '') {
    // A save gives an object around the answer, so the check holds even when the service answers
    // with nothing. A refusal gives undefined and has already been reported by saveOr.
    if (await saveOr('Not saved', () => rpc('legacy:apiKxSuggDecide', id, action, note)))
      toast.success(SAID[action])
    // Closes after a refusal too, so a typed reason isn't kept for another try.
    onClose()
  }
  // Once decided, the task can be opened if the boot still lists it, whoever is reading. Moving
  // back is for those who may approve, and not for an approved suggestion.
  if (st !== 'Pending')
    return (
      <>
        {boot.tasks.some(one => one.id === task) && (
          <Button
            onClick={() => {
              // The sheet goes first, so the task doesn't open underneath or on top of it.
              onClose()
              openTask(task)
            }}
          >
            Open the task
          </Button>
        )}
        {st !== 'Approved' && canApprove && (
          <Button variant="outline" onClick={() => decide('restore')}>
            Move back to decide
          </Button>
        )}
      </>
    )
  // Without the right to approve, a pending suggestion can be read but has no buttons.
  if (!canApprove) return null
  // The reason is optional: blanks are trimmed away, and an empty note is sent just the same.
  if (asksWhy)
    return (
      <div className="grid w-full gap-2">
        <Field label="Why not?" optional hint="Claude won’t suggest it again, and learns from the reason.">
          <FormTextArea
            rows={2}
            placeholder="e.g. Not eligible: needs 2 years of audited accounts"
            value={why}
            onChange={setWhy}
          />
        </Field>
        <div className="flex justify-end gap-2">
          <Button variant="outline" onClick={() => setAsksWhy(false)}>
            Cancel
          </Button>
          <Button onClick={() => decide('dismiss', why.trim())}>Dismiss it</Button>
        </div>
      </div>
    )
  return (
    <div data-tour="sg-decide" className="flex flex-wrap justify-end gap-2">
      <Button variant="ghost" onClick={() => setAsksWhy(true)}>
        Dismiss
      </Button>
      <Button variant="outline" onClick={() => decide('later')}>
        Later
      </Button>
      {canAdd && (
        <Button
          onClick={() => {
            // Nothing is saved at this point. The overlay gets the whole suggestion, so it doesn't
            // depend on this sheet, which is closing.
            onClose()
            setOverlay({ kind: 'appr', suggestion })
          }}
        >
          Approve and assign
        </Button>
      )}
    </div>
  )
}
