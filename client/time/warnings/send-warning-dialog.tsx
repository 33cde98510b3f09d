/*
 * Shows a form for writing a warning to one person and sends it through rpc. SendWarningDialog
 * supplies the modal and passes everything but open to WarningForm, which copies the starting
 * topic, reason and facts into its own state. On sending, the reason is checked and the facts are
 * tidied before the call; afterwards the parent is told that it is done and then asked to close.
 */
import { Plus, X } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { givenName } from '../../../model/names'
import {
  WARNING_LEVELS,
  WARNING_TOPICS,
  type WarningLevel,
  type WarningTopic,
} from '../../../model/time/warnings'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { ChoiceChips } from '../../ui/choice-chips'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { RadioCard } from '../../ui/form/radio-card'
import { useSaving } from '../../ui/form/use-saving'
import { ICON_BUTTON } from '../../ui/toolbar'
import { LEVELS, LevelBars } from './level-bars'

interface SendWarningDialogProps extends WarningFormProps {
  open: boolean
}

interface WarningFormProps {
  /**
   * Fixed for the life of the form: the id goes into the call, the name is only shown.
   */
  person: { id: string; name: string }
  topic: WarningTopic
  /** what to start with */
  reason: string
  /**
   * A starting list. The rows can be edited, removed and added to without touching this array.
   */
  facts: string[]
  /**
   * Neither this nor reviews can be seen or changed in the form. They are passed along with the
   * warning when they hold something.
   */
  period?: string | undefined
  reviews?: string[] | undefined
  onClose(): void
  onDone(): void
}

/** Tells somebody in writing that they didn't follow the company's policy. */
export function SendWarningDialog({ open, ...form }: SendWarningDialogProps) {
  return (
    <FormModal
      open={open}
      onClose={form.onClose}
      size="md"
      title="Send a warning"
      desc={`About not following company policy. ${givenName(form.person.name)} can read it and add their side.`}
    >
      <WarningForm {...form} />
    </FormModal>
  )
}

/**
 * Counted after trimming: " too late " has 8 characters and is stopped, "late today" has 10 and is
 * sent.
 */
const LEAST_REASON = 10
/**
 * Limits only the button that adds a row, which disappears at 12. A longer starting list is still
 * shown and sent in full.
 */
const MOST_FACTS = 12

/**
 * The starting values are read when this component mounts. Changing the topic, reason or facts
 * props later doesn't alter a form that is already mounted, so what somebody typed isn't
 * overwritten.
 */
function WarningForm({ person, period, reviews, onClose, onDone, ...start }: WarningFormProps) {
  const [topic, setTopic] = useState(start.topic)
  // Starts at the written level whatever the topic or reason; the sender has to pick another one
  // on purpose.
  const [level, setLevel] = useState<WarningLevel>('written')
  const [reason, setReason] = useState(start.reason)
  // Each fact gets a key of its own because its text changes while typing and its position changes
  // on removal. A new row takes the highest key plus one: after removing key 1 from 0, 1 and 2,
  // the next is 3. With no rows left, the next is 1.
  const [facts, setFacts] = useState(start.facts.map((text, key) => ({ key, text })))
  const [isShort, setShort] = useState(false)
  const saving = useSaving()

  function send() {
    const said = reason.trim()
    // Set on both outcomes, so a message from an earlier try goes away once the reason is long
    // enough. It isn't updated while typing.
    setShort(said.length < LEAST_REASON)
    // Tests the text again instead of isShort, because the state set above only shows its new
    // value in the next render.
    if (said.length < LEAST_REASON) return
    // Blank facts are dropped here, so a row that was added and left empty does no harm: "late "
    // and " " become just "late". An empty period or an empty list of reviews leaves its key out
    // of the request altogether, since spreading undefined, '' or 0 adds nothing.
    void saving.save(
      () =>
        rpc('warnings.issue', {
          personId: person.id,
          topic,
          level,
          reason: said,
          facts: facts.map(({ text }) => text.trim()).filter(Boolean),
          ...(period && { period }),
          ...(reviews?.length && { reviews }),
        }),
      () => {
        toast.success(`Warning sent to ${person.name}`)
        // Reported before closing, the other way round from the acknowledge dialog. A parent that
        // does both must not count on the form being gone yet.
        onDone()
        onClose()
      },
    )
  }

  // Fact rows are labelled by position but edited and removed by key, so removing the first one
  // renumbers the labels while the other inputs keep their identity and focus.
  return (
    <DialogForm {...saving} label="Send warning" busyLabel="Sending…" onSave={send} onClose={onClose}>
      <div className="flex items-center gap-3 rounded-lg border border-line p-3">
        <Avatar id={person.id} name={person.name} size={40} />
        <p className="text-sm">
          <span className="block font-medium">{person.name}</span>
          <span className="text-compact text-muted">Gets it by email and on their profile</span>
        </p>
        <Badge tone="violet" className="ml-auto">
          {WARNING_TOPICS[topic]}
        </Badge>
      </div>
      <section className="grid gap-1.5">
        <h3 className="font-medium text-compact">How serious</h3>
        <div role="radiogroup" aria-label="How serious" className="grid gap-2 sm:grid-cols-3">
          {LEVELS.map(each => (
            <RadioCard
              key={each}
              on={each === level}
              onClick={() => setLevel(each)}
              title={
                <span className="flex items-center gap-2">
                  <LevelBars level={each} quiet={each !== level} />
                  {WARNING_LEVELS[each].label}
                </span>
              }
              desc={WARNING_LEVELS[each].hint}
            />
          ))}
        </div>
      </section>
      <section className="grid gap-1.5">
        <h3 className="font-medium text-compact">About</h3>
        <ChoiceChips label="About" options={WARNING_TOPICS} value={topic} onChange={setTopic} />
      </section>
      <Field
        label="What it's about"
        error={isShort && 'Say what the warning is about, in a sentence or two.'}
      >
        <FormTextArea
          value={reason}
          onChange={setReason}
          placeholder="For example: late to work six times this month without telling your manager."
        />
      </Field>
      <fieldset className="grid gap-2">
        <legend className="mb-1.5 font-medium text-compact">
          The facts <span className="font-normal text-muted">(printed on the letter)</span>
        </legend>
        {facts.map(({ key, text }, index) => (
          <div key={key} className="flex items-center gap-1">
            <FormInput
              aria-label={`Fact ${index + 1}`}
              maxLength={240}
              value={text}
              onChange={next => setFacts(facts.map(fact => (fact.key === key ? { key, text: next } : fact)))}
            />
            <button
              type="button"
              aria-label={`Remove fact ${index + 1}`}
              className={ICON_BUTTON}
              onClick={() => setFacts(facts.filter(fact => fact.key !== key))}
            >
              <X aria-hidden="true" />
            </button>
          </div>
        ))}
        {facts.length < MOST_FACTS && (
          <Button
            variant="ghost"
            size="sm"
            className="justify-self-start"
            onClick={() =>
              setFacts([...facts, { key: Math.max(0, ...facts.map(({ key }) => key)) + 1, text: '' }])
            }
          >
            <Plus />
            Add a fact
          </Button>
        )}
      </fieldset>
      <p className="text-compact text-muted">
        They'll get an email, it's filed in Documents and on their profile.
      </p>
    </DialogForm>
  )
}
