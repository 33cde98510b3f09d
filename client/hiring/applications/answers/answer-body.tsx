/*
 * Shows one answer in the form that suits its question's type. AnswerBody picks the view from the
 * block's type: marked options, a player, a file, a link, typed text with its speed, a number or a
 * written text. Where nothing was given, most views fall back to a short muted note. Typing speed
 * and written length both rest on the same word count.
 */
import { Check, X } from 'lucide-react'
import type { TypedText } from '../../../../model/hiring/application'
import type { MarkedAnswer } from '../../../../model/hiring/review'
import type { StepBlock } from '../../../../model/hiring/steps'
import { mergeClasses } from '../../../ui/merge-classes'
import { SentFile } from './sent-file'
import { SentLink } from './sent-link'

interface AnswerProps {
  block: StepBlock
  answer: MarkedAnswer
}

export function AnswerBody({ block, answer }: AnswerProps) {
  const { file } = answer
  // Answers can also be option places or a typing record. Those leave this empty, so the branches
  // that read text need a string.
  const text = typeof answer.answer === 'string' ? answer.answer : ''
  switch (block.type) {
    case 'quiz':
    case 'scenario':
      return <Choices block={block} answer={answer} />
    case 'video':
    case 'voice':
      return file ? <Recording block={block} file={file} /> : <Nothing>No recording</Nothing>
    case 'upload':
      return file ? <SentFile file={file} /> : <Nothing>No file</Nothing>
    case 'link':
      return text ? <SentLink address={text} /> : <Nothing>No answer</Nothing>
    case 'typing':
      return <Typed block={block} typed={answer.answer as TypedText | null} />
    // The first option's text holds the right value. It shows beside the answer, and also when
    // none was given.
    case 'number':
      return (
        <p className="num">
          {text || <Nothing>No answer</Nothing>}
          {block.options?.[0]?.t && <span className="ml-3 text-muted">right: {block.options[0].t}</span>}
        </p>
      )
    case 'written':
      return <Written block={block} text={text} />
  }
}

const Nothing = ({ children }: { children: string }) => <span className="text-muted">{children}</span>

function Choices({ block: { options = [] }, answer: { answer, correct = [] } }: AnswerProps) {
  // Brings one place, several or none into a flat list: 2 becomes [2], [0, 2] stays, null becomes
  // []. Place 0 survives because ?? replaces just null and undefined.
  const chosen = [answer ?? []].flat()
  return (
    <ul className="grid gap-1.5">
      {options.map(({ t }, place) => {
        // Answers and right options are stored as places in the options array, so the options must
        // be drawn in their stored order. With 1 chosen and 0 right, option 1 gets a cross and
        // option 0 a dashed border with "Right answer".
        const isChosen = chosen.includes(place)
        const isRight = correct.includes(place)
        return (
          <li
            key={t}
            className={mergeClasses(
              'flex items-center gap-2.5 rounded-md border border-line px-3 py-2',
              isChosen && (isRight ? 'border-good/40 bg-good-soft' : 'border-bad/40 bg-bad-soft'),
              isRight && !isChosen && 'border-good border-dashed',
            )}
          >
            <span
              className={mergeClasses(
                'grid size-5 shrink-0 place-items-center rounded-full border border-line-strong text-white [&_svg]:size-3.5',
                isChosen && (isRight ? 'border-good bg-good' : 'border-bad bg-bad'),
              )}
            >
              {isChosen &&
                (isRight ? <Check aria-label="Chosen, right" /> : <X aria-label="Chosen, wrong" />)}
            </span>
            <span className="min-w-0 grow">{t}</span>
            {isRight && !isChosen && <span className="shrink-0 text-compact text-good">Right answer</span>}
          </li>
        )
      })}
    </ul>
  )
}

function Recording({ block, file }: { block: StepBlock; file: NonNullable<MarkedAnswer['file']> }) {
  // With preload at "metadata" the browser is asked for the length and the like, not the whole
  // recording, until someone plays it.
  const player = { controls: true, preload: 'metadata', src: file.url }
  // A voice answer whose file has a video type gets the video player too; other voice files get
  // the audio player.
  return block.type === 'video' || file.mime.startsWith('video/') ? (
    <video
      {...player}
      playsInline
      aria-label={`Video answer: ${block.q}`}
      className="max-h-[60vh] w-full max-w-xl rounded-md bg-black"
    />
  ) : (
    <audio {...player} aria-label={`Voice answer: ${block.q}`} className="w-full max-w-xl" />
  )
}

/**
 * Having said that they can't type the language comes before any text. Speed is words divided by
 * minutes, so 45 words in 90 seconds give 45 / 1.5 = 30. At 0 seconds the line is left out, which
 * also avoids dividing by zero.
 */
function Typed({ block: { targetWpm }, typed }: { block: StepBlock; typed: TypedText | null }) {
  if (typed?.cantType) return <Nothing>They said that they can't type this language.</Nothing>
  if (!typed?.text) return <Nothing>Nothing typed</Nothing>
  return (
    <>
      <p className="text-muted">They typed:</p>
      <p className="whitespace-pre-line">{typed.text}</p>
      {typed.seconds > 0 && (
        <p className="mt-2">
          <strong className="num">{Math.round(wordsIn(typed.text) / (typed.seconds / 60))}</strong> words a
          minute
          {targetWpm && ` (target ${targetWpm})`}
        </p>
      )}
    </>
  )
}

/**
 * Both limits are allowed: with 50 to 100 asked, 50 and 100 stay muted while 49 and 101 warn. An
 * empty answer counts as 0 words. Without limits no count is shown.
 */
function Written({ block: { words }, text }: { block: StepBlock; text: string }) {
  const count = wordsIn(text)
  return (
    <>
      {text ? <p className="whitespace-pre-line">{text}</p> : <Nothing>No answer</Nothing>}
      {words && (
        <p
          className={`num mt-2 text-compact ${count < words[0] || count > words[1] ? 'text-warn' : 'text-muted'}`}
        >
          {count} words (asked {words[0]}–{words[1]})
        </p>
      )}
    </>
  )
}

/**
 * Splitting an empty text gives one empty string, which the filter drops so that the count is 0
 * and not 1.
 */
const wordsIn = (text: string) => text.trim().split(/\s+/).filter(Boolean).length
