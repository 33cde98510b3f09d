// Makes the message sound, client/public/sounds/bloom.mp3: npx tsx scripts/art/sound.ts (needs lame)
import { execFileSync } from 'node:child_process'

const RATE = 44_100
const SECONDS = 0.9

// Two soft notes a fifth apart, the higher one opening out of the lower.
const notes = [
  { hertz: 587.33, start: 0, loud: 0.5 },
  { hertz: 880, start: 0.09, loud: 0.42 },
]
// A struck bar: the higher the partial, the quieter it is and the sooner it is gone.
const partials = [
  { times: 1, loud: 1, fade: 4.6 },
  { times: 2, loud: 0.22, fade: 8 },
  { times: 3.93, loud: 0.12, fade: 18 },
]

const samples = Int16Array.from({ length: RATE * SECONDS }, (_, i) => 32_767 * 0.8 * soundAt(i / RATE))
execFileSync(
  'lame',
  [
    '-r',
    '--signed',
    '--bitwidth',
    '16',
    '-s',
    '44.1',
    '-m',
    'm',
    '-b',
    '96',
    '--quiet',
    '-t',
    '-',
    'client/public/sounds/bloom.mp3',
  ],
  { input: Buffer.from(samples.buffer) },
)

function soundAt(seconds: number) {
  const ending = Math.min(1, (SECONDS - seconds) / 0.25)
  return ending * notes.reduce((sum, note) => sum + noteAt(note, seconds - note.start), 0)
}

function noteAt({ hertz, loud }: { hertz: number; loud: number }, seconds: number) {
  if (seconds < 0) return 0
  const attack = Math.min(1, seconds / 0.008)
  return (
    attack *
    partials.reduce(
      (sum, partial) =>
        sum +
        loud *
          partial.loud *
          Math.exp(-partial.fade * seconds) *
          Math.sin(2 * Math.PI * hertz * partial.times * seconds),
      0,
    )
  )
}
