/*
 * Records from the microphone into a single audio file and reports its length. `start` asks for
 * the microphone and hands the stream to `record`, which runs the clock and collects the parts.
 * Every ending, whether by hand, by the limit or by discarding, goes through the recorder's
 * onstop, which frees the microphone and reports back. Refs carry what must outlive a render: the
 * running recording, a pending request, whether the screen is gone, and the newest callback.
 */
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { wallTimeOf } from '../../../model/dates'

/**
 * In seconds.
 */
const LONGEST = 300
/**
 * In milliseconds; sets the pace of both the clock and the recorder's parts.
 */
const TICK = 250
/**
 * In order of preference: the first one the browser supports is used.
 */
const FORMATS = ['audio/webm;codecs=opus', 'audio/webm', 'audio/mp4', 'audio/ogg']

export const canRecord = () =>
  typeof MediaRecorder !== 'undefined' && Boolean(navigator.mediaDevices?.getUserMedia)

/** Records a voice note. It ends by itself after five minutes, and is thrown away with the screen it's made on. */
export function useVoiceRecorder(onRecorded: (note: File, secs: number) => void) {
  /** since the start; nothing while nobody records */
  const [seconds, setSeconds] = useState<number>()
  const recording = useRef<{ stop(): void; discard(): void }>(undefined)
  const isLeft = useRef(false)
  // Covers the time while the browser asks for permission, when `recording` is still empty and a
  // second press would open another stream.
  const isAsking = useRef(false)
  // A recording can outlast many renders; through this ref its end reaches the latest callback,
  // not the one it began with.
  const tell = useRef(onRecorded)
  useEffect(() => {
    tell.current = onRecorded
  })
  useEffect(() => {
    // Set again on each mount, because React's strict mode runs the cleanup once and then mounts
    // again with the same refs.
    isLeft.current = false
    return () => {
      isLeft.current = true
      recording.current?.discard()
    }
  }, [])

  const start = async () => {
    if (!canRecord()) return void toast.error('Voice messages need a newer browser.')
    if (isAsking.current || recording.current) return
    isAsking.current = true
    try {
      const microphone = await navigator.mediaDevices.getUserMedia({ audio: true })
      // Permission can come after the screen was left. The cleanup found no recording to discard
      // then, so the stream is closed here.
      if (isLeft.current) return release(microphone)
      recording.current = record(microphone, setSeconds, (note, secs) => {
        // Cleared before the note is handed on, so a new recording can start at once. A discarded
        // one arrives without a note and is told to nobody.
        recording.current = undefined
        setSeconds(undefined)
        if (note) tell.current(note, secs)
      })
    } catch {
      toast.error('Allow the microphone to record a voice message.')
    } finally {
      isAsking.current = false
    }
  }
  return {
    seconds,
    start,
    stop: () => recording.current?.stop(),
    discard: () => recording.current?.discard(),
  }
}

function record(
  microphone: MediaStream,
  onTick: (seconds: number) => void,
  onEnd: (note: File | undefined, seconds: number) => void,
) {
  const begun = Date.now()
  const elapsed = () => (Date.now() - begun) / 1_000
  const parts: Blob[] = []
  let isWanted = true
  const recorder = recorderFor(microphone)
  const clock = setInterval(() => {
    onTick(Math.floor(elapsed()))
    if (elapsed() >= LONGEST) stop()
  }, TICK)
  // Stopping an inactive recorder throws, and the limit, the button and an unmount may each try.
  const stop = () => recorder.state !== 'inactive' && recorder.stop()

  recorder.ondataavailable = ({ data }) => data.size && parts.push(data)
  // also when the microphone is unplugged: what was said until then isn't lost
  recorder.onstop = () => {
    clearInterval(clock)
    release(microphone)
    // Kept within 1 and 300: a note of 0.3 seconds counts as 1, and a stop at 300.6 counts as 300.
    const secs = Math.min(LONGEST, Math.max(1, Math.round(elapsed())))
    onEnd(isWanted && parts.length ? voiceNote(parts, recorder.mimeType) : undefined, secs)
  }
  recorder.start(TICK)
  onTick(0)
  return {
    stop,
    discard() {
      // Must be set before stopping, since onstop reads it to decide whether there is a note.
      isWanted = false
      stop()
    },
  }
}

function recorderFor(microphone: MediaStream) {
  try {
    // Where none of the formats is supported, the browser picks its own.
    const mimeType = FORMATS.find(format => MediaRecorder.isTypeSupported(format))
    return new MediaRecorder(microphone, mimeType ? { mimeType } : {})
  } catch (error) {
    // Without a recorder there is no onstop to free the microphone, so it happens here before the
    // error goes on.
    release(microphone)
    throw error
  }
}

function release(microphone: MediaStream) {
  for (const track of microphone.getTracks()) track.stop()
}

/** "Voice message 14:05.webm" */
function voiceNote(parts: Blob[], recordedAs: string) {
  // "audio/webm;codecs=opus" becomes "audio/webm", and its second half the ending of the file. An
  // empty type counts as webm.
  const type = recordedAs.split(';')[0] || 'audio/webm'
  // Characters 11 to 15 of an ISO time are its hours and minutes.
  const time = wallTimeOf(Date.now()).toISOString().slice(11, 16)
  return new File(parts, `Voice message ${time}.${type.split('/')[1] || 'webm'}`, { type })
}
