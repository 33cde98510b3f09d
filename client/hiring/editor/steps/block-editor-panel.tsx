import { stepBlockProblems } from '../../../../model/hiring/block-problems'
import {
  type BlockKind,
  isAutoMarked,
  STEP_BLOCK_KINDS,
  type StepBlock,
} from '../../../../model/hiring/steps'
import { plural } from '../../../../model/words'
import { AnswersEditor } from '../../../training'
import { Button } from '../../../ui/button'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { Disclosure } from '../../../ui/form/disclosure'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { TipField } from '../../../ui/form/tip-field'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { KindIcon } from '../../../ui/workplace/palette'
import { PanelFrame } from '../../../ui/workplace/panel-frame'
import { BLOCK_ICONS, BLOCK_TONES } from '../../kit/looks'
import { NumberFields, RecordingFields, TypingFields, UploadFields, WrittenFields } from './block-fields'
import type { StepsEditor } from './use-steps-editor'

interface BlockEditorPanelProps {
  block: StepBlock
  editor: StepsEditor
  tries: number
}

export function BlockEditorPanel({ block, editor, tries }: BlockEditorPanelProps) {
  const { type } = block
  const { label, hint } = STEP_BLOCK_KINDS[type]
  const problems = stepBlockProblems(block)
  const set = (part: Partial<StepBlock>) => editor.changeBlock(withoutEmpty({ ...block, ...part }))
  const Own = OWN_FIELDS[type]
  return (
    <PanelFrame
      icon={<KindIcon icon={BLOCK_ICONS[type]} tone={BLOCK_TONES[type]} />}
      title={label}
      tour="hiring.job.block"
      hint={hint}
      closeLabel="Close the block editor"
      remove={{ label: 'Delete', run: () => editor.deleteBlock(block) }}
      onClose={editor.close}
      more={
        <Button variant="ghost" onClick={() => editor.copyBlock(block)}>
          Duplicate
        </Button>
      }
    >
      <div data-tour="hj-block-q" className="grid gap-5">
        {type === 'quiz' || type === 'scenario' ? (
          <ChoiceQuestion block={block} set={set} />
        ) : (
          <QuestionBox block={block} set={set} />
        )}
      </div>
      {Own && (
        <div data-tour="hj-block-timing" className="grid gap-5">
          <Own block={block} set={set} tries={tries} />
        </div>
      )}
      <MoreBlockOptions block={block} set={set} />
      {problems.length > 0 && (
        <p role="status" className="text-sm text-warn">
          This block {problems.join(' and ')}.
        </p>
      )}
    </PanelFrame>
  )
}

export interface BlockFieldsProps {
  block: StepBlock
  set(part: Partial<StepBlock>): void
  tries: number
}

const OWN_FIELDS: Partial<Record<BlockKind, (props: BlockFieldsProps) => React.ReactNode>> = {
  typing: TypingFields,
  number: NumberFields,
  written: WrittenFields,
  video: RecordingFields,
  voice: RecordingFields,
  upload: UploadFields,
}

/** A text that was emptied is gone, not empty. */
const withoutEmpty = (block: StepBlock) =>
  Object.fromEntries(
    Object.entries(block).filter(([name, value]) => value !== undefined && (value !== '' || name === 'q')),
  ) as unknown as StepBlock

const isTrueOrFalse = ({ options = [] }: StepBlock) => options.map(({ t }) => t).join() === 'True,False'

function ChoiceQuestion({ block, set }: Omit<BlockFieldsProps, 'tries'>) {
  const { type, q, kind = 'single', options = [] } = block
  return (
    <AnswersEditor
      block={{ type, data: { q, kind, options } }}
      autoFocus={!q}
      why={false}
      qLabel={type === 'quiz' ? 'The question' : 'The situation'}
      qPlaceholder={
        type === 'quiz'
          ? 'e.g. How many working days is Dhaka delivery?'
          : 'e.g. A customer says the parcel is late and wants a refund. What do you say first?'
      }
      set={change =>
        set({
          ...(change.q !== undefined && { q: change.q }),
          ...(change.kind && { kind: change.kind === 'multi' ? 'multi' : 'single' }),
          ...(change.options && {
            // an answer keeps its id and points while its words change
            options: change.options.map(({ t, ok }, at) => {
              const { id, pts } = isTrueOrFalse(block) ? {} : (options[at] ?? {})
              return { t, ...(ok && { ok }), ...(id && { id }), ...(pts && { pts }) }
            }),
          }),
        })
      }
    />
  )
}

const QUESTION_LABELS: Partial<Record<BlockKind, string>> = {
  typing: 'Instruction',
  upload: 'What to upload',
  link: 'What to link to',
}
const EXAMPLES: Partial<Record<BlockKind, string>> = {
  written: 'e.g. Tell us about a time you calmed down an angry customer.',
  video: 'e.g. Introduce yourself and say why you want this job.',
  voice: 'e.g. Pitch our product to a shop owner in one minute.',
  number: "e.g. 3 orders of ৳850 with ৳60 delivery each. What's the total?",
  upload: 'e.g. A social media post you designed',
  link: 'e.g. Your portfolio or LinkedIn',
}

function QuestionBox({ block, set }: Omit<BlockFieldsProps, 'tries'>) {
  const { type, q, text, lang } = block
  return (
    <>
      {type === 'typing' && (
        <Field label="Passage they type">
          <FormTextArea
            rows={4}
            maxLength={600}
            lang={lang}
            value={text ?? q}
            onChange={next => set({ text: next })}
          />
        </Field>
      )}
      <Field label={QUESTION_LABELS[type] ?? 'The question'}>
        <FormTextArea
          rows={type === 'typing' ? 4 : 3}
          maxLength={600}
          autoFocus={!q}
          value={q}
          placeholder={EXAMPLES[type]}
          onChange={next => set({ q: next })}
        />
      </Field>
    </>
  )
}

function MoreBlockOptions({ block, set }: Omit<BlockFieldsProps, 'tries'>) {
  const { type, required = true, points = 1, guide = '', bn = '' } = block
  const isMarked = isAutoMarked(type)
  const facts = [
    required ? 'Required' : 'Optional',
    isMarked && plural(points, 'point'),
    bn && 'Bangla added',
  ]
  return (
    <Disclosure
      card
      title={
        <>
          <span className="shrink-0">More options</span>
          <span className="truncate font-normal text-compact text-muted">
            {facts.filter(Boolean).join(' · ')}
          </span>
        </>
      }
    >
      <div className="grid gap-4">
        <ToggleRow label="Required" on={required} onChange={on => set({ required: on })} />
        {isMarked ? (
          <TipField label="Points">
            <ChoicePills
              label="Points"
              items={[1, 2, 3, 5].map(n => [n, String(n)] as const)}
              value={points}
              onChange={n => set({ points: n })}
            />
          </TipField>
        ) : (
          <TipField label="What reviewers look for" tip="Only your team sees this, next to the answer.">
            <FormTextArea
              rows={2}
              maxLength={600}
              value={guide}
              placeholder="e.g. Asks about the shop before pitching; mentions cash on delivery"
              onChange={text => set({ guide: text })}
            />
          </TipField>
        )}
        <Field label="In Bangla" optional>
          <FormTextArea
            rows={2}
            maxLength={600}
            lang="bn"
            value={bn}
            placeholder="Shown under the English"
            onChange={text => set({ bn: text })}
          />
        </Field>
      </div>
    </Disclosure>
  )
}
