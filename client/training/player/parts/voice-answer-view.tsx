/*
 * Lets a learner answer a part by voice: pick or record a sound file, hear it back, then save or
 * discard it. useRecording holds the chosen file, its playback link and the error, while the view
 * draws them and sends the answer through player.save. The same save function goes into
 * player.pending, so going on in the course or running out of time stores a waiting recording as
 * the Save button does.
 */
import { Check, Mic } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { LONGEST_RECORDING } from '../../../../model/training/blocks'
import { daysAgoText } from '../../../core/device-dates'
import { readB64 } from '../../../core/files'
import { Button } from '../../../ui/button'
import { FileInput } from '../../../ui/form/file-input'
import { FormError } from '../../../ui/form/form-error'
import type { PartProps } from './part-props'
import { QuestionHead, RubricHint } from './question-head'

/**
 * Compared with the raw file size, 4 × 1,048,576 = 4,194,304 bytes. The base64 text that is sent
 * is about a third longer.
 */
const VOICE_UPLOAD_MAX_BYTES = 4 * 2 ** 20
/**
 * Tested against the file name for files that come without an audio type.
 */
const SOUNDS = /\.(m4a|mp3|aac|ogg|webm|wav|amr|3gp)$/i

/** A phone opens its own recorder; on a computer a recording is chosen. */
export function VoiceAnswerView({ part, player, readOnly }: PartProps) {
  const saved = player.progress?.answers[part.id]
  const { waiting, link, length, error, choose, discard, save } = useRecording(props =>
    player.save(part, props),
  )
  // going on saves it too
  useEffect(() => {
    // Runs after each render, without a dependency list, because save closes over the current
    // waiting file and player.move empties pending. With nothing waiting, pending is cleared so
    // that going on has nothing to store.
    player.pending.current = waiting && !readOnly ? save : undefined
  })
  return (
    <div className="grid gap-5">
      <QuestionHead part={part} />
      <p className="text-muted">
        Aim for {Math.round((part.data.maxSec ?? LONGEST_RECORDING) / 60)} minutes or less. Find a quiet spot
        and hold the phone close.
      </p>
      {saved && !waiting && (
        <p className="flex items-center gap-2 text-sm">
          <Check aria-hidden="true" className="size-4 text-good" />
          Recording saved {daysAgoText(saved.at)}
          {Boolean(saved.answer.seconds) && ` · ${saved.answer.seconds}s`}
        </p>
      )}
      {!readOnly && (
        <label className="grid cursor-pointer justify-items-center gap-2 rounded-lg border border-line-strong border-dashed px-4 py-8 text-center transition-colors hover:bg-hover has-focus-visible:outline-2 has-focus-visible:outline-violet">
          <Mic aria-hidden="true" className="size-7 text-violet" />
          <span className="font-medium text-base">{saved ? 'Record again' : 'Record your answer'}</span>
          <span className="text-compact text-muted">
            Opens your phone's recorder. On a computer, choose a recording.
          </span>
          <FileInput
            accept="audio/*"
            capture="user"
            aria-label="Record your answer"
            className="sr-only"
            onPick={([file]) => choose(file)}
          />
        </label>
      )}
      {link && (
        <div className="grid gap-3">
          {/* biome-ignore lint/a11y/useMediaCaption: what somebody just said themselves */}
          <audio controls src={link} onLoadedMetadata={length} className="w-full" />
          <div className="flex gap-2">
            <Button variant="outline" onClick={discard}>
              Discard
            </Button>
            <Button disabled={player.busy || !waiting} onClick={save}>
              Save recording
            </Button>
          </div>
        </div>
      )}
      <FormError error={error} />
      <RubricHint {...part.data} />
    </div>
  )
}

function useRecording(send: (answer: { b64: string; mime: string; seconds: number }) => Promise<boolean>) {
  const [waiting, setWaiting] = useState<File>()
  const [link, setLink] = useState('')
  const [error, setError] = useState('')
  // A ref is enough, as no render shows it; save reads it when the answer goes out.
  const seconds = useRef(0)
  // Frees the previous object URL when the link changes and the last one on unmount; otherwise the
  // browser would keep the file's data for the life of the page.
  useEffect(() => () => URL.revokeObjectURL(link), [link])
  return {
    ...{ waiting, link, error },
    length: ({ currentTarget }: { currentTarget: HTMLAudioElement }) => {
      // Some recordings report an infinite or unknown duration; these count as 0, and the saved
      // line then leaves the seconds out.
      seconds.current = Number.isFinite(currentTarget.duration) ? currentTarget.duration : 0
    },
    choose(file: File) {
      setError('')
      // Either sign is enough: an audio type or a known ending. A refused file returns before any
      // state but the error changes, so an earlier choice stays.
      if (!file.type.startsWith('audio/') && !SOUNDS.test(file.name))
        return setError("That isn't an audio recording.")
      if (file.size > VOICE_UPLOAD_MAX_BYTES)
        return setError(
          'That recording is too large (over 4 MB). Keep it under 3 minutes, or record at a lower quality.',
        )
      setWaiting(file)
      setLink(URL.createObjectURL(file))
    },
    discard() {
      setWaiting(undefined)
      setLink('')
    },
    async save() {
      if (!waiting) return true
      try {
        const b64 = await readB64(waiting)
        // A file accepted by its ending alone has no audio type of its own to send.
        const mime = waiting.type.startsWith('audio/') ? waiting.type : 'audio/mp4'
        // On false the file stays waiting, so that the same recording can be saved again.
        if (!(await send({ b64, mime, seconds: Math.round(seconds.current) }))) return false
        // The link is kept, so the recording can still be played while the Save button is
        // disabled.
        setWaiting(undefined)
        toast.success('Recording saved')
        return true
      } catch {
        setError('That recording could not be read. Try again.')
        return false
      }
    },
  }
}
