/*
 * Lets somebody put together a promotion or an increment and send it. The useGradeChange hook
 * holds the choices and asks the service for a draft; the dialog hands both to its parts for the
 * level, the pay, the date and the reason. Saving goes through the hook's propose, and the same
 * button either approves or sends for approval, depending on the draft. The reply then decides the
 * message, and the parent gets the new grade.
 */
import { FileText } from 'lucide-react'
import { toast } from 'sonner'
import type { ChangeKind } from '../../../model/grades/grade-change'
import type { PersonGrade } from '../../../model/grades/person-grade'
import { firstName } from '../../../model/names'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { DateInput } from '../../ui/inputs/date-input'
import { NoteBox } from '../../ui/note-box'
import { ListSkeleton } from '../../ui/skeletons'
import { FromAndTo } from './from-and-to'
import { NewPay } from './new-pay'
import { type GradeChangeForm, useGradeChange } from './use-grade-change'

interface GradeChangeDialogProps {
  open: boolean
  person: { id: string; name: string }
  /**
   * The choice the dialog starts with. The pills can switch it afterwards without the parent being
   * told.
   */
  kind: ChangeKind
  onClose(): void
  /**
   * Called after onClose with the grade from the service's reply, also when the change still waits
   * for approval.
   */
  onDone(grade: PersonGrade): void
}

/** Promotes somebody or raises their pay, or proposes it to whoever may. */
export function GradeChangeDialog({ open, person, kind: first, onClose, onDone }: GradeChangeDialogProps) {
  // The kind from the props is a first value only: the hook keeps it as state, so a new prop on a
  // mounted dialog doesn't change the choice. To begin with another kind the parent has to mount
  // it anew.
  const change = useGradeChange(person.id, first)
  // Until the first draft arrives approvesAtOnce is false, so the button reads "Send for approval"
  // but stays disabled. A later error leaves the last draft on view below it and blocks saving.
  const { kind, draft, error, approvesAtOnce } = change
  const saving = useSaving()
  const isPromotion = kind === 'promotion'
  // The form closes and the parent hears of it only in the callback, which needs the reply to
  // propose.
  const save = () =>
    saving.save(change.propose, ({ status, grade }) => {
      // The wording goes by the status in the reply, not by approvesAtOnce, because the service
      // has the last word on whether the change was approved.
      toast.success(
        status === 'approved'
          ? `${firstName(person.name)}: ${isPromotion ? 'promoted' : 'increment given'}. The letter is in their Records.`
          : "Sent for approval. It's in the People admin's My work.",
      )
      onClose()
      onDone(grade)
    })
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="lg"
      title={isPromotion ? `Promote ${person.name}` : `Give ${person.name} an increment`}
      desc={
        approvesAtOnce
          ? 'Worked out from their grade. Change anything, then one tap approves it and files the letter.'
          : 'Worked out from their grade. One tap sends it to the People admin, who approves it in My work.'
      }
    >
      <DialogForm
        {...saving}
        disabled={!change.isReady}
        label={
          approvesAtOnce ? (isPromotion ? 'Approve promotion' : 'Approve increment') : 'Send for approval'
        }
        onSave={save}
        onClose={onClose}
      >
        <ChoicePills
          label="What to do"
          value={kind}
          onChange={change.setKind}
          items={[
            ['promotion', 'Promote'],
            ['increment', 'Give an increment'],
          ]}
        />
        {!draft && !error && <ListSkeleton rows={3} />}
        {error && <NoteBox tone="bad">{error}</NoteBox>}
        {draft && <FromAndTo change={change} draft={draft} />}
        {/* beside each other where there is room, so that the pay stays in view */}
        <div className="grid gap-4 sm:flex sm:flex-row-reverse sm:items-start sm:*:min-w-0 sm:*:flex-1">
          {draft && <NewPay change={change} draft={draft} />}
          <div className="grid gap-4">
            {draft?.scheduled && <p className="text-muted text-sm">{draft.scheduled}</p>}
            {draft?.backdated && <NoteBox>{draft.backdated}</NoteBox>}
            {draft?.why && <NoteBox>{draft.why}</NoteBox>}
            <WhenAndWhy change={change} />
            {draft && (
              <p className="flex items-start gap-2 text-compact text-muted">
                <FileText aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
                <span>
                  Letter: {draft.letter.name}, filed in {firstName(person.name)}'s Records under Job changes
                  {!approvesAtOnce && ' once approved'}.
                  <InfoTip className="align-middle">
                    {draft.letter.own
                      ? 'Your own letter from Hiring › Contracts.'
                      : 'To use your own wording, write one in Hiring › Contracts (Write with Vexo has an increment or promotion letter) and name it Promotion letter or Increment letter.'}
                  </InfoTip>
                </span>
              </p>
            )}
          </div>
        </div>
      </DialogForm>
    </FormModal>
  )
}

/**
 * The fields that don't need a draft to be shown. They are there even when the draft failed, so
 * another date can still be tried. Clearing the date brings back the first of next month, whereas
 * a cleared title stays empty, because the hook puts the draft's title back only while none was
 * typed.
 */
function WhenAndWhy({ change }: { change: GradeChangeForm }) {
  const isPromotion = change.kind === 'promotion'
  return (
    <>
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label="Takes effect" hint="Pay and job title move on this date.">
          <DateInput value={change.effective} onChange={change.setEffective} />
        </Field>
        <Field label={isPromotion ? 'New job title' : 'Job title'}>
          <FormInput value={change.title} onChange={change.setTitle} maxLength={60} />
        </Field>
      </div>
      <Field label="Why" hint="Optional. Goes on their grade history.">
        <FormTextArea
          rows={2}
          value={change.why}
          onChange={change.setWhy}
          placeholder={isPromotion ? "e.g. Leads the team's onboarding work" : 'e.g. Yearly review'}
        />
      </Field>
    </>
  )
}
