/*
 * Takes somebody through answering one question by video or voice. The recorder hook owns the
 * phase, the stream, the countdown and the tries; the parts here draw what the phase calls for and
 * call its methods back. With a time to think, the buttons lead from turning on the device through
 * the preview and the countdown to recording, then sending, and end in done or stuck. Picking a
 * file from the device skips the recording.
 */
import { Check, Mic, RotateCcw, Upload, Video } from 'lucide-react'
import { useEffect, useMemo, useRef } from 'react'
import type { AskedBlock } from '../../../../model/careers/candidate'
import { pluralWord } from '../../../../model/words'
import { durationLabel } from '../../../ui/files/duration-label'
import { Spinner } from '../../../ui/spinner'
import { PRIMARY, SECONDARY } from '../../frame/controls'
import { Choices } from '../kit/choices'
import type { OwnApplication } from '../use-application'
import { canRecord, expectedSize, type RecordingMode } from './recording'
import { type RecorderState, useRecorder } from './use-recorder'

/** Answers a question by video or voice: recorded here, or picked from the device. */
export function AnswerRecorder({ own, block }: { own: OwnApplication; block: AskedBlock }) {
  const recorder = useRecorder(own, block)
  const { phase, mode, triesLeft, answer, error, said } = recorder
  // Nothing is being recorded or sent in these three. A denied device still counts, so that
  // uploading a file stays possible.
  const isOff = phase === 'idle' || phase === 'denied' || phase === 'asking'
  // Without tries left, the controls for a new answer go away, but an answer that is there can
  // still be played.
  const canTry = triesLeft > 0
  // The choice between video and voice shows only for video questions, and not while the device is
  // being asked for, so the mode can't change under a pending request.
  return (
    <div className="space-y-4">
      {block.type === 'video' && canTry && isOff && phase !== 'asking' && (
        <div>
          <p id="answer-with" className="mb-2 text-muted text-sm">
            Answer with
          </p>
          <Choices
            labelledBy="answer-with"
            isMulti={false}
            options={MODES}
            chosen={[mode]}
            onChange={([mode = 'video']) => recorder.choose(mode)}
            className="grid-cols-2"
          />
        </div>
      )}
      {recorder.stream && <LivePicture recorder={recorder} />}
      {phase === 'preview' && <Preview recorder={recorder} />}
      {phase === 'prep' && (
        <div className="flex items-center justify-between gap-4">
          <p className="text-base">
            Recording starts in <span className="num font-semibold">{recorder.countdown}s</span>
          </p>
          <button type="button" className={SECONDARY} onClick={recorder.record}>
            Start now
          </button>
        </div>
      )}
      {phase === 'recording' && <Recording recorder={recorder} />}
      {isOff && canTry && <TurnOn recorder={recorder} />}
      {phase === 'sending' && (
        <p className="flex items-center gap-3 text-base">
          <Spinner />
          Sending your answer…
        </p>
      )}
      {error && (
        <p role="alert" className="text-bad text-sm">
          {error}
          {phase === 'stuck' &&
            recorder.save?.state === 'waiting' &&
            ' Your recording is kept on this device.'}
        </p>
      )}
      {phase === 'stuck' && (
        <button type="button" className={SECONDARY} onClick={recorder.sendAgain}>
          Try sending again
        </button>
      )}
      {phase === 'done' && <Recorded recorder={recorder} />}
      {phase === 'idle' && !canTry && !answer?.file && (
        <p className="text-base text-muted">No tries left for this answer.</p>
      )}
      <p role="status" className="sr-only">
        {phase === 'done' && said ? 'Your answer is saved' : said}
      </p>
    </div>
  )
}

/**
 * The satisfies check keeps the values within RecordingMode while their literal types stay, which
 * lets Choices infer them.
 */
const MODES = [
  { value: 'video', label: 'Video' },
  { value: 'voice', label: 'Voice instead' },
] satisfies { value: RecordingMode; label: string }[]

/**
 * Shows what the camera sees, or a microphone for voice, which pulses only while it is recording.
 */
function LivePicture({ recorder: { mode, stream, phase } }: { recorder: RecorderState }) {
  const picture = useRef<HTMLVideoElement>(null)
  // A live stream goes into srcObject, which takes an object and not an address, so it is set on
  // the element after rendering. For voice there is no video element and the ref stays null.
  useEffect(() => {
    if (picture.current) picture.current.srcObject = stream ?? null
  }, [stream])
  const isRecording = phase === 'recording'
  if (mode === 'voice')
    return (
      <div className="grid h-40 place-items-center rounded-xl bg-violet-soft text-violet-ink">
        <Mic className={`size-12 ${isRecording ? 'animate-pulse' : ''}`} aria-hidden="true" />
      </div>
    )
  // Muted, so they don't hear themselves while they speak. The mirroring is a style of this
  // picture only and doesn't touch the stream.
  return (
    <div className="relative overflow-hidden rounded-xl bg-black">
      <video
        ref={picture}
        aria-label="Your camera"
        autoPlay
        muted
        playsInline
        className="aspect-video w-full -scale-x-100 object-cover"
      />
      {isRecording && (
        <span className="absolute top-3 left-3 flex items-center gap-1.5 rounded-full bg-black/60 px-2.5 py-1 font-semibold text-white text-xs">
          <span className="size-2 animate-pulse rounded-full bg-red-500" />
          REC
        </span>
      )}
    </div>
  )
}

/**
 * The last stop before the clock starts. With 30 seconds to think the button starts that
 * countdown; with 0 it starts recording at once, and the text leaves the thinking out.
 */
function Preview({ recorder }: { recorder: RecorderState }) {
  const { prepSec, answerSec } = recorder
  const time = durationLabel(answerSec)
  return (
    <>
      <p className="text-base">
        {prepSec ? `You get ${prepSec}s to think, then ${time} to answer.` : `You get ${time} to answer.`}
      </p>
      <button
        type="button"
        className={`${PRIMARY} w-full`}
        onClick={prepSec ? recorder.getReady : recorder.record}
      >
        {prepSec ? "I'm ready" : 'Start recording'}
      </button>
    </>
  )
}

/**
 * With 45 of 60 seconds left the bar is 75% wide. Its transition takes one second at an even pace,
 * so it glides from one count to the next.
 */
function Recording({ recorder: { countdown, answerSec, stop } }: { recorder: RecorderState }) {
  return (
    <>
      <div
        role="progressbar"
        aria-label="Time left"
        aria-valuemin={0}
        aria-valuemax={answerSec}
        aria-valuenow={countdown}
        className="h-1.5 overflow-hidden rounded-full bg-line-strong"
      >
        <div
          className="h-full rounded-full bg-violet transition-[width] duration-1000 ease-linear"
          style={{ width: `${(countdown / answerSec) * 100}%` }}
        />
      </div>
      <div className="flex items-center justify-between gap-4">
        <p className="num font-medium text-base">{durationLabel(countdown)} left</p>
        <button type="button" className={PRIMARY} onClick={stop}>
          Stop
        </button>
      </div>
    </>
  )
}

/**
 * Offers the device and, beside it, a file. Where recording isn't possible or was denied, only the
 * file is left.
 */
function TurnOn({ recorder }: { recorder: RecorderState }) {
  const { mode, phase, prepSec, answerSec, triesLeft } = recorder
  const isVideo = mode === 'video'
  const Icon = isVideo ? Video : Mic
  // The comparison with 0 matters: prepSec alone before the && would print a 0 on the page when
  // there is no time to think.
  return (
    <>
      <p className="text-muted text-sm">
        {prepSec > 0 && `${prepSec}s to think, `}
        {durationLabel(answerSec)} to answer · {triesLeft} {pluralWord(triesLeft, 'try', 'tries')} left, the
        last one counts · about {expectedSize(mode, answerSec)} MB
      </p>
      {canRecord() && phase !== 'denied' && (
        <button
          type="button"
          className={`${PRIMARY} w-full`}
          disabled={phase === 'asking'}
          onClick={recorder.turnOn}
        >
          {phase === 'asking' ? <Spinner /> : <Icon aria-hidden="true" />}
          {isVideo ? 'Turn on camera' : 'Turn on microphone'}
        </button>
      )}
      <label className={`${SECONDARY} w-full cursor-pointer focus-within:ring-3 focus-within:ring-violet/20`}>
        <Upload aria-hidden="true" />
        {isVideo ? 'Upload a video' : 'Upload a recording'}
        <input
          type="file"
          accept={isVideo ? 'video/*' : 'audio/*'}
          className="sr-only"
          onChange={({ target }) => {
            // Closing the picker without a file does nothing. The input is emptied afterwards
            // because picking the same file again would otherwise fire no change.
            const [file] = target.files ?? []
            if (file) recorder.pick(file)
            target.value = ''
          }}
        />
      </label>
    </>
  )
}

/** What was just recorded plays from the device: it costs no data. */
function Recorded({ recorder }: { recorder: RecorderState }) {
  const { save, answer, mode, triesLeft } = recorder
  // Only a save of kind file has slices; after a reload there may be none, and the answer's own
  // file is played.
  const slices = save?.kind === 'file' ? save.slices : undefined
  // The type has to match what is played: that of the save for local slices, that of the stored
  // file otherwise.
  const type = (slices?.length && save?.kind === 'file' ? save.type : answer?.file?.mime) ?? ''
  // Memoised because each call makes a new address, and a new address on each render would make
  // the player start over.
  const own = useMemo(() => slices?.length && URL.createObjectURL(new Blob(slices, { type })), [slices, type])
  // An object URL keeps its blob in memory until it is revoked, so this happens when the address
  // changes and when the player goes away.
  useEffect(() => () => void (own && URL.revokeObjectURL(own)), [own])
  // A picked or stored file may differ from the mode that is chosen now, so its type decides, and
  // the mode only helps out when no type is known.
  const isVideo = type ? type.startsWith('video') : mode === 'video'
  const link = own || answer?.file?.url
  const player = {
    src: link,
    controls: true,
    'aria-label': 'Your recorded answer',
    className: 'w-full rounded-xl',
  }
  // Taking it again is offered only while tries are left; with none, this answer stays.
  return (
    <>
      {isVideo ? <video {...player} playsInline /> : <audio {...player} />}
      <div className="flex min-h-12 items-center justify-between gap-4">
        <p className="flex items-center gap-2 text-base">
          <Check className="size-5 text-good" aria-hidden="true" />
          Saved
        </p>
        {triesLeft > 0 && (
          <button type="button" className={SECONDARY} onClick={recorder.takeAgain}>
            <RotateCcw aria-hidden="true" />
            Re-take ({triesLeft} left)
          </button>
        )}
      </div>
    </>
  )
}
