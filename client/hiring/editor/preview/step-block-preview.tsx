/*
 * Draws one block of a test step as an applicant would meet it: the question, then a picture of
 * the place to answer. Quiz-like blocks are handed to the training module's preview, typing blocks
 * get their own layout, and the rest pass through AnswerPlace to a box or a recorder. Nothing is
 * recorded, timed or uploaded here.
 */
import { Keyboard, Link2, Mic, Upload, Video } from 'lucide-react'
import type { StepBlock } from '../../../../model/hiring/steps'
import { BlockPreview } from '../../../training'
import { mergeClasses } from '../../../ui/merge-classes'
import { MockBox } from './mock-field'

interface StepBlockPreviewProps {
  block: StepBlock
  /** in its step */
  number: number
  /**
   * Already settled by the step's screen from block, job and default; just the recorder shows it.
   */
  tries: number
}

/**
 * Used where a block sets no time of its own, for typing as well as for recordings.
 */
const ANSWER_SECONDS = 60

/**
 * The number is used up here, which is why the parts below leave it out of their props.
 */
export const StepBlockPreview = ({ block, number, tries }: StepBlockPreviewProps) => (
  <div className="grid gap-3 text-sm">
    <p className="font-medium text-compact text-muted">Question {number}</p>
    <Body block={block} tries={tries} />
  </div>
)

/**
 * Sorts the blocks by how their question is shown; where the answer goes is decided further down,
 * for the default case.
 */
function Body({ block, tries }: Omit<StepBlockPreviewProps, 'number'>) {
  const { type, q, kind, options = [], answerSec, limitSec, text, lang } = block
  switch (type) {
    case 'quiz':
    case 'scenario':
    case 'written':
      // Options are copied with ok set to false, so the preview can't give the answer away. The
      // kind is added when there is one, instead of passing an undefined key.
      return (
        <>
          <BlockPreview
            block={{
              type,
              // never which of them is right
              data: { q, ...(kind && { kind }), options: options.map(({ t }) => ({ t, ok: false })) },
            }}
          />
          <InBangla {...block} />
        </>
      )
    // The text to copy falls back to the question. The time is limitSec, then answerSec, then 60:
    // with answerSec 90 alone it reads "90 s".
    case 'typing':
      return (
        <>
          <p>Type this as fast and as accurately as you can</p>
          <p lang={lang === 'bn' ? 'bn' : undefined} className="rounded-md bg-surface p-3">
            {text || q}
          </p>
          <MockBox isEmpty icon={Keyboard}>
            Starts when you type · {limitSec ?? answerSec ?? ANSWER_SECONDS} s
          </MockBox>
        </>
      )
    default:
      return (
        <>
          <p className={mergeClasses('font-medium', !q && 'text-faint')}>{q || 'No question yet'}</p>
          <InBangla {...block} />
          <AnswerPlace block={block} tries={tries} />
        </>
      )
  }
}

/**
 * Marked with its language so that browsers and screen readers treat it as Bangla. Blocks without
 * a translation add nothing.
 */
const InBangla = ({ bn }: StepBlock) =>
  bn ? (
    <p lang="bn" className="text-muted">
      {bn}
    </p>
  ) : null

function AnswerPlace({ block, tries }: Omit<StepBlockPreviewProps, 'number'>) {
  switch (block.type) {
    case 'video':
    case 'voice':
      return <Recorder block={block} tries={tries} />
    case 'number':
      return <MockBox isEmpty>Your answer</MockBox>
    case 'upload':
      return (
        <MockBox isDrop icon={Upload}>
          Choose a file
        </MockBox>
      )
    default:
      return (
        <MockBox isEmpty icon={Link2}>
          https://
        </MockBox>
      )
  }
}

/**
 * The default length applies when answerSec is undefined; a 0 would be kept. Preparation time is
 * named when set: 30 and 90 give "30 s to think, then up to 1.5 min". The number of tries shows
 * from 2 upwards.
 */
function Recorder({
  block: { type, prepSec, answerSec = ANSWER_SECONDS },
  tries,
}: Omit<StepBlockPreviewProps, 'number'>) {
  // Decides both the icon and the shape: video gets a 4:3 area, voice is as tall as its content.
  const isVideo = type === 'video'
  const Icon = isVideo ? Video : Mic
  return (
    <div className="grid gap-2 text-center text-compact text-muted">
      <div
        className={mergeClasses(
          'grid place-content-center justify-items-center gap-3 rounded-lg bg-[#17171c] px-4 py-5 text-white/80',
          isVideo && 'aspect-4/3',
        )}
      >
        <Icon aria-hidden="true" className="size-6" />
        <p>
          {prepSec ? `${prepSec} s to think, then ` : ''}up to {lengthText(answerSec)}
        </p>
        <span className="rounded-full bg-[#d92d20] px-4 py-2 font-medium text-white">Start recording</span>
      </div>
      <p>{tries > 1 && `${tries} tries · `}or upload a file instead</p>
    </div>
  )
}

/**
 * Below a minute it stays in seconds, otherwise in minutes to one decimal: 100 / 6 rounds to 17,
 * and a tenth of that gives "1.7 min". 60 gives "1 min".
 */
const lengthText = (seconds: number) =>
  seconds < 60 ? `${seconds} s` : `${Math.round(seconds / 6) / 10} min`
