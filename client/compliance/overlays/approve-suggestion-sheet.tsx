/*
 * Turns a suggestion into work with an owner and a date or a repeating rule. A change of law
 * becomes a review task with a due day; other suggestions become an obligation, which may repeat.
 * The fields start from the suggestion, are kept as separate states and go to the server together
 * with its id.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { mayIn } from '../../../model/compliance/boot'
import type { DueFrequency } from '../../../model/compliance/due-code'
import { isLawChange, type Suggestion } from '../../../model/compliance/suggestion'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { FormRow } from '../../ui/form/form-row'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { Hint } from '../kit/section-label'
import { APPROVE_TOUR } from '../panel-tours'
import { DueRulePicker } from './due-rule-picker'
import { OwnerSelect } from './owner-select'
import { PanelForm } from './panel-form'

/** Takes a suggestion up: somebody gets it, by a day. */
export function ApproveSuggestionSheet({ suggestion, onClose }: { suggestion: Suggestion; onClose(): void }) {
  const { boot, nameOf } = useCompliance()
  const { me, today } = boot
  const { id, title, deadline, repeats, due_rule, steps } = suggestion
  // Whoever may assign starts with no owner and has to choose one, since Approve stays disabled
  // until then. Others start with themselves.
  const [owner, setOwner] = useState(mayIn(boot, 'assign') ? undefined : me.id)
  // A deadline already past is dropped, so that a new day must be chosen. Both are compared as
  // text, which needs dates written year first: with today at 2031-03-10, a deadline of 2031-03-01
  // gives an empty field, and 2031-03-10 itself is kept.
  const [due, setDue] = useState(deadline >= today ? deadline : '')
  const [rep, setRep] = useState<DueFrequency>(repeats)
  const [rule, setRule] = useState(due_rule)
  const saving = useSaving()
  const isReview = isLawChange(suggestion)
  // Decides which value Approve waits for: the day for a review or a one-time obligation, the rule
  // code for a repeating one. Both are sent either way.
  const hasDay = isReview || rep === 'Once'

  // The fallback to an empty owner satisfies the types; the button is disabled while there is
  // none.
  const approve = () =>
    saving.save(
      () => saved(rpc('legacy:apiKxSuggApprove', id, { owner: owner ?? '', due, repeats: rep, rule })),
      () => {
        // Nobody else is mentioned when people approve for themselves.
        const told = owner !== me.id ? ` and ${firstName(nameOf(owner ?? ''))} has been told` : ''
        toast.success(`Approved. It’s in Tasks${told}.`)
        onClose()
      },
    )
  return (
    <PanelForm
      title="Approve and assign"
      desc={title}
      tour={APPROVE_TOUR}
      {...saving}
      disabled={!owner || !(hasDay ? due : rule)}
      label="Approve"
      busyLabel="Adding…"
      stepTour="appr-save"
      onSave={approve}
      onClose={onClose}
    >
      <div data-tour="appr-what" className="pt-4">
        <Hint>
          {isReview
            ? 'This adds a review task with what changed and the sources. Your obligations are not edited until someone reviews it.'
            : `This adds a new obligation to the library, with its ${steps.length}-step roadmap and official links, and creates its task.`}
        </Hint>
      </div>
      <FormRow
        label="Owner"
        htmlFor="appr-owner"
        tour="appr-owner"
        hint={owner && owner !== me.id && `${firstName(nameOf(owner))} hears of the task at once.`}
      >
        <OwnerSelect id="appr-owner" value={owner} onChange={setOwner} />
      </FormRow>
      <div data-tour="appr-when">
        {isReview ? (
          <FormRow label="Due" htmlFor="appr-due">
            <DateInput id="appr-due" value={due} onChange={setDue} className="max-w-52" />
          </FormRow>
        ) : (
          <DueRulePicker
            compact
            rep={rep}
            rule={rep === 'Once' ? due : rule}
            onChange={(next, code) => {
              // The picker hands back one code whose meaning depends on the frequency: a day for
              // 'Once', a rule otherwise. The two go to separate states, so switching to 'Once'
              // doesn't overwrite the rule, and `rule` above must read from the same one that is
              // written here.
              setRep(next)
              if (next === 'Once') setDue(code)
              else setRule(code)
            }}
          />
        )}
      </div>
    </PanelForm>
  )
}
