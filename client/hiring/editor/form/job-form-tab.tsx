/*
 * Lays out the form tab: the palette of kinds, the list of questions with its settings, and at the
 * side either a preview or the editor of the open question. useFormEditor holds which question is
 * open or lifted and does the adding, copying, changing and removing; this component passes its
 * handlers on to the cards, the palette and the panel. The note and the knock-out setting bypass
 * it and go to the job through change.
 */
import { DndContext, DragOverlay } from '@dnd-kit/core'
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable'
import { LogIn } from 'lucide-react'
import type { QuestionKind } from '../../../../model/hiring/job'
import { pluralWord } from '../../../../model/words'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { InfoTip } from '../../../ui/info-tip'
import { useMedia } from '../../../ui/use-media'
import { Palette } from '../../../ui/workplace/palette'
import { SidePanel } from '../../../ui/workplace/side-panel'
import { ApplicantNoteEditor } from '../../kit/applicant-note-editor'
import type { JobTabProps } from '../editor-tabs'
import { FormPreview } from '../preview/form-preview'
import { AddQuestion, KINDS } from './add-question'
import { FormDropZone } from './form-drop-zone'
import { LiftedQuestion, QuestionCard } from './question-card'
import { QuestionEditor } from './question-editor'
import { rulesOf } from './question-rules'
import { useFormEditor } from './use-form-editor'

/** Name, e-mail and phone come from signing in. */
const ASKED_ANYWAY = 3

/** The questions that applicants answer before the steps. */
export function JobFormTab({ editor }: JobTabProps) {
  const { job, change } = editor
  const { form, settings } = job
  const own = useFormEditor(editor)
  // The preview needs this width and also gives way to the side panel as soon as a question is
  // open.
  const isRoomy = useMedia('(min-width: 1280px)')
  // Counts rules, not questions, and leaves out those that merely flag. One question with a
  // flagged and an unflagged rule beside another with two unflagged ones gives 3.
  const knockOuts = form.flatMap(rulesOf).filter(({ flag }) => !flag).length
  // The drag context has to enclose both the palette and the list, or a tile could not be dropped
  // among the cards. Cards are numbered after the three sign-in answers, so the first, at index 0,
  // is 0 + 3 + 1 = 4. The question editor is keyed by question id: opening another question mounts
  // a fresh one, which lets its label take the focus again if it is blank.
  return (
    <DndContext {...own.dragging}>
      <div className="flex items-start gap-8">
        <Palette
          title="Add a question"
          tip="Drag a tile into the form, or tap it to add it at the end."
          tour="hf-palette"
          groups={[{ kinds: KINDS }]}
          onPick={kind => own.add(kind as QuestionKind)}
        />
        <div className="mx-auto grid min-w-0 max-w-[680px] grow grid-cols-[minmax(0,1fr)] gap-4">
          <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
            <p className="num text-compact text-muted">
              {form.length + ASKED_ANYWAY} questions, {knockOuts} {pluralWord(knockOuts, 'knock-out')}
            </p>
            <div data-tour="hf-autoreject" className="flex items-center gap-1 sm:ml-auto">
              <span className="text-compact text-muted">Knock-outs</span>
              <InfoTip label="About knock-outs">
                Flag only: the reviewer sees why. Turn down: the applicant gets the kind "not selected" email
                24 hours after they send it, so you can step in first.
              </InfoTip>
              <ChoicePills
                label="What a knock-out does"
                size="sm"
                items={[
                  ['flag', 'Flag only'],
                  ['out', 'Turn down after 24 h'],
                ]}
                value={settings.autoReject ? 'out' : 'flag'}
                onChange={does => change({ settings: { ...settings, autoReject: does === 'out' } })}
              />
            </div>
          </div>
          <ApplicantNoteEditor
            where="the form"
            placeholder="e.g. Tell us a little about you. It takes about 3 minutes."
            intro={settings.formIntro}
            introBn={settings.formIntroBn}
            onChange={(formIntro, formIntroBn) => {
              // Both texts are taken out first and put back where they hold something. Spreading
              // the old settings whole would keep a text that was just emptied; this way clearing
              // the English one drops formIntro and leaves formIntroBn as it was.
              const { formIntro: _en, formIntroBn: _bn, ...others } = settings
              change({
                settings: { ...others, ...(formIntro && { formIntro }), ...(formIntroBn && { formIntroBn }) },
              })
            }}
          />
          <p
            data-tour="hf-signin"
            className="flex items-center gap-3 rounded-lg border border-line-strong border-dashed px-4 py-3 text-muted text-sm"
          >
            <LogIn aria-hidden="true" className="size-4 shrink-0" />
            Name, email and phone come from sign-in.
          </p>
          <SortableContext items={form} strategy={verticalListSortingStrategy}>
            <FormDropZone isEmpty={form.length === 0}>
              {form.map((question, at) => (
                <QuestionCard
                  key={question.id}
                  question={question}
                  number={at + ASKED_ANYWAY + 1}
                  isOpen={own.open?.id === question.id}
                  onOpen={() => own.setOpen(question.id)}
                  onCopy={() => own.copy(question)}
                  onRemove={() => own.remove(question)}
                />
              ))}
            </FormDropZone>
          </SortableContext>
          <AddQuestion onAdd={own.add} />
        </div>
        {isRoomy && !own.open && <FormPreview job={job} />}
        <SidePanel isOpen={Boolean(own.open)} onClose={() => own.setOpen('')}>
          {own.open && (
            <QuestionEditor
              key={own.open.id}
              question={own.open}
              onChange={own.change}
              onRemove={() => own.open && own.remove(own.open)}
              onClose={() => own.setOpen('')}
            />
          )}
        </SidePanel>
      </div>
      <DragOverlay dropAnimation={own.dropAnimation}>
        {own.lifted && <LiftedQuestion lifted={own.lifted} />}
      </DragOverlay>
    </DndContext>
  )
}
