/*
 * Shows one question and picks the control that answers it by the block's type. Choices and typed
 * text share one value from `useBlockAnswer`: the control draws it, calls `write` on a change and
 * shows how the save is doing. A picked file goes to the outbox instead, once it has passed its
 * check. The heading's id, `q-` plus the block's id, is what the controls here are labelled by, so
 * the two must stay the same.
 */
import { useState } from 'react'
import type { AskedBlock } from '../../../../model/careers/candidate'
import { FIELD, TEXT_AREA } from '../../frame/controls'
import { Choices } from '../kit/choices'
import { FilePickCard } from '../kit/file-pick-card'
import { fileProblem, sendPicked } from '../kit/picked-file'
import { Saved } from '../kit/saved'
import { AnswerRecorder } from '../record/answer-recorder'
import { isOnItsWay } from '../saves/save'
import type { OwnApplication } from '../use-application'
import { TypingTest } from './typing-test'
import { type BlockAnswerState, useBlockAnswer } from './use-block-answer'

/** A question with whatever it is answered by; the answer saves itself. */
export function BlockAnswer({ own, block }: { own: OwnApplication; block: AskedBlock }) {
  const answer = useBlockAnswer(own, block)
  return (
    <div className="space-y-5">
      <Question block={block} />
      <Control answer={answer} block={block} own={own} />
    </div>
  )
}

const Question = ({ block: { id, q, bn } }: { block: AskedBlock }) => (
  <h2 id={`q-${id}`} className="whitespace-pre-line font-semibold text-xl leading-snug">
    {q}
    {bn && (
      <span lang="bn" className="mt-1.5 block font-normal text-base text-muted">
        {bn}
      </span>
    )}
  </h2>
)

interface ControlProps {
  answer: BlockAnswerState
  block: AskedBlock
}

/**
 * `own` is split off because just the upload and the recorder need it; the others work from
 * `answer` and `block`.
 */
function Control({ own, ...props }: ControlProps & { own: OwnApplication }) {
  // Number and link questions have no case of their own and end in `Line`, as would a type added
  // later.
  switch (props.block.type) {
    case 'quiz':
    case 'scenario':
      return <Choice {...props} />
    case 'written':
      return <Written {...props} />
    case 'typing':
      return <TypingTest {...props} />
    case 'upload':
      return <Upload {...props} own={own} />
    case 'video':
    case 'voice':
      return <AnswerRecorder block={props.block} own={own} />
    default:
      return <Line {...props} />
  }
}

/**
 * An option is stored as its place in `options`, so reordering them changes what a saved answer
 * means. A single choice is written as a bare number, several as an array; `flat` brings both to
 * an array for drawing: 2 becomes [2], nothing becomes []. Place 0 is a real answer, hence `??`,
 * which turns only an empty choice into null.
 */
function Choice({ answer: { value, save, write }, block }: ControlProps) {
  const isMulti = block.kind === 'multi'
  return (
    <>
      <Choices
        labelledBy={`q-${block.id}`}
        isMulti={isMulti}
        options={(block.options ?? []).map(({ t }, place) => ({ value: place, label: t }))}
        chosen={[value ?? []].flat() as number[]}
        onChange={chosen => write(isMulti ? chosen : (chosen[0] ?? null))}
      />
      <Saved save={save} />
    </>
  )
}

const PAUSE = 600
/** The service takes no longer texts. */
const LONGEST = 20_000

/** A number or a link. */
function Line({ answer: { value, save, write }, block: { id, type, unit } }: ControlProps) {
  // A number stays the text that was typed; `decimal` merely asks for a fitting on-screen
  // keyboard.
  const isLink = type === 'link'
  return (
    <>
      <div className="flex items-center gap-3">
        <input
          type={isLink ? 'url' : 'text'}
          inputMode={isLink ? 'url' : 'decimal'}
          placeholder={isLink ? 'https://' : undefined}
          autoComplete="off"
          aria-labelledby={`q-${id}`}
          maxLength={LONGEST}
          value={(value as string | undefined) ?? ''}
          onChange={event => write(event.target.value, PAUSE)}
          className={`${FIELD} ${isLink ? '' : 'max-w-[240px]'}`}
        />
        {unit && <span className="text-base text-muted">{unit}</span>}
      </div>
      <Saved save={save} />
    </>
  )
}

function Written({ answer: { value, save, write }, block: { id, lang, words } }: ControlProps) {
  const text = (value as string | undefined) ?? ''
  const count = wordCount(text)
  // The upper limit only colours the count: with 150, one word more shows `151 / 150 words` in the
  // bad tone and can still be typed. `maxLength` is what stops the text.
  const most = words?.[1]
  return (
    <>
      <textarea
        aria-labelledby={`q-${id}`}
        lang={lang === 'bn' ? 'bn' : undefined}
        placeholder="Write your answer here"
        maxLength={LONGEST}
        value={text}
        onChange={event => write(event.target.value, PAUSE)}
        className={`${TEXT_AREA} min-h-56`}
      />
      <Saved save={save}>
        <span className={`text-compact ${most && count > most ? 'text-bad' : 'text-muted'}`}>
          {most ? `${count} / ${most} words` : `${count} words`}
        </span>
      </Saved>
    </>
  )
}

/**
 * `match` gives null for a blank text, which counts as 0.
 */
const wordCount = (text: string) => text.match(/\S+/g)?.length ?? 0

function Upload({ own, answer: { save }, block: { id, accept } }: ControlProps & { own: OwnApplication }) {
  const { application, outbox } = own
  const { uploadMb } = application.limits
  const [problem, setProblem] = useState('')
  const pick = (file: File) => {
    // The fresh result is used below, as the state of the same name changes only with the next
    // render. An empty one clears the earlier message and lets the file go to the outbox.
    const problem = fileProblem(file, uploadMb)
    setProblem(problem)
    if (!problem) sendPicked(outbox, id, file)
  }
  return (
    <>
      <FilePickCard
        name={application.answers[id]?.file?.name}
        title="Choose a file"
        hint={`Up to ${uploadMb} MB`}
        accept={accept}
        isBusy={isOnItsWay(save)}
        labelledBy={`q-${id}`}
        onPick={pick}
      />
      <Saved save={save} />
      {problem && (
        <p role="alert" className="text-bad text-sm">
          {problem}
        </p>
      )}
    </>
  )
}
