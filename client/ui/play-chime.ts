import { isSoundOn } from '../core/celebrate'

/** Two notes going up, each with the seconds after which it begins. */
const NOTES = [
  { hertz: 783.99, after: 0 },
  { hertz: 1174.66, after: 0.11 },
]

/** A soft chime, for whoever looks at the page and didn't switch it off. */
export function playChime() {
  if (!isSoundOn() || document.visibilityState !== 'visible' || typeof AudioContext === 'undefined') return
  try {
    const audio = new AudioContext()
    const start = audio.currentTime + 0.02
    for (const { hertz, after } of NOTES) playNote(audio, hertz, start + after)
    setTimeout(() => void audio.close().catch(() => {}), 1200)
  } catch {
    // it's only a sound
  }
}

function playNote(audio: AudioContext, hertz: number, at: number) {
  const note = new OscillatorNode(audio, { type: 'sine', frequency: hertz })
  const loudness = new GainNode(audio, { gain: 0 })
  loudness.gain.setValueAtTime(0, at)
  loudness.gain.linearRampToValueAtTime(0.07, at + 0.015)
  loudness.gain.exponentialRampToValueAtTime(0.0001, at + 0.55)
  note.connect(loudness).connect(audio.destination)
  note.start(at)
  note.stop(at + 0.6)
}
