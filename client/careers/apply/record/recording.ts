/** How answers are recorded: small enough for a phone's data. */
export type RecordingMode = 'video' | 'voice'

export const RECORDER = {
  video: { videoBitsPerSecond: 400_000, audioBitsPerSecond: 48_000 },
  voice: { audioBitsPerSecond: 32_000 },
} as const satisfies Record<RecordingMode, MediaRecorderOptions>

const audio = { echoCancellation: true, noiseSuppression: true, channelCount: 1 }
/**
 * An `ideal` is only a wish, so a camera without this size or rate still opens; `max: 30` is a
 * hard limit.
 */
const video = {
  ...{ width: { ideal: 640 }, height: { ideal: 360 }, facingMode: 'user' },
  frameRate: { ideal: 24, max: 30 },
}
/**
 * Voice has no `video` key, so that mode asks for the microphone alone.
 */
export const DEVICES = { video: { audio, video }, voice: { audio } } as const satisfies Record<
  RecordingMode,
  MediaStreamConstraints
>

const TYPES: Record<RecordingMode, string[]> = {
  video: [
    'video/webm;codecs=vp8,opus',
    'video/webm;codecs=vp9,opus',
    'video/webm',
    'video/mp4;codecs=avc1.42E01E,mp4a.40.2',
    'video/mp4',
  ],
  voice: ['audio/webm;codecs=opus', 'audio/webm', 'audio/mp4;codecs=mp4a.40.2', 'audio/mp4', 'audio/aac'],
}

export const canRecord = () =>
  typeof MediaRecorder !== 'undefined' && Boolean(navigator.mediaDevices?.getUserMedia)

/** The first kind of file that this browser can write; empty leaves it the choice. */
export function recorderType(mode: RecordingMode) {
  try {
    // The order of the list is the preference, as `find` stops at the first supported type.
    return TYPES[mode].find(type => MediaRecorder.isTypeSupported(type)) ?? ''
  } catch {
    // Where `MediaRecorder` doesn't exist, the lookup throws, and that counts as no preference.
    return ''
  }
}

/**
 * Drops the codecs: 'video/webm;codecs=vp8,opus' becomes 'video/webm'. An empty type falls back by
 * mode.
 */
export const plainType = (type: string, mode: RecordingMode) =>
  type.split(';')[0] || (mode === 'video' ? 'video/webm' : 'audio/webm')

export function recordingName(question: string, mode: RecordingMode, type: string) {
  const ending = type.includes('mp4')
    ? type.startsWith('audio')
      ? 'm4a'
      : 'mp4'
    : type.includes('quicktime')
      ? 'mov'
      : type.includes('ogg')
        ? 'ogg'
        : 'webm'
  return `${question}-${mode}.${ending}`
}

/** In MB, before anything is recorded. */
export function expectedSize(mode: RecordingMode, seconds: number) {
  // Video at 400,000 + 48,000 bits a second makes about 3.4 MB a minute, so 90 seconds give 1.5 ×
  // 3.4 = 5.1, rounded to 5.
  const minutes = seconds / 60
  return mode === 'video' ? Math.max(1, Math.round(minutes * 3.4)) : Math.max(1, Math.round(minutes * 3) / 10)
}
