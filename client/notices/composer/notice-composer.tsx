/*
 * Shows the dialog in which a notice is written, changed, copied or corrected, and sends it as a
 * draft or for real. The options load first; only then does `Composer` mount and build its form
 * from what was passed in. That form is the one shared state: each group of fields gets it whole
 * and hands back just the fields that changed. On sending, the form is checked, turned into a
 * `NoticeSave` and saved with its file if a new one was picked, and then the dialog closes and the
 * parent is told.
 */
import { CalendarClock, Check, Send } from 'lucide-react'
import { useId, useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import { type NoticeAudience, resolveAudience } from '../../../model/notices/audience'
import type { NoticeOptions, NoticeSave, SavedState } from '../../../model/notices/methods'
import type { NoticeLevel, SentNotice } from '../../../model/notices/notice'
import { useApp } from '../../core/app-context'
import { ownDateTime } from '../../core/device-dates'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { ChoiceChips } from '../../ui/choice-chips'
import { DialogFooter } from '../../ui/dialog'
import { DialogFor } from '../../ui/dialog-for'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { RadioCard } from '../../ui/form/radio-card'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { MomentInput } from '../../ui/inputs/moment-input'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { NotLoaded } from '../../ui/not-loaded'
import { peopleText } from '../approvals/approval-texts'
import { AudienceField } from './audience-field'
import { KindChoice } from './kind-choice'
import { NoticeFile } from './notice-file'
import {
  blankForm,
  END_PRESETS,
  endFromPreset,
  type NoticeForm,
  noticeFormFrom,
  type Problem,
  problemIn,
  saveOf,
  titleProblem,
} from './notice-form'

/** What is written: a new notice, one that changes, or a new one that begins as a copy; a correction takes the place of a live one. */
export type Written = { kind: 'new' } | { kind: 'change' | 'copy' | 'correction'; notice: SentNotice }

interface NoticeComposerProps {
  /** none closes it */
  written: Written | undefined
  onClose(): void
  /**
   * Called last, when the dialog has been told to close and the toast is out.
   */
  onSaved(saved: { id: string; state: SavedState }): void
}

const COPY = 'New notice from a copy'
/**
 * A correction is titled as a copy, since it also begins as a new notice filled from an old one.
 * What sets it apart is the note at the top of the form.
 */
const TITLES = { new: 'New notice', change: 'Change notice', copy: COPY, correction: COPY }

/**
 * The inner `written` shadows the prop on purpose of type: the prop may be undefined, while the
 * one handed in by `DialogFor` has a `kind` to look a title up by. Only the description depends on
 * the user's role here.
 */
export function NoticeComposer({ written, onClose, onSaved }: NoticeComposerProps) {
  const { user } = useApp()
  const where = 'on their Home until it ends, and in their Notices.'
  return (
    <DialogFor value={written}>
      {(written, open) => (
        <FormModal
          open={open}
          onClose={onClose}
          size="lg"
          title={TITLES[written.kind]}
          desc={
            user.role === 'owner' ? `It shows ${where}` : `An owner approves it first. Then it shows ${where}`
          }
        >
          <WithOptions written={written} onClose={onClose} onSaved={onSaved} />
        </FormModal>
      )}
    </DialogFor>
  )
}

/**
 * Holds `Composer` back until the options are there, so the code below can count people and list
 * teams without checking for undefined. A failed load offers a retry in the same place.
 */
function WithOptions({ written, ...rest }: Required<NoticeComposerProps> & { written: Written }) {
  const { data: options, error, reload } = useLoaded(() => rpc('notices.options'), [], { live: false })
  if (!options) return <NotLoaded compact error={error} retry={reload} />
  return <Composer written={written} options={options} {...rest} />
}

interface ComposerProps extends Omit<NoticeComposerProps, 'written'> {
  written: Written
  options: NoticeOptions
}

/**
 * Owns the form and the one way to send it. The fields below it are split up by subject and keep
 * no values themselves.
 */
function Composer({ written, options, onClose, onSaved }: ComposerProps) {
  const isOwner = useApp().user.role === 'owner'
  // The function runs on mount only, so a later change of `written` doesn't refill a form that is
  // already open. Only 'change' fills it as the same notice; a copy and a correction both go in as
  // copies.
  const [form, setForm] = useState(() =>
    written.kind === 'new'
      ? blankForm(new Date())
      : noticeFormFrom(written.notice, { copy: written.kind !== 'change' }, new Date()),
  )
  // Merges into the latest state rather than the one of this render, so two changes within one
  // event don't undo each other.
  const change = (fields: Partial<NoticeForm>) => setForm(was => ({ ...was, ...fields }))
  const [problem, setProblem] = useState<Problem>()
  const { busy, error, save } = useSaving()
  // Counted with exceptions taken off and worked out anew at each render. The check before sending
  // and the label of the button both use it.
  const reached = resolveAudience(form.audience, options.people).length

  const send = (draft: boolean) => {
    // One moment serves both the check and the save. With two clocks, a time could pass the check
    // and be over when the notice is built from it.
    const now = new Date()
    // A draft is checked for its title alone, so half a notice can be kept. Anything else goes
    // through the full check, which also gets the number of people reached.
    const problem = draft ? titleProblem(form) : problemIn(form, reached, now)
    // Set even when there is no problem, which clears the message of an earlier try. Until the
    // next try the old message stays, though the field may have been put right.
    setProblem(problem)
    if (problem) return goTo(problem)
    // Only a change sends the id of its notice, so copies and corrections don't save over the one
    // they began from. `removeFile` is true just when there is neither a new file nor a kept one.
    // With a new file it is false, and the file goes along below. `draft` is left out altogether
    // unless it is true.
    const notice: NoticeSave = {
      ...saveOf(form, now),
      ...(draft && { draft }),
      ...(written.kind === 'change' && { id: written.notice.id, removeFile: !form.file && !form.keptFile }),
    }
    // The first function makes the call, the second gets its answer. `void` marks the promise as
    // left alone on purpose: busy and error come back through `useSaving`, and both buttons are
    // disabled while busy.
    void save(
      () =>
        form.file
          ? saveWithFile(form.file, file => rpc('notices.save', { ...notice, file }))
          : rpc('notices.save', notice),
      saved => {
        onClose()
        tellSaved(saved)
        onSaved(saved)
      },
    )
  }

  // A problem found in the form is shown ahead of an error from saving. Asking for signatures
  // lifts an 'info' notice to 'important' in the same change and leaves 'urgent' as it is; turning
  // it off again doesn't bring the level back down.
  return (
    <>
      {written.kind === 'correction' && (
        <p role="note" className="text-compact text-warn">
          Once you send or save this, even as a draft, the notice that shows now is withdrawn.
          {written.notice.dayOff && ' Its day off stays until this one is posted.'}
        </p>
      )}
      <AudienceField
        options={options}
        value={form.audience}
        onChange={(audience: NoticeAudience) => change({ audience })}
      />
      <div data-tour="nc-title">
        <Field label="Title">
          <FormInput
            value={form.title}
            onChange={title => change({ title })}
            placeholder="Office closed on Thursday"
            maxLength={140}
          />
        </Field>
      </div>
      <Field label="Message">
        <FormTextArea
          rows={5}
          value={form.body}
          onChange={body => change({ body })}
          placeholder="What people need to know, in a few lines."
          maxLength={20_000}
        />
      </Field>
      <KindFields form={form} onChange={change} scope={options.scope} />
      <LevelFields form={form} onChange={change} canUrgent={options.canUrgent} />
      <TimeFields form={form} onChange={change} />
      <ToggleRow
        label="Also send it by email"
        hint="Everyone it goes to gets the whole notice in their inbox when it goes live, as well as in VexoKX."
        on={form.sendEmail}
        onChange={sendEmail => change({ sendEmail })}
      />
      <ToggleRow
        label="Ask each person to sign"
        hint="Each gets a signing request. Signing also acknowledges it."
        on={form.needsSign}
        onChange={needsSign =>
          change({ needsSign, ...(needsSign && form.level === 'info' && { level: 'important' }) })
        }
      />
      {options.scope === 'company' && (
        <ToggleRow
          label="Pin to the top"
          hint="Stays first in everyone's list while it's live."
          on={form.pinned}
          onChange={pinned => change({ pinned })}
        />
      )}
      <NoticeFile form={form} onChange={change} />
      <DialogFooter error={problem?.text || error}>
        <Button variant="outline" disabled={busy} onClick={() => send(true)}>
          Save draft
        </Button>
        <Button disabled={busy} onClick={() => send(false)}>
          {form.startsLater ? <CalendarClock /> : <Send />}
          {busy ? 'Saving…' : isOwner ? postLabel(form, reached) : 'Send for approval'}
        </Button>
      </DialogFooter>
    </>
  )
}

/** What is to be put right may have been scrolled away. */
function goTo({ part }: Problem) {
  // Builds the selector from the problem's part: 'title' looks inside the element marked
  // `nc-title`. Those attributes are therefore more than marks for a tour, and renaming one would
  // leave its problem without focus.
  const find = (control: string) => document.querySelector<HTMLElement>(`[data-tour="nc-${part}"] ${control}`)
  // Radios are passed over so that a text or date input wins where there is one. Where there is
  // none, as among the group buttons of the audience, the first button gets the focus. If neither
  // is found, nothing happens and the message in the footer still shows.
  const control = find('input:not([type=radio])') ?? find('button')
  control?.focus()
}

/**
 * Used for owners only, as others send for approval. With nobody reached the number is left off,
 * so the button doesn't offer to post to 0 people.
 */
function postLabel({ startsLater }: NoticeForm, reached: number) {
  if (startsLater) return reached ? `Schedule for ${peopleText(reached)}` : 'Schedule'
  return reached ? `Post to ${peopleText(reached)}` : 'Post'
}

/**
 * Goes by the state that the server answered with, not by which button was pressed, and by its
 * count of people rather than the one in the form. The last branch takes whatever state is left
 * over, which is worded as waiting for approval.
 */
function tellSaved({ state, people }: { state: SavedState; people: number }) {
  if (state === 'draft') toast.success("Draft saved. Post it when you're ready.")
  else if (state === 'scheduled') toast.success(`Scheduled for ${peopleText(people)}.`)
  else if (state === 'live') toast.success(`Posted to ${peopleText(people)}.`)
  else
    toast.success('Sent to an owner for approval', {
      description: `It reaches ${peopleText(people)} once an owner approves it. You'll be told either way.`,
    })
}

/**
 * Shared by the groups of fields. `onChange` takes only what changed, and `change` in `Composer`
 * merges it, so a group can't wipe the fields of another.
 */
interface PartProps {
  form: NoticeForm
  onChange(fields: Partial<NoticeForm>): void
}

/**
 * Picking another kind changes `kind` alone. What was filled in for an event or a day off is
 * hidden but stays in the form, and is there again on switching back.
 */
function KindFields({ form, onChange, scope }: PartProps & Pick<NoticeOptions, 'scope'>) {
  return (
    <div data-tour="nc-kind" className="grid grid-cols-1 gap-3">
      <div className="grid gap-1.5">
        <span className="font-medium text-compact">Kind</span>
        <KindChoice value={form.kind} onChange={kind => onChange({ kind })} />
      </div>
      {form.kind === 'event' && (
        <>
          <MomentInput label="When it is" value={form.eventAt} onChange={eventAt => onChange({ eventAt })} />
          <Field label="Where" optional hint="People can add it to their calendar from the notice.">
            <FormInput
              value={form.eventPlace}
              onChange={eventPlace => onChange({ eventPlace })}
              placeholder="Meeting room, or a link"
              maxLength={160}
            />
          </Field>
        </>
      )}
      {form.kind === 'holiday' && (
        <Field
          label="The day off"
          hint={
            scope === 'company'
              ? 'Posting it also adds the day to the company holiday list in Time.'
              : 'An owner or People admin adds it to the company holiday list.'
          }
        >
          <DateInput
            min={todayBd()}
            value={form.holidayDay}
            onChange={holidayDay => onChange({ holidayDay })}
          />
        </Field>
      )}
    </div>
  )
}

/**
 * The cards appear in the order of these keys. Typed as a Record, it won't compile if a level is
 * added to `NoticeLevel` without its texts here.
 */
const LEVELS: Record<NoticeLevel, { title: string; desc: string }> = {
  info: { title: 'Info', desc: 'Shows on Home. Nothing to do.' },
  important: { title: 'Important', desc: 'Each person acknowledges it.' },
  urgent: { title: 'Urgent', desc: 'Always gets through, phone too.' },
}

function LevelFields({ form, onChange, canUrgent }: PartProps & Pick<NoticeOptions, 'canUrgent'>) {
  const label = useId()
  // `Object.keys` is typed as plain strings, hence the cast. Without `canUrgent` only Info and
  // Important are offered.
  const offered = (Object.keys(LEVELS) as NoticeLevel[]).filter(level => canUrgent || level !== 'urgent')
  // The date to answer by is asked for as soon as there is something to answer, a signature being
  // enough even at 'info'. Its earliest day is that of the start, the first ten characters of
  // `startsAt`. Without a later start, or while that is still empty, the expression falls through
  // to today.
  return (
    <div data-tour="nc-level" className="grid grid-cols-1 gap-3">
      <div role="radiogroup" aria-labelledby={label} className="grid gap-1.5">
        <span id={label} className="font-medium text-compact">
          How important
        </span>
        <div className="grid gap-2 sm:grid-flow-col sm:auto-cols-fr">
          {offered.map(level => (
            <RadioCard
              key={level}
              on={form.level === level}
              onClick={() => onChange({ level })}
              {...LEVELS[level]}
            />
          ))}
        </div>
      </div>
      {(form.level !== 'info' || form.needsSign) && (
        <Field
          label={form.needsSign ? 'Sign by' : 'Acknowledge by'}
          optional
          hint="A reminder goes out on the day to anyone who hasn't."
        >
          <DateInput
            min={(form.startsLater && form.startsAt.slice(0, 10)) || todayBd()}
            value={form.ackBy}
            onChange={ackBy => onChange({ ackBy })}
          />
        </Field>
      )}
    </div>
  )
}

/**
 * Switching between Now and Later, or between the presets, leaves `startsAt` and `endsAt` in the
 * form. So `startsAt` counts only along with `startsLater`, and `endsAt` only with the 'custom'
 * preset.
 */
function TimeFields({ form, onChange }: PartProps) {
  // Worked out again at each render, so the line below keeps up with the preset, the start and the
  // clock. It has to be a valid date or nothing at all: nothing hides the line, but `toISOString`
  // throws on an invalid date.
  const end = endFromPreset(form, new Date())
  // The same condition under which `LevelFields` asks for a date; keep the two in step. Here it
  // adds to the line that an answer also ends the notice for that person.
  const asks = form.level !== 'info' || form.needsSign
  return (
    <div data-tour="nc-when" className="grid grid-cols-1 gap-3">
      <div className="grid gap-1.5">
        <span className="font-medium text-compact">Starts</span>
        <ChoiceChips
          label="Starts"
          options={{ now: 'Now', later: 'Later' }}
          value={form.startsLater ? 'later' : 'now'}
          onChange={start => onChange({ startsLater: start === 'later' })}
        />
      </div>
      {form.startsLater && (
        <MomentInput label="Starts at" value={form.startsAt} onChange={startsAt => onChange({ startsAt })} />
      )}
      <div className="grid gap-1.5">
        <span className="font-medium text-compact">Shows until</span>
        <ChoiceChips
          label="Shows until"
          options={END_PRESETS}
          value={form.endPreset}
          onChange={endPreset => onChange({ endPreset })}
        />
      </div>
      {form.endPreset === 'custom' && (
        <MomentInput label="Ends at" value={form.endsAt} onChange={endsAt => onChange({ endsAt })} />
      )}
      {end && (
        <p className="flex items-center gap-1.5 text-compact text-muted">
          <Check className="size-3.5" aria-hidden="true" />
          Until {ownDateTime(end.toISOString())}
          {asks && ', or until each person acknowledges it'}.
        </p>
      )}
    </div>
  )
}
