/*
 * Takes one question from asking for the camera or microphone, through a preview and a countdown,
 * to a recording whose slices go to the outbox each second. The device stream, the countdown and
 * the running recorder are shared by the steps: `turnOn` has to deliver a stream before `record`
 * can do anything, and one timer drives both preparation and recording. However a recording ends,
 * the recorder's `onstop` decides whether it is sent or dropped. After that the phase is read from
 * the save and the stored answer, not from local state.
 */
import { useEffect, useRef, useState } from 'react'
import type { AskedBlock } from '../../../../model/careers/candidate'
import { useLatest } from '../../../core/use-latest'
import { fileProblem, sendPicked } from '../kit/picked-file'
import { isOnItsWay } from '../saves/save'
import type { OwnApplication } from '../use-application'
import { DEVICES, plainType, RECORDER, type RecordingMode, recorderType, recordingName } from './recording'

type Phase = 'idle' | 'asking' | 'preview' | 'denied' | 'prep' | 'recording' | 'sending' | 'stuck' | 'done'

const TOO_MANY_FAILS = 3

/** Records an answer, which leaves for the service while it's made. */
export function useRecorder({ application, saves, outbox }: OwnApplication, block: AskedBlock) {
  const { id, type, prepSec = 30, answerSec = 60, attempts = 2 } = block
  const { uploadMb } = application.limits
  const [mode, setMode] = useState<RecordingMode>(type === 'voice' ? 'voice' : 'video')
  // 'sent' means that no local step is in charge, so a question opened again shows what its save
  // or stored answer says.
  const [step, setStep] = useState<'idle' | 'asking' | 'preview' | 'denied' | 'prep' | 'recording' | 'sent'>(
    'sent',
  )
  const [countdown, setCountdown] = useState(0)
  const [error, setError] = useState('')
  const [said, say] = useState('')
  const [stream, setStream] = useState<MediaStream>()
  const recording = useRef<{ stop(): void }>(undefined)
  const isLeft = useRef(false)

  const save = saves[id]
  const answer = application.answers[id]
  // With 2 attempts and 1 used, 1 is left; the floor of 0 covers an answer that used more than are
  // allowed now.
  const triesLeft = Math.max(0, attempts - (answer?.attempts ?? 0))

  const release = () => {
    if (stream) end(stream)
    setStream(undefined)
  }
  const fail = (problem: string, next: 'idle' | 'denied') => {
    setError(problem)
    setStep(next)
  }

  async function turnOn() {
    setError('')
    setStep('asking')
    try {
      const stream = await navigator.mediaDevices.getUserMedia(DEVICES[mode])
      // The question was left while the browser was still asking. `leave` had no stream to end
      // then, so it is ended here, or the camera would stay on.
      if (isLeft.current) return end(stream)
      setStream(stream)
      setStep('preview')
    } catch {
      fail(
        mode === 'video'
          ? "We couldn't use your camera. Allow the camera and microphone, answer by voice, or upload a video."
          : "We couldn't use your microphone. Allow it, or upload a recording.",
        'denied',
      )
    }
  }

  const record = useLatest(() => {
    // Both the countdown and a caller can start a recording; the ref keeps a second start from
    // opening another recorder on the same stream.
    if (!stream || recording.current) return
    const mimeType = recorderType(mode)
    let recorder: MediaRecorder
    try {
      // An empty `mimeType` adds no key, which leaves the format to the browser. `start(1000)`
      // hands over data about once a second, so slices can leave during the recording.
      recorder = new MediaRecorder(stream, { ...RECORDER[mode], ...(mimeType && { mimeType }) })
      recorder.start(1000)
    } catch {
      release()
      return fail("Recording doesn't work in this browser. Upload a recording instead.", 'denied')
    }
    const startedAt = Date.now()
    const type = plainType(recorder.mimeType || mimeType, mode)
    const sending = outbox.begin({ question: id, name: recordingName(id, mode, type), type })
    let size = 0
    recorder.ondataavailable = ({ data }) => {
      size += data.size
      if (data.size) sending.add(data)
    }
    // also when the camera is unplugged, or the page of the question is left
    recorder.onstop = () => {
      recording.current = undefined
      release()
      // A size of 0 skips the check and ends in "Nothing was recorded" below.
      const problem = size && fileProblem({ size } as Blob, uploadMb)
      if (size && !problem) {
        // Whole seconds, from 1 to `answerSec`: 0.3 s counts as 1, and 60.6 s of a 60 second
        // answer counts as 60.
        sending.end(Math.min(answerSec, Math.max(1, Math.round((Date.now() - startedAt) / 1000))))
        say('Sending your answer')
        return setStep('sent')
      }
      sending.drop()
      fail(
        size
          ? `That recording is over ${uploadMb} MB. Record a shorter answer.`
          : 'Nothing was recorded. Try once more.',
        'idle',
      )
    }
    // The recorder turns inactive before `onstop` clears the ref, so a second stop in between has
    // to do nothing.
    recording.current = { stop: () => recorder.state !== 'inactive' && recorder.stop() }
    setCountdown(answerSec)
    setStep('recording')
    say('Recording')
  })
  const stop = () => recording.current?.stop()

  const isCounting = step === 'prep' || step === 'recording'
  const tick = useLatest(() => {
    const left = countdown - 1
    // This comes before `record()`, which sets the countdown to `answerSec`; the later value has
    // to win when preparation reaches 0.
    setCountdown(left)
    if (step === 'recording' && (left === 30 || left === 10)) say(`${left} seconds left`)
    if (left > 0) return
    if (step === 'prep') record()
    else stop()
  })
  useEffect(() => {
    // `isCounting` stays true from 'prep' to 'recording', so the same interval runs on across the
    // change.
    if (!isCounting) return
    const timer = setInterval(tick, 1000)
    return () => clearInterval(timer)
  }, [isCounting, tick])

  // whoever leaves the question in the middle of an answer has answered until then
  const leave = useLatest(() => {
    // Stopping the recorder leads to `onstop`, which sends what there is and releases the stream.
    // Without a recording, only the stream has to be ended.
    if (recording.current) recording.current.stop()
    else if (stream) end(stream)
  })
  useEffect(() => {
    // Set again on each run, as React's strict mode runs the cleanup once and then the effect
    // anew.
    isLeft.current = false
    return () => {
      isLeft.current = true
      leave()
    }
  }, [leave])

  return {
    ...{ mode, countdown, said, stream, triesLeft, prepSec, answerSec, uploadMb, answer, save },
    phase: phaseOf(),
    error: error || save?.error || '',
    ...{ turnOn, record, stop },
    choose(mode: RecordingMode) {
      setMode(mode)
      setError('')
      setStep('idle')
    },
    getReady() {
      setCountdown(prepSec)
      setStep('prep')
      say(`Get ready. Recording starts in ${prepSec} seconds.`)
    },
    pick(file: File) {
      const problem = fileProblem(file, uploadMb)
      if (problem) return setError(problem)
      const type = file.type || (mode === 'video' ? 'video/mp4' : 'audio/mp4')
      setError('')
      setStep('sent')
      sendPicked(outbox, id, new File([file], recordingName(id, mode, type)), type)
    },
    sendAgain: outbox.retry,
    // 'idle' hides the 'done' phase although the earlier answer is still there.
    takeAgain() {
      setError('')
      setStep('idle')
    },
  }

  function phaseOf(): Phase {
    if (step !== 'sent') return step
    // Checked before `isOnItsWay`, so a save that still waits after three fails shows as stuck
    // rather than as sending.
    if (save?.state === 'refused' || (save && save.fails >= TOO_MANY_FAILS)) return 'stuck'
    if (isOnItsWay(save)) return 'sending'
    return answer?.file ? 'done' : 'idle'
  }
}

function end(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop()
}

export type RecorderState = ReturnType<typeof useRecorder>
