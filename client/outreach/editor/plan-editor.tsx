/*
 * Edits a copy of a plan in a modal form and sends it to the service as a whole. The fields and
 * step rows change only the draft, through updates that build on its latest state. While something
 * is missing, one line says what, and the same text keeps the save button disabled. Saving and
 * removing share one path: the service call, a toast, a refresh of the parent's plans, then
 * closing.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { OutreachBoot } from '../../../model/outreach/methods'
import type { OutreachPlan, OutreachVia, SeenPlan } from '../../../model/outreach/plan'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { CHANNEL_ICONS, CHANNEL_LABELS } from '../vias'
import { AutoStart } from './auto-start'
import { isUnwritten, newStep } from './new-step'
import { StepRow } from './step-row'

interface OutreachPlanEditorProps {
  /**
   * A plan without an id is new: it gets another title and no remove button. One that was opened
   * from the list may also carry stats, which the question before a removal looks for.
   */
  plan: OutreachPlan
  boot: OutreachBoot
  open: boolean
  onClose(): void
  onSaved(): Promise<void>
}

export const OutreachPlanEditor = ({ open, onClose, ...rest }: OutreachPlanEditorProps) => (
  <FormModal open={open} onClose={onClose} size="lg" title={rest.plan.id ? 'Edit plan' : 'New plan'}>
    <PlanForm {...rest} onClose={onClose} />
  </FormModal>
)

/**
 * The order in which the buttons for adding a step appear; it does not limit the order of the
 * steps.
 */
const VIAS: OutreachVia[] = ['call', 'whatsapp', 'email']

function PlanForm({ plan: opened, boot, onClose, onSaved }: Omit<OutreachPlanEditorProps, 'open'>) {
  // The draft is taken from the opened plan once. A newer plan passed in later does not replace
  // what has been typed.
  const [plan, setPlan] = useState(opened)
  const { busy, error, save } = useSaving()
  const { id, name, audience, auto, steps } = plan
  const isForLeads = audience === 'leads'
  // Merges into the latest draft and not the one of this render, so two changes in quick
  // succession are both kept.
  const change = (fields: Partial<OutreachPlan>) => setPlan(now => ({ ...now, ...fields }))
  // The place of the first unwritten email, counted from 1 as the rows show it. With none,
  // findIndex gives -1 and the sum is 0, which reads as false below; an unwritten third step gives
  // 2 + 1 = 3.
  const unwritten = steps.findIndex(isUnwritten) + 1
  // Only the first reason is told: name, then steps, then the text of an email. An empty string
  // means the plan can be saved, so any new check must give a sentence to block it.
  const missing = !name.trim()
    ? 'Name the plan to save it.'
    : !steps.length
      ? 'Add at least one step to save it.'
      : unwritten
        ? `Write the email of step ${unwritten} to save it.`
        : ''

  /** The plans behind it are true again before it closes. */
  const finish = (work: () => Promise<void>, told: string) =>
    save(async () => {
      // The order matters: if the service call fails, neither the toast nor the refresh happens.
      // The refresh is awaited inside save, so the form counts as busy until it is done.
      await work()
      toast.success(told)
      await onSaved()
    }, onClose)
  // Asks first, and does nothing on a no. The question names the plan as typed now but takes its
  // stats from the opened one. A removal does not depend on missing, so a plan with a half-typed
  // draft can still be removed.
  const remove = async () => {
    if (id && (await askRemoval(name, opened)))
      await finish(() => rpc('outreach.plan.remove', id), 'Plan removed.')
  }
  // Pressing save sends the whole draft, including fields that this form does not show, such as
  // the rev that it was opened with.
  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={missing !== ''}
      label="Save plan"
      onClose={onClose}
      onSave={() => finish(() => rpc('outreach.plan.save', plan), 'Saved.')}
      aside={
        id && (
          <Button variant="ghost" className="text-bad sm:mr-auto" disabled={busy} onClick={remove}>
            Remove
          </Button>
        )
      }
    >
      <Field label="Name">
        <FormInput
          maxLength={80}
          placeholder="New applicant follow-up"
          value={name}
          onChange={name => change({ name })}
        />
      </Field>
      <LabelledField isSmall label="Who it contacts">
        <ChoicePills
          label="Who it contacts"
          className="w-full *:flex-1"
          value={audience}
          items={[
            ['candidates', 'Job applicants'],
            ['leads', 'Sales leads'],
          ]}
          onChange={audience => change({ audience })}
        />
      </LabelledField>
      <AutoStart audience={audience} auto={auto} boot={boot} onChange={auto => change({ auto })} />
      <LabelledField isSmall label="Steps">
        <ol className="grid grid-cols-1 gap-3">
          {steps.map((step, place) => (
            <StepRow
              key={step.id}
              step={step}
              place={place + 1}
              followsCall={steps.slice(0, place).some(({ channel }) => channel === 'call')}
              channels={boot.channels.filter(({ enabled }) => enabled)}
              onChange={fields =>
                setPlan(now => ({
                  ...now,
                  steps: now.steps.map(one => (one.id === step.id ? { ...one, ...fields } : one)),
                }))
              }
              onRemove={() =>
                setPlan(now => ({ ...now, steps: now.steps.filter(one => one.id !== step.id) }))
              }
            />
          ))}
        </ol>
        <div className="mt-3 flex flex-wrap gap-2">
          {VIAS.map(via => {
            // A press passes the steps present at that moment to newStep, which sets the wait from
            // them: 0 minutes for the first step, 60 for later ones. The variable needs its
            // capital, as JSX takes a lower-case name for an HTML tag.
            const Icon = CHANNEL_ICONS[via]
            return (
              <Button
                key={via}
                variant="outline"
                size="sm"
                onClick={() => setPlan(now => ({ ...now, steps: [...now.steps, newStep(via, now.steps)] }))}
              >
                <Icon /> {CHANNEL_LABELS[via]}
              </Button>
            )
          })}
        </div>
      </LabelledField>
      <p className="text-compact text-muted">
        Words filled in for each person: {`{first} {name} ${isForLeads ? '{business}' : '{job}'} {company}`}.
        The plan stops by itself when{' '}
        {isForLeads
          ? 'someone from your team calls them, they buy, or they’re marked lost'
          : 'the application is decided'}
        .
      </p>
      {missing && <p className="text-compact text-muted">{missing}</p>}
    </DialogForm>
  )
}

function askRemoval(name: string, plan: OutreachPlan | SeenPlan) {
  // Only a plan that came with stats can tell how many people are part-way through. Without them
  // the count is 0, and the question mentions only what stays in Activity.
  const running = 'stats' in plan ? plan.stats.active : 0
  const stays = 'What was already sent stays in Activity.'
  return ask({
    title: `Remove ${name ? `“${name}”` : 'this plan'}?`,
    body: running
      ? `${plural(running, 'person is', 'people are')} part-way through it. Nothing more is sent or called for them. ${stays}`
      : stays,
    confirm: 'Remove plan',
    tone: 'danger',
  })
}
